import { MovementComponent, TransformComponent } from "#battle/world";
import { EcsSystem, type Entity, ecsTime } from "#ecs";
import { type Vec2, v2, v2Copy, v2DistSqr } from "#framework";
import { gameClock } from "./GameClock";
import { NetSyncComponent } from "./NetSyncComponent";
import { smoothDamp2D } from "./smoothDamp2D";

/** In world units, squared: an error that is left alone, and a step that counts as standing still. */
const TOLERATED_ERROR_SQR = 1;
const STANDING_STEP_SQR = 0.01;

/** Corrects the local player of a shared battle and plays the others back. No entity of an ordinary battle matches. */
export class NetworkSyncSystem extends EcsSystem {
  private readonly _remoteSamplePos = v2();

  constructor() {
    super([TransformComponent, NetSyncComponent]);
  }

  override process(entities: readonly Entity[]): void {
    if (entities.length === 0) return;
    const { renderTimeMs } = gameClock;
    for (let i = 0; i < entities.length; i++) {
      const entity = entities[i];
      const sync = entity.getComponent(NetSyncComponent)!;
      const { position } = entity.getComponent(TransformComponent)!;
      if (sync.role !== "Local") this.playBack(entity, sync, position, renderTimeMs);
      else if (sync.needsReconcile) correct(sync, position);
    }
  }

  private playBack(entity: Entity, sync: NetSyncComponent, position: Vec2, renderTimeMs: number): void {
    const sample = sync.interpolator.sampleInto(renderTimeMs, this._remoteSamplePos);
    if (!sample) return;
    const movement = entity.getComponent(MovementComponent);
    if (movement) movement.isMoving = v2DistSqr(position, sample) > STANDING_STEP_SQR;
    v2Copy(sample, position);
  }
}

/** One step for each authoritative state; between them the player moves by prediction alone. */
function correct(sync: NetSyncComponent, position: Vec2): void {
  const { authPos, dampCtx, teleportThreshold } = sync;
  const errorSqr = v2DistSqr(position, authPos);
  sync.needsReconcile = false;
  if (errorSqr > teleportThreshold * teleportThreshold) {
    v2Copy(authPos, position);
    dampCtx.velocityX = dampCtx.velocityY = 0;
  } else if (errorSqr > TOLERATED_ERROR_SQR) {
    smoothDamp2D(position, authPos, dampCtx, sync.smoothTime, ecsTime.delta, sync.maxCorrectionSpeed, position);
  }
}
