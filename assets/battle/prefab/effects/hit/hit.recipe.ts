/*
 * Makes the spark and its clip of 0.2 seconds: it swells to 1.15 by 0.12, then fades while still
 * turning.
 */
import { clip } from "#art/clip";
import { drawing, picture, place } from "#art/drawing";
import type { Recipe } from "#recipe";

/** The spark of every blow that wounds. */
const hit: Recipe = () => {
  // Shapes and view must come from the same drawing, or the spark is cropped or off centre.
  const spark = drawing("effects/hit");
  return {
    "texture/spark": picture(120, 120, place(spark), { view: spark.view }),
    animation: clip(0.2, false, {
      spark: {
        scale: [
          [0, 0.7, "cubicOut"],
          [0.12, 1.15],
        ],
        angle: [
          [0, 0],
          [0.2, 18],
        ],
        opacity: [
          [0, 255],
          [0.12, 255],
          [0.2, 0],
        ],
      },
    }),
  };
};

export default hit;
