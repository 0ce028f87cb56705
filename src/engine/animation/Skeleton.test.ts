/*
 * Drives one small skeleton through a headless game and compares the picture meant for the
 * renderer, the log of callbacks and the time of the track. Reading `picture` poses and paints on
 * demand, so a test can check a change without stepping a frame. The skeleton data is built once
 * and shared, while the component and the log are new for each test.
 */
import { beforeEach, expect, test } from "vitest";
import { GameNode, Skeleton, SkeletonData, SpriteFrame, scenes, Texture } from "..";
import { type HeadlessGame, startHeadless } from "../headless";

let game: HeadlessGame;
let skeleton: Skeleton;
let log: string[];

const texture = new Texture(64, 64, null);
const frame = (name: string) => new SpriteFrame(name, 10, 10, texture, { x: 0, y: 0, width: 10, height: 10 });
const frames = new Map(["hand", "sword", "axe", "trail"].map((name) => [name, frame(name)]));
const region = { width: 10, height: 20 };

/**
 * "arm" inherits the doubling and the shift of "root", so its origin lies at (100, 20). "effect"
 * starts without an attachment and stays out of the picture until "blow" shows "trail". In the
 * skin "red" the attachment is still called "sword" but uses the picture "axe".
 */
const data = new SkeletonData(
  "battle:figure",
  "figure",
  {
    bones: [
      { name: "root", x: 100, scaleX: 2, scaleY: 2 },
      { name: "arm", parent: "root", y: 10, rotation: 90 },
    ],
    slots: [
      { name: "hand", bone: "root", attachment: "hand" },
      { name: "weapon", bone: "arm", attachment: "sword", color: "FF8000FF", blend: "additive" },
      { name: "effect", bone: "arm" },
    ],
    skins: [
      {
        name: "default",
        attachments: { hand: { hand: region }, weapon: { sword: region, axe: region }, effect: { trail: region } },
      },
      { name: "red", attachments: { weapon: { sword: { ...region, path: "axe" } } } },
    ],
    animations: {
      idle: { bones: { arm: { rotate: [{ angle: 170 }, { time: 1, angle: -170 }] } }, events: [{ name: "breath" }] },
      blow: {
        bones: {
          arm: {
            scale: [
              { x: 1, y: 1, curve: "stepped" },
              { time: 0.5, x: 3, y: 1 },
            ],
          },
        },
        slots: {
          effect: {
            attachment: [
              { time: 0.1, name: "trail" },
              { time: 0.4, name: null },
            ],
          },
        },
        drawOrder: [{ offsets: [{ slot: "weapon", offset: -1 }] }],
        events: [{ time: 0.2, name: "hit" }],
      },
    },
  },
  frames,
);

beforeEach(async () => {
  game = await startHeadless();
  log = [];
  const node = new GameNode("spine");
  scenes.root!.add(node);
  skeleton = node.addComponent(Skeleton);
  skeleton.data = data;
  skeleton.onEvent = (track, event) => log.push(`${track.animation.name}: ${event.data.name}`);
  skeleton.onComplete = (track) => log.push(`${track.animation.name} ends`);
});

const shown = () => skeleton.picture!.frames.slice(0, skeleton.picture!.count).map(({ name }) => name);
/**
 * Adding 0 turns the -0 that rounding can leave into 0, because `toEqual` tells the two apart.
 */
const rounded = (numbers: Float32Array, from: number, count: number) =>
  [...numbers.subarray(from, from + count)].map((number) => Math.round(number * 100) / 100 + 0);

test("the picture holds regions, places, colours and blending from back to front", () => {
  expect(shown()).toEqual(["hand", "sword"]);
  // Each picture takes six numbers in `matrices` and four in `colors`, so the sword, second in the
  // list, begins at 6 and at 4.
  const { matrices, colors, additive } = skeleton.picture!;
  // The sword is 10 wide and 20 high around (100, 20), doubled and turned by a quarter.
  expect(rounded(matrices, 6, 6)).toEqual([0, 20, -40, 0, 120, 10]);
  expect([...rounded(colors, 4, 4), ...additive.slice(0, 2)]).toEqual([255, 128, 0, 255, 0, 1]);
});

test("angles turn the shorter way, scales multiply, and another animation begins from the setup pose", async () => {
  // From 170 to -170 the shorter way is 20 degrees through 180, so half the time gives 180; plain
  // interpolation would give 0.
  skeleton.play("idle", true);
  await game.step(0.5);
  // 90 of the setup pose and 180 of the animation: the picture's own right points down.
  expect(rounded(skeleton.picture!.matrices, 6, 2)).toEqual([0, -20]);
  // The offset of -1 draws the weapon one place earlier, behind the hand, which is why the sword's
  // matrix is read from index 0 below.
  skeleton.play("blow", false);
  expect(shown()).toEqual(["sword", "hand"]);
  // At 0.4 the stepped curve still holds scale 1, a length of 10 * 2 = 20. The key at 0.5 then
  // jumps to 3, which gives 60.
  await game.step(0.4);
  expect(rounded(skeleton.picture!.matrices, 0, 2)).toEqual([0, 20]);
  await game.step(0.1);
  expect(rounded(skeleton.picture!.matrices, 0, 2)).toEqual([0, 60]);
});

test("events and ends come in order of time, at time 0 with the first posing, and once each", async () => {
  skeleton.play("idle", true);
  await game.step(2.5);
  // The animation lasts 1, the time of its last key, so one step of 2.5 passes time 0 three times
  // and the end twice. `splice(0)` also empties the log for the next part.
  expect(log.splice(0)).toEqual(["idle: breath", "idle ends", "idle: breath", "idle ends", "idle: breath"]);
  skeleton.play("blow", false);
  await game.run(1);
  await game.run(1);
  expect(log).toEqual(["blow: hit", "blow ends"]);
  // A finished track is kept and rests at its duration, so the animation still has its name.
  expect([skeleton.track!.time, skeleton.animation]).toEqual([0.5, "blow"]);
});

test("callbacks may play, destroy and kill other skeletons whose calls still wait", async () => {
  const other = new GameNode("other");
  scenes.root!.add(other);
  const victim = other.addComponent(Skeleton);
  victim.data = data;
  victim.onComplete = () => log.push("victim ends");
  victim.play("blow", false);
  skeleton.play("blow", false);
  // One step of 0.5 passes both the event at 0.2 and the end, and calls are queued until all
  // skeletons have advanced. "blow ends" therefore still arrives with the old track after "idle"
  // has begun, while the destroyed victim's call is dropped.
  skeleton.onEvent = (track) => {
    skeleton.play("idle", true);
    other.destroy();
    log.push(`in ${track.animation.name}`);
  };
  await game.step(0.5);
  expect(log).toEqual(["in blow", "blow ends"]);
  expect(skeleton.track!.time).toBe(0);
});

test("the look outlives animations; what a cut-off one keyed stays until the slot is set up again", async () => {
  skeleton.setAttachment("weapon", "axe");
  skeleton.setAttachment("hand", null);
  skeleton.play("blow", false);
  await game.step(0.2);
  skeleton.play("idle", true);
  await game.step(0.2);
  // "trail" was shown by the key at 0.1, and "idle" has no key for that slot, so nothing takes it
  // away.
  expect(shown()).toEqual(["axe", "trail"]);
  skeleton.keyedPartsToSetup("unknown");
  expect(shown()).toEqual(["axe", "trail"]);
  // "blow" changes the attachment of "effect" alone, so the axe set by hand survives.
  skeleton.keyedPartsToSetup("blow");
  expect(shown()).toEqual(["axe"]);
  skeleton.slotsToSetup();
  // The weapon is back to "sword", which "red" draws with the picture "axe"; the hand is missing
  // from "red" and comes from the default skin.
  skeleton.setSkin("red");
  expect(shown()).toEqual(["hand", "axe"]);
  expect(skeleton.animation).toBe("idle");
});

test("wrong names throw and change nothing", () => {
  skeleton.play("idle", true);
  // "trail" does exist, but for the slot "effect", and an unknown slot throws even when it is to
  // be emptied.
  for (const wrong of [
    () => skeleton.play("dance", true),
    () => skeleton.setSkin("blue"),
    () => skeleton.setAttachment("weapon", "trail"),
    () => skeleton.setAttachment("tail", null),
  ]) {
    expect(wrong).toThrow();
  }
  expect([skeleton.animation, shown()]).toEqual(["idle", ["hand", "sword"]]);
});

test("hidden and frozen skeletons stand still", async () => {
  skeleton.play("idle", true);
  skeleton.timeScale = 0;
  await game.step(0.25);
  skeleton.timeScale = 1;
  skeleton.node.active = false;
  await game.step(0.25);
  skeleton.node.active = true;
  await game.step(0.25);
  // Of the three steps just the last one counts: the first is multiplied by 0, and during the
  // second the node is inactive.
  expect(skeleton.track!.time).toBe(0.25);
});
