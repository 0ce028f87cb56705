import { HeroPreview, RoleSpineAppearance } from "#battle/presentation";
import { type GameNode, registerComponent } from "#engine";
import { ArenaRankItem } from "./ArenaRankItem";
import type { ArenaRankRowData } from "./ArenaViewModel";

/** One of the best three. A ranking names no hero, so the figure is the local one in that player's outfit. */
export class ArenaPodiumPlace extends ArenaRankItem {
  role!: GameNode;

  private preview: HeroPreview | null = null;

  override init(data: ArenaRankRowData): void {
    super.init(data);
    this.preview ??= new HeroPreview(this.role, "ArenaView");
    this.preview.previewAppearance(() =>
      RoleSpineAppearance.buildAppearanceFromEquipBaseIds(data.equipBaseIds, data.equipAppearanceIds),
    );
  }
}

registerComponent("ArenaPodiumPlace", ArenaPodiumPlace, ["role"]);
