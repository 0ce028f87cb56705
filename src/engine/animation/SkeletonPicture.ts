import type { SpriteFrame } from "../assets/pictures";

/**
 * What a skeleton shows, as the renderer reads it from `Skeleton.picture`: `count` quads from back to front, in the units
 * of the skeleton's own node. Empty slots are left out. The lists are reused and may be longer than `count`.
 *
 * Quad i shows the whole of `frames[i]`. With m = 6 * i, the point (u, v) of the picture, (0, 0) its lower left and (1, 1)
 * its upper right corner, lies at
 *
 *     x = matrices[m]     * u + matrices[m + 2] * v + matrices[m + 4]
 *     y = matrices[m + 1] * u + matrices[m + 3] * v + matrices[m + 5]
 *
 * Its colour is red, green, blue and alpha from 0 to 255 in `colors[4 * i]` to `colors[4 * i + 3]`, and it adds light to
 * what lies behind where `additive[i]` is 1.
 *
 * Its material is `Skeleton.drawnMaterials[additive[i]]`.
 *
 * Each change of the picture or of the values of its materials is noted as `Dirty.Visual` on the node.
 */
export class SkeletonPicture {
  count = 0;
  readonly frames: SpriteFrame[] = [];
  readonly matrices: Float32Array;
  readonly colors: Float32Array;
  readonly additive: Uint8Array;

  /** @param most the number of slots */
  constructor(most: number) {
    this.matrices = new Float32Array(6 * most);
    this.colors = new Float32Array(4 * most);
    this.additive = new Uint8Array(most);
  }
}
