/*
 * Plays through the decomposition page in one long sequence in which each tap builds on the
 * selection left by the one before. After each tap it compares the ticks and the promised yield,
 * and at the end the request sent.
 */
import { expect, test } from "vitest";
import { ViewKeys } from "#framework";
import { numberToLong } from "#protocol";
import { cellsAt, nodeAt, startLobby, textAt } from "#test/lobby";
import { COMPLETE, rune, slots } from "../testRunes";

test("toggles and taps make the selection, and a complete rune yields what its materials do", async () => {
  const materials = [{ base_id: 700001 }, { base_id: 700010 }];
  const complete = rune(4, { base_id: COMPLETE, quality: 3, compose_material_list: materials });
  const runeList = [complete, rune(3, { quality: 3 }), rune(2, { quality: 3 }), rune(1), rune(9, { quality: 3 })];
  const lobby = await startLobby({ runeList, runeSlotList: slots(9) });
  const page = await lobby.open(ViewKeys.RuneBreak);
  const ticks = () => cellsAt(page, "bagList").map((cell) => (nodeAt(cell, "seletNode/isSelet").active ? "x" : "-"));
  const after = async (target: string | number) => {
    await lobby.tap(
      typeof target === "number" ? cellsAt(page, "bagList")[target] : nodeAt(page, `toggleNode/${target}`),
    );
    return `${ticks().join("")} ${textAt(page, "foot/rewardValue")}`;
  };
  await lobby.tap(page, "foot/btnSure");
  expect([lobby.toasts, lobby.sent]).toEqual([["请选择要分解的符文"], []]);

  // Runes 3 and 2 yield 16 each. Rune 9 has the same quality but is worn, so it is not listed.
  expect(await after("toggle3")).toBe("-xx- 32");
  expect(await after(1)).toBe("--x- 16");
  // The complete rune adds 48, and rune 3, just deselected by hand, comes back with its 16.
  expect(await after("toggle8")).toBe("xxx- 80");
  expect(await after("toggle8")).toBe("-xx- 32");
  expect(await after(0)).toBe("xxx- 80");
  expect(await after(3)).toBe("xxxx 96");
  // The complete rune was picked by hand with its switch off, yet goes with its quality.
  expect(await after("toggle3")).toBe("---x 16");

  // A rune that arrives later is not selected by a toggle that is on.
  await after("toggle2");
  await lobby.receive("rune_update", { add_list: [rune(7, { quality: 2 })] });
  await lobby.tap(page, "foot/btnSure");
  expect(lobby.sent).toEqual([{ name: "rune_decompose", body: { rune_ids: [numberToLong(1)] } }]);
});
