import "pixi.js/unsafe-eval";
import { DOMAdapter, type ICanvas, State, RenderTexture as Surface, Ticker, WebGLRenderer } from "pixi.js";
import { pictures, type Texture } from "../assets/pictures";
import { framePhases } from "../engine";
import { type RenderTexture, renderTargets } from "../layout/RenderTexture";
import { view } from "../layout/view";
import { scenes } from "../scenes";
import { glyphPreloader } from "../visuals/Label";
import { textMeasure } from "../visuals/textMeasure";
import { Batches } from "./Batches";
import { type CameraPass, CameraPasses } from "./CameraPasses";
import { DrawList } from "./DrawList";
import { fontOf } from "./fonts";
import { Glyphs } from "./Glyphs";
import { paintText } from "./paint/text";
import { Quads } from "./Quads";
import type { RenderItem } from "./RenderItem";
import { QuadShader } from "./shader";
import { sheetOf } from "./sheets";

/** The pixel ratio is capped here: more is not visible and costs fill rate. */
export const MAX_PIXEL_RATIO = 3;

/** The clear colour. */
const BACKGROUND: [number, number, number, number] = [11 / 255, 14 / 255, 20 / 255, 1];
/** Texts are measured at this size, so that layout does not depend on the screen. */
const MEASURED_AT = 100;
/** Textures that were not drawn for a while are evicted from the GPU. */
const CLEAN_EVERY_MS = 30_000;

/** The page may have created the context already, with the same attributes, because that is slow. */
const CONTEXT: WebGLContextAttributes = {
  alpha: false,
  antialias: false,
  stencil: true,
  powerPreference: "high-performance",
};

/** Draws the scene: stage 12 of each frame. A still screen is left as it stands. */
export class GameRenderer {
  /** Draw calls of the last rendered frame. */
  drawCalls = 0;
  /** Frames rendered so far; an unchanged screen adds none. */
  pictures = 0;

  private readonly batches: Batches;
  private readonly glyphs = new Glyphs();
  private readonly drawList: DrawList;
  private readonly passes = new CameraPasses();
  private readonly shader: QuadShader;
  private readonly state = State.for2d();
  private readonly surfaces = new Map<RenderTexture, Surface>();
  /** Where the current pass draws, in pixels of its target. */
  private readonly viewport = { x: 0, y: 0, width: 0, height: 0 };
  private marginX = 0;
  private marginY = 0;
  private redraw = true;
  private isScreenBound = false;
  private cleanedAt = 0;

  static async create(canvas: HTMLCanvasElement): Promise<GameRenderer> {
    // Its ticker would request animation frames of its own.
    Ticker.system.autoStart = false;
    const pixi = new WebGLRenderer();
    const context = canvas.getContext("webgl2", CONTEXT);
    // For its first shader PixiJS creates a second context, only to query the GPU's float precision. That takes longer
    // than the rest of the set-up, and this context can answer the same.
    const adapter = DOMAdapter.get();
    if (context)
      DOMAdapter.set({ ...adapter, createCanvas: () => ({ getContext: () => context }) as unknown as ICanvas });
    await pixi.init({
      canvas,
      context,
      width: canvas.width,
      height: canvas.height,
      manageImports: false,
      antialias: false,
      backgroundAlpha: 1,
      powerPreference: "high-performance",
      preferWebGLVersion: 2,
    });
    Ticker.system.stop();
    DOMAdapter.set(adapter);
    return new GameRenderer(pixi);
  }

  private constructor(private readonly pixi: WebGLRenderer) {
    const sheets = Math.min(16, pixi.limits.maxBatchableTextures);
    this.shader = new QuadShader(sheets);
    this.batches = new Batches(sheets);
    this.drawList = new DrawList(this.batches, this.glyphs);
    pixi.runners.contextChange.add({ contextChange: () => this.repaint() });
    framePhases.draw = () => this.draw();
    pictures.onDecoded = (texture) => this.send(texture);
    renderTargets.read = (target) => this.read(target);
    renderTargets.free = (target) => this.free(target);
    glyphPreloader.preload = (label) => paintText(label, new Quads(), this.glyphs, pixi.width / view.width);
    textMeasure.width = (text, fontSize, font, bold) =>
      (this.glyphs.width(fontOf(font, bold ?? false).replace("$", `${MEASURED_AT}px`), text) * fontSize) / MEASURED_AT;
  }

  /** In pixels of the screen. The margins, on both sides of the view, stay empty. */
  resize(width: number, height: number, marginX = 0, marginY = 0): void {
    this.marginX = marginX;
    this.marginY = marginY;
    this.pixi.resize(width, height, 1);
    this.repaint();
  }

  /** Draws every text anew, after a change of resolution or of the fonts. */
  repaint(): void {
    this.glyphs.clear();
    this.redraw = true;
    this.isScreenBound = false;
  }

  draw(): void {
    const { glyphs, batches, pixi } = this;
    const pixels = (pixi.width - 2 * this.marginX) / view.width;
    if (glyphs.crowded) this.repaint();
    batches.pixels = pixels;
    const aimed = this.passes.refresh();
    const changed = this.drawList.refresh(scenes.root, pixels, this.redraw);
    this.redraw = false;
    if (!aimed && !changed) return;

    // A whole number, since every bound sheet stores it and a fraction would be boxed each time.
    this.pixi.gc.now = performance.now() | 0;
    glyphs.upload(pixi);
    batches.upload(pixi);
    this.drawCalls = 0;
    for (let i = 0; i < this.passes.list.length; i++) this.drawPass(this.passes.list[i]!);
    this.pictures++;
    this.clean();
  }

  private send(texture: Texture): void {
    const { gl, texture: textures } = this.pixi;
    if (gl.isContextLost()) return;
    textures.bindSource(sheetOf(texture).source, 0);
    gl.flush();
  }

  private drawPass(pass: CameraPass): void {
    const { pixi, batches, shader } = this;
    this.bind(pass.target && this.surfaceOf(pass.target));
    if (pass.clears) pixi.renderTarget.clear(undefined, true, BACKGROUND);
    this.setViewport(pass);
    const scaleX = 2 / pass.width;
    const scaleY = 2 / pass.height;
    shader.view[0] = scaleX;
    shader.view[1] = scaleY;
    shader.view[2] = -1 - pass.left * scaleX;
    shader.view[3] = -1 - pass.bottom * scaleY;
    shader.bind(pixi.shader);
    pixi.geometry.bind(batches.geometry, shader.shader.glProgram);
    pixi.state.set(this.state);
    const { gl } = pixi;
    let clip: RenderItem | null = null;
    for (let at = 0; at < batches.count; at++) {
      const batch = batches.list[at]!;
      if (!pass.camera.layers.includes(batch.layer)) continue;
      if (batch.clip !== clip) {
        if (clip === null) gl.enable(gl.SCISSOR_TEST);
        clip = batch.clip;
        if (clip === null) gl.disable(gl.SCISSOR_TEST);
        else this.cut(clip, pass);
      }
      const { sheets, count } = batch.set;
      for (let i = 0; i < count; i++) pixi.texture.bindSource(sheets[i]!.source, i);
      pixi.geometry.draw("triangle-list", batch.count * 6, batch.first * 6);
      this.drawCalls++;
    }
    if (clip !== null) gl.disable(gl.SCISSOR_TEST);
  }

  /** Null is the screen. It stays bound from frame to frame, since PixiJS allocates for every binding. */
  private bind(surface: Surface | null): void {
    if (surface === null && this.isScreenBound) return;
    this.isScreenBound = surface === null;
    this.pixi.renderTarget.bind({ target: surface ?? this.pixi.view.renderTarget, clear: false });
  }

  private setViewport({ target }: CameraPass): void {
    const { viewport, pixi } = this;
    viewport.x = target === null ? this.marginX : 0;
    viewport.y = target === null ? this.marginY : 0;
    viewport.width = pixi.renderTarget.viewport.width - 2 * viewport.x;
    viewport.height = pixi.renderTarget.viewport.height - 2 * viewport.y;
    pixi.gl.viewport(viewport.x, viewport.y, viewport.width, viewport.height);
  }

  /** Nothing is drawn outside of the masks from here on. A turned mask clips to the upright rectangle around it. */
  private cut(innermost: RenderItem, pass: CameraPass): void {
    const { viewport } = this;
    const { width, height } = viewport;
    let left = 0;
    let bottom = 0;
    let right = width;
    let top = height;
    for (let mask: RenderItem | null = innermost; mask !== null; mask = mask.clip) {
      const { a, b, c, d } = mask;
      const toX = width / pass.width;
      const toY = height / pass.height;
      const x = (mask.e - pass.left) * toX;
      const y = (mask.f - pass.bottom) * toY;
      const lowX = Math.min(a * mask.left, a * mask.right) + Math.min(c * mask.bottom, c * mask.top);
      const highX = Math.max(a * mask.left, a * mask.right) + Math.max(c * mask.bottom, c * mask.top);
      const lowY = Math.min(b * mask.left, b * mask.right) + Math.min(d * mask.bottom, d * mask.top);
      const highY = Math.max(b * mask.left, b * mask.right) + Math.max(d * mask.bottom, d * mask.top);
      left = Math.max(left, Math.round(x + lowX * toX));
      right = Math.min(right, Math.round(x + highX * toX));
      bottom = Math.max(bottom, Math.round(y + lowY * toY));
      top = Math.min(top, Math.round(y + highY * toY));
    }
    this.pixi.gl.scissor(viewport.x + left, viewport.y + bottom, Math.max(0, right - left), Math.max(0, top - bottom));
  }

  private surfaceOf(target: RenderTexture): Surface {
    let surface = this.surfaces.get(target);
    if (!surface) {
      surface = Surface.create({ width: target.width, height: target.height });
      this.surfaces.set(target, surface);
    }
    return surface;
  }

  private read(target: RenderTexture): Uint8Array | null {
    const surface = this.surfaces.get(target);
    if (!surface) return null;
    const { gl } = this.pixi;
    this.bind(surface);
    const pixels = new Uint8Array(target.width * target.height * 4);
    gl.readPixels(0, 0, target.width, target.height, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
    return pixels;
  }

  private free(target: RenderTexture): void {
    this.surfaces.get(target)?.destroy(true);
    this.surfaces.delete(target);
  }

  /** Called right after rendering, when whatever was not drawn is known to be unused. */
  private clean(): void {
    const { now } = this.pixi.gc;
    if (now - this.cleanedAt < CLEAN_EVERY_MS) return;
    this.cleanedAt = now;
    this.pixi.gc.run();
  }
}
