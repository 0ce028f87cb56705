/*
 * Draws the pictures of the roulette as SVG text and assembles its flame clip. All wheel geometry
 * goes through one helper that turns an angle and a radius into a coordinate, so rim, fields,
 * spokes, studs and the light share the same centre and the same division into fields. The recipe
 * at the end collects the pictures under the names by which the clip and the popup refer to them.
 */
import { clip } from "#art/clip";
import { picture } from "#art/drawing";
import { FLAME_FRAMES, flameFrame } from "#art/flame";
import { INK } from "#art/palette";
import type { MadePicture, Recipe } from "#recipe";

/**
 * The outermost ring has a radius of 279, just inside the half size of 280; a larger ring would be
 * cut off.
 */
const SIZE = 560;
const MIDDLE = SIZE / 2;
const FIELDS = 8;

/**
 * Angles are in radians, clockwise from straight up. The cosine is subtracted because y grows
 * downwards in SVG: angle 0 with radius 246 gives "280.0,34.0".
 */
const point = (angle: number, radius: number) =>
  `${(MIDDLE + Math.sin(angle) * radius).toFixed(1)},${(MIDDLE - Math.cos(angle) * radius).toFixed(1)}`;

/** A ring with as many corners as the rim has studs. */
function polygon(radius: number, corners = FIELDS * 2): string {
  const step = (Math.PI * 2) / corners;
  // The half step turns the corners to 11.25, 33.75 degrees and so on, so each stud, at a multiple
  // of 22.5, sits on the middle of a flat side.
  return `M${Array.from({ length: corners }, (_, at) => point((at + 0.5) * step, radius)).join(" L")} Z`;
}

/** Eight fields in turn of ember and night. The first one points up, its reward stands 200 from the middle. */
function wheel(): MadePicture {
  const step = (Math.PI * 2) / FIELDS;
  const fields = Array.from({ length: FIELDS }, (_, at) => {
    // Centring each field on its own multiple of 45 degrees makes the first run from -22.5 to
    // 22.5, hence upwards.
    const [from, to] = [(at - 0.5) * step, (at + 0.5) * step];
    // The colours alternate cleanly round the circle only while the number of fields is even.
    const [face, edge] = at % 2 === 0 ? ["#9C3A1C", "#C4541E"] : ["#1E3042", "#2F4558"];
    // The extra point halfway gives the field two straight outer edges that follow the 16-sided
    // rim. The rim's inner sides lie about 246.2 from the centre, so 246 just fits.
    const outer = [from, from + step / 2, to].map((angle) => point(angle, 246));
    // Listed backwards, so that outer and inner points join into one closed band 20 wide; in the
    // same order the outline would cross itself.
    const inner = [to, from + step / 2, from].map((angle) => point(angle, 226));
    return `<path fill="${face}" d="M${MIDDLE},${MIDDLE} L${outer.join(" L")} Z"/><path fill="${edge}" d="M${[...outer, ...inner].join(" L")} Z"/>`;
  });
  // The spokes run along the borders between fields and are painted after them to cover the seams.
  const spokes = Array.from({ length: FIELDS }, (_, at) => `M${MIDDLE},${MIDDLE} L${point((at + 0.5) * step, 246)}`);
  const studs = Array.from({ length: FIELDS * 2 }, (_, at) => {
    // The helper returns text, and the offsets below need numbers.
    const [x, y] = point((at * step) / 2, 262)
      .split(",")
      .map(Number);
    return `<path fill="${INK}" d="M${x},${y - 11} l11,11 -11,11 -11,-11 Z"/><path fill="#FFFBEA" d="M${x},${y - 7} l7,7 h-14 Z"/>
      <path fill="#FFB05C" d="M${x - 7},${y} h14 l-7,7 Z"/>`;
  });
  // Order matters: each smaller polygon covers the middle of the one before, leaving a dark edge 4
  // wide and a gold ring 24 wide, and the fields then fill the last one.
  return picture(
    SIZE,
    SIZE,
    `<linearGradient id="rim" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="#FFE0A0"/><stop offset=".4" stop-color="#D9A441"/><stop offset="1" stop-color="#8C5A22"/>
    </linearGradient>
    <path fill="${INK}" d="${polygon(279)}"/><path fill="url(#rim)" d="${polygon(275)}"/><path fill="${INK}" d="${polygon(251)}"/>
    ${fields.join("")}<path fill="none" stroke="${INK}" stroke-width="5" d="${spokes.join(" ")}"/>${studs.join("")}`,
  );
}

/** The hand in the middle. It turns about its own middle and points up. */
function pointer(): MadePicture {
  // The hub spans y 62 to 178 and is centred on 120, the middle of the picture, so the tip at 8
  // reaches 112 from the turning point.
  return picture(
    140,
    240,
    `<path fill="${INK}" stroke="${INK}" stroke-width="10" stroke-linejoin="round" d="M70,8 L96,76 H44 Z"/>
    <path fill="#E8642A" d="M70,12 L94,76 H46 Z"/><path fill="#FFB05C" d="M70,12 L70,76 H46 Z"/>
    <path fill="${INK}" d="M70,62 L112,78 L128,120 L112,162 L70,178 L28,162 L12,120 L28,78 Z"/>
    <path fill="#8C5A22" d="M70,68 L108,82 L122,120 L108,158 L70,172 L32,158 L18,120 L32,82 Z"/>
    <path fill="#D9A441" d="M70,68 L108,82 L122,120 L70,134 L18,120 L32,82 Z"/><path fill="#FFE0A0" d="M70,68 L108,82 L70,94 L32,82 Z"/>
    <path fill="${INK}" d="M70,88 L102,120 L70,152 L38,120 Z"/><path fill="#A9331A" d="M70,94 L96,120 L70,146 L44,120 Z"/>
    <path fill="#FF9A4A" d="M70,94 L96,120 H44 Z"/>`,
  );
}

/** The light on the field that was drawn. Its tip lies on the wheel's centre, in the middle of its lower edge. */
function litField(): MadePicture {
  const half = Math.PI / FIELDS;
  const outline = `M${MIDDLE},${MIDDLE} L${[-half, 0, half].map((angle) => point(angle, 246)).join(" L")} Z`;
  // The view is cut from the wheel's own coordinates, y 28 to 280, so the centre falls on the
  // lower edge. The field is about 188 across at its widest and fits the 200; fewer fields would
  // need a wider cut.
  return picture(
    200,
    252,
    `<path fill="#FFE0A0" fill-opacity=".62" stroke="#FFFBEA" stroke-width="5" stroke-linejoin="round" d="${outline}"/>`,
    { view: [MIDDLE - 100, MIDDLE - 252, 200, 252] },
  );
}

const roulette: Recipe = () => {
  const made: Record<string, MadePicture> = {};
  for (let frame = 0; frame < FLAME_FRAMES; frame++) {
    // Width and height come after the spread so that they replace whatever size the frame brings.
    made[`texture/flame_${frame}`] = { ...flameFrame(frame), width: 100, height: 128 };
  }
  // The keys divide 0.5 evenly among the frames. Their values must match the picture names made
  // above, with "ui:LuckyRoulette/" in front.
  return {
    ...made,
    "texture/wheel": wheel(),
    "texture/litField": litField(),
    "texture/pointer": pointer(),
    flame: clip(0.5, true, {
      "": {
        frame: Array.from({ length: FLAME_FRAMES }, (_, frame) => [
          (frame * 0.5) / FLAME_FRAMES,
          `ui:LuckyRoulette/texture/flame_${frame}`,
        ]),
      },
    }),
  };
};

export default roulette;
