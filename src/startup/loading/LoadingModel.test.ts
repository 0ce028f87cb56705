/*
 * Takes the loading model, without a screen, through a failure, a run with nothing to count, and a
 * start that is already late. The first two tests swap the built-in steps for small ones; the last
 * keeps them and shifts the start time.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { clock } from "#engine";
import { startHeadless } from "#engine/headless";
import { LoadingModel, LoadingState } from "./LoadingModel";
import { opening } from "./opening";

beforeEach(() => startHeadless());

const item = (name: string, weight: number, work: () => unknown = () => {}) => ({
  ...{ id: name, name, weight },
  loader: async () => work(),
});

function modelOf(...items: ReturnType<typeof item>[]): LoadingModel {
  const model = new LoadingModel();
  // The array handed out is the model's own, so emptying it removes the built-in steps, but their
  // weights (9 in all) must be taken off by hand or the ratios would come out too small.
  for (const { weight } of model.getResources().splice(0)) model["totalWeight"] -= weight;
  model.addResources(items);
  return model;
}

test("a failure stops the run where it is, and a callback that fails stops no other", async () => {
  const log: string[] = [];
  const fail = () => {
    throw new Error("坏了");
  };
  const model = modelOf(
    item("a", 1),
    item("b", 1),
    item("c", 7, fail),
    item("d", 1, () => log.push("d")),
  );
  model.onFailed(fail);
  model.onFailed((message) => log.push(message));
  await model.startLoading();
  // Refused, since the state is Failed by now; a second entry in the log would show that it ran.
  await model.startLoading();
  // a and b make 2 of 10, so the bar stays at 20%.
  expect([log, model.getProgressPercentage(), model.getTipText()]).toEqual([["坏了"], "20%", "加载失败: 坏了"]);
  expect([model.getState(), model.getCurrentResourceName()]).toEqual([LoadingState.Failed, "c"]);
  model.reset();
  expect([model.getState(), model.getProgress(), model.getErrorMessage()]).toEqual([LoadingState.Idle, 0, ""]);
});

test("nothing to load, or nothing that weighs, is done at once", async () => {
  for (const model of [modelOf(), modelOf(item("a", 0))]) {
    const done = vi.fn();
    model.onCompleted(done);
    await model.startLoading();
    expect([done.mock.calls.length, model.getProgress(), model.getTipText()]).toEqual([1, 1, "加载完成"]);
  }
});

test("a start that has taken long by itself waits for no timer", async () => {
  // The longest minimum among the built-in steps is 800 ms, so nothing is left to wait.
  opening.at = clock.now() - 800;
  const model = new LoadingModel();
  await model.startLoading();
  expect(model.getState()).toBe(LoadingState.Completed);
});
