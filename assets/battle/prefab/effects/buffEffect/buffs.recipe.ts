/*
 * Draws the textures of the buff effects and builds the looping clips that move them. The clips
 * address parts by name, such as arrow1, star1 or dome, and these must match the Part names in the
 * effect's prefab. Most motion is sampled from functions of an angle that makes one full circle
 * per loop, so the end meets the start without a jerk. The burn effect instead swaps whole
 * pictures, whose names must agree between the recipe and the clip.
 */
import { clip, sampled } from "#art/clip";
import { picture } from "#art/drawing";
import { FLAME_FRAMES, flameFrame } from "#art/flame";
import { INK } from "#art/palette";
import { GLOWS, type Glow } from "#art/sparks";
import type { MadePicture, Recipe } from "#recipe";

/** An arrow of the kind that marks better and worse equipment. */
function arrow([base, light]: readonly [string, string], down: boolean): MadePicture {
  // Turns about the centre of the 36-unit picture, so that the arrow stays in its frame.
  const turn = down ? ` transform="rotate(180 18 18)"` : "";
  // The light part stands outside the turned group and has its own path for each direction. If it
  // turned along, a falling arrow would be lit from below.
  return picture(
    36,
    36,
    `<g${turn}><path fill="${INK}" d="M18,0 L36,20 H27 V36 H9 V20 H0 Z"/><path fill="${base}" d="M18,5 L30,18 H24 V33 H12 V18 H6 Z"/></g>
    <path fill="${light}" d="${down ? "M12,3 H24 V10 H12 Z M6,18 H30 L26,22 H10 Z" : "M18,5 L30,18 H18 Z"}"/>`,
  );
}

/** Three arrows after each other, each fading as it goes. */
function arrows(direction: 1 | -1) {
  const length = 0.9;
  return clip(
    length,
    true,
    Object.fromEntries(
      [0, 1, 2].map((at) => {
        // A third of a circle per arrow, which spaces them evenly through the loop.
        const lag = (at * Math.PI * 2) / 3;
        // Progress from 0 up to but not including 1. At the start of the loop the second arrow is
        // at 1/3, so when rising its height is 56 + (1/3 - 0.5) * 80, about 42.7.
        const ratio = (turn: number) => ((turn + lag) / (Math.PI * 2)) % 1;
        // Height wraps between 16 and 96, and the sine is zero at both ends, so an arrow has faded
        // out around its jump back. The factor 1.6 capped at 1 holds it fully opaque through the
        // middle of its way.
        return [
          `arrow${at + 1}`,
          {
            y: sampled(length, 18, (turn) => 56 + direction * (ratio(turn) - 0.5) * 80),
            opacity: sampled(length, 18, (turn) => 255 * Math.min(1, Math.sin(ratio(turn) * Math.PI) * 1.6)),
          },
        ];
      }),
    ),
  );
}

/** A dome of facets: light from above, open to the figure inside. */
function dome([outer, middle, core]: Glow): MadePicture {
  // The outline is written twice, once for the fill and once for the stroke, and the facet lines
  // end on its corners. Change these coordinates together.
  return picture(
    160,
    200,
    `<radialGradient id="shell" cx=".5" cy=".55" r=".6">
      <stop offset=".45" stop-color="${middle}" stop-opacity="0"/><stop offset=".8" stop-color="${middle}" stop-opacity=".22"/>
      <stop offset="1" stop-color="${outer}" stop-opacity=".6"/>
    </radialGradient>
    <path fill="url(#shell)" d="M80,2 L122,16 L150,54 L158,112 L146,176 L112,198 H48 L14,176 L2,112 L10,54 L38,16 Z"/>
    <g fill="none" stroke="${outer}" stroke-width="2" opacity=".5">
      <path d="M80,2 L52,52 L10,54 M80,2 L108,52 L150,54 M52,52 H108 L128,112 L158,112 M52,52 L32,112 L2,112 M32,112 L48,198 M128,112 L112,198"/>
    </g>
    <path fill="none" stroke="${middle}" stroke-width="3.5" stroke-linejoin="round" d="M80,2 L122,16 L150,54 L158,112 L146,176 L112,198 H48 L14,176 L2,112 L10,54 L38,16 Z"/>
    <path fill="${core}" opacity=".75" d="M38,18 L78,5 L50,46 L14,52 Z"/>`,
  );
}

function star([outer, middle, core]: Glow): MadePicture {
  const path = "M15,0 L19,10 L30,11 L21.5,18 L24.5,29 L15,23 L5.5,29 L8.5,18 L0,11 L11,10 Z";
  // Ink at .84 under colour at .8 leaves a dark rim. The ink spans 2.4 to 27.6 and its stroke adds
  // about 1.7 on either side, which still fits the 30 units.
  return picture(
    30,
    30,
    `<path fill="${INK}" stroke="${INK}" stroke-width="4" stroke-linejoin="round" transform="translate(15 15) scale(.84) translate(-15 -15)" d="${path}"/>
    <g transform="translate(15 15) scale(.8) translate(-15 -15)"><path fill="${outer}" d="${path}"/>
    <path fill="${middle}" d="M15,0 L19,10 L30,11 L15,16 L0,11 L11,10 Z"/><path fill="${core}" d="M15,0 L19,10 L15,16 L11,10 Z"/></g>`,
  );
}

function shield([outer, middle, core]: Glow): MadePicture {
  // The middle shape sits about 7 units inside the outer one, which shows as a rim; the core tone
  // lights the upper edge and the emblem.
  return picture(
    90,
    110,
    `<path fill="${outer}" opacity=".85" d="M45,0 L88,14 V54 C88,82 70,100 45,110 C20,100 2,82 2,54 V14 Z"/>
    <path fill="${middle}" opacity=".55" d="M45,7 L81,19 V54 C81,78 66,93 45,102 C24,93 9,78 9,54 V19 Z"/>
    <path fill="${core}" opacity=".9" d="M45,7 L81,19 V30 L45,18 L9,30 V19 Z"/>
    <path fill="${core}" opacity=".8" d="M41,30 L45,26 L49,30 V52 H62 L66,56 L62,60 H49 V84 L45,88 L41,84 V60 H28 L24,56 L28,52 H41 Z"/>`,
  );
}

/** Three stars on a tilted circle over a head: near ones are larger. */
function circling() {
  const length = 1.2;
  // Spaces the stars by a third of a circle. Where the sine is 1 a star is lowest and largest, at
  // y 27 and scale 1.2; where it is -1 it is at y 41 and scale 0.7.
  const place = (at: number, turn: number) => turn + (at * Math.PI * 2) / 3;
  return clip(
    length,
    true,
    Object.fromEntries(
      [0, 1, 2].map((at) => [
        `star${at + 1}`,
        {
          x: sampled(length, 18, (turn) => 42 * Math.cos(place(at, turn))),
          y: sampled(length, 18, (turn) => 34 - 7 * Math.sin(place(at, turn))),
          scale: sampled(length, 18, (turn) => 0.95 + 0.25 * Math.sin(place(at, turn))),
        },
      ]),
    ),
  );
}

function flames() {
  const length = 0.5;
  // Starts the cycle at the given frame and wraps round, so that the three flames never show the
  // same picture in step. The last key falls one step before the end, because the loop itself
  // brings the first frame back.
  const frames = (first: number): [number, string][] =>
    Array.from({ length: FLAME_FRAMES }, (_, step) => [
      (step * length) / FLAME_FRAMES,
      `battle:prefab/effects/buffEffect/burn/texture/flame_${(first + step) % FLAME_FRAMES}`,
    ]);
  // The starting frames 0, 3 and 5 are the pictures the burn prefab already shows, so nothing
  // jumps when the clip begins.
  return clip(length, true, {
    flame1: { frame: frames(0) },
    flame2: { frame: frames(3) },
    flame3: { frame: frames(5) },
  });
}

const buffs: Recipe = () => {
  const burning: Record<string, MadePicture> = {};
  for (let frame = 0; frame < FLAME_FRAMES; frame++) {
    // The size comes after the spread because the later values win over those of the frame.
    burning[`burn/texture/flame_${frame}`] = { ...flameFrame(frame), width: 50, height: 64 };
  }
  // The pulses of the dome and the shield peak at full opacity: 215 + 40 and 205 + 50 both give
  // 255, so a wider swing needs a lower middle.
  return {
    "rise/texture/arrow": arrow(["#5DB848", "#B4F08A"], false),
    "rise/animation": arrows(1),
    "fall/texture/arrow": arrow(["#D0402E", "#FF9A7A"], true),
    "fall/animation": arrows(-1),
    "invincible/texture/dome": dome(GLOWS.gold),
    "invincible/animation": clip(1.2, true, {
      dome: {
        scale: sampled(1.2, 12, (turn) => 1 + 0.02 * Math.sin(turn)),
        opacity: sampled(1.2, 12, (turn) => 215 + 40 * Math.sin(turn)),
      },
    }),
    "stun/texture/star": star(GLOWS.gold),
    "stun/animation": circling(),
    "block/texture/shield": shield(GLOWS.blue),
    "block/animation": clip(0.8, true, {
      shield: {
        scale: sampled(0.8, 10, (turn) => 1 + 0.04 * Math.sin(turn)),
        opacity: sampled(0.8, 10, (turn) => 205 + 50 * Math.sin(turn)),
      },
    }),
    ...burning,
    "burn/animation": flames(),
  };
};

export default buffs;
