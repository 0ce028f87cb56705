import { type GameNode, scenes } from "#engine";
import { ViewKeys } from "#framework";
import type { ScreenDriver } from "#test/ScreenDriver";

/** A part of the overlay, while it is shown. */
export function guidePart(name: "finger" | "guideAni" | "btnJump" | "bg" | "guideMask"): GameNode | null {
  const node = scenes.at(`UI/UIViews/Layer_GUIDE/GuideView/${name}`);
  return node?.shown ? node : null;
}

/** A real touch on the marker under the finger. */
export async function tapAtFinger(driver: ScreenDriver): Promise<void> {
  const { worldX, worldY } = driver.screen(ViewKeys.GuideView).child("guideAni")!;
  driver.game.press(worldX, worldY);
  driver.game.release();
  await driver.run(0.05);
}
