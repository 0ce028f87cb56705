import type { Box } from "./drawing";

export type TitleLayer = "sky" | "moon" | "angel" | "colossus" | "rock" | "hero" | "title" | "rule" | "flake" | "ember";

/**
 * The title scene in layers, from back to front, so that it can move: mankind's last fire between the angel and the
 * colossus. A layer shows this part of a plane of 720 x 1280, y downwards; the sky reaches further for taller screens. The
 * last two are single particles, cold and warm.
 */
export const TITLE_VIEWS: Record<TitleLayer, Box> = {
  sky: [0, -200, 720, 1680],
  moon: [80, 190, 560, 560],
  angel: [-80, 340, 400, 480],
  colossus: [380, 280, 440, 550],
  rock: [232, 742, 252, 100],
  hero: [270, 484, 164, 300],
  title: [46, 84, 628, 172],
  rule: [96, 258, 528, 16],
  flake: [0, 0, 12, 16],
  ember: [0, 0, 12, 16],
};

/** Where the middle of a layer belongs below a node at the middle of the screen, y upwards. */
export function titlePlace(layer: TitleLayer): { x: number; y: number } {
  const [x, y, width, height] = TITLE_VIEWS[layer];
  return { x: x + width / 2 - 360, y: 640 - y - height / 2 };
}
