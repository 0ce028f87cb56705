import type { SpriteFrame } from "../assets/pictures";
import { Rig } from "./Rig";
import { type SkeletonFile, skippedMembers } from "./SkeletonFile";
import { readAnimation, type SkeletonAnimation } from "./timelines";

/** A skeleton with its skins and animations. One object, shared by all skeletons that show it. */
export class SkeletonData {
  private rig: Rig | null = null;
  private readonly read = new Map<string, SkeletonAnimation>();
  private all: SkeletonAnimation[] | null = null;

  /**
   * @param id the address, "bundle:path"
   * @param frames the pictures of the attachments, by their paths
   */
  constructor(
    readonly id: string,
    readonly name: string,
    readonly json: object,
    private readonly frames: ReadonlyMap<string, SpriteFrame>,
  ) {}

  /** Parses now; otherwise the first use does. */
  build(): void {
    this.animations;
  }

  get animations(): readonly SkeletonAnimation[] {
    if (!this.all) {
      const { file } = this._rig;
      this.all = Object.keys(file.animations ?? {}).map((name) => readAnimation(name, this._rig));
      for (const animation of this.all) this.read.set(animation.name, animation);
    }
    return this.all;
  }

  get slots(): readonly { name: string }[] {
    return this._rig.file.slots ?? [];
  }

  get bones(): readonly { name: string }[] {
    return this._rig.file.bones;
  }

  findAnimation(name: string): SkeletonAnimation | null {
    this.build();
    return this.read.get(name) ?? null;
  }

  get _rig(): Rig {
    if (!this.rig) {
      const file = this.json as SkeletonFile;
      const skipped = skippedMembers(file);
      if (skipped.length > 0) console.warn(`Skeleton ${this.id}: not supported, skipped: ${skipped.join(", ")}`);
      this.rig = new Rig(file, this.frames);
    }
    return this.rig;
  }
}
