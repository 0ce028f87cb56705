/*
 * Feeds decoded server records to a `SyncBridge` and checks what becomes of the players'
 * components and of the messages sent. Joining sets a position at once, but a game tick only
 * stores a state or snapshot, which shows in the position after `battle.step` or `battle.run`. The
 * tests share one `gameClock`, so each starts its world through a helper that resets it.
 */
import { expect, test, vi } from "vitest";
import { HealthComponent, MovementComponent, TransformComponent } from "#battle/world";
import type { Entity } from "#ecs";
import { startBattleWorld } from "#test/battleWorld";
import { gameClock, SyncBridge, toGameTick, toPlayerJoin } from ".";
import { NetSyncComponent } from "./NetSyncComponent";
import { NetworkSyncSystem } from "./NetworkSyncSystem";

/** Nothing but the correction system moves these players. */
async function startSharedWorld() {
  const battle = await startBattleWorld([new NetworkSyncSystem()]);
  gameClock.initOffline();
  const players = new Map<string, Entity>();
  const send = vi.fn();
  const bridge = new SyncBridge(
    {
      getNetworkPlayer: (id) => players.get(id) ?? null,
      // `Map.set` returns the map, so the new hero can be read back in the same expression.
      createNetworkPlayer: (id) => players.set(id, battle.addHero()).get(id)!,
      removeNetworkPlayer: (id) => players.delete(id),
    },
    "me",
    send,
  );
  const join = (client_id: string, pos_x?: number) => {
    bridge.onPlayerJoin(toPlayerJoin({ client_id, pos_x }));
    return players.get(client_id)!;
  };
  return { battle, players, bridge, send, join };
}

const xOf = (player: Entity) => player.getComponent(TransformComponent)!.position.x;

// The last state puts the player at 0. 600 is beyond the threshold of 500 and jumps; 500 is not,
// so one spring step leaves 500 * 0.96812 = 484.06. At 0.5 the squared error, 0.25, is tolerated.
test.each([
  [600, 0],
  [500, 484.06],
  [10, 9.68],
  [0.5, 0.5],
])("a player who is %d from the server's place gets one step, to %d, for the latest state", async (x, corrected) => {
  const { battle, bridge, join } = await startSharedWorld();
  const me = join("me", x);
  // The second state overwrites 9000 before any step runs, and its missing `pos_x` is read as 0.
  for (const pos_x of [9000, undefined]) bridge.onGameTick(toGameTick({ players: [{ client_id: "me", pos_x }] }));
  await battle.step(1 / 60);
  expect(xOf(me)).toBeCloseTo(corrected);
  await battle.run(0.5);
  expect(xOf(me)).toBeCloseTo(corrected);
});

test("a remote player waits for a snapshot, then walks and stands; one who is not shared keeps the health", async () => {
  const { battle, players, bridge, join } = await startSharedWorld();
  const guest = join("guest", 40);
  // Put into the map without joining, so this hero has no `NetSyncComponent` and the bridge skips
  // its state.
  const bystander = players.set("bystander", battle.addHero({ hp: 500 })).get("bystander")!;
  await battle.run(0.2);
  expect([join("guest", 50), xOf(guest)]).toEqual([guest, 50]);

  const states = ["guest", "bystander"].map((client_id) => ({ client_id, pos_x: 100, vel_x: 100, hp: 7, hp_max: 9 }));
  bridge.onGameTick(toGameTick({ players: states }));
  const movement = guest.getComponent(MovementComponent)!;
  // Playback trails by 100 ms, so this is about 50 ms past the only snapshot and still
  // extrapolating. The next run passes the 80 ms limit: 100 + 100 * 0.08 = 108, and no further
  // step.
  await battle.run(0.15);
  expect(movement.isMoving).toBe(true);
  await battle.run(0.15);
  expect([movement.isMoving, xOf(guest)]).toEqual([false, 108]);
  expect([guest, bystander].map((player) => player.getComponent(HealthComponent)!.current)).toEqual([7, 500]);
});

test("inputs go out only once the player has joined, and only a direction carries numbers", async () => {
  const { bridge, send, join } = await startSharedWorld();
  // No entity exists yet, so this input is neither recorded nor sent.
  bridge.sendInput({ type: "attack" });
  const me = join("me");
  gameClock.localTick = 4;
  bridge.sendInput({ type: "move_dir", x: 0.6, y: -0.8 });
  bridge.sendInput({ type: "active_skill", skillId: 100201 });
  const stamp = { tick: 4, clientTimeMs: expect.any(Number) };
  expect(send.mock.calls).toEqual([
    ["C2S_PlayerInput", { ...stamp, opType: "move_dir", dirX: 0.6, dirY: -0.8 }],
    ["C2S_PlayerInput", { ...stamp, opType: "active_skill" }],
  ]);
  expect(me.getComponent(NetSyncComponent)!.inputBuffer.pendingCount).toBe(2);
});
