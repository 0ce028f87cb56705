import { clip } from "#art/clip";
import type { Recipe } from "#recipe";

/** The emblem rushes in, settles and keeps glowing while the fight is made ready. */
const appear: Recipe = () => ({
  appear: clip(0.6, false, {
    "": {
      scale: [
        [0, 0.3, "backOut"],
        [0.35, 1.15, "sineInOut"],
        [0.6, 1.05],
      ],
      angle: [
        [0, -40, "cubicOut"],
        [0.35, 0],
      ],
      opacity: [
        [0, 0],
        [0.12, 255],
      ],
    },
  }),
});

export default appear;
