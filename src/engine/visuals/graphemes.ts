/**
 * A grapheme cluster: a letter with its accents, the parts of an emoji, the pair of letters of a flag. Where
 * letters join into words, as in Arabic or Hindi, it is the whole word.
 */
const GRAPHEMES =
  /\p{RI}{2}|[\u0590-\u0dff\ufb1d-\ufdff\ufe70-\ufefe]+|.(?:\u200d.|\p{M}|[\u{1f3fb}-\u{1f3ff}\u{e0020}-\u{e007f}])*/gsu;

export function graphemesOf(text: string): readonly string[] {
  return text.match(GRAPHEMES) ?? [];
}

/** Emoji have colours of their own. */
const COLORED = /\p{Emoji_Presentation}|\ufe0f/u;

export function isColored(grapheme: string): boolean {
  return COLORED.test(grapheme);
}
