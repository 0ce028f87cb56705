import { BundleName, type WaveRow } from "#data";
import { Box, type GameNode, Sprite, stopTweens, tween } from "#engine";
import { GameUtil, loadPicture, logger } from "#framework";

const log = logger("WaveBarSystem");

/** Up to `VISIBLE_ITEMS` waves spread from minus this to plus this. */
const LAYOUT_RANGE_HALF = 260;
/** The spacing of a longer strip, which scrolls. */
const SPACING_LARGE = 130;
const VISIBLE_ITEMS = 5;
const WIDTH_MARGIN = 200;
const ACTIVE_SCALE = 1.15;
const NORMAL_SCALE = 1;
const TRANSITION_DURATION = 1.5;

/** The row of wave icons in the HUD, with the arrow that points at the current one. */
export class WaveStrip {
  private readonly items: GameNode[] = [];
  private readonly template: GameNode | null;
  private readonly arrow: GameNode | null;

  private constructor(
    readonly root: GameNode,
    private readonly view: GameNode,
    private readonly content: GameNode,
  ) {
    this.arrow = root.child("arrow");
    this.template = content.children[0] ?? null;
    if (this.template) this.template.active = false;
    else log.warn("content 下未找到模板 item 节点");
  }

  /** Null when the node is not the root of a strip. */
  static of(root: GameNode | null): WaveStrip | null {
    const view = root?.child("view");
    const content = view?.child("content");
    return root && view && content ? new WaveStrip(root, view, content) : null;
  }

  /** One item per wave. */
  layOut(waves: readonly WaveRow[]): void {
    this.buildItems(waves);
    const gaps = waves.length - 1;
    const span = waves.length > VISIBLE_ITEMS ? gaps * SPACING_LARGE : 2 * LAYOUT_RANGE_HALF;
    this.items.forEach((item, index) => {
      item.x = gaps === 0 ? 0 : (index * span) / gaps - LAYOUT_RANGE_HALF;
      item.y = 0;
    });
    this.content.ensureComponent(Box).width = span + WIDTH_MARGIN;
    const line = this.content.child("line");
    if (line) line.ensureComponent(Box).width = gaps === 0 ? 0 : span;
  }

  snapTo(index: number): void {
    this.items.forEach((item, at) => {
      stopTweens(item);
      item.scaleX = item.scaleY = at === index ? ACTIVE_SCALE : NORMAL_SCALE;
    });
    stopTweens(this.content);
    this.content.x = this.contentXFor(index);
    if (!this.arrow) return;
    stopTweens(this.arrow);
    this.arrow.x = this.arrowXFor(index);
  }

  /** Content, arrow and enlargement move together and arrive together. */
  glide(from: number, to: number): void {
    glideTo(this.content, { x: this.contentXFor(to) });
    glideTo(this.arrow, { x: this.arrowXFor(to) });
    glideTo(this.items[from], { scaleX: NORMAL_SCALE, scaleY: NORMAL_SCALE });
    glideTo(this.items[to], { scaleX: ACTIVE_SCALE, scaleY: ACTIVE_SCALE });
  }

  /** Ticks off the first waves. */
  markCleared(count: number): void {
    for (let index = 0; index < this.items.length; index++) {
      const mark = this.items[index].child("cleared");
      if (mark) mark.active = index < count;
    }
  }

  /** Keeps the item in the middle of the window, as far as the ends of the strip allow. */
  private contentXFor(index: number): number {
    const lastStart = Math.max(0, this.items.length - VISIBLE_ITEMS);
    const firstVisible = GameUtil.clamp(index - Math.floor(VISIBLE_ITEMS / 2), 0, lastStart);
    return 0 - firstVisible * SPACING_LARGE;
  }

  private arrowXFor(index: number): number {
    const item = this.items[index];
    return item ? item.x + this.contentXFor(index) + this.view.x : 0;
  }

  private buildItems(waves: readonly WaveRow[]): void {
    if (!this.template) return;
    for (const surplus of this.items.splice(waves.length)) surplus.destroy();
    while (this.items.length < waves.length) {
      const item = this.template.clone();
      item.active = true;
      this.content.add(item);
      this.items.push(item);
    }
    waves.forEach((wave, index) => {
      applyIcon(this.items[index], wave.icon?.trim());
    });
  }
}

function applyIcon(item: GameNode, iconName: string | undefined): void {
  const sprite = item.child("icon")?.getComponent(Sprite);
  if (sprite && iconName) void loadPicture(sprite, BundleName.Common, `icon/waveBarIcon/${iconName}`, "keep");
}

function glideTo(node: GameNode | null | undefined, values: Record<string, number>): void {
  if (!node) return;
  stopTweens(node);
  tween(node, [{ to: values, sec: TRANSITION_DURATION }]);
}
