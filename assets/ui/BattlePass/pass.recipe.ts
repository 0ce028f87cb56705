/*
 * Draws the textures of the battle pass: a sliced plate in brass and wine, and three diamond
 * badges for levels ahead, current and passed. The badges come from one function and differ just
 * in size and tones.
 */
import { BRASS_RIM, board, STEEL_RIM } from "#art/card";
import { picture } from "#art/drawing";
import { INK } from "#art/palette";
import type { MadePicture, Recipe } from "#recipe";

type Tones = readonly [light: string, base: string, dark: string];

/** The diamond on the rail that bears a level's number. */
function levelBadge(size: number, [rimLight, , rimDark]: Tones, [light, base]: readonly [string, string]): MadePicture {
  // With size 84 the middle is 42, so an inset of 4 gives the upper edge M4,42 L42,4 L80,42.
  const middle = size / 2;
  const upper = (inset: number) => `M${inset},${middle} L${middle},${inset} L${size - inset},${middle}`;
  // Continues the open upper edge to the bottom corner and closes it; used alone with a Z, the
  // upper edge closes straight across the middle and gives the top half.
  const whole = (inset: number) => `${upper(inset)} L${middle},${size - inset} Z`;
  // Painted from the outside in: each later shape covers the middle of the earlier ones, which
  // leaves a dark outline, a rim from 4 to 9, a dark line and the face from 12.
  return picture(
    size,
    size,
    `<path fill="${INK}" d="${whole(0)}"/><path fill="${rimDark}" d="${whole(4)}"/><path fill="${rimLight}" d="${upper(4)} Z"/>
    <path fill="${INK}" d="${whole(9)}"/><path fill="${base}" d="${whole(12)}"/><path fill="${light}" d="${upper(12)} Z"/>`,
  );
}

/** The plate of the kit in brass and wine. */
const luxuryPlate = (): MadePicture =>
  picture(
    96,
    96,
    `<linearGradient id="face" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#55332C"/><stop offset="1" stop-color="#2E1C22"/></linearGradient>
    <path fill="${INK}" d="${board(96, 96, 2, 15)}"/><path fill="${BRASS_RIM[2]}" d="${board(96, 96, 5, 15)}"/>
    <path fill="url(#face)" d="${board(96, 96, 7, 15)}"/>`,
    { slices: [28, 28, 28, 28] },
  );

const pass: Recipe = () => ({
  "texture/luxury": luxuryPlate(),
  "texture/levelAhead": levelBadge(84, STEEL_RIM, ["#213142", "#17222F"]),
  "texture/levelCurrent": levelBadge(98, BRASS_RIM, ["#F4853A", "#C4471E"]),
  "texture/levelPassed": levelBadge(84, BRASS_RIM, ["#8C5A22", "#6A4218"]),
});

export default pass;
