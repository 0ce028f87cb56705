import { ConstId, ItemId, ResourceId } from "#data";
import type { TableName } from "#data/rows";
import type { Control } from "#server/control";
import type { Prize } from "#server/state";
import { constant, rowsOf } from "#server/tables";
import type { Dice } from "./Dice";

export const DAY_MS = 86_400_000;
/** Beyond the last one that opens a feature. */
const ALL_OPEN_STAGE = 20;

/** Each arranges the account of a player who has just been made. */
export const PLAYERS = {
  /** Has every feature, and is one win away from being asked for a rating. */
  rich(control, dice) {
    enrich(control, dice);
    control.set({ values: { stage: constant(ConstId.RatingStage) - 1, lv: 300 } });
  },
  /** Far into the game, where fights are also lost, and without adverts in every second run. */
  late(control, dice) {
    enrich(control, dice);
    const stage = dice.pick([30, 120, 640]);
    control.set({ values: { stage, lv: stage * dice.pick([1, 8]) } });
    if (dice.chance(0.5)) control.give({ rewards: [[ItemId.AdFreeCard, 1]] });
  },
  /** Has every feature, and can pay for nothing. */
  poor: openEverything,
  /** Is led by the tutorial. */
  new() {},
} satisfies Record<string, (control: Control, dice: Dice) => void>;

function openEverything(control: Control): void {
  control.set({ values: { stage: ALL_OPEN_STAGE } });
  // Runes and the abyss open on the second day.
  control.clock({ add: DAY_MS });
}

function enrich(control: Control, dice: Dice): void {
  const someOf = (table: TableName, count: number) => dice.draw(rowsOf(table) as readonly { id: number }[], count);
  const materials = [ItemId.WingFeather, ItemId.AngelStone, ItemId.DevilStone, ItemId.RuneEssence];
  const rewards: Prize[] = [
    ...[ResourceId.Gold, ResourceId.Experience, ResourceId.Essence].map((id): Prize => [id, 5_000_000]),
    [ResourceId.Diamond, 100_000],
    [ResourceId.TalentPoint, 200],
    [ItemId.AdSkipTicket, 20],
    [ItemId.RouletteTicket, 20],
    [ItemId.AngelWings, 1],
    ...materials.map((id): Prize => [id, 20_000]),
    ...someOf("base_equip", 30).map(({ id }): Prize => [id, 1, dice.between(1, 8)]),
    ...someOf("base_gem", 25).map(({ id }): Prize => [id, dice.between(1, 12)]),
    ...someOf("base_rune", 20).map(({ id }): Prize => [id, 3]),
    ...someOf("base_relics", 10).map(({ id }): Prize => [id, 1]),
    ...someOf("base_equip_appearance", 20).map(({ id }): Prize => [id, 1]),
  ];
  openEverything(control);
  control.give({ rewards });
  control.mail({ title: "礼物", content: "收下吧", rewards: [[ResourceId.Diamond, 100]] });
}
