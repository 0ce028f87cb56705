/*
 * Plays whole tutorials in a test lobby: rows replace the table, triggers arrive as server
 * messages, and taps go where the finger points. The results are read from the messages sent, the
 * collected warnings and the overlay's nodes. The expected coordinates follow from a screen of 720
 * x 1280 with its origin in the middle.
 */
import { expect, test, vi } from "vitest";
import { TableReaderService } from "#data";
import type { GuideRow } from "#data/rows";
import { Box, GameNode, ScrollView } from "#engine";
import { AutoBattle, Context, LoggerService, ViewKeys, ViewType } from "#framework";
import { type Lobby, startLobby, textAt } from "#test/lobby";
import { standIn } from "#test/standIn";
import { GuideStepType } from "./GuideModel";
import { GuideService } from "./GuideService";
import { guidePart, tapAtFinger } from "./testGuide";

/**
 * The id holds group and step: 12 is step 2 of group 1.
 */
const step = (id: number, more: Partial<GuideRow> = {}): GuideRow => ({
  id,
  group: Math.floor(id / 10),
  step: id % 10,
  type: GuideStepType.Forced,
  view_path: "Layer_FULL/page",
  btn_path: "button",
  ...more,
});

function addNode(parent: GameNode, name: string, width: number, height: number, y = 0): GameNode {
  const node = Object.assign(new GameNode(name), { y });
  node.addComponent(Box).setSize(width, height);
  parent.add(node);
  return node;
}

/** A page with one button of 100 x 60 at its centre, and these steps as the table. */
async function startGuide(rows: GuideRow[]) {
  const lobby = await startLobby();
  const warnings: string[] = [];
  vi.spyOn(LoggerService.prototype, "info").mockImplementation(() => {});
  vi.spyOn(LoggerService.prototype, "warn").mockImplementation((_tag, text) => void warnings.push(String(text)));
  vi.spyOn(TableReaderService.prototype, "read").mockResolvedValue(rows as never);
  Context.getContainer().register(new LoggerService());
  // The constructor subscribes to the trigger event, so the service must exist before the first
  // trigger.
  Context.getContainer().register(new GuideService());
  const page = addNode(lobby.views.getLayerNode(ViewType.FULL), "page", 720, 1280);
  return { lobby, page, button: addNode(page, "button", 100, 60), warnings };
}

async function trigger(lobby: Lobby, ...groups: number[]): Promise<void> {
  for (const group of groups) await lobby.receive("guide_trigger", { group });
  await lobby.run();
}

/**
 * Maps every message sent, so an unrelated one would break the comparisons too.
 */
const finished = (lobby: Lobby) => lobby.sent.map(({ body }) => (body as { base_id: number }).base_id);
const rectOf = (node: GameNode) => [node.x, node.y, node.getComponent(Box)!.width, node.getComponent(Box)!.height];
const blockers = () => guidePart("guideMask")!.children.filter(({ active }) => active);

test("groups run in their order, behind one whose screen is not there yet; one without steps is passed over", async () => {
  // Step 12 stands before 11 in the table, so the expected order also proves the sorting.
  const { lobby, page, warnings } = await startGuide([step(12), step(11), step(0, { group: 2 }), step(31)]);
  page.active = false;
  await trigger(lobby, 1, 7, 2, 3);
  expect(lobby.isOpen(ViewKeys.GuideView)).toBe(false);

  page.active = true;
  // Four taps but three reports: the step of group 2 has the id 0, and sendFinishCurrentStep sends
  // nothing for that.
  for (let taps = 0; taps < 4; taps++) {
    await lobby.run(1);
    await tapAtFinger(lobby);
  }
  expect(finished(lobby)).toEqual([11, 12, 31]);
  expect(warnings).toEqual(["引导组 7 没有配置步骤"]);
  expect(lobby.isOpen(ViewKeys.GuideView)).toBe(false);
});

test("no step shows while the automatic loop is on, and the group goes on when it is off", async () => {
  const { lobby } = await startGuide([step(11), step(12)]);
  standIn(AutoBattle, { enabled: true });
  const isShownWithLoop = async (enabled: boolean) => {
    Object.assign(Context.requireService(AutoBattle), { enabled });
    // One second is enough for a poll of 200 ms plus the 350 ms before a step is drawn.
    await lobby.run(1);
    return guidePart("finger") !== null;
  };
  await trigger(lobby, 1);
  expect(lobby.isOpen(ViewKeys.GuideView)).toBe(false);
  expect([await isShownWithLoop(false), await isShownWithLoop(true), await isShownWithLoop(false)]).toEqual([
    true,
    false,
    true,
  ]);
  // Finishes step 11 with the loop off. Step 12 then has to wait for the loop, and no second
  // report may appear.
  await tapAtFinger(lobby);
  expect([await isShownWithLoop(true), await isShownWithLoop(false), finished(lobby)]).toEqual([false, true, [11]]);
});

test.each([
  ["before it began", 0],
  ["after its first step", 1],
])("a group that the loop held up %s gives way to the next when a step cannot be done", async (_when, tapsBefore) => {
  const { lobby } = await startGuide([step(11), step(12, { btn_path: "gone" }), step(21)]);
  standIn(AutoBattle, { enabled: tapsBefore === 0 });
  const playWithLoop = async (enabled: boolean) => {
    Object.assign(Context.requireService(AutoBattle), { enabled });
    // Twenty seconds cover the 15 that a held-up group waits for its missing target, with time
    // left to play the next group.
    for (let sec = 0; sec < 20; sec++) {
      await lobby.run(1);
      if (guidePart("finger")) await tapAtFinger(lobby);
    }
    return finished(lobby);
  };
  await trigger(lobby, 1, 2);
  // With the loop off from the start the group is not held up, so it is still waiting for step 12
  // after these twenty seconds.
  if (tapsBefore > 0) expect(await playWithLoop(false)).toEqual([11]);
  await playWithLoop(true);
  // A group that had not begun is still in the service's queue; one that had begun keeps its
  // overlay open while the loop runs.
  expect(lobby.isOpen(ViewKeys.GuideView)).toBe(tapsBefore > 0);
  expect(await playWithLoop(false)).toEqual([11, 21]);
});

test("a forced step lets only the hole be touched, and keeps its text on the screen and off the target", async () => {
  const long = "很长的说明".repeat(8);
  const { lobby, page, button } = await startGuide([
    step(11, { content: "点击", content_offset: 2 }),
    step(12, { content: long }),
  ]);
  const heard = vi.fn();
  page.on("end", heard);
  await trigger(lobby, 1);
  // The hole reaches from -50 to 50 and from -30 to 30. Above it remain 640 - 30 = 610, centred at
  // 335; on its left 360 - 50 = 310, centred at -205.
  expect(blockers().map(rectOf)).toEqual([
    [0, 335, 720, 610],
    [0, -335, 720, 610],
    [-205, 0, 310, 60],
    [205, 0, 310, 60],
  ]);
  // Below the hole: -30 - 28 - 150 / 2 = -133, in the smallest size of the box.
  expect(rectOf(guidePart("bg")!)).toEqual([0, -133, 300, 150]);
  for (const blocker of blockers()) await lobby.tap(blocker);
  expect([heard.mock.calls.length, finished(lobby)]).toEqual([0, []]);

  // The second half of a double tap reaches nobody.
  await tapAtFinger(lobby);
  await tapAtFinger(lobby);
  // The button now ends exactly at the upper edge, 610 + 30 = 640, so the blocker above it has no
  // height and only three remain.
  Object.assign(button, { x: 300, y: 610 });
  await lobby.run();
  expect([heard.mock.calls.length, finished(lobby), blockers().length]).toEqual([1, [11], 3]);
  // Above the target the box would sit at 743, but the edge holds it at 541, over the target. So
  // it goes below: 580 - 28 - 75 = 477. Its width is the screen's less two margins of 24.
  expect([textAt(guidePart("bg")!), rectOf(guidePart("bg")!)]).toEqual([long, [0, 477, 672, 150]]);
  // The last step offers no skipping.
  expect(guidePart("btnJump")).toBeNull();
});

test("skipping, and a tap beside a weak step's target, end the group without a report", async () => {
  const weak = { type: GuideStepType.Weak };
  // Step 23 keeps 22 from being the last one, so only the tap beside the target can end group 2.
  const { lobby } = await startGuide([step(11), step(12), step(21, weak), step(22, weak), step(23)]);
  await trigger(lobby, 1, 2);
  await lobby.tap(guidePart("btnJump")!);
  await tapAtFinger(lobby);
  await lobby.run();
  await lobby.tap(blockers()[1]);
  expect([finished(lobby), lobby.isOpen(ViewKeys.GuideView)]).toEqual([[21], false]);
});

test("a missing target is awaited without end and blocks nothing; it is scrolled to when it comes", async () => {
  const { lobby, page, warnings } = await startGuide([step(11, { btn_path: "scroll/view/content/row#1" })]);
  await trigger(lobby, 1);
  // Just past the 30 seconds after which the wait is logged, hence exactly one warning.
  await lobby.run(31);
  expect([guidePart("guideMask"), warnings.length]).toEqual([null, 1]);

  const scroll = addNode(page, "scroll", 400, 400);
  const content = addNode(addNode(scroll, "view", 400, 400), "content", 400, 2000);
  scroll.addComponent(ScrollView).content = content;
  // The hidden first row does not count, so row#1 is the one at -950. Centring it would take a
  // shift of 950, but the content, 2000 high in a view of 400, can move only 800. The row ends at
  // -950 + 800 = -150.
  for (const y of [0, 900, -950]) addNode(content, "row", 100, 60, y).active = y !== 0;
  await lobby.run(1);
  expect([content.y, guidePart("guideAni")!.y]).toEqual([800, -150]);
});

test("the mask is drawn anew when the window changes its size", async () => {
  const { lobby } = await startGuide([step(11)]);
  await trigger(lobby, 1);
  lobby.game.resize(720, 1680);
  await lobby.run(1);
  // The upper edge has moved from 640 to 840: 840 - 30 = 810, centred at 435.
  expect(rectOf(blockers()[0])).toEqual([0, 435, 720, 810]);
});
