import { GROUNDS, layer } from "#art/battleground";
import { picture, place } from "#art/drawing";
import { textPath, textWidth } from "#art/lettering";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

const colours = GROUNDS.temple;

/** Where the floor begins, from the upper edge of the screen. The picture starts 400 above that edge, for notches. */
const FLOOR = 572;
const END = 760;

/** A pillar with its shaft in three flat tones. */
function pillar(x: number): string {
  const box = (fill: string, left: number, right: number, top: number, bottom: number) =>
    `<path fill="${fill}" d="M${x + left},${top} H${x + right} V${bottom} H${x + left} Z"/>`;
  const shaft = (fill: string, left: number, right: number) => box(fill, left, right, -400, FLOOR);
  return `${shaft("#1C2A36", -8, 84)}${shaft("#3A4E5C", 0, 76)}${shaft("#566C78", 0, 22)}${shaft("#2A3C48", 52, 76)}
    ${box("#6E8690", -16, 92, FLOOR - 34, FLOOR - 18)}${box("#4A606C", -16, 92, FLOOR - 18, FLOOR + 6)}`;
}

/** The hall of the best: pillars against the pale sky, the moon behind the first place, and a floor that ends in the dark. */
const hall = `
  ${place("scenes/sky", "scale(1 .72)", colours)}${place("scenes/moon", "translate(0 -46)", colours)}
  ${place({ view: [0, 0, 720, 1280], body: layer("far").join("") }, "translate(0 -190)", colours)}
  <path fill="#141E28" d="M0,-400 H720 V220 Q360,60 0,220 Z"/><path fill="#3A4E5C" d="M0,220 Q360,60 720,220 V232 Q360,72 0,232 Z"/>
  ${pillar(-40)}${pillar(684)}
  <linearGradient id="floor" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="#4A5E68"/><stop offset=".35" stop-color="#22303A"/><stop offset="1" stop-color="${INK}"/>
  </linearGradient>
  <path fill="url(#floor)" d="M0,${FLOOR} H720 V${END} H0 Z"/><path fill="#9CB0B4" d="M0,${FLOOR - 2} H720 v4 H0 Z"/>`;

const ROMAN = ["II", "I", "III"];
const METALS = [
  ["#DCE6EE", "#8FA1B1", "#56687A"],
  ["#FFE9B0", "#D9A441", "#8C5A22"],
  ["#F0B48A", "#B06A3C", "#6E3E22"],
];

/** One step of the podium, its upper edge a light top. */
function step(place: number, top: number): string {
  const x = place * 220;
  const [light, base, dark] = METALS[place];
  const text = ROMAN[place];
  const path = textPath("title", text, x + 110 - textWidth("title", text, 52) / 2, top + 84, 52);
  return `<path fill="${INK}" d="M${x + 4},${top + 16} L${x + 22},${top} H${x + 198} L${x + 216},${top + 16} V200 H${x + 4} Z"/>
    <path fill="#5E7C86" d="M${x + 8},${top + 17} L${x + 24},${top + 4} H${x + 196} L${x + 212},${top + 17} Z"/>
    <path fill="#2F4452" d="M${x + 8},${top + 20} H${x + 212} V200 H${x + 8} Z"/><path fill="#3E5866" d="M${x + 8},${top + 20} H${x + 212} V${top + 40} H${x + 8} Z"/>
    <path fill="${base}" d="M${x + 8},${top + 17} H${x + 212} V${top + 24} H${x + 8} Z"/><path fill="${light}" d="M${x + 8},${top + 17} H${x + 212} V${top + 20} H${x + 8} Z"/>
    <path fill="#22323E" d="M${x + 8},182 H${x + 212} V196 H${x + 8} Z"/><path fill="${INK}" d="M${x + 4},196 H${x + 216} V200 H${x + 4} Z"/>
    <path fill="${INK}" stroke="${INK}" stroke-width="8" stroke-linejoin="round" d="${path}"/><path fill="${dark}" transform="translate(0 3)" d="${path}"/>
    <path fill="${base}" d="${path}"/>`;
}

const arena: Recipe = () => ({
  hall: picture(720, 400 + END, hall, { view: [0, -400, 720, 400 + END], alone: true }),
  /** Behind a name and its power, which would be lost against the moon. */
  nameTag: picture(
    212,
    68,
    `<path fill="${INK}" fill-opacity=".72" d="M12,0 H200 L212,12 V56 L200,68 H12 L0,56 V12 Z"/>`,
  ),
  /** Second, first and third place; feet stand 10 below the upper edges: 150, 190 and 130 above the foot. */
  podium: picture(660, 200, step(0, 40) + step(2, 60) + step(1, 0)),
});

export default arena;
