/*
 * Loads JSON, pictures and sounds through the runtime's callback interfaces and gives them as
 * promises. Each request first goes through `pathOf`, which waits for the sub-package of the
 * file's bundle where one is needed. A failed sub-package, read or decoding rejects the request.
 */
import type { AssetHost } from "../assets/AssetHost";
import { BUNDLES_FOLDER, FIRST_BUNDLES } from "../assets/bundleLayout";
import { LoadCache } from "../assets/LoadCache";
import { pictures, Texture } from "../assets/pictures";
import { answerOf, type Runtime } from "./Runtime";

/** Reads the bundles of a mini-game. Each but the first ones is a sub-package, which is fetched at its first use. */
export function runtimeAssets(runtime: Runtime, audio: AudioContext | null): AssetHost {
  const subpackages = new LoadCache();
  const fileSystem = runtime.getFileSystemManager();

  async function pathOf(file: string): Promise<string> {
    // The bundle is the first folder: "map/tiles/a.png" belongs to "map".
    const name = file.slice(0, file.indexOf("/"));
    if (!FIRST_BUNDLES.includes(name)) {
      await subpackages.get(name, () => answerOf((callbacks) => runtime.loadSubpackage({ name, ...callbacks })));
    }
    return `${BUNDLES_FOLDER}/${file}`;
  }

  async function read(file: string, options: { encoding?: "utf8" } = {}): Promise<string | ArrayBuffer> {
    const filePath = await pathOf(file);
    const { data } = await answerOf<{ data: string | ArrayBuffer }>((callbacks) =>
      fileSystem.readFile({ filePath, ...options, ...callbacks }),
    );
    return data;
  }

  return {
    json: async (file) => JSON.parse((await read(file, { encoding: "utf8" })) as string),

    async picture(file) {
      const path = await pathOf(file);
      const image = runtime.createImage();
      await new Promise<void>((done, fail) => {
        // Both handlers are in place before `src` starts the loading, so neither outcome can be
        // missed.
        image.onload = done;
        image.onerror = () => fail(new Error(`${file} could not be decoded`));
        image.src = path;
      });
      const texture = new Texture(image.width, image.height, image);
      // With a renderer running, this sends the picture to the GPU now instead of at its first
      // drawing.
      pictures.onDecoded(texture);
      return texture;
    },

    async sound(file) {
      // Without audio nothing is read, so no sub-package is fetched for a sound either.
      if (!audio) return null;
      const bytes = (await read(file)) as ArrayBuffer;
      // With callbacks: a runtime's decoder need not return a promise.
      return new Promise((done, fail) => void audio.decodeAudioData(bytes, done, fail));
    },
  };
}
