import type { EditBox } from "../controls/EditBox";

/** The platform's text input. A host shows it over the box and calls `box.finish(text)` when editing ends. */
export interface TextEntryHost {
  open(box: EditBox): void;
  /** The box was hidden or destroyed during editing. */
  close(box: EditBox): void;
}

export const textEntry: { host: TextEntryHost | null; focus: EditBox | null } = { host: null, focus: null };
