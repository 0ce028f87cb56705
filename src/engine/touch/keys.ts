import { Signal } from "../Signal";
import { textEntry } from "./textEntry";

/** Key presses by physical key code: "Escape", "F3", "KeyG". Silent while an edit box has the focus. */
export const keys = {
  down: new Signal<[string]>(),

  /** Called by the platform host when a key goes down. */
  press(key: string): void {
    if (textEntry.focus === null) keys.down.emit(key);
  },
};
