/** The game's three fonts: body text, titles and numbers. */
export type FontRole = "text" | "title" | "count";

/** The first full-width character: ideographs and their punctuation follow. */
const FIRST_WIDE = 0x2e80;

/** Measures texts. Headless runs use this estimate; the renderer replaces it with the real font metrics. */
export const textMeasure = {
  /** The width of one line, without spacing between its letters. */
  width(text: string, fontSize: number, _font: FontRole, _bold = false): number {
    let sum = 0;
    for (let i = 0; i < text.length; i++) {
      const code = text.codePointAt(i)!;
      if (code > 0xffff) i++;
      sum += code >= FIRST_WIDE ? fontSize : fontSize / 2;
    }
    return sum;
  },
};
