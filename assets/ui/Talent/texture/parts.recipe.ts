/*
 * Draws the SVG pieces of a talent tree: branches and studs in three colourings each, and an empty
 * socket. The helpers stack the same shapes in the colours they are given, and the recipe returns
 * the pictures by name.
 */
import { picture } from "#art/drawing";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

/** From a talent, on the left, to the one before it, where it is thicker. */
const branch = (light: string, base: string) =>
  picture(
    200,
    28,
    `<path fill="${INK}" d="M0,7 L70,4 L120,5 L200,0 V28 L135,24 L85,25 L0,21 Z"/>
    <path fill="${base}" d="M0,10 L70,7 L120,8 L200,3 V25 L135,21 L85,22 L0,18 Z"/>
    <path fill="${light}" d="M0,10 L70,7 L120,8 L200,3 V14 L128,15 L78,13 L0,14 Z"/>`,
  );

/**
 * Painted from the back: ink, base inset by 3.5 units, then light from 4.5 down to 24, half of the
 * height. The sign comes last, or the light would cover it.
 */
const stud = (light: string, base: string, sign: string) =>
  picture(
    48,
    48,
    `<path fill="${INK}" d="M13,1 H35 L47,13 V35 L35,47 H13 L1,35 V13 Z"/>
    <path fill="${base}" d="M14.5,4.5 H33.5 L43.5,14.5 V33.5 L33.5,43.5 H14.5 L4.5,33.5 V14.5 Z"/>
    <path fill="${light}" d="M14.5,4.5 H33.5 L43.5,14.5 V24 H4.5 V14.5 Z"/>${sign}`,
  );

/**
 * The arms run from 11 to 37 both ways, which centres the sign on 24,24 of a stud.
 */
const plus = (fill: string) =>
  `<path fill="${fill}" d="M20.5,11 H27.5 V20.5 H37 V27.5 H27.5 V37 H20.5 V27.5 H11 V20.5 H20.5 Z"/>`;

const parts: Recipe = () => ({
  branchClosed: branch("#33485A", "#243544"),
  branchOpen: branch("#C9D6E2", "#7E93A6"),
  branchLit: branch("#FFC878", "#E8642A"),
  addOpen: stud("#F58A3E", "#D4521F", plus("#FFF6E0")),
  addClosed: stud("#2F4558", "#213142", plus("#64788C")),
  addDone: stud("#2F4558", "#213142", `<path fill="none" stroke="#7BD65A" stroke-width="6" d="M13,24 L21,32 L35,16"/>`),
  /** Fills a skill's ring that holds no icon. */
  socket: picture(
    128,
    128,
    `<path fill="#0F1721" d="M64,6 L91.5,17 L111,36.5 L122,64 L111,91.5 L91.5,111 L64,122 L36.5,111 L17,91.5 L6,64 L17,36.5 L36.5,17 Z"/>`,
  ),
});

export default parts;
