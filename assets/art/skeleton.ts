import type { MadeSkeleton } from "#recipe";
import { type Box, document, drawing } from "./drawing";
import { type Look, part, type Rig, rig } from "./figure";
import { type BoneTimelines, boneTimelines, type Motion } from "./motion";
import { type Bulk, SHADOW, SHADOW_BODY, withShadow } from "./shadow";

type Pictures = MadeSkeleton["pictures"];

export interface Attachment {
  /** The picture's name in the shared set. */
  path: string;
  view: Box;
  /** Multiplies the size: wings grow. */
  scale?: number;
  /** The far side of the body is the same picture, darkened. */
  far?: boolean;
}

export interface SlotPlan {
  name: string;
  joint: string;
  /** Shown in the setup pose; null is an empty slot. */
  shown: string | null;
  attachments: Record<string, Attachment>;
}

/** What ink mixed into every colour comes to when a picture is tinted instead. */
const FAR = "BDBEC1FF";
/** Figures are drawn at half their units in battle and at most at 0.86 elsewhere. */
const PICTURE_SCALE = 0.76;

const SLASH = { width: 432, height: 720, x: 216, y: 260 };
const ROOT = "root";
const SLASH_SLOT = "slash";

/** Pictures of figure parts by name: a part that looks the same in two figures is one picture. */
export class PartPictures {
  private readonly names = new Map<string, string>();

  constructor(
    private readonly scale = PICTURE_SCALE,
    readonly all: Pictures = {},
  ) {}

  /** The attachment that shows a part, or several in one place, in the colours of a look. */
  part(
    files: string | string[],
    look: Look,
    more: { far?: boolean; scale?: number; detail?: number; ink?: string } = {},
  ): Attachment {
    const all = [files].flat();
    const { view } = drawing(`figures/${all[0]}`);
    const { far, scale = 1, detail = 1, ink } = more;
    const body = all.map((file) => part(file, look, "near", ink)).join("");
    const path = this.add(all[all.length - 1], view, body, this.scale * detail * Math.min(1, scale));
    return { path, view, scale, far };
  }

  /** Nothing to see, but a name for slots that must have one. */
  point(): Attachment {
    return { path: this.add("point", [0, 0, 2, 2], ""), view: [0, 0, 2, 2] };
  }

  slash(): Attachment {
    const { view, body } = drawing("effects/slash");
    const path = this.add("slash", view, body, 0.6);
    return { path, view: [SLASH.x - SLASH.width / 2, -SLASH.height / 2, SLASH.width, SLASH.height] };
  }

  shadow({ width }: Bulk): Attachment {
    const depth = 28 + width * 0.06;
    return { path: this.add(SHADOW, [-82, -16, 164, 32], SHADOW_BODY), view: [-width / 2, -depth / 2, width, depth] };
  }

  private add(file: string, [left, top, width, height]: Box, body: string, scale = this.scale): string {
    const path = this.names.get(file + body) ?? this.newName(file);
    this.names.set(file + body, path);
    const known = this.all[path];
    if (!known || known.width < width * scale) {
      const svg = document([left, top, width, height], body);
      this.all[path] = { svg, width: Math.ceil(width * scale), height: Math.ceil(height * scale) };
    }
    return path;
  }

  private newName(file: string): string {
    let path = file;
    for (let variant = 2; path in this.all; variant++) path = `${file}-${variant}`;
    return path;
  }
}

interface SkeletonPlan {
  motions: Record<string, Motion>;
  pictures: PartPictures;
  /** Gives it a shadow on the ground. */
  bulk?: Bulk;
  rootScale?: number;
}

interface FigurePlan extends SkeletonPlan {
  /** Instead of some of the figure's own colours. */
  look?: Look;
  /** Colour of the outline. */
  ink?: string;
  /** Joints that carry nothing. */
  without?: string[];
}

/** A figure that always looks the same: one attachment for each of its parts. */
export function figureSkeleton(name: string, plan: FigurePlan): MadeSkeleton {
  const { draw, joints, look: own } = rig(name);
  const { pictures, look, ink, without = [] } = plan;
  const slots = draw
    .filter(([joint]) => !without.includes(joint))
    .map(([joint, file, side]): SlotPlan => {
      const attachment = pictures.part(file, { ...own, ...look }, { far: side === "far", ink });
      return { name: joint, joint, shown: joint, attachments: { [joint]: attachment } };
    });
  return skeleton(joints, slots, plan);
}

/** Puts a figure together: joints become bones, parts attachments of the one skin, motions animations. */
export function skeleton(joints: Rig["joints"], parts: SlotPlan[], plan: SkeletonPlan): MadeSkeleton {
  const { motions, bulk, rootScale = 1.25 } = plan;
  const slots = [...parts];
  if (bulk)
    slots.unshift({
      name: SHADOW,
      joint: SHADOW,
      shown: SHADOW,
      attachments: { [SHADOW]: plan.pictures.shadow(bulk) },
    });
  if (Object.values(motions).some(({ arc }) => arc)) {
    slots.push({
      name: SLASH_SLOT,
      joint: SLASH_SLOT,
      shown: null,
      attachments: { [SLASH_SLOT]: plan.pictures.slash() },
    });
  }
  const pictures = plan.pictures.all;
  const moved = [ROOT, SHADOW, ...Object.keys(joints)];
  const bones = [
    { name: ROOT, scaleX: rootScale, scaleY: rootScale },
    ...inOrder(joints).map(([name, [parent, x, y, rest]]) => ({ name, parent, x, y: -y, rotation: -rest })),
    { name: SLASH_SLOT, parent: ROOT, x: 0, y: SLASH.y },
    { name: SHADOW },
  ];
  const json = {
    bones,
    slots: slots.map(({ name, joint, shown }) => ({ name, bone: joint, ...(shown && { attachment: shown }) })),
    skins: [{ name: "default", attachments: Object.fromEntries(slots.map(regionsOf)) }],
    animations: Object.fromEntries(
      Object.entries(motions).map(([name, motion]) => [
        name,
        animation(bulk ? withShadow(motion, bulk) : motion, moved, slots),
      ]),
    ),
  };
  const used = new Set(slots.flatMap(({ attachments }) => Object.values(attachments).map(({ path }) => path)));
  // The largest first: so they pack into one page.
  const largest = (path: string) => Math.max(pictures[path].width, pictures[path].height);
  const packed = [...used].sort((a, b) => largest(b) - largest(a)).map((path) => [path, pictures[path]]);
  return { kind: "skeleton", json, pictures: Object.fromEntries(packed) };
}

/** Parents first. */
function inOrder(joints: Rig["joints"]): [string, Rig["joints"][string]][] {
  const depth = (joint: string): number => (joint in joints ? 1 + depth(joints[joint][0]) : 0);
  return Object.entries(joints).sort(([a], [b]) => depth(a) - depth(b));
}

function regionsOf({ name, attachments }: SlotPlan): [string, object] {
  const regions = Object.entries(attachments).map(([key, { path, view, scale = 1, far }]) => {
    const [left, top, width, height] = view;
    const place = { x: (left + width / 2) * scale, y: -(top + height / 2) * scale };
    const size = { width: width * scale, height: height * scale };
    return [key, { path, ...place, ...size, ...(far && { color: FAR }) }];
  });
  return [name, Object.fromEntries(regions)];
}

function animation(motion: Motion, joints: string[], slots: SlotPlan[]): object {
  const bones: Record<string, BoneTimelines> = {};
  for (const joint of joints) {
    const lines = boneTimelines(motion, joint);
    if (Object.keys(lines).length > 0) bones[joint] = lines;
  }
  const { event, arc, length, fadeOut } = motion;
  const fade = fadeOut && {
    color: [
      { time: length - fadeOut, color: "FFFFFFFF" },
      { time: length, color: "FFFFFF00" },
    ],
  };
  return {
    bones: arc ? { ...bones, [SLASH_SLOT]: arcBone(arc) } : bones,
    ...(fade && { slots: Object.fromEntries(slots.map(({ name }) => [name, fade])) }),
    ...(arc && { slots: { [SLASH_SLOT]: arcSlot(arc.at) } }),
    ...(event !== undefined && { events: [{ time: event, name: "event1" }] }),
  };
}

/** The trail opens along its arc in a tenth of a second … */
function arcBone({ at, size = 1, angle = 0, rising = false, x = 0, y = 0 }: NonNullable<Motion["arc"]>): BoneTimelines {
  const flip = rising ? -1 : 1;
  return {
    rotate: [
      { time: at, angle: angle + 55 * flip, curve: 0.1, c2: 0.7, c3: 0.4, c4: 1 },
      { time: at + 0.1, angle },
    ],
    translate: [{ time: at, x, y }],
    scale: [
      { time: at, x: size * 0.7, y: size * 0.6 * flip, curve: 0.1, c2: 0.7, c3: 0.4, c4: 1 },
      { time: at + 0.1, x: size, y: size * flip },
    ],
  };
}

/** … and fades in less. */
function arcSlot(at: number): object {
  return {
    attachment: [
      { time: 0, name: null },
      { time: at, name: SLASH_SLOT },
      { time: at + 0.18, name: null },
    ],
    color: [
      { time: at, color: "FFFFFFFF" },
      { time: at + 0.1, color: "FFFFFFFF" },
      { time: at + 0.18, color: "FFFFFF00" },
    ],
  };
}
