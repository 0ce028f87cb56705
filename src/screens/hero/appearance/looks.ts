import { type RoleAppearance, RoleSpineAppearance } from "#battle/presentation";
import { PlayerPrefService, TableReaderService } from "#data";
import { Context } from "#framework";
import { wornEquips } from "../wornEquips";

/** The whole wear list with these appearances put on: those worn at other positions stay, the new ones come last. */
export async function buildWearAppearanceIds(added: readonly number[]): Promise<number[]> {
  const rows = await Context.requireService(TableReaderService).readById("base_equip_appearance");
  const worn = Context.requireService(PlayerPrefService).playerModel?.equipAppearanceWearIds ?? [];
  const covered = new Set(added.map((id) => rows[id]?.position));
  return [...worn.filter((id) => rows[id] && !covered.has(rows[id].position)), ...added];
}

/** The hero as dressed now, but for these appearances. */
export async function buildPreviewAppearance(added: readonly number[]): Promise<RoleAppearance> {
  const wearList = await buildWearAppearanceIds(added);
  const player = Context.requireService(PlayerPrefService).playerModel;
  const equipBaseIds = player ? Array.from(wornEquips(player).values(), ({ base_id }) => base_id) : [];
  return RoleSpineAppearance.buildAppearanceFromEquipBaseIds(equipBaseIds, wearList);
}
