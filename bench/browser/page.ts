/*
 * Measures in the browser what a frame costs in three scenes: moving sprites, a scene at rest and
 * running skeletons. `measure` creates the renderer first and then takes the three in turn, each
 * with its own nodes from `showNodes`. Frames are stepped by hand through `frame`, and the results
 * are times a frame, with heap growth for the scene at rest.
 */
import { Container, Sprite as PixiSprite, Texture as PixiTexture, WebGLRenderer } from "pixi.js";
import { Box, engine, GameNode, Layer, Skeleton, SkeletonData, Sprite, SpriteFrame, scenes, Texture } from "#engine";
import { plainScene } from "#engine/headless/plainScene";
import { GameRenderer } from "#engine/render";

/**
 * Times are milliseconds a frame. Those under `moving` include setting the positions, on both
 * sides.
 */
export interface Measured {
  moving: { engineMs: number; bareMs: number };
  still: { ms: number; bytes: number };
  skeletons: { ms: number };
}

const WIDTH = 360;
const HEIGHT = 640;
const ROUNDS = 200;
/** The browser's clock is too coarse for a single frame. */
const FRAMES = 5;
const dt = 1 / 60;

const picture = SpriteFrame.fromTexture(Texture.fromPixels(8, 8, new Uint8Array(8 * 8 * 4).fill(200)));

async function measure(): Promise<Measured> {
  const renderer = await GameRenderer.create(document.querySelector("canvas")!);
  renderer.resize(WIDTH, HEIGHT);
  // The awaits run one after another, so no measurement overlaps the next.
  return { moving: await measureMoving(), still: await measureStill(), skeletons: await measureSkeletons() };
}

/** Both draw the same picture in turn, so that whatever else happens on the machine meets both. */
async function measureMoving(): Promise<Measured["moving"]> {
  const nodes = await showNodes(500, (node) => {
    node.addComponent(Sprite).frame = picture;
  });
  const bare = new WebGLRenderer();
  await bare.init({ width: WIDTH, height: HEIGHT, manageImports: false });
  const stage = new Container();
  const texture = PixiTexture.from(bareImage());
  // One sprite for each node, so that both sides move and draw the same number.
  const sprites = nodes.map(() => {
    const sprite = new PixiSprite(texture);
    // Pixi turns a sprite about its anchor, which is the top left corner by default; 0.5 is the
    // middle.
    sprite.anchor.set(0.5);
    stage.addChild(sprite);
    return sprite;
  });

  const engineTimes: number[] = [];
  const bareTimes: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    await nextFrame();
    // Both sides get the same `round + at` and so the same positions. It differs from one frame to
    // the next, so everything moves each time: round 0 uses 0 to 4, round 1 uses 1 to 5.
    engineTimes.push(
      timeFrames((at) => {
        for (let i = 0; i < nodes.length; i++) move(nodes[i]!, i, round + at);
        frame();
      }),
    );
    bareTimes.push(
      timeFrames((at) => {
        for (let i = 0; i < sprites.length; i++) move(sprites[i]!, i, round + at);
        bare.render(stage);
      }),
    );
  }
  bare.destroy();
  return { engineMs: median(engineTimes), bareMs: median(bareTimes) };
}

/**
 * Asks only for the three fields, so that engine nodes and Pixi sprites both fit. x stays within
 * 60 to 660 and y within 140 to 1140.
 */
function move(thing: { x: number; y: number; angle: number }, i: number, round: number): void {
  thing.x = 360 + Math.sin(i + round * 0.02) * 300;
  thing.y = 640 + Math.cos(i * 1.7 + round * 0.03) * 500;
  thing.angle = round + i;
}

async function measureStill(): Promise<Measured["still"]> {
  await showNodes(3000, (node, i) => {
    // Half of the 3000 nodes have no picture, so the cost of merely being in the scene counts too.
    if (i % 2 === 0) node.addComponent(Sprite).frame = picture;
  });
  const frames = 2000;
  // As many frames as are measured later run first, so that one-time work and its memory stay out
  // of the result.
  for (let i = 0; i < frames; i++) frame();
  // Both are Chromium's own: `gc` exists only when the browser is started with it exposed, and
  // `memory` is not standard.
  const { gc } = globalThis as unknown as { gc(): void };
  const heap = (performance as unknown as { memory: { usedJSHeapSize: number } }).memory;
  // Clears what the frames before have left behind, which could otherwise be collected during the
  // measurement and lower the result.
  gc();
  const before = heap.usedJSHeapSize;
  const ms = time(() => {
    for (let i = 0; i < frames; i++) frame();
  });
  // A growth of 64,000 bytes over 2000 frames gives 32. A collection in between can make the
  // difference negative, which counts as 0.
  return { ms: ms / frames, bytes: Math.round(Math.max(0, heap.usedJSHeapSize - before) / frames) };
}

async function measureSkeletons(): Promise<Measured["skeletons"]> {
  // All 60 skeletons share this data, which makes 1200 slots a frame.
  const data = skeletonOf(20);
  await showNodes(60, (node) => {
    const skeleton = node.addComponent(Skeleton);
    skeleton.data = data;
    skeleton.play("run", true);
  });
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    await nextFrame();
    times.push(timeFrames(frame));
  }
  return { ms: median(times) };
}

/** A chain of bones, each with a slot, all turning. */
function skeletonOf(slots: number): SkeletonData {
  const names = Array.from({ length: slots }, (_, i) => `part${i}`);
  // Each fourth bone hangs on the root again, so 20 slots make five chains of four: `part0` to
  // `part3`, then `part4` to `part7`, and so on.
  const json = {
    bones: [{ name: "root" }, ...names.map((name, i) => ({ name, parent: i % 4 === 0 ? "root" : names[i - 1], x: 4 }))],
    slots: names.map((name) => ({ name, bone: name, attachment: "part" })),
    skins: [
      {
        name: "default",
        attachments: Object.fromEntries(names.map((name) => [name, { part: { path: "part", width: 8, height: 8 } }])),
      },
    ],
    animations: {
      run: {
        bones: Object.fromEntries(
          names.map((name) => [
            name,
            {
              rotate: [
                { angle: 0, curve: 0.3, c2: 0, c3: 0.7, c4: 1 },
                { time: 0.5, angle: 40 },
                { time: 1, angle: 0 },
              ],
              translate: [{ x: 0 }, { time: 1, x: 3 }],
            },
          ]),
        ),
      },
    },
  };
  // The key "part" has to match the `path` of the attachments above.
  return new SkeletonData("bench", "bench", json, new Map([["part", picture]]));
}

async function showNodes(count: number, fill: (node: GameNode, i: number) => void): Promise<GameNode[]> {
  const { root } = plainScene();
  const nodes = Array.from({ length: count }, (_, i) => {
    const node = new GameNode(`node${i}`);
    node.layer = Layer.UI;
    node.addComponent(Box).setSize(8, 8);
    // The factors spread the nodes over 720 by 1280 in the same way on each run: node 20 gets x =
    // 740 % 720 = 20.
    node.x = (i * 37) % 720;
    node.y = (i * 61) % 1280;
    fill(node, i);
    root.add(node);
    return node;
  });
  void scenes.show(root);
  // These frames pass before the nodes are returned, so the start of a scene is not measured.
  for (let i = 0; i < 30; i++) frame();
  return nodes;
}

/**
 * The step is fixed, so animations advance equally however long a frame really takes.
 */
function frame(): void {
  engine.open(dt);
  engine.run();
}

function nextFrame(): Promise<unknown> {
  return new Promise((done) => requestAnimationFrame(done));
}

function time(work: () => void): number {
  const start = performance.now();
  work();
  return performance.now() - start;
}

/** Milliseconds a frame. */
function timeFrames(work: (frame: number) => void): number {
  const whole = time(() => {
    for (let at = 0; at < FRAMES; at++) work(at);
  });
  // Five frames that take 4 ms together give 0.8.
  return whole / FRAMES;
}

function median(values: number[]): number {
  // Sorts the given array in place. For an even count it takes the upper of the two middle values:
  // index 100 of 200.
  return values.sort((a, b) => a - b)[values.length >> 1]!;
}

function bareImage(): HTMLCanvasElement {
  const canvas = document.createElement("canvas");
  canvas.width = 8;
  canvas.height = 8;
  const context = canvas.getContext("2d")!;
  // Hex c8 is 200, the value that `picture` has in its colour channels.
  context.fillStyle = "#c8c8c8";
  context.fillRect(0, 0, 8, 8);
  return canvas;
}

// A module's functions are not global, so this makes `measure` callable from outside.
Object.assign(globalThis, { measure });
