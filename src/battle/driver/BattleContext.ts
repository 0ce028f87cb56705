import { DungeonType } from "#data";
import { type UIKey, ViewKeys } from "#framework";
import type { t_reward } from "#protocol";

/** What kind of battle the world runs. */
export type BattleContext =
  | { readonly kind: "stage"; readonly stageId: number }
  | { readonly kind: "dungeon"; readonly type: number; readonly baseId: number }
  | { readonly kind: "arena"; readonly areaId: number };

/** The table whose row describes the battle's map. */
export type BattleConfigTable = "base_class" | "base_dungeon" | "base_arena_area";

/** A screen to reopen after a battle. */
export interface ReturnView {
  readonly key: UIKey;
  readonly param?: object;
}

export interface BattleResultParam {
  win?: boolean;
  /** The row of `battleConfigTable` whose name is shown. */
  currClass?: number;
  rewards?: readonly t_reward[];
  battleConfigTable?: BattleConfigTable;
  hideClass?: boolean;
  /** Reopened in order on leaving. When there are none, `returnViewKey` is, by default the main screen. */
  returnViews?: readonly ReturnView[];
  returnViewKey?: UIKey;
}

declare module "#framework" {
  interface ScreenParams {
    BattleResultView: BattleResultParam;
  }
}

/** The screens from which the battle was entered, bottom first. */
export function entryViewsOf(context: BattleContext): ReturnView[] {
  if (context.kind === "arena") return [{ key: ViewKeys.ArenaView }];
  const dungeonViews = context.kind === "dungeon" ? dungeonReturnViews(context.type, context.baseId) : [];
  return dungeonViews.length > 0 ? dungeonViews : [{ key: ViewKeys.MainUI }];
}

export function dungeonReturnViews(type: number, baseId: number): ReturnView[] {
  const lists = [{ key: ViewKeys.MainUI }, { key: ViewKeys.DungeonListView }];
  if (type === DungeonType.TYPE2) return [...lists, { key: ViewKeys.Dungeon2ListView }];
  if (type !== DungeonType.TYPE1) return [];
  return [...lists, { key: ViewKeys.DungeonDesView, param: { dungeonType: type, fallbackBaseId: baseId } }];
}
