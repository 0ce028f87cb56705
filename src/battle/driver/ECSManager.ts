/*
 * Connects the game's events to battles and advances the running one frame by frame. Screens
 * announce a dungeon or duel before the server is asked, and the stage request is sent from here;
 * the server's answer then becomes a battle context. `beginBattle` ends the old scene and installs
 * a new one, except that a stage entered while a scene exists switches the map in place. Before
 * each entry `OutcomeReport` gets the chance to queue the previous battle's report first. `_scene`
 * and `battle` are cleared together, so handlers treat either one being null as "no battle".
 */
import { BattleSlowMotion, type PlayerOp } from "#battle/world";
import { EcsCore, type EcsCoreOptions, ecsLog } from "#ecs";
import { Component, engine, registerComponent, scenes, type Timer, timers } from "#engine";
import { closeScreen, EventTrigger, GameEvent, logger, ViewKeys } from "#framework";
import { NetUtil, REQUEST_TIMEOUT_MS } from "#net";
import { c2s_proto_id, type s2c_arena_challenge, type s2c_dungeon_enter, type s2c_enter_scene } from "#protocol";
import { Battle } from "./Battle";
import type { BattleContext } from "./BattleContext";
import { OutcomeReport } from "./OutcomeReport";
import { GameScene } from "./scene/GameScene";
import { setVisualsPaused } from "./scene/setVisualsPaused";

const log = logger("ECSManager");

/**
 * While one of these is unanswered `isBusy` holds, so `askForStage` cannot start a stage over a
 * dungeon or duel that is still being entered.
 */
const ENTRY_REQUESTS = [c2s_proto_id.c2s_enter_scene, c2s_proto_id.c2s_dungeon_enter, c2s_proto_id.c2s_arena_challenge];
const DEBUG_CHANNELS = { entities: true, systems: true, performance: true, components: true, scenes: true };

/** The battle driver: owns the one battle world, updates it in every frame and turns the game's events into actions. */
export class ECSManager extends Component {
  private static current: ECSManager | null = null;

  debug = false;
  /** The node outlives the loading of other scenes. */
  persistent = true;
  remoteDebug = false;
  debugUrl = "ws://localhost:8080";
  autoReconnect = true;

  private core: EcsCore | null = null;
  private _scene: GameScene | null = null;
  private battle: Battle | null = null;
  private readonly outcome = new OutcomeReport();
  private paused = false;
  /** What the dungeon and arena screens announced before they asked the server. */
  private pendingDungeonEnter: { type: number; base_id: number } | null = null;
  /**
   * 0 means that none was announced, and `onArenaChallenge` then falls back to area 1.
   */
  private pendingArenaAreaId = 0;
  private enterSceneTimeout: Timer | null = null;

  static get instance(): ECSManager | null {
    return ECSManager.current;
  }

  get scene(): GameScene | null {
    return this._scene;
  }

  /** Null between battles. */
  get battleKind(): BattleContext["kind"] | null {
    return this.battle?.context.kind ?? null;
  }

  /** A battle runs, or the request for one is under way. */
  get isBusy(): boolean {
    return this.battle !== null || ENTRY_REQUESTS.some((id) => NetUtil.isUnderWay(id));
  }

  override onLoad(): void {
    // A second instance gives way before it subscribes or takes `current`. Its `onDestroy` then
    // finds that it is not the current one and leaves the first one's timer, slow motion and core
    // alone.
    if (ECSManager.current) {
      this.destroy();
      return;
    }
    ECSManager.current = this;
    this.subscribe();
    if (this.persistent) scenes.keep(this.node);
    ecsLog.error = engine.report;
    this.core = new EcsCore(this.coreOptions());
  }

  /** Hot. */
  override update(dt: number): void {
    const scene = this._scene;
    if (this.paused || !scene) return;
    // Slow motion stretches the world and the duel, while `battle` gets the real frame time.
    // `battleUpdatePaused` stops only the core; the duel and the battle still advance, unlike
    // under `paused`, which stops all three.
    const battleDt = BattleSlowMotion.scaleDeltaTime(dt);
    if (!scene.battleUpdatePaused) this.core?.update(battleDt);
    scene.updateArenaBattle(battleDt);
    this.battle?.update(dt);
  }

  override onDestroy(): void {
    if (ECSManager.current !== this) return;
    ECSManager.current = null;
    this.stopAwaitingStage();
    BattleSlowMotion.clear();
    this.core?.destroy();
  }

  /** Freezes the world and its animations. */
  pauseBattle(paused: boolean): void {
    // Repeated calls with the same state must not touch the visuals again; reconnect events can
    // report the same state several times.
    if (paused === this.paused) return;
    this.paused = paused;
    if (this._scene) setVisualsPaused(this._scene, paused);
  }

  private subscribe(): void {
    EventTrigger.on(GameEvent.EnterScene, this.onEnterScene, this);
    EventTrigger.on(GameEvent.EnterSceneFailed, this.stopAwaitingStage, this);
    EventTrigger.on(GameEvent.OnPlayerOp, this.onPlayerOp, this);
    // The arrow handlers look up `_scene` or `battle` when the event fires, not when they
    // subscribe. An event between battles therefore does nothing, and a later one reaches the
    // battle of that moment.
    EventTrigger.on(GameEvent.ZoomOut, () => this._scene?.camera.zoomOut(), this);
    EventTrigger.on(GameEvent.ZoomIn, () => this._scene?.camera.zoomIn(), this);
    EventTrigger.on(GameEvent.SwitchMap, this.askForStage, this);
    EventTrigger.on(GameEvent.BattleEnd, ({ win }) => this.battle?.end(win), this);
    EventTrigger.on(GameEvent.LeaveScene, this.onLeaveScene, this);
    EventTrigger.on(GameEvent.StageExtraMonsterReady, () => this.battle?.offerExtraMonster(), this);
    EventTrigger.on(GameEvent.StageExtraMonsterFight, () => this.stageMachine?.startStageExtraMonsterFight(), this);
    EventTrigger.on(GameEvent.StageExtraMonsterSkip, () => this.stageMachine?.skipStageExtraMonster(), this);
    EventTrigger.on(GameEvent.DungeonEnterRequest, this.onDungeonEnterRequest, this);
    EventTrigger.on(GameEvent.DungeonEnter, this.onDungeonEnter, this);
    EventTrigger.on(GameEvent.ArenaChallengeRequest, this.onArenaChallengeRequest, this);
    EventTrigger.on(GameEvent.ArenaChallenge, this.onArenaChallenge, this);
    EventTrigger.on(GameEvent.ArenaChallengeResult, (verdict) => this.battle?.settleDuel(verdict), this);
    EventTrigger.on(GameEvent.ReconnectStateChange, this.onReconnectStateChange, this);
    EventTrigger.on("OnProtoMessage", (id, _message, errorCode) => this.outcome.onMessage(id, errorCode), this);
  }

  private coreOptions(): EcsCoreOptions {
    const { debug, debugUrl: url, autoReconnect } = this;
    // The remote connection needs both the switch and a non-empty address; otherwise the core gets
    // the debug flag alone.
    return this.remoteDebug && url ? { debug, remote: { url, autoReconnect, channels: DEBUG_CHANNELS } } : { debug };
  }

  /** Only a main stage has an extra monster. */
  private get stageMachine(): GameScene["waveSpawnSystemRef"] {
    // The `!` holds because a battle kind exists only while `battle` is set, and `battle` never
    // outlives `_scene`.
    return this.battleKind === "stage" ? this._scene!.waveSpawnSystemRef : null;
  }

  /** The start button and the automatic loop wait for an answer, so silence counts as a refusal. */
  private askForStage(): void {
    if (this.isBusy) return;
    this.stopAwaitingStage();
    // Has to come before the send: on a line that cannot send, the old battle's report must queue
    // ahead of the request that replaces that battle.
    this.outcome.beforeEntry("stage");
    // Giving up takes the same path as a refusal by the server: the event reaches whoever waits
    // for the answer, and also `stopAwaitingStage`, which clears the timer.
    const giveUp = () => EventTrigger.dispatch(GameEvent.EnterSceneFailed, { errorCode: 0 });
    this.enterSceneTimeout = timers.after(REQUEST_TIMEOUT_MS, giveUp);
    NetUtil.send(c2s_proto_id.c2s_enter_scene, {});
  }

  private stopAwaitingStage(): void {
    this.enterSceneTimeout?.cancel();
    this.enterSceneTimeout = null;
  }

  private onEnterScene(data: s2c_enter_scene): void {
    this.stopAwaitingStage();
    const context = { kind: "stage", stageId: data.main_stage_id ?? 1 } as const;
    let scene = this._scene;
    if (scene) {
      // The scene and its place in the core stay, but the battle is replaced, since its context
      // carries the stage id. The map switch is not awaited, so the report below follows the new
      // stage at once.
      this.battle = new Battle(context, scene, this.outcome);
      void scene.switchMap(data);
    } else {
      scene = this.beginBattle(context);
      scene.enterScene(data);
    }
    this.outcome.followStage(scene.waveSpawnSystemRef!);
  }

  private onDungeonEnterRequest({ type = 0, base_id = 0 }): void {
    this.outcome.beforeEntry("dungeon");
    this.pendingDungeonEnter = { type, base_id };
  }

  private onDungeonEnter(data: s2c_dungeon_enter): void {
    const request = this.pendingDungeonEnter;
    // A `base_id` of 0 counts as missing, as it does when the request event leaves it out. Without
    // it the answer cannot be tied to a dungeon, so no battle begins and a running one goes on.
    if (!request?.base_id) {
      log.warn("收到副本进入返回，但缺少本次副本 base_id");
      return;
    }
    // Cleared before the battle begins, so that a second answer to the same request does not start
    // the dungeon again.
    this.pendingDungeonEnter = null;
    const { type, base_id: baseId } = request;
    this.beginBattle({ kind: "dungeon", type, baseId }).enterDungeon(data, baseId);
  }

  private onArenaChallengeRequest({ areaId }: { areaId: number }): void {
    this.outcome.beforeEntry("arena");
    // Missing, NaN and negative ids all become 0. An area of -3 is stored as 0 and entered as 1,
    // while 4 stays 4.
    this.pendingArenaAreaId = Math.max(0, areaId || 0);
  }

  private onArenaChallenge(data: s2c_arena_challenge): void {
    const areaId = this.pendingArenaAreaId || 1;
    this.pendingArenaAreaId = 0;
    this.beginBattle({ kind: "arena", areaId }).enterArena(data, areaId);
  }

  private onPlayerOp(clientId: string, op: PlayerOp): void {
    this._scene?.dispatchPlayerOp(clientId, op);
  }

  private onReconnectStateChange({ isRecovering, canRetry }: { isRecovering: boolean; canRetry: boolean }): void {
    // The battle stays frozen while either flag is set and goes on once both are false. Without a
    // scene the result is false, so a lost connection between battles does not leave the next one
    // paused.
    this.pauseBattle(this._scene !== null && (isRecovering || canRetry));
  }

  private onLeaveScene(): void {
    if (!this._scene) return;
    // Must precede `endScene`, which drops the scene whose visuals are to be resumed. A flag left
    // set would also make `update` skip the next battle.
    this.pauseBattle(false);
    closeScreen(ViewKeys.PlayCtrlView);
    this.endScene("GameScene.end() 执行异常:");
    BattleSlowMotion.clear();
  }

  private beginBattle(context: BattleContext): GameScene {
    this.endScene("清理旧战斗场景异常:");
    this.outcome.forget();
    // The scene is built before its battle, so the callback reads `this.battle` only when it is
    // called.
    const scene = new GameScene(() => void this.battle?.abandon());
    this._scene = scene;
    this.battle = new Battle(context, scene, this.outcome);
    this.core?.setScene(scene);
    return scene;
  }

  private endScene(failureText: string): void {
    try {
      // A failing `end` is logged and not passed on, so both references are still cleared and a
      // broken old scene cannot keep the next battle from beginning.
      this._scene?.end();
    } catch (error) {
      log.warn(failureText, error);
    }
    this._scene = null;
    this.battle = null;
  }
}

registerComponent("ECSManager", ECSManager, ["debug", "persistent", "remoteDebug", "debugUrl", "autoReconnect"]);
