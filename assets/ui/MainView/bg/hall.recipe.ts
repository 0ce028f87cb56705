import { picture, place } from "#art/drawing";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

/** Vault and stars of darkness above the arch, for screens taller than 1280. */
const VAULT = `
  <linearGradient id="vault" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="#0B0E14"/><stop offset="1" stop-color="#0D1822"/>
  </linearGradient>
  <linearGradient id="rib" gradientUnits="userSpaceOnUse" x1="0" y1="-300" x2="0" y2="-60">
    <stop offset="0" stop-color="#1B2F3C"/><stop offset="1" stop-color="#1B2F3C" stop-opacity="0"/>
  </linearGradient>
  <rect y="-400" width="720" height="402" fill="url(#vault)"/>
  <path fill="url(#rib)" d="M0,-40 Q40,-330 360,-396 Q680,-330 720,-40 H706 Q664,-318 360,-382 Q56,-318 14,-40 Z"/>
  <path fill="#1B2F3C" d="M354,68 V-384 H366 V68 L360,62 Z"/>`;

/** Darkness below the steps, on which plates and buttons stand out. */
const SHADE = `
  <linearGradient id="shade" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="${INK}" stop-opacity="0"/><stop offset=".25" stop-color="${INK}" stop-opacity=".82"/>
    <stop offset="1" stop-color="${INK}" stop-opacity=".9"/>
  </linearGradient>
  <rect y="850" width="720" height="430" fill="url(#shade)"/>`;

/** Foot of the two braziers in the hall; each bears a flame of 0.8 that stands 62 higher. */
const BRAZIERS = [146, 574];

const hall: Recipe = () => ({
  bg_zhujiemianchangjing: picture(
    720,
    1680,
    place("scenes/hall") +
      VAULT +
      SHADE +
      BRAZIERS.map((x) => place("scenes/brazier", `translate(${x - 60} ${826 - 76})`)).join(""),
    { view: [0, -400, 720, 1680], alone: true },
  ),
});

export default hall;
