import { TestPage } from "#tools/browser/TestPage";

const TABLES = ["base_monster", "base_hero_lv_up"];
/** A phone is about four times slower than the machine that this runs on. */
const SLOWDOWN = 4;
const FRAME_MS = 1000 / 60;
const ROUNDS = 8;

/** The longest time for which a phone draws nothing while a large table is read for the first time. */
export async function run(): Promise<void> {
  for (const table of TABLES) {
    // The best round counts: what else runs on the machine only ever adds.
    let longest = Number.POSITIVE_INFINITY;
    for (let round = 0; round < ROUNDS; round++) longest = Math.min(longest, await firstRead(table));
    const frames = (longest / FRAME_MS).toFixed(2);
    console.log(`tables: longest task while ${table} is first read: ${frames} of a phone's frame (aim: below 1)`);
  }
}

async function firstRead(table: string): Promise<number> {
  const test = await TestPage.open("bench/browser/tables.ts");
  try {
    const session = await test.page.context().newCDPSession(test.page);
    await session.send("Emulation.setCPUThrottlingRate", { rate: SLOWDOWN });
    return await test.page.evaluate<number>(`readTable("${table}")`);
  } finally {
    await test.close();
  }
}
