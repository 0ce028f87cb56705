/*
 * Checks which tutorial groups start after battles, and in which order. Every case sets up a
 * player, grants prizes and then calls the trigger six times on the same transaction.
 */
import { expect, test } from "vitest";
import { FuncOpenId, ResourceId } from "../ids";
import type { Battle, Player, Prize } from "../state";
import { grant } from "./economy/rewards";
import { triggerDueGuide } from "./guide";
import { testTransaction } from "./testTransaction";

const STAGE: Battle = { kind: "stage", id: 1, status: "won", waves: [], monsters: [] };
const EXPERIENCE: Prize = [ResourceId.Experience, 100_000];
const WEAPON: Prize = [210001, 1, 1];
const ARMOUR: Prize = [230001, 1, 1];
const { Talent, Gem, Shop, Dungeon, Rune } = FuncOpenId;
const ALL = [Talent, Gem, Shop, Dungeon, Rune];

// Label, player state, prizes granted, and the groups expected in order.
test.each<[string, Partial<Player>, Prize[], number[]]>([
  ["all, each once and the lowest first", { features: ALL }, [EXPERIENCE, WEAPON, ARMOUR], [2, 3, 4, 5, 6]],
  ["no level to pay for, and so no talents either", { features: [Talent] }, [WEAPON, ARMOUR], []],
  ["two pieces for one position", {}, [EXPERIENCE, WEAPON, WEAPON], []],
  ["after a dungeon", { battle: { ...STAGE, kind: "dungeon" } }, [EXPERIENCE, WEAPON, ARMOUR], []],
  ["the talent is learnt", { features: [Talent], guideGroups: [2], talents: { 400000: 1 } }, [], []],
  ["the free draw is used up", { features: ALL, freeGemDraws: { used: 99, nextAt: 0 } }, [], [5, 6]],
])("the groups that come after battles: %s", (_case, values, prizes, groups) => {
  const tx = testTransaction();
  // The won stage goes in first, so that a case can replace it with a battle of its own.
  Object.assign(tx.player, { battle: STAGE }, values);
  grant(tx, prizes);
  for (let check = 1; check <= 6; check++) {
    triggerDueGuide(tx);
    // One call starts at most one group: after two calls [2, 3] is told, and the sixth adds
    // nothing to the full five.
    expect(tx.told.map(({ record }) => record)).toEqual(groups.slice(0, check).map((group) => ({ group })));
  }
});
