import { type Look, palettes, rig } from "#art/figure";
import { INK, mix, TONES } from "#art/palette";
import { type Attachment, PartPictures, type SlotPlan, skeleton } from "#art/skeleton";
import type { Recipe } from "#recipe";
import { HERO_MOTIONS } from "./heroMotions";

const SETS = ["hero-a", "hero-b", "hero-c"];
const PALETTES = [palettes.hero.watch, palettes.hero.ranger, palettes.hero.oath, palettes.hero.dawn];
/** Wings grow with every stage, up to this size and from the first one. */
const SMALLEST_WING = 0.62;
const LARGEST_WING = 1.16;
/** Wings are large, plain and behind him: they get by with fewer pixels than the rest. */
const WING_DETAIL = 0.78;

const pictures = new PartPictures();

interface Costume {
  /** Begins the names of the attachments. */
  name: string;
  set: string;
  look: Look;
}

/** The bare hero wears leather where others wear metal. */
function bareLook(): Look {
  const { look } = rig("hero-a");
  return { ...look, metal: look.leather, trim: ["#D8B890", "#A07C58", "#6A4E38"] };
}

function costumes(): Costume[] {
  const bare = { name: "1", set: "hero-a", look: bareLook() };
  const others = Array.from({ length: 12 }, (_, at) => {
    const set = SETS[at % 3];
    return { name: String(at + 3), set, look: { ...rig(set).look, ...PALETTES[Math.floor(at / 3)] } };
  });
  return [bare, ...others];
}

/** Seven stages of a pair of wings: feathers for the angel's, skin for the devil's. */
function wings(far: boolean): Record<string, Attachment> {
  const tones = [TONES.bone, TONES.green, TONES.blue, TONES.violet, TONES.gold, TONES.red, TONES.ember];
  const { bone } = rig("hero-c").look;
  const made: Record<string, Attachment> = {};
  tones.forEach(([light, base], stage) => {
    const scale = SMALLEST_WING + ((LARGEST_WING - SMALLEST_WING) * stage) / (tones.length - 1);
    const feather = [mix("#FFFFFF", light, 0.6), mix(light, base, 0.7), mix(base, INK, 0.85)] as const;
    const hide = [base, mix(base, INK, 0.72), mix(base, INK, 0.42)] as const;
    const more = { scale, far, detail: WING_DETAIL };
    made[`wing-a-0${stage}`] = pictures.part("wings/feather", { feather }, more);
    made[`wing-b-0${stage}`] = pictures.part("wings/bat", { hide, bone }, more);
  });
  return made;
}

/** The attachments of one slot: one of every costume, named by it. */
function worn(end: string, make: (costume: Costume) => Attachment): Record<string, Attachment> {
  return Object.fromEntries(costumes().map((costume) => [`${costume.name}-${end}`, make(costume)]));
}

function limb(side: "l" | "r", slot: string, file: string, joint = file): SlotPlan {
  const end = `${side}-${slot}`;
  const attachments = worn(end, ({ set, look }) => pictures.part(`${set}/${file}`, look, { far: side === "l" }));
  return { name: end, joint: `${joint}-${side}`, shown: `1-${end}`, attachments };
}

/** Only the ranger fights with a blade in either hand; the left hand of the others holds a point that cannot be seen. */
function leftWeapon(): SlotPlan {
  const attachments = worn("l-hand-1", ({ set, look }) =>
    set === "hero-b" ? pictures.part(`${set}/weapon`, look, { far: true }) : pictures.point(),
  );
  return { name: "l-hand-1", joint: "weapon-l", shown: "1-l-hand-1", attachments };
}

function hats(): Record<string, Attachment> {
  const { 1: bare, ...others } = Object.fromEntries(costumes().map((costume) => [costume.name, costume]));
  const made = { head: pictures.part("hero-a/hat", bare.look) };
  for (const { name, set, look } of Object.values(others)) {
    const files = set === "hero-a" ? ["hero-a/hat", "hero-a/band"] : [`${set}/hat`];
    Object.assign(made, { [`${name}-maozi`]: pictures.part(files, look) });
  }
  return made;
}

function bodies(): Record<string, Attachment> {
  const { "1-body": body, ...others } = worn("body", ({ set, look }) => pictures.part(`${set}/body`, look));
  return { body, ...others };
}

/** From back to front. The tables name these slots and attachments. */
function slots(): SlotPlan[] {
  return [
    { name: "l-wing", joint: "wing-l", shown: null, attachments: wings(true) },
    { name: "r-wing", joint: "wing-r", shown: null, attachments: wings(false) },
    leftWeapon(),
    limb("l", "hand-2", "arm"),
    limb("l", "leg", "leg"),
    limb("l", "shoe", "shoe"),
    limb("r", "leg", "leg"),
    limb("r", "shoe", "shoe"),
    {
      name: "slot_head",
      joint: "head",
      shown: "head",
      attachments: { head: pictures.part("hero-a/head", bareLook()) },
    },
    { name: "maozi", joint: "hat", shown: "head", attachments: hats() },
    { name: "slot_clothes", joint: "body", shown: "body", attachments: bodies() },
    limb("r", "hand-1", "weapon"),
    limb("r", "hand-2", "arm"),
  ];
}

/** The hero with all his looks; heroes, clones and duellists share him. */
const hero: Recipe = () => ({
  "juese001/skeleton": skeleton(rig("hero-a").joints, slots(), {
    motions: HERO_MOTIONS,
    pictures,
    bulk: { width: 300, length: 600 },
  }),
});

export default hero;
