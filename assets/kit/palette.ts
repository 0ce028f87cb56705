import { type Color, parseColor } from "#engine";

const hex = (code: string): Color => parseColor(code)!;

/** The colours of the game by name. Ember marks the main action, gold a reward that can be claimed. */
export const colors = {
  ink: hex("#0B0E14"),
  night9: hex("#101823"),
  night8: hex("#17222F"),
  night7: hex("#213142"),
  night6: hex("#2F4558"),
  steel: hex("#64788C"),
  /** Text of what is locked or switched off; `steel` is too dark to read. */
  mist: hex("#8FA3B7"),
  steelLight: hex("#A9BBCB"),
  bone: hex("#F3EBD8"),
  boneDim: hex("#BDB6A4"),
  brassLight: hex("#FFE0A0"),
  brass: hex("#D9A441"),
  brassDark: hex("#8C5A22"),
  emberLight: hex("#FFB05C"),
  ember: hex("#E8642A"),
  emberDark: hex("#A9331A"),
  good: hex("#7BD65A"),
  bad: hex("#E8483C"),
  crystal: hex("#5CC8F0"),
  /** Text on gold. */
  umber: hex("#3A220A"),
  black: hex("#000000"),
  white: hex("#FFFFFF"),
} as const;

/** Name texts by quality, 1 to 8; 0 stands for none. */
export const qualityColors: readonly Color[] = [
  "#F3EBD8",
  "#D6DDE3",
  "#B4F08A",
  "#A8DCFF",
  "#E3BFFF",
  "#FFF0A8",
  "#FFB0A0",
  "#FFFFFF",
  "#FFF6D8",
].map(hex);

/** Text outlines, by the background behind the text. */
export const outlineOn = {
  scenery: { color: colors.ink, width: 2 },
  ember: { color: hex("#4A1810"), width: 1.25 },
  steel: { color: hex("#15202C"), width: 1.25 },
} as const;
