/*
 * Draws the four plates behind the rank numbers from one shield shape, varying three colors and
 * the crown. The keys of the recipe are the file names under which rankItem asks for them.
 */
import { picture } from "#art/drawing";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

/** A small shield that bears the number of a rank; the first three wear a crown. */
function plate([light, base, dark]: [string, string, string], crowned: boolean) {
  // The ink copy has a stroke of 4, so 2 units show around the colored crown painted over it as an
  // outline.
  const crown = `<path fill="${INK}" stroke="${INK}" stroke-width="4" stroke-linejoin="round" d="M18,14 L15,3 L25,8 L32,0 L39,8 L49,3 L46,14 Z"/>
    <path fill="${base}" d="M18,14 L15,3 L25,8 L32,0 L39,8 L49,3 L46,14 Z"/><path fill="${light}" d="M15,3 L25,8 L32,0 L39,8 L49,3 L48,7 L39,12 L32,6 L25,12 L16,7 Z"/>`;
  // Later paths cover earlier ones: ink outline, dark body, base face, light upper rim. The crown
  // comes last because its foot at y 14 overlaps the shield's top edge at y 9.
  return picture(
    64,
    64,
    `<path fill="${INK}" d="M14,9 H50 L60,19 V46 L32,64 L4,46 V19 Z"/><path fill="${dark}" d="M15,12 H49 L57,20 V44 L32,60 L7,44 V20 Z"/>
    <path fill="${base}" d="M15,12 H49 L57,20 V40 L7,46 V20 Z"/><path fill="${light}" d="M15,12 H49 L57,20 V23 L48,15 H16 L7,23 V20 Z"/>
    ${crowned ? crown : ""}`,
  );
}

const plates: Recipe = () => ({
  img_phb_paimin_di01: plate(["#FFF0A8", "#E0A030", "#9C6A12"], true),
  img_phb_paimin_di02: plate(["#F4F8FB", "#9DB0C0", "#5E7284"], true),
  img_phb_paimin_di03: plate(["#FFC89A", "#C07844", "#7A4424"], true),
  img_phb_paimin_di04: plate(["#64788C", "#2F4558", "#1C2A38"], false),
});

export default plates;
