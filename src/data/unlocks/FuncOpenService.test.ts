/*
 * Tests which features count as open, how their entries look and what a tap on a closed one
 * answers. The service finds its collaborators through the container, so they are registered
 * before each test: real player data and shipped tables, but a toast and a `setGrey` that merely
 * record. The tests read those records through `toasts` and `lookOf`. Several start a refresh
 * without waiting, to look at or change things while a row is still being read.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { GameNode } from "#engine";
import { Context, LoggerService, LogLevel, ToastService } from "#framework";
import { UICommonService } from "../items/UICommonService";
import { PlayerPrefService } from "../player/PlayerPrefService";
import { shippedTables } from "../tables/shippedTables";
import type { TableReaderService } from "../tables/TableReaderService";
import { FuncOpenId } from "./FuncOpenId";
import { FuncOpenService } from "./FuncOpenService";

let player: PlayerPrefService;
let tables: TableReaderService;
let features: FuncOpenService;
const toasts: string[] = [];
const greyed = new Map<GameNode, boolean>();

beforeEach(() => {
  toasts.length = 0;
  greyed.clear();
  player = new PlayerPrefService();
  tables = shippedTables();
  features = new FuncOpenService();
  // Only what this service asks of them: neither toast nor icon is drawn here.
  const toast = Object.create(ToastService.prototype, {
    showToast: { value: ({ message }: { message: string }) => toasts.push(message) },
  });
  const common = new UICommonService();
  vi.spyOn(common, "setGrey").mockImplementation((node, grey) => void greyed.set(node!, grey!));
  for (const service of [player, tables, toast, common, new LoggerService({ minLevel: LogLevel.WARN })])
    Context.getContainer().register(service);
});
afterEach(() => {
  vi.restoreAllMocks();
  Context.getContainer().dispose();
});

const open = (...ids: number[]) => {
  // Called without ids, `open` gives a player whose data is there but who has no feature open.
  player.initPlayerModel({});
  player.updateFuncOpenList({ open_list: ids });
};
/**
 * A node that was never passed to `setGrey` also counts as plain.
 */
const lookOf = (node: GameNode) => (node.active ? (greyed.get(node) ? "grey" : "plain") : "hidden");

test("before the player data only what is always open is open", () => {
  expect([0, 2].map((id) => features.isOpen(id))).toEqual([true, false]);
  open(2, 3);
  expect([0, 1, 2, 3].map((id) => features.isOpen(id))).toEqual([true, false, true, true]);
});

test("entries of open features are plain at once, closed ones hidden or grey by their row", async () => {
  open(FuncOpenId.Gem);
  const nodes = [FuncOpenId.Gem, FuncOpenId.SevenDaySign, FuncOpenId.Dungeon, 99].map((funcId) => ({
    node: new GameNode(),
    funcId,
  }));
  // Hidden beforehand, so that "plain" proves the entry was switched on before the promise was
  // awaited.
  nodes[0]!.node.active = false;
  const applied = features.refreshNodeList(nodes);
  expect(lookOf(nodes[0]!.node)).toBe("plain");
  await applied;
  expect(nodes.map(({ node }) => lookOf(node))).toEqual(["plain", "hidden", "grey", "grey"]);
});

test("a feature that opens while its row is read ends open; a node that goes meanwhile is left alone", async () => {
  open();
  const [node, gone] = [new GameNode(), new GameNode()];
  const applied = features.refreshNodeList([
    { node, funcId: FuncOpenId.Dungeon },
    { node: gone, funcId: FuncOpenId.Dungeon },
  ]);
  // Both entries were closed when the refresh began and now wait for their row. The first must be
  // checked again afterwards, or it would turn grey; the second must not reach `setGrey` at all.
  player.updateFuncOpen({ update_list: [FuncOpenId.Dungeon] });
  gone.destroy();
  await applied;
  expect([lookOf(node), greyed.has(gone)]).toEqual(["plain", false]);
});

test("a tap on a closed feature tells how to open it", async () => {
  open(FuncOpenId.Gem);
  const answers = [];
  // An open feature shows no toast, so three taps leave two messages: the tip from the row of
  // `Dungeon`, and the default text for `FirstAd`.
  for (const id of [FuncOpenId.Gem, FuncOpenId.Dungeon, FuncOpenId.FirstAd])
    answers.push(await features.checkOpenOrToast(id));
  expect(answers).toEqual([true, false, false]);
  expect(toasts).toEqual(["打败第六关精英后开启", "功能未开启"]);
});

test("a row that cannot be read counts as grey and is told once", async () => {
  const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  const readOne = vi.spyOn(tables, "readOne").mockRejectedValue(new Error("offline"));
  const node = new GameNode();
  // With its shipped row this entry would be hidden, so grey can only come from the failed read.
  // The failure is cached as null, so the tap that follows neither reads nor warns again.
  await features.applyNodeState(node, FuncOpenId.SevenDaySign);
  await features.checkOpenOrToast(FuncOpenId.SevenDaySign);
  expect([lookOf(node), toasts, readOne.mock.calls.length]).toEqual(["grey", ["功能未开启"], 1]);
  expect(warn.mock.calls).toEqual([["[FuncOpenService] 读取功能开启配置失败: id=6 offline"]]);
});
