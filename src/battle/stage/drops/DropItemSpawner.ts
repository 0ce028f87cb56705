import { BundleName } from "#data";
import { clock, type GameNode, isValid, type Point, type Prefab } from "#engine";
import { GameUtil, logger, ResUtil } from "#framework";
import type { t_reward } from "#protocol";
import { DROP_INTERVAL_MAX, POOL_CAPACITY } from "./config";
import { type Drop, type DropOwner, DropPiece } from "./DropPiece";
import { DropTarget } from "./DropTarget";

const log = logger("DropItemSpawner");

/** A report of an ended battle that has waited this long was lost, and no later reply is its own. */
const LOST_REPORT_MS = 5000;

interface Kill extends Point {
  readonly reportedAtMs: number;
  /** Its battle has ended. */
  stale: boolean;
}

/**
 * Shows what the server grants for each kill where the monster fell. Neither report nor reply carries a key, so they
 * are paired by their order.
 */
class DropItemSpawnerImpl implements DropOwner {
  target: DropTarget | null = null;
  private dropLayer: GameNode | null = null;
  private readonly pendingKills: Kill[] = [];
  private readonly idlePieces: DropPiece[] = [];

  attachSceneNodes(dropLayer: GameNode | null, targetNode: GameNode | null): void {
    this.dropLayer = dropLayer;
    if (targetNode === this.target?.node) return;
    this.target?.stopPulse();
    this.target = targetNode && new DropTarget(targetNode);
  }

  /** Call once before each kill report, with the world position of the monster. */
  recordKill({ x, y }: Point): void {
    this.pendingKills.push({ x, y, reportedAtMs: clock.now(), stale: false });
  }

  /**
   * Call once for each kill reply, with null for a refused one.
   * @returns false when the reply belongs to a battle that has ended
   */
  consumeKillResponse(rewards: readonly t_reward[] | null | undefined): boolean {
    const kill = this.takeOldestKill();
    if (kill?.stale) return false;
    const drops = (rewards ?? [])
      .map(({ base_id = 0, num = 0, quality }) => ({ baseId: base_id, num, quality }))
      .filter(({ baseId, num }) => baseId > 0 && num > 0);
    if (kill && drops.length > 0) this.spawnDropAt(kill, drops).catch((error) => log.warn("生成掉落物异常", error));
    return true;
  }

  /** For the end of a battle scene. Pieces under way go with their layer. */
  clear(): void {
    for (const kill of this.pendingKills) kill.stale = true;
    this.attachSceneNodes(null, null);
    for (const piece of this.idlePieces.splice(0)) piece.node.destroy();
  }

  release(piece: DropPiece): void {
    if (!isValid(piece.node)) return;
    piece.rest();
    if (this.idlePieces.length < POOL_CAPACITY) this.idlePieces.push(piece);
    else piece.node.destroy();
  }

  private takeOldestKill(): Kill | undefined {
    let kill = this.pendingKills.shift();
    while (kill && isLost(kill)) kill = this.pendingKills.shift();
    return kill;
  }

  private async spawnDropAt(position: Point, drops: readonly Drop[]): Promise<void> {
    const layer = this.dropLayer;
    if (!layer || !isValid(layer)) return;
    const prefab = await loadDropPrefab();
    if (!prefab || !isValid(layer)) return;
    const start = layer.toLocal(position.x, position.y, { x: 0, y: 0 });
    let delaySec = 0;
    for (const drop of drops) {
      const piece = this.idlePieces.pop() ?? new DropPiece(prefab.create(), this);
      piece.play(drop, layer, start, delaySec);
      delaySec += GameUtil.getRandomFloat(0, DROP_INTERVAL_MAX);
    }
  }
}

/** Whether a report's answer is given up. The time counts both ways, since the device's clock may be set back. */
function isLost({ stale, reportedAtMs }: Kill): boolean {
  return stale && Math.abs(clock.now() - reportedAtMs) > LOST_REPORT_MS;
}

async function loadDropPrefab(): Promise<Prefab | null> {
  try {
    return await ResUtil.loadBundleRes(BundleName.Battle, "prefab/dropItem", "prefab");
  } catch (error) {
    log.warn("加载 dropItem 预制体失败", error);
    return null;
  }
}

export const DropItemSpawner = new DropItemSpawnerImpl();
