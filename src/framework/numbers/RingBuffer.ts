/**
 * Queues bytes in a circular array: writing moves one position, reading the other, and both wrap
 * at the end. `consume` is `peek` followed by `skip`, and `expand` also uses `peek` to lay the
 * bytes out in order. A full buffer refuses a write, so the caller must check the result or call
 * `expand` first.
 */
const DEFAULT_CAPACITY = 65536;

/** A queue of bytes in a storage of fixed size, which grows only on request. */
export class RingBuffer {
  private storage: Uint8Array;
  private readAt = 0;
  private writeAt = 0;
  /**
   * Kept apart from the positions, which are equal both when the buffer is empty and when it is
   * full.
   */
  private stored = 0;

  constructor(capacity = DEFAULT_CAPACITY) {
    // Negated so that NaN is refused too.
    if (!(capacity >= 1)) throw new RangeError(`[RingBuffer] capacity must be at least 1, not ${capacity}`);
    this.storage = new Uint8Array(capacity);
  }

  get length(): number {
    return this.stored;
  }

  get capacity(): number {
    return this.storage.length;
  }

  get available(): number {
    return this.capacity - this.stored;
  }

  /** Writes all of `data` or, when it doesn't fit, nothing. Gives the number of bytes written. */
  write(data: Uint8Array): number {
    if (data.length > this.available) {
      console.warn(`[RingBuffer] 环形缓冲区空间不足: 需要 ${data.length} 字节, 可用 ${this.available} 字节`);
      return 0;
    }
    const untilEnd = this.capacity - this.writeAt;
    this.storage.set(data.subarray(0, untilEnd), this.writeAt);
    // What didn't fit before the end continues at index 0. Without a wrap this part is empty and
    // nothing is copied.
    this.storage.set(data.subarray(untilEnd), 0);
    this.writeAt = (this.writeAt + data.length) % this.capacity;
    this.stored += data.length;
    return data.length;
  }

  /** A copy of the first bytes, or null when fewer are stored. */
  peek(length: number): Uint8Array | null {
    if (length > this.stored) return null;
    const result = new Uint8Array(length);
    const first = this.storage.subarray(this.readAt, this.readAt + length);
    result.set(first);
    result.set(this.storage.subarray(0, length - first.length), first.length);
    return result;
  }

  consume(length: number): Uint8Array | null {
    const result = this.peek(length);
    if (result) this.skip(length);
    return result;
  }

  skip(length: number): void {
    // `consume` never gets here with too great a length, since its `peek` gives null first.
    if (length > this.stored) throw new Error(`跳过长度超出数据范围: ${length} > ${this.stored}`);
    this.stored -= length;
    if (this.stored === 0) this.clear();
    else this.readAt = (this.readAt + length) % this.capacity;
  }

  peekByte(offset = 0): number | undefined {
    // Past the stored bytes the array may still hold old ones, so the offset is checked against
    // the count, not the capacity.
    return offset < this.stored ? this.storage[(this.readAt + offset) % this.capacity] : undefined;
  }

  clear(): void {
    this.readAt = 0;
    this.writeAt = 0;
    this.stored = 0;
  }

  getInfo(): string {
    const sizes = `容量: ${this.capacity}, 数据: ${this.length}, 可用: ${this.available}`;
    return `RingBuffer [${sizes}, 读位置: ${this.readAt}, 写位置: ${this.writeAt}]`;
  }

  expand(minCapacity: number): void {
    if (minCapacity <= this.capacity) return;
    let capacity = this.capacity;
    while (capacity < minCapacity) capacity *= 2;
    console.log(`[RingBuffer] 环形缓冲区扩容: ${this.capacity} -> ${capacity}`);
    const grown = new Uint8Array(capacity);
    // Must run before the storage and the read position are replaced, since `peek` depends on
    // both.
    grown.set(this.peek(this.stored)!);
    this.storage = grown;
    this.readAt = 0;
    this.writeAt = this.stored;
  }
}
