/*
 * Fills one ranking row from prepared data and passes a click on its fight button to the callback
 * in that data.
 */
import { type GameNode, type Label, registerComponent } from "#engine";
import { Item } from "#framework";
import type { ArenaRankRowData } from "./ArenaViewModel";

/** One player of the ranking. */
export class ArenaRankItem extends Item<ArenaRankRowData> {
  roleName!: Label;
  fight!: Label;
  btnFight!: GameNode;
  /**
   * This label and the self mark may be absent, so init fills them only where they exist.
   */
  rank: Label | null = null;
  selfMark: GameNode | null = null;

  private data: ArenaRankRowData | null = null;

  override init(data: ArenaRankRowData): void {
    this.data = data;
    this.roleName.text = data.roleName;
    this.fight.text = data.fightText;
    this.btnFight.active = data.canChallenge;
    if (this.rank) this.rank.text = String(data.rank);
    if (this.selfMark) this.selfMark.active = data.isSelf;
  }

  /**
   * Does nothing before the first init or for a row without a callback.
   */
  onClickFight(): void {
    this.data?.onChallenge?.();
  }
}

registerComponent("ArenaRankItem", ArenaRankItem, ["roleName", "fight", "btnFight", "rank", "selfMark"]);
