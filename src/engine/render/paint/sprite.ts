import type { SpriteFrame } from "../../assets/pictures";
import type { Box } from "../../layout/Box";
import type { Sprite } from "../../visuals/Sprite";
import { packPoint, type Quads } from "../Quads";
import { type Sheet, sheetOf } from "../sheets";

/** The UV rectangle of a picture in its sheet. */
interface Area {
  sheet: Sheet;
  u: number;
  v: number;
  width: number;
  height: number;
}

const area: Area = { sheet: null!, u: 0, v: 0, width: 0, height: 0 };

export function areaOf({ texture, region }: SpriteFrame): Area {
  area.sheet = sheetOf(texture);
  area.u = region.x / texture.width;
  area.v = region.y / texture.height;
  area.width = region.width / texture.width;
  area.height = region.height / texture.height;
  return area;
}

export function paintSprite(sprite: Sprite, box: Box, quads: Quads): void {
  const { frame } = sprite;
  if (frame === null) return;
  const left = -box._width * box._anchorX;
  const bottom = -box._height * box._anchorY;
  if (sprite.mode === "sliced" && frame.slices !== null) paintSliced(frame, left, bottom, box, quads);
  else if (sprite.mode !== "filled") paintPart(frame, left, bottom, box, quads, 0, 1, 0, 1);
  else if (sprite.fillKind === "radial") paintRadial(sprite, frame, left, bottom, box, quads);
  else {
    const end = sprite.fillStart + sprite.fillRange;
    const from = clampRatio(Math.min(sprite.fillStart, end));
    const to = clampRatio(Math.max(sprite.fillStart, end));
    if (to <= from) return;
    if (sprite.fillKind === "row") paintPart(frame, left, bottom, box, quads, from, to, 0, 1);
    else paintPart(frame, left, bottom, box, quads, 0, 1, from, to);
  }
}

/** The part of the picture between these ratios of its width, from the left, and its height, from below. */
function paintPart(
  frame: SpriteFrame,
  left: number,
  bottom: number,
  { _width: width, _height: height }: Box,
  quads: Quads,
  fromX: number,
  toX: number,
  fromY: number,
  toY: number,
): void {
  const { sheet, u, v, width: du, height: dv } = areaOf(frame);
  quads.picture(
    sheet,
    left + width * fromX,
    bottom + height * fromY,
    left + width * toX,
    bottom + height * toY,
    packPoint(u + du * fromX, v + dv * (1 - toY)),
    packPoint(u + du * toX, v + dv * (1 - fromY)),
  );
}

const xs = [0, 0, 0, 0];
const ys = [0, 0, 0, 0];
const us = [0, 0, 0, 0];
const vs = [0, 0, 0, 0];

/** Nine parts: the corners keep their size, unless the box is too small for them. */
function paintSliced(frame: SpriteFrame, left: number, bottom: number, box: Box, quads: Quads): void {
  const { sheet, u, v, width: du, height: dv } = areaOf(frame);
  const [top, right, low, near] = frame.slices!;
  cut(xs, left, box._width, near, right);
  cut(ys, bottom + box._height, -box._height, -top, -low);
  cut(us, u, du, (near / frame.width) * du, (right / frame.width) * du);
  cut(vs, v, dv, (top / frame.height) * dv, (low / frame.height) * dv);
  for (let row = 0; row < 3; row++) {
    if (ys[row] === ys[row + 1]) continue;
    for (let column = 0; column < 3; column++) {
      if (xs[column] === xs[column + 1]) continue;
      const next = column + 1;
      const start = packPoint(us[column]!, vs[row]!);
      const end = packPoint(us[next]!, vs[row + 1]!);
      quads.picture(sheet, xs[column]!, ys[row + 1]!, xs[next]!, ys[row]!, start, end);
    }
  }
}

/** Splits the span from `start` over `length` at its two insets. Length and insets are all positive or all negative. */
function cut(out: number[], start: number, length: number, first: number, second: number): void {
  const ratio = Math.min(1, Math.abs(length) / Math.max(1e-9, Math.abs(first + second)));
  out[0] = start;
  out[1] = start + first * ratio;
  out[2] = start + length - second * ratio;
  out[3] = start + length;
}

/** A sector around the middle. The way round the edge is cut at the corners, so that it stays straight between them. */
function paintRadial(sprite: Sprite, frame: SpriteFrame, left: number, bottom: number, box: Box, quads: Quads): void {
  const range = Math.max(-1, Math.min(1, sprite.fillRange));
  if (range === 0) return;
  const from = range > 0 ? sprite.fillStart : sprite.fillStart + range;
  const to = from + Math.abs(range);
  const { sheet, u, v, width: du, height: dv } = areaOf(frame);
  const corner = (ratio: number): void => {
    const x = ratio < 0 ? 0.5 : edgeX(ratio);
    const y = ratio < 0 ? 0.5 : edgeX(ratio - 0.25);
    quads.corner(left + box._width * x, bottom + box._height * y, packPoint(u + du * x, v + dv * (1 - y)));
  };
  let at = from;
  while (at < to - 1e-6) {
    const next = Math.min(to, (Math.floor((at - 0.125) * 4 + 1e-6) + 1) / 4 + 0.125);
    quads.begin(sheet);
    corner(-1);
    corner(turn(at));
    corner(turn((at + next) / 2));
    corner(turn(next));
    at = next;
  }
}

/** The same direction as a fraction of a turn, from 0 to 1. */
function turn(ratio: number): number {
  return ratio - Math.floor(ratio);
}

/** Where a ray leaves the unit square, from its left edge. */
function edgeX(ratio: number): number {
  const angle = ratio * 2 * Math.PI;
  const cos = Math.cos(angle);
  return 0.5 + (0.5 * cos) / Math.max(Math.abs(cos), Math.abs(Math.sin(angle)));
}

function clampRatio(value: number): number {
  return Math.max(0, Math.min(1, value));
}
