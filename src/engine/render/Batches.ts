import { Buffer, BufferUsage, Geometry, type WebGLRenderer } from "pixi.js";
import { WORDS } from "./Quads";
import type { RenderItem } from "./RenderItem";
import type { Sheet } from "./sheets";

const BYTES = WORDS * 4;
const CORNERS = 4;
const ALPHA = 0xff000000;
/** Beyond every buffer. Unlike infinity it keeps the range in small integers, which are passed without boxing. */
const NOTHING_DIRTY = 2 ** 30 - 1;

/**
 * The textures that are bound together, by slot. Neighbouring batches share one set until it is full, so a frame that
 * needs no second set rebinds nothing.
 */
class SheetSet {
  readonly sheets: Sheet[] = [];
  count = 0;

  constructor(private readonly capacity: number) {}

  /** The slot of the sheet, which is added if new; -1 when the set is full. */
  slotOf(sheet: Sheet): number {
    if (sheet.slot < this.count && this.sheets[sheet.slot] === sheet) return sheet.slot;
    let slot = 0;
    while (slot < this.count && this.sheets[slot] !== sheet) slot++;
    if (slot === this.capacity) return -1;
    if (slot === this.count) this.sheets[this.count++] = sheet;
    sheet.slot = slot;
    return slot;
  }
}

/** Consecutive quads that are drawn in one draw call. */
export class Batch {
  set!: SheetSet;
  layer = 0;
  clip: RenderItem | null = null;
  /** The first quad of the batch; `count` is in quads too. */
  first = 0;
  count = 0;
}

/**
 * All quads of the shown tree in one buffer, in drawing order. A moved node rewrites its own corners in place; the
 * order is laid out anew only when quads come or go.
 */
export class Batches {
  /** The first `count` are in use; the others are pooled for a busier frame. */
  readonly list: Batch[] = [];
  count = 0;
  geometry: Geometry;

  /** Screen pixels per design unit. */
  pixels = 1;

  private readonly sets: SheetSet[] = [];
  private setCount = 0;
  private floats!: Float32Array;
  private words!: Uint32Array;
  private vertices!: Buffer;
  private quads = 0;
  private dirtyFrom = NOTHING_DIRTY;
  private dirtyTo = 0;

  constructor(
    private readonly maxSheets: number,
    capacity = 2048,
  ) {
    this.geometry = this.allocate(capacity);
  }

  /** Lays out the quads of these render items. */
  compose(items: readonly RenderItem[]): void {
    this.count = this.setCount = this.quads = 0;
    this.openSet();
    let total = 0;
    for (let i = 0; i < items.length; i++) total += roomFor(items[i]!);
    if (total * CORNERS * WORDS > this.floats.length) {
      this.geometry.destroy(true);
      this.geometry = this.allocate(total * 2);
    }
    let batch: Batch | null = null;
    for (let i = 0; i < items.length; i++) {
      const item = items[i]!;
      item.first = this.quads * CORNERS;
      item.room = roomFor(item);
      if (item.room === 0) continue;
      const layer = item.node.layer;
      if (batch === null || batch.layer !== layer || batch.clip !== item.clip) batch = this.open(layer, item.clip);
      const begun: Batch = batch;
      batch = this.append(item, batch);
      item.batch = begun === batch ? batch : null;
      this.write(item);
    }
  }

  /**
   * Writes the vertices of a render item in place. False when its quads no longer fit there, so that the
   * order must be laid out anew.
   */
  rewrite(item: RenderItem): boolean {
    const { quads, batch } = item;
    if (quads.count > item.room) return false;
    if (item.room === 0) return true;
    if (batch === null || batch.layer !== item.node.layer || batch.clip !== item.clip) return false;
    for (let quad = 0; quad < quads.count; quad++) {
      const slot = batch.set.slotOf(quads.sheets[quad]!);
      if (slot < 0) return false;
      setSlot(quads.words, quad, slot);
    }
    this.write(item);
    return true;
  }

  /** Hot: for render items that have moved but are otherwise unchanged. */
  write(item: RenderItem): void {
    const { quads, a, b, c, d, alpha } = item;
    // Texts snap to whole pixels, to keep their glyphs sharp.
    const still = quads.age !== 0 && b === 0 && c === 0;
    const e = still ? Math.round(item.e * this.pixels) / this.pixels : item.e;
    const f = still ? Math.round(item.f * this.pixels) / this.pixels : item.f;
    const from = quads.floats;
    const fromWords = quads.words;
    const { floats, words } = this;
    const start = item.first * WORDS;
    const length = alpha > 0 ? quads.count * CORNERS * WORDS : 0;
    const end = start + item.room * CORNERS * WORDS;
    for (let i = 0, o = start; i < length; i += WORDS, o += WORDS) {
      const x = from[i]!;
      const y = from[i + 1]!;
      const color = fromWords[i + 3]!;
      floats[o] = a * x + c * y + e;
      floats[o + 1] = b * x + d * y + f;
      words[o + 2] = fromWords[i + 2]!;
      words[o + 3] = alpha >= 1 ? color : (color & ~ALPHA) | (((color >>> 24) * alpha + 0.5) << 24);
      words[o + 4] = fromWords[i + 4]!;
    }
    if (start + length < end) floats.fill(0, start + length, end);
    if (start < this.dirtyFrom) this.dirtyFrom = start;
    if (end > this.dirtyTo) this.dirtyTo = end;
  }

  /** Uploads what has changed to the GPU. By hand, since `Buffer.update` allocates for its events. */
  upload({ buffer, gl }: WebGLRenderer): void {
    const { vertices, dirtyFrom, dirtyTo } = this;
    if (dirtyTo <= dirtyFrom) return;
    // Creates the buffer on the GPU when it is new, or after a lost context.
    buffer.updateBuffer(vertices);
    buffer.bind(vertices);
    gl.bufferSubData(gl.ARRAY_BUFFER, dirtyFrom * 4, this.floats, dirtyFrom, dirtyTo - dirtyFrom);
    this.dirtyFrom = NOTHING_DIRTY;
    this.dirtyTo = 0;
  }

  private append(item: RenderItem, opened: Batch): Batch {
    const { quads } = item;
    let batch = opened;
    for (let quad = 0; quad < quads.count; quad++) {
      const sheet = quads.sheets[quad]!;
      let slot = batch.set.slotOf(sheet);
      if (slot < 0) {
        batch.count = this.quads - batch.first;
        this.openSet();
        batch = this.open(batch.layer, batch.clip);
        slot = batch.set.slotOf(sheet);
      }
      setSlot(quads.words, quad, slot);
      this.quads++;
    }
    this.quads += item.room - quads.count;
    batch.count = this.quads - batch.first;
    return batch;
  }

  private openSet(): void {
    this.sets[this.setCount] ??= new SheetSet(this.maxSheets);
    this.sets[this.setCount++]!.count = 0;
  }

  private open(layer: number, clip: RenderItem | null): Batch {
    this.list[this.count] ??= new Batch();
    const batch = this.list[this.count++]!;
    batch.set = this.sets[this.setCount - 1]!;
    batch.layer = layer;
    batch.clip = clip;
    batch.first = this.quads;
    batch.count = 0;
    return batch;
  }

  private allocate(capacity: number): Geometry {
    this.floats = new Float32Array(capacity * CORNERS * WORDS);
    this.words = new Uint32Array(this.floats.buffer);
    this.vertices = new Buffer({ data: this.floats, usage: BufferUsage.VERTEX | BufferUsage.COPY_DST });
    const indices = new Uint32Array(capacity * 6);
    for (let i = 0, corner = 0; i < indices.length; i += 6, corner += CORNERS) {
      indices[i] = corner;
      indices[i + 1] = corner + 1;
      indices[i + 2] = corner + 2;
      indices[i + 3] = corner;
      indices[i + 4] = corner + 2;
      indices[i + 5] = corner + 3;
    }
    const part = { buffer: this.vertices, stride: BYTES };
    return new Geometry({
      attributes: {
        aPosition: { ...part, format: "float32x2", offset: 0 },
        aPoint: { ...part, format: "unorm16x2", offset: 8 },
        aColor: { ...part, format: "unorm8x4", offset: 12 },
        aLook: { ...part, format: "unorm8x4", offset: 16 },
      },
      indexBuffer: new Buffer({ data: indices, usage: BufferUsage.INDEX | BufferUsage.COPY_DST }),
    });
  }
}

/** Texts that change often reserve spare quads, so that a longer number fits in place. */
function roomFor(item: RenderItem): number {
  const { count, elastic } = item.quads;
  return elastic ? (count + 7) & ~7 : count;
}

function setSlot(words: Uint32Array, quad: number, slot: number): void {
  const start = quad * CORNERS * WORDS + 4;
  for (let i = 0; i < CORNERS; i++) words[start + i * WORDS] = (words[start + i * WORDS]! & ~0xff) | slot;
}
