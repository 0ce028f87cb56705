/*
 * Draws small scenes in a real browser and reports the pixels as hex colours. `newScene` makes the
 * root and replaces the shared `camera`, a picture fills the root, and `look` runs a frame and
 * reads that camera's render texture. A scene must therefore exist before `look` is called.
 * Rendering is set up at the end of the module, and only then is `page` put on `globalThis` for
 * the tests to call.
 */
import {
  Box,
  Camera,
  type Color,
  Drawing,
  engine,
  GameNode,
  Label,
  Layer,
  Mask,
  Material,
  Opacity,
  RenderTexture,
  Shader,
  Skeleton,
  SkeletonData,
  Sprite,
  SpriteFrame,
  scenes,
  Texture,
  view,
} from "#engine";
import { GameRenderer } from "#engine/render";

const SIZE = 100;
/**
 * One white texel takes on whatever colour tints it, so plain rectangles need no other texture.
 */
const WHITE = frameOf(1, () => [255, 255, 255, 255]);
const RED = { r: 255, g: 0, b: 0, a: 255 };
const BLUE = { r: 0, g: 0, b: 255, a: 255 };

/** The colours at some points of a scene, after its frames have run. */
type Colors = string[];

let camera: Camera;

/** Each draws something and says what is to be seen at the points that matter. The world is 100 x 100. */
const pictures: Record<string, (root: GameNode) => Colors | Promise<Colors>> = {
  // The first two squares reach the same half transparency, one through the parent's opacity and
  // one through its own alpha, so they must look alike. The grey material turns pure red into its
  // luminance, 0.299 * 255 = 76.
  tint(root) {
    const parent = add(root, 50, 50);
    parent.addComponent(Opacity).opacity = 127.5;
    rect(parent, 0, 0, 20, 20, RED);
    rect(root, 20, 50, 20, 20, { ...RED, a: 127.5 });
    rect(root, 80, 50, 20, 20, RED).getComponent(Sprite)!.material = Material.GREY;
    return look([50, 50], [20, 50], [80, 50], [5, 5]);
  },

  sliced(root) {
    // A red rim of two units around a blue middle.
    const rim = frameOf(
      8,
      (x, y) => (x < 2 || y < 2 || x > 5 || y > 5 ? [255, 0, 0, 255] : [0, 0, 255, 255]),
      [2, 2, 2, 2],
    );
    // The sprite covers 10 to 90, so 11 and 89 lie within the two-unit rim, which keeps its width
    // while the middle stretches.
    const sprite = rect(root, 50, 50, 80, 80, undefined, rim).getComponent(Sprite)!;
    sprite.mode = "sliced";
    return look([11, 50], [50, 50], [50, 89], [89, 89]);
  },

  filled(root) {
    const fill = (x: number, fillKind: Sprite["fillKind"], fillStart: number, fillRange: number) =>
      Object.assign(rect(root, x, 50, 20, 20, RED).getComponent(Sprite)!, {
        mode: "filled",
        fillKind,
        fillStart,
        fillRange,
      });
    fill(20, "row", 0, 0.5);
    fill(50, "column", 0, 0.5);
    // Start and range are fractions of a turn: from a quarter to a half turn fills only the
    // quadrant with smaller x and larger y.
    fill(80, "radial", 0.25, 0.25);
    return look([15, 50], [25, 50], [50, 45], [50, 55], [75, 55], [85, 55], [75, 45]);
  },

  // Nested masks intersect. The outer spans x 30 to 70 and the inner 60 to 80, so the large red
  // square shows only from 60 to 70: 65 is red and 75 is empty. The last square comes after both
  // and must not be clipped.
  masked(root) {
    const outer = rect(root, 50, 50, 40, 40, BLUE);
    outer.addComponent(Mask);
    const inner = add(outer, 20, 0);
    inner.getComponent(Box)!.setSize(20, 20);
    inner.addComponent(Mask);
    rect(inner, 0, 0, 60, 60, RED);
    rect(root, 90, 90, 10, 10, RED);
    return look([50, 50], [65, 50], [75, 50], [65, 65], [90, 90]);
  },

  // Each `look` draws a frame between two changes, so every change has to be picked up from a
  // picture that already exists, not from a freshly built scene.
  changes(root) {
    const back = rect(root, 50, 50, 40, 40, BLUE);
    const front = rect(root, 50, 50, 20, 20, RED);
    const seen = look([50, 50]);
    front.siblingIndex = 0;
    seen.push(...look([50, 50]));
    back.x = 10;
    seen.push(...look([50, 50]));
    front.active = false;
    seen.push(...look([50, 50]));
    // Moved while hidden: on return it must appear at 70 and leave nothing at 50.
    front.x = 70;
    front.active = true;
    seen.push(...look([50, 50], [70, 50]));
    front.destroy();
    return [...seen, ...look([70, 50], [10, 50])];
  },

  /** More textures than one call can use; then a node changes to one that only another call has. */
  sheets(root) {
    // The red value of each square is its index, so a pixel tells which texture was drawn: the
    // point 55, 15 is column 5 of row 1, square 15.
    const squares = Array.from({ length: 40 }, (_, i) => {
      const frame = frameOf(1, () => [i, 0, 0, 255]);
      return rect(root, 5 + (i % 10) * 10, 5 + Math.floor(i / 10) * 10, 10, 10, undefined, frame).getComponent(Sprite)!;
    });
    const seen = look([15, 5], [55, 15], [65, 15], [95, 35]);
    squares[39]!.frame = squares[1]!.frame;
    seen.push(...look([95, 35], [85, 35]));
    // Square 39 keeps the frame it took from square 1 before; only square 1 changes now.
    squares[1]!.frame = squares[38]!.frame;
    return [...seen, ...look([15, 5], [25, 5], [95, 35])];
  },

  // The second camera draws first, into the same target, and the main one must add to its picture
  // without wiping it. An `orthoHeight` of 25 shows 50 units on 100 pixels, so the blue square of
  // 30 covers 20 to 80. The point at 25 is blue only because of that doubling.
  cameras(root) {
    const below = add(root, 0, 0).addComponent(Camera);
    below.layers = [Layer.Battle];
    below.priority = -1;
    below.orthoHeight = 25;
    below.node.x = 50;
    below.node.y = 50;
    below.target = camera.target;
    const battle = rect(root, 50, 50, 30, 30, BLUE);
    battle.layer = Layer.Battle;
    rect(root, 50, 50, 10, 10, RED);
    return look([50, 50], [25, 50], [15, 50]);
  },

  // Red spans x 30 to 70 and the additive green 50 to 70, so 40 stays red while 60 adds up to
  // yellow.
  skeleton(root) {
    const json = {
      bones: [{ name: "root" }],
      slots: [
        { name: "body", bone: "root", attachment: "part", color: "ff0000ff" },
        { name: "light", bone: "root", attachment: "part", color: "00ff00ff", blend: "additive" },
      ],
      skins: [
        {
          name: "default",
          attachments: {
            body: { part: { path: "part", width: 40, height: 40 } },
            light: { part: { path: "part", x: 10, width: 20, height: 40 } },
          },
        },
      ],
      animations: {},
    };
    const skeleton = add(root, 50, 50).addComponent(Skeleton);
    skeleton.data = new SkeletonData("test", "test", json, new Map([["part", WHITE]]));
    const seen = look([40, 50], [60, 50]);
    skeleton.material = new Material(new Shader("spine-flash-white"));
    // Without points this only runs a frame, so that the new material has been drawn with before
    // `drawnMaterials` is read.
    look();
    skeleton.drawnMaterials[0]!.set("flashIntensity", 1);
    return [...seen, ...look([40, 50])];
  },

  // The points lie close to the edges: 65, 65 is 21.2 from the centre of a circle of radius 20,
  // and the line of width 6 around 90 reaches inward to 87, so 85 stays empty.
  drawing(root) {
    const drawing = add(root, 50, 50).addComponent(Drawing);
    drawing.fill = RED;
    drawing.circle(0, 0, 20);
    drawing.fillPath();
    drawing.stroke = BLUE;
    drawing.lineWidth = 6;
    drawing.rect(-40, -40, 80, 80);
    drawing.strokePath();
    return look([50, 50], [65, 65], [10, 50], [90, 90], [50, 85]);
  },

  // The glyph is a solid square, so the middle pixel has the pure text colour. Changing only the
  // colour must redraw it, and an empty text must remove it.
  text(root) {
    const label = add(root, 50, 50).addComponent(Label);
    label.fontSize = 60;
    label.font = "title";
    label.text = "■";
    label.color = RED;
    const seen = look([50, 50]);
    label.color = BLUE;
    seen.push(...look([50, 50]));
    label.text = "";
    return [...seen, ...look([50, 50])];
  },
};

async function draw(name: string): Promise<Colors> {
  return pictures[name]!(newScene());
}

/** How many pictures are drawn for frames in which nothing, something hidden, and something shown changes. */
function countPictures(): number[] {
  const root = newScene();
  const shown = rect(root, 50, 50, 10, 10, RED);
  const hidden = rect(root, 50, 50, 10, 10, RED);
  hidden.active = false;
  // Draws the new scene once beforehand, so that its first picture is not counted.
  frame();
  return [() => {}, () => hidden.x++, () => shown.x++].map((change) => {
    // `renderer.pictures` keeps growing, so each change is measured by the difference over three
    // frames.
    const before = renderer.pictures;
    for (let i = 0; i < 3; i++) {
      change();
      frame();
    }
    return renderer.pictures - before;
  });
}

/** Phones take the graphics card away from pages in the background. */
async function loseGraphics(): Promise<Colors[]> {
  const root = newScene();
  rect(root, 50, 50, 40, 40, RED);
  const label = add(root, 50, 50).addComponent(Label);
  label.fontSize = 40;
  label.text = "■";
  const before = look([32, 50], [50, 50]);
  // Asking a canvas again for the same kind of context returns the one the renderer already uses.
  const card = document.querySelector("canvas")!.getContext("webgl2")!.getExtension("WEBGL_lose_context")!;
  card.loseContext();
  // The browser reports the loss in a later task, so the page has to yield before the next frame.
  // That frame then runs without a graphics card and must not throw. Restoring is reported later
  // in the same way.
  await new Promise((done) => setTimeout(done, 50));
  frame();
  card.restoreContext();
  await new Promise((done) => setTimeout(done, 200));
  return [before, look([32, 50], [50, 50])];
}

/**
 * Drawing goes to a texture of 100 x 100, so the points given to `look` are pixels of that texture
 * and the size of the canvas on the page does not matter.
 */
function newScene(): GameNode {
  const root = new GameNode("scene");
  camera = add(root, 0, 0).addComponent(Camera);
  camera.fitView = true;
  camera.target = new RenderTexture(SIZE, SIZE);
  void scenes.show(root);
  return root;
}

function frame(): void {
  engine.open(0.01);
  engine.run();
}

/**
 * Pixels are four bytes each, row after row: 50, 50 starts at (50 * 100 + 50) * 4 = 20200. Alpha
 * is left out, and padding keeps a value such as 11 at two digits, "0b".
 */
function look(...points: [number, number][]): Colors {
  frame();
  const pixels = camera.target!.readPixels()!;
  return points.map(([x, y]) => {
    const at = (y * SIZE + x) * 4;
    return [...pixels.subarray(at, at + 3)].map((value) => value.toString(16).padStart(2, "0")).join("");
  });
}

/**
 * The `Box` comes with every node because masks and sprites take their size from it.
 */
function add(parent: GameNode, x: number, y: number): GameNode {
  const node = new GameNode();
  node.addComponent(Box);
  node.x = x;
  node.y = y;
  parent.add(node);
  return node;
}

/**
 * The position is the centre: 40 wide at 50 covers 30 to 70. Without `color` the frame shows in
 * its own colours.
 */
function rect(
  parent: GameNode,
  x: number,
  y: number,
  width: number,
  height: number,
  color?: Color,
  frame = WHITE,
): GameNode {
  const node = add(parent, x, y);
  node.getComponent(Box)!.setSize(width, height);
  const sprite = node.addComponent(Sprite);
  sprite.frame = frame;
  if (color) sprite.color = color;
  return node;
}

function frameOf(
  size: number,
  paint: (x: number, y: number) => number[],
  slices: SpriteFrame["slices"] = null,
): SpriteFrame {
  // Goes row by row: with size 8, index 10 is x 2, y 1. `paint` returns four bytes per pixel,
  // which `flat` joins into one list.
  const pixels = Array.from({ length: size * size }, (_, i) => paint(i % size, Math.floor(i / size))).flat();
  const texture = Texture.fromPixels(size, size, new Uint8Array(pixels));
  return new SpriteFrame("", size, size, texture, { x: 0, y: 0, width: size, height: size }, slices);
}

const renderer = await GameRenderer.create(document.querySelector("canvas")!);
view.resize(SIZE, SIZE);
renderer.resize(SIZE, SIZE);
export const page = { draw, countPictures, loseGraphics };
Object.assign(globalThis, { page });
