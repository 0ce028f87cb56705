import { picture } from "#art/drawing";
import { figure, rig } from "#art/figure";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

const FACE = rig("hero-a").draw.filter(([joint]) => joint === "head" || joint === "hat");

const parts: Recipe = () => ({
  /** The hero's face in front of the night, for the frame of the portrait. */
  "texture/portrait": picture(
    112,
    112,
    `<clipPath id="frame"><path d="M34,10 H78 L102,34 V78 L78,102 H34 L10,78 V34 Z"/></clipPath>
    <linearGradient id="night" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="#3C5C70"/><stop offset="1" stop-color="#17222F"/>
    </linearGradient>
    <g clip-path="url(#frame)"><path fill="url(#night)" d="M0,0 H112 V112 H0 Z"/>
    <g transform="translate(48 247) scale(.56)">${figure("hero-a", { draw: FACE })}</g></g>`,
  ),
  /** Breaks the lower edge of the portrait's frame. */
  "texture/level": picture(80, 32, `<path fill="${INK}" d="M10,0 H70 L80,10 L66,32 H14 L0,10 Z"/>`),
  /** Behind the header, solid as far up as any screen goes. */
  "texture/shade": picture(
    8,
    360,
    `<linearGradient id="shade" x1="0" y1="0" x2="0" y2="1">
      <stop offset=".58" stop-color="${INK}" stop-opacity=".96"/><stop offset="1" stop-color="${INK}" stop-opacity="0"/>
    </linearGradient><path fill="url(#shade)" d="M0,0 H8 V360 H0 Z"/>`,
  ),
  /** Bears the name of a stage reward. */
  "texture/tag": picture(40, 32, `<path fill="${INK}" opacity=".85" d="M8,0 H32 L40,8 V24 L32,32 H8 L0,24 V8 Z"/>`, {
    slices: [8, 12, 8, 12],
  }),
  /** From the preview of a reward up to its chest. */
  "texture/pointer": picture(
    44,
    26,
    `<path fill="${INK}" d="M22,0 L44,26 H0 Z"/><path fill="#64788C" d="M22,5 L39,26 H5 Z"/><path fill="#30465A" d="M22,9 L36,26 H8 Z"/>`,
  ),
  /** Below his feet. */
});

export default parts;
