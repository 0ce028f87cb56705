import { expect, test } from "vitest";
import { HealthComponent, NodeComponent, TransformComponent } from "#battle/world";
import type { Entity } from "#ecs";
import { clock, engine, isValid, random, timers } from "#engine";
import * as pb from "#protocol";
import { gameClock, type SyncBridge, type SyncSend, toGameTick, toPlayerJoin, toPlayerLeave, toPong } from "#sync";
import { NetSyncComponent } from "#sync/NetSyncComponent";
import { startBattles } from "#test/battles";

const TICK_MS = 50;
const FRAME = 1 / 60;
const GUEST_SPEED = 120;

interface Codec<T> {
  encode(record: T): Uint8Array;
  decode(bytes: Uint8Array): T;
}

/** Sends a record as bytes: 100 ms late, give or take 15, and one in ten not at all unless it is `reliable`. */
function carry<T>(codec: Codec<T>, record: NoInfer<T>, arrive: (record: T) => void, reliable = false): void {
  if (!reliable && random.next() < 0.1) return;
  const bytes = codec.encode(record);
  timers.after(85 + 30 * random.next(), () => arrive(codec.decode(bytes)));
}

/** Holds the local player at `homeX`, and walks a guest to the right along y = 0. It leaves out what is 0. */
class ScriptedServer {
  homeX = 0;

  private readonly startMs = clock.now();
  private tick = 0;
  private ackInputTick = 0;

  constructor(private readonly bridge: () => SyncBridge) {
    timers.every(TICK_MS, () => this.broadcast());
  }

  readonly receive: SyncSend = (id, payload) => {
    const client_time_ms = pb.numberToLong(payload.clientTimeMs);
    if (id === "C2S_Ping") carry(pb.c2s_ping, { client_time_ms }, (ping) => this.answer(ping));
    else
      carry(
        pb.c2s_player_input,
        { tick: payload.tick, op_type: payload.opType, client_time_ms },
        this.acknowledge,
        true,
      );
  };

  join(client_id: string): void {
    const record = { client_id, hero_id: 1001, player_name: client_id };
    carry(pb.s2c_player_join, record, (join) => this.bridge().onPlayerJoin(toPlayerJoin(join)), true);
  }

  leave(client_id: string): void {
    carry(pb.s2c_player_leave, { client_id }, (leave) => this.bridge().onPlayerLeave(toPlayerLeave(leave)), true);
  }

  private readonly acknowledge = ({ tick = 0 }: pb.c2s_player_input): void => {
    this.ackInputTick = Math.max(this.ackInputTick, tick);
  };

  private answer({ client_time_ms }: pb.c2s_ping): void {
    const record = {
      client_time_ms,
      server_time_ms: pb.numberToLong(clock.now() - this.startMs),
      server_tick: this.tick,
    };
    carry(pb.s2c_pong, record, (pong) => this.bridge().onPong(toPong(pong)));
  }

  private broadcast(): void {
    const guestX = (GUEST_SPEED * ++this.tick * TICK_MS) / 1000;
    const players = [
      { client_id: "local", pos_x: this.homeX || undefined, hp: 70_000, hp_max: 80_000 },
      { client_id: "guest", pos_x: guestX, vel_x: GUEST_SPEED, hp: 50_000, hp_max: 90_000 },
      { client_id: "stranger", hp: 1 },
    ];
    const record = { server_tick: this.tick, ack_input_tick: this.ackInputTick, players };
    carry(pb.s2c_game_tick, record, (tick) => this.bridge().onGameTick(toGameTick(tick)));
  }
}

const positionOf = (entity: Entity) => entity.getComponent(TransformComponent)!.position;

test("a battle can be shared over a slow and lossy wire", async () => {
  const battles = await startBattles({ seed: 3 });
  const { online } = battles;
  await battles.enterStage();
  const { scene, hero } = battles;
  expect([scene.getSyncBridge(), hero.getComponent(NetSyncComponent)]).toEqual([null, null]);
  const stepsOf = async (x: () => number, frames: number) => {
    const steps: number[] = [];
    for (let frame = 0; frame < frames; frame++) {
      const before = x();
      await online.run(FRAME);
      steps.push(x() - before);
    }
    return steps;
  };

  // 1. The clock finds the server's time.
  const bridge = () => scene.getSyncBridge()!;
  const server = new ScriptedServer(bridge);
  scene.initNetSync("local", server.receive);
  engine.opened.on(() => gameClock.advance(engine.dt * 1000), hero);
  for (let ping = 0; ping < 8; ping++) {
    bridge().sendPing();
    await online.run(0.25);
  }
  expect(Math.abs(gameClock.oneWayLatency - 100)).toBeLessThan(20);
  expect(hero.getComponent(HealthComponent)).toMatchObject({ max: 80_000 });

  // 2. A guest joins and walks on without a jump or a step back.
  server.join("guest");
  await online.run(1);
  const guest = scene.players.getNetworkPlayer("guest")!;
  const steps = (await stepsOf(() => positionOf(guest).x, 180)).map((step) => step / (GUEST_SPEED * FRAME));
  expect(Math.min(...steps)).toBeGreaterThan(0);
  expect(Math.max(...steps)).toBeLessThan(3);
  expect(steps.reduce((sum, step) => sum + step) / steps.length).toBeCloseTo(1, 1);
  expect(positionOf(guest).y).toBe(0);

  // 3. Inputs are acknowledged; a small error is corrected gradually, a large one at once.
  const { inputBuffer } = hero.getComponent(NetSyncComponent)!;
  bridge().sendInput({ type: "stop" });
  expect(inputBuffer.pendingCount).toBe(1);
  const heroX = () => positionOf(hero).x;
  server.homeX = 400;
  expect(Math.max(...(await stepsOf(heroX, 300)))).toBeLessThan(100);
  expect(heroX()).toBeGreaterThan(350);
  server.homeX = -200;
  expect(Math.min(...(await stepsOf(heroX, 30)))).toBeLessThan(-500);
  expect([heroX() < -100, Number.isFinite(positionOf(hero).y)]).toEqual([true, true]);
  expect(inputBuffer.pendingCount).toBe(0);

  // 4. The guest leaves.
  const { node } = guest.getComponent(NodeComponent)!;
  server.leave("guest");
  await online.run();
  expect([guest.isDestroyed, isValid(node) && node!.shown]).toEqual([true, false]);
  scene.setNetworkMode(false);
  expect([scene.getSyncBridge(), gameClock.localTick]).toEqual([null, 0]);
});
