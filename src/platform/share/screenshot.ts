/*
 * Redirects the active cameras into a texture for one frame, reads the pixels back, turns them
 * upright and writes them as a PNG. Nodes to be left out are switched off for that time and get
 * their own flag back at the end, whether or not the picture succeeded. Failures come back as
 * results with a text.
 */
import { app, Camera, clock, engine, files, type GameNode, isValid, RenderTexture, scenes, view } from "#engine";

export interface ScreenshotResult {
  success: boolean;
  filePath?: string;
  errMsg?: string;
}

interface HiddenNode {
  node: GameNode;
  /** Its own flag before it was hidden. */
  active: boolean;
}

const BYTES_PER_PIXEL = 4;

const failure = (errMsg: string): ScreenshotResult => ({ success: false, errMsg });

/** Writes the next frame, without the given nodes, into a PNG file of the native app. */
export async function captureScreenshot(hiddenNodes: readonly (GameNode | null)[] = []): Promise<ScreenshotResult> {
  if (app.host !== "android" && app.host !== "ios") return failure("当前平台不是原生环境，无法保存 TapTap 分享截图");
  // Held in a local, so the object checked here is the one used after the awaits.
  const nativeFiles = files;
  if (!nativeFiles) return failure("当前原生环境不支持保存截图");
  const cameras = getActiveCameras();
  if (cameras.length === 0) return failure("当前场景未找到可用于截屏的 Camera");

  // Whole pixels and at least one: 750.6 becomes 750, and 0.4 becomes 1.
  const width = Math.max(1, Math.floor(view.width));
  const height = Math.max(1, Math.floor(view.height));
  const texture = new RenderTexture(width, height);
  const hidden = hideNodes(hiddenNodes);
  try {
    await drawInto(texture, cameras);
    const pixels = texture.readPixels();
    if (!pixels) return failure("读取截图像素失败");
    const folder = `${nativeFiles.writableDir}/share/`;
    if (!nativeFiles.exists(folder)) nativeFiles.makeDir(folder);
    // The time in the name keeps pictures apart; two taken at the same clock value would share a
    // file.
    const filePath = `${folder}taptap_share_${clock.now()}.png`;
    await nativeFiles.writePng(filePath, flipY(pixels, width, height), width, height);
    return { success: true, filePath };
  } catch (error) {
    return failure((error as Error | null)?.message || "保存分享截图失败");
  } finally {
    // Runs on the early return and after an error too, so the nodes do not stay hidden.
    restoreNodes(hidden);
    texture.destroy();
  }
}

/** A render texture has its bottom row first, an image file its top row. */
export function flipY(data: Uint8Array, width: number, height: number): Uint8Array {
  const rowLength = width * BYTES_PER_PIXEL;
  const flipped = new Uint8Array(data.length);
  for (let row = 0; row < height; row++) {
    // With a height of 3, row 0 lands in row 2, row 1 stays and row 2 lands in row 0. `subarray`
    // makes a view, so each row is copied once.
    flipped.set(data.subarray(row * rowLength, (row + 1) * rowLength), (height - 1 - row) * rowLength);
  }
  return flipped;
}

function getActiveCameras(): Camera[] {
  const cameras = scenes.root?.findComponents(Camera) ?? [];
  // `filter` returns a new array, so the sort leaves the list of the scene alone.
  return cameras.filter((camera) => camera.enabled && camera.node.shown).sort((a, b) => a.priority - b.priority);
}

async function drawInto(texture: RenderTexture, cameras: readonly Camera[]): Promise<void> {
  // All former targets are read before the first is replaced, and they are put back by position.
  const targets = cameras.map(({ target }) => target);
  for (const camera of cameras) camera.target = texture;
  // The cameras must keep the texture until the frame is drawn; putting the targets back earlier
  // would leave it without the picture.
  await waitAfterDraw();
  cameras.forEach((camera, at) => {
    camera.target = targets[at];
  });
}

const waitAfterDraw = (): Promise<void> => new Promise((drawn) => engine.drawn.once(drawn));

function hideNodes(nodes: readonly (GameNode | null)[]): HiddenNode[] {
  // Null and destroyed nodes drop out. All flags are read before any node is hidden, so a node
  // listed twice still records its original flag both times.
  const states = nodes.flatMap((node) => (node && isValid(node) ? [{ node, active: node.active }] : []));
  for (const { node } of states) node.active = false;
  return states;
}

function restoreNodes(states: readonly HiddenNode[]): void {
  // A node may have been destroyed while the frame was awaited.
  for (const { node, active } of states) if (isValid(node)) node.active = active;
}
