/*
 * Builds glows as SVG markup and keeps no state between calls. Burst, ring and cut each have a
 * small path builder that runs three times, for the outer, middle and core tone, with smaller
 * measures each time. SVG paints in the order written, so the outer tone must come first or it
 * would cover the brighter ones.
 */
import type { MadePicture } from "#recipe";
import { picture } from "./drawing";

/** Light has no outline: three flat tones, the brightest inside. */
export type Glow = readonly [outer: string, middle: string, core: string];

export const GLOWS = {
  ember: ["#F0622A", "#FFB45C", "#FFFBEA"],
  blue: ["#2E8CD0", "#9CE4FF", "#FFFFFF"],
  violet: ["#8446C8", "#D3A4FF", "#FFFFFF"],
  green: ["#46A83C", "#B4F08A", "#FBFFF0"],
  gold: ["#D9932A", "#FFE08A", "#FFFEF0"],
  red: ["#C42E2A", "#FF8A6A", "#FFF6EC"],
  steel: ["#6E8CA6", "#C4D8E6", "#FFFFFF"],
} satisfies Record<string, Glow>;

/** A star with long and short rays, as blows throw it. */
export function burst(size: number, rays: number, [outer, middle, core]: Glow): MadePicture {
  const middleOf = size / 2;
  const star = (radius: number, waist: number) => {
    const points = Array.from({ length: rays * 2 }, (_, at) => {
      // Odd points are the notches between the rays, even ones the tips, and every second tip is
      // cut to 0.68. With 8 rays, points 0, 4, 8 and 12 are long; an odd number of rays puts two
      // long ones side by side.
      const reach = at % 2 === 1 ? waist : radius * (at % 4 === 0 ? 1 : 0.68);
      const angle = (at * Math.PI) / rays - Math.PI / 2;
      return `${(middleOf + Math.cos(angle) * reach).toFixed(1)},${(middleOf + Math.sin(angle) * reach).toFixed(1)}`;
    });
    return `M${points.join(" L")} Z`;
  };
  return picture(
    size,
    size,
    `<path fill="${outer}" d="${star(middleOf, size * 0.2)}"/><path fill="${middle}" d="${star(size * 0.36, size * 0.15)}"/>
    <path fill="${core}" d="${star(size * 0.22, size * 0.1)}"/>`,
  );
}

/** A ring on the ground, thicker in front than behind. */
export function ring(width: number, height: number, [outer, middle, core]: Glow): MadePicture {
  const hoop = (inset: number, thickness: number) => {
    const rx = width / 2 - inset;
    const ry = height / 2 - inset * (height / width);
    const inner = { rx: rx - thickness, ry: ry - thickness * 0.62 };
    const middleY = height / 2;
    const ellipse = (a: number, b: number, y: number) =>
      `M${width / 2 - a},${y} a${a},${b} 0 1 0 ${a * 2},0 a${a},${b} 0 1 0 ${-a * 2},0 Z`;
    // The second ellipse becomes a hole through the even-odd rule of the group. It sits higher by
    // 0.2 of the thickness, so a thickness of 10 leaves 8.2 in front and 4.2 behind.
    return `${ellipse(rx, ry, middleY)} ${ellipse(inner.rx, inner.ry, middleY - thickness * 0.2)}`;
  };
  const unit = width / 100;
  return picture(
    width,
    height,
    `<g fill-rule="evenodd"><path fill="${outer}" opacity=".8" d="${hoop(0, unit * 9)}"/>
    <path fill="${middle}" d="${hoop(unit * 2, unit * 5.4)}"/><path fill="${core}" d="${hoop(unit * 3.4, unit * 2.2)}"/></g>`,
  );
}

/** The straight trail of a cut, pointed at both ends. */
export function cut(length: number, width: number, [outer, middle, core]: Glow): MadePicture {
  const lens = (ratio: number, reach: number) => {
    // A quadratic curve swings out only half as far as its control point, so the controls at twice
    // this value make the lens just touch the picture's edge at ratio 1.
    const half = (width / 2) * ratio;
    const left = (length * (1 - reach)) / 2;
    const y = width / 2;
    return `M${left},${y} Q${length * 0.62},${y - half * 2} ${length - left},${y} Q${length * 0.62},${y + half * 2} ${left},${y} Z`;
  };
  return picture(
    length,
    width,
    `<path fill="${outer}" d="${lens(1, 1)}"/><path fill="${middle}" d="${lens(0.66, 0.94)}"/>
    <path fill="${core}" d="${lens(0.34, 0.86)}"/>`,
  );
}
