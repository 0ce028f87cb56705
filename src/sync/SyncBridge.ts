import { HealthComponent, MovementComponent, type PlayerOp, TransformComponent } from "#battle/world";
import type { Entity } from "#ecs";
import { clock } from "#engine";
import { v2, v2Set } from "#framework";
import { gameClock } from "./GameClock";
import type {
  GameTickMessage,
  PlayerJoinMessage,
  PlayerLeaveMessage,
  PlayerState,
  PongMessage,
  SyncSend,
} from "./messages";
import { NetSyncComponent } from "./NetSyncComponent";

/** The players of a battle scene, by the ids that the server gives them. */
export interface PlayerRegistry {
  getNetworkPlayer(clientId: string): Entity | null;
  createNetworkPlayer(clientId: string, heroId: number, playerName: string, isLocalPlayer: boolean): Entity;
  removeNetworkPlayer(clientId: string): void;
}

/** Between the messages of a shared battle and its world. It knows nothing of sockets or encodings. */
export class SyncBridge {
  constructor(
    private readonly _scene: PlayerRegistry,
    private readonly _localClientId: string,
    private readonly _sendFn: SyncSend,
  ) {}

  /** Records and sends an input; applying it to the world is the caller's business. */
  sendInput(op: PlayerOp): void {
    const entity = this._scene.getNetworkPlayer(this._localClientId);
    const sync = entity?.getComponent(NetSyncComponent);
    const transform = entity?.getComponent(TransformComponent);
    if (!entity || !sync || !transform) return;
    const tick = gameClock.localTick;
    sync.inputBuffer.push(tick, op, transform.position, entity.getComponent(MovementComponent)?.velocity ?? v2());
    const direction = op.type === "move_dir" && { dirX: op.x, dirY: op.y };
    this._sendFn("C2S_PlayerInput", { tick, opType: op.type, clientTimeMs: clock.now(), ...direction });
  }

  sendPing(): void {
    this._sendFn("C2S_Ping", { clientTimeMs: clock.now() });
  }

  onGameTick({ serverTick, ackInputTick, players }: GameTickMessage): void {
    gameClock.serverTick = serverTick;
    const timeMs = gameClock.nowMs;
    for (const state of players) {
      const entity = this._scene.getNetworkPlayer(state.clientId);
      const sync = entity?.getComponent(NetSyncComponent);
      if (!entity || !sync) continue;
      if (state.clientId === this._localClientId) {
        this.reconcileLocal(sync, state, ackInputTick);
      } else {
        const [pos, vel] = [v2(state.posX, state.posY), v2(state.velX, state.velY)];
        sync.interpolator.pushSnapshot({ tick: serverTick, timeMs, pos, vel });
      }
      const health = entity.getComponent(HealthComponent);
      if (!health) continue;
      health.current = state.hp;
      health.max = state.hpMax;
    }
  }

  /** The correction itself follows in the next pass of `NetworkSyncSystem`. */
  reconcileLocal(sync: NetSyncComponent, snap: PlayerState, ackTick: number): void {
    sync.inputBuffer.acknowledgeUpTo(ackTick);
    v2Set(sync.authPos, snap.posX, snap.posY);
    v2Set(sync.authVel, snap.velX, snap.velY);
    sync.authTick = ackTick;
    sync.needsReconcile = true;
  }

  onPong({ serverTimeMs, clientTimeMs, serverTick }: PongMessage): void {
    gameClock.syncFromServer(serverTimeMs, clientTimeMs, serverTick);
  }

  /** For a player who is there already it only sets role and position again. */
  onPlayerJoin({ clientId, heroId, playerName, posX, posY }: PlayerJoinMessage): void {
    const isLocal = clientId === this._localClientId;
    const entity =
      this._scene.getNetworkPlayer(clientId) ?? this._scene.createNetworkPlayer(clientId, heroId, playerName, isLocal);
    entity.getOrCreateComponent(NetSyncComponent).role = isLocal ? "Local" : "Remote";
    v2Set(entity.getOrCreateComponent(TransformComponent).position, posX, posY);
  }

  onPlayerLeave({ clientId }: PlayerLeaveMessage): void {
    this._scene.removeNetworkPlayer(clientId);
  }
}
