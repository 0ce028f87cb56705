/*
 * Joins the client's network services to a server started in the same process and plays the part
 * of the game around them. The constructor registers the services and wires the overlay; `logIn`
 * opens the session, and from there `onMessage` drives the dialogue: log-in, player list, a new
 * player if there is none, game start, then player info and a burst of requests. A reconnect
 * enters the same path at `play`. Tests move time with `pass`, which sets both clocks and then
 * lets `settle` wait for the wire to fall silent.
 */
import { formatWithOptions } from "node:util";
import { type MockInstance, vi } from "vitest";
import { type GameServer, startServer } from "../../server/main";
import { BURST } from "../../server/testClient";
import { Canvas, clock, Label, scenes } from "../engine";
import { type HeadlessGame, startHeadless } from "../engine/headless";
import { Context, EnvironmentService, EventTrigger, LoggerService, RuntimeEnvironment } from "../framework";
import {
  c2s_proto_id,
  type Long,
  numberToLong,
  type Requests,
  type s2c_create_player,
  type s2c_player_list,
  s2c_proto_id,
  type s2c_reconnect,
  type s2c_start_game,
  type s2c_user_login,
} from "../protocol";
import { ProtobufService } from "../protocol/ProtobufService";
import { ClientApiService, HeartbeatService, HttpService, NetUtil, ReConnectViewUI, setNetworkHost } from ".";
import { nodeNetwork } from "./headless";
import { WebSocketService } from "./WebSocketService";

export const ACCOUNT = "kindling-7391";
/**
 * Given to both the server and `ClientApiService`, so the two ends agree on it.
 */
export const SALT = "soak-salt-042";

/** Turns of the event loop without a word on the wire after which nothing is under way any more. */
const QUIET_TURNS = 8;

/**
 * The same table under a looser type, so that names put together at run time can index it.
 */
const ids: Record<string, number> = c2s_proto_id;

/**
 * The network layer against the real server over real sockets, with the overlay in a scene. Both sides live by one
 * clock, which only `pass` moves: a wait of ten seconds takes a few milliseconds.
 */
export class TestGame {
  readonly session = new WebSocketService();
  readonly heartbeat = new HeartbeatService();
  readonly api: ClientApiService;
  readonly overlay: ReConnectViewUI;
  /** Everything that was written to the console, as one would read it there. */
  readonly lines: string[] = [];
  /** Every token that the server gave. */
  readonly tokens: string[] = [];
  /**
   * Counts answers to a game start, refused ones too, since it grows before `play` looks at `ret`.
   */
  logins = 0;
  kicks = 0;
  /**
   * Socket events seen so far. `settle` compares it between turns to notice traffic.
   */
  private words = 0;
  /**
   * True while `relogin` is under way, which keeps `settle` from ending early.
   */
  private comingBack = false;
  private readonly consoles: MockInstance[] = [];

  private constructor(
    readonly headless: HeadlessGame,
    readonly server: GameServer,
  ) {
    for (const level of ["log", "debug", "info", "warn", "error"] as const) {
      // Node's usual depth of 2 would shorten nested records to [Object], and a test could not
      // search them.
      const write = (...parts: unknown[]) => this.lines.push(formatWithOptions({ depth: 8 }, ...parts));
      this.consoles.push(vi.spyOn(console, level).mockImplementation(write));
    }
    // Both clocks must agree before the first connection; afterwards `pass` keeps them together.
    this.server.control.clock({ at: clock.now() });
    setNetworkHost({
      ...nodeNetwork,
      openSocket: (url) => {
        const socket = nodeNetwork.openSocket(url) as ReturnType<typeof nodeNetwork.openSocket> & NodeJS.EventEmitter;
        // These listeners just count; the session handles the same events through its own.
        for (const event of ["open", "message", "close"]) socket.on(event, () => this.words++);
        return socket;
      },
    });
    this.api = new ClientApiService({ devUrl: `http://127.0.0.1:${server.port}/cli_api`, salt: SALT });
    for (const service of [
      new LoggerService(),
      new EnvironmentService({ environment: RuntimeEnvironment.Develop }),
      new ProtobufService(),
      this.session,
      new HttpService(),
      this.heartbeat,
      this.api,
      this,
    ]) {
      Context.getContainer().register(service);
    }
    EventTrigger.on("OnProtoMessage", this.onMessage, this);
    const canvas = scenes.at("UI")!;
    this.overlay = new ReConnectViewUI(canvas.need(Canvas));
    canvas.add(this.overlay.node);
    this.session.setReconnectView(this.overlay);
  }

  static async start(): Promise<TestGame> {
    return new TestGame(await startHeadless(), await startServer({ port: 0, salt: SALT }));
  }

  /** The event bus asks for one. */
  onDestroy(): void {}

  async stop(): Promise<void> {
    // The client is shut down before the server, so that stopping the server is not taken for a
    // fault to recover from. The console comes back last, and what is written until then still
    // lands in `lines`.
    this.heartbeat.dispose();
    this.session.resetSession("end");
    EventTrigger.offAll();
    Context.getContainer().dispose();
    setNetworkHost();
    await this.server.stop();
    for (const spy of this.consoles) spy.mockRestore();
  }

  /** @param step the longest time that passes while the wire is still */
  async pass(seconds: number, step = 0.25): Promise<void> {
    // The tolerance swallows rounding: `pass(1, 0.1)` leaves about 1e-16 after ten steps, which
    // must not become an eleventh. With 0 seconds nothing runs, not even `settle`.
    for (let left = seconds; left > 1e-6; left -= step) {
      await this.headless.step(Math.min(step, left));
      // The server's clock follows before `settle`, so it answers this step's messages at the
      // client's time.
      this.server.control.clock({ at: clock.now() });
      await this.settle();
    }
  }

  /** Until everything has arrived that either side has sent. */
  async settle(): Promise<void> {
    // A turn that hears something sets the count back and is itself the first of the eight, so
    // seven silent ones must follow it.
    for (let still = 0, heard = this.words; still < QUIET_TURNS; still++) {
      // `setImmediate` runs after the event loop has polled for input, so each turn gives the
      // sockets a chance to deliver.
      await new Promise((turn) => setImmediate(turn));
      // A new log-in loads its start-up data before it opens the socket, so the count alone could
      // look quiet too soon.
      if (heard === this.words && !this.comingBack) continue;
      heard = this.words;
      still = 0;
    }
  }

  /**
   * Sends the log-in but does not handle the answers, which come to `onMessage`. A caller that
   * needs the game running must `settle` afterwards.
   */
  async logIn(): Promise<void> {
    await this.api.preloadStartupData();
    // The server list is read after the preload, which supplies it.
    const { sn, ws_url } = this.api.serverList[0];
    this.session.setServerContext(sn, ws_url);
    const login = { channel_id: 1, app_id: "dev", dev: { account: ACCOUNT } };
    await this.session.authConnect(ws_url, () => {
      this.session.setLoginContext(login);
      NetUtil.send(c2s_proto_id.c2s_user_login, login);
    });
  }

  /** A request that changes nothing and that the server will know again. */
  ask(mark: number): void {
    // The mark travels as the mail's id, from which `arrived` reads it back.
    NetUtil.send(c2s_proto_id.c2s_player_mail_read, { id: numberToLong(mark) });
  }

  /** The marks that have arrived since the last call. */
  arrived(): number[] {
    // Filtering keeps the order of `requests`, without which the soak test could not notice
    // reordering.
    return this.server.control
      .requests()
      .filter(({ cmd }) => cmd === c2s_proto_id.c2s_player_mail_read)
      .map(({ record }) => (record as { id: number }).id);
  }

  /** What the player sees: the status and what he can do about it, or nothing. */
  get seen(): string | undefined {
    // An active button adds a second line with its label in brackets, such as "[重新登录]", which
    // tells a test whether the player has to act.
    if (!this.overlay.node.shown) return undefined;
    const root = this.overlay.node.child("ReConnect")!;
    const button = root.child("retryBtn")!;
    return (
      root.child("statusLabel")!.need(Label).text + (button.active ? `\n[${button.at("Label")!.need(Label).text}]` : "")
    );
  }

  /** What the overlay's button does. */
  async relogin(reason: string): Promise<void> {
    // The old session is reset first, so that the log-in starts from nothing instead of resuming.
    this.session.resetSession(reason);
    this.comingBack = true;
    await this.logIn();
    this.comingBack = false;
  }

  private onMessage(id: number, record: object): void {
    switch (id) {
      case s2c_proto_id.s2c_user_login:
        if ((record as s2c_user_login).ret === 1) NetUtil.send(c2s_proto_id.c2s_player_list, {});
        else this.session.failRecover("重连失败，请点击重试");
        break;
      case s2c_proto_id.s2c_player_list: {
        // A missing list and an empty one both mean a new account, which first creates its player.
        const role = (record as s2c_player_list).list?.[0];
        if (role) this.enter(role.id!);
        else NetUtil.send(c2s_proto_id.c2s_create_player, { name: "22", base_hero_id: 1001 });
        break;
      }
      case s2c_proto_id.s2c_create_player:
        this.enter((record as s2c_create_player).player!.id!);
        break;
      case s2c_proto_id.s2c_start_game:
        this.logins++;
        this.play(record as s2c_start_game, () => this.session.onStartGameSuccess());
        break;
      case s2c_proto_id.s2c_reconnect:
        this.play(record as s2c_reconnect, () => this.session.onReconnectSuccess());
        break;
      case s2c_proto_id.s2c_heartbeat:
        this.heartbeat.onHeartbeatResponse(record);
        break;
      case s2c_proto_id.s2c_player_info:
        // Each successful `play` asks for the player info, so the burst follows reconnects as well
        // as log-ins.
        for (const name of BURST) NetUtil.send(ids[`c2s_${name}`] as keyof Requests, {});
        break;
      case s2c_proto_id.s2c_kick_player:
        this.kicks++;
        this.heartbeat.stop();
        // Nothing logs in again from here; the test decides that with `relogin`.
        this.session.resetSession("kick player");
        break;
    }
  }

  private enter(player_id: Long): void {
    // Noted before the game start is sent, so the session knows the player when the answer comes.
    this.session.updateLastPlayerId(player_id);
    NetUtil.send(c2s_proto_id.c2s_start_game, { player_id });
  }

  private play({ ret, reconnect_token }: s2c_reconnect, succeed: () => void): void {
    // A refusal leaves the stored token and the heartbeat as they are.
    if (ret !== 1) {
      this.session.failRecover("重连失败，请点击重试");
      return;
    }
    this.tokens.push(reconnect_token!);
    // The new token is in place before `succeed` tells the session that it is online.
    this.session.updateReconnectToken(reconnect_token);
    succeed();
    NetUtil.send(c2s_proto_id.c2s_player_info, {});
    this.heartbeat.start();
  }
}
