/*
 * Draws the closed and the open chest at the same size, 240, and makes the clip that lets the
 * closed one hop.
 */
import { closedChest, openChest } from "#art/chest";
import { clip } from "#art/clip";
import type { Recipe } from "#recipe";

/**
 * The scales hold still until 0.9, then squash and stretch against each other: at 1 the height is
 * 0.9 and the width 1.06. Each track ends on its starting value, so a repeat begins without a
 * jump.
 */
const chest: Recipe = () => ({
  "texture/chest": closedChest(240),
  "texture/chestOpen": openChest(240),
  /** A hop from time to time. */
  chest: clip(1.6, true, {
    "": {
      scaleY: [
        [0, 1],
        [0.9, 1, "sineInOut"],
        [1, 0.9, "cubicOut"],
        [1.16, 1.05, "sineInOut"],
        [1.3, 0.95, "sineInOut"],
        [1.42, 1],
      ],
      scaleX: [
        [0, 1],
        [0.9, 1, "sineInOut"],
        [1, 1.06, "cubicOut"],
        [1.16, 0.98, "sineInOut"],
        [1.3, 1.03, "sineInOut"],
        [1.42, 1],
      ],
      angle: [
        [0, 0],
        [1, 0],
        [1.08, -4],
        [1.18, 4],
        [1.28, 0],
      ],
    },
  }),
});

export default chest;
