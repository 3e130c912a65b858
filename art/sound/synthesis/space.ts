/** The answer of a place to a sound: echoes, and the way over the ground. */

import type { Random } from "../common/chance.js";
import { fft, pow2 } from "../common/fourier.js";
import { fromDecibels, RATE } from "../common/signal.js";
import { convolve } from "./convolution.js";
import { filter } from "./filters.js";
import { normalise } from "./levels.js";
import { white } from "./noise.js";
import { cubic, eachEar, make, mix, type Signal, type Stereo, samples, smooth, stereo } from "./signal.js";

export interface Place {
  /** How long notes take to fall by 60 dB, ascending. */
  decay: [hertz: number, seconds: number][];
  /** Seconds before it begins, and until it is full. */
  delay?: number;
  swell?: number;
  /** By how much high notes are weaker, above 500 Hz, dB an octave. */
  dark?: number;
  /** With their low-pass. */
  echoes?: [seconds: number, level: number, hertz: number][];
}

/**
 * The answer of a place to a sharp sound, for two ears: decaying noise, each pitch with its own decay, and
 * single echoes. Low notes come alike to both ears.
 * @returns without the direct sound
 */
export function place(
  { decay, delay = 0, swell = 0.002, dark = 1.5, echoes = [] }: Place,
  r: Random,
): Stereo {
  const longest = Math.max(...decay.map((d) => d[1]), ...echoes.map((e) => e[0]));
  const n = samples(delay + longest * 0.9 + 0.05);
  const seconds = (f: number) => {
    const i = decay.findIndex((d) => d[0] >= f);
    if (i <= 0) return decay[i < 0 ? decay.length - 1 : 0][1];
    const p = decay[i - 1];
    const q = decay[i];
    return p[1] + ((q[1] - p[1]) * Math.log(f / p[0])) / Math.log(q[0] / p[0]);
  };
  const out: Stereo = [new Float64Array(n), new Float64Array(n)];
  for (let f = 44; f < 14000; f *= 2) {
    const t60 = seconds(f);
    const level = fromDecibels(-dark * Math.max(0, Math.log2(f / 500))) / Math.sqrt(t60);
    const w = (Math.PI / 4) * smooth(60, 900, f);
    const a = Math.cos(w);
    const b = Math.sin(w);
    const [common, own] = [0, 1].map(() => filter(filter(white(n, r), "band", f, 1.1), "band", f * 1.1, 1.1));
    for (let i = samples(delay); i < n; i++) {
      const t = i / RATE - delay;
      const g = level * 10 ** ((-3 * t) / t60) * Math.min(1, t / swell);
      out[0][i] += g * (a * common[i] + b * own[i]);
      out[1][i] += g * (a * common[i] - b * own[i]);
    }
  }
  const [left, right] = normalise(out, "power", 1);
  out[0].set(left);
  out[1].set(right);
  for (const [t, level, cut] of echoes) {
    for (const s of out)
      mix(
        s,
        filter(
          make(0.05, (u) => r.normal() * Math.exp(-u / 0.006)),
          "low",
          cut,
        ),
        t * r.between(0.97, 1.03),
        level * 12,
      );
  }
  // level 1: notes round 400 Hz come back as strong as they went out
  const m = pow2(n);
  const re = new Float64Array(m);
  const im = new Float64Array(m);
  re.set(out[0]);
  im.set(out[1]);
  fft(re, im);
  let e = 0;
  let count = 0;
  for (let j = Math.floor((200 * m) / RATE); j < (800 * m) / RATE; j++, count++)
    e += (re[j] ** 2 + im[j] ** 2 + re[m - j] ** 2 + im[m - j] ** 2) / 4;
  const g = 1 / Math.sqrt(e / count);
  return eachEar(out, (s) => s.map((v) => v * g));
}

/** Sound heard in a place: the dry sound and the place's answer. */
export function inPlace(
  x: Signal | Stereo,
  where: Place,
  wet: number,
  r: Random,
  loop: boolean = false,
): Stereo {
  const answer = place(where, r);
  return eachEar(stereo(x), (s, c) => {
    const room = convolve(s, answer[c], loop);
    return s.map((v, i) => v + wet * room[i]);
  });
}

/**
 * Adds the sound that comes by way of the ground or the jet's own skin. While its detour changes, the two
 * cancel at moving pitches: the sweep in every passing jet and rocket.
 * @param detour seconds
 */
export const bounce = (x: Signal, detour: (t: number) => number, level: number) =>
  x.map((v, i) => v + level * cubic(x, i - detour(i / RATE) * RATE, false));
