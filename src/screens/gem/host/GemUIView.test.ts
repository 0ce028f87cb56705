/*
 * Checks the gem tab host in a lobby: which page survives quick toggling, what closes together
 * with the host, and how the bag list stretches on a tall screen.
 */
import { expect, test } from "vitest";
import { Box, type GameNode } from "#engine";
import { ViewKeys } from "#framework";
import { nodeAt, rowsAt, startLobby } from "#test/lobby";

const pagesOf = (host: GameNode) => rowsAt(host, "contentRoot").map(({ name }) => name);

test("of quick taps the last one wins, also when it is that of the first", async () => {
  const lobby = await startLobby();
  const host = await lobby.open(ViewKeys.GemUIView);
  // The second case starts from the page that the first one leaves open, GemComposite.
  for (const [toggles, page] of [
    [["toggle2", "toggle1"], "GemComposite"],
    [["toggle2", "toggle1", "toggle2"], "GemInlayList"],
  ] as const) {
    for (const toggle of toggles) {
      lobby.game.tap(nodeAt(host, `tab/${toggle}`));
      // Yields just one microtask, so a tap can start its page change but the next tap comes
      // before a longer opening has finished.
      await Promise.resolve();
    }
    await lobby.run();
    expect(pagesOf(host)).toEqual([page]);
  }
});

test("the detail popup goes with its host, and a host that is opened again at once keeps its new page", async () => {
  const lobby = await startLobby();
  await lobby.open(ViewKeys.GemUIView);
  await lobby.open(ViewKeys.GemDesView);
  lobby.views.closeUI(ViewKeys.GemUIView);
  // Opened without running the game in between, so the closing of the old host must not take the
  // page of the new one with it.
  const host = await lobby.open(ViewKeys.GemUIView);
  expect([pagesOf(host), lobby.isOpen(ViewKeys.GemDesView)]).toEqual([["GemComposite"], false]);

  await lobby.open(ViewKeys.GemDesView);
  lobby.views.closeUI(ViewKeys.GemUIView);
  await lobby.run();
  expect([ViewKeys.GemDesView, ViewKeys.GemCompositeView].some((key) => lobby.isOpen(key))).toBe(false);
});

test("on a tall screen the bag shows as much as it is high", async () => {
  const lobby = await startLobby({}, { height: 1680 });
  const page = await lobby.open(ViewKeys.GemCompositeView);
  // The mask has to follow the list's height, or the extra room would stay without visible rows.
  const [list, mask] = ["bagList", "bagList/view"].map((path) => nodeAt(page, path).getComponent(Box)!.height);
  expect([list > 1000, mask]).toEqual([true, list]);
});
