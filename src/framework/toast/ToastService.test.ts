/*
 * Runs the toast service in a headless game and inspects the nodes it puts under its root.
 * Requests only queue up; toasts appear, move and expire as frames are stepped, so each test
 * advances the game before it looks. One service is made before every test, and some tests add a
 * second to catch it while its prefab is still loading.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Box, type GameNode, Opacity, scenes } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { ResUtil } from "../loading/ResUtil";
import { RichToast } from "./RichToast";
import { ToastService } from "./ToastService";

let game: HeadlessGame;
let toasts: ToastService;
beforeEach(async () => {
  game = await startHeadless();
  toasts = new ToastService(RichToast);
});

const live = (): readonly GameNode[] => scenes.at("UI/UIToastRoot")?.children ?? [];

test("ten toasts in a burst come one a frame, stack upwards and fade", async () => {
  for (let i = 0; i < 10; i++) toasts.showToast({ message: `toast ${i}` });
  await game.step();
  await game.step();
  expect(live()).toHaveLength(2);
  await game.run(0.4);
  expect(live()).toHaveLength(10);
  const heights = live().map((node) => node.y);
  // Children are in order of age and older toasts sit higher, so each gap is positive.
  const gaps = heights.slice(1).map((y, i) => heights[i] - y);
  for (const gap of gaps) expect(gap).toBeGreaterThan(40);
  await game.run(0.5);
  const opacities = live().map((node) => node.getComponent(Opacity)!.opacity);
  // Older toasts have faded further, so opacity rises from first to last.
  expect(opacities).toEqual([...opacities].sort((a, b) => a - b));
  expect(opacities[0]).toBeLessThan(200);
  await game.run(0.4);
  expect(live()).toHaveLength(0);
});

test("the frame is as wide as the text", async () => {
  toasts.showToast({ message: "金币不足" });
  await game.step();
  const [toast] = live();
  // Four characters, each 26 wide, plus the outline margin of 40 make 144.
  expect(toast.child("outline")!.getComponent(Box)!.width).toBe(4 * 26 + 40);
  expect(toast.child("inner")!.getComponent(Box)!.width).toBe(4 * 26 + 30);
});

test("a long text wraps within the screen and its frame, and its neighbours keep clear of it", async () => {
  for (const message of ["金币不足", "剪贴板".repeat(20), "金币不足"]) toasts.showToast({ message });
  // Stays below the default delay of 0.6 s, after which toasts would begin to rise.
  await game.run(0.55);
  const [older, long, newer] = live();
  const boxOf = (toast: GameNode, name = "outline") => toast.child(name)!.getComponent(Box)!;
  expect(boxOf(long).width).toBeLessThan(720);
  expect(boxOf(long, "inner").height).toBeGreaterThan(boxOf(long, "richText").height);
  // They are still gliding.
  const clearance = (boxOf(long).height + boxOf(older).height) / 2 - 5;
  // Two centres must be at least half of both heights apart, or the frames overlap.
  expect(Math.min(older.y - long.y, long.y - newer.y)).toBeGreaterThan(clearance);
});

test("a service that is replaced shows nothing more, also while it still loads", async () => {
  const loading = new ToastService(RichToast);
  loading.dispose();
  loading.showToast({ message: "early" });
  toasts.showToast({ message: "old" });
  await game.step();
  toasts.dispose();
  toasts.showToast({ message: "late" });
  await game.run(0.1);
  expect(live()).toHaveLength(0);
});

test("neither a failed load nor a failing toast ends the ones to come", async () => {
  game.tolerant = true;
  vi.spyOn(ResUtil, "loadResource").mockRejectedValueOnce(new Error("offline"));
  vi.spyOn(RichToast.prototype, "init").mockImplementationOnce(() => {
    throw new Error("broken");
  });
  const unlucky = new ToastService(RichToast);
  // Lets the rejected load settle; while it is pending, `showToast` would not start another one.
  await game.step();
  // "broken" leaves the queue before `init` throws, so the next frame moves on to "shown".
  for (const message of ["broken", "shown"]) unlucky.showToast({ message });
  await game.run(0.2);
  expect(live().map((node) => node.getComponent(RichToast)!.richText.text)).toEqual(["shown"]);
});
