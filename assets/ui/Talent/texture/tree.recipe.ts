/*
 * Paints a tall night scene from back to front: sky, halo, one enlarged tree, then the ground.
 */
import { GROUNDS, layer } from "#art/battleground";
import { type Colours, picture, place } from "#art/drawing";
import type { Recipe } from "#recipe";

/** One great bare tree in the night: talents grow before it. */
const tree: Recipe = () => {
  // The keys after the spread replace those of the ruins; "sky-0" keeps its colour and also fills
  // the backdrop.
  const colours: Colours = { ...GROUNDS.ruins, mid: "#14222E", far: "#1A2C3A", "sky-2": "#1E3442", "sky-3": "#2C4A56" };
  const crown = layer("mid")[3];
  const put = (transform: string, colour: string) =>
    place({ view: [0, 0, 720, 1280], body: crown }, transform, { mid: colour });
  // The transform reads from the right: point 292,700 of the crown's drawing lands on 360,1040.
  // The ground's edge is at 1000 there, so the ground must be painted after the tree.
  return {
    tree: picture(
      720,
      1680,
      `<rect y="-400" width="720" height="1680" fill="${colours["sky-0"]}"/>${place("scenes/sky", "scale(1 1.4)", colours)}
      <radialGradient id="halo" gradientUnits="userSpaceOnUse" cx="360" cy="440" r="460">
        <stop offset="0" stop-color="#4A7C88" stop-opacity=".5"/><stop offset="1" stop-color="#2F5364" stop-opacity="0"/>
      </radialGradient>
      <rect y="-400" width="720" height="1680" fill="url(#halo)"/>
      ${put("translate(360 1040) scale(3.3 4.4) translate(-292 -700)", "#162734")}
      <path fill="#0D1822" d="M0,1020 Q180,960 360,1000 T720,1010 V1280 H0 Z"/>`,
      { view: [0, -400, 720, 1680], alone: true },
    ),
  };
};

export default tree;
