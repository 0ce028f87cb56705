import type { MadePicture } from "#recipe";
import { drawing, picture } from "./drawing";

/** Frames of one turn of a flame. */
export const FLAME_FRAMES = 8;

const WIDTH = 100;
const HEIGHT = 128;
/** The flame's foot in its drawing. */
const FOOT = { x: 50, y: 112 };
const GROWTH = 0.08;
const SWAY = 7;

/** One frame of the fire. */
export function flameFrame(frame: number): MadePicture {
  const body = flicker(drawing("scenes/flame").body, frame);
  return picture(WIDTH, HEIGHT, body, { view: [0, 120 - HEIGHT, WIDTH, HEIGHT] });
}

interface Flicker {
  /** Where the flame stands in its drawing, and how high it burns. */
  foot?: { x: number; y: number };
  tall?: number;
  /** 1 for an open fire. */
  strength?: number;
}

/** One frame of any drawn flame: its tongues sway and grow out of step, the more the higher they reach. */
export function flicker(
  body: string,
  frame: number,
  { foot = { x: 0, y: 0 }, tall = 104, strength = 1 }: Flicker = {},
) {
  const turn = (frame / FLAME_FRAMES) * Math.PI * 2;
  let tongue = 0;
  return body.replace(/ d="([^"]*)"/g, (_, data: string) => {
    const phase = turn + tongue++ * 2.1;
    const sway = (__: string, x: string, y: string) => {
      const height = (foot.y - Number(y)) / tall;
      const bend = strength * SWAY * (tall / 104) * Math.max(0, height) ** 1.4 * Math.sin(phase - height * 3);
      const growth = 1 + ((strength * GROWTH) / 2) * (1 + Math.sin(phase + (Number(x) - foot.x) / 22));
      return `${(Number(x) + bend).toFixed(1)},${(foot.y - height * tall * growth).toFixed(1)}`;
    };
    return ` d="${data.replace(/(-?[\d.]+),(-?[\d.]+)/g, sway)}"`;
  });
}

/** The anchor that puts the flame's foot on its node. */
export const FLAME_ANCHOR = { anchorX: FOOT.x / WIDTH, anchorY: (120 - FOOT.y) / HEIGHT };
