/*
 * Holds the hand-written decoder to the platform's own encoder and decoder, first on a valid text
 * and then on broken ones.
 */
import { expect, test } from "vitest";
import { decodeUtf8 } from "./decodeUtf8";

test("texts and every broken sequence read as with a TextDecoder", () => {
  const text = "\ufeffÉ 人间余火 🔥";
  expect(decodeUtf8(new TextEncoder().encode(text))).toBe(text);

  const edges = [0x41, 0x80, 0x8f, 0x90, 0x9f, 0xa0, 0xbf, 0xc1, 0xc2, 0xe0, 0xed, 0xef, 0xf0, 0xf4, 0xf5];
  const pairs = edges.flatMap((first) => edges.map((second) => [first, second]));
  const decoder = new TextDecoder("utf-8", { ignoreBOM: true });
  // The 15 edges give 225 pairs and so 50,625 sequences.
  const sequences = pairs.flatMap((start) => pairs.map((end) => Uint8Array.from([...start, ...end])));
  expect(sequences.filter((bytes) => decodeUtf8(bytes) !== decoder.decode(bytes))).toEqual([]);
});
