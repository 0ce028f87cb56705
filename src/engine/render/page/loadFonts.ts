import { assets } from "../../assets/assets";

const FONT_FILES = [
  { path: "font/text", name: "game text", weight: "500" },
  { path: "font/text-bold", name: "game text", weight: "700" },
  { path: "font/title", name: "game title", weight: "900" },
  { path: "font/count", name: "game count", weight: "700" },
];

/** Makes the faces of the game known to the page. Texts drawn before have the device's own. */
export async function loadFonts(folder?: string): Promise<void> {
  await Promise.all(await requestFonts(folder));
}

/** The same in two steps: resolves when the faces are on their way. */
export async function requestFonts(folder = "bundles/"): Promise<Promise<void>[]> {
  const resources = await assets.loadBundle("resources");
  return FONT_FILES.map(async ({ path, name, weight }) => {
    const font = new FontFace(name, `url("${folder}${resources.fileOf(path)}")`, { weight });
    document.fonts.add(await font.load());
  });
}
