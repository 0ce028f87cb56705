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

/** Gives the game a canvas to draw on, fingers, keys and a field to type into. */
export async function openPage(canvas: HTMLCanvasElement): Promise<Page> {
  // Making the graphics card ready blocks everything else, so the faces set out before.
  const fonts = await requestFonts();
  const [renderer] = await Promise.all([GameRenderer.create(canvas), ...fonts]);
  const screen = new PageScreen(canvas, renderer);
  listenToInput(screen);
  new TextField(screen);
  // Some devices forget the picture of a page in the background, and a still screen is not drawn again by itself.
  app.shown.on(() => renderer.repaint());
  return { renderer, screen };
}
