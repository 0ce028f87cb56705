/*
 * Runs a QoScrollView in a headless game with square cells of 150 in an area of 700 x 500, so that
 * a row holds 4 cells. The tests fill or scroll the list and then compare its offset and the
 * entries on its active cells with numbers that follow from these sizes. Each test starts its own
 * game.
 */
import { beforeEach, expect, test } from "vitest";
import { Box, registerComponent } from "#engine";
import { Prefab } from "#engine/assets/Prefab";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { makeTestList } from "#test/list";
import { Item } from "./Item";
import type { QoScrollView } from "./QoScrollView";

interface Entry {
  index: number;
}

/**
 * Remembers its entry and counts the calls of `init`, so that a test can tell a fresh binding from
 * a cell left as it was.
 */
class TestCell extends Item<Entry> {
  entry!: Entry;
  inits = 0;
  override init(entry: Entry): void {
    this.entry = entry;
    this.inits++;
  }
}
// The prefab below names its component by this string.
registerComponent("TestCell", TestCell);

const cell = (anchorY = 0.5) => {
  const box = { class: "Box", width: 150, height: 150, anchorY };
  return new Prefab("cell", { name: "cell", components: [box, { class: "TestCell" }] }, new Map());
};
const entries = (count: number): Entry[] => Array.from({ length: count }, (_, index) => ({ index }));

let game: HeadlessGame;
beforeEach(async () => {
  game = await startHeadless();
});

/** A list whose visible area is 700 x 500. */
const makeList = (prefab = cell()) => makeTestList<Entry>(prefab, 700, 500);

/**
 * Released cells stay children of the content, only inactive, hence the filter. Reuse mixes up the
 * order of the children, hence the sort.
 */
const shown = (list: QoScrollView<Entry>) =>
  list.content.children
    .filter((node) => node.active)
    .map((node) => node.getComponent(TestCell)!.entry.index)
    .sort((a, b) => a - b);

test.each([0.5, 1])(
  "only cells in view are there, whatever their anchor (%d), and scrolling reuses them",
  async (anchor) => {
    const list = makeList(cell(anchor));
    list.init(entries(5000));
    await game.step();
    // 500 / 150 is 3.33, so a fourth row is partly in view: 4 rows of 4 cells.
    expect(shown(list)).toEqual(Array.from({ length: 16 }, (_, i) => i));
    const cells = list.content.children.length;
    for (let y = 0; y <= 3000; y += 60) {
      list.jump(0, y);
      list.refreshItem();
    }
    // 3000 / 150 puts row 20 at the upper edge. On the way the area can touch 5 rows, such as 0 to
    // 4 at offset 120, so one more row of cells may be made.
    expect(shown(list)[0]).toBe(20 * 4);
    expect(list.content.children.length).toBeLessThanOrEqual(cells + 4);
  },
);

// 40 entries make 10 rows, 1500 high, so the offset ends at 1000. Centring takes off (500 - 150) /
// 2 = 175: index 20 is in row 5 and gives 750 - 175 = 575, while row 9 would give 1175 and row 0 a
// negative offset, and both are clamped.
test.each([
  [20, "center", 575],
  [39, "center", 1000],
  [9, "start", 300],
  [2, "center", 0],
] as const)("index %d at %s scrolls to %d", (index, align, offset) => {
  const list = makeList();
  list.init(entries(40));
  expect(list.scrollToIndex(index, align)).toBe(true);
  expect(list.offsetY).toBe(offset);
  expect(shown(list)).toContain(index);
});

test("a short list can stand in the middle", () => {
  const list = makeList();
  list.init(entries(2), true);
  const [first, second] = [0, 1].map((index) => list.getVisibleItemNodeByIndex(index)!);
  expect([first.worldX - list.node.worldX, second.worldX - list.node.worldX]).toEqual([-75, 75]);
  expect(first.worldY).toBe(list.node.worldY);
});

test("a new list binds anew and keeps the place if asked to; indices beyond the ends give the last cell", async () => {
  const list = makeList();
  list.init(entries(40));
  list.scrollToIndex(20, "start");
  const node = list.getItemNodeByIndex(20)!;
  const before = node.getComponent(TestCell)!.inits;
  list.init(entries(40), false, false);
  await game.step();
  expect(list.offsetY).toBe(750);
  expect(list.getItemNodeByIndex(20)!.getComponent(TestCell)!.inits).toBeGreaterThan(before);
  // Only `getItemNodeByIndex` clamps the index, and it scrolls to the cell it ends up with.
  expect(list.getVisibleItemNodeByIndex(99)).toBeNull();
  expect(list.getItemNodeByIndex(99)!.getComponent(TestCell)!.entry.index).toBe(39);
  list.init([]);
  expect(shown(list)).toEqual([]);
  expect(list.scrollToIndex(0)).toBe(false);
  expect(list.getItemNodeByIndex(0)).toBeNull();
});

test("a list that keeps its place stays within its new ends, and stands where scrolling will have it", () => {
  const list = makeList();
  list.init(entries(48), false, false);
  expect([list.offsetX, list.offsetY]).toEqual([0, 0]);
  list.scrollToIndex(47);
  list.init(entries(16), false, false);
  // 16 entries are 600 high, which leaves 100 to scroll of the 1300 before.
  expect([list.offsetY, shown(list).length]).toEqual([100, 16]);

  // With another anchor the content's position for the same offset depends on its height, which
  // the next `init` changes.
  list.content.ensureComponent(Box).anchorY = 0.5;
  list.jump(0, 100);
  list.init(entries(48), false, false);
  expect(list.offsetY).toBe(100);
});

test("a list is full after it was filled at scale 0, or hidden while pulled beyond its end", async () => {
  const list = makeList();
  list.node.scaleY = 0;
  list.init(entries(48));
  await game.step();
  list.node.scaleY = 1;
  expect(shown(list)).toHaveLength(16);

  list.scrollToIndex(47);
  const { worldX, worldY } = list.node;
  game.press(worldX, worldY);
  // Drags the list past its end a frame at a time, so that rows leave the view and their cells are
  // released.
  for (let pull = 0; pull <= 400; pull += 40) {
    game.move(worldX, worldY + pull);
    await game.step();
  }
  list.node.active = false;
  game.release();
  // Enabling refreshes the cells, which brings the released ones back.
  list.node.active = true;
  expect(shown(list)).toHaveLength(16);
});
