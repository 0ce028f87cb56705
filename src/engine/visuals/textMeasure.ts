/** The three faces of the game: one explains, one speaks, one counts. */
export type FontRole = "text" | "title" | "count";

/** First character that is as wide as high: ideographs and what goes with them. */
const FIRST_WIDE = 0x2e80;

/** How wide texts are. Without a screen this rule holds; the renderer puts the real faces in its place. */
export const textMeasure = {
  /** Of one line, without spacing between its letters. */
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
