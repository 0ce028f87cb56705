/*
 * Checks when hooks, timers and tweens run, and what destroying, copying and changing scenes leave
 * behind. Recorders write their hooks to one shared log, and taken empties it, so an expected line
 * holds only what happened since the last look. A test can hang a callback on a recorder's hook to
 * change the tree in the middle of a pass. Game and log are new for each test.
 */
import { beforeEach, expect, test } from "vitest";
import {
  Box,
  ClipPlayer,
  Component,
  engine,
  fillParent,
  GameNode,
  isValid,
  registerComponent,
  Skeleton,
  Sprite,
  SpriteFrame,
  StackLayout,
  scenes,
  stopTweens,
  Texture,
  tween,
} from ".";
import { type HeadlessGame, startHeadless } from "./headless";
import { sceneSource } from "./scenes";

let game: HeadlessGame;
let log: string[];

beforeEach(async () => {
  game = await startHeadless();
  log = [];
});

/** Records its hooks, and runs whatever a test attaches to one of them. */
class Recorder extends Component {
  partner: Recorder | null = null;
  place: GameNode | null = null;
  does: Record<string, () => void> = {};

  /**
   * Logs before it runs the callback, so whatever the callback sets off comes after the hook's own
   * entry.
   */
  private note(hook: string): void {
    log.push(`${this.node.name}.${hook}`);
    this.does[hook]?.();
  }
  override onLoad = () => this.note("onLoad");
  override onEnable = () => this.note("onEnable");
  override start = () => this.note("start");
  override update = () => this.note("update");
  override onDisable = () => this.note("onDisable");
  override onDestroy = () => this.note("onDestroy");
}
registerComponent("Recorder", Recorder, ["partner", "place"]);

/**
 * The component is there before the node gets its parent. Under a shown parent, onLoad and
 * onEnable therefore run inside this call; without one nothing runs yet.
 */
function recorder(name: string, parent?: GameNode): Recorder {
  const node = new GameNode(name);
  const made = node.addComponent(Recorder);
  parent?.add(node);
  return made;
}

/**
 * Empties the array in place; an empty string means that no hook ran.
 */
const taken = () => log.splice(0).join(" ");

test("hooks run in passes, parents first, and the last ones wait for the end of the frame", async () => {
  const a = recorder("a");
  const b = recorder("b", a.node);
  scenes.root!.add(a.node);
  expect(taken()).toBe("a.onLoad b.onLoad a.onEnable b.onEnable");
  await game.step();
  expect(taken()).toBe("a.start b.start a.update b.update");

  // Adding a node to the parent it already has must not hide and show it.
  scenes.root!.add(a.node);
  expect(taken()).toBe("");
  a.node.active = false;
  a.node.active = true;
  // No second onLoad: a component loads once, however often it is shown.
  expect(taken()).toBe("a.onDisable b.onDisable a.onEnable b.onEnable");

  a.node.destroy();
  // The node is invalid and hidden at once, but its hooks wait in the destroy queue until the
  // step.
  expect([isValid(b), b.node.shown, taken()]).toEqual([false, false, ""]);
  await game.step();
  expect(taken()).toBe("a.onDisable b.onDisable a.onDestroy b.onDestroy");
});

test("what an update enables starts before the drawing and is updated from the next frame on", async () => {
  const a = recorder("a", scenes.root!);
  const b = recorder("b");
  a.does.update = () => scenes.root!.add(b.node);
  await game.step();
  // b starts in the same frame, but runUpdates took its count before a added b, so b.update has to
  // wait.
  expect(taken()).toBe("a.onLoad a.onEnable a.start a.update b.onLoad b.onEnable b.start");
  await game.step();
  expect(taken()).toBe("a.update b.update");
});

test("nodes may be destroyed in any callback, also their own and those still waiting for their turn", async () => {
  const parent = new GameNode("parent");
  const [a, b, c] = ["a", "b", "c"].map((name) => recorder(name, parent));
  // b is destroyed before its turn to load, so it never logs anything, not even onDestroy.
  a!.does.onLoad = () => b!.node.destroy();
  // c has loaded but is never enabled: it gets onDestroy without onDisable.
  c!.does.onLoad = () => c!.destroy();
  scenes.root!.add(parent);
  expect(taken()).toBe("a.onLoad c.onLoad a.onEnable");

  a!.does.update = () => parent.destroy();
  // Queues a new batch while the queue is being flushed; the flush loops until nothing is left, so
  // late ends in the same frame.
  a!.does.onDestroy = () => recorder("late", scenes.root!).node.destroy();
  await game.step();
  expect(taken()).toBe(
    "a.start a.update c.onDestroy a.onDisable a.onDestroy late.onLoad late.onEnable late.onDisable late.onDestroy",
  );
});

test("a destroyed node still tells where it was, and whatever comes too late for it does no harm", () => {
  const enemy = new GameNode("enemy");
  const shadow = new GameNode("shadow");
  enemy.add(shadow);
  scenes.at("UI")!.add(enemy);
  enemy.x = 20;
  // Read while the parents are still linked, to compare with what the destroyed nodes tell.
  const { worldX } = shadow;
  const skeleton = enemy.addComponent(Skeleton);
  enemy.destroy();

  expect([enemy.worldX, shadow.worldX, enemy.parent]).toEqual([worldX, worldX, null]);
  // From here on the calls mostly just have to return without throwing.
  expect(skeleton.play("idle", true).time).toBe(0);
  skeleton.setSkin("red");
  shadow.addComponent(ClipPlayer).play("gone");
  shadow.addComponent(StackLayout).arrange();
  fillParent(shadow).align();
});

test("a copy has its own references inside and shares those that lead outside", () => {
  const a = recorder("a");
  const b = recorder("b", a.node);
  const outside = recorder("outside");
  a.partner = b;
  a.place = b.node;
  b.partner = outside;
  a.node.active = false;
  const box = a.node.ensureComponent(Box);
  Object.assign(a.node.addComponent(Sprite), {
    sizeFrom: "frame",
    frame: SpriteFrame.fromTexture(new Texture(8, 8, null)),
  });
  // Set after the sprite got its 8 by 8 frame: the copy must keep 70 and not take its size from
  // the frame again.
  box.width = 70;

  const copy = a.node.clone();

  const inner = copy.findByPath("b")!;
  expect([copy.active, copy.parent]).toEqual([false, null]);
  // b lies below a, so the copy points to its own b; outside does not, so both share it.
  expect(copy.getComponent(Recorder)!.partner).toBe(inner.getComponent(Recorder));
  expect(copy.getComponent(Recorder)!.place).toBe(inner);
  expect(inner.getComponent(Recorder)!.partner).toBe(outside);
  expect(copy.getComponent(Box)!.width).toBe(70);
});

test("a kept node passes into the next scene without noticing; the old scene ends before the new one begins", async () => {
  const kept = recorder("kept", scenes.root!);
  recorder("old", scenes.root!);
  await game.step();
  scenes.keep(kept.node);
  const next = new GameNode("next");
  recorder("new", next);
  sceneSource.create = async () => next;
  taken();

  // Awaited only after the step, because "loaded" is expected among that frame's entries, ahead of
  // new.start.
  const loading = scenes.load("next").then(() => log.push("loaded"));
  await game.step();
  await loading;

  // kept shows only its update, with no onDisable or onEnable. It updates before new because it
  // was enabled earlier, although it comes later among the children.
  expect(taken()).toBe("old.onDisable old.onDestroy new.onLoad new.onEnable loaded new.start kept.update new.update");
  expect(scenes.root!.children.map((node) => node.name)).toEqual(["new", "kept"]);
});

test("timers and tweens count from the frame after their start", async () => {
  const a = recorder("a", scenes.root!);
  const seen: string[] = [];
  const watch = (what: string) => () => seen.push(`${what} ${engine.frame - first}`);
  const record = { value: 0 };
  // The number of the coming frame, in which a starts, so the entries count frames from there.
  const first = engine.frame + 1;
  a.does.start = () => {
    a.after(0, watch("soon"));
    a.after(0.2, watch("later"));
    tween(record, [{ to: { value: 10 }, sec: 0.2 }], {
      onStep: () => seen.push(`at ${record.value}`),
      onEnd: watch("end"),
    });
  };
  for (let i = 0; i < 4; i++) await game.step(0.1);
  // With steps of 0.1 the tween of 0.2 seconds passes 0, 5 and 10. Even a timer of 0 waits one
  // frame, and the fourth step adds nothing.
  expect(seen).toEqual(["at 0", "soon 1", "at 5", "later 2", "at 10", "end 2"]);
});

test("a fault in a tween's callback ends nothing, and a tween without length may start itself again", async () => {
  game.tolerant = true;
  const record = { value: 0 };
  const seen: string[] = [];
  const fail = (): void => {
    throw new Error("broken callback");
  };
  tween(record, [{ call: fail }, { to: { value: 5 }, sec: 0.1 }], { onEnd: () => seen.push(`end at ${record.value}`) });
  const again = (): void => {
    // push returns the new length, so the chain stops near 100 entries even if every restart ran
    // at once.
    if (seen.push("again") < 100) tween(record, [{ call() {} }], { onEnd: again });
  };
  again();
  await game.step();
  // Few entries after one step show that a restarted tween waits for a later frame.
  expect(seen.length).toBeLessThan(5);
  await game.run(0.2);
  expect(seen).toContain("end at 5");
  // The failing call ran once, and its tween still went on to 5.
  expect(game.errors).toHaveLength(1);
});

test("of two tweens on a field the younger wins, and a stopped one calls nothing more", async () => {
  const node = new GameNode();
  let ended = 0;
  const onEnd = () => ended++;
  tween(node, [{ to: { x: 100 }, sec: 1 }], { onEnd });
  // At 0.5 seconds x is -10 and the call stops both tweens, its own included. Neither the 7 nor an
  // onEnd follows, and x does not go on to 100.
  tween(node, [{ to: { x: -10 }, sec: 0.5 }, { call: () => stopTweens(node) }, { set: { x: 7 } }], { onEnd });
  await game.run(2);
  expect([node.x, ended]).toEqual([-10, 0]);
});
