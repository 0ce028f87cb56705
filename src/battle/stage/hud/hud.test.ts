/*
 * Runs the boss bar and the wave strip against the real HUD prefab in a battle world. The tests
 * change units or the stage machine's fields, let battle time pass, and then read the nodes that
 * the player would see. The setup has to rebuild the scene path first, because the strip is looked
 * up by path and not handed over.
 */
import { expect, test } from "vitest";
import {
  HealthComponent,
  MonsterIdComponent,
  MonsterType,
  NameComponent,
  type StageMachine,
  TargetComponent,
} from "#battle/world";
import { GameNode, Label, ProgressBar, Sprite, scenes } from "#engine";
import { ResUtil } from "#framework";
import { startBattleWorld } from "#test/battleWorld";
import { BossHpBarSystem } from "./BossHpBarSystem";
import "./HudTopAnchor";
import { WaveBarSystem } from "./WaveBarSystem";

/**
 * The nodes Game and map stand in for the battle scene: without them the path lookup of the wave
 * strip finds nothing and the strip stays untouched.
 */
async function start() {
  const battle = await startBattleWorld([new BossHpBarSystem(), new WaveBarSystem()], { withAssets: true });
  await ResUtil.loadBundle("common");
  const hud = (await ResUtil.loadBundleRes("battle", "prefab/battleInfoNode", "prefab")).create();
  const [game, map] = [new GameNode("Game"), new GameNode("map")];
  scenes.root!.add(game);
  game.add(map);
  map.add(hud);
  battle.bossHpbarNode = hud.child("bossBarNode");
  battle.bossHpbar = hud.findByPath("bossBarNode/bar");
  return { battle, hud };
}

test("the boss bar follows the boss that fights the hero", async () => {
  const { battle } = await start();
  const hero = battle.addHero();
  const [elite, first, second] = [MonsterType.Elite, MonsterType.Boss, MonsterType.Boss].map((type, at) => {
    const unit = battle.addUnit();
    unit.getComponent(MonsterIdComponent)!.monsterType = type;
    unit.addComponent(new NameComponent()).displayName = ` 怪${at} `;
    return { aim: unit.getComponent(TargetComponent)!, health: unit.getComponent(HealthComponent)! };
  });
  // Gives false for a hidden bar, otherwise its text and its fill.
  const shown = async () => {
    await battle.step();
    const root = battle.bossHpbarNode!;
    return root.active && [root.findComponent(Label)!.text, root.findComponent(ProgressBar)!.progress];
  };
  elite.aim.targetEntityId = hero.id;
  expect(await shown()).toBe(false);
  first.aim.targetEntityId = hero.id;
  // A fill of 0.25 follows from 250 of the unit's 1000 health points.
  first.health.current = 250;
  expect(await shown()).toEqual(["怪1", 0.25]);
  // A boss that loses its target keeps the bar until another boss aims at the hero.
  first.aim.targetEntityId = 0;
  expect(await shown()).toEqual(["怪1", 0.25]);
  second.aim.targetEntityId = hero.id;
  expect(await shown()).toEqual(["怪2", 1]);
  second.health.current = 0;
  expect(await shown()).toBe(false);
});

test("the wave strip glides from wave to wave, scrolls when long, and is laid out anew for each stage", async () => {
  const { battle, hud } = await start();
  const content = hud.findByPath("wavesNode/view/content")!;
  // The template stays in the content as an inactive node, so it must be filtered out.
  const items = () => content.children.filter(({ name, active }) => name === "item" && active);
  // The spread copies the machine but keeps the same waveConfigs array, so a change of status
  // alone moves the strip without a new layout. The enlarged item is found by its exact final
  // scale, hence the 1.6 seconds where a glide of 1.5 has to end first.
  const show = async (change: Partial<StageMachine>, sec = 0.1) => {
    battle.waveSpawnSystemRef = { ...battle.waveSpawnSystemRef!, ...change };
    await battle.run(sec);
    const current = items().findIndex(({ scaleX }) => scaleX === 1.15);
    const cleared = items().filter((item) => item.child("cleared")!.active).length;
    return { current, cleared, contentX: content.x, arrowX: hud.findByPath("wavesNode/arrow")!.x };
  };
  const stageOf = (totalWaves: number, icon: string, currentWaveIndex = -1): Partial<StageMachine> => {
    const waveConfigs = Array.from({ length: totalWaves }, (_, id) => ({
      id,
      icon,
      monster_id: [],
      count: [],
      route: [],
    }));
    return { status: "idle", totalWaves, waveConfigs, currentWaveIndex };
  };

  // Idle at index 1 means that wave 2 is next. Its item lies at 2 * 130 - 260 = 0, and the content
  // has not scrolled yet.
  expect(await show(stageOf(7, "minion", 1))).toEqual({ current: 2, cleared: 2, contentX: 0, arrowX: 0 });
  await show({ status: "fighting", currentWaveIndex: 2 });
  // Item 3 lies at 130 and the content scrolls by -130 to centre it, so the arrow stays at 0.
  expect(await show({ status: "idle" }, 1.6)).toEqual({ current: 3, cleared: 3, contentX: -130, arrowX: 0 });
  await show({ status: "fighting", currentWaveIndex: 5 });
  // The content stops at -260, where the last five items fill the window; item 6 at 520 therefore
  // puts the arrow at 260.
  expect(await show({ status: "idle" }, 1.6)).toEqual({ current: 6, cleared: 6, contentX: -260, arrowX: 260 });

  expect(await show(stageOf(7, "boss"))).toEqual({ current: 0, cleared: 0, contentX: 0, arrowX: -260 });
  expect(items()[0].findComponent(Sprite)!.frame!.name).toBe("boss");
  await show(stageOf(3, "elite"));
  // Up to five waves share the full width: 520 over two gaps gives steps of 260.
  expect(items().map(({ x }) => x)).toEqual([-260, 0, 260]);
});
