/*
 * Plays a whole stage and records, for the hero's blows, whether animation, number, spark and
 * sound coincide. A blow is examined once its frame is drawn, and its record is completed when the
 * engine next opens a frame.
 */
import { expect, test, vi } from "vitest";
import { CombatEvent, NodeComponent } from "#battle/world";
import { engine, Skeleton } from "#engine";
import { assetHost } from "#engine/assets/AssetHost";
import { startBattles } from "#test/battles";

test("in a whole stage, number, spark and sound come in the frame of each blow, and nothing is decoded", async () => {
  const battles = await startBattles({ seed: 3 });
  const { control, game } = battles.online;
  control.set({ values: { lv: 20 } });
  await battles.enterStage();
  const { scene, hero } = battles;
  // The spies start after the stage is entered, so only decoding during the fight counts.
  const decoded = [vi.spyOn(assetHost(), "picture"), vi.spyOn(assetHost(), "sound")];
  const skeleton = hero.getComponent(NodeComponent)!.node!.findComponent(Skeleton)!;

  const blows: boolean[][] = [];
  const checkFrame = () => {
    const { time, animation } = skeleton.track!;
    const sounds = game.sounds.length;
    const blow = [
      Math.abs(time - animation.events[0]!.time) < 0.03,
      scene.txtLayerNode!.children.some((node) => node.shown && node.scaleX === 0.5),
      scene.effectLayerNode!.children.some((node) => node.findByName("spark")?.shown),
    ];
    // Sounds start in the continuations of the frame.
    engine.opened.once(() =>
      blows.push([...blow, game.sounds.slice(sounds).some(({ name }) => name === "skill_1001")]),
    );
  };
  scene.events.on(CombatEvent.DamageApplied, ({ sourceId }) => sourceId === hero.id && engine.drawn.once(checkFrame));
  await battles.online.until(() => scene.waveSpawnSystemRef!.status === "all_cleared", 300);

  // Without enough blows the next check would pass on an empty list.
  expect(blows.length).toBeGreaterThan(10);
  expect(blows.filter((blow) => blow.includes(false))).toEqual([]);
  expect(decoded.flatMap((spy) => spy.mock.calls)).toEqual([]);
});
