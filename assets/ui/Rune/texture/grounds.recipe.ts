/*
 * Draws the five sunken grounds for runes, one for each colour set. Every ground is a pile of ever
 * smaller octagons from `at`, painted from the outside in, and the recipe names the results.
 */
import { picture } from "#art/drawing";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

/**
 * A larger inset moves the outer edges inwards but keeps the flat sides 46 long, from 33 to 79, so
 * the slanted corners shrink instead.
 */
const at = (inset: number) => {
  // For an inset of 13 this gives 13 and 99, the same bounds that the upper facet in `ground` has
  // written into its path.
  const [near, far, low, high] = [inset, 112 - inset, 33, 79];
  return `M${low},${near} H${high} L${far},${low} V${high} L${high},${far} H${low} L${near},${high} V${low} Z`;
};

/** An eight-sided place in the board, sunk, with a rim in the colour of the rune that lies in it. */
function ground([light, base, dark]: [string, string, string], [upper, lower]: [string, string]) {
  // The insets 1, 4, 10 and 13 leave bands of 3 ink, 6 rim and 3 ink before the floor of the
  // ground.
  return picture(
    112,
    112,
    `<linearGradient id="rim" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="${light}"/><stop offset=".4" stop-color="${base}"/><stop offset="1" stop-color="${dark}"/>
    </linearGradient>
    <path fill="${INK}" d="${at(1)}"/><path fill="url(#rim)" d="${at(4)}"/><path fill="${INK}" d="${at(10)}"/>
    <path fill="${lower}" d="${at(13)}"/><path fill="${upper}" d="M33,13 H79 L99,33 V50 L56,62 L13,50 V33 Z"/>
    <path fill="${base}" d="M56,0 L62,7 L56,14 L50,7 Z M56,98 L62,105 L56,112 L50,105 Z"/>
    <path fill="${light}" d="M56,0 L62,7 H50 Z M56,98 L62,105 H50 Z"/>`,
  );
}

const grounds: Recipe = () => ({
  img_fuwendi1: ground(["#FF9A7A", "#D0402E", "#6E1A16"], ["#5A1C1C", "#38121A"]),
  img_fuwendi2: ground(["#C6F29A", "#5DB848", "#2A6628"], ["#1E4A28", "#12301E"]),
  img_fuwendi3: ground(["#B4ECFF", "#3FA4DC", "#1E5480"], ["#16446A", "#0E2A44"]),
  img_fuwendi4: ground(["#A9BBCB", "#64788C", "#2F3F50"], ["#1C2A38", "#141E29"]),
  img_fuwendi5: ground(["#56616C", "#3A434D", "#20272F"], ["#11161D", "#0D1117"]),
});

export default grounds;
