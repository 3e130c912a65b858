/** Noise with a wanted spectrum, that repeats without a seam and lives as the open air does. */

import type { Random } from "../common/chance.js";
import { fft, pow2 } from "../common/fourier.js";
import { fromDecibels, RATE } from "../common/signal.js";
import { filter } from "./filters.js";
import { normalise } from "./levels.js";
import { clamp, cubic, make, type Signal, type Stereo, samples, shape } from "./signal.js";

/**
 * A curve through points, straight in log frequency and decibels: the way spectra are measured.
 * @param points [Hz, dB], ascending
 * @returns factor at a frequency
 */
export function spectrum(points: [number, number][]): (f: number) => number {
  const at = points.map(([f, d]) => [Math.log2(f), d]);
  return (f) => {
    const x = Math.log2(Math.max(f, 1));
    let i = 1;
    while (i < at.length - 1 && x > at[i][0]) i++;
    const [x0, d0] = at[i - 1];
    const [x1, d1] = at[i];
    return fromDecibels(d0 + ((d1 - d0) * (x - x0)) / (x1 - x0));
  };
}

/**
 * The two similarity spectra of turbulent jet noise as measured on hot supersonic jets: `large` for the
 * roar of the big eddies (narrow, seen from behind), `fine` for the broad noise of the small ones.
 * @param peak Hz
 * @returns factor at a frequency
 */
export function jetNoise(kind: "large" | "fine", peak: number): (f: number) => number {
  const large = (x: number, l: number) => {
    if (x >= 2.5) return 5.64174 - 27.7472 * l;
    if (x >= 1) return (1.06617 - 45.2994 * l + 21.40972 * l * l) * l;
    if (x >= 0.5) return -38.19338 * l * l - 16.91175 * l ** 3;
    return 2.53895 + 18.4 * l;
  };
  const fine = (x: number, l: number) => {
    if (x >= 30) return 29.77786 - 38.16739 * l;
    if (x >= 10) return -11.8 - (27.2523 + 0.8091863 * (l - 1) + 14.851964 * (l - 1) ** 2) * (l - 1);
    if (x >= 1) return -(8.1476823 + 3.6523177 * l) * l * l;
    if (x >= 0.15) return (-1.0550362 + 4.9774046 * l) * l * l;
    const m = Math.log10((20 * x) / 3);
    if (x >= 0.05) return -3.5 + (11.874876 + 2.1202444 * m + 7.5211814 * m * m) * m;
    return 9.9 + 14.91126 * l;
  };
  const law = kind === "large" ? large : fine;
  return (f) => fromDecibels(law(f / peak, Math.log10(f / peak)));
}

/**
 * Stereo noise that repeats after n samples without a seam: made as a spectrum with random phases.
 * @param n a power of two
 * @param shape factor at a frequency
 * @param width 0 the same in both ears, 1 unrelated
 * @returns mean power 1
 */
export function noiseLoop(
  n: number,
  shape: (f: number) => number,
  r: Random,
  width: (f: number) => number = () => 1,
): Stereo {
  const re = new Float64Array(n);
  const im = new Float64Array(n);
  let power = 0;
  for (let k = 1; k < n / 2; k++) {
    const f = (k * RATE) / n;
    const m = shape(f);
    if (m < 1e-6) continue;
    const w = clamp(width(f), 0, 1) * (Math.PI / 4);
    const c = Math.cos(w);
    const s = Math.sin(w);
    const ar = r.normal();
    const ai = r.normal();
    const br = r.normal();
    const bi = r.normal();
    const lr = m * (c * ar + s * br);
    const li = m * (c * ai + s * bi);
    const rr = m * (c * ar - s * br);
    const ri = m * (c * ai - s * bi);
    power += lr * lr + li * li + rr * rr + ri * ri;
    // left travels as the real part, right as the imaginary part of one transform
    re[k] = lr - ri;
    im[k] = li + rr;
    re[n - k] = lr + ri;
    im[n - k] = rr - li;
  }
  fft(re, im, true);
  const g = n / Math.sqrt(power);
  for (let i = 0; i < n; i++) {
    re[i] *= g;
    im[i] *= g;
  }
  return [re, im];
}

/**
 * A slow, smooth, random movement that repeats after n samples; mean 0, mean power 1.
 * @param lo Hz
 * @param hi Hz, at most 80
 * @param slope how much faster parts are weaker: 0 not at all, 1 as 1 / f
 */
export function drift(n: number, lo: number, hi: number, r: Random, slope: number = 0.5): Signal {
  const m = pow2(Math.max(64, n / 128));
  const re = new Float64Array(m);
  const im = new Float64Array(m);
  const base = RATE / n;
  let power = 0;
  for (let k = Math.max(1, Math.ceil(lo / base)); k < m / 2 && k * base <= hi; k++) {
    const a = (k * base) ** -slope;
    const x = a * r.normal();
    const y = a * r.normal();
    re[k] = x;
    im[k] = y;
    power += 2 * (x * x + y * y);
  }
  if (power === 0) return new Float64Array(n);
  for (let k = 1; k < m / 2; k++) {
    re[m - k] = re[k];
    im[m - k] = -im[k];
  }
  fft(re, im, true);
  const g = m / Math.sqrt(power);
  const out = new Float64Array(n);
  for (let i = 0; i < n; i++) out[i] = g * cubic(re, (i * m) / n, true);
  return out;
}

export interface LivingNoise {
  /** Factor at a frequency. */
  shape: (f: number) => number;
  /** As in `noiseLoop`. */
  width?: (f: number) => number;
  /** Depth of the swelling at a frequency, 0 to 0.6. */
  swing?: (f: number) => number;
  /** Slowest and fastest swelling, Hz. */
  pace?: [slowest: number, fastest: number];
}

/**
 * Noise as the open air delivers it: every octave swells and fades on its own, the high ones most.
 * @param n a power of two
 */
export function livingNoise(
  n: number,
  { shape, width, swing = () => 0.2, pace = [0.1, 4] }: LivingNoise,
  r: Random,
): Stereo {
  const out: Stereo = [new Float64Array(n), new Float64Array(n)];
  for (let octave = 0; octave < 10; octave++) {
    const centre = 31.25 * 2 ** octave;
    const window = (f: number) => {
      const d = Math.log2(f / centre);
      if ((octave === 0 && d < 0) || (octave === 9 && d > 0)) return 1;
      return Math.abs(d) >= 1 ? 0 : Math.cos((Math.PI / 2) * d);
    };
    let power = 0;
    for (let k = 1; k < n / 2; k += 7) power += (shape((k * RATE) / n) * window((k * RATE) / n)) ** 2;
    const band = noiseLoop(
      n,
      (f) => {
        const w = window(f);
        return w && w * shape(f);
      },
      r,
      width,
    );
    const level = Math.sqrt(power);
    const depth = swing(centre);
    const common = drift(n, pace[0], pace[1], r);
    for (const c of [0, 1]) {
      const own = drift(n, pace[0], pace[1], r);
      for (let i = 0; i < n; i++) {
        out[c][i] += band[c][i] * level * Math.max(0.05, 1 + depth * (0.85 * common[i] + 0.5 * own[i]));
      }
    }
  }
  return normalise(out, "power", 1);
}

/** White noise. */
export function white(n: number, r: Random): Signal {
  const x = new Float64Array(n);
  for (let i = 0; i < n; i++) x[i] = r.normal();
  return x;
}

/**
 * A crack: noise gone in a moment.
 * @param fade seconds to fall to a third
 */
export const crack = (fade: number, r: Random) => make(fade * 9, (t) => r.normal() * Math.exp(-t / fade));

/**
 * Noise through a filter, with a course of its own: steam, air, fire.
 * @param freq Hz
 */
export const breath = (
  seconds: number,
  r: Random,
  kind: "low" | "high" | "band",
  freq: Parameters<typeof filter>[2],
  level: (t: number, i: number) => number,
  q: number = Math.SQRT1_2,
) => shape(filter(white(samples(seconds), r), kind, freq, q), level);
