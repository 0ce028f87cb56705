import { type BitmapFont, Box, type Color, GameNode, Label, WHITE } from "#engine";

const DAMAGE_TEXT_LIFETIME_SEC = 0.8;
const POP_SCALE_UP_SEC = 0.05;
const POP_SCALE_DOWN_SEC = 0.12;
const START_SCALE = 0.5;
const PEAK_SCALE = 1.8;
const FINAL_SCALE = 0.92;
const FADE_START_SEC = 0.5;
/** The part of a font's line that its digits take at their final scale. */
const DIGIT_HEIGHT = 0.62;
/** Lifts the digits over the health bar, which lies just above the text's own point. */
const ANCHOR_Y = -0.2;

/** A number over a unit: it pops up, stands and fades. Reused from hit to hit. */
export class FloatingText {
  readonly node = new GameNode("DamageText");
  /** The unit that it belongs to. */
  targetId = 0;
  /** Half the width of the number at rest, after its pop has ended. */
  halfWidth = 0;

  private readonly label = this.node.addComponent(Label);
  private readonly color: Color = { ...WHITE };
  private elapsed = 0;
  private height = 0;

  /** Where a text stands that is stacked on this one. */
  get top(): number {
    return this.node.y + this.height;
  }

  show(text: string, font: BitmapFont, tint: Readonly<Color>): void {
    this.label.text = text;
    this.label.bitmapFont = font;
    const box = this.node.ensureComponent(Box);
    box.anchorY = ANCHOR_Y;
    this.halfWidth = box.width / 2;
    this.height = Math.round(font.lineHeight * DIGIT_HEIGHT);
    Object.assign(this.color, tint);
    this.elapsed = 0;
    this.node.active = true;
    this.advance(0);
  }

  overlaps(other: FloatingText): boolean {
    const beside = Math.abs(this.node.x - other.node.x) >= this.halfWidth + other.halfWidth;
    return !beside && this.node.y < other.top && other.node.y < this.top;
  }

  /** Hot. @returns whether it is still alive */
  advance(seconds: number): boolean {
    this.elapsed += seconds;
    const { elapsed, node, color } = this;
    node.scaleX = node.scaleY =
      elapsed < POP_SCALE_UP_SEC
        ? lerp(START_SCALE, PEAK_SCALE, elapsed / POP_SCALE_UP_SEC)
        : lerp(PEAK_SCALE, FINAL_SCALE, (elapsed - POP_SCALE_UP_SEC) / POP_SCALE_DOWN_SEC);
    color.a = Math.round(lerp(255, 0, (elapsed - FADE_START_SEC) / (DAMAGE_TEXT_LIFETIME_SEC - FADE_START_SEC)));
    this.label.color = color;
    return elapsed < DAMAGE_TEXT_LIFETIME_SEC;
  }
}

function lerp(from: number, to: number, ratio: number): number {
  return from + (to - from) * Math.max(0, Math.min(1, ratio));
}
