import { formatWithOptions } from "node:util";
import { type MockInstance, vi } from "vitest";
import { JsonReader, PlayerPrefService, TableReaderService } from "#data";
import { assets, Canvas, Label, scenes } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { Context, EnvironmentService, EventTrigger, GameEvent, LoggerService, RuntimeEnvironment } from "#framework";
import {
  ClientApiService,
  HeartbeatService,
  HttpService,
  NetUtil,
  ProtobufService,
  ReConnectViewUI,
  Relogin,
} from "#net";
import { WebSocketService } from "#net/session/WebSocketService";
import { c2s_proto_id, numberToLong } from "#protocol";
import { type GameServer, startServer } from "#server/main";
import { Launcher } from "#startup/Launcher";
import { LoginModel } from "#startup/login/LoginModel";
import { SeletServerModel } from "#startup/login/SeletServerModel";
import { playerSnapshot } from "./playerSnapshot";
import { ServerLink } from "./ServerLink";
import { standIn } from "./standIn";

export const ACCOUNT = "kindling-7391";
export const SALT = "soak-salt-042";

/**
 * The game without its screens, but for the overlay, against the real server over real sockets. Both sides live by one
 * clock, which only `pass` moves: a wait of ten seconds takes a few milliseconds.
 */
export class TestGame {
  readonly session = new WebSocketService();
  readonly heartbeat = new HeartbeatService();
  readonly overlay: ReConnectViewUI;
  /** Everything that was written to the console, as one would read it there. */
  readonly lines: string[] = [];
  /** Every token that the server gave. */
  readonly tokens: string[] = [];
  private readonly api: ClientApiService;
  private readonly login = new LoginModel();
  private readonly launcher = new Launcher();
  private readonly consoles: MockInstance[] = [];
  private readonly link: ServerLink;

  private constructor(
    readonly headless: HeadlessGame,
    readonly server: GameServer,
  ) {
    // 1. The wire, and what is logged.
    this.link = new ServerLink(server);
    for (const level of ["log", "debug", "info", "warn", "error"] as const) {
      const write = (...parts: unknown[]) => this.lines.push(formatWithOptions({ depth: 8 }, ...parts));
      this.consoles.push(vi.spyOn(console, level).mockImplementation(write));
    }

    // 2. The services.
    this.api = new ClientApiService({ devUrl: `http://127.0.0.1:${server.port}/cli_api`, salt: SALT });
    for (const service of [
      new LoggerService(),
      new EnvironmentService({ environment: RuntimeEnvironment.Develop }),
      new ProtobufService(),
      new TableReaderService({ TableReaderClass: JsonReader, bundleName: "config", pathPrefix: "" }),
      new PlayerPrefService(),
      new HttpService(),
      this.session,
      this.heartbeat,
      this.api,
    ]) {
      Context.getContainer().register(service);
    }
    standIn(Relogin, { relogin: (reason: string) => this.relogin(reason) });

    // 3. The messages and their handlers.
    this.launcher.initProtoHandlers();
    EventTrigger.on("OnProtoMessage", this.launcher.onProtoMessage, this.launcher);
    EventTrigger.on("OnProtoMessage", this.keepToken, this);
    EventTrigger.on(GameEvent.LoginSuccess, () => this.login.playerListRequest(), this);

    // 4. The overlay.
    const canvas = scenes.at("UI")!;
    this.overlay = new ReConnectViewUI(canvas.ensureComponent(Canvas));
    canvas.add(this.overlay.node);
    this.session.setReconnectView(this.overlay);
  }

  /** In the game, with everything about the player received. */
  static async start(): Promise<TestGame> {
    const headless = await startHeadless();
    await assets.loadBundle("config");
    const server = await startServer({ port: 0, salt: SALT, recordRequests: true });
    server.control.tutorial({ on: false });
    const game = new TestGame(headless, server);
    await game.relogin("start");
    await game.settle();
    return game;
  }

  async stop(): Promise<void> {
    this.session.resetSession("end");
    this.launcher.onDestroy();
    EventTrigger.offAll();
    Context.getContainer().dispose();
    await this.link.close();
    for (const spy of this.consoles) spy.mockRestore();
  }

  /** The event bus wants to know when a listener ends. */
  onDestroy(): void {}

  /** @param step the longest time that passes while the wire is still */
  async pass(seconds: number, step = 0.25): Promise<void> {
    for (let left = seconds; left > 1e-6; left -= step) {
      await this.headless.step(Math.min(step, left));
      await this.link.sync();
    }
  }

  /** Until everything has arrived that either side has sent. */
  settle(): Promise<void> {
    return this.link.settle();
  }

  /** Logs in again, as the overlay's button does. The player's data is forgotten, as when the game starts anew. */
  async relogin(reason: string): Promise<void> {
    this.session.resetSession(reason);
    Context.getContainer().register(new PlayerPrefService());
    this.link.isBusy = true;
    await this.api.preloadStartupData();
    SeletServerModel.applyRemoteServerList(this.api.serverList);
    this.login.channelUserId.value = ACCOUNT;
    this.login.prepareDevLogin();
    SeletServerModel.connectServer(SeletServerModel.getLoginServer()!, () => {
      LoginModel.sendLoginRequest();
      this.link.isBusy = false;
    });
  }

  /** A request that changes nothing and that the server will know again. */
  ask(mark: number): void {
    NetUtil.send(c2s_proto_id.c2s_player_mail_read, { id: numberToLong(mark) });
  }

  /** The requests that have arrived since the last call. */
  arrived(): { marks: number[]; logins: number } {
    const requests = this.server.control.requests();
    return {
      marks: requests
        .filter(({ name }) => name === "player_mail_read")
        .map(({ record }) => (record as { id: number }).id),
      logins: requests.filter(({ name }) => name === "user_login").length,
    };
  }

  /** What the player sees of the connection: the status and what he can do about it, or nothing. */
  get seen(): string | undefined {
    if (!this.overlay.node.shown) return undefined;
    const part = (path: string) => this.overlay.node.findByPath(`ReConnect/${path}`)!;
    const button = part("retryBtn").active ? `\n[${part("retryBtn/Label").ensureComponent(Label).text}]` : "";
    return part("statusLabel").ensureComponent(Label).text + button;
  }

  tapButton(): void {
    this.headless.tap(this.overlay.node.findByPath("ReConnect/retryBtn")!);
  }

  get player(): unknown {
    return playerSnapshot();
  }

  private keepToken(_id: number, record: { reconnect_token?: string }): void {
    if (record.reconnect_token) this.tokens.push(record.reconnect_token);
  }
}
