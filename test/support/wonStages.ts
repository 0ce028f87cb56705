import { expect } from "vitest";
import { monstersOf, wavesOf } from "#server/rules/battle/waves";
import type { Player } from "#server/state";
import { rowsOf } from "#server/tables";
import { ACCOUNT, type OnlineGame } from "./online";

/** `open_type` of a feature that opens with a monster's kill. */
const BY_KILL = 1;

/** Whatever the line did, the monsters of the won stages count as beaten, and the features that they open are open. */
export function checkWonStages({ control }: OnlineGame): void {
  const { stage, beaten, features } = control.player({ account: ACCOUNT }) as Player;
  const wonStages = rowsOf("base_class").filter(({ id }) => id < stage);
  const monsters = new Set(wonStages.flatMap(wavesOf).flatMap(monstersOf));
  const closed = rowsOf("base_func_open").filter(
    ({ id, open_type, open_args }) => open_type === BY_KILL && monsters.has(open_args[0]) && !features.includes(id),
  );
  expect(closed, `closed features of the stages before ${stage}`).toEqual([]);
  expect(beaten, `beaten monsters of the stages before ${stage}`).toEqual(expect.arrayContaining([...monsters]));
}
