/*
 * Plays two small clips on a real node tree in a headless game and checks the node's fields after
 * chosen amounts of time. Each test gets a fresh game, node and player, while the clips are
 * shared, since playing keeps its state in the player.
 */
import { beforeEach, expect, test } from "vitest";
import { ClipPlayer, GameNode, Opacity, scenes } from "..";
import { type HeadlessGame, startHeadless } from "../headless";
import { readClip } from "./Clip";

let game: HeadlessGame;
let node: GameNode;
let player: ClipPlayer;

const grow = readClip(
  "grow",
  {
    duration: 1,
    loop: false,
    tracks: [
      {
        node: "",
        field: "scaleX",
        keys: [
          [0, 1],
          [0.5, 3, "quadIn"],
          [1, 1],
        ],
      },
      {
        node: "light",
        field: "opacity",
        keys: [
          [0, 0],
          [1, 200],
        ],
      },
      {
        node: "light",
        field: "active",
        keys: [
          [0, false],
          [0.5, true],
        ],
      },
      { node: "gone", field: "x", keys: [[0, 5]] },
    ],
  },
  new Map(),
);
const spin = readClip(
  "spin",
  {
    duration: 0.5,
    loop: true,
    tracks: [
      {
        node: "",
        field: "angle",
        keys: [
          [0, 0],
          [0.5, 360],
        ],
      },
    ],
  },
  new Map(),
);

beforeEach(async () => {
  game = await startHeadless();
  node = new GameNode("player");
  node.add(new GameNode("light"));
  scenes.root!.add(node);
  player = node.addComponent(ClipPlayer);
  // The null stands for an empty entry, which the search by name has to pass over to reach "spin".
  player.clips = [grow, null, spin];
});

test("a clip moves the nodes it names, with the ease of each key, and missing ones are skipped", async () => {
  const light = node.findByPath("light")!;
  expect(() => player.play("nothing")).toThrow();
  player.play("grow");
  // `play` writes the values of time 0 at once, before a frame has passed.
  expect([node.scaleX, light.active]).toEqual([1, false]);
  await game.step(0.25);
  expect(node.scaleX).toBe(2);
  // Time 0.75 lies halfway between the last two keys; "quadIn" turns 0.5 into 0.25, so 3 falls by
  // 0.5.
  await game.step(0.5);
  expect(node.scaleX).toBe(2.5);
  expect([light.active, light.getComponent(Opacity)!.opacity]).toEqual([true, 150]);
});

test("finished comes once at a natural end, and its listener may play on, stop or destroy", async () => {
  const heard: string[] = [];
  player.finished.on((_, name) => {
    heard.push(name);
    // The first end starts the clip again from within the signal, the second destroys the player
    // that is emitting.
    if (heard.length === 1) player.play("grow");
    else node.destroy();
  });
  player.play("spin");
  await game.run(2);
  expect(heard).toEqual([]);
  player.play("grow");
  await game.run(0.5);
  // Starting over at 0.5 resets the time, so 0.9 more stays short of the end at 1, and the
  // interrupted run reports nothing.
  player.play("grow");
  await game.run(0.9);
  expect(heard).toEqual([]);
  await game.run(2);
  expect(heard).toEqual(["grow", "grow"]);
});

test("speed and loop stay with the clip; pause and hidden nodes stand still", async () => {
  player.state("spin")!.speed = 0.5;
  player.play("spin");
  await game.step(0.5);
  expect(node.angle).toBe(180);
  player.pause();
  await game.step(0.1);
  player.resume();
  node.active = false;
  await game.step(0.1);
  node.active = true;
  // At half speed the clip stood at 0.25 and gains 0.125, and 0.375 of 0.5 is 270 degrees. The two
  // steps of 0.1 add nothing.
  await game.step(0.25);
  expect(node.angle).toBe(270);
});
