/*
 * Tests the popup that lists what the player got, mostly by the label on each cell. It covers
 * mixed rewards, a second list in the same popup, an empty list, a list long enough to scroll, and
 * a reward that no table knows.
 */
import { expect, test } from "vitest";
import { Box, type GameNode, Label, Sprite } from "#engine";
import { ViewKeys } from "#framework";
import { cellsAt, nodeAt, startLobby } from "#test/lobby";

const labels = (popup: GameNode) =>
  popup
    .findByPath("bagList/view/content")!
    .children.filter(({ active }) => active)
    .map((cell) => cell.findByPath("commonItem/lb")!.getComponent(Label)!.text);

test("any granted list is shown, and a second one takes the place of the first", async () => {
  const { game, views } = await startLobby();
  const show = async (drawResult?: object[]) => {
    // Not awaited yet, so that 0.8 seconds of game time can pass while the popup opens.
    const opening = views.openUI(ViewKeys.GemShopDrawResultView, { drawResult });
    await game.run(0.8);
    return (await opening).node;
  };
  // Resources with a count, none, and 0; a gem; a rune, which has no count but a level.
  const popup = await show([
    { base_id: 2, num: 120 },
    { base_id: 3 },
    { base_id: 4, num: 0 },
    { base_id: 300001, num: 3 },
  ]);
  // A missing count becomes 1, but a count of 0 stays 0, because the default only replaces
  // undefined.
  expect(labels(popup)).toEqual(["120", "1", "0", "3"]);
  const high = popup.findByPath("MediumBtn")!.y;
  // The same node comes back, so the second list is drawn over the first.
  expect(await show(Array.from({ length: 10 }, () => ({ base_id: 210001, quality: 5, lv: 12 })))).toBe(popup);
  expect(new Set(labels(popup))).toEqual(new Set(["Lv.12"]));
  expect(popup.findByPath("MediumBtn")!.y).toBeLessThan(high);
  // Opened without a list, the popup shows no cells rather than the ten runes.
  expect(labels(await show())).toEqual([]);
  game.tap(popup.findByPath("MediumBtn")!);
  await game.run(0.3);
  expect(views.getUI(ViewKeys.GemShopDrawResultView)).toBeNull();
});

test("a long list scrolls from its whole height, and an unknown reward shows nothing of the one before", async () => {
  const lobby = await startLobby();
  const drawResult = Array.from({ length: 30 }, () => ({ base_id: 2, num: 7 }));
  const popup = await lobby.open(ViewKeys.GemShopDrawResultView, { drawResult });
  const heights = ["bagList", "bagList/view"].map((path) => nodeAt(popup, path).getComponent(Box)!.height);
  // Equal heights mean that the visible window fills the whole list.
  expect(heights).toEqual([462, 462]);

  await lobby.open(ViewKeys.GemShopDrawResultView, { drawResult: [{ base_id: 99 }] });
  const icon = nodeAt(cellsAt(popup, "bagList")[0], "commonItem");
  expect(
    icon.children.filter((part) => part.active && part.getComponent(Sprite)?.frame !== null).map(({ name }) => name),
  ).toEqual([]);
});
