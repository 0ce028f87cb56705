/*
 * Prepares a duel inside a `GameScene` and gives the `ArenaBattleController` a host through which
 * it reaches the scene, the HUD and the screens. The controller decides when things happen; the
 * map layout, the placing of the fighters and the camera are done here on its call. The opponent
 * is remembered from its creation until `reset`, and the pause that the controller sets is kept in
 * `worldPaused`. Both fighters stand at equal distances from world x 0, which is also where the
 * camera looks.
 */
import { ArenaBattleController, type ArenaHost } from "#battle/stage";
import {
  acquirePooled,
  MonsterAIComponent,
  putUnderMonsterControl,
  TagComponent,
  TargetComponent,
} from "#battle/world";
import type { Entity } from "#ecs";
import { type GameNode, view } from "#engine";
import { EventTrigger, v2 } from "#framework";
import type { s2c_arena_challenge } from "#protocol";
import type { GameScene } from "./GameScene";

const ARENA_SPAWN_SCREEN_RATIO = 0.3;
const ARENA_SPAWN_MIN_OFFSET_X = 220;
const ARENA_SPAWN_MAX_OFFSET_X = 420;
const ARENA_SPAWN_EDGE_PADDING_X = 120;
/** However narrow the screen. */
const ARENA_SPAWN_CLOSEST_X = 120;

/** How far from the centre each duellist starts. On a narrow screen, staying in view beats the minimum. */
export function resolveArenaSpawnOffsetX(visibleWidth: number): number {
  // Written as a negation so that NaN is caught along with 0 and negative widths.
  if (!(visibleWidth > 0)) return ARENA_SPAWN_MIN_OFFSET_X;
  const inView = Math.max(ARENA_SPAWN_CLOSEST_X, visibleWidth / 2 - ARENA_SPAWN_EDGE_PADDING_X);
  const wanted = Math.max(ARENA_SPAWN_MIN_OFFSET_X, visibleWidth * ARENA_SPAWN_SCREEN_RATIO);
  // The smallest bound wins. A width of 1000 gives 380 in view and 300 wanted, so 300. At 500 only
  // 130 is in view, which beats the wanted 220. At 2000 the wanted 600 is cut to 420, and at 200
  // the closest distance of 120 applies.
  return Math.min(ARENA_SPAWN_MAX_OFFSET_X, inView, wanted);
}

/** The scene's side of a duel: the map, the two fighters and the camera between them. The controller runs the duel. */
export class ArenaSetup {
  readonly controller: ArenaBattleController;
  /** The duel has its result: the world stands still. */
  worldPaused = false;
  private opponent: Entity | null = null;

  constructor(private readonly scene: GameScene) {
    this.controller = new ArenaBattleController(this.createHost());
  }

  reset(): void {
    // The controller goes first, while the opponent can still be reached through the host.
    // Clearing the flag afterwards makes sure that the world is running whatever the controller
    // did.
    this.controller.reset();
    this.worldPaused = false;
    this.opponent = null;
  }

  /** Hands another player's hero over to the monster AI. */
  configureArenaEnemyAI(opponent: Entity): void {
    if (!this.scene.isEntityAlive(opponent)) return;
    // The tag marks a hero steered from elsewhere, so it goes before the monster AI takes over.
    acquirePooled(opponent, TagComponent).delete("NetworkPlayer");
    putUnderMonsterControl(opponent, this.scene.playerEntity, this.controller.actionLocked);
  }

  private createHost(): ArenaHost {
    const { scene } = this;
    // Read once, when the `ArenaSetup` is constructed, so the scene must have its HUD and screens
    // by then. The rest of the scene's state is looked up on each call, because it changes from
    // battle to battle.
    const { hud, screens } = scene;
    return {
      getSceneVersion: () => scene.sceneRuntimeVersion,
      getContainerReady: () => scene.containerReady,
      getMapReady: () => scene.mapReady,
      getArenaHudLabels: () => hud.getArenaHudLabels(),
      getArenaNodeActive: () => hud.arenaNode?.active ?? false,
      getPlayerEntity: () => scene.playerEntity,
      getArenaEnemyEntity: () => this.opponent,
      isEntityAlive: (entity) => scene.isEntityAlive(entity),
      showBattleTransition: () => screens.showBattleTransition(),
      hideBattleTransition: () => screens.hideBattleTransition(),
      waitBattleTransitionMinDuration: (startMs) => screens.waitBattleTransitionMinDuration(startMs),
      closeBattleEntryViews: (viewKeys) => screens.closeBattleEntryViews(viewKeys),
      openBattleControlView: () => screens.openBattleControlView(),
      initArenaScene: (areaId) => this.initArenaScene(areaId),
      createArenaPlayers: (data, sceneVersion) => this.createArenaPlayers(data, sceneVersion),
      setBattleUpdatePaused: (paused) => {
        this.worldPaused = paused;
      },
      setArenaEnemyDormant: (dormant) => this.setArenaEnemyDormant(dormant),
      syncArenaCameraToArenaCenter: () => this.syncArenaCameraToArenaCenter(),
      abandonEntry: () => scene.abandonEntry(),
    };
  }

  private initArenaScene(areaId: number): void {
    this.scene.hud.setBattleInfoMode("arena");
    this.scene.layOut(areaId, "base_arena_area");
  }

  private async createArenaPlayers({ self, target }: s2c_arena_challenge, sceneVersion: number): Promise<void> {
    const { scene } = this;
    const hero = scene.createLocalPlayer("arena_self", self);
    const opponent = scene.players.createArenaEnemyPlayer(target);
    // Stored before the wait, so the host can already name the opponent while its parts are
    // loading.
    this.opponent = opponent;
    await Promise.all([scene.mapReady, scene.awaitFighter(hero), scene.awaitFighter(opponent)]);
    // During the wait the scene may have ended or moved on to another battle. The version that the
    // caller passed in then no longer matches, and placing these fighters would disturb the newer
    // scene.
    if (scene.sceneRuntimeVersion !== sceneVersion) return;

    const offsetX = resolveArenaSpawnOffsetX(view.width);
    this.spawnArenaEntity(hero, scene.playerLayerNode, -offsetX);
    this.spawnArenaEntity(opponent, scene.enenyLayerNode, offsetX);
    // The AI aims at the hero, and the next line makes the hero aim at the opponent, so both have
    // a target from the start.
    this.configureArenaEnemyAI(opponent);
    acquirePooled(hero, TargetComponent).targetEntityId = opponent.id;
    this.syncArenaCameraToArenaCenter();
  }

  /** On the ground line, facing the centre, whatever the offset of the fighter's layer. */
  private spawnArenaEntity(fighter: Entity, layer: GameNode | null, worldX: number): void {
    const { playerLayerNode, battleEntitySpawnY } = this.scene;
    const point = v2(0, battleEntitySpawnY);
    // Only the world height of the ground line is kept from this conversion. The x is then
    // replaced and the point converted into the fighter's own layer, so both stand equally high
    // even if their layers are offset differently.
    playerLayerNode?.toWorld(point.x, point.y, point);
    point.x = worldX;
    layer?.toLocal(point.x, point.y, point);
    // The hero at -300 gets direction 1 and the opponent at 300 gets -1. The offset is at least
    // 120, so the sign is never 0.
    this.scene.placeUnit(fighter, point.x, point.y, -Math.sign(worldX));
  }

  private setArenaEnemyDormant(dormant: boolean): void {
    // Does nothing before the opponent exists or while it has no monster AI.
    const ai = this.opponent?.getComponent(MonsterAIComponent);
    if (ai) ai.dormant = dormant;
  }

  private syncArenaCameraToArenaCenter(): void {
    this.scene.camera.moveToX(0);
    const battleInfo = this.scene.hud.arenaNode?.parent;
    // Centres the battle info on the camera's new x but keeps its height. The event comes last, so
    // that its listeners see the final positions.
    battleInfo?.moveToWorld(0, battleInfo.worldY);
    EventTrigger.dispatch("VIEWPORT_CHANGED");
  }
}
