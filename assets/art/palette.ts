/** The outline of everything that can be touched or fights. */
export const INK = "#0B0E14";

/** Light and base of an icon's two flat halves. */
export const TONES = {
  metal: ["#E4EBF0", "#8FA1B1"],
  gold: ["#FFE9B0", "#D9A441"],
  bone: ["#F3EBD8", "#C9B48A"],
  ember: ["#FFD08A", "#F07A34"],
  leather: ["#C99A74", "#8A6248"],
  blue: ["#B4ECFF", "#3FA4DC"],
  violet: ["#E3BFFF", "#9A5AD8"],
  green: ["#C6F29A", "#5DB848"],
  red: ["#FF9A7A", "#D0402E"],
} as const;

export type Tone = keyof typeof TONES;

const channels = (colour: string) => [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16));
const hex = (values: number[]) =>
  `#${values.map((value) => Math.round(value).toString(16).padStart(2, "0")).join("")}`.toUpperCase();

/** Mixes two colours; a share of 1 is wholly the first. */
export function mix(first: string, second: string, ratio: number): string {
  const other = channels(second);
  return hex(channels(first).map((value, at) => value * ratio + other[at] * (1 - ratio)));
}
