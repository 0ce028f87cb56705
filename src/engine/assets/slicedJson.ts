import { timers } from "../time";

/**
 * A table of a megabyte takes longer to read than a frame lasts. So the asset build breaks the line between the
 * members of a large object, which JSON allows, and the page reads line by line, with pauses.
 */
const SLICE_LENGTH = 16_384;
const MOST_MS_AT_ONCE = 2;
const LINE_BREAK = 10;

export function toSlicedJson(content: unknown): string {
  const text = JSON.stringify(content);
  if (text.length <= SLICE_LENGTH || !text.startsWith("{")) return text;
  const lines = [""];
  for (const [key, value] of Object.entries(content as object)) {
    if (value === undefined) continue;
    if (lines.at(-1)!.length >= SLICE_LENGTH) lines.push("");
    lines[lines.length - 1] += `,${JSON.stringify(key)}:${JSON.stringify(value)}`;
  }
  return `{${lines.join("\n").slice(1)}}`;
}

/** @param bytes what `toSlicedJson` has written, in UTF-8 */
export async function readSlicedJson(bytes: Uint8Array): Promise<unknown> {
  const decoder = new TextDecoder();
  let end = bytes.indexOf(LINE_BREAK);
  if (end < 0) return JSON.parse(decoder.decode(bytes));
  const result = {};
  let start = 0;
  // The task that brought the bytes has done enough.
  let resumed = await pause();
  while (end >= 0) {
    // Every line begins with the brace or the comma before its first member.
    Object.assign(result, JSON.parse(`{${decoder.decode(bytes.subarray(start + 1, end))}}`));
    start = end + 1;
    end = bytes.indexOf(LINE_BREAK, start);
    if (performance.now() - resumed >= MOST_MS_AT_ONCE) resumed = await pause();
  }
  // The last line has the closing brace.
  return Object.assign(result, JSON.parse(`{${decoder.decode(bytes.subarray(start + 1))}`));
}

/** Lets everything else run, and tells when it goes on. */
async function pause(): Promise<number> {
  await new Promise<void>((done) => timers.after(0, done));
  return performance.now();
}
