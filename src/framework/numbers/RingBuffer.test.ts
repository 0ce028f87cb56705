/*
 * Drives the buffer through wrapping, growing and draining, then through the requests that it
 * refuses.
 */
import { expect, test, vi } from "vitest";
import { RingBuffer } from "./RingBuffer";

const bytes = (...list: number[]) => new Uint8Array(list);

test("bytes come out as they went in, also around the end of the storage and after it has grown", () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  const buffer = new RingBuffer(8);
  buffer.write(bytes(1, 2, 3, 4, 5, 6));
  buffer.skip(4);
  // Writing starts at index 6: 7 and 8 fill the end, 9 to 11 go to indexes 0 to 2, which leaves
  // the write position at 3.
  expect(buffer.write(bytes(7, 8, 9, 10, 11))).toBe(5);
  expect(buffer.getInfo()).toBe("RingBuffer [容量: 8, 数据: 7, 可用: 1, 读位置: 4, 写位置: 3]");
  expect(buffer.peekByte(6)).toBe(11);
  expect(buffer.peekByte(7)).toBeUndefined();
  buffer.expand(20);
  // The capacity doubles from 8 to 16 to 32, the first that holds 20.
  expect(buffer.capacity).toBe(32);
  expect(buffer.consume(7)).toEqual(bytes(5, 6, 7, 8, 9, 10, 11));
  // Taking the last byte resets both positions.
  expect(buffer.getInfo()).toContain("读位置: 0, 写位置: 0");
});

test("what doesn't fit or isn't there changes nothing", () => {
  const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  const buffer = new RingBuffer(2);
  buffer.write(bytes(1, 2));
  expect(buffer.write(bytes(3))).toBe(0);
  expect(warn).toHaveBeenCalledWith("[RingBuffer] 环形缓冲区空间不足: 需要 1 字节, 可用 0 字节");
  expect(() => buffer.skip(3)).toThrow("跳过长度超出数据范围: 3 > 2");
  expect(buffer.consume(3)).toBeNull();
  expect(buffer.consume(2)).toEqual(bytes(1, 2));
  expect(() => new RingBuffer(0)).toThrow(RangeError);
});
