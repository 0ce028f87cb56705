/*
 * Checks the shipped JSON tables as a whole: that ids lead to existing rows, that the files match
 * the generator's output, and that rows agree where they are used together. All tables are read
 * into `rows` and the id sets when the module loads. References are resolved by column name
 * through `COLUMNS` and two name patterns, then by hand for columns whose meaning depends on the
 * table. Faults collect in `dangling`, and one assertion at the end shows them together.
 */
import { expect, test } from "vitest";
import { BattleAttributeId } from "#data/constants/BattleAttribute";
import { getRewardKind, RewardKind } from "#data/constants/RewardKind";
import { SysAdTimesId } from "#data/player/SysAdTimesId";
import { WelfareId } from "#data/player/WelfareId";
import type { TableName } from "#data/rows";
import { FuncOpenId } from "#data/unlocks/FuncOpenId";
import { rowsOf, tableText } from "./shipped";
import { tableTexts } from "./tables";

type Row = Record<string, unknown>;

const names = [...tableTexts().keys()] as TableName[];
/**
 * The names come from the generator but the rows from the shipped files, so a table without a file
 * throws here before any test runs.
 */
const rows = new Map<string, Row[]>(names.map((name) => [name, rowsOf(name) as unknown as Row[]]));
/**
 * A table whose rows have no `id` gets a set without a single number, so whatever is pointed at it
 * is reported.
 */
const idSets = new Map([...rows].map(([name, list]) => [name, new Set(list.map((row) => row["id"] as number))]));
/**
 * The levels of a skill share one `skill_id`: 100201 to 100203 all belong to group 1002.
 */
const skillGroups = new Set(rowsOf("base_skill").map((row) => row.skill_id));

const REWARD_TABLES: Record<RewardKind, TableName> = {
  [RewardKind.Resource]: "base_resource",
  [RewardKind.Item]: "base_item",
  [RewardKind.Equip]: "base_equip",
  [RewardKind.Gem]: "base_gem",
  [RewardKind.Relics]: "base_relics",
  [RewardKind.Appearance]: "base_equip_appearance",
  [RewardKind.AppearanceSuit]: "base_equip_appearance_suit",
  [RewardKind.Rune]: "base_rune",
};

const dangling: string[] = [];
/**
 * 0 and undefined mean no reference and pass. If the target set itself is missing, any other id is
 * reported.
 */
const point = (from: string, id: unknown, target: Set<number> | undefined) => {
  if (id !== 0 && id !== undefined && !target?.has(id as number)) dangling.push(`${from} -> ${id}`);
};
const pointTo = (from: string, id: unknown, table: TableName) => point(from, id, idSets.get(table));
const pointToReward = (from: string, id: number) => pointTo(from, id, REWARD_TABLES[getRewardKind(id)]);

/** Rewards are pairs, one bare pair, or objects from id to amount; -1 stands for no price. */
const rewardIds = (value: unknown): number[] => {
  if (!Array.isArray(value)) return [];
  // A bare pair such as [110009, 16] gives 110009 alone, since the 16 is an amount.
  if (typeof value[0] === "number") return [value[0]];
  // Object keys are strings and the id sets hold numbers, so without the conversion each key would
  // count as dangling. An empty list gives nothing.
  return value.flatMap((entry) => (Array.isArray(entry) ? [entry[0]] : Object.keys(entry).map(Number)));
};

const idsIn = (value: unknown): unknown[] => (Array.isArray(value) ? value : [value]);
const firsts = (value: unknown): unknown[] => (Array.isArray(value) ? value.map((pair) => pair[0]) : []);

/** Columns that mean the same wherever they stand. */
const COLUMNS: Record<string, [table: TableName, ids: (value: unknown) => unknown[]]> = {
  attr: ["base_magic_attr", idsIn],
  attr_id: ["base_magic_attr", idsIn],
  special_base_ids: ["base_magic_attr", idsIn],
  target_ids: ["base_magic_attr", idsIn],
  init_attr: ["base_magic_attr", firsts],
  quality: ["base_equip_quality", idsIn],
  quality_weight: ["base_equip_quality", firsts],
  rune_weight: ["base_equip_quality", firsts],
  waves_ids: ["base_waves", idsIn],
  boss_waves: ["base_waves", idsIn],
  monster_id: ["base_monster", idsIn],
  chase_monster_id: ["base_monster", idsIn],
  drop_id: ["base_drop", idsIn],
  skills: ["base_skill", idsIn],
  skill_list: ["base_skill", idsIn],
  buff_data: ["base_skill_buff", (value) => (value as Row[]).map((buff) => buff["id"])],
  rune_special_id: ["base_rune_special_entry", idsIn],
  appearance_id: ["base_equip_appearance", idsIn],
  appearance_ids: ["base_equip_appearance", idsIn],
  area_id: ["base_arena_area", idsIn],
  advance_id: ["base_arena_area", idsIn],
  eliminate_id: ["base_arena_area", idsIn],
  pre_id: ["base_talent", idsIn],
  next_id: ["base_wing", idsIn],
  slot_id: ["base_rune_slot", idsIn],
};

test("no id in any table points to a row that does not exist", () => {
  for (const [table, list] of rows) {
    for (const row of list) {
      for (const [column, value] of Object.entries(row)) {
        // Tables keyed by level have no `id`, so the level names the row in the report.
        const from = `${table} ${row["id"] ?? row["lv"]}.${column}`;
        if (column.endsWith("reward")) for (const id of rewardIds(value)) pointToReward(from, id);
        // A single id under `attr` gives nothing here and is left to `COLUMNS`.
        if (/attr(_list)?$/.test(column)) for (const id of firsts(value)) pointTo(from, id, "base_magic_attr");
        const relation = COLUMNS[column];
        if (relation) for (const id of relation[1](value)) pointTo(from, id, relation[0]);
      }
    }
  }
  // An effect without `ids` yields [undefined], which `point` passes over.
  for (const { id, effect_data } of rowsOf("base_skill")) {
    for (const effect of effect_data)
      for (const attr of idsIn(effect["ids"])) pointTo(`skill ${id}`, attr, "base_magic_attr");
  }
  // A rune effect names a skill group such as 1002, not the row of one level, so it is looked up
  // in `skillGroups`.
  for (const { id, skill_id, effect_data } of rowsOf("base_rune_special_entry")) {
    point(`rune effect ${id}`, skill_id, skillGroups);
    pointTo(`rune effect ${id}`, effect_data["attr_id"], "base_magic_attr");
    pointTo(`rune effect ${id}`, effect_data["buff_id"], "base_skill_buff");
  }
  for (const { id, skill_id } of rowsOf("base_talent")) pointTo(`talent ${id}`, skill_id, "base_skill");
  for (const { id, args } of rowsOf("base_item")) pointTo(`item ${id}`, args?.["privilege_id"], "base_privilege");
  for (const { id, open_type, open_args } of rowsOf("base_func_open")) {
    // Only under open type 1 is the argument a monster; the other types hold a stage or a day,
    // which would be looked up in the wrong table.
    if (open_type === 1) pointTo(`feature ${id}`, open_args[0], "base_monster");
  }
  const poolLevels = new Set(rowsOf("base_gem_pool_lv").map((row) => row.pool_lv));
  for (const { id, pool_lv } of rowsOf("base_gem_pool")) point(`gem pool ${id}`, pool_lv, poolLevels);
  // Row 2 holds pairs of a monster and its rewards, each reward being id, amount and quality.
  // Without that row the loop throws.
  const firstKills = rowsOf("base_const").find((row) => row.id === 2)?.value as [number, [number, number, number][]][];
  for (const [monster, rewards] of firstKills) {
    pointTo("first kill", monster, "base_monster");
    for (const [id, , quality] of rewards) {
      pointToReward("first kill", id);
      pointTo("first kill", quality, "base_equip_quality");
    }
  }
  // The order counts: the row of `base_numeric_loop` at index 0 is held against the stages, index
  // 1 against hero levels, index 2 against sacrifice levels.
  const loopedRows = [rowsOf("base_class").map((row) => row.id)];
  for (const name of ["base_hero_lv_up", "base_hero_sacrifice_up"] as const)
    loopedRows.push(rowsOf(name).map((row) => row.lv));
  rowsOf("base_numeric_loop").forEach(({ id, loop_id_range: [first, last] }, index) => {
    // Both ends belong to the range, so each number from first to last must have its row.
    for (let row = first!; row <= last!; row++) point(`loop ${id}`, row, new Set(loopedRows[index]));
  });
  expect(dangling).toEqual([]);
});

const looksLikeNumber = (value: string) => /^-?\d+(\.\d+)?$/.test(value);

/** Everything wrong with a value, however deep it lies. */
const faultsOf = (value: unknown): unknown[] => {
  // Fractions and NaN are faults, and so are whole numbers beyond 2 ** 53 - 1, which a double no
  // longer holds reliably.
  if (typeof value === "number") return Number.isSafeInteger(value) ? [] : [value];
  if (typeof value === "string") return looksLikeNumber(value) ? [value] : [];
  return Object.values(value as object).flatMap(faultsOf);
};

test("tables are what the generator makes, with ascending keys, whole numbers and no numbers as text", () => {
  for (const [name, text] of tableTexts()) {
    // Comparing inside the call keeps a failure to one line instead of a diff of the whole table.
    expect(tableText(name) === text, `${name} is stale: npm run tables`).toBe(true);
    const table = JSON.parse(text) as Record<string, Row>;
    // The keys are read from the text because a parsed object lists whole-number keys in ascending
    // order and merges repeated ones, which would hide both faults. Each key must therefore begin
    // its line.
    const keys = [...text.matchAll(/^"(\d+)":/gm)].map((match) => Number(match[1]));
    expect(keys, name).toEqual([...new Set(keys)].sort((a, b) => a - b));
    for (const [key, row] of Object.entries(table)) {
      // `id` is asked first, because rows with an id may carry a level too: skill 100203 has `lv`
      // 3.
      expect(row["id"] ?? row["pool_lv"] ?? row["lv"], name).toBe(Number(key));
      expect(faultsOf(row), `${name} ${key}`).toEqual([]);
    }
  }
});

test("both languages have the same texts", () => {
  // The path climbs out of assets/config, since `tableText` starts there and adds the ending
  // itself.
  const [zh, en] = ["zh", "en"].map((name) => Object.keys(JSON.parse(tableText(`../resources/localization/${name}`))));
  expect(zh).toHaveLength(22);
  expect(en).toEqual(zh);
});

test("rows fit together where the game walks several at once", () => {
  for (const { id, monster_id, count, route } of rowsOf("base_waves")) {
    expect([count.length, route.length], `wave ${id}`).toEqual([monster_id.length, monster_id.length]);
  }
  for (const place of [...rowsOf("base_class"), ...rowsOf("base_dungeon")]) {
    const waves = [...place.waves_ids, ...place.boss_waves];
    expect(new Set(waves).size, `stage ${place.id}`).toBe(waves.length);
  }
  const basicAttacks = new Set(rowsOf("base_skill").flatMap((row) => (row.trigger_type === 0 ? [row.id] : [])));
  for (const { id, skills } of rowsOf("base_monster")) {
    expect(
      skills.some((skill) => basicAttacks.has(skill)),
      `monster ${id}`,
    ).toBe(true);
  }
  for (const { id, skill_list } of rowsOf("base_hero")) {
    expect(
      skill_list.some((skill) => basicAttacks.has(skill)),
      `hero ${id}`,
    ).toBe(true);
  }
  const looks = new Map(rowsOf("base_equip_appearance").map((row) => [row.id, row]));
  for (const { id, position, appearance_id } of rowsOf("base_equip")) {
    // An `appearance_id` of 0 or none is skipped. A missing look gives undefined, which fails the
    // comparison.
    if (appearance_id) expect(looks.get(appearance_id)?.position, `equipment ${id}`).toBe(position);
  }
  const wings = rowsOf("base_wing");
  for (const { id, type, lv, next_id, appearance_id } of wings) {
    if (appearance_id) expect(looks.get(appearance_id)?.tab, `wing ${id}`).toBe(type);
    // A wing leads to the next level of its own type; 0 ends the chain.
    if (next_id) expect(wings.find((wing) => wing.id === next_id)).toMatchObject({ type, lv: lv + 1 });
  }
});

test("no monster of a dungeon has more life than the 32 bits in which survivors are reported", () => {
  const waves = new Set(rowsOf("base_dungeon").flatMap((row) => [...row.waves_ids, ...row.boss_waves]));
  const monsters = new Set(rowsOf("base_waves").flatMap((row) => (waves.has(row.id) ? row.monster_id : [])));
  // A monster without MaxHp gives undefined, which turns the maximum into NaN and fails the
  // comparison.
  const lives = rowsOf("base_monster")
    .filter(({ id }) => monsters.has(id))
    .map(({ init_attr }) => new Map(init_attr).get(BattleAttributeId.MaxHp)!);
  // One bit less than 32, so the number also fits when read as signed.
  expect(Math.max(...lives)).toBeLessThan(2 ** 31);
});

test("the rank bands of an arena settlement join without gap or overlap", () => {
  const ends = new Map<string, number>();
  // Rows must stand in ascending rank within each key. After a band [1, 10] the next must begin at
  // 11; the first begins at 1, because a key not seen yet counts as ending at 0.
  for (const { area_id, settle_type, rank } of rowsOf("base_arena_settle")) {
    const key = `${area_id} ${settle_type}`;
    expect(rank[0], key).toBe((ends.get(key) ?? 0) + 1);
    ends.set(key, rank[1]);
  }
  expect(ends.size).toBe(12);
});

test("every row that code asks for by number is there", () => {
  // The values of a numeric enum also include its names, which the type check drops; members of 0
  // or less are left out.
  const members = (values: object) => Object.values(values).filter((value) => typeof value === "number" && value > 0);
  const numbers = (first: number, last: number) =>
    Array.from({ length: last - first + 1 }, (_, index) => first + index);
  const wanted: [TableName, number[]][] = [
    ["base_magic_attr", members(BattleAttributeId)],
    ["base_sys_ad_times", members(SysAdTimesId)],
    ["base_welfare", members(WelfareId)],
    ["base_func_open", members(FuncOpenId)],
    ["base_arena_area", numbers(1, 6)],
    ["base_class", numbers(1, 630)],
    ["base_const", numbers(1, 13)],
    ["base_dungeon", [...numbers(1, 54), ...numbers(1001, 1100)]],
    ["base_equip_quality", numbers(1, 15)],
    ["base_gem_shop", numbers(1, 4)],
    ["base_hero", [1001]],
    ["base_item", [110002, 110003, 110004, 110005, 110006, 110009]],
    ["base_monster", [100001, 100010, 200003, 200008]],
    ["base_resource", numbers(1, 5)],
    ["base_rune_slot", numbers(1, 12)],
    ["base_rune_special_entry", numbers(2, 18)],
    ["base_skill", [100101]],
    ["base_skill_buff", [1003]],
    ["base_talent", numbers(400000, 400029)],
  ];
  for (const [table, ids] of wanted)
    expect(
      ids.filter((id) => !idSets.get(table)?.has(id)),
      table,
    ).toEqual([]);
  for (const table of ["base_hero_lv_up", "base_hero_sacrifice_up"] as const) {
    expect(rowsOf(table).map((row) => row.lv)).toEqual(numbers(1, 3030));
  }
  expect(rowsOf("base_guide")).toHaveLength(24);
  const firstSkill = rowsOf("base_skill").find((row) => row.id === 100801);
  // The guide quotes the name of skill 100801, so renaming the skill in one table alone fails
  // here.
  expect(rowsOf("base_guide").find((row) => row.id === 30002)?.content).toContain(firstSkill?.name);
});

test("the dungeons and the arena differ in their backdrops from each other and from the stage at which each opens", () => {
  const mapOf = (table: TableName, id: number) => rows.get(table)!.find((row) => row["id"] === id)!["map_res"];
  const [treasury, abyss, arena] = [mapOf("base_dungeon", 1), mapOf("base_dungeon", 1001), mapOf("base_arena_area", 1)];
  expect(new Set([mapOf("base_class", 6), treasury, abyss, arena]).size).toBe(4);
  expect(arena).not.toBe(mapOf("base_class", 16));
});
