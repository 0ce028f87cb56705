import type { GameNode, Point } from "../GameNode";
import { Box } from "../layout/Box";
import { registerComponent } from "../registry";
import { Signal } from "../Signal";
import { TouchTarget } from "../touch/TouchTarget";
import { isValid } from "../valid";
import { ScrollAxis } from "./ScrollAxis";

/** The drag distance along a scrollable axis at which scrolling begins. */
const SLACK = 10;
/** Above this speed, in units per second, a touch only stops the content. */
const RUNNING = 200;

const now: Point = { x: 0, y: 0 };
const clamp = (offset: number, max: number): number => Math.max(0, Math.min(max, offset));

/**
 * Moves `content` under the finger, behind the box of the content's parent. The content's position is the only state:
 * code may write it, and change the content's size, at any time.
 */
export class ScrollView extends TouchTarget {
  content!: GameNode;
  vertical = true;
  horizontal = false;
  inertia = true;
  /** The fraction of its speed that flung content loses per second. */
  brake = 0.75;
  bounce = true;
  /** After every move by finger, inertia or bounce. */
  readonly scrolled = new Signal<[ScrollView]>();

  private readonly axisX = new ScrollAxis();
  private readonly axisY = new ScrollAxis();
  /** The finger that scrolls. */
  private holder: number | null = null;
  private readonly last: Point = { x: 0, y: 0 };
  private gliding = false;
  private caught = false;

  /** 0, 0: the content's top left is at the area's top left. Grows as the content moves to the left. */
  get offsetX(): number {
    return isValid(this.content) ? this.leftmost - this.content.x : 0;
  }

  /** Grows as the content moves up. */
  get offsetY(): number {
    return isValid(this.content) ? this.content.y - this.topmost : 0;
  }

  get maxOffsetX(): number {
    return Math.max(0, (this.contentBox?.width ?? 0) - (this.area?.width ?? 0));
  }

  get maxOffsetY(): number {
    return Math.max(0, (this.contentBox?.height ?? 0) - (this.area?.height ?? 0));
  }

  /** At once, within the limits, without a signal. */
  jump(x: number, y: number): void {
    this.place(clamp(x, this.maxOffsetX), clamp(y, this.maxOffsetY));
  }

  /** Ends inertia and bounce. */
  stop(): void {
    this.gliding = false;
    this.caught = false;
    this.axisX.grab();
    this.axisY.grab();
  }

  override onDisable(): void {
    const resting = this.holder === null && !this.gliding && !this.caught;
    this.holder = null;
    this.stop();
    if (resting) return;
    const { offsetX: x, offsetY: y } = this;
    this.place(this.horizontal ? clamp(x, this.maxOffsetX) : x, this.vertical ? clamp(y, this.maxOffsetY) : y);
  }

  override update(dt: number): void {
    const held = this.holder !== null;
    if (dt <= 0 || (!held && !this.gliding) || !isValid(this.content)) return;
    if (held || this.axisX.unmeasured || this.axisY.unmeasured) {
      this.axisX.measure(dt);
      this.axisY.measure(dt);
    }
    if (!held) this.glide(dt);
  }

  /** How far a finger has moved along the scrollable axes; 0 while the touch may still be a tap. */
  _reach(dx: number, dy: number): number {
    const reach = Math.max(this.horizontal ? Math.abs(dx) : 0, this.vertical ? Math.abs(dy) : 0);
    return reach > SLACK ? reach : 0;
  }

  /** A finger went down: stops inertia and bounce. True when the content was moving fast. */
  _catch(): boolean {
    if (!this.gliding) return false;
    const running = Math.max(Math.abs(this.axisX.speed), Math.abs(this.axisY.speed)) > RUNNING;
    this.stop();
    this.caught = true;
    return running;
  }

  _grab(finger: number, x: number, y: number): void {
    this.stop();
    this.holder = finger;
    this.content?.parent?.toLocal(x, y, this.last);
  }

  /** When several fingers are down, only the latest moves the content; once it has lifted, the next that moves does. */
  _drag(finger: number, x: number, y: number): void {
    const area = this.area;
    if (this.holder === null && this._on) this._grab(finger, x, y);
    if (finger !== this.holder || area === null) return;
    area.node.toLocal(x, y, now);
    const { offsetX, offsetY, axisX, axisY, last, bounce } = this;
    const stepX = this.horizontal ? last.x - now.x : 0;
    const stepY = this.vertical ? now.y - last.y : 0;
    last.x = now.x;
    last.y = now.y;
    this.move(
      stepX === 0 ? offsetX : axisX.follow(offsetX, stepX, this.maxOffsetX, area.width, bounce),
      stepY === 0 ? offsetY : axisY.follow(offsetY, stepY, this.maxOffsetY, area.height, bounce),
    );
  }

  _release(finger: number): void {
    if (finger === this.holder) {
      this.holder = null;
      this.gliding = true;
      if (this.inertia) return;
      this.axisX.grab();
      this.axisY.grab();
    } else if (this.caught && this.holder === null) {
      this.caught = false;
      this.gliding = true;
    }
  }

  private glide(dt: number): void {
    const { offsetX, offsetY, axisX, axisY, maxOffsetX, maxOffsetY, brake, bounce } = this;
    const x = this.horizontal ? axisX.glide(offsetX, maxOffsetX, brake, bounce, dt) : offsetX;
    const y = this.vertical ? axisY.glide(offsetY, maxOffsetY, brake, bounce, dt) : offsetY;
    const restsX = !this.horizontal || (axisX.speed === 0 && x === clamp(x, maxOffsetX));
    const restsY = !this.vertical || (axisY.speed === 0 && y === clamp(y, maxOffsetY));
    if (restsX && restsY) this.gliding = false;
    this.move(x, y);
  }

  private move(x: number, y: number): void {
    if (x === this.offsetX && y === this.offsetY) return;
    this.place(x, y);
    this.scrolled.emit(this);
  }

  private place(x: number, y: number): void {
    if (!isValid(this.content)) return;
    this.content.x = this.leftmost - x;
    this.content.y = this.topmost + y;
  }

  private get area(): Box | null {
    return this.content?.parent?.getComponent(Box) ?? null;
  }

  private get contentBox(): Box | null {
    return this.content?.getComponent(Box) ?? null;
  }

  /** Where the content stands at offset 0. */
  private get leftmost(): number {
    const { area, contentBox: own } = this;
    return area && own ? own.width * own.anchorX - area.width * area.anchorX : 0;
  }

  private get topmost(): number {
    const { area, contentBox: own } = this;
    return area && own ? area.height * (1 - area.anchorY) - own.height * (1 - own.anchorY) : 0;
  }
}

registerComponent("ScrollView", ScrollView, ["content", "vertical", "horizontal", "inertia", "brake", "bounce"]);
