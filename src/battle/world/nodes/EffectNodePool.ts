import { BundleName } from "#data";
import { type GameNode, isValid, type Prefab } from "#engine";
import { logger, ResUtil } from "#framework";
import { IdleNodes } from "./IdleNodes";

const log = logger("EffectNodePool");

const MAX_POOL_SIZE_PER_KEY = 30;

/** Recycles effect nodes by prefab path. Nodes are handed out as they came back: the caller places them. */
export class EffectNodePool {
  private static instance: EffectNodePool | null = null;

  private readonly pools = new Map<string, IdleNodes>();
  private readonly prefabs = new Map<string, Prefab>();
  private readonly loading = new Map<string, Promise<Prefab | null>>();

  static getInstance(): EffectNodePool {
    EffectNodePool.instance ??= new EffectNodePool();
    return EffectNodePool.instance;
  }

  /**
   * An active node as the last child of `parent`; null without a prefab or a valid parent. The node is attached only
   * after the wait, an idle one too, so that no frame is drawn before the caller has placed it.
   */
  async acquire(path: string, parent: GameNode | null): Promise<GameNode | null> {
    if (!path || !isValid(parent)) return null;
    await this.loadPrefab(path);
    return this.acquireLoaded(path, parent);
  }

  /** Like `acquire`, for what must be drawn in this very frame; null until the prefab has been loaded. */
  acquireLoaded(path: string, parent: GameNode | null): GameNode | null {
    if (!isValid(parent)) return null;
    const node = this.pools.get(path)?.take() ?? this.prefabs.get(path)?.create() ?? null;
    if (node) parent.add(node);
    return node;
  }

  /** @returns whether the prefab is available */
  async preload(path: string): Promise<boolean> {
    return path !== "" && (await this.loadPrefab(path)) !== null;
  }

  /** @param path the one that the node was acquired with; without one the node is destroyed */
  release(path: string, node: GameNode | null): void {
    if (!isValid(node)) return;
    if (path) this.poolOf(path).put(node);
    else node.destroy();
  }

  /** Destroys the idle nodes; prefabs stay loaded. */
  clear(): void {
    for (const pool of this.pools.values()) pool.clear();
    this.pools.clear();
  }

  private poolOf(path: string): IdleNodes {
    let pool = this.pools.get(path);
    if (!pool) {
      pool = new IdleNodes(MAX_POOL_SIZE_PER_KEY);
      this.pools.set(path, pool);
    }
    return pool;
  }

  private async loadPrefab(path: string): Promise<Prefab | null> {
    const known = this.prefabs.get(path) ?? this.loading.get(path);
    if (known) return known;
    const load = this.fetchPrefab(path).finally(() => this.loading.delete(path));
    this.loading.set(path, load);
    return load;
  }

  private async fetchPrefab(path: string): Promise<Prefab | null> {
    try {
      const prefab = await ResUtil.loadBundleRes(BundleName.Battle, path, "prefab");
      this.prefabs.set(path, prefab);
      return prefab;
    } catch (error) {
      log.error("加载预制体失败:", path, error);
      return null;
    }
  }
}
