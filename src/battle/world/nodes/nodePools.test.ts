/*
 * Runs both node pools against the headless engine with real bundle assets, in a new game with one
 * battle layer per test. The unit tests dirty a node, release it and compare it with a snapshot of
 * its first state, then check the limit on idle nodes and failed loads. The effect tests count
 * loads through a spy on ResUtil and check the limit per path. Expected node indexes rely on the
 * pools handing out the node released last.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { assets, ClipPlayer, GameNode, isValid, Layer, Material, Opacity, Skeleton, Sprite, scenes } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { ResUtil } from "#framework";
import { EffectNodePool } from "./EffectNodePool";
import { UnitNodePool } from "./UnitNodePool";

const SPARK = "prefab/effects/hit/prefab";
let game: HeadlessGame;
let layer: GameNode;

beforeEach(async () => {
  game = await startHeadless();
  layer = new GameNode("layer");
  // Set so that a test can see the layer reach the inner nodes of an acquired unit.
  layer.layer = Layer.Battle;
  scenes.root!.add(layer);
});
// The load spy sits on the shared ResUtil object and would otherwise carry its call count into the
// next test.
afterEach(() => vi.restoreAllMocks());

/**
 * Just the next call rejects; later calls go through to the real loader, so a retry can succeed.
 */
const failNextLoad = () => vi.spyOn(ResUtil, "loadBundleRes").mockRejectedValueOnce(new Error("offline"));

describe("UnitNodePool", () => {
  test("a reused node shows nothing of its former life", async () => {
    const pool = new UnitNodePool();
    await pool.preload();
    const battle = assets.bundle("battle")!;
    const node = (await pool.acquire(layer, "first"))!;
    const skeleton = node.findComponent(Skeleton)!;
    const bar = node.findByPath("bg/bar")!.getComponent(Sprite)!;
    skeleton.data = await battle.load("spine/enemy/xiaoguai001/skeleton", "skeleton");
    // Reads through references taken once, which works because the pool must return this very
    // node. The arrays are cut to the slots in use, 6 matrix and 4 colour numbers each, and copied
    // so that later poses cannot alter the snapshot.
    const look = () => {
      const { count, matrices, colors } = skeleton.picture!;
      const { scaleX, scaleY } = skeleton.node;
      const { active, y } = bar.node.parent!;
      const pose = [...matrices.slice(0, count * 6), ...colors.slice(0, count * 4)];
      return [pose, node.x, node.scaleX, scaleX, scaleY, active, y, bar.node.active, bar.fillRange, bar.frame];
    };
    const fresh = look();

    skeleton.play("died", false);
    await game.run(1);
    skeleton.node.getComponent(ClipPlayer)!.play();
    await game.run(0.05);
    Object.assign(node, { x: 40, scaleX: -1 });
    // A time scale of 0 left behind would freeze the animations of the next user.
    Object.assign(skeleton, { onEvent: () => {}, onComplete: () => {}, material: Material.GREY, timeScale: 0 });
    Object.assign(bar, { fillRange: 0.2, frame: await battle.load("ui/pb_xuetiao_a1", "spriteFrame") });
    Object.assign(bar.node.parent!, { active: false, y: 150 });
    bar.node.active = false;
    node.addComponent(Opacity).opacity = 100;
    pool.release(node);

    expect(await pool.acquire(layer, "second")).toBe(node);
    // Gives leftover playback a chance to move the pose away from the snapshot.
    await game.run(0.03);
    expect(look()).toEqual(fresh);
    expect(skeleton).toMatchObject({ track: null, onEvent: null, onComplete: null, material: null, timeScale: 1 });
    expect([node.name, node.shown, node.getComponent(Opacity)!.opacity]).toEqual(["second", true, 255]);
  });

  test("keeps 50 idle nodes, each once, and skips those destroyed meanwhile", async () => {
    const pool = new UnitNodePool();
    const nodes = await Promise.all(Array.from({ length: 51 }, () => pool.acquire(layer, "unit")));
    // Node 0 goes back twice, here and again in the loop.
    pool.release(nodes[0]!);
    for (const node of nodes) pool.release(node);
    // 51 different nodes compete for 50 places; node 50 comes last and is destroyed.
    expect([pool.size, isValid(nodes[50])]).toEqual([50, false]);
    nodes[49]!.destroy();
    // Node 49 was next in turn but is dead, so the pool moves on to node 48.
    expect(await pool.acquire(layer, "unit")).toBe(nodes[48]);
    pool.clear();
    // Clearing destroys idle nodes; node 48 is in use and survives.
    expect(nodes.filter(isValid)).toEqual([nodes[48]]);
  });

  test("gives nothing for a failed load or a parent lost during the load, and tries again", async () => {
    const pool = new UnitNodePool();
    failNextLoad();
    expect(await pool.acquire(layer, "unit")).toBeNull();
    const doomed = new GameNode();
    const pending = pool.acquire(doomed, "unit");
    // Runs before the pending acquire can resume, so its parent is already gone when the node is
    // due.
    doomed.destroy();
    expect(await pending).toBeNull();
    expect((await pool.acquire(layer, "unit"))!.findByPath("bg/bar")!.layer).toBe(Layer.Battle);
  });
});

describe("EffectNodePool", () => {
  test("shares one load among callers and repeats a failed one", async () => {
    const pool = new EffectNodePool();
    const load = failNextLoad();
    // Neither call may start a load, or it would use up the rejection meant for the next line.
    expect(await Promise.all([pool.acquire("", layer), pool.acquire(SPARK, null)])).toEqual([null, null]);
    expect(await Promise.all([pool.preload(SPARK), pool.acquire(SPARK, layer)])).toEqual([false, null]);
    const [one, two] = await Promise.all([pool.acquire(SPARK, layer), pool.acquire(SPARK, layer)]);
    expect(layer.children).toEqual([one, two]);
    pool.clear();
    expect(pool.acquireLoaded(SPARK, layer)).not.toBeNull();
    // One failed load shared by two callers, then one good load shared by two. Clearing keeps the
    // loaded prefab, so acquireLoaded needs no third.
    expect(load).toHaveBeenCalledTimes(2);
  });

  test("keeps 30 idle nodes per path and destroys the rest", async () => {
    const pool = new EffectNodePool();
    const nodes = await Promise.all(Array.from({ length: 32 }, () => pool.acquire(SPARK, layer)));
    // Node 31 goes back without a path and must still leave the layer. The 31 others compete for
    // 30 places, so node 30 is destroyed and node 29 is the last one kept.
    pool.release("", nodes.pop()!);
    for (const node of nodes) pool.release(SPARK, node);
    expect([layer.children.length, nodes.filter(isValid).length]).toEqual([0, 30]);
    expect(await pool.acquire(SPARK, layer)).toBe(nodes[29]);
    expect(nodes[29]!.shown).toBe(true);
  });
});
