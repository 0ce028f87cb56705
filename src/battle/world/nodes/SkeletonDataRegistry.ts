import { BundleName } from "#data";
import type { SkeletonData } from "#engine";
import { logger, ResUtil } from "#framework";

const log = logger("SkeletonDataRegistry");
export const DEFAULT_ROLE_SPINE_MODEL_ID = "juese001";
/** Stands in for monsters without a figure of their own. */
export const DEFAULT_ENEMY_SPINE_MODEL_ID = "xiaoguai001";

type Domain = "role" | "enemy";

/**
 * Loads each figure once for the whole run and hands the same data to every unit and screen that shows it. No load
 * fails: what cannot be had is null, and is tried again the next time.
 */
export class SkeletonDataRegistry {
  private static shared: SkeletonDataRegistry | null = null;

  /** By domain and model, such as "role:juese001". */
  private readonly cache = new Map<string, SkeletonData>();
  private readonly inflight = new Map<string, Promise<SkeletonData | null>>();

  static get instance(): SkeletonDataRegistry {
    SkeletonDataRegistry.shared ??= new SkeletonDataRegistry();
    return SkeletonDataRegistry.shared;
  }

  loadRole(modelId?: unknown): Promise<SkeletonData | null> {
    return this.load("role", this.normalizeModelId(modelId, DEFAULT_ROLE_SPINE_MODEL_ID));
  }

  /** @param reason names the request in the warning about a missing figure */
  async loadEnemy(modelId: unknown, reason: string): Promise<SkeletonData | null> {
    const target = this.normalizeModelId(modelId, DEFAULT_ENEMY_SPINE_MODEL_ID);
    const data = await this.load("enemy", target);
    if (data || target === DEFAULT_ENEMY_SPINE_MODEL_ID) return data;
    log.warn("怪物 Spine 缺失，使用默认模型兜底:", `${target} -> ${DEFAULT_ENEMY_SPINE_MODEL_ID} (${reason})`);
    return this.load("enemy", DEFAULT_ENEMY_SPINE_MODEL_ID);
  }

  /** Resolves when all of them are there, so that no monster has to wait for its figure in the middle of a fight. */
  async preloadEnemies(modelIds: Iterable<unknown>): Promise<void> {
    const wanted = new Set(Array.from(modelIds, (id) => this.normalizeModelId(id, "")));
    wanted.delete("");
    await Promise.all(Array.from(wanted, (id) => this.loadEnemy(id, "preload")));
  }

  load(domain: Domain, modelId: unknown): Promise<SkeletonData | null> {
    const id = this.normalizeModelId(modelId, "");
    if (!id) return Promise.resolve(null);
    const key = `${domain}:${id}`;
    const known = this.cache.get(key);
    if (known) return Promise.resolve(known);
    let loading = this.inflight.get(key);
    if (!loading) {
      loading = this.fetch(domain, id).finally(() => this.inflight.delete(key));
      this.inflight.set(key, loading);
    }
    return loading;
  }

  /** Parses now what the first figure on the screen would otherwise have to wait for. */
  warmup(data: SkeletonData | null): void {
    try {
      data?.build();
    } catch (error) {
      log.warn("预热 Spine RuntimeData 失败", error);
    }
  }

  normalizeModelId(modelId: unknown, fallback: string): string {
    return String(modelId ?? "").trim() || fallback;
  }

  private async fetch(domain: Domain, id: string): Promise<SkeletonData | null> {
    try {
      const data = await ResUtil.loadBundleRes(BundleName.Battle, `spine/${domain}/${id}/skeleton`, "skeleton");
      this.cache.set(`${domain}:${id}`, data);
      this.warmup(data);
      return data;
    } catch (error) {
      log.warn("Spine 加载失败:", `${domain}/${id}`, error);
      return null;
    }
  }
}
