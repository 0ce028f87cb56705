import { vi } from "vitest";
import { app } from "#engine";
import { type HeadlessGame, type HeadlessOptions, startHeadless } from "#engine/headless";
import { Context, ViewKeys } from "#framework";
import { ClientApiService, WebSocketService } from "#net";
import type { Control } from "#server/control";
import { type GameServer, startServer } from "#server/main";
import { LoginModel, SeletServerModel } from "#startup";
import "#screens/index";
import { builtAssets, ScreenDriver } from "./ScreenDriver";
import { ServerLink } from "./ServerLink";

export { cellsAt, nodeAt, rowsAt, textAt } from "./ScreenDriver";

export const ACCOUNT = "tester";
const FRAME = 1 / 60;
const SLOW_FRAME = 1 / 20;

export interface OnlineOptions extends HeadlessOptions {
  /** The server leads the player through the tutorial, whose overlay blocks all other taps. Off by default. */
  tutorial?: boolean;
}

/** The whole game, from its launch scene, against the real server. Messages arrive between frames. */
export class OnlineGame extends ScreenDriver {
  /** The server's switches: `give`, `set`, `error`, `drop`, `clock`, `requests` and more. */
  readonly control: Control;
  private readonly link: ServerLink;

  constructor(game: HeadlessGame, server: GameServer) {
    super(game);
    this.control = server.control;
    this.link = new ServerLink(server);
  }

  /** @param step the length of a frame; longer ones pass minutes quickly */
  override async run(sec = 0.5, step = FRAME): Promise<void> {
    for (let left = sec; left > 1e-6; left -= step) {
      await this.game.step(Math.min(step, left));
      await this.link.sync();
    }
  }

  /** Runs frames until the condition holds, and fails after `limitSec` of game time. */
  async until(condition: () => unknown, limitSec = 30): Promise<void> {
    for (let passed = 0; !condition(); passed += FRAME) {
      if (passed > limitSec) throw new Error(`still false after ${limitSec} s: ${condition}`);
      await this.run(FRAME);
    }
  }

  /** The page is in the background for so long: timers and messages go on, frames do not. */
  async hide(sec: number): Promise<void> {
    app.hidden.emit();
    for (let passed = 0; passed < sec; passed++) {
      await this.game.idle(1);
      await this.link.sync();
    }
    app.shown.emit();
  }

  /** The line is dead without a sign: the socket swallows all that the client sends, until it is dropped. */
  swallowRequests(): void {
    const socket = Context.requireService(WebSocketService).authWsnet;
    if (socket) socket.send = () => {};
  }

  /** Swallows requests for so long, while the game goes on, and then drops the socket. */
  async loseLine(sec: number): Promise<void> {
    this.swallowRequests();
    await this.run(sec, SLOW_FRAME);
    this.control.drop();
  }

  /** From the loading screen to the lobby. Also after a restart: stage and features set by `control` are read anew. */
  async logIn(): Promise<void> {
    await this.until(() => this.isOpen(ViewKeys.LoginView));
    const login = new LoginModel();
    login.channelUserId.value = ACCOUNT;
    login.prepareDevLogin();
    this.link.isBusy = true;
    SeletServerModel.connectServer(SeletServerModel.getLoginServer()!, () => {
      LoginModel.sendLoginRequest();
      this.link.isBusy = false;
    });
    await this.until(() => this.isOpen(ViewKeys.FightUIView));
    await this.run();
  }

  /** Taps a tab of the main screen, such as "btnGem". */
  openTab(toggle: string): Promise<void> {
    return this.tap(this.screen(ViewKeys.MainUI), `BottomNode/ToggleGroup/${toggle}`);
  }

  protected override async stop(): Promise<void> {
    Context.getService(WebSocketService)?.resetSession("end");
    await this.link.close();
    vi.unstubAllEnvs();
  }
}

/**
 * A new player in the lobby. Call it inside a test; it ends with the test. Warnings and errors still reach the console.
 *
 * ```ts
 * const online = await startOnline();
 * online.control.give({ rewards: [[ResourceId.Experience, 250]] });
 * await online.run();
 * await online.tap(online.screen(ViewKeys.FightUIView), "BottomNode/upLvBtn");
 * ```
 */
export async function startOnline({ tutorial = false, ...options }: OnlineOptions = {}): Promise<OnlineGame> {
  const assets = await builtAssets();
  const server = await startServer({ port: 0 });
  server.control.tutorial({ on: tutorial });
  const serverList = [{ sn: 1, name: "测试", ws_url: `ws://127.0.0.1:${server.port}/ws`, state: 0 }];
  vi.stubEnv("MODE", "develop");
  vi.spyOn(ClientApiService.prototype, "preloadStartupData").mockResolvedValue();
  vi.spyOn(ClientApiService.prototype, "serverList", "get").mockReturnValue(serverList);
  for (const level of ["log", "debug", "info"] as const) vi.spyOn(console, level).mockImplementation(() => {});
  const online = new OnlineGame(await startHeadless({ assets, scene: "game", ...options }), server);
  await online.logIn();
  online.control.requests();
  return online;
}
