import { Component, type GameNode, registerComponent, type TouchInfo } from "#engine";
import { type Vec2, v2, v2Len, v2Mul, v2Set } from "../numbers/Vec2";

export enum JoystickType {
  /** The base stays where it is. */
  FIXED = 0,
  /** The base jumps to where a touch begins. */
  FOLLOW = 1,
}

/** The stick acts as if the finger were this much lower than it is. */
const FINGER_OFFSET_Y = 140;

/** A thumb stick whose knob follows the finger within a circle around its base. */
export class Joystick2D extends Component {
  /** The one that loaded last. */
  static instance: Joystick2D | null = null;

  mode = JoystickType.FOLLOW;
  touchArea!: GameNode;
  /** The base. */
  main!: GameNode;
  /** The knob, a child of the base. */
  stick!: GameNode;
  /** How far the knob gets from the base. */
  radius = 135;

  private readonly home = v2();
  private readonly finger = v2();

  override onLoad(): void {
    v2Set(this.home, this.main.x, this.main.y);
    this.moveStick(0, 0);
    this.touchArea.on("start", this.onTouchStart, this);
    this.touchArea.on("move", this.onTouchMove, this);
    this.touchArea.on("end", this.onTouchEnd, this);
    this.touchArea.on("cancel", this.onTouchEnd, this);
    Joystick2D.instance = this;
  }

  override onDestroy(): void {
    this.touchArea.off("start", this.onTouchStart, this);
    this.touchArea.off("move", this.onTouchMove, this);
    this.touchArea.off("end", this.onTouchEnd, this);
    this.touchArea.off("cancel", this.onTouchEnd, this);
    if (Joystick2D.instance === this) Joystick2D.instance = null;
  }

  /** Offset of the knob from its base, (0, 0) while no finger is down. */
  getJoystickInfo(): Vec2 {
    return v2(this.stick.x, this.stick.y);
  }

  private onTouchStart(touch: TouchInfo): void {
    const base = this.mode === JoystickType.FOLLOW ? this.placeOf(touch) : this.home;
    this.moveBase(base);
    this.moveStick(0, 0);
  }

  private onTouchMove(touch: TouchInfo): void {
    const offset = this.placeOf(touch);
    v2Set(offset, offset.x - this.main.x, offset.y - this.main.y);
    const distance = v2Len(offset);
    if (distance > this.radius) v2Mul(offset, this.radius / distance, offset);
    this.moveStick(offset.x, offset.y);
  }

  private onTouchEnd(): void {
    this.moveStick(0, 0);
    this.moveBase(this.home);
  }

  private placeOf(touch: TouchInfo): Vec2 {
    return this.touchArea.toLocal(touch.x, touch.y - FINGER_OFFSET_Y, this.finger);
  }

  private moveBase({ x, y }: Vec2): void {
    this.main.x = x;
    this.main.y = y;
  }

  private moveStick(x: number, y: number): void {
    this.stick.x = x;
    this.stick.y = y;
  }
}

registerComponent("Joystick2D", Joystick2D, ["mode", "touchArea", "main", "stick", "radius"]);
