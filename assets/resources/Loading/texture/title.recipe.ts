import type { MadePicture, Recipe } from "../../../../tools/assets/recipe";
import { drawing, picture, place } from "../../../art/drawing";
import { figure, type Look } from "../../../art/figure";
import { textPath } from "../../../art/lettering";
import { INK } from "../../../art/palette";
import { TITLE_VIEWS, type TitleLayer } from "../../../art/titleScene";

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
  <rect y="-200" width="720" height="1680" fill="url(#night)"/>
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

const BODIES: Record<TitleLayer, () => string> = {
  sky: () => SKY + place({ view: drawing("scenes/sky").view, body: stars() }),
  moon: () => place("scenes/moon", "translate(360 470) scale(.94) translate(-360 -360)"),
  angel: () => {
    const pose = { "arm-r": -38, "arm-l": -52, "wing-r": 8, "wing-l": 4 };
    const body = figure("angel", { pose, look: HAZE, ink: HAZE_LINE, without: ["weapon-r"] });
    return sinking(`<g transform="translate(150 906) scale(1.14)">${body}</g>`, 620, 812);
  },
  colossus: () => {
    const body = figure("colossus", { look: GLOOM, ink: GLOOM_LINE });
    return sinking(`<g transform="translate(626 914) scale(-.97 .97)">${body}</g>`, 640, 826);
  },
  rock: () => sinking(ROCK, 776, 842),
  hero: () => `<g transform="translate(358 764) scale(.56)">${figure("hero-a")}</g>`,
  title: lettering,
  rule: () => `<path fill="${INK}" d="M96,266 L330,258 H390 L624,266 L390,274 H330 Z"/>
    <path fill="#D9A441" d="M110,266 L330,261 H390 L610,266 L390,271 H330 Z"/>
    <path fill="#FFE0A0" d="M110,266 L330,261 H390 L610,266 Z"/>`,
  flake: () => diamond("#F2FFFF", "#B4DEE0"),
  ember: () => diamond("#FFD08A", "#F0942E"),
};

/** Lets a drawing dissolve downwards into the night. */
function sinking(body: string, from: number, to: number): string {
  return `<linearGradient id="sink" gradientUnits="userSpaceOnUse" x1="0" y1="${from}" x2="0" y2="${to}">
      <stop offset="0" stop-color="#FFFFFF"/><stop offset="1" stop-color="#000000"/>
    </linearGradient>
    <mask id="sinking" maskUnits="userSpaceOnUse" x="-400" y="0" width="1600" height="1280">
      <rect x="-400" width="1600" height="1280" fill="url(#sink)"/>
    </mask>
    <g mask="url(#sinking)">${body}</g>`;
}

/** The stars of the battle sky, without its gradient. */
function stars(): string {
  return /<path fill="#DCEBF0"[^>]*>/.exec(drawing("scenes/sky").body)![0];
}

const title: Recipe = () => {
  const made: Record<string, MadePicture> = {};
  for (const [name, view] of Object.entries(TITLE_VIEWS)) {
    const [, , width, height] = view;
    made[name] = picture(width, height, BODIES[name as TitleLayer](), { view, alone: width >= 720 });
  }
  return made;
};

export default title;
