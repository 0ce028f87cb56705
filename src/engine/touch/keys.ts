import { Signal } from "../Signal";
import { textEntry } from "./textEntry";

/** Keys by their place on the board: "Escape", "F3", "KeyG". Silent while an edit box has the focus. */
export const keys = {
  down: new Signal<[string]>(),

  /** For the host of the game: a key went down. */
  press(key: string): void {
    if (textEntry.focus === null) keys.down.emit(key);
  },
};
