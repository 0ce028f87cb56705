import { DOMAdapter } from "pixi.js";
import { assets } from "../../assets/assets";
import { BUNDLES_FOLDER } from "../../assets/bundleLayout";
import { app } from "../../device/app";
import { view } from "../../layout/view";
import type { Runtime, RuntimeTouchEvent } from "../../miniGame/Runtime";
import { textEntry } from "../../touch/textEntry";
import { touches } from "../../touch/touches";
import { FONT_FILES, useFontFamilies } from "../fonts";
import { GameRenderer, MAX_PIXEL_RATIO } from "../GameRenderer";
import { RuntimeKeyboard } from "./RuntimeKeyboard";

/** Sets up the canvas, touch input, keyboard and fonts of a mini-game runtime. */
export async function openRuntimeScreen(runtime: Runtime): Promise<void> {
  const canvas = runtime.createCanvas();
  adaptPixi(runtime, canvas);
  const [renderer, resources] = await Promise.all([GameRenderer.create(canvas), assets.loadBundle("resources")]);
  useFontFamilies(FONT_FILES.map(({ path }) => runtime.loadFont(`${BUNDLES_FOLDER}/${resources.fileOf(path)}`)));
  new RuntimeScreen(runtime, renderer);
  textEntry.host = new RuntimeKeyboard(runtime);
  app.shown.on(() => renderer.repaint());
}

/** The view in the middle of the window, as large as fits. The canvas covers the margins too. */
class RuntimeScreen {
  /** Window pixels per design unit. */
  private scale = 1;
  private left = 0;
  private top = 0;

  constructor(
    private readonly runtime: Runtime,
    private readonly renderer: GameRenderer,
  ) {
    runtime.onWindowResize?.(() => this.fit());
    runtime.onTouchStart(this.forward(touches.press));
    runtime.onTouchMove(this.forward(touches.move));
    runtime.onTouchEnd(this.forward(touches.release));
    runtime.onTouchCancel(this.forward(touches.cancel));
    this.fit();
  }

  private fit(): void {
    const { windowWidth, windowHeight, pixelRatio } = this.runtime.getSystemInfoSync();
    view.fitWindow(windowWidth, windowHeight);
    this.scale = Math.min(windowWidth / view.width, windowHeight / view.height);
    this.left = (windowWidth - view.width * this.scale) / 2;
    this.top = (windowHeight - view.height * this.scale) / 2;
    const pixels = (length: number) => Math.round(length * Math.min(MAX_PIXEL_RATIO, pixelRatio));
    this.renderer.resize(pixels(windowWidth), pixels(windowHeight), pixels(this.left), pixels(this.top));
  }

  private forward(act: (finger: number, x: number, y: number) => void): (event: RuntimeTouchEvent) => void {
    return ({ changedTouches }) => {
      for (const { identifier, clientX, clientY } of changedTouches) {
        act(identifier, (clientX - this.left) / this.scale, view.height - (clientY - this.top) / this.scale);
      }
    };
  }
}

/** PixiJS asks its adapter for whatever a browser has as a global. */
function adaptPixi(runtime: Runtime, canvas: HTMLCanvasElement): void {
  // PixiJS listens for context loss, but a runtime's canvas may have no events.
  canvas.addEventListener ??= () => {};
  DOMAdapter.set({
    ...DOMAdapter.get(),
    createCanvas: (width = 1, height = 1) => Object.assign(runtime.createCanvas(), { width, height }),
    // The class of WebGL 1 contexts: the game's context is none of them.
    getWebGLRenderingContext: () => class {} as typeof WebGLRenderingContext,
  });
}
