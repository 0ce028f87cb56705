import { GROUNDS, layer } from "#art/battleground";
import { picture, place } from "#art/drawing";
import { textPath, textWidth } from "#art/lettering";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

const colours = GROUNDS.temple;

/** A pillar with its shaft in three flat tones. */
const pillar = (x: number) => `
  <path fill="#1C2A36" d="M${x - 8},-400 H${x + 84} V830 H${x - 8} Z"/><path fill="#3A4E5C" d="M${x},-400 H${x + 76} V820 H${x} Z"/>
  <path fill="#566C78" d="M${x},-400 H${x + 22} V820 H${x} Z"/><path fill="#2A3C48" d="M${x + 52},-400 H${x + 76} V820 H${x + 52} Z"/>
  <path fill="#6E8690" d="M${x - 16},796 H${x + 92} V812 H${x - 16} Z"/><path fill="#4A606C" d="M${x - 16},812 H${x + 92} V836 H${x - 16} Z"/>`;

/** The hall of the best: pillars against the pale sky, and a floor that leads into the dark. */
const hall = `
  ${place("scenes/sky", "", colours)}${place("scenes/moon", "translate(0 -60) scale(1)", colours)}
  ${place({ view: [0, 0, 720, 1280], body: layer("far").join("") }, "translate(0 120)", colours)}
  <rect y="-400" width="720" height="402" fill="${colours["sky-0"]}"/>
  <path fill="#141E28" d="M0,-400 H720 V120 Q360,-20 0,120 Z"/><path fill="#3A4E5C" d="M0,120 Q360,-20 720,120 V132 Q360,-8 0,132 Z"/>
  ${pillar(-6)}${pillar(650)}
  <linearGradient id="floor" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="#4A5E68"/><stop offset=".16" stop-color="#22303A"/><stop offset="1" stop-color="${INK}"/>
  </linearGradient>
  <path fill="url(#floor)" d="M0,830 H720 V1280 H0 Z"/><path fill="#9CB0B4" d="M0,828 H720 V832 H0 Z"/>`;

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
    <path fill="${INK}" stroke="${INK}" stroke-width="8" stroke-linejoin="round" d="${path}"/><path fill="${dark}" transform="translate(0 3)" d="${path}"/>
    <path fill="${base}" d="${path}"/>`;
}

const arena: Recipe = () => ({
  hall: picture(720, 1680, hall, { view: [0, -400, 720, 1680], alone: true }),
  /** Second, first and third place; feet stand 10 below the upper edges: 150, 190 and 130 above the foot. */
  podium: picture(660, 200, step(0, 40) + step(2, 60) + step(1, 0)),
});

export default arena;
