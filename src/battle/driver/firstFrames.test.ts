/*
 * Plays one stage in auto battle and inspects five scene layers after every drawn frame. A node
 * that has just appeared is checked for its pose at once and for its place one frame later, when a
 * jump reveals that it was first drawn somewhere else. Faults are collected during the fight and
 * compared at the end, so one run lists them all.
 */
import { expect, onTestFinished, test } from "vitest";
import { GamePrefService } from "#data";
import { ClipPlayer, engine, type GameNode, type Point, Skeleton } from "#engine";
import { Context } from "#framework";
import { startBattles } from "#test/battles";
import { ECSManager } from "./ECSManager";

const LIGHTNING = 100201;
const CLONE = 100501;
/** More than a node moves or is pushed aside from one frame to the next. */
const JUMP = 150;

/** What is wrong with the pose of a node that is drawn for the first time. */
function poseFault(node: GameNode): string | null {
  const clip = node.child("effect")?.getComponent(ClipPlayer);
  // An idle clip, or one whose time has passed 0, still shows something other than its start.
  // Nodes without such a clip are judged by their skeleton, and those without either pass.
  if (clip && (clip._idle || clip["time"] > 0)) return "is not at the start of its clip";
  return node.findComponent(Skeleton)?.animation === "" ? "plays no animation" : null;
}

test.each([
  ["in a plain fight", false],
  ["when every other frame is paused, as by a reconnect", true],
])("a pooled node is first drawn at its place and at the start of its clip, %s", async (_when, pauses) => {
  const battles = await startBattles();
  battles.online.control.set({ values: { stage: 12, lv: 150, skills: [LIGHTNING, CLONE] } });
  Context.requireService(GamePrefService).setAutoBattleOn(true);
  await battles.enterStage();

  const { playerLayerNode, enenyLayerNode, effectLayerNode, floorLayerNode, txtLayerNode } = battles.scene;
  const layers = [playerLayerNode!, enenyLayerNode!, effectLayerNode!, floorLayerNode!, txtLayerNode!];
  const shownNodes = () => layers.flatMap(({ children }) => children.filter(({ shown }) => shown));
  const faults: string[] = [];
  const layersUsed = new Set<GameNode | null>();
  const firstPlaces = new Map<GameNode, Point>();
  let before = new Set(shownNodes());
  const inspectFrame = () => {
    const now = new Set(shownNodes());
    for (const node of now) {
      const first = firstPlaces.get(node);
      // Appearing at x 0 and standing at x 200 in the next frame is a fault, while x 100 is
      // ordinary movement. Nodes shown before the first inspection have no first place and are not
      // judged.
      const hasJumped = before.has(node) && first && Math.hypot(node.x - first.x, node.y - first.y) > JUMP;
      const fault = before.has(node) ? hasJumped && "was drawn elsewhere first" : poseFault(node);
      if (fault) faults.push(`frame ${engine.frame}: ${node.parent?.name}/${node.name} ${fault}`);
      // A first place is kept for one frame only, so later movement across the map is not taken
      // for a jump.
      firstPlaces.delete(node);
      if (before.has(node)) continue;
      firstPlaces.set(node, { x: node.x, y: node.y });
      layersUsed.add(node.parent);
    }
    before = now;
  };
  const pause = () => ECSManager.instance?.pauseBattle(pauses && engine.frame % 2 === 0);
  engine.opened.on(pause);
  engine.drawn.on(inspectFrame);
  onTestFinished(() => {
    engine.opened.off(pause);
    engine.drawn.off(inspectFrame);
  });

  await battles.fight();
  expect(faults).toEqual([]);
  // Without this the test could pass with nothing to inspect: each layer must have shown at least
  // one new node.
  expect(layersUsed.size).toBe(layers.length);
});
