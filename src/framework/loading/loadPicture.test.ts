/*
 * Checks which of several overlapping loads may set the sprite's picture, using a fake loader in
 * which "slow" waits for a signal and "missing" fails.
 */
import { expect, test, vi } from "vitest";
import { GameNode, Sprite, type SpriteFrame } from "#engine";
import { loadPicture } from "./loadPicture";
import { ResUtil } from "./ResUtil";

test("the last call wins, however late an earlier one ends; a failure clears the sprite unless it is to stay", async () => {
  const arrivals: (() => void)[] = [];
  vi.spyOn(ResUtil, "loadBundleRes").mockImplementation(async (_, name) => {
    if (name === "missing") throw new Error(name);
    if (name === "slow") await new Promise<void>((arrive) => arrivals.push(arrive));
    return { name } as SpriteFrame;
  });
  const sprite = new GameNode().addComponent(Sprite);
  const slow = loadPicture(sprite, "ui", "slow");
  await loadPicture(sprite, "ui", "fast");
  // Lets the slow load finish after the fast one; it has been superseded, so "fast" stays.
  arrivals[0]();
  await slow;
  await loadPicture(sprite, "ui", "missing", "keep");
  expect(sprite.frame?.name).toBe("fast");
  // Without "keep", the failure clears the sprite.
  await loadPicture(sprite, "ui", "missing");
  expect(sprite.frame).toBeNull();
});
