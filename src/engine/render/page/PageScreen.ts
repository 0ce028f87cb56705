import { view } from "../../layout/view";
import { type GameRenderer, MAX_PIXEL_RATIO } from "../GameRenderer";

/** The canvas in the middle of the page: as large as fits, in the shape of the view, at the resolution of the device. */
export class PageScreen {
  /** Pixels of the page per design unit. */
  scale = 1;

  constructor(
    readonly canvas: HTMLCanvasElement,
    private readonly renderer: GameRenderer,
  ) {
    window.addEventListener("resize", () => this.fit());
    this.fit();
  }

  fit(): void {
    const { canvas } = this;
    const { clientWidth, clientHeight } = document.documentElement;
    if (clientWidth === 0 || clientHeight === 0) return;
    view.fitWindow(clientWidth, clientHeight);
    this.scale = Math.min(clientWidth / view.width, clientHeight / view.height);
    const pixels = Math.min(MAX_PIXEL_RATIO, window.devicePixelRatio);
    const width = Math.round(view.width * this.scale * pixels);
    const height = Math.round(view.height * this.scale * pixels);
    canvas.style.width = `${width / pixels}px`;
    canvas.style.height = `${height / pixels}px`;
    if (canvas.width !== width || canvas.height !== height) this.renderer.resize(width, height);
  }

  /** From a place on the page to world units of the view. */
  toViewX(pageX: number): number {
    return (pageX - this.canvas.getBoundingClientRect().left) / this.scale;
  }

  toViewY(pageY: number): number {
    return view.height - (pageY - this.canvas.getBoundingClientRect().top) / this.scale;
  }

  toPageX(viewX: number): number {
    return this.canvas.getBoundingClientRect().left + viewX * this.scale;
  }

  toPageY(viewY: number): number {
    return this.canvas.getBoundingClientRect().top + (view.height - viewY) * this.scale;
  }
}
