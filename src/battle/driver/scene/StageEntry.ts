import { PlayerDeathSystem } from "#battle/stage";
import { TableReaderService } from "#data";
import { clock } from "#engine";
import { Context, EventTrigger, logger } from "#framework";
import type { s2c_dungeon_enter, s2c_enter_scene, t_dungeon_monster, t_scene_obj } from "#protocol";
import type { GameScene } from "./GameScene";
import { GameSceneCleanup } from "./GameSceneCleanup";

const log = logger("GameScene");

interface BattleEntryOptions {
  hero: t_scene_obj | undefined;
  /** The row of `configTable`. */
  classId: number;
  configTable: "base_class" | "base_dungeon";
  /** What an earlier run has left of a dungeon floor. */
  serverMonsters?: t_dungeon_monster[];
  /** The chase monster. */
  stageMonsterId?: number;
  enterTimes?: number;
  chaseKillNum?: number;
}

/** Turns the server's entry record into a running stage or dungeon. A newer entry stops an older one at its next wait. */
export class StageEntry {
  constructor(private readonly scene: GameScene) {}

  enterScene(data: s2c_enter_scene): Promise<void> {
    return this.run((isCurrent) => this.enterBattle(stageOptions(data), isCurrent));
  }

  enterDungeon(data: s2c_dungeon_enter, dungeonBaseId: number): Promise<void> {
    const options: BattleEntryOptions = {
      hero: data.obj_list?.[0],
      classId: dungeonBaseId,
      configTable: "base_dungeon",
      serverMonsters: data.monster_list,
    };
    return this.run((isCurrent) => this.enterBattle(options, isCurrent));
  }

  /** The next stage in the same world. It touches no screen, unless it has to finish an entry that it overtook. */
  switchMap(data: s2c_enter_scene): Promise<void> {
    return this.run(async (isCurrent) => {
      await this.scene.containerReady;
      if (!isCurrent()) return;
      this.clearStage();
      if (!this.scene.screens.hasHandedOver) return this.enterBattle(stageOptions(data), isCurrent);
      const loaded = this.loadBattle(stageOptions(data), isCurrent);
      EventTrigger.dispatch("VIEWPORT_CHANGED");
      await loaded;
    });
  }

  /** Never rejects: a battle that cannot begin is abandoned. */
  private async run(flow: (isCurrent: () => boolean) => Promise<void>): Promise<void> {
    const isCurrent = this.scene.createVersionGuard();
    try {
      await flow(isCurrent);
    } catch (error) {
      log.warn("进入战斗流程异常:", error);
      if (isCurrent()) this.scene.abandonEntry();
    }
  }

  private async enterBattle(options: BattleEntryOptions, isCurrent: () => boolean): Promise<void> {
    const { screens, containerReady } = this.scene;

    // 1. The transition covers the lobby before anything changes.
    await Promise.all([containerReady, screens.showBattleTransition()]);
    if (!isCurrent()) return;
    const visibleAtMs = clock.now();

    // 2. Map, hero and waves load behind it.
    const loaded = this.loadBattle(options, isCurrent);
    screens.closeLobbyViews();
    await loaded;
    if (!isCurrent()) return;

    // 3. It gives way to the skill bar.
    await screens.waitBattleTransitionMinDuration(visibleAtMs);
    if (!isCurrent()) return;
    await screens.hideBattleTransition();
    if (isCurrent()) await screens.openBattleControlView();
  }

  private async loadBattle(options: BattleEntryOptions, isCurrent: () => boolean): Promise<void> {
    const { scene } = this;
    const { classId, configTable } = options;
    const waves = scene.waveSpawnSystemRef!;
    scene.arena.reset();
    scene.hud.setBattleInfoMode("waves");
    scene.hud.setEnterTimes(options.enterTimes);
    scene.hud.setChaseKillNum(options.chaseKillNum);
    scene.layOut(classId, configTable);
    waves.resetForBattle(
      classId,
      scene.battleEntitySpawnY,
      configTable,
      options.serverMonsters,
      options.stageMonsterId,
    );
    void this.refreshBattleLabel(options, isCurrent);

    await Promise.all([waves.preloadConfiguredBattleResources(), this.spawnHero(options.hero, isCurrent)]);
    if (!isCurrent()) return;
    if (waves.loadFailed) throw new Error(`The waves of ${configTable} ${classId} did not load`);
    scene.hud.preloadBossNames(waves.bossNames);
  }

  private async spawnHero(record: t_scene_obj | undefined, isCurrent: () => boolean): Promise<void> {
    const { scene } = this;
    const hero = scene.createLocalPlayer("local", record);
    // The ground line is known already, and a hero who is ready before the map must not show anywhere else.
    scene.placeUnit(hero, 0, scene.battleEntitySpawnY);
    await Promise.all([scene.mapReady, scene.awaitFighter(hero)]);
    if (!isCurrent()) return;
    scene.placeUnit(hero, 0, scene.battleEntitySpawnY);
    scene.camera.moveToX(scene.playerLayerNode?.worldX ?? 0);
  }

  /** Effects, timers and drops of the old stage run out by themselves. */
  private clearStage(): void {
    const { scene } = this;
    scene.getSystem(PlayerDeathSystem)?.resetForMapChange();
    GameSceneCleanup.destroyEnemiesAndSummons(scene);
    scene.removeLocalPlayer();
    GameSceneCleanup.clearBattleRuntimePools();
  }

  private async refreshBattleLabel({ classId, configTable }: BattleEntryOptions, isCurrent: () => boolean) {
    const label = this.scene.hud.classLabel;
    if (!label) return;
    label.text = configTable === "base_dungeon" ? `副本${classId}` : `第${classId}关`;
    try {
      const row = await Context.requireService(TableReaderService).readOne(configTable, "id", classId);
      if (isCurrent()) label.text = row?.name?.trim() || label.text;
    } catch (error) {
      log.error("读取", configTable, "失败:", error);
    }
  }
}

function stageOptions(data: s2c_enter_scene): BattleEntryOptions {
  return {
    hero: data.obj_list?.[0],
    classId: data.main_stage_id ?? 1,
    configTable: "base_class",
    stageMonsterId: data.chase_monster_id,
    enterTimes: data.enter_times,
    chaseKillNum: data.chase_kill_num,
  };
}
