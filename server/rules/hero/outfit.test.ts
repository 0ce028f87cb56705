/*
 * Checks what a hero can put on: equipment, relics, appearances and wings. Most tests hand out the
 * belongings through `grant`, call a feature's request handler, and then read the player's state
 * or the hero's power. Refusals are compared by code, and several tests repeat a request to show
 * that the second call changes nothing more.
 */
import { describe, expect, test } from "vitest";
import { numberToLong } from "#protocol";
import { ItemId, ResourceId, WearAction } from "../../ids";
import type { Prize } from "../../state";
import { grant } from "../economy/rewards";
import { amountOf } from "../economy/wallet";
import { codeOf, testTransaction } from "../testTransaction";
import { appearances } from "./appearances";
import { heroPower } from "./attributes";
import { equipment, equipPower } from "./equipment";
import { relics } from "./relics";
import { wings } from "./wings";

const BEST_SWORD_BOX = 100015;

function owning(...prizes: Prize[]) {
  const tx = testTransaction();
  grant(tx, prizes);
  return tx;
}

describe("equipment", () => {
  const { wear_or_take_off_equip: wear, one_click_decompose_equip: decompose } = equipment.requests!;
  const sword = (lv: number): Prize => [210001, 1, 1, lv];

  test("a kind grows with the stages until the next one takes over, and no piece reaches the limit of power", () => {
    // Gives the same level 1 sword at a chosen stage and reads the value of its first attribute,
    // so that the stage is all that differs.
    const attackAt = (stage: number) => {
      const tx = testTransaction({ stage });
      grant(tx, [sword(1)]);
      return tx.player.equips[0].attrs[0][1];
    };
    // The value climbs from 121 at stage 1 to 151 at stage 10 and is still 151 at stage 50, so
    // growth stops somewhere in between.
    expect([1, 5, 10, 50].map(attackAt)).toEqual([121, 133, 151, 151]);

    const tx = testTransaction({ stage: 100_000 });
    grant(tx, [[BEST_SWORD_BOX, 1]]);
    // 2 ** 31 - 1 is the largest signed 32-bit integer; even at stage 100,000 the piece has to
    // stay below it.
    expect(equipPower(tx.player.equips[0])).toBeLessThan(2 ** 31 - 1);
  });

  test("a piece replaces the one in its position, and only the worn one can be taken off", () => {
    const tx = owning(sword(1), sword(50));
    const [weak, strong] = tx.player.equips.map(({ id }) => id);
    const act = (id: number, action_type: number) => wear!(tx, { id: numberToLong(id), action_type });

    act(weak, WearAction.Wear);
    const power = heroPower(tx.player);
    act(strong, WearAction.Wear);
    // The weak piece is no longer worn by now. Taking it off raises no refusal and must leave the
    // strong one in place.
    act(weak, WearAction.TakeOff);
    expect(tx.player.worn).toEqual({ 1: strong });
    expect(heroPower(tx.player)).toBeGreaterThan(power);

    act(strong, WearAction.TakeOff);
    expect(tx.player.worn).toEqual({});
    // The first refusal is due to an id that no held piece has, the second to an action that is
    // neither wearing nor taking off, since `weak` is still held.
    expect([codeOf(() => act(1, WearAction.Wear)), codeOf(() => act(weak, 3))]).toEqual([1705, 1705]);
  });

  test("decomposing spares what is worn, what is stronger and what fits an empty position", () => {
    const tx = owning(sword(20), sword(10), sword(20), sword(30), [220001, 1, 1, 1]);
    // The two skipped places are the level 10 sword and the second level 20 one. Both must go: a
    // piece merely as strong as the worn one is not spared.
    const [worn, , , stronger, helmet] = tx.player.equips;
    wear!(tx, { id: numberToLong(worn.id), action_type: WearAction.Wear });

    expect(decompose!(tx, {}).reward_list).toMatchObject([{ base_id: ResourceId.Essence, num: 10 }]);
    expect(tx.player.equips).toEqual([worn, stronger, helmet]);
    expect(amountOf(tx.player, ResourceId.Essence)).toBe(10);
    // With nothing left to decompose the request still succeeds, with an empty list instead of a
    // refusal.
    expect(decompose!(tx, {})).toEqual({ reward_list: [] });
  });
});

test("a relic counts from its activation on, once, and must be owned", () => {
  const activate = relics.requests!.activate_relics!;
  const tx = owning([400001, 1]);
  const powers = [heroPower(tx.player)];
  // The second tap gets the same answer as the first, but the relic is already active, so the
  // power must not rise again.
  for (let tap = 0; tap < 2; tap++) {
    expect(activate(tx, { base_id: 400001 })).toEqual({ ret: 1 });
    powers.push(heroPower(tx.player));
  }
  expect(powers[1]).toBeGreaterThan(powers[0]);
  expect(powers[2]).toBe(powers[1]);
  expect(codeOf(() => activate(tx, { base_id: 400002 }))).toBe(1705);
});

describe("appearances", () => {
  const {
    equip_appearance_wear: wear,
    equip_appearance_clean: clean,
    equip_appearance_reward: claim,
  } = appearances.requests!;

  test("the wear list is replaced whole, by unlocked ones of different positions", () => {
    const tx = owning([501004, 1], [ItemId.AngelWings, 1]);
    wear!(tx, { base_id: [507001, 501004] });
    // One after the other: an appearance that is not unlocked, two for the same position, and an
    // id that is no appearance. The next check shows that a refused list leaves the former one
    // worn.
    for (const base_id of [[501005], [501001, 501004], [7]]) expect(codeOf(() => wear!(tx, { base_id }))).toBe(1705);
    expect(tx.player.wornAppearances).toEqual([507001, 501004]);
    clean!(tx, {});
    expect(tx.player.wornAppearances).toEqual([]);
  });

  test("one claim pays for all that wait, once", () => {
    const tx = owning([501004, 1], [502004, 1]);
    // Both unlocked appearances are paid in a single entry of 200 diamonds, not in one entry per
    // appearance.
    expect(claim!(tx, {}).reward_list).toMatchObject([{ base_id: ResourceId.Diamond, num: 200 }]);
    expect(claim!(tx, {})).toEqual({ reward_list: [] });
    expect(amountOf(tx.player, ResourceId.Diamond)).toBe(200);
  });
});

describe("wings", () => {
  const levelUp = wings.requests!.wing_lv_up!;

  test("a wing is raised from level 0, and each stage unlocks its appearance", () => {
    // The amounts are exactly what eleven steps cost, which is why the items must be empty
    // afterwards.
    const tx = owning([ItemId.WingFeather, 880], [ItemId.DevilStone, 2]);
    for (let step = 0; step < 11; step++) levelUp(tx, { type: 2 });
    expect(tx.player.wings).toEqual({ 2: 11 });
    expect(tx.player.items).toEqual([]);
    expect(tx.player.appearances.slice(-2).map(({ base_id }) => base_id)).toEqual([508001, 508002]);
  });

  test.each([
    ["the stone for the next stage is missing", 1, 10, 1701],
    ["the highest level is reached", 1, 70, 1705],
    ["there is no such wing", 3, 1, 1705],
  ])("no step when %s", (_why, type, lv, code) => {
    // Plenty of feathers but no stone, so a lack of feathers cannot be the cause of a refusal.
    const tx = owning([ItemId.WingFeather, 9999]);
    // Sets the level directly instead of climbing to it; wing 1 stands just before the step that
    // each case is about.
    tx.player.wings = { 1: lv };
    expect(codeOf(() => levelUp(tx, { type }))).toBe(code);
  });
});
