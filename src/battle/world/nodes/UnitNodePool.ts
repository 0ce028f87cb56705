import { BundleName } from "#data";
import { ClipPlayer, type GameNode, isValid, Opacity, type Prefab, Skeleton, Sprite, type SpriteFrame } from "#engine";
import { ResUtil } from "#framework";
import { IdleNodes, resetTransform } from "./IdleNodes";
import { setLayerRecursive } from "./setLayerRecursive";
import { DEFAULT_ENEMY_BAR_SPRITE, loadBarFrame, UNIT_SPINE_SCALE, UnitNodePath } from "./unitPrefab";

const MAX_POOL_SIZE = 50;
const UNIT_PREFAB_PATH = "prefab/unit";

/** Recycles the render nodes of heroes, monsters and clones. A released node returns to the prefab's resting state. */
export class UnitNodePool {
  private static instance: UnitNodePool | null = null;

  private readonly idle = new IdleNodes(MAX_POOL_SIZE);
  private prefab: Prefab | null = null;
  private enemyBarSpriteFrame: SpriteFrame | null = null;

  static getInstance(): UnitNodePool {
    if (!UnitNodePool.instance) {
      UnitNodePool.instance = new UnitNodePool();
      void UnitNodePool.instance.loadEnemyBarSpriteFrame();
    }
    return UnitNodePool.instance;
  }

  /** The number of idle nodes. */
  get size(): number {
    return this.idle.nodes.length;
  }

  /** @returns whether units can be made */
  async preload(): Promise<boolean> {
    const [prefab] = await Promise.all([this.loadPrefab(), this.loadEnemyBarSpriteFrame()]);
    return prefab !== null;
  }

  /**
   * An active node as the last child of `parent`, on its render layer; null without a prefab or a valid parent. The node
   * is attached only after the wait, an idle one too, so that no frame is drawn before the caller has placed it.
   */
  async acquire(parent: GameNode | null, name: string): Promise<GameNode | null> {
    if (!isValid(parent)) return null;
    const prefab = await this.loadPrefab();
    if (!isValid(parent)) return null;
    const node = this.idle.take() ?? prefab?.create();
    if (!node) return null;
    node.name = name;
    setLayerRecursive(node, parent.layer);
    parent.add(node);
    return node;
  }

  /** The caller must drop its reference: the node may serve another unit at once. */
  release(node: GameNode | null): void {
    if (isValid(node) && this.idle.put(node)) this.resetNode(node);
  }

  /** Destroys the idle nodes; the prefab stays loaded. */
  clear(): void {
    this.idle.clear();
  }

  private resetNode(node: GameNode): void {
    resetPlacement(node);
    const spine = node.findByPath(UnitNodePath.spine);
    if (spine) resetSpine(spine);
    const group = node.findByPath(UnitNodePath.barGroup);
    if (!group) return;
    group.active = true;
    resetPlacement(group);
    const bar = barOf(node);
    if (!bar) return;
    bar.node.active = true;
    bar.fillRange = 1;
    this.resetBarSpriteFrameToEnemy(bar);
  }

  /** The bundle shares a load in flight and forgets a failed one, so a later battle tries again. */
  private async loadPrefab(): Promise<Prefab | null> {
    this.prefab ??= await ResUtil.loadBundleRes(BundleName.Battle, UNIT_PREFAB_PATH, "prefab").catch(() => null);
    return this.prefab;
  }

  private async loadEnemyBarSpriteFrame(): Promise<void> {
    if (this.enemyBarSpriteFrame) return;
    this.enemyBarSpriteFrame = await loadBarFrame(DEFAULT_ENEMY_BAR_SPRITE);
    for (const node of this.idle.nodes) this.resetBarSpriteFrameToEnemy(barOf(node));
  }

  private resetBarSpriteFrameToEnemy(bar: Sprite | null): void {
    if (bar && this.enemyBarSpriteFrame) bar.frame = this.enemyBarSpriteFrame;
  }
}

function barOf(unit: GameNode): Sprite | null {
  return unit.findByPath(UnitNodePath.bar)?.getComponent(Sprite) ?? null;
}

function resetPlacement(node: GameNode): void {
  resetTransform(node);
  const fade = node.getComponent(Opacity);
  if (fade) fade.opacity = 255;
}

/** The skeleton keeps its data. The next unit may share that data, so nothing else would undo a half-played death. */
function resetSpine(spine: GameNode): void {
  spine.getComponent(ClipPlayer)?.stop();
  spine.scaleX = spine.scaleY = UNIT_SPINE_SCALE;
  const skeleton = spine.findComponent(Skeleton);
  if (!skeleton) return;
  skeleton.toSetupPose();
  skeleton.timeScale = 1;
  skeleton.onEvent = null;
  skeleton.onComplete = null;
  skeleton.material = null;
}
