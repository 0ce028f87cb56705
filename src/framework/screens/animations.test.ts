/*
 * Plays clip and fade animations on a node in a headless game and counts how often each reports
 * its end. Every test gets a fresh game and node; `play` hooks a new mock to an animation and
 * starts it, and `game.run` lets game time pass before the mock is checked.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { GameNode, Opacity, scenes } from "#engine";
import { Clip } from "#engine/animation/Clip";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { AlphaAnimation } from "./AlphaAnimation";
import type { AnimationBase } from "./AnimationBase";
import { ClipAnimation } from "./ClipAnimation";

let game: HeadlessGame;
let node: GameNode;
beforeEach(async () => {
  game = await startHeadless();
  node = new GameNode("screen");
  scenes.at("UI")!.add(node);
});

function play(animation: AnimationBase) {
  const ended = vi.fn();
  animation.onEnd(ended);
  animation.play();
  return ended;
}

test("a clip ends once, also one that loops; without a clip the end comes at once", async () => {
  const enter = Object.assign(node.addComponent(ClipAnimation), { clip: new Clip("in", 0.2, true) });
  const exit: ClipAnimation = Object.assign(node.addComponent(ClipAnimation), { clip: new Clip("out", 0.1, false) });
  const entered = play(enter);
  await game.run(0.5);
  expect(entered).toHaveBeenCalledTimes(1);
  // `exit` starts on the same node before this second run has ended, so its callback must stay
  // silent.
  const cutOff = play(enter);
  const left = play(exit);
  await game.run(0.5);
  expect([cutOff, left].map((ended) => ended.mock.calls.length)).toEqual([0, 1]);
  exit.clip = null;
  expect(play(exit)).toHaveBeenCalledTimes(1);
});

test("a fade that is played again reports the new end only", async () => {
  const fade = Object.assign(node.addComponent(AlphaAnimation), { from: 0, to: 1, duration: 0.2 });
  const first = play(fade);
  await game.run(0.1);
  // Halfway through the 0.2 s fade: 0.5 × 255 = 127.5, give or take 0.5.
  expect(node.getComponent(Opacity)!.opacity).toBeCloseTo(127.5, 0);
  const second = play(fade);
  await game.run(0.3);
  expect([first, second].map((ended) => ended.mock.calls.length)).toEqual([0, 1]);
});
