import { Component } from "../Component";
import { framePhases } from "../engine";
import { frameCount } from "../frameCount";
import type { GameNode } from "../GameNode";
import { registerComponent } from "../registry";
import { Signal } from "../Signal";
import type { Color } from "../visuals/Color";
import { Opacity } from "../visuals/Opacity";
import type { Clip, ClipTrack } from "./Clip";

/** How a player plays one of its clips. `speed` and `loop` stay until they are changed. */
export interface ClipState {
  readonly name: string;
  readonly duration: number;
  readonly playing: boolean;
  speed: number;
  loop: boolean;
}

class State implements ClipState {
  playing = false;
  speed = 1;
  loop: boolean;

  constructor(readonly clip: Clip) {
    this.loop = clip.loop;
  }

  get name(): string {
    return this.clip.name;
  }

  get duration(): number {
    return this.clip.duration;
  }
}

/** Tolerance for rounding errors in summed frame times. */
const TOLERANCE = 1e-6;

/** A scratch value; the colour setter copies it. */
const color: Color = { r: 0, g: 0, b: 0, a: 0 };

/** A track and the node or component that it writes to. */
interface Binding {
  track: ClipTrack;
  target: Record<string, unknown>;
}

/** Plays one clip at a time on its node and the nodes below. */
export class ClipPlayer extends Component {
  clips: (Clip | null)[] = [];
  playOnLoad = false;
  readonly finished = new Signal<[ClipPlayer, string]>();

  private _defaultClip: Clip | null = null;
  private readonly states = new Map<Clip, State>();
  private current: State | null = null;
  private bindings: Binding[] = [];
  private time = 0;
  private born = 0;
  private paused = false;

  get defaultClip(): Clip | null {
    return this._defaultClip;
  }

  set defaultClip(clip: Clip | null) {
    this._defaultClip = clip;
    if (clip && !this.clips.includes(clip)) this.clips = [...this.clips, clip];
  }

  override onLoad(): void {
    if (this.playOnLoad) this.play();
  }

  /** From the beginning; without a name the default clip. Another clip ends silently. An unknown name throws. */
  play(name?: string): void {
    const clip = name === undefined ? this._defaultClip : this.clipNamed(name);
    if (clip === null || this._destroyed) return;
    if (clip === undefined) throw new Error(`${this.node.name} has no clip "${name}"`);
    this.stop();
    this.current = this.stateOf(clip);
    this.current.playing = true;
    this.time = 0;
    this.born = frameCount.value;
    this.paused = false;
    this.bindings = bind(this.node, clip);
    if (!playing.includes(this)) playing.push(this);
    this.write();
  }

  /** Leaves the values as they are. */
  stop(): void {
    if (this.current) this.current.playing = false;
    this.current = null;
  }

  pause(): void {
    this.paused = true;
  }

  resume(): void {
    this.paused = false;
  }

  state(name: string): ClipState | null {
    const clip = this.clipNamed(name);
    return clip ? this.stateOf(clip) : null;
  }

  /** Hot. True at the end of a clip that does not loop. */
  _advance(dt: number): boolean {
    const state = this.current;
    if (state === null || !this._on || this.paused || this.born === frameCount.value) return false;
    const { duration } = state;
    this.time += dt * state.speed;
    const over = this.time + TOLERANCE >= duration;
    if (over) this.time = state.loop && duration > 0 ? this.time % duration : duration;
    this.write();
    if (!over || state.loop) return false;
    state.playing = false;
    return true;
  }

  /** Without a clip, or at its end, the player needs no more frames. */
  get _idle(): boolean {
    return this._destroyed || !this.current?.playing;
  }

  /** A listener before may have stopped the player or begun another clip. */
  _tellEnd(): void {
    if (!this._destroyed && this.current?.playing === false) this.finished.emit(this, this.current.name);
  }

  /** Hot. */
  private clipNamed(name: string): Clip | undefined {
    const { clips } = this;
    for (let i = 0; i < clips.length; i++) if (clips[i]?.name === name) return clips[i]!;
    return undefined;
  }

  private stateOf(clip: Clip): State {
    let state = this.states.get(clip);
    if (!state) {
      state = new State(clip);
      this.states.set(clip, state);
    }
    return state;
  }

  private write(): void {
    const { bindings, time } = this;
    for (let i = 0; i < bindings.length; i++) {
      const { track, target } = bindings[i]!;
      const { field } = track;
      if (field === "color") target[field] = track.color(time, color);
      else target[field] = field === "frame" || field === "active" ? track.held(time) : track.number(time);
    }
  }
}

/** Nodes that are missing are skipped. */
function bind(player: GameNode, clip: Clip): Binding[] {
  const bindings: Binding[] = [];
  for (const track of clip.tracks) {
    const node = player.findByPath(track.node);
    const target = node && targetOf(node, track.field);
    if (target) bindings.push({ track, target: target as unknown as Record<string, unknown> });
  }
  return bindings;
}

function targetOf(node: GameNode, field: ClipTrack["field"]): GameNode | Component | null {
  if (field === "opacity") return node.ensureComponent(Opacity);
  if (field === "color" || field === "frame") return node._components.find((component) => field in component) ?? null;
  return node;
}

let playing: ClipPlayer[] = [];
const ended: ClipPlayer[] = [];

framePhases.clips = (dt) => {
  const count = playing.length;
  if (count === 0) return;
  let idle = false;
  for (let i = 0; i < count; i++) {
    const player = playing[i]!;
    if (!player._destroyed && player._advance(dt)) ended.push(player);
    if (player._idle) idle = true;
  }
  for (let i = 0; i < ended.length; i++) ended[i]!._tellEnd();
  ended.length = 0;
  if (idle) playing = playing.filter((player) => !player._idle);
};

registerComponent("ClipPlayer", ClipPlayer, ["clips", "defaultClip", "playOnLoad"]);
