/*
 * Checks that the effects, sounds, skeletons and map pictures named in the shipped tables exist in
 * the built assets. Each entry of the list pairs the names from some column with a function that
 * turns a name into a bundle address. The test builds the assets, reads which paths the bundles
 * hold and looks for addresses without one.
 */
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { buildAssets } from "../assets/build";
import { rowsOf } from "./shipped";

/** What stands for "none" in the columns that name effects and sounds. */
const NONE = new Set([undefined, "", "0"]);

/**
 * Each pattern has one asterisk, and a string pattern replaces just the first.
 */
const effect = (folder: string) => (name: string) => `battle:prefab/effects/${folder}`.replace("*", name);
const sound = (name: string) => `audio:SFX/${name}`;
const maps = [...rowsOf("base_class"), ...rowsOf("base_dungeon"), ...rowsOf("base_arena_area")];

/** Everything but pictures, for which the asset build says itself what is missing. */
const named: [names: (string | undefined)[], address: (name: string) => string][] = [
  [rowsOf("base_skill").map((row) => row.effect), effect("skillEffect/*/prefab")],
  [rowsOf("base_skill_buff").map((row) => row.effect), effect("buffEffect/*/prefab")],
  [rowsOf("base_equip_quality").map((row) => row.effect), effect("dropEffect/*/animation")],
  [rowsOf("base_skill").map((row) => row.sound), sound],
  [[...rowsOf("base_monster"), ...rowsOf("base_hero")].flatMap((row) => [row.sound1, row.sound2]), sound],
  [rowsOf("base_hero").map((row) => row.model_id), (name) => `battle:spine/role/${name}/skeleton`],
  [rowsOf("base_monster").map((row) => row.model_id), (name) => `battle:spine/enemy/${name}/skeleton`],
  ...[1, 2, 3].map((part): [string[], (name: string) => string] => [
    maps.map((row) => row.map_res),
    (name) => `battle:map/${name}/bg/${part}`,
  ]),
];

// Two minutes, because the test runs a real asset build.
test("everything that the tables name exists", { timeout: 120_000 }, async () => {
  const { folder, placeholders } = await buildAssets({ log: () => {} });
  // The bundle prefix gives the index keys the same form as the addresses.
  const paths = new Set(
    ["audio", "battle"].flatMap((bundle) =>
      Object.keys(JSON.parse(readFileSync(join(folder, bundle, "index.json"), "utf8"))).map(
        (path) => `${bundle}:${path}`,
      ),
    ),
  );
  const addresses = named.flatMap(([names, address]) =>
    names.filter((name): name is string => !NONE.has(name)).map(address),
  );
  // Comparing with an empty list makes a failure print the missing addresses, each once.
  expect([...new Set(addresses)].filter((address) => !paths.has(address))).toEqual([]);
  expect(placeholders).toEqual([]);
});
