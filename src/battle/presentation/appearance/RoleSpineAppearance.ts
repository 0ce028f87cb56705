import { clearAnimationResidue } from "#battle/world";
import { PlayerPrefService, TableReaderService } from "#data";
import type { TableName, TableRows } from "#data/rows";
import { isValid, type Skeleton } from "#engine";
import { Context, logger } from "#framework";
import { longToNumber } from "#protocol";
import {
  type Attachments,
  mergeConfiguredAttachments,
  SPINE_POSITIONS,
  WING_APPEARANCE_POSITION,
} from "./configuredAttachments";

const log = logger("RoleSpineAppearance");
const DEFAULT_ROLE_SKIN_NAME = "default";

/** The bare hero. Without wings nothing is said about their slots. */
const DEFAULT_ATTACHMENTS: readonly (readonly [slot: string, name: string])[] = [
  ["maozi", "head"],
  ["slot_head", "head"],
  ["slot_clothes", "body"],
  ["l-hand-1", "1-l-hand-1"],
  ["l-hand-2", "1-l-hand-2"],
  ["r-hand-1", "1-r-hand-1"],
  ["r-hand-2", "1-r-hand-2"],
  ["l-leg", "1-l-leg"],
  ["r-leg", "1-r-leg"],
  ["l-shoe", "1-l-shoe"],
  ["r-shoe", "1-r-shoe"],
];

/** What a hero looks like. Whoever gets one owns it. */
export interface RoleAppearance {
  skinName: string;
  attachments: Attachments;
}

/** Dresses heroes: makes their look out of what they wear, and puts it onto a skeleton. */
export class RoleSpineAppearance {
  static readonly defaultSkinName = DEFAULT_ROLE_SKIN_NAME;
  static readonly WING_APPEARANCE_POSITION = WING_APPEARANCE_POSITION;

  static createDefaultAppearance(skinName: string = DEFAULT_ROLE_SKIN_NAME): RoleAppearance {
    return { skinName: normalizeSkinName(skinName), attachments: new Map(DEFAULT_ATTACHMENTS) };
  }

  /** The player's own hero. Rejects when a table cannot be read, like the other builders. */
  static async buildCurrentPlayerAppearance(skinName?: string): Promise<RoleAppearance> {
    const worn = await collectCurrentPlayerWornEquipAppearanceIds();
    return RoleSpineAppearance.buildAppearanceFromEquipBaseIdList([...worn.values()], skinName);
  }

  /** Any hero, from the kinds of his equipment and the appearances over it. */
  static async buildAppearanceFromEquipBaseIds(
    equipBaseIds: readonly unknown[] = [],
    equipAppearanceIds: readonly unknown[] = [],
    skinBaseId?: unknown,
  ): Promise<RoleAppearance> {
    const worn = await resolveMergedAppearanceIds(equipBaseIds, equipAppearanceIds);
    return RoleSpineAppearance.buildAppearanceFromEquipBaseIdList(worn, resolveSkinNameByBaseId(skinBaseId));
  }

  /** @param ids appearances; a later one wins over an earlier one of the same slots */
  static async buildAppearanceFromEquipBaseIdList(ids: readonly unknown[], skinName?: string): Promise<RoleAppearance> {
    const appearance = RoleSpineAppearance.createDefaultAppearance(skinName);
    const rows = await readAll("base_equip_appearance", [...new Set(positive(ids))]);
    for (const row of rows) mergeConfiguredAttachments(appearance.attachments, row);
    return appearance;
  }

  /** Equal looks have equal keys. */
  static createAppearanceKey(skinName: string, attachments?: Attachments): string {
    const entries = [...(attachments ?? [])].sort(([a], [b]) => (a < b ? -1 : 1));
    const named = Object.fromEntries(entries.map(([slot, name]) => [slot, name || null]));
    return `${normalizeSkinName(skinName)}|${JSON.stringify(named)}`;
  }

  /** The animation goes on. Slots that the look does not name show what they do at rest. */
  static applyToSkeleton(skeleton: Skeleton | null, appearance: RoleAppearance, resetSlots = true): void {
    if (!isDressable(skeleton)) return;
    RoleSpineAppearance.applySkin(skeleton, appearance.skinName);
    if (resetSlots) skeleton.slotsToSetup();
    RoleSpineAppearance.applyAttachments(skeleton, appearance.attachments);
  }

  /** A skin that the figure does not have gives way to the default one. */
  static applySkin(skeleton: Skeleton | null, skinName: string): void {
    if (!isDressable(skeleton)) return;
    for (const name of new Set([normalizeSkinName(skinName), DEFAULT_ROLE_SKIN_NAME])) {
      try {
        skeleton.setSkin(name);
        return;
      } catch {
        // Not every figure has every skin.
      }
    }
  }

  static applyAttachments(skeleton: Skeleton | null, attachments?: Attachments): void {
    if (!attachments || !isDressable(skeleton)) return;
    for (const [slot, name] of attachments) {
      try {
        skeleton.setAttachment(slot, name || null);
      } catch (error) {
        log.warn(`设置 attachment 失败: slot=${slot}, attachment=${name}`, error);
      }
    }
  }

  /** Undoes what an animation that was cut off has left on slots and bones. */
  static clearAnimationResidue(skeleton: Skeleton | null, animationName: unknown): void {
    clearAnimationResidue(skeleton, animationName);
  }
}

function isDressable(skeleton: Skeleton | null): skeleton is Skeleton & { data: NonNullable<Skeleton["data"]> } {
  return isValid(skeleton) && skeleton.data !== null;
}

const normalizeSkinName = (name: unknown): string => String(name ?? "").trim() || DEFAULT_ROLE_SKIN_NAME;

/** 2 is the first skin of its own, "pf1". */
function resolveSkinNameByBaseId(skinBaseId: unknown): string {
  const id = Number(skinBaseId) || 0;
  return id <= 1 ? DEFAULT_ROLE_SKIN_NAME : `pf${id - 1}`;
}

/** By position. An appearance goes over the look of the piece below it. */
async function collectCurrentPlayerWornEquipAppearanceIds(): Promise<Map<number, number>> {
  const player = Context.getService(PlayerPrefService)?.playerModel;
  if (!player) return new Map();
  const worn = await appearancesByPosition(player.equipAppearanceWearIds);

  const bag = new Map<number, number>();
  for (const { id, base_id } of player.equipList) {
    const piece = longToNumber(id);
    if (piece && base_id) bag.set(piece, base_id);
  }
  const rows = await readAll("base_equip", [...new Set(bag.values())]);
  const looks = new Map(rows.map((row) => [row?.id, row?.appearance_id ?? 0]));

  for (const { pos = 0, id } of player.equip_list) {
    if (!SPINE_POSITIONS.has(pos) || worn.has(pos)) continue;
    const look = looks.get(bag.get(longToNumber(id))) ?? 0;
    if (look > 0) worn.set(pos, look);
  }
  return worn;
}

async function resolveMergedAppearanceIds(
  equipBaseIds: readonly unknown[],
  equipAppearanceIds: readonly unknown[],
): Promise<number[]> {
  const worn = await appearancesByPosition(positive(equipAppearanceIds));
  for (const row of await readAll("base_equip", positive(equipBaseIds))) {
    if (!row || !SPINE_POSITIONS.has(row.position) || worn.has(row.position)) continue;
    if (row.appearance_id) worn.set(row.position, row.appearance_id);
  }
  return [...worn.values()];
}

async function appearancesByPosition(ids: readonly number[]): Promise<Map<number, number>> {
  const rows = await readAll("base_equip_appearance", ids);
  const shown = rows.filter((row) => row !== null && row.id > 0 && SPINE_POSITIONS.has(row.position));
  return new Map(shown.map((row) => [row!.position, row!.id]));
}

const positive = (ids: readonly unknown[]): number[] => ids.map(Number).filter((id) => id > 0);

async function readAll<Name extends TableName>(
  table: Name,
  ids: readonly number[],
): Promise<(TableRows[Name] | null)[]> {
  if (ids.length === 0) return [];
  const tables = Context.requireService(TableReaderService);
  return Promise.all(ids.map((id) => tables.readOne(table, "id", id)));
}
