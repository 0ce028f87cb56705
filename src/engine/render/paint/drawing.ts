/*
 * Turns the shapes of a drawing into quads on the white sheet, with each contour painted either as
 * a stroke or as a filled area. A stroke first loses its repeated points, then gets one quad per
 * segment, whose corner offsets come from the normals of the segments that meet there. An area is
 * triangulated, and its triangles go out as quads too. Points are flat lists of x, y pairs
 * throughout.
 */
import { triangulateWithHoles } from "pixi.js";
import type { Contour, Drawing } from "../../visuals/Drawing";
import { packColor, type Quads } from "../Quads";
import { white } from "../sheets";

/**
 * Upper bound of the stretch in `joint`. Without it the corner would shoot far out where a line
 * nearly doubles back.
 */
const SHARPEST = 4;

export function paintDrawing(drawing: Drawing, quads: Quads): void {
  for (const { contours, color, lineWidth } of drawing.shapes) {
    quads.color = packColor(color.r, color.g, color.b, color.a);
    for (const contour of contours) {
      if (lineWidth > 0) paintLine(contour, lineWidth / 2, quads);
      else paintArea(contour.points, quads);
    }
  }
}

function paintArea(points: number[], quads: Quads): void {
  if (points.length < 6) return;
  const indices: number[] = [];
  triangulateWithHoles(points, [], [], 2, 0, indices, 0);
  for (let i = 0; i < indices.length; i += 3) {
    quads.begin(white);
    // A quad takes four corners, so the triangle repeats its third one and the other half has no
    // area.
    for (const corner of [indices[i]!, indices[i + 1]!, indices[i + 2]!, indices[i + 2]!]) {
      quads.corner(points[corner * 2]!, points[corner * 2 + 1]!, 0);
    }
  }
}

/** One quad per segment. Neighbours share their corners, so that a translucent line has no dark joints. */
function paintLine({ points, closed }: Contour, half: number, quads: Quads): void {
  const line = withoutRepeats(points, closed);
  const count = line.length / 2;
  if (count < 2) return;
  const pieces = closed && count > 2 ? count : count - 1;
  const at = (i: number): [number, number] => {
    const k = closed ? (i + count) % count : i;
    return [line[k * 2]!, line[k * 2 + 1]!];
  };
  const joint = (i: number): [number, number] => {
    const before = i > 0 || closed ? normal(at(i - 1), at(i)) : null;
    const after = i < count - 1 || closed ? normal(at(i), at(i + 1)) : null;
    const [ax, ay] = before ?? after!;
    const [bx, by] = after ?? before!;
    // Scaling the summed unit normals by 2 / squared length keeps both edges `half` away from the
    // line. Straight on, the squared length is 4, the factor 0.5 and the offset `half`; at a right
    // angle they are 2, 1 and about 1.41 times `half`.
    const stretch = Math.min(SHARPEST, 2 / Math.max(1e-6, (ax + bx) ** 2 + (ay + by) ** 2));
    return [(ax + bx) * half * stretch, (ay + by) * half * stretch];
  };
  for (let i = 0; i < pieces; i++) {
    const [x, y] = at(i);
    const [toX, toY] = at(i + 1);
    const [sideX, sideY] = joint(i);
    const [endX, endY] = joint(closed ? (i + 1) % count : i + 1);
    quads.begin(white);
    quads.corner(x + sideX, y + sideY, 0);
    quads.corner(toX + endX, toY + endY, 0);
    quads.corner(toX - endX, toY - endY, 0);
    quads.corner(x - sideX, y - sideY, 0);
  }
}

function normal([x, y]: [number, number], [toX, toY]: [number, number]): [number, number] {
  const length = Math.hypot(toX - x, toY - y);
  return [-(toY - y) / length, (toX - x) / length];
}

/**
 * Equal neighbours must go, since `normal` would divide by a length of zero and give NaN corners.
 */
function withoutRepeats(points: number[], closed: boolean): number[] {
  const line: number[] = [];
  for (let i = 0; i < points.length; i += 2) {
    const same = line.length > 0 && points[i] === line.at(-2) && points[i + 1] === line.at(-1);
    if (!same) line.push(points[i]!, points[i + 1]!);
  }
  if (closed && line.length > 4 && line[0] === line.at(-2) && line[1] === line.at(-1)) line.length -= 2;
  return line;
}
