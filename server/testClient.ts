import { WebSocket } from "ws";
import { type Long, PB_MESSAGE, PROTO_ENTRIES } from "#protocol";
import type { ReplyName, ReplyOf, RequestName, RequestOf } from "./messages";

export interface Received<Name extends ReplyName = ReplyName> {
  readonly name: Name;
  readonly record: ReplyOf<Name>;
  readonly error: number;
}

/** The requests that follow the player's data, in the client's order. */
export const BURST = [
  "item_info",
  "equip_info",
  "resource_info",
  "gem_info",
  "talent_info",
  "talent_skill_info",
  "func_open_info",
  "relics_info",
  "dungeon_info",
  "sys_ad_times_info",
  "main_stage_info",
  "ad_box_info",
  "welfare_info",
  "privilege_info",
  "equip_appearance_info",
  "wing_info",
  "rune_info",
] as const satisfies readonly RequestName[];

/** The other end of the wire, for tests: a real socket and the real codec, and no rule of the client's. */
export class TestClient {
  /** Everything that came and was not taken yet. */
  readonly received: Received[] = [];
  readonly closed: Promise<void>;
  role?: Long;
  token = "";
  private readonly wakers: (() => void)[] = [];

  private constructor(readonly socket: WebSocket) {
    socket.on("message", (data: Buffer) => {
      const { cmd, data: body = new Uint8Array(), error_code = 0 } = PB_MESSAGE.decode(data);
      const entry = PROTO_ENTRIES.find(({ id }) => id === cmd)!;
      this.received.push({ name: entry.name as ReplyName, record: entry.decode!(body), error: error_code });
      this.wake();
    });
    this.closed = new Promise((resolve) => {
      socket.on("close", () => {
        resolve();
        this.wake();
      });
    });
  }

  static async connect(port: number, headers: Record<string, string> = {}): Promise<TestClient> {
    const socket = new WebSocket(`ws://127.0.0.1:${port}/ws`, { headers });
    const client = new TestClient(socket);
    await new Promise((resolve, reject) => {
      socket.once("open", resolve);
      socket.once("error", reject);
    });
    return client;
  }

  /** Into the game, up to the last reply and push of the log-in. */
  static async play(port: number, account: string): Promise<TestClient> {
    const client = await TestClient.connect(port);
    await client.ask("user_login", { channel_id: 1, app_id: "dev", dev: { account } });
    const { list = [] } = (await client.ask("player_list", {})).record;
    const player = list[0] ?? (await client.ask("create_player", { name: "22", base_hero_id: 1001 })).record.player;
    client.role = player!.id;
    client.token = (await client.ask("start_game", { player_id: client.role })).record.reconnect_token!;
    await client.ask("player_info", {});
    for (const name of BURST) client.send(name, {});
    await client.take("red_point_info");
    await client.settle();
    return client;
  }

  send<Name extends RequestName>(name: Name, request: RequestOf<Name>): void {
    const { id, encode } = PROTO_ENTRIES.find((entry) => entry.name === name)!;
    this.socket.send(PB_MESSAGE.encode({ cmd: id, data: encode!(request), error_code: 0 }));
  }

  /** Sends a request and takes everything up to its reply. */
  ask<Name extends RequestName & ReplyName>(name: Name, request: RequestOf<Name>): Promise<Received<Name>> {
    this.send(name, request);
    return this.take(name);
  }

  /** The next message of this name; what came before it is gone. */
  async take<Name extends ReplyName>(name: Name): Promise<Received<Name>> {
    for (;;) {
      const index = this.received.findIndex((message) => message.name === name);
      if (index >= 0) return this.received.splice(0, index + 1).at(-1) as Received<Name>;
      if (this.socket.readyState === WebSocket.CLOSED) throw new Error(`closed before ${name}`);
      await new Promise<void>((resolve) => this.wakers.push(resolve));
    }
  }

  /** Takes all that a request brings, its reply and what follows it included. */
  async allOf<Name extends RequestName>(name: Name, request: RequestOf<Name>): Promise<Received[]> {
    await this.settle();
    this.send(name, request);
    return this.settle();
  }

  /** Takes all that has come when a heartbeat has been there and back. */
  async settle(): Promise<Received[]> {
    this.send("heartbeat", {});
    while (!this.received.some(({ name }) => name === "heartbeat")) {
      await new Promise<void>((resolve) => this.wakers.push(resolve));
    }
    return this.received.splice(0).filter(({ name }) => name !== "heartbeat");
  }

  private wake(): void {
    for (const waker of this.wakers.splice(0)) waker();
  }
}
