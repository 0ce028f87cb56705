/*
 * Drives a `ScrollView` with simulated fingers and frames, and reads the outcome from its offsets,
 * `scrolled` and the button's events. The content is 1000 high behind a viewport of 400, so
 * offsets run from 0 to 600, and a test begins at 300. Touches act at once, but speed, inertia and
 * bounce need `game.step` or `game.run`, so the order of moves and frames matters.
 */
import { beforeEach, expect, test } from "vitest";
import { Box, Button, GameNode, ScrollView, scenes, touches } from "..";
import { type HeadlessGame, startHeadless } from "../headless";

let game: HeadlessGame;
let view: ScrollView;
let button: GameNode;
let log: string[];

/** A viewport of 200 x 400 in the middle of the screen over a list of 1000. */
beforeEach(async () => {
  game = await startHeadless();
  log = [];
  const add = (name: string, parent: GameNode, width: number, height: number): GameNode => {
    const node = new GameNode(name);
    node.ensureComponent(Box).setSize(width, height);
    parent.add(node);
    return node;
  };
  const node = add("list", scenes.at("UI")!, 200, 400);
  const content = add("content", add("view", node, 200, 400), 200, 1000);
  // Covers the whole content, so the log shows whether a touch stayed a tap or was taken for
  // scrolling.
  button = add("button", content, 200, 1000);
  button.addComponent(Button);
  for (const type of ["end", "cancel", "click"] as const) button.on(type, () => log.push(type));
  view = node.addComponent(ScrollView);
  view.content = content;
  view.jump(0, 300);
});

const press = (y: number): void => touches.press(0, 360, 640 + y);
const move = (y: number): void => touches.move(0, 360, 640 + y);
const release = (y: number): void => touches.release(0, 360, 640 + y);

test("a finger that moves on takes its touch from the button and drags the content", async () => {
  let moves = 0;
  view.scrolled.on(() => moves++);
  press(0);
  move(9);
  release(9);
  expect(log).toEqual(["end", "click"]);
  expect([view.offsetY, moves]).toEqual([300, 0]);

  press(0);
  // 9 was within the slack of 10, 11 is beyond it. This move only sets the origin; the next
  // scrolls by 51 - 11 = 40 and emits once.
  move(11);
  move(51);
  expect([view.offsetX, view.offsetY, moves]).toEqual([0, 340, 1]);
  expect(log).toEqual(["end", "click", "cancel"]);
  // Holding still lets the averaged speed fade to almost nothing, so the release flings nothing.
  await game.run(0.5);
  release(51);
  await game.run(0.5);
  expect(view.offsetY).toBeCloseTo(340, 0);
  expect(log).toHaveLength(3);
});

async function fling(): Promise<void> {
  press(0);
  // 20 passes the slack and begins the drag; 30 and 40 scroll 10 each, to offset 20. A frame per
  // move keeps the samples at 600 units a second; without frames both would count as one sample of
  // 1200.
  for (let y = 10; y <= 40; y += 10) {
    move(y);
    await game.step();
  }
  release(40);
}

test("a flung list glides on, slows down and stops; a touch in between only catches it", async () => {
  view.jump(0, 0);
  await fling();
  await game.run(0.5);
  // 600 units a second, of which a quarter is left after each second.
  expect(view.offsetY).toBeCloseTo(20 + (600 * (1 - 0.5)) / Math.log(4), -1);
  // The speed falls below 10 after about 2.95 s, near offset 446, and is then set to 0.
  await game.run(3);
  const rest = view.offsetY;
  await game.run(0.1);
  expect([rest > 400, rest < 460, view.offsetY]).toEqual([true, true, rest]);

  view.jump(0, 0);
  await fling();
  await game.run(0.1);
  // The speed is still about 520, above the 200 at which a touch merely stops the content, so the
  // button gets no click.
  press(0);
  release(0);
  const caught = view.offsetY;
  await game.run(0.3);
  expect(view.offsetY).toBe(caught);
  expect(log).toEqual(["cancel", "cancel", "cancel"]);
});

test("beyond its edge the content gives way less and comes back, or does not leave at all", async () => {
  view.jump(0, 9999);
  expect(view.offsetY).toBe(600);
  press(-100);
  move(-80);
  // Outward from the edge a drag counts half: 600 + 100 * 0.5 = 650.
  move(20);
  expect(view.offsetY).toBeGreaterThan(620);
  expect(view.offsetY).toBeLessThan(680);
  release(20);
  let farthest = 0;
  for (let i = 0; i < 60; i++) {
    await game.step();
    farthest = Math.max(farthest, view.offsetY);
  }
  expect(view.offsetY).toBe(600);
  expect(farthest).toBeLessThan(800);

  view.bounce = false;
  press(-100);
  move(-80);
  move(20);
  expect(view.offsetY).toBe(600);
});

test("code may put the content anywhere; nothing moves it back", async () => {
  view.content.y += 700;
  view.content.ensureComponent(Box).height = 500;
  const { y } = view.content;
  await game.run(0.2);
  press(0);
  release(0);
  await game.run(0.2);
  expect(view.content.y).toBe(y);
});

test("of two fingers the later one scrolls, then the other one again", async () => {
  const at = (finger: number, ...ys: number[]): void => {
    for (const y of ys) touches.move(finger, 360, 640 + y);
  };
  touches.press(1, 360, 640);
  at(1, 20, 40);
  touches.press(2, 360, 640);
  at(2, 20, 50);
  // Ignored, as finger 2 is the holder: 300 + 20 + 30 = 350.
  at(1, 90);
  expect(view.offsetY).toBe(350);
  touches.release(2, 360, 690);
  // Finger 1 becomes the holder here without scrolling; only the step from 100 to 110 counts.
  at(1, 100);
  await game.run(0.2);
  at(1, 110);
  expect(view.offsetY).toBe(360);
});

test("a row inside a list leaves a steep finger to the list", () => {
  const row = new GameNode("row").addComponent(ScrollView);
  const window = new GameNode("window");
  const cells = new GameNode("cells");
  for (const node of [row.node, window, cells]) node.ensureComponent(Box).setSize(200, 400);
  button.add(row.node);
  row.node.add(window);
  window.add(cells);
  cells.ensureComponent(Box).width = 900;
  Object.assign(row, { content: cells, horizontal: true, vertical: false });
  row.jump(0, 0);

  touches.press(0, 360, 640);
  // The list's reach is 60, the row's 12. Below it is the reverse.
  touches.move(0, 348, 700);
  touches.move(0, 340, 720);
  expect([view.offsetY, row.offsetX]).toEqual([320, 0]);
  touches.release(0, 340, 720);
  touches.press(0, 360, 640);
  touches.move(0, 300, 652);
  touches.move(0, 290, 652);
  expect([view.offsetY, row.offsetX]).toEqual([320, 10]);
});
