import { assets } from "../../assets/assets";
import { BUNDLES_FOLDER } from "../../assets/bundleLayout";
import { locate } from "../../device/nativeShell";
import { FONT_FILES } from "../fonts";

/** Makes the fonts of the game known to the page. Texts drawn before have the device's own. */
export async function loadFonts(): Promise<void> {
  await Promise.all(await requestFonts());
}

/** The same in two steps: resolves when the fonts are on their way. */
export async function requestFonts(): Promise<Promise<void>[]> {
  const resources = await assets.loadBundle("resources");
  return FONT_FILES.map(async ({ path, name, weight }) => {
    const font = new FontFace(name, `url("${locate(`${BUNDLES_FOLDER}/${resources.fileOf(path)}`)}")`, { weight });
    document.fonts.add(await font.load());
  });
}
