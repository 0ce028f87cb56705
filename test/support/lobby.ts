import { vi } from "vitest";
import {
  AudioService,
  FuncOpenService,
  type IPlayerPrefModel,
  JsonReader,
  PlayerPrefService,
  TableReaderService,
  UICommonService,
} from "#data";
import { assets } from "#engine";
import { type HeadlessGame, type HeadlessOptions, startHeadless } from "#engine/headless";
import {
  Context,
  CustomViewLoadingUI,
  RedDotService,
  RedPointCheckService,
  RichToast,
  ToastService,
  ViewService,
} from "#framework";
import { NetUtil } from "#net";
import { AdSkipService, SdkService, TapTapShareService } from "#platform";
import { numberToLong, PROTO_ENTRIES } from "#protocol";
import { idOf, type ReplyName, type ReplyOf, type RequestName } from "#server/messages";
import { Launcher, ProtoHandlerMgr } from "#startup";
import "#screens/index";
import { builtAssets, ScreenDriver } from "./ScreenDriver";
import { standIn } from "./standIn";

export { cellsAt, nodeAt, rowsAt, textAt } from "./ScreenDriver";

/** The real screens, tables and message handlers without a server: the test plays its part. */
export class Lobby extends ScreenDriver {
  /** The requests so far, such as { name: "player_lv_up", body: { type: 1 } }; take them with `splice(0)`. */
  readonly sent: { name: RequestName; body: object }[] = [];

  constructor(game: HeadlessGame) {
    super(game);
    vi.spyOn(NetUtil, "send").mockImplementation((id, body) => {
      this.sent.push({ name: PROTO_ENTRIES.find((entry) => entry.id === id)!.name as RequestName, body });
    });
    new Launcher().initProtoHandlers();
  }

  /** Hands a server message to its handler; then waits for what it opens or closes. */
  receive<Name extends ReplyName>(name: Name, body: ReplyOf<Name>, errorCode = 0): Promise<void> {
    ProtoHandlerMgr.dispatch(idOf(name), body, errorCode);
    return this.run();
  }

  protected override async stop(): Promise<void> {
    ProtoHandlerMgr.clear();
  }
}

/**
 * A logged-in player with this data, and no screen open yet. Call it inside a test; it ends with the test.
 *
 * ```ts
 * const lobby = await startLobby({ lv: 32 });
 * const popup = await lobby.open(ViewKeys.UpLvView, { viewType: UpLvViewType.UpLv });
 * await lobby.tap(popup, "middle/defualtBtn");
 * expect(lobby.sent).toEqual([{ name: "player_lv_up", body: { type: 1 } }]);
 * ```
 */
export async function startLobby(data: Partial<IPlayerPrefModel> = {}, options: HeadlessOptions = {}): Promise<Lobby> {
  const lobby = new Lobby(await startHeadless({ assets: await builtAssets(), ...options }));
  await Promise.all(["config", "common", "ui", "battle"].map((name) => assets.loadBundle(name)));
  const register = (service: object) => Context.getContainer().register(service);
  register(new RedDotService());
  register(new RedPointCheckService());
  register(new ViewService({ ViewLoadingUIClass: CustomViewLoadingUI }));
  register(new ToastService(RichToast));
  register(new TableReaderService({ TableReaderClass: JsonReader, bundleName: "config", pathPrefix: "" }));
  register(new PlayerPrefService());
  register(new UICommonService());
  register(new FuncOpenService());
  register(new AdSkipService());
  register(new TapTapShareService());
  register(new SdkService({}));
  standIn(AudioService, { async playOneShot() {} });
  lobby.player.initPlayerModel({ name: "阿烬", base_hero_id: 1001, lv: 1, fight: numberToLong(1_500_000) });
  Object.assign(lobby.player.playerModel!, data);
  return lobby;
}

/** A `resourceList` from amounts by `ResourceId`. */
export const resources = (amounts: Record<number, number>) =>
  Object.entries(amounts).map(([id, num]) => ({ id: Number(id), num: numberToLong(num) }));
