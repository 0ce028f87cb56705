/*
 * Plays fingers against small trees of boxes in a headless game and compares the order in which
 * listeners are heard. `piece` builds the nodes, `listen` records what they hear in `log`, and
 * `press`, `move` and `release` feed the dispatcher synchronously. Only a touch whose target is
 * hidden or destroyed needs a game step, because its cancellation is scheduled after drawing.
 */
import { beforeEach, expect, test } from "vitest";
import { Box, Button, GameNode, Mask, scenes, TouchBlocker, type TouchInfo, type TouchType, touches } from "..";
import { type HeadlessGame, startHeadless } from "../headless";

let game: HeadlessGame;
let log: string[];

beforeEach(async () => {
  game = await startHeadless({ scene: undefined });
  log = [];
});

/** A node of 100 x 100 with its middle at this point of the parent. */
function piece(name: string, parent = scenes.at("UI")!, x = 0, y = 0, size = 100): GameNode {
  const node = new GameNode(name);
  node.ensureComponent(Box).setSize(size, size);
  node.x = x;
  node.y = y;
  // The hit search walks children from last to first, so a piece made later lies in front of its
  // earlier siblings.
  parent.add(node);
  return node;
}

function listen(node: GameNode, type: TouchType, capture = false, more?: (e: TouchInfo) => void): void {
  const fn = (e: TouchInfo): void => {
    // The dispatcher sets `e.node` anew for each node it visits, so this names the listening node,
    // not the target. Logging comes before `more`, so a call that stops the event is still
    // recorded.
    log.push(`${capture ? "down " : ""}${e.node.name} ${e.type}`);
    more?.(e);
  };
  node.on(type, fn, undefined, capture);
}

/** Points are counted from the middle of the screen, as children of the canvas are. */
const press = (x: number, y: number, finger = 0): void => touches.press(finger, x + 360, y + 640);
const move = (x: number, y: number, finger = 0): void => touches.move(finger, x + 360, y + 640);
const release = (x: number, y: number, finger = 0): void => touches.release(finger, x + 360, y + 640);

test("a touch goes down by capture, then up through listeners and the first control", () => {
  const outer = piece("outer");
  const inner = piece("inner", outer);
  const leaf = piece("leaf", inner);
  listen(scenes.root!, "end", true);
  for (const node of [outer, inner, leaf]) listen(node, "end");
  listen(inner, "end", true);
  inner.addComponent(Button);
  // Stays silent: `inner` has the first control on the way up, and only that one acts.
  outer.addComponent(Button);
  listen(inner, "click");
  listen(outer, "click");

  press(10, 10);
  release(20, 20);

  expect(log).toEqual([
    `down ${scenes.root!.name} end`,
    "down inner end",
    "leaf end",
    "inner end",
    "inner click",
    "outer end",
  ]);
});

test("stop and a blocker end the way after their node", () => {
  const back = piece("back");
  const front = piece("front", back);
  listen(back, "end");
  listen(front, "end", false, (e) => e.stop());
  // Stopping takes effect between nodes, so a second listener on the same node is still called.
  front.on("end", () => log.push("second"));
  press(0, 0);
  release(0, 0);
  expect(log).toEqual(["front end", "second"]);

  log.length = 0;
  front.offAll("end");
  listen(front, "end");
  front.addComponent(TouchBlocker);
  press(0, 0);
  release(0, 0);
  expect(log).toEqual(["front end"]);
});

test("stopped on its way down, a touch still reaches the listeners of that node, and nobody once their owner is gone", () => {
  const back = piece("back");
  listen(back, "start");
  const front = piece("front", back);
  const owner = front.addComponent(Button);
  front.on("start", (e) => e.stop(), owner, true);
  front.on("start", () => log.push("front start"), owner);
  press(0, 0);
  owner.destroy();
  // Pressing the same finger again first cancels its earlier touch, which nobody here listens for.
  press(0, 0);
  expect(log).toEqual(["front start", "back start"]);
});

test("the front-most node that takes touches is the target, inside its masks", () => {
  const back = piece("back", undefined, 0, 0, 400);
  listen(back, "start");
  const window = piece("window");
  window.addComponent(Mask);
  const wide = piece("wide", window, 0, 0, 300);
  listen(wide, "start");
  piece("picture", wide);
  const flat = piece("flat");
  listen(flat, "start");
  flat.scaleX = 0;
  const hidden = piece("hidden");
  listen(hidden, "start");
  hidden.active = false;

  press(0, 0);
  // `wide` reaches to 150, but its parent's mask ends at 50, so x = 120 falls through to `back`,
  // which reaches to 200. At x = 300 nothing is hit.
  press(120, 0, 1);
  press(300, 0, 2);
  expect(log).toEqual(["wide start", "back start"]);
});

test("a touch keeps its target and ends only over it; fingers know nothing of each other", async () => {
  const left = piece("left", undefined, -100);
  const right = piece("right", undefined, 100);
  for (const type of ["move", "end", "cancel"] as const) for (const node of [left, right]) listen(node, type);

  press(-100, 0, 1);
  press(100, 0, 2);
  move(100, 10, 1);
  // The position equals that of the last move, so no second "move" is sent. It lies outside
  // `left`, which spans -150 to -50, hence "cancel".
  release(100, 10, 1);
  release(100, 0, 2);
  expect(log).toEqual(["left move", "left cancel", "right end"]);

  log.length = 0;
  press(-100, 0);
  left.active = false;
  await game.step();
  expect(log).toEqual(["left cancel"]);
  left.active = true;
  release(-100, 0);
  expect(log).toEqual(["left cancel"]);

  // Ancestors that got "start" also get "end" after the target is destroyed.
  listen(scenes.at("UI")!, "cancel");
  press(-100, 0);
  left.destroy();
  await game.step();
  // "left cancel" remains from the hiding above, as `log` was not cleared. The destroyed node
  // hears nothing itself.
  expect(log).toEqual(["left cancel", "UI cancel"]);
});
