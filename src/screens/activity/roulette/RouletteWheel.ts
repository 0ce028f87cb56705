import { UICommonService } from "#data";
import { Component, type GameNode, type Label, type Opacity, registerComponent, stopTweens, tween } from "#engine";
import { Context, fillRows } from "#framework";
import type { t_lucky_roulette, t_reward } from "#protocol";

const TURN = 360;
const SPIN_TURNS = 5;
const SPIN_SEC = 1.8;
const FADE_SEC = 0.16;
const HOLD_SEC = 0.12;
const OPAQUE = 255;

const withinTurn = (angle: number): number => ((angle % TURN) + TURN) % TURN;

/** One reward on the wheel. Its node stands at the wheel's centre and is turned to its slot. */
export class RouletteItem extends Component {
  icon!: GameNode;
  numLb!: Label;
  seletBg!: Opacity;
  /** The `index` of its slot. */
  slot = 0;

  draw(slot: number, angle: number, { base_id = 0, num = 1 }: t_reward): void {
    this.slot = slot;
    this.node.angle = angle;
    this.seletBg.node.active = false;
    this.numLb.text = `x ${num}`;
    Context.requireService(UICommonService).setIcon(this.icon, base_id, num, { bg: false, lb: "" });
  }
}

/** The wheel stands still; its pointer spins to the drawn slot, which then blinks. */
export class RouletteWheel extends Component {
  point!: GameNode;
  rewardContent!: GameNode;

  private slotCount = 0;
  private highlights: Opacity[] = [];
  private _glow = 0;

  /** Only ever decreases: clockwise is negative. */
  get pointerAngle(): number {
    return this.point.angle;
  }

  set pointerAngle(angle: number) {
    this.point.angle = angle;
  }

  /** The opacity of the drawn slot's highlights. */
  get glow(): number {
    return this._glow;
  }

  set glow(opacity: number) {
    this._glow = opacity;
    for (let i = 0; i < this.highlights.length; i++) this.highlights[i].opacity = opacity;
  }

  /** Puts out the highlights, but lets a running spin come to its end. */
  draw(slots: readonly t_lucky_roulette[]): void {
    this.slotCount = Math.max(0, ...slots.map(({ index = 0 }) => index)) || slots.length;
    const entries = slots.flatMap(({ index = 0, reward_list = [] }) =>
      reward_list.filter(({ base_id = 0 }) => index > 0 && base_id > 0).map((reward) => ({ index, reward })),
    );
    fillRows(this.rewardContent, entries, (node, { index, reward }) =>
      node.getComponent(RouletteItem)!.draw(index, this.angleOf(index), reward),
    );
  }

  /** A newer spin takes over from where the pointer stands, and the older one never ends. */
  spinTo(slot: number, onEnd: () => void): void {
    stopTweens(this);
    if (slot <= 0 || this.slotCount === 0) {
      onEnd();
      return;
    }
    const from = this.pointerAngle;
    const pointerAngle = from - SPIN_TURNS * TURN - withinTurn(from - this.angleOf(slot));
    const fadeTo = (glow: number) => ({ to: { glow }, sec: FADE_SEC });
    const spin = { to: { pointerAngle }, sec: SPIN_SEC, ease: "cubicOut" } as const;
    const blink = [{ call: () => this.highlight(slot) }, fadeTo(OPAQUE), fadeTo(0), fadeTo(OPAQUE), { wait: HOLD_SEC }];
    tween(this, [spin, ...blink], { onEnd });
  }

  private angleOf(slot: number): number {
    return ((1 - slot) * TURN) / this.slotCount;
  }

  private highlight(slot: number): void {
    const items = this.rewardContent.findComponents(RouletteItem);
    this.highlights = items.filter((item) => item.slot === slot).map(({ seletBg }) => seletBg);
    this.glow = 0;
    for (const { node } of this.highlights) node.active = true;
  }
}

registerComponent("RouletteItem", RouletteItem, ["icon", "numLb", "seletBg"]);
registerComponent("RouletteWheel", RouletteWheel, ["point", "rewardContent"]);
