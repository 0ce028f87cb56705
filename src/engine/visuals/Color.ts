/** Each part from 0 to 255; fractions are kept. */
export interface Color {
  r: number;
  g: number;
  b: number;
  a: number;
}

export const WHITE: Readonly<Color> = Object.freeze({ r: 255, g: 255, b: 255, a: 255 });

/** "#RRGGBB" or "#RRGGBBAA"; null for anything else. */
export function parseColor(text: string): Color | null {
  if (!/^#([0-9a-f]{6}|[0-9a-f]{8})$/i.test(text)) return null;
  const part = (at: number): number => Number.parseInt(text.slice(at, at + 2), 16);
  return { r: part(1), g: part(3), b: part(5), a: text.length === 9 ? part(7) : 255 };
}
