import { Picture } from "./Picture";
import { colors } from "./palette";

const OVERHANG = 400;

/** Behind a page of the main screen. It reaches behind the header and the tab bar, wherever a notch has pushed them. */
export const PageBackdrop = () => (
  <Picture name="bg" of="resources:kit/plain" color={colors.night9} fill top={-OVERHANG} bottom={-OVERHANG} />
);
