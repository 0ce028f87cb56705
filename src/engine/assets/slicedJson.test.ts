/*
 * Checks that sliced text is still ordinary JSON and that reading restores the content.
 */
import { expect, test } from "vitest";
import { readSlicedJson, toSlicedJson } from "./slicedJson";

test("a large object is written in lines that are JSON as a whole and read back the same", async () => {
  // Names with line breaks, braces and characters of several bytes, long enough in sum that
  // reading takes several pieces.
  const table = Object.fromEntries(
    Array.from({ length: 900 }, (_, id) => [
      id,
      { id, name: `a\n"},{${"字".repeat(id % 80)}`, list: [[id, -1]], gone: undefined },
    ]),
  );
  const text = toSlicedJson({ ...table, none: undefined });
  expect(text.split("\n").length).toBeGreaterThan(2);
  expect(JSON.parse(text)).toEqual(table);
  expect(await readSlicedJson(new Blob([text]))).toEqual(table);
});

// The list exceeds the slice length, but only objects are sliced.
test.each([{ a: 1 }, ["x".repeat(20_000), "y"], null])("other content stays on one line", async (content) => {
  const text = toSlicedJson(content);
  expect(text).toBe(JSON.stringify(content));
  expect(await readSlicedJson(new Blob([text]))).toEqual(content);
});
