/*
 * Writes one quad for each piece of a skeleton picture, reading flat arrays with six matrix
 * numbers and four colour numbers per piece. The matrix maps a unit square: its last pair is the
 * origin, the first pair the side along the width, the second the side along the height.
 */
import type { SkeletonPicture } from "../../animation/SkeletonPicture";
import { packColor, packPoint, type Quads } from "../Quads";
import { areaOf } from "./sprite";

/** Hot: an animated skeleton changes in every frame. */
export function paintSkeleton(picture: SkeletonPicture, quads: Quads): void {
  const { count, frames, matrices, colors, additive } = picture;
  const plain = quads.look;
  for (let i = 0; i < count; i++) {
    const { sheet, u, v, width, height } = areaOf(frames[i]!);
    const m = i * 6;
    const c = i * 4;
    const a = matrices[m]!;
    const b = matrices[m + 1]!;
    const x = matrices[m + 4]!;
    const y = matrices[m + 5]!;
    const upX = matrices[m + 2]!;
    const upY = matrices[m + 3]!;
    quads.color = packColor(colors[c]!, colors[c + 1]!, colors[c + 2]!, colors[c + 3]!);
    // Additive pieces get a full top byte in the look. `>>> 0` is needed because `|` gives a
    // signed number, negative here.
    quads.look = additive[i] === 1 ? (plain | 0xff000000) >>> 0 : plain;
    quads.begin(sheet);
    quads.corner(x + upX, y + upY, packPoint(u, v));
    quads.corner(x + a + upX, y + b + upY, packPoint(u + width, v));
    quads.corner(x + a, y + b, packPoint(u + width, v + height));
    quads.corner(x, y, packPoint(u, v + height));
  }
}
