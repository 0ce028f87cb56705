/*
 * Translates the server's entries, each a kind with arguments, into badge ids and pushes their
 * states to `RedDotService`. Both entry points store the entries under the resolved id in
 * `redPointTypeMap` and then send the touched ids on. The same map answers the handlers registered
 * in the constructor, so pushed and polled states agree. `RedDotService` must be registered before
 * this class is constructed.
 */
import { Context } from "../Context";
import { RedDotService } from "./RedDotService";
import { RedDotType } from "./RedDotType";

export enum RedPointStatus {
  Hide = 1,
  Show = 2,
}

/** As the server sends it: any field may be missing. */
interface ServerRedPoint {
  base_id?: number;
  status?: number;
  args?: number[];
}

/**
 * An entry after its defaults have been filled in.
 */
type RedPoint = Required<ServerRedPoint>;

/** Kinds of red points that stand for one id. */
const plain: Record<number, RedDotType> = {
  1: RedDotType.Dungeon,
  4: RedDotType.Can_UpLv,
  5: RedDotType.Can_Sacrifice,
  6: RedDotType.MainUi_Gem,
  7: RedDotType.Gem_Composite,
  8: RedDotType.Gem_Composite_OneKey,
  10: RedDotType.Gem_Inlay,
  13: RedDotType.Shop_Draw3,
  14: RedDotType.Shop_Draw10,
  15: RedDotType.MainUi_Shop,
  16: RedDotType.MainUi_Talent,
  17: RedDotType.Relics,
  18: RedDotType.SevenDaySign,
  20: RedDotType.BattlePass,
  21: RedDotType.BattlePass_1,
  23: RedDotType.BattlePass_2,
  24: RedDotType.BattlePass_3,
  26: RedDotType.Bag,
  27: RedDotType.CanGetStageReward,
  29: RedDotType.Skin,
  32: RedDotType.LuckyRoulette,
  33: RedDotType.Mail,
  34: RedDotType.Wing,
  36: RedDotType.Peak,
  37: RedDotType.Rune,
  38: RedDotType.Rune_1,
  40: RedDotType.Rune_3,
};

/** Kinds that stand for a family of ids, told apart by an argument from 1 on. */
const numbered: Record<number, (place: number) => number> = {
  2: (dungeonType) => RedDotType.Dungeon + dungeonType,
  11: gemPosition,
  // Ranking 1 is `RankReward_1` itself, hence the -1; the families that add the bare place begin
  // one above their base id.
  28: (ranking) => RedDotType.RankReward_1 + ranking - 1,
  30: (position) => RedDotType.Skin + position,
  31: (welfareId) => RedDotType.welfare + welfareId,
  35: (wingType) => RedDotType.Wing + wingType,
  39: (slot) => RedDotType.Rune_1 + slot,
  41: (slot) => RedDotType.Rune_3 + slot,
};

/**
 * The one kind that needs two arguments, a position and a socket, so it can't be in `numbered`.
 */
const GEM_SOCKET = 12;

/**
 * Positions lie 10 ids apart, which leaves room for sockets 1 to 9 after each. Position 3 gives
 * `Gem_Inlay1` + 20, and socket 2 in it + 22; a socket 10 would fall on the next position's id.
 */
function gemPosition(position: number): number {
  return RedDotType.Gem_Inlay1 + 10 * (position - 1);
}

/** Turns the server's red points into lit ids. It alone decides what badges show. */
export class RedPointCheckService {
  /**
   * Keyed by the resolved id, not by `base_id`: entries that resolve to the same id replace one
   * another.
   */
  private readonly redPointTypeMap = new Map<number, RedPoint>();

  constructor() {
    const store = Context.requireService(RedDotService);
    for (const type of Object.values(RedDotType)) {
      // The values of a numeric enum include its names as strings, which are skipped here.
      if (typeof type === "number") store.register(type, () => this.isRedPointShow(type));
    }
  }

  /** The server's whole list: what it no longer holds goes dark. */
  initRedPointList(list: readonly ServerRedPoint[] = []): void {
    // Taken before the clearing, or ids missing from the new list would never be told to go dark.
    const held = [...this.redPointTypeMap.keys()];
    this.redPointTypeMap.clear();
    this.refreshRedDotTypes([...held, ...this.applyRedPointList(list)]);
  }

  /** Only what has changed. */
  updateRedPointList(list: readonly ServerRedPoint[] = []): void {
    this.refreshRedDotTypes(this.applyRedPointList(list));
  }

  isRedPointShow(type: number): boolean {
    return this.redPointTypeMap.get(type)?.status === RedPointStatus.Show;
  }

  getRedPointData(type: number): RedPoint | null {
    return this.redPointTypeMap.get(type) ?? null;
  }

  /**
   * An id without an entry gives an empty list, so callers needn't test for null.
   */
  getRedPointArgs(type: number): number[] {
    return this.redPointTypeMap.get(type)?.args ?? [];
  }

  /** Gives the ids that the list touches. */
  private applyRedPointList(list: readonly ServerRedPoint[]): number[] {
    const touched: number[] = [];
    // A missing status counts as hidden. A missing `base_id` becomes 0, which is in neither table,
    // so the entry is skipped.
    for (const { base_id = 0, status = RedPointStatus.Hide, args = [] } of list) {
      const type = this.resolveRedDotType(base_id, args);
      if (type === null) continue;
      this.redPointTypeMap.set(type, { base_id, status, args });
      touched.push(type);
    }
    return touched;
  }

  /**
   * Null means that the entry stands for no id. Plain kinds are looked up first and ignore their
   * arguments; the others need a place of at least 1, and a missing one counts as 0.
   */
  private resolveRedDotType(baseId: number, [place = 0, socket = 0]: readonly number[]): number | null {
    if (plain[baseId] !== undefined) return plain[baseId];
    if (place <= 0) return null;
    if (baseId === GEM_SOCKET) return socket > 0 ? gemPosition(place) + socket : null;
    return numbered[baseId]?.(place) ?? null;
  }

  private refreshRedDotTypes(types: readonly number[]): void {
    const store = Context.requireService(RedDotService);
    // Runs once the whole list is stored, so with duplicates badges see only the final state. The
    // set spares an id that was both held and sent again a second refresh.
    for (const type of new Set(types)) store.setRedDotState(type, this.isRedPointShow(type));
  }
}
