import { clip } from "#art/clip";
import { picture } from "#art/drawing";
import { iconBody } from "#art/icon";
import { TONES } from "#art/palette";
import type { Recipe } from "#recipe";

const [light, base] = TONES.bone;

const guide: Recipe = () => ({
  /** It comes from below; the tip of the finger is 0.08 from the left and 0.76 up. */
  "texture/finger": picture(
    96,
    96,
    // Turned half round, so the tones change places to keep the light above.
    `<g transform="rotate(180 256 256)">${iconBody("pointing", [base, light])}</g>`,
    { view: [-26, -26, 564, 564] },
  ),
  "texture/marker": picture(
    120,
    120,
    `<g fill="none" stroke-linejoin="miter"><path stroke="#FFB05C" stroke-width="7" opacity=".5" d="M60,8 L112,60 L60,112 L8,60 Z"/>
    <path stroke="#FFE0A0" stroke-width="3" d="M60,8 L112,60 L60,112 L8,60 Z"/></g>`,
  ),
  marker: clip(0.9, true, {
    "": {
      scale: [
        [0, 0.5, "cubicOut"],
        [0.7, 1.25],
        [0.9, 1.25],
      ],
      opacity: [
        [0, 255],
        [0.3, 255],
        [0.7, 0],
        [0.9, 0],
      ],
    },
  }),
});

export default guide;
