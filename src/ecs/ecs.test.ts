/*
 * Exercises entity records, system passes, event delivery, scene teardown and record pools through
 * the public index. Apart from the pool test, each begins with `start`, which puts a scene into a
 * fresh core and replaces the error log with a silent spy, so that logged failures can be counted.
 * Frames advance only through explicit `core.update` calls.
 */
import { afterEach, expect, test, vi } from "vitest";
import { type Class, defineEvent, EcsCore, EcsScene, EcsSystem, type Entity, ecsLog, ecsTime, pools } from ".";

class Position {
  x = 0;
}
class Speed {}
class Teleport extends Position {}

const Ping = defineEvent<{ depth: number }>("ping");

/** A system of its own class, since a scene takes one of each. */
function systemOf(needs: Class<object>[], process: (entities: readonly Entity[]) => void): EcsSystem {
  // The class expression is evaluated on each call, so no two results share a constructor.
  // `process` becomes an own property that hides the empty method of the prototype.
  return Object.assign(new (class extends EcsSystem {})(needs), { process });
}

function start(scene = new EcsScene()) {
  const core = new EcsCore();
  core.setScene(scene);
  const errors = vi.spyOn(ecsLog, "error").mockImplementation(() => {});
  const spawn = (name: string, ...types: (new () => object)[]) => {
    const entity = scene.createEntity(name);
    for (const type of types) entity.addComponent(new type());
    return entity;
  };
  return { core, scene, errors, spawn };
}

// `ecsLog` is shared, so a spy left in place would carry its call count into the next test.
afterEach(() => void vi.restoreAllMocks());

test("an entity has one record of each exact class, and none once it is destroyed", () => {
  const { scene, spawn } = start();
  const entity = spawn("a", Position, Speed);
  // Teleport inherits Position's slot property, so this is null only because a slot is checked
  // against its own class.
  expect(entity.getComponent(Teleport)).toBeNull();
  expect(entity.getOrCreateComponent(Teleport)).not.toBe(entity.getComponent(Position));
  expect(() => entity.addComponent(new Speed())).toThrow("already has a Speed");

  entity.destroy();
  entity.destroy();
  entity.addComponent(new Speed());
  expect([entity.getComponent(Position), entity.components, scene.findEntityById(entity.id)]).toEqual([null, [], null]);
  expect(spawn("b").id).toBeGreaterThan(entity.id);
});

test("a system gets the matching entities in order of creation, as they stand at its turn", () => {
  const { core, scene, spawn } = start();
  const [a, b] = [spawn("a", Position), spawn("b", Position, Speed), spawn("c", Position, Speed)];
  const seen: string[] = [];
  const names = (entities: readonly Entity[]) => seen.push(entities.map(({ name }) => name).join(""));
  // `push` returns the new length, at least 1, so the right side of `&&` runs too. It gives a its
  // Speed before the next system's turn, hence the a in "abc".
  scene.addSystem(systemOf([], (none) => names(none) && a.getOrCreateComponent(Speed)));
  scene.addSystem(
    systemOf([Position, Speed], (movers) => {
      // Neither change touches the running list: the first pass still names b and not yet d. The
      // next update searches again and gets "acd".
      if (!b.isDestroyed) spawn("d", Position, Speed);
      b.destroy();
      names(movers);
    }),
  );

  core.update(0.5);
  core.update(0.25);
  expect(seen).toEqual(["", "abc", "", "acd"]);
  expect(ecsTime).toEqual({ frames: 2, delta: 0.25, total: 0.75 });
});

test("events nest, keep their order, and survive failing and changing listeners", () => {
  const { scene, errors } = start();
  const heard: string[] = [];
  const removed = () => heard.push("removed");
  scene.events.on(Ping, ({ depth }) => {
    heard.push(`first ${depth}`);
    if (depth > 0) return;
    scene.events.off(Ping, removed);
    scene.events.on(Ping, (inner) => heard.push(`added ${inner.depth}`));
    scene.events.emitSync(Ping, { depth: 1 });
    throw new Error("broken listener");
  });
  scene.events.on(Ping, removed);
  scene.events.on(Ping, ({ depth }) => heard.push(`last ${depth}`));

  scene.events.emitSync(Ping, { depth: 0 });
  // `removed` is taken off before its turn. The listener added at depth 0 is heard by the nested
  // emission, which starts later, but not by the outer one. "last 0" still follows the throw.
  expect(heard).toEqual(["first 0", "first 1", "last 1", "added 1", "last 0"]);
  expect(errors).toHaveBeenCalledOnce();
});

test("a failing system does not stop the frame, but the scene's end does", () => {
  const { core, scene, errors } = start();
  const late = vi.fn();
  scene.addSystem(systemOf([], () => JSON.parse("{")));
  scene.addSystem(systemOf([], () => scene.end()));
  scene.addSystem(systemOf([], late));
  core.update(1);
  core.update(1);
  // One error from two updates: the scene ended in the first, so the failing system did not run
  // again.
  expect([errors.mock.calls.length, late.mock.calls.length, ecsTime.frames]).toEqual([1, 0, 1]);
});

test("a scene unloads with everything in place and is taken down even when that fails", () => {
  const counts: number[] = [];
  const { core, scene, spawn } = start();
  scene.unload = () => {
    // `push` returns 1 on the first call only, so a second unload succeeds. It is expected to
    // count 0 entities where the first counted 1.
    if (counts.push(scene.entities.length) === 1) throw new Error("broken unload");
  };
  const system = scene.addSystem(Object.assign(systemOf([], vi.fn()), { onDestroy: vi.fn() }));
  scene.events.on(Ping, () => {});
  spawn("a", Position);

  expect(() => scene.end()).toThrow("broken unload");
  core.setScene(new EcsScene());
  expect([counts, scene.events.listenerCount, scene.systems]).toEqual([[1, 0], 0, []]);
  expect(system.onDestroy).toHaveBeenCalledOnce();
});

test("a pool resets what it keeps and drops what exceeds its size", () => {
  const reset = (position: Position) => Object.assign(position, { x: 0 });
  pools.register("Position", () => new Position(), reset, 1);
  const [kept, dropped] = [Object.assign(new Position(), { x: 1 }), Object.assign(new Position(), { x: 2 })];
  pools.release("Position", kept);
  pools.release("Position", dropped);
  // With a maximum of 1, the second release finds the pool full and returns before the reset, so x
  // stays 2.
  expect([kept.x, dropped.x]).toEqual([0, 2]);
  expect(pools.acquire("Position")).toBe(kept);
  expect(pools.acquire("Position")).not.toBe(dropped);
  expect(pools.acquire("Unknown")).toBeNull();
});
