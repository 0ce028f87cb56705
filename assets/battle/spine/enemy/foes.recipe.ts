/*
 * Builds a skeleton for every foe in every palette it comes in. The table groups figures by kind,
 * and the recipe walks kinds, figures and looks, numbering the results within a kind. A skeleton's
 * name is therefore decided by its place in a palette list, so reordering a list changes which
 * colours a number stands for.
 */
import { type Look, palettes } from "#art/figure";
import type { Motion } from "#art/motion";
import { mix } from "#art/palette";
import type { Bulk } from "#art/shadow";
import { figureSkeleton, PartPictures } from "#art/skeleton";
import type { MadeSkeleton, Recipe } from "#recipe";
import { ANGEL } from "./motions/angel";
import { COLOSSUS } from "./motions/colossus";
import { EYE } from "./motions/eye";
import { GUARD } from "./motions/guard";
import { IMP } from "./motions/imp";

interface Foe {
  figure: string;
  motions: Record<string, Motion>;
  /** One model for every palette, in the order of the maps. */
  palettes: Look[];
  /**
   * Number of the first palette; the rest count on from it. Ranges within a kind must not overlap,
   * or the later figure replaces the earlier: imps take 1 to 4, so guards start at 5.
   */
  first: number;
  bulk: Bulk;
  rootScale?: number;
}

const { blood, dusk, mire, frost } = palettes.demon;

/** A mountain of a demon is darker than his kin: only his ember shines. */
function gloomy(look: Look): Look {
  // Returns a new look, since the same palettes also dress the imps, guards and eyes.
  const { hide, ...rest } = look;
  // Moves each of the three hide tones halfway to one dark colour, and leaves the rest of the look
  // as it was.
  const [light, base, shade] = hide.map((colour) => mix(colour, "#2A2430", 0.5));
  return { ...rest, hide: [light, base, shade] };
}

const FOES: Record<string, Foe[]> = {
  xiaoguai: [
    { figure: "imp", motions: IMP, bulk: { width: 220, length: 400 }, palettes: [blood, dusk, mire, frost], first: 1 },
    {
      figure: "guard",
      motions: GUARD,
      bulk: { width: 320, length: 580 },
      palettes: [blood, dusk, mire, frost],
      first: 5,
    },
  ],
  jingying: [
    { figure: "eye", motions: EYE, bulk: { width: 200, length: 200 }, palettes: [dusk, blood, frost, mire], first: 1 },
  ],
  boss: [
    {
      figure: "colossus",
      motions: COLOSSUS,
      bulk: { width: 600, length: 900 },
      palettes: [blood, dusk, mire, frost].map(gloomy),
      first: 1,
      rootScale: 1.4,
    },
  ],
  tianshi: [
    {
      figure: "angel",
      motions: ANGEL,
      bulk: { width: 260, length: 620 },
      palettes: Object.values(palettes.angel),
      first: 1,
    },
  ],
};

/** Fights show foes at half their units; no other screen shows them larger than the hero. */
const DETAIL = 0.8;

const foes: Recipe = () => {
  const made: Record<string, MadeSkeleton> = {};
  for (const [kind, figures] of Object.entries(FOES)) {
    for (const { figure, motions, palettes, first, bulk, rootScale } of figures) {
      palettes.forEach((look, at) => {
        // Each look gets its own PartPictures, so that nothing gathered for one palette carries
        // over to the next.
        const plan = { motions, look, bulk, rootScale, pictures: new PartPictures(DETAIL) };
        // Pads the number to three digits: the second look of the guard is 5 + 1, which gives
        // xiaoguai006/skeleton.
        made[`${kind}${String(first + at).padStart(3, "0")}/skeleton`] = figureSkeleton(figure, plan);
      });
    }
  }
  return made;
};

export default foes;
