/*
 * Draws the textures of the gem pages: the cavern behind the merge slots, the seal between them,
 * the plus of an empty slot and the socket of a gem.
 */
import { board } from "#art/card";
import { BLUE_CRYSTAL, cavern, cavernFloor, crystals, VIOLET_CRYSTAL } from "#art/cavern";
import { picture } from "#art/drawing";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

/**
 * Keeps the size at 104, so a larger inset gives a smaller octagon about the same centre.
 */
const octagon = (inset: number, corner: number) => board(104, 104, inset, corner);

/**
 * In the cavern the floor is drawn last and starts at 384, over the feet of the crystals at 392
 * and 396. The seal's corners lie about 140 from its centre, since 121 and 70 give a distance of
 * 139.8, so the triangle has equal sides. Its lines are stroked twice, 11 wide in ink and then 4
 * in gold, which leaves an outline of 3.5 on either side. The socket nests octagons at 0, 3, 7 and
 * 10 for outline, rim, inner line and ground.
 */
const altar: Recipe = () => ({
  /** Behind the merge slots. */
  cavern: picture(
    720,
    420,
    cavern(420, "#6A4AA8", 360, 220) +
      crystals(70, 392, 190, VIOLET_CRYSTAL) +
      crystals(140, 396, 76, BLUE_CRYSTAL) +
      crystals(654, 392, 166, BLUE_CRYSTAL) +
      crystals(586, 396, 70, VIOLET_CRYSTAL) +
      cavernFloor(384, 420),
  ),
  /** The seal whose corners are the three merge slots. */
  seal: picture(
    320,
    320,
    `<g transform="translate(160 160)" fill="none" stroke-linejoin="round">
      <circle r="146" fill="${INK}" fill-opacity=".45" stroke="${INK}" stroke-width="12"/>
      <circle r="146" stroke="#D9A441" stroke-width="5"/>
      <circle r="130" stroke="#B48CE8" stroke-opacity=".6" stroke-width="8" stroke-dasharray="3 14"/>
      <path d="M0,-140 L121,70 H-121 Z" fill="#9A5AD8" fill-opacity=".2" stroke="${INK}" stroke-width="11"/>
      <path d="M0,-140 L121,70 H-121 Z" stroke="#FFE0A0" stroke-width="4"/>
    </g>`,
  ),
  plus: picture(44, 44, `<path fill="#64788C" d="M17,2 H27 V17 H42 V27 H27 V42 H17 V27 H2 V17 H17 Z"/>`),
  /** The setting of a gem. */
  socket: picture(
    104,
    104,
    `<linearGradient id="rim" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="#A9BBCB"/><stop offset=".4" stop-color="#64788C"/><stop offset="1" stop-color="#2F3F50"/>
    </linearGradient>
    <path fill="${INK}" d="${octagon(0, 28)}"/><path fill="url(#rim)" d="${octagon(3, 28)}"/>
    <path fill="${INK}" d="${octagon(7, 28)}"/><path fill="#141E2A" d="${octagon(10, 28)}"/>
    <path fill="${INK}" d="M52,28 L76,52 L52,76 L28,52 Z"/><path fill="#213142" d="M28,52 L52,76 L76,52 L73,49 L52,70 L31,49 Z"/>`,
  ),
});

export default altar;
