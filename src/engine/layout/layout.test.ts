/*
 * Checks the frame's layout in a headless game: widgets that align or stretch boxes, and stacks
 * inside stacks. Pieces hang below the UI canvas, 720 by 1280 at the start, and a step runs the
 * layout before positions are read. Nodes sit at the middle of their boxes, so expected positions
 * include half a width or height.
 */
import { beforeEach, expect, test } from "vitest";
import { Box, changed, fillParent, GameNode, Label, StackLayout, scenes, view, Widget } from "..";
import { type HeadlessGame, startHeadless } from "../headless";

let game: HeadlessGame;
let canvas: GameNode;

beforeEach(async () => {
  game = await startHeadless();
  canvas = scenes.at("UI")!;
});

function piece(parent: GameNode, width = 100, height = 100): GameNode {
  const node = new GameNode();
  node.ensureComponent(Box).setSize(width, height);
  parent.add(node);
  return node;
}

const sizeOf = (node: GameNode): number[] => [node.getComponent(Box)!.width, node.getComponent(Box)!.height];

test("stretched boxes have their size as soon as it is read, and follow the screen", async () => {
  const page = piece(canvas);
  fillParent(page);
  const bar = piece(page, 50, 80);
  const widget = bar.addComponent(Widget);
  widget.alignLeft = widget.alignRight = widget.alignTop = true;
  widget.left = 20;
  widget.top = 10;
  // No step has run since the widget came, so reading must settle the box: 720 - 20 - 0 = 700.
  expect(sizeOf(bar)).toEqual([700, 80]);
  await game.step();
  expect([bar.worldX, bar.worldY]).toEqual([370, 1230]);

  view.resize(720, 1500);
  expect(sizeOf(page)).toEqual([720, 1500]);
  await game.step();
  expect([bar.worldX, bar.worldY]).toEqual([370, 1450]);

  // What code does to a stretched node stays until its parent changes.
  bar.y = 5;
  // Only the bar's own box changes here, so its widget does not stretch it again. The later resize
  // changes the page, and a full align brings back 700.
  bar.getComponent(Box)!.width = 30;
  await game.step();
  expect([bar.y, ...sizeOf(bar)]).toEqual([bar.y, 30, 80]);
  view.resize(720, 1280);
  await game.step();
  expect(sizeOf(bar)).toEqual([700, 80]);
});

test("a text at the right edge grows to the left", async () => {
  const label = piece(canvas).addComponent(Label);
  const widget = label.node.addComponent(Widget);
  widget.alignRight = true;
  widget.right = 10;
  for (const text of ["四个汉字", "12"]) {
    label.text = text;
    await game.step();
    // Half the width leads from the middle to the right edge: 720 - 10 = 710.
    expect(label.node.worldX + label.node.getComponent(Box)!.width / 2).toBe(710);
  }
});

test("lists inside lists settle in one frame, skip hidden children and then cost nothing", async () => {
  const list = piece(canvas, 200, 0);
  Object.assign(list.addComponent(StackLayout), { gapY: 10, padding: 5, resize: true });
  const grid = piece(list, 200, 0);
  Object.assign(grid.addComponent(StackLayout), { direction: "grid", gapX: 10, gapY: 20, resize: true });
  // Three cells need 3 * 60 + 2 * 10 = 200, just the grid's width; the fourth wraps.
  const cells = [0, 1, 2, 3].map(() => piece(grid, 60, 40));
  const last = piece(list, 200, 30);
  await game.step();
  // Rows of three and one.
  expect(sizeOf(grid)).toEqual([200, 100]);
  // 5 + 100 + 10 + 30 + 5. The grid's new height makes its parent arrange again within the same
  // frame.
  expect(sizeOf(list)).toEqual([200, 150]);
  expect([cells[2]!.x, cells[2]!.y]).toEqual([70, 30]);
  expect([cells[3]!.x, cells[3]!.y]).toEqual([-70, -30]);
  expect(last.y).toBe(-55);

  cells[0]!.active = false;
  await game.step();
  expect(sizeOf(list)).toEqual([200, 90]);

  // A child added to an existing list.
  const late = piece(canvas);
  const child = piece(late, 20, 20);
  await game.step();
  // The child has settled by now, so enabling the stack must itself request a layout.
  late.addComponent(StackLayout);
  await game.step();
  expect([child.x, child.y]).toEqual([-40, 40]);
  await game.step();
  expect(changed).toHaveLength(0);
});
