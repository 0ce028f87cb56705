/*
 * Builds the assets, starts a game server with a prepared player, opens the page against it and
 * runs the chosen walks one after another. All walks share one tour; after each, its pictures are
 * written singly and joined into a sheet. The login walk has to run first, because the others
 * start inside the game. Page and server are closed even if a walk throws.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { join, relative } from "node:path";
import { parseArgs } from "node:util";
import sharp from "sharp";
import { buildAssets } from "../assets/build";
import { ROOT } from "../assets/paths";
import { startGameServer } from "../browser/gameServer";
import { TestPage } from "../browser/TestPage";
import { createRichPlayer } from "./richPlayer";
import { logIn, SHEETS } from "./sheets";
import { Tour } from "./Tour";

const HELP = `npm run screens -- [sheets] [--size 720x1280] [--readme]

Photographs the running game into build/screens: each screen alone, and side by side in sheet-*.png.
  sheets     some of ${Object.keys(SHEETS).join(", ")}; default all
  --readme   also renews the pictures of the README`;

const FOLDER = join(ROOT, "build/screens");
const SHEET = { columns: 4, width: 500, gap: 8 };
const README = { folder: join(ROOT, "docs/pictures"), names: ["battle", "lobby", "bag", "arena"], width: 432 };

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { size: { type: "string", default: "720x1280" }, readme: { type: "boolean" }, help: { type: "boolean" } },
});
/**
 * `720x1280` gives 720 and 1280. With `720` alone the height is undefined, and with letters it is
 * NaN; the check below refuses both, as well as zero.
 */
const [width, height] = values.size.split("x").map(Number);
if (values.help || !width || !height || positionals.some((name) => !Object.hasOwn(SHEETS, name))) {
  console.log(HELP);
  process.exit(values.help ? 0 : 1);
}

await buildAssets();
mkdirSync(FOLDER, { recursive: true });
const { server, settings } = await startGameServer();
await createRichPlayer(server);
const { page, close } = await TestPage.open("tools/screens/page.ts", [], {
  settings,
  window: { viewport: { width, height } },
  watch(page) {
    page.on("pageerror", (error) => console.log(`  ${error.message}`));
    page.on("console", (message) => message.type() === "error" && console.log(`  ${message.text()}`));
  },
});
const tour = new Tour(page, server.control);
try {
  await makeSheet("login", logIn);
  for (const name of positionals.length > 0 ? positionals : Object.keys(SHEETS)) await makeSheet(name, SHEETS[name]!);
} finally {
  await close();
  await server.stop();
}

/** A walk that gets stuck ends its sheet with a picture of the place, and fails the command. */
async function makeSheet(sheet: string, walk: (tour: Tour) => Promise<void>): Promise<void> {
  // The map belongs to the shared tour, so the previous sheet's pictures would otherwise appear
  // again in this one.
  tour.pictures.clear();
  await walk(tour).catch(async (error: Error) => {
    console.error(`${sheet}: ${error.message}`);
    // Setting the code instead of exiting lets the remaining sheets run and the `finally` block do
    // its work.
    process.exitCode = 1;
    await tour.take(`${sheet}-stuck`);
    await tour.closePopups();
  });
  const cells: Buffer[] = [];
  for (const [name, png] of tour.pictures) {
    writeFileSync(join(FOLDER, `${name}.png`), png);
    cells.push(await sharp(png).resize(SHEET.width).toBuffer());
    if (values.readme && README.names.includes(name)) await saveForReadme(name, png);
  }
  const file = join(FOLDER, `sheet-${sheet}.png`);
  // Joining is for two or more pictures, so a single one is written as it is. Five cells make a
  // row of four and a row of one.
  const joined =
    cells.length > 1 ? sharp(cells, { join: { across: SHEET.columns, shim: SHEET.gap } }) : sharp(cells[0]);
  await joined.toFile(file);
  console.log(`${relative(ROOT, file)}: ${[...tour.pictures.keys()].join(", ")}`);
}

async function saveForReadme(name: string, png: Buffer): Promise<void> {
  mkdirSync(README.folder, { recursive: true });
  await sharp(png)
    .resize(README.width)
    .webp({ quality: 88 })
    .toFile(join(README.folder, `${name}.webp`));
}
