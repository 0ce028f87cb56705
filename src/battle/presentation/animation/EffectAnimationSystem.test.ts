/*
 * Drives the effect animation system through a test battle scene and checks which clips come to an
 * end and when an effect counts as finished. The helpers put a clip player on a node of the effect
 * layer and tie an entity to that node. Each test then steps the battle and reads the effect's own
 * flag.
 */
import { expect, test } from "vitest";
import { BattleSlowMotion, BattleTimeStop, EffectAnimationComponent, NodeComponent } from "#battle/world";
import { type Clip, ClipPlayer, GameNode } from "#engine";
import type { TestBattleScene } from "#test/battleWorld";
import { startScene } from "../testScene";
import { EffectAnimationSystem } from "./EffectAnimationSystem";

/** With clips of 0.1 s. */
function addPlayer(battle: TestBattleScene, names: string): ClipPlayer {
  const node = new GameNode();
  battle.effectLayerNode.add(node);
  const player = node.addComponent(ClipPlayer);
  player.clips = [...names].map((name): Clip => ({ name, duration: 0.1, loop: false, tracks: [] }));
  return player;
}

function addEffect(battle: TestBattleScene, player: ClipPlayer, values: Partial<EffectAnimationComponent>) {
  const entity = battle.createEntity("effect");
  entity.getOrCreateComponent(NodeComponent).node = player.node;
  return { entity, effect: Object.assign(entity.getOrCreateComponent(EffectAnimationComponent), values) };
}

// With "abc" in sequence_loop_last, a and b end while c repeats, so two ends are heard and the
// effect stays unfinished. A lone clip is not looped even in that mode.
test.each([
  ["abc", "sequence_once", "abc", true],
  ["abc", "sequence_loop_last", "ab", false],
  ["abc", "default", "a", true],
  ["a", "sequence_loop_last", "a", true],
] as const)(
  "clips %s in mode %s, on a node that looped and paused before",
  async (names, playMode, ended, finished) => {
    const battle = await startScene(new EffectAnimationSystem());
    const player = addPlayer(battle, names);
    for (const name of names) player.state(name)!.loop = true;
    player.pause();
    const { effect } = addEffect(battle, player, { playMode });
    // The first step starts the clips and clears the player's listeners, so the test may add its
    // own only afterwards.
    await battle.step();
    let heard = "";
    player.finished.on((_, name) => {
      heard += name;
    });
    await battle.run(1);
    expect([heard.length, effect.finished]).toEqual([ended.length, finished]);
  },
);

test("effects follow the slow motion, and stand still in a time stop that is not their owner's", async () => {
  const battle = await startScene(new EffectAnimationSystem());
  const [hero, imp] = [battle.addHero(), battle.addUnit()];
  const effects = [hero.id, imp.id, 0].map((id) => addEffect(battle, addPlayer(battle, "a"), { ownerEntityId: id }));
  const finishedAfter = async (sec: number) => {
    await battle.run(sec);
    return effects.map(({ effect }) => effect.finished);
  };
  BattleTimeStop.begin(hero);
  BattleSlowMotion.begin(0.25, 10);
  // At a scale of 0.25 a clip of 0.1 s needs 0.4 s: after 0.3 s the hero's is at 0.075 s, after
  // 0.6 s it is over. The others, even the one without an owner, wait at their start.
  expect(await finishedAfter(0.3)).toEqual([false, false, false]);
  expect(await finishedAfter(0.3)).toEqual([true, false, false]);
  BattleTimeStop.clear();
  BattleSlowMotion.clear();
  expect(await finishedAfter(0.15)).toEqual([true, true, true]);
});
