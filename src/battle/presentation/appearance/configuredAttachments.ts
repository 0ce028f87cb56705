import { PosType } from "#data";

/** Which picture each slot of a figure shows; null and "" show nothing. Keeps the order in which slots were entered. */
export type Attachments = Map<string, string | null>;

/** What these functions read of a row of `base_equip_appearance`. */
export interface ConfiguredLook {
  position?: number;
  spine_attachments?: unknown;
}

export const WING_APPEARANCE_POSITION = 7;

/** The slots that a list of attachment names is laid onto, by position. Rings don't show. */
const ATTACHMENT_SLOTS: Readonly<Record<number, readonly string[]>> = {
  [PosType.Weapon]: ["l-hand-1", "r-hand-1"],
  [PosType.Helmet]: ["maozi"],
  [PosType.Clothes]: ["slot_clothes", "l-hand-2", "r-hand-2"],
  [PosType.Pants]: ["l-leg", "r-leg"],
  [PosType.Shoes]: ["l-shoe", "r-shoe"],
  [WING_APPEARANCE_POSITION]: ["l-wing", "r-wing"],
};

/** The positions that change a hero's look. */
export const SPINE_POSITIONS: ReadonlySet<number> = new Set(Object.keys(ATTACHMENT_SLOTS).map(Number));

/** False when the row says nothing. */
export function mergeConfiguredAttachments(attachments: Attachments, row: ConfiguredLook | null): boolean {
  const configured = row && parseConfiguredAttachments(row.spine_attachments, row);
  if (!configured) return false;
  for (const [slot, name] of configured) attachments.set(slot, name);
  return true;
}

/**
 * A list is meant for the slots of the row's position; a record, a text of `slot=name` pairs and the JSON text of
 * either name their slots themselves.
 */
export function parseConfiguredAttachments(raw: unknown, row: ConfiguredLook): Attachments | null {
  if (typeof raw === "string") return parseText(raw.trim(), row);
  if (Array.isArray(raw)) return mapAttachmentArrayToSlots(raw, row);
  if (typeof raw !== "object" || raw === null) return null;
  return entriesOf(Object.entries(raw).map(([slot, name]) => [slot.trim(), normalizeAttachmentName(name)]));
}

function parseText(text: string, row: ConfiguredLook): Attachments | null {
  if (!text) return null;
  let value: unknown;
  try {
    value = JSON.parse(text);
  } catch {
    return parseAttachmentPairs(text);
  }
  return parseConfiguredAttachments(value, row);
}

function mapAttachmentArrayToSlots(list: readonly unknown[], { position }: ConfiguredLook): Attachments | null {
  const slots = ATTACHMENT_SLOTS[Number(position)] ?? [];
  return entriesOf(slots.slice(0, list.length).map((slot, at) => [slot, normalizeAttachmentName(list[at])]));
}

function parseAttachmentPairs(text: string): Attachments | null {
  const pairs = text.split(/[;|,]/).filter((piece) => piece.indexOf("=") > 0);
  return entriesOf(
    pairs.map((piece) => {
      const at = piece.indexOf("=");
      return [piece.slice(0, at).trim(), normalizeAttachmentName(piece.slice(at + 1).trim())];
    }),
  );
}

function entriesOf(entries: [slot: string, name: string | null][]): Attachments | null {
  const named = entries.filter(([slot]) => slot !== "");
  return named.length > 0 ? new Map(named) : null;
}

const normalizeAttachmentName = (value: unknown): string | null => String(value ?? "").trim() || null;
