import { newPlayer } from "../rules/newRole";
import type { Player } from "../state";
import { isObject, type Json, withDefaults } from "./defaults";
import { dropRemovedRows } from "./removedRows";

/**
 * Each migration raises a save by one version, the first from version 1. Add one when a field is renamed or changes its
 * type or meaning. A new field needs none: it gets its default from `newPlayer`.
 */
const MIGRATIONS: readonly ((save: Json) => Json)[] = [
  ({ looks, wornLooks, ...rest }) => ({ ...rest, appearances: looks, wornAppearances: wornLooks }),
];

export const SAVE_VERSION = MIGRATIONS.length + 1;

/** The save is intact, but this server would lose part of it. */
export class NewerSaveError extends Error {}

export interface ParsedSave {
  readonly player: Player;
  /** The version that the text had. */
  readonly version: number;
  /** The table rows that the save named and that no longer exist. */
  readonly removedRows: readonly string[];
}

export const serializeSave = (player: Player): string => JSON.stringify({ version: SAVE_VERSION, ...player });

/** Reads a save of any earlier version; throws when the text is not a save of this role. */
export function parseSave(text: string, role: number): ParsedSave {
  const parsed: unknown = JSON.parse(text);
  if (!isObject(parsed)) throw new TypeError("it holds no player");
  const { version = 1, ...fields } = parsed;
  if (typeof version !== "number" || !Number.isInteger(version) || version < 1)
    throw new TypeError("it has no version");
  if (version > SAVE_VERSION) throw new NewerSaveError(`its version is ${version}, this game reads ${SAVE_VERSION}`);

  const save = MIGRATIONS.slice(version - 1).reduce((older, migrate) => migrate(older), fields);
  const { id, account, name, hero, created } = save;
  const hasRole = typeof account === "string" && typeof name === "string";
  if (id !== role || !hasRole || typeof hero !== "number" || typeof created !== "number") {
    throw new TypeError(`it does not hold role ${role}`);
  }
  const player = withDefaults(save, newPlayer({ id: role, account, name, hero, created })) as Player;
  return { version, ...dropRemovedRows(player) };
}
