/*
 * Holds the config tables against what the recipes really produce. While the module loads, the
 * matched recipes run and their results gather in one record, keyed by bundle, folder and name;
 * the tests then look up the names they read from the tables there. The hero's skeleton is fetched
 * at load too, so without it no test runs. Further tests compare skeletons, clips and picture
 * sizes with what the fight needs.
 */
import { readFileSync } from "node:fs";
import { posix } from "node:path";
import { expect, test } from "vitest";
import type { Made, MadeClip, MadePicture, MadeSkeleton, Recipe } from "#recipe";
import type { Cache } from "#tools/assets/cache";
import { findNamedPictures } from "#tools/assets/placeholders";

type Row = Record<string, never> & {
  id: number;
  action_name?: string | string[];
  effect?: string;
  position: number;
  skill_id: number;
  skills: number[];
  model_id: string;
  spine_attachments: string[];
};

/**
 * Attachments are keyed by slot first and by their own name second.
 */
interface Skeleton {
  skins: { attachments: Record<string, Record<string, { path: string }>> }[];
  animations: Record<string, { slots?: Record<string, { attachment?: object }>; events?: object[] }>;
}

const recipes = import.meta.glob<{ default: Recipe }>([
  "../{common,ui,battle}/**/*.recipe.ts",
  "../audio/SFX/*.recipe.ts",
]);
const made: Record<string, Made> = {};
for (const [file, load] of Object.entries(recipes)) {
  // The recipe's own file name drops out of the key: "../audio/SFX/hits.recipe.ts" gives the
  // bundle "audio" and the folder "SFX/", so its sound "cut" becomes "audio:SFX/cut".
  const [, bundle, folder] = /^\.\.\/(\w+)\/(.*?)[^/]*$/.exec(file)!;
  for (const [name, one] of Object.entries(await (await load()).default())) {
    made[`${bundle}:${posix.join(folder, name)}`] = one;
  }
}

const table = (name: string): Row[] =>
  Object.values(JSON.parse(readFileSync(new URL(`../config/${name}.json`, import.meta.url), "utf8")));
const skeletonOf = (kind: string, model: string) =>
  (made[`battle:spine/${kind}/${model}/skeleton`] as MadeSkeleton).json as Skeleton;
const hero = skeletonOf("role", "juese001");
/**
 * A pattern that matches nothing gives an empty set, which fails against an expected size.
 */
const sizes = (pattern: RegExp) =>
  new Set(Object.keys(made).flatMap((name) => (pattern.test(name) ? [sizeOf(made[name] as MadePicture)] : [])));
const sizeOf = ({ width, height }: MadePicture) => `${width} x ${height}`;

test("every picture and sound that a table names is made, in its size", async () => {
  // Makes each step anew and hands on its bare result, so no stored answer can hide a change.
  const always = {
    step: async (_: string, __: string, make: () => Promise<{ result: object }>) => (await make()).result,
  };
  const named = await findNamedPictures(always as unknown as Cache);
  const wrong = Object.entries(named).filter(
    ([name, [width, height]]) => !made[name] || sizeOf(made[name] as MadePicture) !== `${width} x ${height}`,
  );
  expect(wrong).toEqual([]);
  // An empty list of names would pass the check above.
  expect(Object.keys(named).length).toBeGreaterThan(200);

  const sounds = ["base_skill", "base_monster", "base_hero"]
    .flatMap(table)
    .flatMap((row) => [row["sound"], row["sound1"], row["sound2"]] as (string | undefined)[]);
  const silent = [...new Set(sounds)].filter((name) => name && name !== "0" && !made[`audio:SFX/${name}`]);
  expect(silent).toEqual([]);
});

/** The slots that a look of a position fills, in the order of its attachments. */
const SLOTS: Record<number, string[]> = {
  1: ["l-hand-1", "r-hand-1"],
  2: ["maozi"],
  3: ["slot_clothes", "l-hand-2", "r-hand-2"],
  5: ["l-leg", "r-leg"],
  6: ["l-shoe", "r-shoe"],
  7: ["l-wing", "r-wing"],
};

test("the hero has every look, and no clip takes it off", () => {
  const [{ attachments }] = hero.skins;
  // The place in the list picks the slot: at position 3 the second name must be in "l-hand-2". A
  // position without slots, or more names than slots, throws instead of being listed.
  const missing = table("base_equip_appearance").flatMap(({ position, spine_attachments }) =>
    spine_attachments.filter((name, at) => !attachments[SLOTS[position][at]][name]),
  );
  expect(missing).toEqual([]);
  // An attachment key replaces what the slot shows while the clip plays, so a keyed body slot
  // would lose its equipped look. Colour keys do no such harm and are not counted.
  const keyed = Object.values(hero.animations).flatMap(({ slots = {} }) =>
    Object.keys(slots).filter((slot) => slots[slot].attachment),
  );
  expect([...new Set(keyed)]).toEqual(["slash"]);
});

test("every unit has the clips of its skills, with one blow each", () => {
  const skills = table("base_skill");
  const clipsOf = (ids: number[]) =>
    skills.filter(({ id }) => ids.includes(id)).flatMap(({ action_name }) => action_name ?? []);
  const units = new Map<Skeleton, string[]>();
  units.set(hero, clipsOf(skills.filter(({ skill_id }) => skill_id < 2000).map(({ id }) => id)));
  for (const { model_id, skills } of table("base_monster")) {
    const skeleton = skeletonOf("enemy", model_id);
    // Monsters of one model share one skeleton object; the first row with it decides which clips
    // are checked.
    if (!units.has(skeleton)) units.set(skeleton, clipsOf(skills));
  }
  for (const [{ animations }, clips] of units) {
    expect(clips.length).toBeGreaterThan(0);
    // A missing clip yields undefined and fails here under its name.
    for (const clip of clips) expect(animations[clip]?.events, clip).toHaveLength(1);
    expect(Object.keys(animations)).toEqual(expect.arrayContaining(["idle", "run", "died"]));
  }
});

test("effects end or last as the fight expects, and its pictures fit each other", () => {
  const loops = (name: string) => (made[`battle:prefab/effects/${name}/animation`] as MadeClip).clip.loop;
  // Drops empty cells and one-character entries such as "0".
  const named = (of: string) =>
    [...new Set(table(of).map(({ effect }) => effect ?? ""))].filter((name) => /^\w{2,}$/.test(name));
  const skills = named("base_skill");
  // A shot flies until it meets somebody; everything else is over with its clip.
  expect(skills.filter((name) => loops(`skillEffect/${name}`))).toEqual(["shot"]);
  const buffs = named("base_skill_buff");
  expect(buffs.filter((name) => !loops(`buffEffect/${name}`))).toEqual([]);
  // The product is zero if either list is empty, so neither check above can pass on nothing.
  expect(skills.length * buffs.length).toBeGreaterThan(20);

  expect(sizes(/pb_xuetiao/)).toEqual(new Set(["96 x 12"]));
  expect(sizes(/^battle:map\//)).toEqual(new Set(["720 x 1680"]));
});
