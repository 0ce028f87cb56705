import type { EditBox } from "../controls/EditBox";

/** Where the player really types. A host shows an input over the box and calls `box.finish(text)` once he is done. */
export interface TextEntryHost {
  open(box: EditBox): void;
  /** The box has gone meanwhile. */
  close(box: EditBox): void;
}

export const textEntry: { host: TextEntryHost | null; focus: EditBox | null } = { host: null, focus: null };
