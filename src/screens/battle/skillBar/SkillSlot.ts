/*
 * Draws one skill slot from the record it is given each frame. It keeps only what it needs to
 * notice a change: the icon last asked for, the running pulse, and the mask's own active flag,
 * which tells whether the slot was cooling a frame ago.
 */
import { BundleName } from "#data";
import {
  Component,
  type GameNode,
  type Label,
  Opacity,
  registerComponent,
  type Sprite,
  type Tween,
  tween,
} from "#engine";
import { loadPicture } from "#framework";
import type { SkillSlotData } from "./PlayCtrlModel";

const PASSIVE_TRIGGER_SCALE_UP = 1.18;
const PASSIVE_TRIGGER_SCALE_DOWN = 0.92;
const PULSE_STEP_SEC = 0.13;
const READY_FLASH = { scale: 1.12, sec: 0.3 };

/** One ring of the skill bar. */
export class SkillSlot extends Component {
  icon!: Sprite;
  /** Filled radially. */
  coolMask!: Sprite;
  label!: Label;
  /** Lights up when a cooldown ends; only active slots have one. */
  flash: GameNode | null = null;

  private shownIcon = "";
  private pulse: Tween | null = null;

  /** Called every frame. */
  render(slot: SkillSlotData): void {
    const icon = slot.skill?.icon ?? "";
    if (icon !== this.shownIcon) {
      this.shownIcon = icon;
      // The check above keeps this from loading every frame. An empty slot passes an empty path
      // instead of the bare folder.
      void loadPicture(this.icon, BundleName.Common, icon && `icon/skill/${icon}`);
    }
    const cooling = slot.cooldownProgress > 0;
    // Must run before the next line overwrites the flag: a mask still active without a cooldown
    // means that it has just ended.
    if (this.coolMask.node.active && !cooling && this.flash) playFlash(this.flash);
    this.coolMask.node.active = cooling;
    this.coolMask.fillRange = slot.cooldownProgress;
    this.label.text = slot.label;
    if (slot.triggerPassiveAnimation) this.playPulse();
  }

  private playPulse(): void {
    // An older pulse would otherwise go on changing the same scale.
    this.pulse?.stop();
    // From 1 up to 1.18, down to 0.92 and back to 1, in 0.13 seconds each, 0.39 in all.
    const steps = [PASSIVE_TRIGGER_SCALE_UP, PASSIVE_TRIGGER_SCALE_DOWN, 1].map((scale) => ({
      to: { scaleX: scale, scaleY: scale },
      sec: PULSE_STEP_SEC,
    }));
    this.pulse = tween(this.node, [{ set: { scaleX: 1, scaleY: 1 } }, ...steps]);
  }
}

/**
 * Shrinks from 1.12 to 1 while fading from 255 to 0, both within 0.3 seconds, so the node ends
 * invisible.
 */
function playFlash(flash: GameNode): void {
  const { scale, sec } = READY_FLASH;
  tween(flash, [{ set: { scaleX: scale, scaleY: scale } }, { to: { scaleX: 1, scaleY: 1 }, sec, ease: "cubicOut" }]);
  tween(flash.ensureComponent(Opacity), [{ set: { opacity: 255 } }, { to: { opacity: 0 }, sec, ease: "quadIn" }]);
}

registerComponent("SkillSlot", SkillSlot, ["icon", "coolMask", "label", "flash"]);
