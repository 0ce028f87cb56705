import { FuncOpenId } from "../ids";
import type { Player } from "../state";
import { isFreeDrawReady } from "./activities/gemShop";
import type { Feature, Transaction } from "./Feature";
import { emptyPositionsToFill } from "./hero/equipment";
import { isAffordable, LEVEL } from "./hero/growth";

/** The groups of `base_guide`. */
export enum GuideGroup {
  FirstFight = 1,
  LevelAndEquipment,
  Talent,
  GemShop,
  Dungeon,
  Runes,
}

const FIRST_TALENT = 400_000;
const PIECES_TO_WEAR = 2;

const has = ({ features }: Player, ...needed: FuncOpenId[]): boolean => needed.every((id) => features.includes(id));

/** The client waits without end for a step that cannot be done, so a group is due only while all its steps can. */
const AFTER_BATTLE: readonly [GuideGroup, (player: Player, now: number) => boolean][] = [
  [
    GuideGroup.LevelAndEquipment,
    (player) =>
      player.battle?.kind === "stage" && isAffordable(player, LEVEL) && emptyPositionsToFill(player) >= PIECES_TO_WEAR,
  ],
  [
    GuideGroup.Talent,
    (player) =>
      player.guideGroups.includes(GuideGroup.LevelAndEquipment) &&
      has(player, FuncOpenId.Talent) &&
      !player.talents[FIRST_TALENT],
  ],
  [GuideGroup.GemShop, (player, now) => has(player, FuncOpenId.Gem, FuncOpenId.Shop) && isFreeDrawReady(player, now)],
  [GuideGroup.Dungeon, (player) => has(player, FuncOpenId.Dungeon)],
  [GuideGroup.Runes, (player) => has(player, FuncOpenId.Rune)],
];

/** The first group comes at every log-in until the player has entered a stage. */
export const needsFirstGuide = (player: Player): boolean => player.allEntries === 0;

export const hasBattleEnded = (before: Player, after: Player): boolean =>
  before.battle?.status === "running" && after.battle?.status !== "running";

/** After a battle: starts the lowest group that is due. Each comes once, also when the player skips it. */
export function triggerDueGuide({ player, now, push }: Transaction): void {
  const [group] = AFTER_BATTLE.find(([id, isDue]) => !player.guideGroups.includes(id) && isDue(player, now)) ?? [];
  if (!group) return;
  player.guideGroups = [...player.guideGroups, group];
  push("guide_trigger", { group });
}

/** The tutorial. `Game` triggers its groups, since only it knows whether a client is there to show them. */
export const guide: Feature = {
  requests: {
    // No group is resumed, so finished steps need no record.
    guide_finish() {},
  },
};
