/*
 * Draws the textures of the skill effects and of the thrown bolt, and sets the clips that move
 * them. Track names such as bolt, ring or cross1 must match the Part names in the effect's prefab.
 * Bolt, cross, whirl and shot paint their outer tone first and the core last, so the brightest
 * lies on top. The skill clips play once and the bolt in flight loops. Effects with several parts
 * are timed against each other, so a shifted key usually means shifting its partners too.
 */
import { clip, sampled } from "#art/clip";
import { picture } from "#art/drawing";
import { part, rig } from "#art/figure";
import { burst, cut, GLOWS, type Glow, ring } from "#art/sparks";
import type { MadePicture, Recipe } from "#recipe";

/**
 * Frame keys need the full address, while the prefabs write only texture/bolt_0. The effect and
 * name given here must together match a key of the recipe, such as skill_1002/texture/bolt_0.
 */
const address = (effect: string, name: string) => `battle:prefab/effects/skillEffect/${effect}/texture/${name}`;

/** From the sky down to the middle of the picture's lower edge, with two forks. */
const BOLTS = [
  "M96,0 L62,110 L104,168 L44,290 L98,344 L50,462 L92,508 L75,620 M104,168 L136,236 L124,270 M50,462 L18,506 L24,540",
  "M52,0 L92,96 L48,190 L106,270 L54,384 L100,440 L58,530 L75,620 M48,190 L16,250 L26,292 M100,440 L134,488 L126,530",
];

function bolt(path: string): MadePicture {
  const [outer, middle, core] = GLOWS.blue;
  // The trunk is what stands before the first " M"; the forks follow it. Only the trunk gets the
  // broad strokes of 34, 17 and 8, while the whole path gets 10 and 4, so the forks come out
  // thinner. A bolt must therefore list its trunk first.
  const [trunk] = path.split(" M");
  // The mask hides the top edge and lets the bolt appear over the upper 30 percent, so it has no
  // hard end in the sky.
  return picture(
    // Drawn at half its size: it is never still.
    75,
    310,
    `<linearGradient id="sky" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="#000000"/><stop offset=".3" stop-color="#FFFFFF"/>
    </linearGradient>
    <mask id="fade"><rect width="150" height="620" fill="url(#sky)"/></mask>
    <g mask="url(#fade)" fill="none" stroke-miterlimit="6">
      <path stroke="${outer}" stroke-width="34" opacity=".4" d="${trunk}"/><path stroke="${outer}" stroke-width="10" d="${path}"/>
      <path stroke="${middle}" stroke-width="17" d="${trunk}"/><path stroke="${middle}" stroke-width="4" d="${path}"/>
      <path stroke="${core}" stroke-width="8" d="${trunk}"/>
    </g>`,
    { view: [0, 0, 150, 620] },
  );
}

/** A cross of healing, the sign of the skill. */
function cross([outer, middle, core]: Glow): MadePicture {
  // Each arm of the middle shape is 3 units inside the outer one, and the core only lights the
  // upper edges.
  return picture(
    40,
    40,
    `<path fill="${outer}" d="M13,0 H27 V13 H40 V27 H27 V40 H13 V27 H0 V13 H13 Z"/>
    <path fill="${middle}" d="M16,3 H24 V16 H37 V24 H24 V37 H16 V24 H3 V16 H16 Z"/>
    <path fill="${core}" d="M16,3 H24 V16 H37 V19 H3 V16 H16 Z"/>`,
  );
}

/** The hero's own blade, glowing, point down. */
function blade(): MadePicture {
  // Only the blade's colours replace those of the hero's look; they come after the spread, or the
  // look would win.
  const glowing = part(
    "hero-c/weapon",
    { ...rig("hero-c").look, blade: ["#FFFBEA", "#FFC46A", "#F07A34"] },
    "near",
    "#A9331A",
  );
  // SVG applies the rotation first and then the shift, which puts the weapon's origin at 65,68,
  // halfway across the picture and near its top.
  return picture(130, 360, `<g transform="translate(65 68) rotate(180)">${glowing}</g>`);
}

/**
 * Pairs of keys a thousandth of a second apart make a jump where values would otherwise glide. In
 * skill_1002 scaleX flips from 1 to -1 at 0.14, so two bolt pictures give four looks, the last two
 * mirrored. In skill_1006 the ring and burst appear at 0.05, the moment the blade lands. In
 * skill_1004 a cross ends 0.58 after its own start, so the latest, at 0.2, is gone by 0.78; starts
 * beyond 0.22 would be cut off by the clip's 0.8.
 */
const skills: Recipe = () => ({
  "skill_1002/texture/bolt_0": bolt(BOLTS[0]),
  "skill_1002/texture/bolt_1": bolt(BOLTS[1]),
  "skill_1002/texture/burst": burst(120, 7, GLOWS.blue),
  "skill_1002/animation": clip(0.3, false, {
    bolt: {
      frame: [0, 0.07, 0.14, 0.21].map((time, at) => [time, address("skill_1002", `bolt_${at % 2}`)]),
      scaleX: [
        [0, 1],
        [0.139, 1],
        [0.14, -1],
      ],
      // Flickers, and is at its brightest when it wounds and vanishes.
      opacity: [
        [0, 255],
        [0.06, 130],
        [0.07, 255],
        [0.13, 150],
        [0.14, 255],
      ],
    },
    burst: {
      scale: [
        [0, 0.2],
        [0.04, 0.4, "cubicOut"],
        [0.25, 1.6],
      ],
      angle: [
        [0, 0],
        [0.3, 30],
      ],
      opacity: [
        [0, 0],
        [0.04, 255],
      ],
    },
  }),

  "skill_1004/texture/cross": cross(GLOWS.green),
  "skill_1004/texture/ring": ring(180, 50, GLOWS.green),
  "skill_1004/animation": clip(0.8, false, {
    ring: {
      scale: [
        [0, 0.3, "cubicOut"],
        [0.35, 1],
      ],
      opacity: [
        [0, 255],
        [0.35, 255],
        [0.7, 0],
      ],
    },
    ...Object.fromEntries(
      [0, 0.1, 0.2, 0.05, 0.16].map((late, at) => [
        `cross${at + 1}`,
        {
          y: [
            [late, -70, "cubicOut"],
            [late + 0.55, 110 - (at % 3) * 30],
          ],
          scale: [
            [late, 0.3, "backOut"],
            [late + 0.2, at % 2 === 0 ? 1.15 : 0.8],
          ],
          opacity: [
            [late, 0],
            [late + 0.08, 255],
            [late + 0.35, 255],
            [late + 0.58, 0],
          ],
        },
      ]),
    ),
  }),

  "skill_1005/texture/ring": ring(200, 60, GLOWS.violet),
  "skill_1005/texture/beam": beam(GLOWS.violet),
  "skill_1005/animation": clip(0.6, false, {
    ring: {
      scale: [
        [0, 0.2, "cubicOut"],
        [0.4, 1.1],
      ],
      opacity: [
        [0, 255],
        [0.3, 255],
        [0.55, 0],
      ],
    },
    echo: {
      scale: [
        [0.12, 0.1, "cubicOut"],
        [0.55, 0.95],
      ],
      opacity: [
        [0, 0],
        [0.12, 0],
        [0.16, 220],
        [0.6, 0],
      ],
    },
    beam: {
      scaleY: [
        [0, 0.1, "cubicOut"],
        [0.25, 1],
      ],
      scaleX: [
        [0, 1],
        [0.25, 1, "cubicOut"],
        [0.55, 0.1],
      ],
      opacity: [
        [0, 230],
        [0.35, 200],
        [0.6, 0],
      ],
    },
  }),

  "skill_1006/texture/blade": blade(),
  "skill_1006/texture/burst": burst(180, 9, GLOWS.ember),
  "skill_1006/texture/ring": ring(200, 56, GLOWS.ember),
  "skill_1006/animation": clip(0.6, false, {
    blade: {
      y: [
        [0, 300],
        [0.05, 96],
      ],
      opacity: [
        [0, 255],
        [0.36, 255],
        [0.56, 0],
      ],
    },
    burst: {
      scale: [
        [0.05, 0.3, "cubicOut"],
        [0.2, 1.3],
      ],
      angle: [
        [0.05, 0],
        [0.45, 24],
      ],
      opacity: [
        [0, 0],
        [0.049, 0],
        [0.05, 255],
        [0.27, 255],
        [0.42, 0],
      ],
    },
    ring: {
      scale: [
        [0.05, 0.3, "cubicOut"],
        [0.4, 1.5],
      ],
      opacity: [
        [0, 0],
        [0.049, 0],
        [0.05, 255],
        [0.5, 0],
      ],
    },
  }),

  "skill_1008/texture/whirl_0": whirl(0),
  "skill_1008/texture/whirl_1": whirl(1),
  "skill_1008/texture/whirl_2": whirl(2),
  "skill_1008/animation": clip(0.25, false, {
    whirl: {
      frame: [0, 0.04, 0.08, 0.12, 0.16, 0.2].map((time, at) => [time, address("skill_1008", `whirl_${at % 3}`)]),
      scale: [
        [0, 0.8, "cubicOut"],
        [0.12, 1.04],
      ],
      opacity: [
        [0, 255],
        [0.15, 255],
        [0.25, 0],
      ],
    },
  }),

  "skill_1011/texture/cut": cut(330, 42, GLOWS.red),
  "skill_1011/texture/burst": burst(150, 6, GLOWS.red),
  "skill_1011/animation": clip(0.4, false, {
    first: {
      scaleX: [
        [0, 0.1, "cubicOut"],
        [0.08, 1],
      ],
      scaleY: [
        [0, 1],
        [0.12, 1, "quadIn"],
        [0.3, 0],
      ],
      opacity: [
        [0, 255],
        [0.4, 0],
      ],
    },
    second: {
      scaleX: [
        [0.09, 0.1, "cubicOut"],
        [0.17, 1],
      ],
      scaleY: [
        [0, 1],
        [0.22, 1, "quadIn"],
        [0.4, 0],
      ],
      opacity: [
        [0, 0],
        [0.089, 0],
        [0.09, 255],
        [0.4, 0],
      ],
    },
    burst: {
      scale: [
        [0.14, 0.3, "cubicOut"],
        [0.26, 1],
      ],
      opacity: [
        [0, 0],
        [0.139, 0],
        [0.14, 255],
        [0.26, 255],
        [0.4, 0],
      ],
    },
  }),

  "shot/texture/bolt": shot(GLOWS.ember),
  "shot/animation": clip(0.3, true, {
    bolt: {
      scaleX: sampled(0.3, 6, (turn) => 1 + 0.12 * Math.sin(turn)),
      scaleY: sampled(0.3, 6, (turn) => 1 - 0.16 * Math.sin(turn + 1)),
    },
  }),
});

/** Light that rises from a ring. */
function beam([outer, middle]: Glow): MadePicture {
  // Three bands spread slightly towards the top, and the gradient runs upwards from bright to
  // nothing. The prefab anchors the picture at its foot, on the ring, so the clip's scaleY makes
  // the light grow upwards.
  return picture(
    120,
    190,
    `<linearGradient id="rise" x1="0" y1="1" x2="0" y2="0">
      <stop offset="0" stop-color="${middle}" stop-opacity=".9"/><stop offset="1" stop-color="${outer}" stop-opacity="0"/>
    </linearGradient>
    <path fill="url(#rise)" d="M18,190 L0,0 H22 L34,190 Z M44,190 L40,24 H80 L76,190 Z M86,190 L98,0 H120 L102,190 Z"/>`,
  );
}

/** One moment of steel going round: three trails chase each other along an ellipse. */
function whirl(step: number): MadePicture {
  const [outer, middle, core] = GLOWS.steel;
  // Builds one closed trail with a pointed tail and a broad head: both edges meet at the start and
  // are a full width apart at the end of the sweep.
  const trail = (start: number, sweep: number, width: number, inset: number) => {
    // A point on an ellipse around 115,50, in picture units. The radius is taken off inwards, by
    // half as much vertically to keep the flat look: at angle 0 a radius of 30 moves the point
    // from 227,50 to 197,50.
    const point = (angle: number, radius: number) =>
      `${(115 + Math.cos(angle) * (112 - radius)).toFixed(1)},${(50 + Math.sin(angle) * (46 - radius * 0.5)).toFixed(1)}`;
    const steps = Array.from({ length: 13 }, (_, at) => at / 12);
    const front = steps.map((ratio) => point(start + sweep * ratio, inset));
    // Walks back from head to tail so that the outline closes without crossing itself. reverse()
    // changes steps in place, so the front edge has to be computed before this line.
    const back = steps.reverse().map((ratio) => point(start + sweep * ratio, inset + width * ratio));
    return `M${[...front, ...back].join(" L")} Z`;
  };
  // Trails stand 120 degrees apart and each step turns them by 40. A fourth step would look like
  // the first, which is why three pictures cycle without a seam.
  const starts = [0, 1, 2].map((third) => ((third + step / 3) * Math.PI * 2) / 3);
  // Shorter sweeps start later, so that all layers end at the same head: a sweep of 1.1 starts
  // 0.65 further on and still ends at 1.75. That is about 100 degrees, which leaves a gap before
  // the next trail.
  const all = (sweep: number, width: number, inset: number) =>
    starts.map((start) => trail(start + (1.75 - sweep), sweep, width, inset)).join(" ");
  // Insets and widths nest the layers at the head: 0 to 30, 2 to 22 and 3 to 12.
  const body = `<path fill="${outer}" opacity=".85" d="${all(1.75, 30, 0)}"/><path fill="${middle}" d="${all(1.5, 20, 2)}"/>
    <path fill="${core}" d="${all(1.1, 9, 3)}"/>`;
  // Drawn at half its size: it is never still.
  return picture(230, 100, body);
}

/** A bolt of fire on its way, head to the right. */
function shot([outer, middle, core]: Glow): MadePicture {
  // The layers begin at 0, 20 and 34 from the left, so the heat gathers in the head and the tail
  // keeps only the outer tone.
  return picture(
    60,
    28,
    `<path fill="${outer}" d="M0,9 L22,4 L14,12 L40,1 C54,2 60,8 60,14 C60,20 54,26 40,27 L10,22 L20,18 L4,16 L16,12 Z"/>
    <path fill="${middle}" d="M20,13 L42,6 C51,7 55,10 55,14 C55,19 50,22 42,22 L22,18 Z"/>
    <path fill="${core}" d="M34,13 L45,9 C50,10 52,12 52,14 C52,17 49,18 45,18 Z"/>`,
  );
}

export default skills;
