/** A unit as a circle around its feet. */
export interface QuadtreeItem {
  id: number;
  x: number;
  y: number;
  r: number;
  tag: number;
}

/** From its lower left corner. */
export interface QuadtreeBox {
  x: number;
  y: number;
  w: number;
  h: number;
}

type Circle = Readonly<Pick<QuadtreeItem, "x" | "y" | "r">>;

const ANY_TAG = -1;

/** Touching counts. */
function circlesMeet(a: Circle, b: Circle): boolean {
  const dx = a.x - b.x;
  const dy = a.y - b.y;
  const reach = a.r + b.r;
  return dx * dx + dy * dy <= reach * reach;
}

/** One node of the tree. It keeps its list and its children over a reset, so that a rebuild allocates nothing. */
class Cell implements QuadtreeBox {
  x = 0;
  y = 0;
  w = 0;
  h = 0;
  private readonly items: QuadtreeItem[] = [];
  private count = 0;
  /** Bottom left, bottom right, top left, top right. */
  private readonly children: Cell[] = [];
  private isSplit = false;

  constructor(
    private readonly capacity: number,
    private readonly levelsBelow: number,
  ) {}

  reset(box: Readonly<QuadtreeBox>): void {
    this.x = box.x;
    this.y = box.y;
    this.w = box.w;
    this.h = box.h;
    this.count = 0;
    this.isSplit = false;
  }

  meets(circle: Circle): boolean {
    const dx = circle.x - Math.min(Math.max(circle.x, this.x), this.x + this.w);
    const dy = circle.y - Math.min(Math.max(circle.y, this.y), this.y + this.h);
    return dx * dx + dy * dy <= circle.r * circle.r;
  }

  insert(item: QuadtreeItem): void {
    if (this.isSplit && this.handDown(item)) return;
    this.items[this.count++] = item;
    if (!this.isSplit && this.count > this.capacity && this.levelsBelow > 0) this.split();
  }

  /** Writes the items that meet the probe into `out` from `start` on, and returns the index behind the last. */
  query(probe: Readonly<QuadtreeItem>, out: QuadtreeItem[], start: number): number {
    if (!this.meets(probe)) return start;
    let end = start;
    for (let i = 0; i < this.count; i++) {
      const item = this.items[i]!;
      if ((probe.tag === ANY_TAG || item.tag === probe.tag) && circlesMeet(item, probe)) out[end++] = item;
    }
    if (this.isSplit) for (let i = 0; i < 4; i++) end = this.children[i]!.query(probe, out, end);
    return end;
  }

  private split(): void {
    for (let i = 0; i < 4; i++) {
      this.children[i] ??= new Cell(this.capacity, this.levelsBelow - 1);
      const child = this.children[i]!;
      child.reset(this);
      child.w /= 2;
      child.h /= 2;
      if (i % 2 === 1) child.x += child.w;
      if (i >= 2) child.y += child.h;
    }
    this.isSplit = true;
    let kept = 0;
    for (let i = 0; i < this.count; i++) if (!this.handDown(this.items[i]!)) this.items[kept++] = this.items[i]!;
    this.count = kept;
  }

  /** False when the item does not fit wholly into the child under its centre. */
  private handDown(item: QuadtreeItem): boolean {
    const { x, y, r } = item;
    const child = this.children[(x >= this.x + this.w / 2 ? 1 : 0) + (y >= this.y + this.h / 2 ? 2 : 0)]!;
    const fits = x - r >= child.x && x + r <= child.x + child.w && y - r >= child.y && y + r <= child.y + child.h;
    if (fits) child.insert(item);
    return fits;
  }
}

/** A region quadtree of circles. An item that straddles a cell's mid line stays in that cell. */
export class Quadtree {
  private readonly root: Cell;
  private readonly probe: QuadtreeItem = { id: 0, x: 0, y: 0, r: 0, tag: 0 };

  constructor(bounds: Readonly<QuadtreeBox>, capacity = 16, maxDepth = 7) {
    this.root = new Cell(capacity, maxDepth);
    this.root.reset(bounds);
  }

  reset(bounds: Readonly<QuadtreeBox>): void {
    this.root.reset(bounds);
  }

  /** Hot. False when the item lies outside the bounds: it is then not stored. */
  insert(item: QuadtreeItem): boolean {
    if (!this.root.meets(item)) return false;
    this.root.insert(item);
    return true;
  }

  /** Appends the items that meet the circle, a cell's own before its children's. */
  queryCircle(x: number, y: number, r: number, out: QuadtreeItem[]): void {
    this.root.query(this.probeAt(x, y, r, ANY_TAG), out, out.length);
  }

  /** Hot. Makes `out` the items of one tag that meet the circle. It is overwritten: emptying would free its storage. */
  fillWithTag(x: number, y: number, r: number, tag: number, out: QuadtreeItem[]): void {
    out.length = this.root.query(this.probeAt(x, y, r, tag), out, 0);
  }

  private probeAt(x: number, y: number, r: number, tag: number): QuadtreeItem {
    const { probe } = this;
    probe.x = x;
    probe.y = y;
    probe.r = r;
    probe.tag = tag;
    return probe;
  }
}
