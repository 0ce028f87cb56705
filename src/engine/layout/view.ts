import { Signal } from "../Signal";

/** Design units. The width is fixed, the height follows the shape of the window between these limits. */
const VIEW_WIDTH = 720;
const LOWEST = 1280;
const HIGHEST = 1680;

/** The visible size in design units. */
export const view = {
  width: VIEW_WIDTH,
  height: LOWEST,
  resized: new Signal<[]>(),

  /** Takes a new size; tests may set any. */
  resize(width: number, height: number): void {
    if (width === view.width && height === view.height) return;
    view.width = width;
    view.height = height;
    view.resized.emit();
  },

  /** Takes the size that suits a window; what is left of the window becomes margins. */
  fitWindow(width: number, height: number): void {
    const wanted = width > 0 ? Math.round((VIEW_WIDTH * height) / width) : LOWEST;
    view.resize(VIEW_WIDTH, Math.max(LOWEST, Math.min(HIGHEST, wanted)));
  },
};
