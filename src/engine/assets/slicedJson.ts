/**
 * A table of a megabyte takes longer to read than a frame lasts. So the asset build breaks the line between the
 * members of a large object, which JSON allows, and the page reads a few lines at a time.
 */
const SLICE_LENGTH = 16_384;
const PIECE_LENGTH = 32_768;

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

/** @param file what `toSlicedJson` has written, in UTF-8 */
export async function readSlicedJson(file: Blob): Promise<unknown> {
  const decoder = new TextDecoder();
  const result = {};
  let isSliced = false;
  let line = "";
  for (let start = 0; start < file.size; start += PIECE_LENGTH) {
    // Each piece arrives in a task of its own, so everything else runs in between.
    const piece = await file.slice(start, start + PIECE_LENGTH).arrayBuffer();
    const lines = (line + decoder.decode(piece, { stream: true })).split("\n");
    line = lines.pop()!;
    for (const whole of lines) {
      isSliced = true;
      // Every line begins with the brace or the comma before its first member.
      Object.assign(result, JSON.parse(`{${whole.slice(1)}}`));
    }
  }
  // The last line has the closing brace.
  return isSliced ? Object.assign(result, JSON.parse(`{${line.slice(1)}`)) : JSON.parse(line);
}
