import { clip } from "#art/clip";
import { type Drawing, drawing, picture, place } from "#art/drawing";
import type { Look } from "#art/figure";
import { FLAME_FRAMES, flicker } from "#art/flame";
import { textPath } from "#art/lettering";
import type { Motion } from "#art/motion";
import { INK } from "#art/palette";
import { figureSkeleton, PartPictures } from "#art/skeleton";
import { TITLE_FIGURES, TITLE_VIEWS, type TitleLayer } from "#art/titleScene";
import type { Made, MadePicture, Recipe } from "#recipe";

const TITLE = "人间余火";

/** The angel stands in moonlit haze: one colour in every material, eyes and halo bright. */
const HAZE: Look = {
  stone: ["#A9CBCB", "#7FA3AB", "#5A8290"],
  feather: ["#B4D2D0", "#93B5B8", "#7F9494"],
  trim: ["#A4C6C8", "#7A9FA8", "#5C8490"],
  cloth: ["#87A7AE", "#688F9A", "#527A88"],
  glow: ["#FFFFFF", "#D2FAFA", "#A6DCE0"],
};
const HAZE_LINE = "#40707C";

/** The colossus stands in the light of his own ember. */
const GLOOM: Look = {
  hide: ["#8C4A36", "#5E322F", "#42242A"],
  stone: ["#824838", "#5A3330", "#3E262C"],
  bone: ["#8C4A36", "#6A3833", "#43222A"],
  trim: ["#84503C", "#6A4236", "#4A2E2E"],
  leather: ["#5E3C38", "#4C302F", "#362428"],
  glow: ["#F6E9C0", "#FFB347", "#FF7A2F"],
};
const GLOOM_LINE = "#24141C";

const SKY = `
  <linearGradient id="night" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="${INK}"/><stop offset=".2" stop-color="#0E141D"/>
    <stop offset=".34" stop-color="#20333F"/><stop offset=".52" stop-color="#2B4A56"/>
    <stop offset=".62" stop-color="#101823"/><stop offset="1" stop-color="${INK}"/>
  </linearGradient>
  <radialGradient id="cold">
    <stop offset="0" stop-color="#6FA8AE" stop-opacity=".62"/><stop offset="1" stop-color="#3C6A76" stop-opacity="0"/>
  </radialGradient>
  <radialGradient id="warm">
    <stop offset="0" stop-color="#C4643A" stop-opacity=".62"/><stop offset=".5" stop-color="#7A3E30" stop-opacity=".42"/>
    <stop offset="1" stop-color="#4A2A2A" stop-opacity="0"/>
  </radialGradient>
  <radialGradient id="halo">
    <stop offset="0" stop-color="#C6D8CE" stop-opacity=".6"/><stop offset=".3" stop-color="#5C8A90" stop-opacity=".42"/>
    <stop offset="1" stop-color="#2F5364" stop-opacity="0"/>
  </radialGradient>
  <rect y="-200" width="720" height="1680" fill="url(#night)"/>
  <circle cx="360" cy="470" r="325" fill="url(#halo)"/>
  <ellipse cx="120" cy="470" rx="420" ry="300" fill="url(#cold)"/>
  <ellipse cx="690" cy="450" rx="400" ry="330" fill="url(#warm)"/>`;

const ROCK = `
  <path fill="#24414D" d="M240,842 L252,790 L292,752 L410,751 L452,776 L476,842 Z"/>
  <path fill="#3E6672" d="M252,790 L292,752 L410,751 L452,776 L420,782 L396,768 L318,770 L290,786 Z"/>
  <path fill="#5A8790" d="M266,777 L292,752 L330,751 L306,768 Z M410,751 L452,776 L420,782 L398,760 Z"/>
  <path fill="#193039" d="M290,786 L318,770 L322,842 L262,842 Z M420,782 L452,776 L476,842 L430,842 Z"/>
  <ellipse cx="362" cy="762" rx="62" ry="9" fill="${INK}" opacity=".5"/>`;

function lettering(): string {
  const path = textPath("title", TITLE, 64, 224, 140, 10);
  return `<linearGradient id="metal" gradientUnits="userSpaceOnUse" x1="0" y1="98" x2="0" y2="240">
      <stop offset="0" stop-color="#FFF8E4"/><stop offset=".48" stop-color="#F0DFB4"/>
      <stop offset=".485" stop-color="#E6A94C"/><stop offset="1" stop-color="#DC5F2C"/>
    </linearGradient>
    <path fill="${INK}" stroke="${INK}" stroke-width="21" stroke-linejoin="round" transform="translate(0 4)" d="${path}"/>
    <path fill="#8C5A22" stroke="#8C5A22" stroke-width="9" stroke-linejoin="round" d="${path}"/>
    <path fill="url(#metal)" d="${path}"/>`;
}

function diamond(light: string, base: string): string {
  return `<path fill="${base}" d="M6,0 L11,8 L6,16 L1,8 Z"/><path fill="${light}" d="M6,0 L11,8 L1,8 Z"/>`;
}

/** The emblem's shapes, one a line. The last ones are its flame, which burns for itself here. */
const emblem = drawing("../resources/kit/emblem").body.split("\n");
const FLAME_SHAPES = 3;

function inOrb(body: string): string {
  const [x, y, width] = TITLE_VIEWS.orb;
  return `<g transform="translate(${x} ${y}) scale(${width / drawing("../resources/kit/emblem").view[2]})">${body}</g>`;
}

const BODIES: Record<TitleLayer, () => string> = {
  sky: () => SKY,
  moon: () => place(bareMoon(), "translate(360 470) scale(.94) translate(-360 -360)"),
  mist: () => rising(SKY, 620, 816),
  rock: () => sinking(ROCK, 776, 842),
  title: lettering,
  rule: () => `<path fill="${INK}" d="M96,266 L330,258 H390 L624,266 L390,274 H330 Z"/>
    <path fill="#D9A441" d="M110,266 L330,261 H390 L610,266 L390,271 H330 Z"/>
    <path fill="#FFE0A0" d="M110,266 L330,261 H390 L610,266 Z"/>`,
  orb: () => inOrb(emblem.slice(0, -FLAME_SHAPES).join("")),
  flake: () => diamond("#F2FFFF", "#B4DEE0"),
  ember: () => diamond("#FFD08A", "#F0942E"),
};

/** Lets a drawing come up out of nothing: whatever stands behind it dissolves into it. */
const rising = (body: string, from: number, to: number) => fading(body, from, to, ["#000000", "#FFFFFF"]);

/** Lets a drawing dissolve downwards into the night. */
const sinking = (body: string, from: number, to: number) => fading(body, from, to, ["#FFFFFF", "#000000"]);

function fading(body: string, from: number, to: number, [above, below]: [string, string]): string {
  return `<linearGradient id="fade" gradientUnits="userSpaceOnUse" x1="0" y1="${from}" x2="0" y2="${to}">
      <stop offset="0" stop-color="${above}"/><stop offset="1" stop-color="${below}"/>
    </linearGradient>
    <mask id="fading" maskUnits="userSpaceOnUse" x="-400" y="0" width="1600" height="1680">
      <rect x="-400" width="1600" height="1680" fill="url(#fade)"/>
    </mask>
    <g mask="url(#fading)">${body}</g>`;
}

/** The sky has its halo already. */
function bareMoon(): Drawing {
  const { view, body } = drawing("scenes/moon");
  return { view, body: body.replace(/<circle[^>]*url\(#mg\)[^>]*>/, "") };
}

/** They have stood there for ages: the wings open a little, the halo sways. */
const ANGEL: Motion = {
  length: 1.6,
  loop: true,
  lag: { head: 0.1, hat: 0.3, "arm-l": 0.14, "wing-r": 0.1, "wing-l": 0.16 },
  keys: [
    [0, { "arm-r": -38, "arm-l": -52, "wing-r": 8, "wing-l": 4, body: { y: 2 }, hat: -3 }],
    [0.8, { "arm-r": -36, "arm-l": -56, "wing-r": 0, "wing-l": -4, body: { y: -4 }, head: -1.5, hat: 3 }],
  ],
};

const COLOSSUS: Motion = {
  length: 1.6,
  loop: true,
  lag: { head: 0.12, hat: 0.12, "arm-r": 0.12, "arm-l": 0.16, "weapon-r": 0.2 },
  keys: [
    [0, { "weapon-r": -10, "arm-r": -2, "arm-l": 6, body: { y: 3, sy: 0.992 }, head: { r: 1, y: 2 } }],
    [0.8, { "weapon-r": -12, "arm-r": 1, "arm-l": 3, body: { y: -3, sy: 1.008 }, head: { r: -2, y: -2 } }],
  ],
};

const HERO: Motion = {
  length: 1.6,
  loop: true,
  lag: { head: 0.12, hat: 0.22, "arm-r": 0.1, "arm-l": 0.16, "weapon-r": 0.24 },
  keys: [
    [0, { "weapon-r": 116, "arm-r": 12, "arm-l": -10, body: { y: 3, sy: 0.988, sx: 1.008 }, head: 1.5, hat: 1.4 }],
    [0.8, { "weapon-r": 112, "arm-r": 15, "arm-l": -13, body: { y: -2, sy: 1.012 }, head: -1, hat: -1.6 }],
  ],
};

/** The two behind him stand in a haze, where nobody counts pixels. */
const DETAIL = { angel: 0.8, colossus: 0.75, hero: TITLE_FIGURES.hero.scale };

function figures(): Record<string, Made> {
  const { angel, colossus, hero } = TITLE_FIGURES;
  const haze = { look: HAZE, ink: HAZE_LINE, without: ["weapon-r"], pictures: new PartPictures(DETAIL.angel) };
  const gloom = { look: GLOOM, ink: GLOOM_LINE, pictures: new PartPictures(DETAIL.colossus) };
  const pictures = new PartPictures(DETAIL.hero);
  return {
    angel: figureSkeleton("angel", { ...haze, motions: { idle: ANGEL }, rootScale: angel.scale }),
    colossus: figureSkeleton("colossus", { ...gloom, motions: { idle: COLOSSUS }, rootScale: colossus.scale }),
    hero: figureSkeleton("hero-a", { motions: { idle: HERO }, pictures, rootScale: hero.scale }),
  };
}

const FLAME_TURN = 0.6;

/** Mankind's last fire, in the middle of the emblem. */
function flame(): Record<string, Made> {
  const frames = Array.from({ length: FLAME_FRAMES }, (_, frame) => frame);
  const keys = frames.map((frame): [number, string] => [
    (frame * FLAME_TURN) / FLAME_FRAMES,
    `resources:Loading/texture/flame_${frame}`,
  ]);
  return {
    ...Object.fromEntries(frames.map((frame) => [`flame_${frame}`, flameIn(frame)])),
    flame: clip(FLAME_TURN, true, { "": { frame: keys } }),
  };
}

function flameIn(frame: number): MadePicture {
  const view = TITLE_VIEWS.orb;
  const body = flicker(emblem.slice(-FLAME_SHAPES).join(""), frame, {
    foot: { x: 80, y: 126 },
    tall: 96,
    strength: 0.8,
  });
  return picture(view[2], view[3], inOrb(body), { view });
}

const SOFT = 0.25;

const title: Recipe = () => {
  const made: Record<string, Made> = { ...figures(), ...flame() };
  for (const [name, view] of Object.entries(TITLE_VIEWS)) {
    const [, , width, height] = view;
    // What is nothing but light gets by with few pixels.
    const scale = width >= 720 ? SOFT : 1;
    const body = BODIES[name as TitleLayer]();
    made[name] = picture(width * scale, height * scale, body, { view, alone: scale < 1 });
  }
  return made;
};

export default title;
