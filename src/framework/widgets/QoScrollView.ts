import { Box, type GameNode, type Point, type Prefab, registerComponent, ScrollView, Widget } from "#engine";
import { GameUtil } from "../GameUtil";
import { Item } from "./Item";

/** A range of rows or columns; `to` is the first one after it. */
interface Range {
  from: number;
  to: number;
}

/**
 * A vertical list of equal cells, row by row. Only what meets the visible area has a cell, and a step of scrolling costs
 * the same however long the list is.
 */
export class QoScrollView<T extends object = object> extends ScrollView {
  itemPrefab: Prefab | null = null;
  /** The box of the content's parent, which bounds what is seen. */
  maskTran: Box | null = null;

  private dataArray: readonly T[] = [];
  /** By place in the list. */
  private readonly itemMap = new Map<number, Item<T>>();
  /** Hidden cells to be used again, last in, first out. */
  private readonly itemPool: Item<T>[] = [];
  private rowItemCount = 1;
  private centerWhenNotFull = false;
  /** Upper left corner of the first cell, in the content's space. */
  private readonly startPos: Point = { x: 0, y: 0 };

  private readonly columns: Range = { from: 0, to: 0 };
  private readonly rows: Range = { from: 0, to: 0 };

  /**
   * Shows a new list, and each entry anew, also one that was there before.
   * @param centerWhenNotFull puts a list that is smaller than the visible area into its middle
   * @param resetOffset false keeps the place to which the player has scrolled
   */
  init(dataArray: readonly T[], centerWhenNotFull = false, resetOffset = true): void {
    const offset = this.offsetY;
    for (const index of [...this.itemMap.keys()]) this.release(index);
    this.dataArray = dataArray;
    this.centerWhenNotFull = centerWhenNotFull;
    this.rebuildLayout();
    if (resetOffset) this.resetScrollOffset();
    else this.jump(0, offset);
    this.refreshNowAndNextFrame();
    this.scrolled.on(this.refreshItem, this);
  }

  /** The entries, followed by as many fillers as it takes to fill the rows that are wholly visible. */
  padded(entries: readonly T[], filler: () => T): T[] {
    this.updateWidgetAlignment();
    const { itemPrefab: cell, maskTran: mask } = this;
    const fitting = (side: "width" | "height") =>
      cell && mask && cell[side] > 0 ? Math.max(1, Math.floor(mask[side] / cell[side])) : 0;
    return [...entries, ...Array.from({ length: fitting("width") * fitting("height") - entries.length }, filler)];
  }

  /** Hiding ends a pull beyond the edge without a scroll event. */
  override onEnable(): void {
    super.onEnable();
    this.refreshItem();
  }

  /** Jumps to where the entry's row is in the middle of the visible area, or at its upper edge. */
  scrollToIndex(index: number, align: "center" | "start" = "center"): boolean {
    if (!this.content || !this.maskTran || !this.itemPrefab || this.dataArray.length === 0) return false;
    const itemHeight = this.itemPrefab.height;
    const row = Math.floor(this.clampIndex(index) / this.rowItemCount);
    const above = align === "center" ? Math.max(0, (this.maskTran.height - itemHeight) / 2) : 0;
    this.stop();
    this.jump(0, GameUtil.clamp(row * itemHeight - above, 0, this.maxOffsetY));
    this.refreshNowAndNextFrame();
    return true;
  }

  /** The entry's cell; scrolls to it when it isn't shown. Indices beyond the ends give the first or last cell. */
  getItemNodeByIndex(index: number, align: "center" | "start" = "center"): GameNode | null {
    if (this.dataArray.length === 0) return null;
    const at = this.clampIndex(index);
    const shown = this.getVisibleItemNodeByIndex(at);
    if (shown || !this.scrollToIndex(at, align)) return shown;
    return this.getVisibleItemNodeByIndex(at);
  }

  getVisibleItemNodeByIndex(index: number): GameNode | null {
    const node = this.itemMap.get(index)?.node;
    return node?.shown ? node : null;
  }

  resetScrollOffset(): void {
    this.stop();
    this.jump(0, 0);
  }

  /** The visible area must have its size before it is measured. */
  updateWidgetAlignment(): void {
    for (const widget of this.node.findComponents(Widget)) widget.align();
  }

  rebuildLayout(): void {
    this.updateWidgetAlignment();
    if (!this.itemPrefab || !this.maskTran) return;
    const { width: itemWidth, height: itemHeight } = this.itemPrefab;
    const { width: maskWidth, height: maskHeight } = this.maskTran;
    const count = this.dataArray.length;
    this.rowItemCount = Math.max(1, Math.floor(maskWidth / itemWidth));
    const listWidth = itemWidth * Math.min(count, this.rowItemCount);
    const listHeight = itemHeight * Math.ceil(count / this.rowItemCount);

    const content = this.content.ensureComponent(Box);
    if (this.centerWhenNotFull) content.setSize(Math.max(maskWidth, listWidth), Math.max(maskHeight, listHeight));
    else content.setSize(itemWidth * this.rowItemCount, listHeight);
    const besides = this.centerWhenNotFull ? (content.width - listWidth) / 2 : 0;
    const above = this.centerWhenNotFull ? (content.height - listHeight) / 2 : 0;
    this.startPos.x = -content.width * content.anchorX + besides;
    this.startPos.y = content.height * (1 - content.anchorY) - above;
  }

  /** Gives cells to the entries that came into view and takes them from those that left. Hot. */
  refreshItem(): void {
    if (!this.itemPrefab || !this.maskTran) return;
    this.findVisible(this.itemPrefab, this.maskTran);
    for (const index of this.itemMap.keys()) if (!this.isVisible(index)) this.release(index);
    for (let row = this.rows.from; row < this.rows.to; row++) {
      for (let column = this.columns.from; column < this.columns.to; column++) {
        const index = row * this.rowItemCount + column;
        if (index < this.dataArray.length && !this.itemMap.has(index)) this.bind(index, this.itemPrefab);
      }
    }
  }

  private refreshNowAndNextFrame(): void {
    this.refreshItem();
    this.after(0, this.refreshLater);
  }

  private readonly refreshLater = (): void => this.refreshItem();

  /** In local units, so that it also holds while the list is scaled, even to 0. */
  private findVisible(cell: Prefab, mask: Box): void {
    const left = -mask.width * mask.anchorX - this.content.x - this.startPos.x;
    const top = this.content.y + this.startPos.y - mask.height * (1 - mask.anchorY);
    const rowCount = Math.ceil(this.dataArray.length / this.rowItemCount);
    setRange(this.columns, left / cell.width, (left + mask.width) / cell.width, this.rowItemCount);
    setRange(this.rows, top / cell.height, (top + mask.height) / cell.height, rowCount);
  }

  private isVisible(index: number): boolean {
    const row = Math.floor(index / this.rowItemCount);
    const column = index % this.rowItemCount;
    const { rows, columns } = this;
    return row >= rows.from && row < rows.to && column >= columns.from && column < columns.to;
  }

  private bind(index: number, prefab: Prefab): void {
    const item = this.itemPool.pop() ?? this.makeItem(prefab);
    const box = item.node.ensureComponent(Box);
    const row = Math.floor(index / this.rowItemCount);
    const column = index % this.rowItemCount;
    item.node.x = this.startPos.x + prefab.width * column + box.width * box.anchorX;
    item.node.y = this.startPos.y - prefab.height * row - box.height * (1 - box.anchorY);
    item.node.active = true;
    this.itemMap.set(index, item);
    item.init(this.dataArray[index]);
  }

  private makeItem(prefab: Prefab): Item<T> {
    const node = prefab.create();
    this.content.add(node);
    return node.getComponent(Item<T>)!;
  }

  private release(index: number): void {
    const item = this.itemMap.get(index)!;
    item.node.active = false;
    this.itemMap.delete(index);
    this.itemPool.push(item);
  }

  private clampIndex(index: number): number {
    return GameUtil.clamp(index, 0, this.dataArray.length - 1);
  }
}

function setRange(range: Range, from: number, to: number, count: number): void {
  range.from = Math.max(0, Math.floor(from));
  range.to = Math.min(count, Math.ceil(to));
}

registerComponent("QoScrollView", QoScrollView, ["itemPrefab", "maskTran"]);
