import type { MadePicture } from "../../tools/assets/recipe";
import { drawing, picture } from "./drawing";

/** Frames of one turn of a flame. */
export const FLAME_FRAMES = 8;

const WIDTH = 100;
const HEIGHT = 128;
/** The flame's foot in its drawing. */
const FOOT = { x: 50, y: 112 };
const GROWTH = 0.08;
const SWAY = 7;

/** One frame of the fire: its three tongues sway and grow out of step, the more the higher they reach. */
export function flameFrame(frame: number): MadePicture {
  const turn = (frame / FLAME_FRAMES) * Math.PI * 2;
  let tongue = 0;
  const body = drawing("scenes/flame").body.replace(/ d="([^"]*)"/g, (_, data: string) => {
    const phase = turn + tongue++ * 2.1;
    return ` d="${data.replace(/(-?[\d.]+),(-?[\d.]+)/g, (__, x: string, y: string) => sway(Number(x), Number(y), phase))}"`;
  });
  return picture(WIDTH, HEIGHT, body, { view: [0, 120 - HEIGHT, WIDTH, HEIGHT] });
}

function sway(x: number, y: number, phase: number): string {
  const height = -y / 104;
  const bend = SWAY * height ** 1.4 * Math.sin(phase - height * 3);
  const growth = 1 + (GROWTH / 2) * (1 + Math.sin(phase + x / 22));
  return `${(x + bend).toFixed(1)},${(y * growth).toFixed(1)}`;
}

/** The anchor that puts the flame's foot on its node. */
export const FLAME_ANCHOR = { anchorX: FOOT.x / WIDTH, anchorY: (120 - FOOT.y) / HEIGHT };
