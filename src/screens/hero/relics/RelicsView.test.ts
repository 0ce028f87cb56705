/*
 * Runs the relic screen against a simulated lobby: where it opens, which taps send a request, and
 * what an update from the server changes. State 2 is activated and 1 is waiting.
 */
import { expect, test } from "vitest";
import type { GameNode } from "#engine";
import { QoScrollView, ViewKeys } from "#framework";
import { cellsAt, nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";

const relic = (n: number, activate_state: number) => ({ base_id: 400000 + n, activate_state });
const marksOf = (cell: GameNode) => ["lock", "canUnLock"].filter((mark) => nodeAt(cell, mark).active);

test("the list opens at the last activated relic; only one that waits can be activated", async () => {
  const lobby = await startLobby({ relicsList: [relic(1, 2), relic(7, 2), relic(8, 1)] });
  const page = await lobby.open(ViewKeys.RelicsView);
  // Relic 7 is the last activated one, so the visible cells begin with relics 7, 8 and 9.
  const firstRow = cellsAt(page, "list").slice(0, 3);
  // Relic 7 has no mark, 8 waits and has both, and 9 is not owned and is just locked.
  expect(firstRow.map(marksOf)).toEqual([[], ["lock", "canUnLock"], ["lock"]]);
  expect(rowsAt(firstRow[0], "Node").map((row) => textAt(row, "name") + textAt(row, "value"))).toEqual([
    "攻击力百分比+1.7%",
  ]);

  for (const cell of firstRow) await lobby.tap(cell);
  expect(lobby.sent).toEqual([{ name: "activate_relics", body: { base_id: 400008 } }]);

  await lobby.receive("relics_update", { update_list: [relic(8, 2)] });
  // The opening index is taken once, so the refresh starts at the top although relic 8 is now the
  // last activated. It is then cell 7, counting from 0.
  expect(page.findComponent(QoScrollView)!.offsetY).toBe(0);
  expect(marksOf(cellsAt(page, "list")[7])).toEqual([]);
});
