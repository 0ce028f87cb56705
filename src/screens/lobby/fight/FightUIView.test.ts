/*
 * Runs the fight screen in a started test lobby and checks what the player sees after taps, player
 * updates and passing time. Each test opens its own screen through `openFight`, changes the player
 * or dispatches an event, lets the game run, and then reads the nodes. Frames pass only when a
 * test asks for them, so the seconds given to `game.run` decide which timers and loads have
 * finished at each check.
 */
import { expect, test, vi } from "vitest";
import { RoleSpineAppearance, SkeletonDataRegistry } from "#battle/presentation";
import { type GameNode, Label, ProgressBar, Skeleton } from "#engine";
import { DateUtil, EventTrigger, GameEvent, ViewKeys } from "#framework";
import { resources, startLobby } from "#test/lobby";

async function openFight(data: Parameters<typeof startLobby>[0]) {
  const lobby = await startLobby(data);
  const { game, player, sent } = lobby;
  return { game, player, sent, page: await lobby.open(ViewKeys.FightUIView) };
}

const strip = (page: GameNode) => page.findByPath("topNode/mainStageReward")!;
/**
 * Turns the strip into strings such as "8 canGet": the digits of the label, then the first of the
 * three marks whose node is active. An item with no active mark would read "undefined".
 */
const items = (page: GameNode) =>
  strip(page)
    .findByPath("Node")!
    .children.map((item) => {
      const mark = ["got", "canGet", "unLock"].find((name) => item.child(name)!.active);
      return `${item.child("Label")!.getComponent(Label)!.text.replace(/\D/g, "")} ${mark}`;
    });

// With 7 claimed the four items start at 8; stage 10 is reached but not passed, so only 8 and 9
// can be claimed. Near the end the start is held back to 100000 - 4 + 1 = 99997, which brings two
// claimed ones into view.
test.each([
  ["in the middle of the way", 10, 7, ["8 canGet", "9 canGet", "10 unLock", "11 unLock"]],
  ["near the last stage", 100_000, 99_998, ["99997 got", "99998 got", "99999 canGet", "100000 unLock"]],
])("stage rewards %s", async (_, stage_id, stage_reward_base_id, expected) => {
  const { page } = await openFight({ stage_id, stage_reward_base_id });
  expect(items(page)).toEqual(expected);
});

test("a tap claims a stage reward or shows what it holds, and the strip goes with the last one", async () => {
  const { page, game, player, sent } = await openFight({ stage_id: 9, stage_reward_base_id: 7 });
  // With 7 claimed and stage 9 reached, the items are 8 to 11: the first can be claimed, the third
  // is stage 10 and still locked.
  const [first, , third] = strip(page).findByPath("Node")!.children;
  game.tap(first!);
  expect(sent).toEqual([{ name: "main_stage_reward", body: {} }]);
  const bubble = strip(page).findByPath("rewardNode")!;
  expect(bubble.active).toBe(false);
  game.tap(third!);
  // Shorter than the 2 seconds a preview stays, so the bubble must still be open.
  await game.run(1.5);
  expect([bubble.active, bubble.x]).toEqual([true, third!.x]);
  // When the rewards move on it points at the wrong one, and a tap meanwhile does not hold them up.
  player.updateStageRewardId(8);
  game.tap(third!);
  await game.run(0.1);
  expect([bubble.active, items(page)[0]]).toEqual([false, "9 unLock"]);
  game.tap(third!);
  expect(bubble.active).toBe(true);
  // Claiming up to the last stage leaves nothing to show, so the strip hides itself and the open
  // bubble with it.
  player.updateStageRewardId(100_000);
  await game.step();
  expect([strip(page).active, bubble.active]).toEqual([false, false]);
});

test("bars glide to what the player has, and the button to grow takes the place of the experience", async () => {
  const { page, game, player } = await openFight({ resourceList: resources({ 3: 20, 4: 10 }) });
  // A bar may sit directly under `BottomNode` or inside `expNode`, so both places are tried.
  const bars = () =>
    ["exp", "res"].map(
      (name) => page.findByPath(`BottomNode/${name}Bar`) ?? page.findByPath(`BottomNode/expNode/${name}Bar`),
    );
  await game.run(0.4);
  expect(bars().map((bar) => bar!.getComponent(ProgressBar)!.progress)).toEqual([0.25, 0.5]);
  // 20 filled a quarter of the bar, so 80 fills it and the button takes over.
  player.updateResourceList(resources({ 3: 80 }));
  await game.step();
  expect(["upLvBtn", "expNode"].map((name) => page.findByPath(`BottomNode/${name}`)!.shown)).toEqual([true, false]);
});

test("the hero shows what he put on while he was loaded, and breathes on when he changes again", async () => {
  const dress = vi.spyOn(RoleSpineAppearance, "applyToSkeleton");
  // Reads the hat from the most recent dressing of a skeleton; undefined as long as there was
  // none.
  const hat = () => dress.mock.lastCall?.[1].attachments.get("maozi");
  const figures = SkeletonDataRegistry.instance;
  const load = figures.loadRole.bind(figures);
  let arrive = () => {};
  // Holds back only the first load until `arrive` is called, which opens a gap for changing
  // clothes in the middle of it.
  vi.spyOn(figures, "loadRole").mockImplementationOnce(async (id) => {
    await new Promise<void>((done) => {
      arrive = done;
    });
    return load(id);
  });
  const { page, game, player } = await openFight({});
  expect(hat()).toBeUndefined();
  player.playerModel!.equipAppearanceWearIds = [502003];
  EventTrigger.dispatch(GameEvent.PlayerEquipAppearanceWearUpdate);
  await game.run(0.1);
  arrive();
  await game.run(0.1);
  const skeleton = page.findByName("role")!.getComponent(Skeleton)!;
  const { track } = skeleton;
  expect([track?.animation.name, hat()]).toEqual(["idle", "3-maozi"]);
  player.playerModel!.equipAppearanceWearIds = [502009];
  EventTrigger.dispatch(GameEvent.PlayerEquipAppearanceWearUpdate);
  await game.run(0.1);
  // The same track object means the idle animation went on instead of starting over.
  expect([skeleton.track === track, hat()]).toEqual([true, "9-maozi"]);
});

test("the winged chest flies as long as the offer lasts", async () => {
  const { page, game, player } = await openFight({});
  const chest = () => page.findByPath("topNode/box");
  const offer = (seconds: number) => ({
    end_timestamp: Math.floor(DateUtil.now() / 1000) + seconds,
    reward_base_id: 1,
  });
  // Two equal offers in a row, before either could be handled, must still give a single chest.
  player.updateAdBox(offer(5));
  player.updateAdBox(offer(5));
  await game.run(1);
  const flying = chest();
  expect(page.findByPath("topNode")!.children.filter((child) => child === flying)).toHaveLength(1);
  player.updateAdBox(offer(8));
  // Seven seconds have now passed: the first offer is over, but the one made after the first
  // second runs until about the ninth.
  await game.run(6);
  expect(chest()).toBe(flying);
  await game.run(2);
  expect(chest()).toBeNull();
  player.updateAdBox(offer(5));
  await game.run(0.1);
  player.updateAdBox(null);
  expect(chest()).toBeNull();

  // In the background time passes without frames.
  player.updateAdBox(offer(60));
  await game.run(0.1);
  // Lets 100 seconds go by against an offer of 60; the single step after it must be enough to
  // remove the chest.
  await game.idle(100);
  await game.step();
  expect(chest()).toBeNull();
});
