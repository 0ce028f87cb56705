import { keys } from "../../touch/keys";
import { touches } from "../../touch/touches";
import type { PageScreen } from "./PageScreen";

/** Feeds touch, mouse and keyboard events into the game. */
export function listenToInput(screen: PageScreen): void {
  const { canvas } = screen;
  const tell = (act: (finger: number, x: number, y: number) => void) => (event: PointerEvent) =>
    act(event.pointerId, screen.toViewX(event.clientX), screen.toViewY(event.clientY));

  const press = tell(touches.press);
  canvas.addEventListener("pointerdown", (event) => {
    if (event.button !== 0) return;
    // A finger may leave the canvas and still belongs to what it touched.
    canvas.setPointerCapture(event.pointerId);
    // A touch elsewhere ends text entry. A phone reports the blur only after the touch.
    (document.activeElement as HTMLElement | null)?.blur();
    press(event);
  });
  canvas.addEventListener("pointermove", tell(touches.move));
  canvas.addEventListener("pointerup", tell(touches.release));
  canvas.addEventListener("pointercancel", tell(touches.cancel));
  canvas.addEventListener("contextmenu", (event) => event.preventDefault());

  window.addEventListener("keydown", (event) => {
    if (!event.repeat) keys.press(event.code);
  });
}
