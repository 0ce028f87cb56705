import { existsSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import { assets, type GameNode, scenes, view } from "..";
import { setAssetHost } from "../assets/AssetHost";
import { loadFirstBundles } from "../assets/assets";
import { setDeviceHost } from "../device/DeviceHost";
import { errorReport } from "../report";
import { sceneSource } from "../scenes";
import { setTimeHost } from "../time";
import { forgetTouches } from "../touch/touches";
import { forgetTweens } from "../tween";
import { FakeTime } from "./FakeTime";
import { fileHost } from "./fileHost";
import { HeadlessGame } from "./HeadlessGame";
import { plainScene } from "./plainScene";
import { recordingDevice } from "./recordingDevice";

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
  /** Lets `step` go on after errors. */
  tolerant?: boolean;
}

const BUILT = fileURLToPath(new URL("../../../build/bundles", import.meta.url));

/** Starts the game in Node.js, exactly as in the browser but for drawing and sound. The first frame has run, at time 0. */
export async function startHeadless(options: HeadlessOptions = {}): Promise<HeadlessGame> {
  const { scene, nowMs = 1_700_000_000_000, seed = 1, tolerant = false } = options;
  const { assets: folder = BUILT, width = 720, height = 1280 } = options;

  // 1. Reset whatever an earlier game left.
  scenes.clear();
  assets.clear();
  forgetTweens();
  forgetTouches();

  // 2. The platform hosts.
  const time = new FakeTime(nowMs, seed);
  const game = new HeadlessGame(time);
  game.tolerant = tolerant;
  errorReport.to = (error) => game.errors.push(error);
  setTimeHost(time);
  setAssetHost(fileHost(folder));
  setDeviceHost(recordingDevice(game));
  view.resize(width, height);

  // 3. The scene.
  scenes.show(scene === undefined ? await bareScene(folder) : await sceneSource.create(scene));
  await game.step(0);
  return game;
}

/** An empty scene. The first bundles are loaded only if they are built, since some unit tests run without them. */
async function bareScene(folder: string): Promise<GameNode> {
  if (existsSync(join(folder, "main/index.json"))) await loadFirstBundles();
  return plainScene().root;
}
