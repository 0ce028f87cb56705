import { preloadBattleAssets } from "#battle/presentation";
import { BattleHudController, DropItemSpawner, type WaveSpawnSystem } from "#battle/stage";
import {
  AttackComponent,
  acquirePooled,
  type BattleMode,
  type IGameSceneFacade,
  type MountOptions,
  NodeComponent,
  type PlayerOp,
  type Quadtree,
  QueryCache,
  SceneEvent,
  SharedDataCache,
  TransformComponent,
} from "#battle/world";
import { EcsScene, type Entity } from "#ecs";
import type { Camera, GameNode } from "#engine";
import { v2Set } from "#framework";
import type {
  s2c_arena_challenge,
  s2c_dungeon_enter,
  s2c_enter_scene,
  t_dungeon_monster,
  t_scene_obj,
} from "#protocol";
import { gameClock, SyncBridge, type SyncSend } from "#sync";
import { NetSyncComponent } from "#sync/NetSyncComponent";
import type { BattleConfigTable } from "../BattleContext";
import { BattleSystemInstaller } from "../BattleSystemInstaller";
import { ComponentPoolRegistry } from "../ComponentPoolRegistry";
import { CombatUnitFactory } from "../units/CombatUnitFactory";
import { DEFAULT_HERO_ID, PlayerEntityService } from "../units/PlayerEntityService";
import { ArenaSetup } from "./ArenaSetup";
import { BattleCamera } from "./BattleCamera";
import { BattleGameContainer, type BattleGameContainerRefs } from "./BattleGameContainer";
import { BATTLE_ENTITY_SPAWN_Y, BattleSceneInitializer } from "./BattleSceneInitializer";
import { BattleScreens } from "./BattleScreens";
import { GameSceneCleanup } from "./GameSceneCleanup";
import { remainingMonsters } from "./remainingMonsters";
import { StageEntry } from "./StageEntry";

/** The commands that a duel's countdown and result hold back. */
const BATTLE_INPUT_OPS: ReadonlySet<PlayerOp["type"]> = new Set([
  "active_skill",
  "attack",
  "move_dir",
  "move_dir_raw",
  "stop",
]);

/** The world of one battle, with its nodes, camera and players. A main stage may switch to the next in the same world. */
export class GameScene extends EcsScene implements IGameSceneFacade {
  readonly queryCache = new QueryCache();
  readonly sharedCache = new SharedDataCache(this.queryCache);
  readonly camera = new BattleCamera();
  readonly hud = new BattleHudController();
  readonly screens = new BattleScreens();
  readonly arena = new ArenaSetup(this);
  readonly players = new PlayerEntityService(this, (opponent) => this.arena.configureArenaEnemyAI(opponent));

  readonly map = null;
  readonly mapBounds = null;
  spatialIndex: Quadtree | null = null;
  playerEntity: Entity | null = null;
  waveSpawnSystemRef: WaveSpawnSystem | null = null;
  battleMode: BattleMode = "normal";
  /** The ground line, in the space of the unit layers. */
  battleEntitySpawnY = BATTLE_ENTITY_SPAWN_Y;
  /** The layers, the camera and the HUD are there. */
  containerReady: Promise<void> | null = null;
  /** The background of the current map is there. */
  mapReady: Promise<void> | null = null;
  isNetworkMode = false;

  private syncBridge: SyncBridge | null = null;
  private readonly entry = new StageEntry(this);
  private container: BattleGameContainerRefs | null = null;
  private sceneVersion = 0;

  /** @param abandonEntry called when the battle cannot begin */
  constructor(readonly abandonEntry: () => void) {
    super();
  }

  get sceneRuntimeVersion(): number {
    return this.sceneVersion;
  }

  get mainCamera(): Camera | null {
    return this.camera.mainCamera;
  }

  get mapLayer(): GameNode | null {
    return this.container?.mapLayer ?? null;
  }

  get floorLayerNode(): GameNode | null {
    return this.container?.floorLayer ?? null;
  }

  get enenyLayerNode(): GameNode | null {
    return this.container?.enenyLayer ?? null;
  }

  get playerLayerNode(): GameNode | null {
    return this.container?.playerLayer ?? null;
  }

  get effectLayerNode(): GameNode | null {
    return this.container?.effectLayer ?? null;
  }

  get txtLayerNode(): GameNode | null {
    return this.container?.txtLayer ?? null;
  }

  get bossHpbarNode(): GameNode | null {
    return this.hud.bossHpbarNode;
  }

  get bossHpbar(): GameNode | null {
    return this.hud.bossHpbar;
  }

  get battleUpdatePaused(): boolean {
    return this.arena.worldPaused;
  }

  get arenaBattleActive(): boolean {
    return this.arena.controller.active;
  }

  get arenaActionLocked(): boolean {
    return this.arena.controller.actionLocked;
  }

  override initialize(): void {
    this.name = "mirel2Client";
    ComponentPoolRegistry.registerAll();
    this.containerReady = this.createGameContainer();
    this.waveSpawnSystemRef = BattleSystemInstaller.install(this).waveSpawnSystem;
  }

  /** Frees what the scene holds outside the entity layer. It runs a second time when the next scene becomes current. */
  override unload(): void {
    this.sceneVersion++;
    GameSceneCleanup.releaseAllEntityNodes(this);
    GameSceneCleanup.clearBattleRuntimePools();
    this.container?.gameContainer.destroy();
    this.container = this.syncBridge = null;
    this.playerEntity = this.waveSpawnSystemRef = this.spatialIndex = this.containerReady = this.mapReady = null;
    this.hud.clearRefs();
    this.camera.detach();
    this.players.clear();
    this.arena.reset();
    this.sharedCache.clear();
    DropItemSpawner.clear();
  }

  enterScene(data: s2c_enter_scene): void {
    void this.entry.enterScene(data);
  }

  enterDungeon(data: s2c_dungeon_enter, dungeonBaseId: number): void {
    void this.entry.enterDungeon(data, dungeonBaseId);
  }

  enterArena(data: s2c_arena_challenge, areaId: number): void {
    void this.arena.controller.enterArena(data, areaId);
  }

  switchMap(data: s2c_enter_scene): Promise<void> {
    this.sceneVersion++;
    return this.entry.switchMap(data);
  }

  /** Hot. */
  updateArenaBattle(dt: number): void {
    this.arena.controller.updateArenaBattle(dt);
  }

  /** For asynchronous steps: the result turns false at the next map switch, or at the scene's end. */
  createVersionGuard(): () => boolean {
    const version = this.sceneVersion;
    return () => version === this.sceneVersion;
  }

  isEntityAlive(entity: Entity | null): boolean {
    return entity !== null && this.findEntityById(entity.id) === entity;
  }

  collectRemainingDungeonMonsters(): t_dungeon_monster[] {
    return remainingMonsters(this);
  }

  /** Starts loading the map and sets the ground line and the camera. */
  layOut(classId: number, configTable: BattleConfigTable): void {
    const { mapLayer, camera } = this;
    const battleLayer = this.playerLayerNode ?? this.enenyLayerNode ?? this.floorLayerNode;
    const layout = BattleSceneInitializer.init({ classId, configTable, mapLayer, battleLayer, camera });
    this.mapReady = layout.mapReady;
    this.battleEntitySpawnY = layout.entitySpawnY;
    this.battleMode = "sideScroll";
  }

  mountPlayerRole(options: MountOptions): Promise<void> {
    return CombatUnitFactory.mountPlayerRole(options);
  }

  /** The player's own hero; an existing one stays. */
  createLocalPlayer(clientId: string, record: t_scene_obj | undefined): Entity {
    this.playerEntity ??= this.players.createLocalPlayer(clientId, record);
    return this.playerEntity;
  }

  removeLocalPlayer(): void {
    if (this.playerEntity) GameSceneCleanup.destroyEntityWithNode(this.playerEntity);
    this.playerEntity = null;
  }

  /** Rejects when the unit is left unable to fight: a battle with it could neither be won nor lost. */
  async awaitFighter(unit: Entity): Promise<void> {
    const isCurrent = this.createVersionGuard();
    await this.players.getMountTask(unit);
    if (isCurrent() && !unit.getComponent(AttackComponent)) throw new Error(`${unit.name} could not be assembled`);
  }

  /** Moves the node too, so that the unit is in place before the next update. */
  placeUnit(unit: Entity, x: number, y: number, facingX = 1): void {
    const transform = acquirePooled(unit, TransformComponent);
    v2Set(transform.position, x, y);
    transform.scale.x = facingX;
    const node = unit.getComponent(NodeComponent)?.node;
    if (!node) return;
    node.x = x;
    node.y = y;
    node.scaleX = facingX;
  }

  dispatchPlayerOp(clientId: string, op: PlayerOp): void {
    if (this.arenaActionLocked && BATTLE_INPUT_OPS.has(op.type)) return;
    const player = this.resolvePlayerOpEntity(clientId);
    if (player) this.events.emitSync(SceneEvent.PlayerOp, { entityId: player.id, op });
  }

  /** Switches frame-sync on, for a battle shared with other players. */
  initNetSync(localClientId: string, sendFn: SyncSend): void {
    this.isNetworkMode = true;
    this.syncBridge = new SyncBridge(this.players, localClientId, sendFn);
    const local = this.players.getNetworkPlayer(localClientId) ?? this.playerEntity;
    if (local) local.getOrCreateComponent(NetSyncComponent).role = "Local";
  }

  /** Switching off leaves the remote players where their last snapshots put them. */
  setNetworkMode(enabled: boolean): void {
    this.isNetworkMode = enabled;
    if (enabled) return;
    gameClock.initOffline();
    this.syncBridge = null;
  }

  getSyncBridge(): SyncBridge | null {
    return this.syncBridge;
  }

  /** A command of an unknown remote player brings that player into the battle. */
  private resolvePlayerOpEntity(clientId: string): Entity | null {
    if (clientId === "local") return this.isEntityAlive(this.playerEntity) ? this.playerEntity : null;
    return (
      this.players.getNetworkPlayer(clientId) ??
      this.players.createNetworkPlayer(clientId, DEFAULT_HERO_ID, `Player_${clientId}`, false)
    );
  }

  private async createGameContainer(): Promise<void> {
    await preloadBattleAssets();
    const container = await BattleGameContainer.load(() => !this.isEnded);
    if (!container) return;
    this.container = container;
    this.hud.applyRefs(container);
    if (container.mainCamera) this.camera.attach(this, container.mainCamera);
  }
}
