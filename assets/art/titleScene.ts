import type { Box } from "./drawing";

export type TitleLayer = "sky" | "moon" | "mist" | "rock" | "title" | "rule" | "orb" | "flake" | "ember";

/**
 * The title scene in layers, from back to front, so that it can move: mankind's last fire between the angel and the
 * colossus, who stand between moon and mist. A layer shows this part of a plane of 720 x 1280, y downwards; sky and mist
 * reach further for taller screens. The last two are single particles, cold and warm.
 */
export const TITLE_VIEWS: Record<TitleLayer, Box> = {
  sky: [0, -200, 720, 1680],
  moon: [228, 308, 300, 300],
  mist: [0, 600, 720, 880],
  rock: [232, 742, 252, 100],
  title: [46, 84, 628, 172],
  rule: [96, 258, 528, 16],
  orb: [322, 228, 76, 76],
  flake: [0, 0, 12, 16],
  ember: [0, 0, 12, 16],
};

/** The figures of the scene: where their feet stand and how large they are. The colossus looks to the left. */
export const TITLE_FIGURES = {
  angel: { x: 150, y: 906, scale: 1.14 },
  colossus: { x: 626, y: 914, scale: 0.97 },
  hero: { x: 358, y: 764, scale: 0.56 },
} as const;

/** Where the middle of a layer belongs below a node at the middle of the screen, y upwards. */
export function titlePlace(layer: TitleLayer): { x: number; y: number } {
  const [x, y, width, height] = TITLE_VIEWS[layer];
  return { x: x + width / 2 - 360, y: 640 - y - height / 2 };
}

export function figurePlace(figure: keyof typeof TITLE_FIGURES): { x: number; y: number } {
  const { x, y } = TITLE_FIGURES[figure];
  return { x: x - 360, y: 640 - y };
}
