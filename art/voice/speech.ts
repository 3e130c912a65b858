/** The speech model: speaks a text with a speaker's voice, on the processor alone. */

import { readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { InferenceSession, Tensor } from "onnxruntime-node";
import { phonemesOf } from "./phonemes.js";
import { isBritish, type Speaker } from "./speakers.js";

/** Samples a second. */
export const RATE = 24000;
const STOCK_VOICES = fileURLToPath(new URL("../node_modules/kokoro-js/voices/", import.meta.url));
/** A stock voice has one row of so many numbers for each length of text. */
const ROW = 256;
const LONGEST = 509;
/** Quieter is silence; so many seconds of it stay at both ends. */
const QUIET = 0.01;
const EDGE = 0.025;

/** The weighted mean of the stock voices for a text of so many signs. */
function styleOf({ voice }: Speaker, signs: number): Float32Array {
  const mean = new Float32Array(ROW);
  for (const [name, share] of Object.entries(voice)) {
    const file = readFileSync(`${STOCK_VOICES}${name}.bin`);
    const rows = new Float32Array(file.buffer, file.byteOffset, file.length / 4);
    const from = Math.min(signs, LONGEST) * ROW;
    for (let i = 0; i < ROW; i++) mean[i] += share * rows[from + i];
  }
  return mean;
}

function withoutSilence(samples: Float32Array): Float32Array {
  const isLoud = (sample: number): boolean => Math.abs(sample) > QUIET;
  const edge = EDGE * RATE;
  return samples.slice(Math.max(0, samples.findIndex(isLoud) - edge), samples.findLastIndex(isLoud) + edge);
}

export type Speak = (text: string, speaker: Speaker, speed: number) => Promise<Float32Array>;

export async function loadSpeech(model: string, threads: number): Promise<Speak> {
  const session = await InferenceSession.create(model, { intraOpNumThreads: threads });
  return async (text, speaker, speed) => {
    const signs = await phonemesOf(text, isBritish(speaker));
    const { audio } = await session.run({
      tokens: new Tensor("int64", BigInt64Array.from([0, ...signs, 0], BigInt), [1, signs.length + 2]),
      style: new Tensor("float32", styleOf(speaker, signs.length), [1, ROW]),
      speed: new Tensor("float32", [speed], [1]),
    });
    return withoutSilence(audio.data);
  };
}
