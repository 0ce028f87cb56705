/*
 * Draws icons on a node of a headless game and checks what a player would see: label, frame, name,
 * scale and material. The table reader is replaced by one that answers from `rows` and can hold
 * its answers back, which lets a test decide the order in which overlapping calls finish. The last
 * tests cover the writing of attribute values and the sorting of rewards.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { GameNode, Label, Material, Sprite, scenes } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { Context, ResUtil } from "#framework";
import { standIn } from "#test/standIn";
import { TableReaderService } from "../tables/TableReaderService";
import { sortRewardsWithEquipRule } from "./sortRewardsWithEquipRule";
import { type IconOptions, UICommonService } from "./UICommonService";

/**
 * What is left out matters: equipment and runes have no quality of their own, so they get a frame
 * only if the caller supplies one.
 */
const rows: Record<string, Record<number, object>> = {
  base_resource: { 1: { icon: "res_1", quality: 1, name: "金币" } },
  base_item: { 110001: { icon: "item_110001", quality: 3, lv: 1, name: "免广告卡" } },
  base_equip: {
    210001: { icon: "equip_1_4", name: "弯刃", position: 2 },
    220001: { icon: "equip_2_4", name: "兜帽", position: 1 },
  },
  base_gem: { 300001: { icon: "gem_1_1", quality: 2, lv: 4, name: "红宝石" } },
  base_relics: { 400001: { icon: "relic_1", quality: 1, name: "圣杯" } },
  base_rune: { 700001: { icon: "rune_1_1_1", lv: 0, name: "符文" } },
  base_equip_quality: Object.fromEntries([1, 2, 3, 5].map((id) => [id, { bg: `img_wupindi_pinzhi${id}` }])),
};

/** Answers at once, or when it is told to. */
class FakeTables {
  /**
   * Null answers at once. With a list, reads wait and put their release functions into it.
   */
  held: (() => void)[] | null = null;
  async readOne(table: string, _field: string, id: number) {
    // Decided when the read begins: setting `held` to null later frees new reads, but those
    // already waiting still need their release function called.
    const held = this.held;
    if (held) await new Promise<void>((go) => held.push(go));
    return rows[table]?.[id] ?? null;
  }
}

let game: HeadlessGame;
let tables: FakeTables;
let icons: UICommonService;
let node: GameNode;
beforeEach(async () => {
  game = await startHeadless();
  tables = new FakeTables();
  icons = new UICommonService();
  standIn(TableReaderService, { readOne: tables.readOne.bind(tables) });
  node = new GameNode("host");
  scenes.at("UI")!.add(node);
});
afterEach(() => Context.getContainer().dispose());

const part = (name: string) => node.findByPath(`commonItem/${name}`)!;
/**
 * A hidden part reads as "", so an expected "" below means that nothing is shown, whatever text
 * the label still holds.
 */
const text = (name: string) => (part(name).active ? part(name).getComponent(Label)!.text : "");
const frame = () => (part("bg").active ? part("bg").getComponent(Sprite)!.frame!.name : "");

// The label gives the level only for a single thing that has one: one card shows "Lv.1", three
// show "3". A rune at level 0 shows "???", and equipment without a piece shows its count. A `lb`
// of undefined counts as not given, whereas "" hides the label.
test.each<[string, number, number, IconOptions, [label: string, frame: string, name: string]]>([
  ["a currency", 1, 1_500_000, {}, ["150.00万", "img_wupindi_pinzhi1", ""]],
  ["one item with a level", 110001, 1, { showName: true }, ["Lv.1", "img_wupindi_pinzhi3", "免广告卡"]],
  ["several of them", 110001, 3, { lb: undefined }, ["3", "img_wupindi_pinzhi3", ""]],
  ["a piece", 210001, 1, { equip: { quality: 5, lv: 12 } }, ["Lv.12", "img_wupindi_pinzhi5", ""]],
  ["a kind of equipment", 210001, 1, {}, ["1", "", ""]],
  ["a gem", 300001, 1, {}, ["1", "img_wupindi_pinzhi2", "红宝石"]],
  ["a rune without a level", 700001, 1, {}, ["???", "", ""]],
  ["what the caller wants", 1, 5, { lb: "", bg: false }, ["", "", ""]],
])("%s has its label, frame and name", async (_, id, num, options, expected) => {
  await icons.setIcon(node, id, num, options);
  expect([text("lb"), frame(), text("namelb")]).toEqual(expected);
});

test("the last of several calls wins, and one icon serves all kinds", async () => {
  await icons.setIcon(node, 400001);
  // Relics are drawn at half size, so the next kind must set the scale back.
  expect(part("icon").scaleX).toBe(0.5);
  tables.held = [];
  const slow = icons.setIcon(node, 1, 7);
  // Lets the currency call reach its table read and wait there; otherwise it could read after the
  // hold is lifted and never be overtaken.
  await game.settle();
  const held = tables.held;
  tables.held = null;
  await icons.setIcon(node, 300001, 2);
  // The older call resumes after the gem is drawn and must leave it alone.
  for (const go of held) go();
  await slow;
  // The count 2 and scale 1 are the gem's, and the label sits at 45 because gems show their name
  // beneath it.
  expect([text("lb"), part("icon").scaleX, part("lb").y]).toEqual(["2", 1, 45]);
  expect(node.children).toHaveLength(1);
});

test("first calls at the same time make one icon", async () => {
  // Neither call finds an icon at first, so both load the prefab; whichever comes second must look
  // again before it adds one.
  await Promise.all([icons.setIcon(node, 1, 2), icons.setIcon(node, 1, 3)]);
  expect(node.children).toHaveLength(1);
  expect(text("lb")).toBe("3");
  icons.setGrey(node);
  expect(part("icon").getComponent(Sprite)!.material).toBe(Material.GREY);
  expect(part("lb").getComponent(Label)!.material).toBe(Material.GREY);
});

test("an icon that could not be loaded comes at the next call, and the caller's options stay his own", async () => {
  // Fails only the first load, which is that of the icon's prefab.
  vi.spyOn(ResUtil, "loadBundleRes").mockRejectedValueOnce(new Error("offline"));
  const options: IconOptions = {};
  await icons.setIcon(node, 300001, 1, options);
  expect(node.children).toHaveLength(0);
  await icons.setIcon(node, 300001, 1, options);
  // The gem's name appears though nobody asked for it, and that default is not written into the
  // caller's object.
  expect([text("namelb"), options]).toEqual(["红宝石", {}]);
});

test("attribute values are written by their kind", () => {
  expect(icons.formatAttrValue(1234, 1, true)).toBe("+12.34%");
  // A 64-bit value in parts is accepted too: 500 hundredths of a per cent are 5%.
  expect(icons.formatAttrValue({ low: 500, high: 0, unsigned: false }, 1)).toBe("5%");
  expect(icons.formatAttrValue(1_500_000, 0)).toBe("150.00万");
});

test("equipment comes first, upgrades before its position, position before strength; the rest keeps its order", async () => {
  const gold = { base_id: 1 };
  const item = { base_id: 110001 };
  const weak = { base_id: 220001, equip: { fight: 50 } };
  const strong = { base_id: 220001, equip: { fight: 80 } };
  const strongest = { base_id: 210001, equip: { fight: 100 } };
  const better = { base_id: 210001, equip: { fight: 1 }, powerCompare: 1 };
  const list = [item, strongest, weak, gold, strong, better];
  // `better` leads through `powerCompare` despite its strength of 1. Position 1 follows, 80 before
  // 50, then position 2, although its 100 is the highest. The item stays ahead of the gold as in
  // the input.
  expect(await sortRewardsWithEquipRule(list)).toEqual([better, strong, weak, strongest, item, gold]);
});
