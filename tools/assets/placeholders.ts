/*
 * Works out which pictures the config tables name and supplies a drawing for those that are
 * missing. COLUMNS drives the search: each row's cell is joined to the column's folder to form an
 * address, which is stored with the size from the same line. The search is a cached step, and a
 * size from its result is what `placeholder` takes to make a picture.
 */
import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import type { Cache } from "./cache";
import { ROOT } from "./paths";
import type { Picture } from "./pictures";
import type { Products } from "./products";

/** Table columns that name pictures, the folder in which the screens look for them, and the pictures' size. */
const COLUMNS: [columns: string, folder: string, width: number, height: number][] = [
  ["base_resource.icon", "common:icon/res", 80, 80],
  ["base_item.icon", "common:icon/item", 80, 80],
  ["base_equip.icon", "common:icon/equip", 80, 80],
  ["base_equip_appearance.icon", "common:icon/equip", 80, 80],
  ["base_equip_appearance_suit.icon", "common:icon/equip", 80, 80],
  ["base_wing.icon", "common:icon/equip", 80, 80],
  ["base_gem.icon", "common:icon/gem", 80, 80],
  ["base_relics.icon", "common:icon/relics", 160, 160],
  ["base_rune.icon", "common:icon/rune", 80, 80],
  ["base_skill.icon", "common:icon/skill", 128, 128],
  ["base_talent.icon", "common:icon/skill", 128, 128],
  ["base_magic_attr.icon", "common:icon/attr", 48, 48],
  ["base_waves.icon", "common:icon/waveBarIcon", 88, 88],
  ["base_equip_quality.bg", "common:icon/quality", 128, 128],
  ["base_dungeon.tab_bg", "ui:Dungeon/texture", 620, 200],
  ["base_dungeon.des_bg", "ui:Dungeon/texture", 560, 320],
  ["base_dungeon.drop_tip", "ui:Dungeon/texture", 96, 40],
  ["base_sys_ad_times.bg", "ui:AdGetReward", 520, 320],
];

export type Sizes = Record<string, [width: number, height: number]>;

/** The addresses of all pictures that the tables name, with the sizes they should have. */
export function findNamedPictures(cache: Cache): Promise<Sizes> {
  // The part before the dot is the table's name. The Set merges repeats, such as the three columns
  // of `base_dungeon`.
  const tables = [...new Set(COLUMNS.map(([column]) => `assets/config/${column.split(".")[0]}.json`))];
  // The key is constant, so the returned files alone decide whether the search runs again.
  return cache.step("named pictures", "", async () => {
    const named: Sizes = {};
    for (const [column, folder, width, height] of COLUMNS) {
      const [table, field] = column.split(".");
      for (const row of Object.values(readTable(table))) {
        const name = row[field];
        // A cell that is not a string, is empty or holds "0" names no picture. Otherwise "sword"
        // in `base_item.icon` gives `common:icon/item/sword` with 80 by 80. When two columns lead
        // to the same address, the later one in COLUMNS sets the size.
        if (typeof name === "string" && name !== "" && name !== "0") named[`${folder}/${name}`] = [width, height];
      }
    }
    // This source file is listed because an edit to COLUMNS changes the result. A table that does
    // not exist is listed too, so the search runs again once it appears.
    return { files: [...tables, "tools/assets/placeholders.ts"], result: named };
  });
}

function readTable(name: string): Record<string, Record<string, unknown>> {
  try {
    return JSON.parse(readFileSync(resolve(ROOT, `assets/config/${name}.json`), "utf8"));
  } catch (error) {
    // An absent table counts as one without rows. Other failures, such as malformed JSON, are
    // passed on and fail the step.
    if ((error as NodeJS.ErrnoException).code === "ENOENT") return {};
    throw error;
  }
}

/** The placeholder for a missing picture. */
export function placeholder([width, height]: [number, number], products: Products): Picture {
  // The drawing has a square view box and is the same text for every size; only the width and
  // height returned with it differ.
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80">
    <path fill="#0B0E14" d="M26,8 H54 L74,30 V54 L58,72 H22 L6,54 V30 Z"/>
    <path fill="#64788C" d="M27.5,12 H52.5 L70,31.5 V52.5 L56,68 H24 L10,52.5 V31.5 Z"/>
    <path fill="#A9BBCB" d="M27.5,12 H52.5 L44,34 L10,31.5 Z"/>
    <path fill="#2F4558" d="M44,34 L70,31.5 V52.5 L56,68 H40 Z"/>
  </svg>`;
  return { svg: products.put(svg, "svg"), width, height };
}
