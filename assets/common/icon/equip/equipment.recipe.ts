/*
 * Draws the icons of equipment, wings and suits, 80 wide, from the shared lists of shapes and
 * tones. A look number is split into a tone and a shape, so the order of those lists decides which
 * picture a name gets.
 */
import { icon } from "#art/icon";
import type { MadePicture, Recipe } from "#recipe";
import { PALETTE_TONES, SHAPES, WING_TONES } from "./looks";

const SIZE = 80;
const RING = 4;

const equipment: Recipe = () => {
  const made: Record<string, MadePicture> = {};
  for (const [position, shapes] of Object.entries(SHAPES)) {
    const isRing = Number(position) === RING;
    // Look 1 is the first shape in plain leather. Rings have neither look 1 nor look 3 and begin
    // at 4.
    if (!isRing) made[`equip_${position}_1`] = icon(shapes[0], "leather", SIZE);
    for (let look = isRing ? 4 : 3; look <= 14; look++) {
      // Three looks in a row share a tone, and the remainder picks the shape: look 8 gives 5 / 3,
      // so tone 1 (green), and 5 % 3, so shape 2. The last look, 14, gives tone 3, the end of the
      // list.
      const tone = PALETTE_TONES[Math.floor((look - 3) / 3)];
      made[`equip_${position}_${look}`] = icon(shapes[(look - 3) % 3], tone, SIZE);
    }
  }
  WING_TONES.forEach((tone, stage) => {
    // Stages count from 0, and the fixed zero before them keeps two digits only up to stage 9.
    made[`wing-a-0${stage}`] = icon("feathered-wing", tone, SIZE);
    made[`wing-b-0${stage}`] = icon("bat-wing", tone, SIZE);
  });
  PALETTE_TONES.forEach((tone, index) => {
    made[`suit_${index + 1}`] = icon("battle-gear", tone, SIZE);
  });
  return made;
};

export default equipment;
