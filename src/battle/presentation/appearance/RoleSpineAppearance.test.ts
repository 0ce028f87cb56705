/*
 * Checks the look of a role in three stages: building it from equipment, worn appearances and a
 * skin number, reading configured attachments from their various notations, and putting the result
 * on a skeleton. The building tests use the shipped tables, registered in the shared service
 * container, which is disposed after each test. The last test builds the real assets and loads a
 * role from them.
 */
import { afterEach, expect, test, vi } from "vitest";
import { PlayerPrefService } from "#data";
import { shippedTables } from "#data/tables/shippedTables";
import { assets, GameNode, Skeleton } from "#engine";
import { startHeadless } from "#engine/headless";
import { Context, LoggerService } from "#framework";
import { numberToLong } from "#protocol";
import { buildAssets } from "#tools/assets/build";
import { parseConfiguredAttachments } from "./configuredAttachments";
import { type RoleAppearance, RoleSpineAppearance } from "./RoleSpineAppearance";

afterEach(() => Context.getContainer().dispose());

/**
 * Keeps only the slots that differ from the default look, so an empty object means an undressed
 * hero.
 */
const changesOf = ({ attachments }: RoleAppearance) => {
  const bare = RoleSpineAppearance.createDefaultAppearance().attachments;
  return Object.fromEntries([...attachments].filter(([slot, name]) => bare.get(slot) !== name));
};

test("the player shows his appearances over his equipment, and nothing of his ring", async () => {
  const player = new PlayerPrefService();
  for (const service of [player, shippedTables()]) Context.getContainer().register(service);
  const build = () => RoleSpineAppearance.buildCurrentPlayerAppearance();
  expect(changesOf(await build())).toEqual({});

  // Ids from 2 ** 40 upwards do not fit into 32 bits, so the pieces must be matched by their full
  // long ids.
  const worn = [210001, 220001, 240001].map((base_id, at) => ({ id: numberToLong(2 ** 40 + at), base_id }));
  player.initPlayerModel({ equip_list: worn.map(({ id }, at) => ({ id, pos: [1, 2, 4][at] })) });
  const rows = await Promise.all(worn.map(({ base_id }) => shippedTables().readOne("base_equip", "id", base_id)));
  // The last three digits of an appearance id number its attachments: 502009 would give 9.
  const look = (at: number) => rows[at]!.appearance_id! % 1000;
  player.playerModel!.equipList = worn;
  const weapon = { "l-hand-1": `${look(0)}-l-hand-1`, "r-hand-1": `${look(0)}-r-hand-1` };
  expect(changesOf(await build())).toEqual({ ...weapon, maozi: `${look(1)}-maozi` });

  // Of 502003 and 502009 only the later shows, as 9-maozi in place of the equipped one. The weapon
  // stays, since none of these ids covers it.
  player.playerModel!.equipAppearanceWearIds = [502003, 507002, 502009];
  const wings = { "l-wing": "wing-a-01", "r-wing": "wing-a-01" };
  expect(changesOf(await build())).toEqual({ ...weapon, ...wings, maozi: "9-maozi" });
});

test("of two pieces of one position the first is seen, and skins have names by number", async () => {
  Context.getContainer().register(shippedTables());
  const first = await RoleSpineAppearance.buildAppearanceFromEquipBaseIds([210001]);
  // The second weapon and the id 0 change nothing, while skin number 3 is named pf2, one lower.
  const both = await RoleSpineAppearance.buildAppearanceFromEquipBaseIds([210001, 210002, 0], undefined, 3);
  expect(changesOf(both)).toEqual(changesOf(first));
  expect([first.skinName, both.skinName]).toEqual(["default", "pf2"]);
});

// Position 2 takes a single name, so a second one in a list is dropped. Keys and values are
// trimmed, a blank value turns into null, and an entry without a key or an equals sign is left
// out. Input that yields no entry at all gives null, not an empty map.
test.each<[unknown, Record<string, string | null> | null]>([
  [["9-maozi", "surplus"], { maozi: "9-maozi" }],
  ['["9-maozi"]', { maozi: "9-maozi" }],
  [[null], { maozi: null }],
  ["maozi=3-maozi; slot_head= ;nothing", { maozi: "3-maozi", slot_head: null }],
  [{ " l-wing ": "wing-a-01", "": "lost" }, { "l-wing": "wing-a-01" }],
  ["7", null],
  [[], null],
  ["", null],
])("attachments written as %j", (raw, expected) => {
  const parsed = parseConfiguredAttachments(raw, { position: 2 });
  expect(parsed && Object.fromEntries(parsed)).toEqual(expected);
});

test("a figure is dressed without a break in its animation; what it lacks is told and skipped", async () => {
  const game = await startHeadless({ assets: (await buildAssets({ log: () => {} })).folder });
  Context.getContainer().register(new LoggerService());
  const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  const battle = await assets.loadBundle("battle");
  const skeleton = new GameNode().addComponent(Skeleton);
  skeleton.data = await battle.load("spine/role/juese001/skeleton", "skeleton");
  const track = skeleton.play("idle", true);
  const appearance = {
    skinName: "pf3",
    attachments: new Map([
      ["tail", "long"],
      ["maozi", "3-maozi"],
      ["l-wing", ""],
    ]),
  };
  RoleSpineAppearance.applyToSkeleton(skeleton, appearance);
  // The very same track object shows that changing the skin did not restart the animation.
  expect(skeleton.track).toBe(track);
  expect(warn.mock.calls.flat().join()).toMatch(/slot=tail, attachment=long/);

  // The spy still runs the real method; it only records that the name arrives without its
  // surrounding blanks.
  const reset = vi.spyOn(skeleton, "keyedPartsToSetup");
  RoleSpineAppearance.clearAnimationResidue(skeleton, " normalA ");
  expect(reset.mock.calls).toEqual([["normalA"]]);
  expect(game.errors).toEqual([]);
  warn.mockRestore();
});
