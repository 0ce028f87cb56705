/*
 * Starts a headless game with built assets and registers the services that the screens look up.
 * Requests and toasts end up in arrays instead of leaving the game. Call endLobby after each
 * startLobby, since the spy and the container are shared by everything in the process.
 */
import { vi } from "vitest";
import { FuncOpenService, JsonReader, PlayerPrefService, TableReaderService, UICommonService } from "#data";
import type { IPlayerPrefModel } from "#data/player/IPlayerPrefModel";
import { assets } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { Context, CustomViewLoadingUI, ToastService, ViewService } from "#framework";
import { NetUtil } from "#net";
import { numberToLong } from "#protocol";
import { buildAssets } from "#tools/assets/build";

/** A running game with its real screens and tables. What goes to the server and what the player is told is written down. */
export interface Lobby {
  game: HeadlessGame;
  player: PlayerPrefService;
  views: ViewService;
  /** Ids of the requests. */
  sent: number[];
  toasts: string[];
}

export async function startLobby(data: Partial<IPlayerPrefModel> = {}): Promise<Lobby> {
  const { folder } = await buildAssets({ log: () => {} });
  const game = await startHeadless({ assets: folder });
  // The bundles are loaded before any service is registered or screen opened.
  await Promise.all(["config", "common", "ui", "battle"].map((name) => assets.loadBundle(name)));
  const sent: number[] = [];
  // Only the id is kept, the body is dropped, and nothing reaches a connection.
  vi.spyOn(NetUtil, "send").mockImplementation((id) => void sent.push(id));
  const toasts: string[] = [];
  // Built on the prototype, so it counts as a ToastService without its constructor running.
  const toast = Object.create(ToastService.prototype, {
    showToast: { value: ({ message }: { message: string }) => toasts.push(message) },
  });
  const player = new PlayerPrefService();
  const views = new ViewService({ ViewLoadingUIClass: CustomViewLoadingUI });
  const tables = new TableReaderService({ TableReaderClass: JsonReader, bundleName: "config", pathPrefix: "" });
  const services = [player, views, toast, tables, new UICommonService(), new FuncOpenService()];
  for (const service of services) Context.getContainer().register(service);
  player.initPlayerModel({ name: "阿烬", base_hero_id: 1001, lv: 1, fight: numberToLong(1_500_000) });
  // Must follow initPlayerModel, which makes the model. A plain assignment: { lv: 32 } replaces
  // the 1 from above, and values need the model's own form, such as a long for fight.
  Object.assign(player.playerModel!, data);
  return { game, player, views, sent, toasts };
}

export function endLobby(): void {
  // Gives NetUtil.send its real implementation back.
  vi.restoreAllMocks();
  Context.getContainer().dispose();
}

/** Experience is 3, essence 4, diamonds are 2. */
export const resources = (amounts: Record<number, number>) =>
  Object.entries(amounts).map(([id, num]) => ({ id: Number(id), num: numberToLong(num) }));
