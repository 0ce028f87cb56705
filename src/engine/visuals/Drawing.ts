import { Component } from "../Component";
import { Dirty, markDirty } from "../dirty";
import { registerComponent } from "../registry";
import { type Color, WHITE } from "./Color";

/** A line through points: x, y, x, y and so on. */
export interface Contour {
  points: number[];
  closed: boolean;
}

/** A filled shape, or the lines around it when `lineWidth` is above 0. */
export interface Shape {
  readonly contours: readonly Contour[];
  readonly color: Readonly<Color>;
  readonly lineWidth: number;
}

/** The longest segment with which an arc is approximated. */
const ARC_STEP = 4;

/** Vector drawing from the node's own point. `fillPath` and `strokePath` draw what was traced since the last drawing. */
export class Drawing extends Component {
  lineWidth = 1;
  stroke: Readonly<Color> = WHITE;
  fill: Readonly<Color> = WHITE;

  /** What is to be drawn, from back to front. */
  readonly shapes: Shape[] = [];
  private path: Contour[] = [];
  /** The path was drawn: the next point begins a new one. */
  private drawn = false;

  clear(): void {
    this.shapes.length = 0;
    this.path = [];
    this.drawn = false;
    markDirty(this.node, Dirty.Visual);
  }

  rect(x: number, y: number, width: number, height: number): void {
    this.begin([x, y, x + width, y, x + width, y + height, x, y + height], true);
  }

  circle(x: number, y: number, radius: number): void {
    this.begin(arcPoints(x, y, radius, 0, 360).slice(0, -2), true);
  }

  /** Counter-clockwise, in degrees; a line joins its start to the path traced so far. */
  arc(x: number, y: number, radius: number, from: number, to: number): void {
    const points = arcPoints(x, y, radius, from, to);
    const last = this.open();
    if (last) last.points.push(...points);
    else this.begin(points, false);
  }

  moveTo(x: number, y: number): void {
    this.begin([x, y], false);
  }

  lineTo(x: number, y: number): void {
    const last = this.open();
    if (last) last.points.push(x, y);
    else this.begin([x, y], false);
  }

  close(): void {
    const last = this.open();
    if (last) last.closed = true;
  }

  fillPath(): void {
    this.draw(this.fill, 0);
  }

  strokePath(): void {
    this.draw(this.stroke, this.lineWidth);
  }

  private begin(points: number[], closed: boolean): void {
    if (this.drawn) this.path = [];
    this.drawn = false;
    this.path.push({ points, closed });
  }

  private open(): Contour | null {
    const last = this.path.at(-1);
    return last && !last.closed && !this.drawn ? last : null;
  }

  private draw(color: Readonly<Color>, lineWidth: number): void {
    if (this.path.length === 0 || this._destroyed) return;
    this.drawn = true;
    this.shapes.push({ contours: this.path, color: { ...color }, lineWidth });
    markDirty(this.node, Dirty.Visual);
  }
}

function arcPoints(x: number, y: number, radius: number, from: number, to: number): number[] {
  const turn = to > from ? Math.min(360, to - from) : ((to - from) % 360) + 360;
  const steps = Math.max(8, Math.ceil((turn / 180) * Math.PI * (radius / ARC_STEP)));
  const points: number[] = [];
  for (let i = 0; i <= steps; i++) {
    const angle = ((from + (turn * i) / steps) * Math.PI) / 180;
    points.push(x + Math.cos(angle) * radius, y + Math.sin(angle) * radius);
  }
  return points;
}

registerComponent("Drawing", Drawing, ["lineWidth", "stroke", "fill"]);
