import { mkdirSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { parseArgs } from "node:util";
import { buildAssets } from "./assets/build";
import { TestPage } from "./browser/TestPage";
import { everything } from "./picture/everything";
import type { Order, Taken } from "./picture/page";

const HELP = `npm run picture -- <address> [more addresses] <file.png> [--size 720x1280] [--dpr 2]

  ui:Role/prefab/BagView                      a prefab
  common:icon/gem/                            all pictures of a folder
  kit                                         the pieces that screens are made of (resources:kit/ for their pictures)
  battle:spine/role/juese001/skeleton         a figure in each of its clips
  ...skeleton#run   ...skeleton#run@0.3       one clip in steps, one moment
  --all                                       every prefab and every figure

  --after 0.2    how many seconds pass before the picture is taken (1)`;

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    size: { type: "string" },
    dpr: { type: "string", default: "2" },
    all: { type: "boolean", default: false },
    after: { type: "string" },
  },
});
const file = positionals.pop();
const size = /^(\d+)x(\d+)$/.exec(values.size ?? "720x1280");
if (!file?.endsWith(".png") || !size || (positionals.length === 0 && !values.all)) {
  console.log(HELP);
  process.exit(1);
}

// The assets are made while the browser starts; what fails there may not concern this picture.
const [, page] = await Promise.all([buildAssets(), TestPage.open("tools/picture/page.ts")]);
page.page.on("console", (message) => console.log(`  ${message.text()}`));
page.page.on("pageerror", (error) => console.log(`  ${error.message}`));
try {
  const order: Order = {
    addresses: values.all ? everything() : positionals,
    width: Number(size[1]),
    height: Number(size[2]),
    fixed: values.size !== undefined,
    pixels: Number(values.dpr),
    // In a sheet of everything short effects are still to be seen.
    seconds: Number(values.after ?? (values.all ? 0.25 : 1)),
    thumbnail: 0.3,
  };
  const take = (order: Order) =>
    (globalThis as unknown as { takePicture(o: Order): Promise<Taken> }).takePicture(order);
  const { picture, notes } = await page.page.evaluate(take, order);
  for (const note of notes) console.log(`  ${note}`);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, Buffer.from(picture.slice(picture.indexOf(",") + 1), "base64"));
  console.log(file);
} catch (error) {
  // The first line says what is wrong; the rest is the way there.
  console.error((error as Error).message.split("\n")[0]);
  process.exitCode = 1;
} finally {
  await page.close();
}
