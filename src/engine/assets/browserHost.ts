import type { AssetHost } from "./AssetHost";
import { Texture } from "./pictures";
import { readSlicedJson } from "./slicedJson";

const FOLDER = "bundles/";
const SAMPLE_RATE = 44_100;

/** Fetches what lies beside the page. */
export const browserHost: AssetHost = {
  async json(file) {
    return readSlicedJson(new Uint8Array(await (await request(file)).arrayBuffer()));
  },

  async picture(file) {
    const bitmap = await createImageBitmap(await (await request(file)).blob());
    return new Texture(bitmap.width, bitmap.height, bitmap);
  },

  async sound(file) {
    const bytes = await (await request(file)).arrayBuffer();
    // Decoding needs no permission to play, unlike an ordinary audio context before the first touch.
    return new OfflineAudioContext(1, 1, SAMPLE_RATE).decodeAudioData(bytes);
  },
};

async function request(file: string): Promise<Response> {
  const response = await fetch(FOLDER + file.split("/").map(encodeURIComponent).join("/"));
  if (!response.ok) throw new Error(`${file}: status ${response.status}`);
  return response;
}
