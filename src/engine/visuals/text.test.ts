/*
 * Checks wrapping, sizing and tags through the finished `block` and the size of the node's box.
 * The expected numbers rest on the estimate in `textMeasure`: at font size 20 a full-width
 * character takes 20, another one 10, and a line is 28 high. `make` puts each component on a fresh
 * node, so no two texts here share a box.
 */
import { expect, test } from "vitest";
import { Box, GameNode, Label, RichText, type SpriteFrame } from "..";
import type { Text } from "./Text";

/** Twenty units a letter, ten for narrow ones. */
function linesOf(text: Text): string[] {
  // Runs with the same baseline form one line. A blank line has no runs and is missing from the
  // result, hence the separate count of rows in the wrapping test.
  const lines = new Map<number, string>();
  for (const run of text.block.runs) lines.set(run.y, (lines.get(run.y) ?? "") + run.text);
  return [...lines.values()];
}

function make<T extends Text>(type: new () => T, fields: Partial<T>): T {
  return Object.assign(new GameNode().addComponent(type), fields);
}

const sizeOf = (text: Text): number[] => [text.node.getComponent(Box)!.width, text.node.getComponent(Box)!.height];

test.each([
  ["ideographs anywhere, marks never first", "点击战斗，返回主界面", 80, ["点击战", "斗，返回", "主界面"]],
  ["opening marks never last", "获得道具《圣剑》", 100, ["获得道具", "《圣剑》"]],
  ["words whole, without the space between", "one two three", 70, ["one two", "three"]],
  ["a word that is too long", "abcdefgh", 50, ["abcde", "fgh"]],
  ["no emoji apart", "火👨\u200d👩\u200d👧👍🏽王", 85, ["火", "👨\u200d👩\u200d👧", "👍🏽王"]],
  ["line feeds", "一\n\n二", 200, ["一", "二"]],
])("wraps %s", (_, text, width, lines) => {
  const label = make(Label, { fit: "wrap", text });
  label.node.getComponent(Box)!.width = width;
  expect(linesOf(label)).toEqual(lines);
  const rows = text.includes("\n") ? 3 : lines.length;
  expect(sizeOf(label)).toEqual([width, rows * 28]);
});

test("a label follows its text, or the text keeps to the box", () => {
  const label = make(Label, { text: "恭喜获得", spacing: 2 });
  // Four letters of 20 with a spacing of 2 between them: 4 × 22 − 2 = 86.
  expect(sizeOf(label)).toEqual([86, 28]);
  label.text = "12";
  expect(sizeOf(label)).toEqual([22, 28]);

  const box = label.node.getComponent(Box)!;
  label.fit = "shrink";
  label.spacing = 0;
  label.text = "恭喜获得";
  box.setSize(40, 30);
  const [run] = label.block.runs;
  // The text is 80 wide in a box of 40, so everything halves: size 20 becomes 10.
  expect([run!.size, run!.x, run!.width]).toEqual([10, -20, 40]);

  label.fit = "clip";
  box.setSize(70, 30);
  expect(linesOf(label)).toEqual(["恭喜获"]);
  expect(sizeOf(label)).toEqual([70, 30]);
});

test("tags may cross, and what is none shows as it stands", () => {
  const rich = make(RichText, {
    outline: { color: { r: 0, g: 0, b: 0, a: 255 }, width: 1 },
    text: "<outline color=#000000 width=2>第<color=#FF7272><size=28>5</color></size>次</outline>&lt;b&gt; <b>&amp;amp;<br/>1 < 2</color>",
  });
  const runs = rich.block.runs.map(({ text, size, color, outline }) => [text, size, color?.g, outline?.width]);
  expect(runs).toEqual([
    ["第", 20, undefined, 2],
    ["5", 28, 0x72, 2],
    ["次", 20, undefined, 2],
    ["<b> <b>&amp;", 20, undefined, 1],
    ["1 < 2", 20, undefined, 1],
  ]);
});

test("pictures stand in the text and break with it; unknown ones keep their room", () => {
  const frame = { name: "1001" } as SpriteFrame;
  const rich = make(RichText, {
    images: { "1001": frame },
    maxWidth: 100,
    text: "<img src=1001 width=40 height=40><color=#FF4040>3</color>/5 <img src=constructor width=40 height=40>12",
  });
  const { runs } = rich.block;
  expect(runs.map((run) => run.frame ?? run.text)).toEqual([frame, "3", "/5", "12"]);
  // The first line is 40 + 10 + 20, as the space at the break is dropped; the second, 40 + 20, is
  // narrower. Each is as high as its picture.
  expect(sizeOf(rich)).toEqual([70, 80]);
  expect(runs[0]).toMatchObject({ x: -35, y: 0, width: 40, height: 40 });
  // The second line fills 60 of 70, so it starts at −30, and the missing picture still takes 40.
  expect(runs[3]!.x).toBe(10);
});
