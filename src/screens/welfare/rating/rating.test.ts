/*
 * Checks whether the rating popup opens after a won battle when the new stage number reaches the
 * lobby late.
 */
import { expect, test, vi } from "vitest";
import { ConstId } from "#data";
import { ViewKeys } from "#framework";
import { SdkService } from "#platform";
import { constant } from "#server/tables";
import { startBattles } from "#test/battles";

const RATING_STAGE = constant(ConstId.RatingStage);

// A win at stage n leads to n + 1. From `RATING_STAGE - 1` it reaches the rating stage exactly,
// and from `RATING_STAGE` it ends one past it.
test.each([
  ["asks after the win that leads to its stage", RATING_STAGE - 1, true],
  ["does not ask after the win that leads past it", RATING_STAGE, false],
])("a lobby that is back before the new stage has come %s", async (_what, stage, isAsked) => {
  vi.spyOn(SdkService.prototype, "isTapTapPlatform").mockReturnValue(true);
  const battles = await startBattles();
  const { online } = battles;
  online.control.set({ values: { stage, lv: 1500 } });
  await battles.enterStage();
  // The delay starts only after the stage was entered, so it holds back what follows the fight.
  online.control.lag({ ms: 2000 });
  await battles.fight();
  await battles.leave();
  await online.until(() => online.player.playerModel?.stage_id === stage + 1);
  await online.run();
  expect(online.isOpen(ViewKeys.RatingView)).toBe(isAsked);
});
