import type { FontRole } from "../visuals/textMeasure";

/** The three faces as the page knows them, each with the device's own font for signs that it lacks. "$" is the size. */
const fonts: Record<FontRole, { plain: string; bold: string }> = {
  text: { plain: `500 $ "game text", sans-serif`, bold: `700 $ "game text", sans-serif` },
  title: { plain: `900 $ "game title", serif`, bold: `900 $ "game title", serif` },
  count: { plain: `700 $ "game count", "game text", sans-serif`, bold: `700 $ "game count", "game text", sans-serif` },
};

export function fontOf(font: FontRole, bold: boolean): string {
  return bold ? fonts[font].bold : fonts[font].plain;
}
