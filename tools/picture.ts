/*
 * Takes a picture of parts of the game, or of the running game, and writes it to a PNG file. The
 * arguments are read and checked first; then the word `game` as first address leads to
 * `photographGame`, and anything else to `photographParts`. Both build the assets and return the
 * bytes of the picture, which are written in one place, where errors of either are also reported.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { parseArgs } from "node:util";
import { buildAssets } from "./assets/build";
import { TestPage } from "./browser/TestPage";
import { everything } from "./picture/everything";
import type { Order, Taken } from "./picture/page";

const HELP = `npm run picture -- <address> [more addresses] <file.png> [--size 720x1280] [--dpr 2] [--after 1]

  ui:Login/LoginView                          a prefab
  common:icon/gem/                            all pictures of a folder
  kit                                         the pieces that screens are made of
  items                                       the icon of every kind of reward, at every quality
  battle:spine/role/juese001/skeleton         a figure in each of its clips
  ...skeleton#run   ...skeleton#run@0.3       one clip in steps, one moment
  --all                                       every prefab and every figure
  game --steps "tap UI/a/b; type UI/c text; text UI/d; key Escape; wait 2"
                                              the running game, after these steps; also
                                              login name; control set {"values":{"stage":12}}
  game --steps ... --strip 12 [--every 0.05] [--band 300,520]
                                              so many frames of it on one sheet; of each, 520 rows from row 300 on

  --after 0.2    how many seconds pass before the picture is taken`;

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    size: { type: "string" },
    dpr: { type: "string", default: "2" },
    all: { type: "boolean", default: false },
    after: { type: "string" },
    strip: { type: "string" },
    every: { type: "string", default: "0.05" },
    band: { type: "string" },
    steps: { type: "string", default: "" },
  },
});
/**
 * The last argument is the file, and `pop` removes it, so `positionals` holds just the addresses
 * from here on.
 */
const file = positionals.pop();
const size = /^(\d+)x(\d+)$/.exec(values.size ?? "720x1280");
if (!file?.endsWith(".png") || !size || (positionals.length === 0 && !values.all)) {
  console.log(HELP);
  process.exit(1);
}

const [width, height, dpr] = [Number(size[1]), Number(size[2]), Number(values.dpr)];
try {
  const picture = positionals[0] === "game" ? await photographGame() : await photographParts();
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, picture);
  console.log(file);
} catch (error) {
  // The first line says what is wrong; the rest is the way there.
  console.error((error as Error).message.split("\n")[0]);
  process.exitCode = 1;
}

async function photographGame(): Promise<Buffer> {
  await buildAssets();
  // Only this needs the whole game to compile.
  const { playGame } = await import("./picture/playGame");
  // `300,520` gives a band from row 300 that is 520 high. With `300` alone `rows` is undefined and
  // there is no band. The band travels inside `strip`, so it has no effect without `--strip`.
  const [top, rows] = values.band?.split(",").map(Number) ?? [];
  const band = rows ? { top: top ?? 0, height: rows } : undefined;
  const strip = values.strip ? { frames: Number(values.strip), seconds: Number(values.every), band } : undefined;
  return playGame(values.steps, width, height, dpr, strip);
}

async function photographParts(): Promise<Buffer> {
  // The page is bundled and opened while the assets are made, which saves time; the picture is
  // ordered only when both are done.
  const [, opened] = await Promise.all([buildAssets(), TestPage.open("tools/picture/page.ts")]);
  const { page, close } = opened;
  page.on("console", (message) => console.log(`  ${message.text()}`));
  page.on("pageerror", (error) => console.log(`  ${error.message}`));
  // `fixed` tells a size that was asked for from the default of 720x1280, which is why it looks at
  // `values.size` and not at `width`. `seconds` is what `--after` says, else 0.1 with `--all` and
  // 1 without.
  const order: Order = {
    addresses: values.all ? everything() : positionals,
    width,
    height,
    fixed: values.size !== undefined,
    pixels: dpr,
    // In a sheet of everything short effects are still to be seen.
    seconds: Number(values.after ?? (values.all ? 0.1 : 1)),
    thumbnail: 0.3,
  };
  try {
    type Global = { takePicture(order: Order): Promise<Taken> };
    // The function runs inside the browser, where variables of this process do not exist, so the
    // order is passed as an argument and must be plain data. The page has to offer `takePicture`
    // as a global.
    const taken = await page.evaluate((order) => (globalThis as unknown as Global).takePicture(order), order);
    for (const note of taken.notes) console.log(`  ${note}`);
    // The picture arrives as text: what follows the first comma is the image in base64, what
    // precedes it is cut off.
    return Buffer.from(taken.picture.slice(taken.picture.indexOf(",") + 1), "base64");
  } finally {
    // Also runs when the picture fails; otherwise the browser and the page's server would stay
    // open and keep the process alive.
    await close();
  }
}
