import { locate } from "../device/nativeShell";
import type { AssetHost } from "./AssetHost";
import { BUNDLES_FOLDER } from "./bundleLayout";
import { pictures, Texture } from "./pictures";
import { readSlicedJson } from "./slicedJson";

const SAMPLE_RATE = 44_100;

/** Fetches what lies beside the page, or in the search paths of a native shell. */
export const browserHost: AssetHost = {
  async json(file) {
    return readSlicedJson(await (await request(file)).blob());
  },

  async picture(file) {
    const bitmap = await createImageBitmap(await (await request(file)).blob());
    const texture = new Texture(bitmap.width, bitmap.height, bitmap);
    pictures.onDecoded(texture);
    return texture;
  },

  async sound(file) {
    // Visible assets load before sounds.
    const bytes = await (await request(file, "low")).arrayBuffer();
    await idle();
    // Decoding needs no permission to play, unlike an ordinary audio context before the first touch.
    return new OfflineAudioContext(1, 1, SAMPLE_RATE).decodeAudioData(bytes);
  },
};

async function request(file: string, priority?: RequestPriority): Promise<Response> {
  const response = await fetch(locate(`${BUNDLES_FOLDER}/${file}`), { priority });
  if (!response.ok) throw new Error(`${file}: status ${response.status}`);
  return response;
}

/** Not every browser has `requestIdleCallback`. */
function idle(): Promise<unknown> {
  return new Promise((done) => {
    if ("requestIdleCallback" in globalThis) requestIdleCallback(done, { timeout: 500 });
    else done(undefined);
  });
}
