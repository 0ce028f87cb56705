/*
 * Cuts the game's fonts down to the characters found in its source texts and returns each font's
 * asset path with the name of its product. The character step runs first, because the hash of its
 * result is the key of every font step: a new character cuts all fonts again, while an edit that
 * adds none leaves them kept. The cutting itself runs in a worker thread, from a small program
 * bundled for each font.
 */
import { readFileSync } from "node:fs";
import { join, resolve } from "node:path";
import { type Cache, hashOf } from "./cache";
import { bundleModules, runModule } from "./modules";
import { ROOT } from "./paths";
import type { Products } from "./products";
import { listFiles } from "./sources";

const PACKAGES = "node_modules/@fontsource";
const FONT_FILES = {
  /** Titles, buttons and tabs. */
  "font/title": "noto-serif-sc/files/noto-serif-sc-chinese-simplified-900-normal.woff2",
  /** Body text. */
  "font/text": "noto-sans-sc/files/noto-sans-sc-chinese-simplified-500-normal.woff2",
  /** Names and labels. */
  "font/text-bold": "noto-sans-sc/files/noto-sans-sc-chinese-simplified-700-normal.woff2",
  /** Numbers. */
  "font/count": "barlow-semi-condensed/files/barlow-semi-condensed-latin-700-normal.woff2",
};

/** The sources that contain the game's texts. */
const TEXTS = /\.(tsx?|json)$/;
/**
 * TEXTS matches test files too, so they are excluded separately; their characters would only
 * enlarge the fonts.
 */
const TESTS = /\.test\.tsx?$/;
const TEXT_FOLDERS = ["assets", "src", "server"];
/** Latin letters of European keyboards: a name that mixes two fonts looks broken. */
const ALWAYS = [charactersFrom(" ", "~"), charactersFrom("À", "ÿ")].flat();

/** Subsets the fonts to the characters that the game can show. Others, in names and mails, use the system font. */
export async function makeFonts(cache: Cache, products: Products): Promise<[path: string, product: string][]> {
  const characters = await findCharacters(cache);
  const cut = async ([path, file]: [string, string]): Promise<[string, string]> => {
    // The key covers the characters, and the returned files cover the font and the cutting code,
    // so a change to either one runs the step again.
    const font = await cache.step(`font ${path}`, hashOf(characters), async () => {
      const source = `${PACKAGES}/${file}`;
      return { files: [source, "tools/assets/font/post.ts"], result: await cutFont(source, characters, products) };
    });
    return [path, font];
  };
  return Promise.all(Object.entries(FONT_FILES).map(cut));
}

async function findCharacters(cache: Cache): Promise<string> {
  const files = TEXT_FOLDERS.flatMap(listFiles).filter((file) => TEXTS.test(file) && !TESTS.test(file));
  // The key is the list of names, so an added or removed file starts a new search; edits inside
  // the files are noticed through the returned `files`.
  return cache.step("characters", hashOf(files.join()), async () => {
    const found = new Set(ALWAYS);
    for (const file of files) for (const character of readFileSync(resolve(ROOT, file), "utf8")) found.add(character);
    // Drops line breaks, tabs and other control characters below the space. Sorting makes the same
    // set give the same string, whatever file a character was found in first, so the font keys
    // stay stable.
    const result = [...found].filter((character) => character >= " ").sort();
    return { files, result: result.join("") };
  });
}

function charactersFrom(first: string, last: string): string[] {
  const start = first.charCodeAt(0);
  // Both ends are included: " " to "~" is 32 to 126, which gives 126 - 32 + 1 = 95 characters.
  return Array.from({ length: last.charCodeAt(0) - start + 1 }, (_, at) => String.fromCharCode(start + at));
}

async function cutFont(file: string, characters: string, products: Products): Promise<string> {
  // JSON.stringify turns the path and the characters into valid string literals, with quotes and
  // backslashes escaped.
  const program = `
    import { postFont } from "./tools/assets/font/post";
    void postFont(${JSON.stringify(resolve(ROOT, file))}, ${JSON.stringify(characters)});`;
  const modules = await bundleModules(new Map([[`font ${file}`, program]]), join(products.folder, "../modules"));
  const module = modules.get(`font ${file}`)!;
  // A program that does not build comes back with a null file and its message instead of throwing.
  if (!module.file) throw new Error(module.error);
  return products.put(await runModule<Uint8Array>(module.file), "woff2");
}
