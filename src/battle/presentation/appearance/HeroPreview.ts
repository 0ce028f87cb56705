import { DEFAULT_ROLE_SPINE_MODEL_ID, SkeletonDataRegistry } from "#battle/world";
import { PlayerPrefService, TableReaderService } from "#data";
import { type GameNode, Skeleton } from "#engine";
import { Context, LatestOnly, type Logger, logger } from "#framework";
import { type RoleAppearance, RoleSpineAppearance } from "./RoleSpineAppearance";

const IDLE_ANIMATIONS = ["idle", "Idle"];

/**
 * The player's hero on a screen, idling. Of several calls the last one wins, and none restarts the animation. What is
 * missing is logged and leaves the place empty.
 */
export class HeroPreview {
  private readonly rendering: LatestOnly;
  private readonly log: Logger;

  /**
   * @param role stands at the hero's feet
   * @param tag of the screen, for the log
   */
  constructor(
    private readonly role: GameNode,
    tag: string,
  ) {
    this.rendering = new LatestOnly(role);
    this.log = logger(tag);
  }

  /** Shows the hero as dressed now. */
  refreshRoleAppearance(): Promise<void> {
    return this.previewAppearance(() => RoleSpineAppearance.buildCurrentPlayerAppearance());
  }

  /** Shows the hero in any look. */
  async previewAppearance(build: () => Promise<RoleAppearance>): Promise<void> {
    const isLatest = this.rendering.begin();
    const modelId = await this.getHeroModelId();
    if (!modelId || !isLatest()) return;
    try {
      // Both at once, so that the hero never shows undressed.
      const [data, appearance] = await Promise.all([SkeletonDataRegistry.instance.loadRole(modelId), build()]);
      if (!data || !isLatest()) return;
      const skeleton = this.role.ensureComponent(Skeleton);
      skeleton.data = data;
      skeleton.premultiplied = false;
      RoleSpineAppearance.applyToSkeleton(skeleton, appearance);
      skeleton.loop = true;
      const idle = IDLE_ANIMATIONS.find((name) => data.findAnimation(name));
      if (idle) skeleton.animation = idle;
      else this.log.warn("未找到 idle/Idle 动画");
    } catch (error) {
      this.log.warn(`加载角色模型失败: spine/role/${modelId}/skeleton`, error);
    }
  }

  private async getHeroModelId(): Promise<string | null> {
    const heroId = Context.requireService(PlayerPrefService).playerModel?.base_hero_id;
    if (!heroId) return null;
    const row = await Context.requireService(TableReaderService).readOne("base_hero", "id", heroId);
    if (row) return row.model_id?.trim() || DEFAULT_ROLE_SPINE_MODEL_ID;
    this.log.warn(`base_hero 中未找到 id=${heroId}`);
    return null;
  }
}
