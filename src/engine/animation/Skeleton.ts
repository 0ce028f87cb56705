import { Component } from "../Component";
import { Dirty, markDirty } from "../dirty";
import { framePhases } from "../engine";
import { frameCount } from "../frameCount";
import { registerComponent } from "../registry";
import { attempt } from "../report";
import { Material } from "../visuals/Material";
import type { SkeletonData } from "./SkeletonData";
import type { SkeletonPicture } from "./SkeletonPicture";
import { SkeletonPose } from "./SkeletonPose";
import { Track } from "./Track";
import type { SkeletonAnimation, SkeletonEvent } from "./timelines";

/** What a destroyed skeleton plays. */
const NOTHING: SkeletonAnimation = { name: "", duration: 0, timelines: [], events: [] };

/** Shows a skeleton and plays one animation at a time. The renderer reads `picture`. */
export class Skeleton extends Component {
  /** 0 freezes. */
  timeScale = 1;
  /** How the picture stores its alpha. */
  premultiplied = true;
  onEvent: ((track: Track, event: SkeletonEvent) => void) | null = null;
  onComplete: ((track: Track) => void) | null = null;

  private _data: SkeletonData | null = null;
  private _loop = false;
  private _track: Track | null = null;
  private _material: Material | null = null;
  private drawn: Material[] = [];
  private pose: SkeletonPose | null = null;
  /** The animation has moved on, or another one was begun. */
  private unposed = false;
  /** The picture is out of date with the pose. */
  private unpainted = false;

  get data(): SkeletonData | null {
    return this._data;
  }

  /** Another skeleton begins without a track, in its setup pose and the skin "default". Both callbacks stay. */
  set data(next: SkeletonData | null) {
    if (next === this._data || this._destroyed) return;
    this._data = next;
    this._track = null;
    this.pose = next && new SkeletonPose(next._rig);
    this.unposed = false;
    this.drawn = [];
    this.repaint();
  }

  /** Null for the ordinary one. */
  get material(): Material | null {
    return this._material;
  }

  set material(next: Material | null) {
    if (next === this._material || this._destroyed) return;
    this._material = next;
    this.drawn = [];
    this.repaint();
  }

  /**
   * What the skeleton is drawn with: this skeleton's own copies of a material with a shader, one for each blend mode, the
   * normal one first. Empty before the first drawing.
   */
  get drawnMaterials(): readonly Material[] {
    return this.drawn;
  }

  get loop(): boolean {
    return this._track?.loop ?? this._loop;
  }

  /** The value holds for the present animation, and for the next one that `animation` starts. */
  set loop(value: boolean) {
    this._loop = value;
    if (this._track) this._track.loop = value;
  }

  get animation(): string {
    return this._track?.animation.name ?? "";
  }

  /** Another name than the present one plays it, "" clears the track. */
  set animation(name: string) {
    if (name === this.animation || !this._data) return;
    if (name === "") this.clear();
    else this.play(name, this._loop);
  }

  get track(): Track | null {
    return this._track;
  }

  /** From the beginning. An unknown name throws and changes nothing. */
  play(name: string, loop: boolean): Track {
    if (this._destroyed) return this._track ?? new Track(NOTHING, loop, frameCount.value);
    const animation = this._data?.findAnimation(name);
    if (!animation) throw new Error(`${this._data?.id ?? this.node.name} has no animation "${name}"`);
    const track = new Track(animation, loop, frameCount.value);
    this._loop = loop;
    this._track = track;
    this.unposed = true;
    this.repaint();
    return track;
  }

  /** No track; the pose stays. */
  clear(): void {
    this._track = null;
    this.unposed = false;
  }

  setSkin(name: string): void {
    if (this._destroyed) return;
    this.needPose().setSkin(name);
    this.repaint();
  }

  /** Null empties the slot. */
  setAttachment(slot: string, attachment: string | null): void {
    if (this._destroyed) return;
    const pose = this.needPose();
    const index = pose.rig.slotNames.indexOf(slot);
    if (index < 0) throw new Error(`${this._data!.id} has no slot "${slot}"`);
    if (attachment !== null && !pose.has(index, attachment)) {
      throw new Error(`${this._data!.id} has no attachment "${attachment}" for the slot "${slot}"`);
    }
    pose.attachments[index] = attachment;
    this.repaint();
  }

  /** No track, and bones, slots and draw order as the file has them. */
  toSetupPose(): void {
    this.clear();
    this.pose?.begin();
    this.slotsToSetup();
  }

  slotsToSetup(): void {
    const { pose } = this;
    if (!pose) return;
    for (let slot = 0; slot < pose.attachments.length; slot++) pose.slotToSetup(slot);
    this.repaint();
  }

  /** The bones that an animation moves and the slots whose attachment it changes, as the file has them. */
  keyedPartsToSetup(animationName: string): void {
    const { pose } = this;
    const timelines = this._data?.findAnimation(animationName)?.timelines;
    if (!pose || !timelines) return;
    for (let i = 0; i < timelines.length; i++) {
      const { boneIndex, slotIndex, attachmentNames } = timelines[i]!;
      if (boneIndex !== undefined) pose.boneToSetup(boneIndex);
      if (attachmentNames) pose.slotToSetup(slotIndex!);
    }
    this.repaint();
  }

  /** What is to be drawn now; null without data. */
  get picture(): SkeletonPicture | null {
    const { pose } = this;
    if (!pose) return null;
    if (this.unposed) this.applyTrack();
    if (this.unpainted) pose.paint();
    this.unpainted = false;
    if (this.drawn.length === 0) this.makeMaterials(pose);
    return pose.picture;
  }

  override onEnable(): void {
    live.push(this);
  }

  override onDisable(): void {
    const at = live.indexOf(this);
    if (at >= 0) live.splice(at, 1);
  }

  private makeMaterials(pose: SkeletonPose): void {
    const material = this._material ?? Material.NORMAL;
    const modes = pose.rig.additive.includes(1) ? 2 : 1;
    for (let i = 0; i < modes; i++) this.drawn.push(material.shader ? this.ownCopy(material) : material);
  }

  private ownCopy(material: Material): Material {
    const copy = material.copy();
    copy._changed.on(this.redraw, this);
    return copy;
  }

  /** Hot. */
  _advance(dt: number): void {
    const track = this._track;
    if (track === null) return;
    advancing = this;
    if (!track._advance(track._born === frameCount.value ? 0 : dt * this.timeScale, remember)) return;
    this.applyTrack();
    this.repaint();
  }

  private applyTrack(): void {
    this.unposed = false;
    const { pose, _track: track } = this;
    if (!pose || !track) return;
    pose.begin();
    const { timelines } = track.animation;
    pose.time = track.time;
    for (let i = 0; i < timelines.length; i++) timelines[i]!.apply(pose);
  }

  private repaint(): void {
    this.unpainted = true;
    this.redraw();
  }

  private redraw(): void {
    markDirty(this.node, Dirty.Visual);
  }

  private needPose(): SkeletonPose {
    if (!this.pose) throw new Error(`${this.node.name} has no skeleton data`);
    return this.pose;
  }
}

/** The skeletons that are shown, in order of their showing. */
const live: Skeleton[] = [];

/** Events raised while posing, dispatched once all skeletons are posed. The lists are reused. */
const told = {
  count: 0,
  skeletons: [] as (Skeleton | null)[],
  tracks: [] as Track[],
  events: [] as (SkeletonEvent | null)[],
};
let advancing: Skeleton;

function remember(track: Track, event: SkeletonEvent | null): void {
  const at = told.count++;
  told.skeletons[at] = advancing;
  told.tracks[at] = track;
  told.events[at] = event;
}

function tell(at: number): void {
  const skeleton = told.skeletons[at]!;
  const event = told.events[at]!;
  // Left in the list, it would keep its whole battle or screen alive.
  told.skeletons[at] = null;
  if (skeleton._destroyed) return;
  const callback = event === null ? skeleton.onComplete : skeleton.onEvent;
  if (callback) attempt(callback, skeleton, told.tracks[at], event);
}

framePhases.skeletons = (dt) => {
  for (let i = 0; i < live.length; i++) if (!live[i]!._destroyed) live[i]!._advance(dt);
  for (let i = 0; i < told.count; i++) tell(i);
  told.count = 0;
};

registerComponent("Skeleton", Skeleton, ["data", "timeScale", "loop", "premultiplied", "animation", "material"]);
