import { app } from "../../device/app";
import { GameRenderer } from "../GameRenderer";
import { listenToInput } from "./input";
import { requestFonts } from "./loadFonts";
import { PageScreen } from "./PageScreen";
import { TextField } from "./TextField";

export interface Page {
  readonly renderer: GameRenderer;
  readonly screen: PageScreen;
}

/** Sets up the canvas, touch and keyboard input, and the text field. */
export async function openPage(canvas: HTMLCanvasElement): Promise<Page> {
  // Creating the GPU context blocks the thread, so the font downloads start first.
  const fonts = await requestFonts();
  const [renderer] = await Promise.all([GameRenderer.create(canvas), ...fonts]);
  const screen = new PageScreen(canvas, renderer);
  listenToInput(screen);
  new TextField(screen);
  // Some devices discard the canvas of a background page, and an unchanged screen is not redrawn by itself.
  app.shown.on(() => renderer.repaint());
  return { renderer, screen };
}
