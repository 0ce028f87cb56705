/*
 * Opens the real dialog in a headless game, taps its buttons, and checks both what it shows and
 * what its caller hears. `ask` goes through the `ViewService` made for each test, and `textOf`
 * reads the label inside a button.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { assets, Label } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { type CommonTipParam, type CommonTipView, Context, ViewKeys, ViewService } from "..";

let game: HeadlessGame;
let screens: ViewService;
beforeEach(async () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  game = await startHeadless();
  await assets.loadBundle("common");
  screens = new ViewService();
  // The container is shared by the tests, so `afterEach` disposes it.
  Context.getContainer().register(screens);
});
afterEach(() => Context.getContainer().dispose());

const ask = (param: object) => screens.openUI(ViewKeys.CommonTipView, param) as Promise<CommonTipView>;
const textOf = (view: CommonTipView, button: "canelBtn" | "sureBtn") => view[button].findComponent(Label)!.text;

test("the dialog answers its caller and goes", async () => {
  const answers: string[] = [];
  const onResult = (answer: string) => answers.push(answer);
  const view = await ask({ tip: "确定吗？", onResult });
  expect([view.title.text, view.tip.text, textOf(view, "canelBtn"), textOf(view, "sureBtn"), view.sureBtn.x]).toEqual([
    "温馨提示",
    "确定吗？",
    "取消",
    "确认",
    120,
  ]);
  await game.step();
  game.tap(view.canelBtn);
  await game.step();
  expect(screens.getUI(ViewKeys.CommonTipView)).toBeNull();
  game.tap((await ask({ onResult })).sureBtn);
  await game.step();
  expect(answers).toEqual(["cancel", "sure"]);
});

test("asked again while open, it keeps what it isn't told, but not the earlier caller", async () => {
  const first = vi.fn();
  await ask({ title: "下线通知", sureLabel: "重新登录", onResult: first });
  // The number 5 is not a string, so the title stays "下线通知"; the omitted `sureLabel` stays as
  // well. With cancel hidden, the other button moves to x 0.
  const view = await ask({ title: 5, showCancel: false } as unknown as CommonTipParam);
  expect([view.title.text, textOf(view, "sureBtn"), view.canelBtn.active, view.sureBtn.x]).toEqual([
    "下线通知",
    "重新登录",
    false,
    0,
  ]);
  // The second request had no `onResult`, which reset the callback to null, so this tap answers
  // nobody.
  game.tap(view.sureBtn);
  expect(first).not.toHaveBeenCalled();
});
