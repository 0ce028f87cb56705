/*
 * Shows the reconnect overlay on the engine's UI canvas without a screen and reads its labels,
 * button and spinner as the player would see them. The setup waits until the picture is loaded,
 * because the parts can't be found before. States are handed in directly, with no session behind
 * them, and a tap on the button ends in a recording Relogin.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Box, Canvas, Label, scenes } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { Context, ResUtil } from "#framework";
import { ReConnectViewUI } from "..";
import { Relogin } from "../ports";

/**
 * Registered under its own class but found by the overlay as Relogin, which is why it has to
 * extend the port.
 */
class Restart extends Relogin {
  readonly reasons: string[] = [];
  relogin(reason: string): void {
    this.reasons.push(reason);
  }
}

let game: HeadlessGame;
let overlay: ReConnectViewUI;
let restart: Restart;

const part = (path: string) => overlay.node.findByPath(`ReConnect/${path}`)!;

beforeEach(async () => {
  game = await startHeadless();
  restart = new Restart();
  Context.getContainer().register(restart);
  const canvas = scenes.at("UI")!;
  overlay = new ReConnectViewUI(canvas.ensureComponent(Canvas));
  canvas.add(overlay.node);
  await overlay.ready;
});

afterEach(() => Context.getContainer().dispose());

test("the player reads how it goes, and gets a button when nothing goes any more", async () => {
  overlay.updateStatus({ statusText: "正在重连", attempt: 2, isRecovering: true, canRetry: false });
  overlay.show();
  await game.run(0.25);
  expect(part("titleLabel").ensureComponent(Label).text).toBe("网络连接中断");
  expect(part("statusLabel").ensureComponent(Label).text).toBe("正在重连\n第 2 次尝试");
  expect(part("retryBtn").active).toBe(false);
  const angle = part("img-jiazai").angle;
  // A full turn takes a second, so a quarter of one gives about -90 degrees. The limit leaves room
  // for a late first frame.
  expect(angle).toBeLessThan(-60);

  overlay.hide();
  await game.run(0.25);
  // Exactly the old angle: hiding has to end the endless turn, not merely cover it.
  expect(part("img-jiazai").angle).toBe(angle);

  // With no attempts the second line is left out, and canRetry swaps the spinner for the button.
  overlay.updateStatus({ statusText: "重连失败", attempt: 0, isRecovering: false, canRetry: true });
  overlay.show();
  expect(part("statusLabel").ensureComponent(Label).text).toBe("重连失败");
  expect(part("img-jiazai").active).toBe(false);
  game.tap(part("retryBtn"));
  expect(restart.reasons).toEqual(["reconnect max retry"]);
});

test("it covers a window that grows while it is shown", async () => {
  overlay.show();
  game.resize(720, 1600);
  await game.step();
  expect(overlay.node.ensureComponent(Box).height).toBe(1600);
  expect(part("BG").ensureComponent(Box).height).toBe(1600);
});

test("without its picture it still takes the touches", async () => {
  // Only the next load is replaced. The missing picture makes onReady throw, which is caught and
  // logged, so ready still settles and the labels and button stay null.
  vi.spyOn(ResUtil, "loadResource").mockResolvedValueOnce({ create: () => null } as never);
  const bare = new ReConnectViewUI(overlay.canvas);
  await bare.ready;
  bare.updateStatus({ statusText: "", attempt: 1, isRecovering: false, canRetry: true });
  bare.show();
  expect(bare.node.active).toBe(true);
});
