import { ECSManager } from "#battle/driver";
import { spawnMonster } from "#battle/stage/waves/spawnMonster";
import { HealthComponent, MovementComponent, SkeletonDataRegistry, SkillBookComponent } from "#battle/world";
import { BattleAttributeId, TableReaderService } from "#data";
import type { Entity } from "#ecs";
import { assets, engine, GameNode, scenes } from "#engine";
import { FakeTime } from "#engine/headless/FakeTime";
import { plainScene } from "#engine/headless/plainScene";
import { openPage } from "#engine/render";
import { setTimeHost } from "#engine/time";
import { Context, EventTrigger, GameEvent, ViewKeys, ViewService } from "#framework";
import { numberToLong } from "#protocol";
import { registerServices } from "#startup/registerServices";
import "#screens/index";

declare global {
  var battleBench: typeof operations;
}

const FRAME_SEC = 1 / 60;
const FRAMES_PER_ROUND = 10;
/** Nobody dies, so that the crowd keeps its size. */
const ENDLESS_HP = 1e15;
/** Units run and are drawn anew in every frame, but never arrive. */
const CRAWL_SPEED = 0.01;

/** As many kinds as a stage has. */
const MODELS = ["xiaoguai001", "xiaoguai002", "xiaoguai003", "jingying001"];

const HERO = {
  skill_list: [100101, 100301, 100401, 100701],
  attr_list: Object.entries({
    [BattleAttributeId.Attack]: 1000,
    [BattleAttributeId.MaxHp]: ENDLESS_HP,
    [BattleAttributeId.AttackSpeed]: 2000,
  }).map(([id, val]) => ({ id: Number(id), val: numberToLong(val) })),
};

/** Frames are stepped by hand, so the battle's clock has to follow them. */
const time = new FakeTime(Date.now(), 1);

async function open(): Promise<void> {
  await openPage(document.querySelector("canvas")!);
  await Promise.all(["resources", "config", "audio", "common", "ui", "battle"].map((name) => assets.loadBundle(name)));
  setTimeHost(time);
  const { root } = plainScene();
  const driver = new GameNode("ECSManager");
  driver.addComponent(ECSManager);
  root.add(driver);
  scenes.show(root);
  await round();
  registerServices();
}

/** A real stage with its screens, in which the hero stands among so many monsters, all of them in view. */
async function enterCrowd(units: number): Promise<Entity[]> {
  EventTrigger.dispatch(GameEvent.LeaveScene);
  EventTrigger.dispatch(GameEvent.EnterScene, { obj_list: [HERO] });
  const scene = ECSManager.instance!.scene!;
  const hold = () => Object.assign(scene.playerEntity?.getComponent(MovementComponent) ?? {}, { speed: CRAWL_SPEED });
  do await round().then(hold);
  while (!Context.requireService(ViewService).getUI(ViewKeys.PlayCtrlView));

  const monsters = await Context.requireService(TableReaderService).read("base_monster");
  const kinds = MODELS.map((model) => monsters.find(({ model_id }) => model_id === model)!);
  await SkeletonDataRegistry.instance.preloadEnemies(MODELS);
  const heroX = scene.mainCamera!.node.x;
  return Array.from({ length: units - 1 }, (_, i) => {
    const x = heroX + (i % 2 ? 1 : -1) * (280 + (i % 60));
    const place = { x, y: scene.battleEntitySpawnY, waveId: 0, numericLoop: null };
    const monster = spawnMonster(scene, { row: kinds[i % kinds.length]!, ...place });
    Object.assign(monster.getComponent(HealthComponent)!, { current: ENDLESS_HP, max: ENDLESS_HP });
    return monster;
  });
}

function frame(): void {
  engine.open(FRAME_SEC);
  engine.run();
}

/** A few frames for each picture: drawing on the processor is slow, and only the script's time counts. */
async function round(): Promise<void> {
  await new Promise(requestAnimationFrame);
  for (let i = 0; i < FRAMES_PER_ROUND; i++) {
    await time.pass(FRAME_SEC * 1000, async () => {});
    frame();
  }
}

async function runFrames(count: number): Promise<void> {
  for (let done = 0; done < count; done += FRAMES_PER_ROUND) await round();
}

const opened = open();

const operations = {
  /** Everybody fights. */
  async startFight(units: number): Promise<void> {
    await opened;
    await enterCrowd(units);
  },

  /** Everybody runs, and nobody hits or appears. */
  async startQuiet(units: number): Promise<void> {
    await opened;
    for (const monster of await enterCrowd(units)) {
      monster.getComponent(MovementComponent)!.speed = CRAWL_SPEED;
      monster.getComponent(SkillBookComponent)!.setSkills([]);
    }
  },

  runFrames,

  /** Without a single wait, so that all that is allocated meanwhile is the frames' own. */
  runFramesAtOnce(count: number): void {
    for (let i = 0; i < count; i++) frame();
  },
};

globalThis.battleBench = operations;
