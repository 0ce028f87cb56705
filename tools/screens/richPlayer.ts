/*
 * Prepares one account so that the photographed screens have content. Progress, belongings and
 * mails are set directly through the server's control; after that a test client sends ordinary
 * game messages to wear, learn, inlay and claim. The gifts have to come first, because the
 * messages pick from what the player owns by then. The client disconnects at the end, once the
 * server has settled.
 */
import type { TableName } from "#data/rows";
import { numberToLong } from "#protocol";
import { ItemId, LoadoutAction, ResourceId, WearAction } from "#server/ids";
import type { GameServer } from "#server/main";
import { equipPower } from "#server/rules/hero/equipment";
import type { Player, Prize } from "#server/state";
import { mustRow, rowsOf } from "#server/tables";
import { TestClient } from "#server/testClient";

export const ACCOUNT = "ember";
const STAGE = 76;
/** The last suit without its helmet, and wings. */
const LOOK = [501014, 502001, 503014, 505014, 506014, 507006];
const DAY_MS = 86_400_000;

/**
 * Counts positions in the table, not ids: with a step of 4 it takes the first, fifth and ninth
 * row, and so on.
 */
const everyNth = (table: TableName, step: number): number[] =>
  (rowsOf(table) as readonly { id: number }[]).filter((_, at) => at % step === 0).map(({ id }) => id);

const recentEquipment = rowsOf("base_equip").filter(({ stage_id }) => stage_id > 1 && stage_id <= STAGE);

/**
 * The equipment is listed twice with a running index, whose third number goes 2, 5, 8, 4, 7, 3, 6
 * and then repeats. The second copy of a piece therefore differs from the first unless the list's
 * length is a multiple of seven. Gems are those of levels 1, 3, 5 and 7, in amounts from 2 to 6.
 */
const belongings = (): Prize[] => [
  [ResourceId.Gold, 1_284_000],
  [ResourceId.Diamond, 12_680],
  [ResourceId.Experience, 40_000],
  [ResourceId.Essence, 900],
  [ResourceId.TalentPoint, 40],
  [ItemId.AdSkipTicket, 6],
  [ItemId.RouletteTicket, 14],
  [ItemId.AngelWings, 1],
  [ItemId.DevilWings, 1],
  ...LOOK.map((id): Prize => [id, 1]),
  [ItemId.WingFeather, 2400],
  [ItemId.AngelStone, 360],
  [ItemId.DevilStone, 180],
  [ItemId.RuneEssence, 8600],
  ...[...recentEquipment, ...recentEquipment].map(({ id }, at): Prize => [id, 1, 2 + ((at * 3) % 7)]),
  ...rowsOf("base_gem")
    .filter(({ lv }) => lv <= 7 && lv % 2 === 1)
    .map(({ id }, at): Prize => [id, 2 + (at % 5)]),
  ...everyNth("base_rune", 4).map((id): Prize => [id, 1]),
  ...everyNth("base_relics", 2).map((id): Prize => [id, 1]),
  ...everyNth("base_equip_appearance", 2).map((id): Prize => [id, 1]),
  ...mustRow("base_equip_appearance_suit", 600001).appearance_ids.map((id): Prize => [id, 1]),
];

/** Makes a player on the second day, who has every feature and something to show in each. */
export async function createRichPlayer({ control, port }: GameServer): Promise<void> {
  control.seed({ value: 1 });
  const client = await TestClient.play(port, ACCOUNT);
  const player = () => control.player({ account: ACCOUNT }) as Player;
  control.set({ values: { stage: STAGE, lv: 640, sacrifice_lv: 480 } });
  control.clock({ add: DAY_MS });
  control.give({ rewards: belongings() });
  // The fonts hold only the game's own characters, and not every machine has others.
  control.mail({
    title: "守望者的礼物",
    content: "请收下这份礼物。",
    rewards: [
      [ResourceId.Diamond, 300],
      [ItemId.RouletteTicket, 2],
    ],
  });
  control.mail({ title: "巅峰殿堂已开启", content: "每日22点结算排名奖励。" });

  // The server refuses what isn't possible, which leaves some talents, sockets and slots open.
  for (const { id } of player()
    .equips.toSorted((a, b) => equipPower(a) - equipPower(b))
    .slice(0, -2)) {
    // The pieces go from weakest to strongest without the last two, so the two strongest are not
    // put on: of five pieces, three are sent.
    client.send("wear_or_take_off_equip", { id: numberToLong(id), action_type: WearAction.Wear });
  }
  for (const { id, skill_id } of rowsOf("base_talent").slice(0, 20)) {
    client.send("talent_add_point", { base_id: id });
    if (skill_id) client.send("equip_talent_skill", { skill_id, type: LoadoutAction.Load });
  }
  for (const { base_id } of player().relics.slice(0, 4)) client.send("activate_relics", { base_id });
  for (const pos_type of [1, 2, 3]) client.send("one_click_inlay_gem", { pos_type });
  // Positions 0, 4 and 8 among the runes go to slots 1, 2 and 3, since `entries` counts anew after
  // the filter.
  for (const [at, { id }] of player()
    .runes.filter((_, at) => at % 4 === 0)
    .entries()) {
    client.send("rune_wear_or_take_off", { slot_id: at + 1, rune_id: numberToLong(id), action_type: WearAction.Wear });
  }
  // The message carries no stage, so the loop variable only counts: 73 claims, from 3 up to 75.
  for (let stage = 3; stage < STAGE; stage++) client.send("main_stage_reward", {});
  client.send("equip_appearance_wear", { base_id: LOOK });
  client.send("equip_appearance_reward", {});
  await client.settle();
  control.set({ values: { place: 14 } });
  client.socket.close();
  await client.closed;
}
