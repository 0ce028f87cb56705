import type { EditBox } from "../../controls/EditBox";
import type { Runtime } from "../../miniGame/Runtime";
import type { TextEntryHost } from "../../touch/textEntry";

/** The runtime wants a limit also where the box has none. */
const LONGEST_TEXT = 1000;

/** The runtime's keyboard, which has a line of its own for what is typed. */
export class RuntimeKeyboard implements TextEntryHost {
  private box: EditBox | null = null;

  constructor(private readonly runtime: Runtime) {
    runtime.onKeyboardComplete(({ value }) => this.finish(value));
  }

  open(box: EditBox): void {
    this.finish(this.box?.text ?? "");
    this.box = box;
    this.runtime.showKeyboard({
      defaultValue: box.text,
      maxLength: box.maxLength || LONGEST_TEXT,
      multiple: false,
      confirmHold: false,
      confirmType: "done",
      fail: () => this.finish(box.text),
    });
  }

  close(): void {
    this.box = null;
    this.runtime.hideKeyboard({});
  }

  private finish(text: string): void {
    const { box } = this;
    this.box = null;
    box?.finish(text);
  }
}
