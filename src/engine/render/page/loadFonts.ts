import { assets } from "../../assets/assets";
import { BUNDLES_FOLDER } from "../../assets/bundleLayout";
import { locate } from "../../device/nativeShell";
import { FONT_FILES } from "../fonts";

/** Loads the game's fonts into the page. Texts drawn earlier use the system font. */
export async function loadFonts(): Promise<void> {
  await Promise.all(await requestFonts());
}

/** The same in two steps: resolves once the downloads have started. */
export async function requestFonts(): Promise<Promise<void>[]> {
  const resources = await assets.loadBundle("resources");
  return FONT_FILES.map(async ({ path, name, weight }) => {
    const font = new FontFace(name, `url("${locate(`${BUNDLES_FOLDER}/${resources.fileOf(path)}`)}")`, { weight });
    document.fonts.add(await font.load());
  });
}
