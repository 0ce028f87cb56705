/*
 * Draws three wave markers, 88 wide, each a toned shape over the same medal from the kit. The
 * medal is placed first, as the later part covers the earlier.
 */
import { picture, place } from "#art/drawing";
import { placedIcon } from "#art/icon";
import type { Tone } from "#art/palette";
import type { MadePicture, Recipe } from "#recipe";

function wave(shape: string, tone: Tone): MadePicture {
  return picture(88, 88, place("../resources/kit/medal") + placedIcon(shape, tone, 44, 44, 58));
}

const waves: Recipe = () => ({
  minion: wave("imp-laugh", "metal"),
  elite: wave("horned-skull", "gold"),
  boss: wave("crowned-skull", "ember"),
});

export default waves;
