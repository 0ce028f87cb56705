/*
 * Checks how a progress value becomes the shown share of a bar 400 long, with one stage and with
 * none.
 */
import { expect, test } from "vitest";
import { GameNode } from "#engine";
import { MultiStageProgressBar } from "./MultiStageProgressBar";

function makeBar(stageProgress: number[], stageLength: number[]): MultiStageProgressBar {
  const bar = new GameNode("bar").addComponent(MultiStageProgressBar);
  return Object.assign(bar, { total: 400, stageProgress, stageLength });
}

test("each stage covers its own length, and the bar reads as written", () => {
  const bar = makeBar([0.5], [300]);
  const ratios = [0.25, 0.75, 1, 0].map((progress) => {
    bar.progress = progress;
    return bar.shownRatio;
  });
  // 0.25 fills half of the first 300, 150 / 400; 0.75 adds half of the last 100, 350 / 400.
  expect(ratios).toEqual([0.375, 0.875, 1, 0]);
  // Beyond the last stage the value is stored, but the bar keeps its last ratio.
  bar.progress = 1.5;
  expect([bar.progress, bar.shownRatio]).toEqual([1.5, 0]);
});

test("without stages it is the plain bar", () => {
  const bar = makeBar([], []);
  bar.progress = 0.3;
  expect([bar.progress, bar.shownRatio]).toEqual([0.3, 0.3]);
});
