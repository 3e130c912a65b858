/** The felt piano: a recorded grand with felt between hammers and strings. Soft layers, dull attacks, pedal by the score. */

import { createRequire } from "node:module";
import { dirname, join } from "node:path";
import { readSound } from "../../common/files.js";
import { RATE, TAU } from "../../common/signal.js";
import { type Stereo, silence } from "../desk/sound.js";
import type { Note } from "../score/arrange.js";
import { hertz, played, type Stage } from "./stage.js";

/** The recordings: every third key from the lowest A, struck softly to firmly. */
const KEYS = ["A", "C", "D#", "F#"];
const KEY_COUNT = 25;
const LOWEST = 21;
const LAYERS = [3, 6, 9];
/** A string is kept for this long, seconds. */
const RING = 9;

const require = createRequire(import.meta.url);
const strings = new Map<string, Stereo>();

/** One string, from its first sound on and at an even level. */
function stringOf(key: number, layer: number): Stereo {
  const name = `${KEYS[key % 4]}${Math.floor((key + 3) / 4)}v${LAYERS[layer]}`;
  let sound = strings.get(name);
  if (sound) return sound;
  const folder = dirname(require.resolve(`@audio-samples/piano-velocity${LAYERS[layer]}/package.json`));
  const [left, right] = readSound(join(folder, "audio", `${name}.ogg`));
  const level = (i: number): number => Math.max(Math.abs(left[i]), Math.abs(right[i]));
  let peak = 0;
  for (let i = 0; i < RATE; i++) peak = Math.max(peak, level(i));
  let first = 0;
  while (level(first) < peak * 0.04) first++;
  const clean = (x: Float32Array): Float32Array =>
    x.slice(Math.max(0, first - 96), first + RING * RATE).map((v) => v / peak);
  sound = [clean(left), clean(right)];
  strings.set(name, sound);
  return sound;
}

export function feltPiano(notes: readonly Note[], stage: Stage): Stereo {
  const out = silence(stage.samples);
  for (const { start, end, pitch, strength } of played(notes, stage, { late: 4, loose: 7, roll: 9 })) {
    const key = Math.max(0, Math.min(KEY_COUNT - 1, Math.round((pitch - LOWEST) / 3)));
    const sound = stringOf(key, strength > 0.78 ? 2 : strength > 0.5 ? 1 : 0);
    const step = 2 ** ((pitch - LOWEST - 3 * key) / 12);
    const from = Math.round(start * RATE);
    const off = (end - start) * RATE;
    const length = Math.round((end - start + 1.1) * RATE);
    const gain = 0.1 + 0.9 * strength ** 1.6;
    const dull = 1 - Math.exp((-TAU * (900 + 3400 * strength ** 1.5 + 4 * hertz(pitch))) / RATE);
    sound.forEach((source, c) => {
      const target = out[c];
      let y = 0;
      for (let i = 0; i < length && from + i < target.length; i++) {
        const k = Math.floor(i * step);
        const between = i * step - k;
        if (k + 1 >= source.length) break;
        y += dull * (source[k] * (1 - between) + source[k + 1] * between - y);
        target[from + i] += y * gain * (i > off ? Math.exp(-(i - off) / (0.17 * RATE)) : 1);
      }
    });
  }
  return out;
}
