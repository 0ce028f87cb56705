import { DEFAULT_ROLE_SPINE_MODEL_ID, SkeletonDataRegistry } from "#battle/world/nodes/SkeletonDataRegistry";
import { TableReaderService } from "#data";
import { type GameNode, Skeleton } from "#engine";
import { Context, LatestOnly, LoggerService } from "#framework";
import { RoleSpineAppearance } from "./RoleSpineAppearance";

/** The player's hero on a screen: dressed as he is now, and breathing. */
export class HeroPreview {
  private static readonly heroModelIdCache = new Map<number, string>();

  private readonly rendering: LatestOnly;
  private heroId = 0;

  /**
   * @param role stands at his feet
   * @param tag of the screen, for the log
   */
  constructor(
    private readonly role: GameNode,
    private readonly tag: string,
  ) {
    this.rendering = new LatestOnly(role);
  }

  /** Of several calls the last one wins. What is missing is told in the log and leaves the place empty. */
  async loadRoleModel(heroId: number): Promise<void> {
    this.heroId = heroId;
    if (!heroId) return;
    const isLatest = this.rendering.begin();
    const modelId = await this.getHeroModelId(heroId);
    if (!modelId || !isLatest()) return;
    try {
      // Both before he shows, so that nobody sees him change his clothes.
      const [data, appearance] = await Promise.all([
        SkeletonDataRegistry.instance.loadRole(modelId),
        RoleSpineAppearance.buildCurrentPlayerAppearance(),
      ]);
      if (!data || !isLatest()) return;
      const skeleton = this.role.ensureComponent(Skeleton);
      skeleton.data = data;
      skeleton.premultiplied = false;
      RoleSpineAppearance.applyToSkeleton(skeleton, appearance);
      this.playIdle(skeleton);
    } catch (error) {
      this.warn(`加载角色模型失败: spine/role/${modelId}/skeleton`, error);
    }
  }

  /** After a change of what he wears; his animation goes on. */
  refreshRoleAppearance(): Promise<void> {
    return this.loadRoleModel(this.heroId);
  }

  private playIdle(skeleton: Skeleton): void {
    try {
      skeleton.loop = true;
      skeleton.animation = "idle";
    } catch {
      this.warn("未找到 idle/Idle 动画");
    }
  }

  private async getHeroModelId(heroId: number): Promise<string | null> {
    const known = HeroPreview.heroModelIdCache.get(heroId);
    if (known) return known;
    const row = await Context.getService(TableReaderService)?.readOne("base_hero", "id", heroId);
    if (!row) {
      this.warn(`base_hero 中未找到 id=${heroId}`);
      return null;
    }
    const modelId = row.model_id?.trim() || DEFAULT_ROLE_SPINE_MODEL_ID;
    HeroPreview.heroModelIdCache.set(heroId, modelId);
    return modelId;
  }

  private warn(...values: unknown[]): void {
    Context.getService(LoggerService)?.warn(this.tag, ...values);
  }
}
