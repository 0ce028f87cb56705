import type { FontRole } from "../visuals/textMeasure";

/** The fonts of the game: their paths in the bundle "resources", and how a page names them. */
export const FONT_FILES = [
  { path: "font/text", name: "game text", weight: "500" },
  { path: "font/text-bold", name: "game text", weight: "700" },
  { path: "font/title", name: "game title", weight: "900" },
  { path: "font/count", name: "game count", weight: "700" },
];

/** The font of each role, with the device's own for characters that it lacks. "$" is the size. */
const fonts: Record<FontRole, { plain: string; bold: string }> = {
  text: { plain: `500 $ "game text", sans-serif`, bold: `700 $ "game text", sans-serif` },
  title: { plain: `900 $ "game title", serif`, bold: `900 $ "game title", serif` },
  count: { plain: `700 $ "game count", "game text", sans-serif`, bold: `700 $ "game count", "game text", sans-serif` },
};

export function fontOf(font: FontRole, bold: boolean): string {
  return bold ? fonts[font].bold : fonts[font].plain;
}

/**
 * For a platform that gives each file a family name of its own, which then includes the weight.
 * @param families in the order of `FONT_FILES`; null where the device's font has to do
 */
export function useFontFamilies(families: readonly (string | null)[]): void {
  const [text, bold, title, count] = families.map((family) => (family ? `"${family}", ` : ""));
  fonts.text = { plain: `$ ${text}sans-serif`, bold: `$ ${bold}sans-serif` };
  fonts.title.plain = fonts.title.bold = `$ ${title}serif`;
  fonts.count.plain = fonts.count.bold = `$ ${count}${bold}sans-serif`;
}
