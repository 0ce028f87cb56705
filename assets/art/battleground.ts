import { readFileSync } from "node:fs";
import type { MadePicture } from "#recipe";
import { type Colours, drawing, picture, place } from "./drawing";

/** Colours of the scene's layers by map. */
export const GROUNDS = JSON.parse(readFileSync(new URL("./scenes/maps.json", import.meta.url), "utf8")) as Record<
  "ruins" | "ash" | "temple" | "abyss",
  Colours
>;

export type Ground = keyof typeof GROUNDS;

/** What stands on the horizon, its foot at y 640 and its middle at x 354. */
const LANDMARKS: Record<Ground, string> = {
  ruins: layer("far")[1],
  ash: `<path class="far" d="M214,640 L304,512 L318,470 L338,478 L356,466 L374,476 L392,468 L408,516 L500,640 Z"/>
    <path class="sky-3" opacity=".75" d="M318,470 L338,478 L356,466 L374,476 L392,468 L386,484 L374,490 L370,520 L378,552 L368,596 L362,552 L364,520 L358,492 L346,500 L342,532 L330,562 L334,526 L334,490 L322,484 Z"/>`,
  temple: `<path class="far" d="M258,640 V626 H268 V614 H278 V508 H270 V494 L354,446 L438,494 V508 H430 V614 H440 V626 H450 V640 Z"/>
    <path class="fog" opacity=".3" d="M294,520 H308 V606 H294 Z M324,520 H338 V606 H324 Z M370,520 H384 V606 H370 Z M400,520 H414 V606 H400 Z M344,474 L354,466 L364,474 L354,482 Z"/>`,
  abyss: `<path class="far" d="M268,640 L280,548 L300,500 L316,560 L318,600 L326,452 L352,360 L380,446 L384,580 L396,526 L414,478 L432,536 L440,640 Z"/>
    <path class="sky-2" opacity=".8" d="M352,360 L380,446 L384,600 L356,640 Z M300,500 L316,560 L312,640 L298,640 Z M414,478 L432,536 L440,640 L416,640 Z"/>`,
};

interface Arrangement {
  /** What holds the sky of this panel: a drawing of `scenes/`. */
  centre: "moon" | "sword" | "isle";
  /** Transforms of the landmark, the large and the small ruin, both trees and the graves. */
  landmark: string;
  ruins: [string, string];
  trees: [string, string];
  graves: string;
}

const MIRRORED = "translate(720 0) scale(-1 1)";

/** Three panels with the same hills: they join in any order, and nothing stands across an edge. */
const PANELS: Arrangement[] = [
  {
    centre: "sword",
    landmark: "translate(396 256) scale(.6)",
    ruins: ["translate(446 0)", "translate(-250 0)"],
    trees: ["translate(-110 0)", "translate(-60 56) scale(.92)"],
    graves: "translate(-150 0)",
  },
  { centre: "moon", landmark: "", ruins: ["", ""], trees: ["", ""], graves: "" },
  {
    centre: "isle",
    landmark: "translate(-68 224) scale(.65)",
    ruins: [`translate(-190 0) ${MIRRORED}`, "translate(120 0)"],
    trees: ["translate(430 126) scale(.58 .82)", `translate(-10 0) ${MIRRORED}`],
    graves: MIRRORED,
  },
];

/** The shapes of a layer of the scene, from back to front. */
export function layer(name: string): string[] {
  return drawing(`scenes/${name}`).body.match(/<path[^>]*>|<defs>[\s\S]*?<\/defs>\s*<rect[^>]*>/g)!;
}

/** One of three backdrops of a map: 400 more of sky than the scene, feet 530 above the lower edge. */
export function battleground(ground: Ground, panel: number): MadePicture {
  const colours = { ...GROUNDS[ground] };
  const { centre, landmark, ruins, trees, graves } = PANELS[panel];
  const [farHills, , farFog] = layer("far");
  const [hills, largeRuin, smallRuin, firstTree, secondTree, fog] = layer("mid");
  const [grass, stones] = layer("near");
  const put = (body: string, transform = "") =>
    place({ view: [0, 0, 720, 1280], body: painted(body) }, transform, colours);

  const body = [
    put(`<rect class="sky-0" y="-400" width="720" height="402" fill="#0B1220"/>`),
    place("scenes/sky", "", colours),
    put(stars(), "translate(0 -390)"),
    clouds(panel, colours),
    centre === "moon"
      ? place("scenes/moon", "translate(18 70)", colours)
      : backlight(colours) + place(`scenes/${centre}`, "", colours),
    put(farHills),
    put(LANDMARKS[ground], landmark),
    put(farFog),
    put(hills),
    put(firstTree, trees[0]),
    put(secondTree, trees[1]),
    put(largeRuin, ruins[0]),
    put(smallRuin, ruins[1]),
    put(fog),
    put(grass),
    put(stones, graves),
    place("scenes/ground", "", colours),
    embers(panel),
  ];
  return picture(720, 1680, body.join(""), { view: [0, -400, 720, 1680], alone: true });
}

/** Sets off what stands far away. It dies away gently before the panel's edges, which would show as a crease. */
function backlight(colours: Colours): string {
  const stops = [
    [0, 0.62],
    [0.25, 0.52],
    [0.5, 0.26],
    [0.7, 0.09],
    [0.86, 0.02],
    [1, 0],
  ].map(([offset, opacity]) => `<stop offset="${offset}" stop-color="${colours["sky-3"]}" stop-opacity="${opacity}"/>`);
  return `<radialGradient id="backlight">${stops.join("")}</radialGradient>
    <ellipse cx="360" cy="390" rx="356" ry="380" fill="url(#backlight)"/>`;
}

/** Evenly scattered numbers from 0 to 1, other ones for each panel and axis. */
const scatter = (index: number, panel: number, step: number) => ((index + 1 + panel * 17) * step) % 1;

/** Thin banks in the sky that only tall screens show whole. */
function clouds(panel: number, colours: Colours): string {
  const bank = "M0,0 C30,-20 60,-16 84,-22 C108,-44 162,-40 180,-24 C216,-32 252,-12 300,0 C210,6 90,6 0,0 Z";
  return [190, 40, -130]
    .map((y, index) => {
      const size = 1.5 - index * 0.25;
      const x = scatter(index, panel, 0.618) * (720 - 300 * size);
      const transform = `translate(${x} ${y + panel * 24}) scale(${size} ${size * 0.7})`;
      return `<path fill="${colours["sky-2"]}" opacity="${0.3 - index * 0.07}" transform="${transform}" d="${bank}"/>`;
    })
    .join("");
}

function embers(panel: number): string {
  return Array.from({ length: 16 }, (_, index) => {
    const height = scatter(index, panel, 0.5698);
    const transform = `translate(${16 + scatter(index, panel, 0.7549) * 688} ${700 - height * 330}) scale(${1.1 - height * 0.6})`;
    return `<path fill="#FFB05C" opacity="${0.8 - height * 0.4}" transform="${transform}" d="M0,-6 L4,0 L0,6 L-4,0 Z"/>`;
  }).join("");
}

function stars(): string {
  return layer("sky").find((path) => path.includes("#DCEBF0"))!;
}

/** Recolouring replaces fills, so every shape must have one. */
function painted(body: string): string {
  return body.replace(/<path class="([^"]*)"(?![^>]*fill="#)/g, '<path class="$1" fill="#000000"');
}
