import { GameNode } from "../GameNode";
import { componentNamed } from "../registry";
import { errorReport } from "../report";
import { sceneSource, scenes } from "../scenes";
import { setTimeHost } from "../time";
import { FakeTime } from "./FakeTime";
import { HeadlessGame } from "./HeadlessGame";

export { HeadlessGame, type PlayedSound } from "./HeadlessGame";

export interface HeadlessOptions {
  /** The folder of the built bundles. */
  assets?: string;
  /** A scene of the bundle "main". Without one there are the nodes `UI` (canvas) and `Camera`. */
  scene?: string;
  width?: number;
  height?: number;
  /** The time of the device clock at the start. */
  nowMs?: number;
  /** Equal seeds give equal random numbers. */
  seed?: number;
  tolerant?: boolean;
}

/** Starts the game in Node.js, exactly as in the browser but for drawing and sound. The first frame has run, at time 0. */
export async function startHeadless(options: HeadlessOptions = {}): Promise<HeadlessGame> {
  const { scene, nowMs = 1_700_000_000_000, seed = 1, tolerant = false } = options;
  scenes.clear();
  const time = new FakeTime(nowMs, seed);
  const game = new HeadlessGame(time);
  game.tolerant = tolerant;
  setTimeHost(time);
  errorReport.to = (error) => game.errors.push(error);

  const root = scene === undefined ? bareScene() : await sceneSource.create(scene);
  scenes.show(root);
  await game.step(0);
  return game;
}

function bareScene(): GameNode {
  const root = new GameNode("scene");
  for (const [name, component] of [
    ["UI", "Canvas"],
    ["Camera", "Camera"],
  ] as const) {
    const node = new GameNode(name);
    root.add(node);
    const type = componentNamed(component);
    if (type) node.put(type);
  }
  return root;
}
