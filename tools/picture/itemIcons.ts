/*
 * Draws sample item icons as subjects for a sheet. It loads the bundles, then reads one table per
 * kind and starts its twelve icons without waiting for them. They share `subjects`, whose length
 * also picks the row for the next icon.
 */
import { iconKinds } from "#data/items/iconKinds";
import { type IconOptions, UICommonService } from "#data/items/UICommonService";
import { JsonReader } from "#data/tables/JsonReader";
import { TableReaderService } from "#data/tables/TableReaderService";
import { assets, GameNode } from "#engine";
import { Context } from "#framework/Context";
import type { Subject } from "./subjects";

const SIZE = 128;
const QUALITIES = 8;

/** What an icon can show besides its picture and frame. */
const VARIANTS: [caption: string, num: number, options: IconOptions][] = [
  ["级别", 1, { lv: 128, equip: { lv: 128 } }],
  ["数量", 1_286_000, {}],
  ["名称", 1, { showName: true }],
  ["已装备", 1, { isEquip: true, lb: "" }],
];

/** The item icon for every kind of reward: at each quality, then with level, count, name and mark. */
export async function itemIcons(): Promise<Subject[]> {
  await Promise.all(["common", "config"].map((bundle) => assets.loadBundle(bundle)));
  const tables = new TableReaderService({ TableReaderClass: JsonReader, bundleName: "config", pathPrefix: "" });
  Context.getContainer().register(tables);
  const icons = new UICommonService();

  const subjects: Promise<Subject>[] = [];
  for (const { table } of Object.values(iconKinds)) {
    const rows = (await tables.read(table)) as { id: number }[];
    const draw = async (name: string, num: number, options: IconOptions): Promise<Subject> => {
      const node = new GameNode(name);
      // Read before the first await, so the length is still the count before this icon is pushed.
      // Steps of 7 vary the items: with 10 rows, the first three icons take rows 0, 7 and 4.
      const row = rows[(subjects.length * 7) % rows.length]!;
      await icons.setIcon(node, row.id, num, options);
      return { caption: name, node, width: SIZE, height: SIZE };
    };
    const kind = table.split("_").at(-1);
    for (let quality = 1; quality <= QUALITIES; quality++) subjects.push(draw(`${kind} ${quality}`, 1, { quality }));
    for (const [name, num, options] of VARIANTS) subjects.push(draw(name, num, { quality: 4, ...options }));
  }
  // Keeps the order of the pushes, whichever icon is ready first; one that fails rejects the whole
  // sheet.
  return Promise.all(subjects);
}
