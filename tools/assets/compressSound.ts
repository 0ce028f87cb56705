import { createMp3Encoder } from "wasm-media-encoders";
import type { MadeSound } from "./recipe";

/** Seconds of the sound itself, laid around a seamless one. The compression adds silence and blurs the outermost edges. */
const MARGIN = 0.1;
const BITRATE = 96;

export interface CompressedSound {
  bytes: Uint8Array;
  /** Where a seamless sound repeats, in seconds of the decoded file. */
  loop?: [start: number, end: number];
}

/**
 * MP3, because every browser and every mini-game runtime decodes it. Its files begin and end with a little silence, whose
 * length depends on the decoder. So a seamless sound gets its own end in front and its own beginning behind: any stretch of
 * the right length repeats without a gap then, wherever the decoder lets it begin.
 */
export async function compressSound({ samples, sampleRate, seamless }: MadeSound): Promise<CompressedSound> {
  const encoder = await createMp3Encoder();
  encoder.configure({ channels: 1, sampleRate: sampleRate as 44100, bitrate: BITRATE });
  const whole = seamless ? wrapAround(samples, Math.round(MARGIN * sampleRate)) : samples;
  const parts = [encoder.encode([whole]).slice(), encoder.finalize().slice()];
  const bytes = new Uint8Array(Buffer.concat(parts));
  return seamless ? { bytes, loop: [MARGIN, MARGIN + samples.length / sampleRate] } : { bytes };
}

function wrapAround(samples: Float32Array, margin: number): Float32Array {
  const whole = new Float32Array(samples.length + 2 * margin);
  for (let at = 0; at < whole.length; at++) {
    whole[at] = samples[(at - margin + samples.length) % samples.length];
  }
  return whole;
}
