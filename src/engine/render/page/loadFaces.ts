import { assets } from "../../assets/assets";

const FACES = [
  { path: "font/text", name: "game text", weight: "500" },
  { path: "font/text-bold", name: "game text", weight: "700" },
  { path: "font/title", name: "game title", weight: "900" },
  { path: "font/count", name: "game count", weight: "700" },
];

/** Makes the faces of the game known to the page. Texts drawn before have the device's own. */
export async function loadFaces(folder?: string): Promise<void> {
  await Promise.all(await requestFaces(folder));
}

/** The same in two steps: resolves when the faces are on their way. */
export async function requestFaces(folder = "bundles/"): Promise<Promise<void>[]> {
  const resources = await assets.loadBundle("resources");
  return FACES.map(async ({ path, name, weight }) => {
    const face = new FontFace(name, `url("${folder}${resources.fileOf(path)}")`, { weight });
    document.fonts.add(await face.load());
  });
}
