import { Box, engine, fillParent, GameNode, Layer, Mask, scenes, view } from "#engine";
import { plainScene } from "#engine/headless/plainScene";
import { GameRenderer, loadFonts } from "#engine/render";
import { errorReport } from "#engine/report";
// What keeps clear of notches, and what drifts by.
import "#framework/widgets/Drift";
import "#framework/widgets/QoWidget";
import { caption, type Subject, subjectsAt } from "./subjects";

export interface Order {
  addresses: string[];
  /** The size of the screen for prefabs that fill it, and of the picture when `fixed` is set. */
  width: number;
  height: number;
  fixed: boolean;
  /** Pixels per design unit. */
  pixels: number;
  /** How long everything moves before the picture is taken. */
  seconds: number;
  /** Prefabs in a sheet are shown at this scale. */
  thumbnail: number;
}

export interface Taken {
  /** The PNG as a data address. */
  picture: string;
  notes: string[];
}

const GAP = 16;
const CAPTION = 28;
const SHEET = { narrowest: 1440, shape: 1.2 };
const LARGEST = 8192;

/** The page in which pictures are taken: the tool calls this and writes what it gets. */
async function takePicture(order: Order): Promise<Taken> {
  const notes: string[] = [];
  errorReport.to = (error) => {
    const note = error instanceof Error ? error.message : String(error);
    // Only the look counts here; what screens do is not part of this page.
    if (!note.includes("there is no component")) notes.push(note);
  };
  const canvas = document.querySelector("canvas")!;
  const [renderer] = await Promise.all([GameRenderer.create(canvas), loadFonts()]);

  // 1. Make what is wanted; what cannot be made becomes a note.
  const subjects: Subject[] = [];
  for (const address of order.addresses) {
    try {
      subjects.push(...(await subjectsAt(address, order)));
    } catch (error) {
      notes.push((error as Error).message);
    }
  }
  if (subjects.length === 0) throw new Error(notes.join("\n") || "Nothing to show");

  // 2. Put it into a scene, alone or as a sheet.
  const alone = subjects.length === 1;
  const { root, canvas: screen, camera } = plainScene();
  camera.layers = Object.values(Layer);
  const content = new GameNode("content");
  content.addComponent(Box);
  fillParent(content);
  screen.add(content);
  const size = alone ? { width: order.width, height: order.height } : arrange(subjects, content, order);
  if (alone) content.add(subjects[0]!.node);

  // 3. Let it move and draw it.
  view.resize(size.width, size.height);
  const pixels = Math.min(order.pixels, LARGEST / Math.max(size.width, size.height));
  renderer.resize(Math.round(size.width * pixels), Math.round(size.height * pixels));
  void scenes.show(root);
  for (const ratio of [0, 0.5, 0.25, 0.125, 0.125]) {
    engine.open(ratio * order.seconds);
    await new Promise((done) => setTimeout(done));
    // The canvas can only be read directly after a drawing, and a still screen is not drawn again.
    renderer.repaint();
    engine.run();
  }

  // 4. Cut it out.
  const picture = alone && !order.fixed ? cutOut(canvas, subjects[0]!, pixels) : canvas;
  return { picture: picture.toDataURL("image/png"), notes: [...new Set(notes)] };
}

/** In rows, each with its name below. Gives the size of the sheet. */
function arrange(subjects: Subject[], content: GameNode, order: Order): { width: number; height: number } {
  const cells = subjects.map((subject) => {
    const scale = subject.width === order.width && subject.height === order.height ? order.thumbnail : 1;
    return { subject, scale, width: Math.max(80, subject.width * scale), height: subject.height * scale + CAPTION };
  });
  const area = cells.reduce((sum, { width, height }) => sum + (width + GAP) * (height + GAP), 0);
  const most = Math.max(SHEET.narrowest, Math.sqrt(area) * SHEET.shape);
  const sheet = new GameNode("sheet");
  content.add(sheet);
  let x = GAP;
  let y = GAP;
  let row = 0;
  let right = 0;
  for (const { subject, scale, width, height } of cells) {
    if (x + width + GAP > most && x > GAP) {
      x = GAP;
      y += row + GAP;
      row = 0;
    }
    const frame = new GameNode("frame");
    frame.addComponent(Box).setSize(subject.width, subject.height);
    if (scale !== 1) frame.addComponent(Mask);
    frame.x = x + width / 2;
    frame.y = -(y + (height - CAPTION) / 2);
    frame.scaleX = scale;
    frame.scaleY = scale;
    frame.add(subject.node);
    const name = caption(subject.caption);
    name.x = frame.x;
    name.y = -(y + height - CAPTION / 2);
    sheet.add(frame);
    sheet.add(name);
    x += width + GAP;
    row = Math.max(row, height);
    right = Math.max(right, x);
  }
  const height = y + row + GAP;
  sheet.x = -right / 2;
  sheet.y = height / 2;
  return { width: right, height };
}

/** The part of the screen that something smaller than the screen takes. */
function cutOut(canvas: HTMLCanvasElement, { node, width, height }: Subject, pixels: number): HTMLCanvasElement {
  const box = node.getComponent(Box);
  const wide = Math.min(view.width, (box?.width ?? width) + 2 * GAP);
  const high = Math.min(view.height, (box?.height ?? height) + 2 * GAP);
  if (wide === view.width && high === view.height) return canvas;
  const middleX = node.worldX + (box ? (0.5 - box.anchorX) * box.width : 0);
  const middleY = node.worldY + (box ? (0.5 - box.anchorY) * box.height : 0);
  const part = document.createElement("canvas");
  part.width = Math.round(wide * pixels);
  part.height = Math.round(high * pixels);
  const left = Math.round((middleX - wide / 2) * pixels);
  const top = Math.round((view.height - middleY - high / 2) * pixels);
  part.getContext("2d")!.drawImage(canvas, -left, -top);
  return part;
}

Object.assign(globalThis, { takePicture });
