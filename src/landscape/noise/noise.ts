/**
 * Seeded gradient noise and its fractal sums: the same land from the same seed, at any point, in any order. Whole rows of
 * points are filled at once wherever there are many: what points of a row, or of a lattice square, have in common is then
 * worked out once for them all.
 */

import { type NoisePoints, ROW_POINTS } from "../ground/ground-row.js";

const GRADIENTS = 256;
/** Unit gradients, flat cosine, sine, by hash. */
const gradient_h = new Float64Array(GRADIENTS * 2);
for (let h = 0; h < GRADIENTS; h++) {
  // The offset keeps every gradient off the lattice's axes.
  const angle = (h / GRADIENTS) * 2 * Math.PI + 0.37;
  gradient_h[2 * h] = Math.cos(angle);
  gradient_h[2 * h + 1] = Math.sin(angle);
}

/** Noise this much stronger fills about −1 to 1. */
const GAIN = 1.4;

const columnHash = (ix: number): number => Math.imul(ix, 374_761_393);
const rowHash = (iy: number, seed: number): number =>
  Math.imul(iy, 668_265_263) ^ Math.imul(seed, 1_442_695_041);

/** Where the gradient of a lattice corner stands. */
function corner(column: number, row: number): number {
  let h = column ^ row;
  h = Math.imul(h ^ (h >>> 13), 1_274_126_177);
  return ((h ^ (h >>> 16)) & (GRADIENTS - 1)) << 1;
}

/** The quintic fade leaves no creases in the light along lattice lines. */
function fade(t: number): number {
  return t * t * t * (t * (t * 6 - 15) + 10);
}

/** What a gradient has risen to at a place seen from its corner. */
function rise(gradient: number, fx: number, fy: number): number {
  return gradient_h[gradient] * fx + gradient_h[gradient + 1] * fy;
}

/** 2D gradient noise over a lattice of spacing 1, about −1 to 1. */
function noise(x: number, y: number, seed: number): number {
  const ix = Math.floor(x);
  const iy = Math.floor(y);
  const fx = x - ix;
  const fy = y - iy;
  const ux = fade(fx);
  const uy = fade(fy);
  const north = rowHash(iy, seed);
  const south = rowHash(iy + 1, seed);
  const a = rise(corner(columnHash(ix), north), fx, fy);
  const b = rise(corner(columnHash(ix + 1), north), fx - 1, fy);
  const c = rise(corner(columnHash(ix), south), fx, fy - 1);
  const d = rise(corner(columnHash(ix + 1), south), fx - 1, fy - 1);
  return GAIN * (a + (b - a) * ux + (c - a) * uy + (a - b - c + d) * ux * uy);
}

/** Octaves of noise, each half as strong and about twice as fine, normalised to about −1 to 1. */
export function fbm(x: number, y: number, octaves: number, seed: number): number {
  let sum = 0;
  let norm = 0;
  let amplitude = 0.5;
  for (let octave = 0; octave < octaves; octave++) {
    sum += amplitude * noise(x, y, seed + 31 * octave);
    norm += amplitude;
    x = 2.03 * x + 17.1;
    y = 2.03 * y - 9.7;
    amplitude /= 2;
  }
  return sum / norm;
}

/** A sum of noises: how many, and the seed that tells it from all others. */
export interface Octaves {
  octaves: number;
  seed: number;
}

/** `fbm` at the first `count` points, all of them at the same `v`. */
export function fbmAlong({ u_k, v, noise_k }: NoisePoints, count: number, { octaves, seed }: Octaves): void {
  noise_k.fill(0, 0, count);
  let y = v;
  let amplitude = 0.5;
  for (let octave = 0; octave < octaves; octave++) {
    const iy = Math.floor(y);
    const fy = y - iy;
    const uy = fade(fy);
    const north = rowHash(iy, seed + 31 * octave);
    const south = rowHash(iy + 1, seed + 31 * octave);
    let ix = Infinity;
    // Of each corner's gradient the part to the east, and what the rest comes to all along the row.
    let ax = 0;
    let ay = 0;
    let bx = 0;
    let by = 0;
    let cx = 0;
    let cy = 0;
    let dx = 0;
    let dy = 0;
    for (let k = 0; k < count; k++) {
      const x = u_k[k];
      let fx = x - ix;
      if (!(fx >= 0 && fx < 1)) {
        ix = Math.floor(x);
        fx = x - ix;
        const a = corner(columnHash(ix), north);
        const b = corner(columnHash(ix + 1), north);
        const c = corner(columnHash(ix), south);
        const d = corner(columnHash(ix + 1), south);
        ax = gradient_h[a];
        ay = gradient_h[a + 1] * fy;
        bx = gradient_h[b];
        by = gradient_h[b + 1] * fy;
        cx = gradient_h[c];
        cy = gradient_h[c + 1] * (fy - 1);
        dx = gradient_h[d];
        dy = gradient_h[d + 1] * (fy - 1);
      }
      const ux = fade(fx);
      const a = ax * fx + ay;
      const b = bx * (fx - 1) + by;
      const c = cx * fx + cy;
      const d = dx * (fx - 1) + dy;
      noise_k[k] += amplitude * (GAIN * (a + (b - a) * ux + (c - a) * uy + (a - b - c + d) * ux * uy));
      u_k[k] = 2.03 * x + 17.1;
    }
    y = 2.03 * y - 9.7;
    amplitude /= 2;
  }
  const norm = 1 - 0.5 ** octaves;
  for (let k = 0; k < count; k++) noise_k[k] /= norm;
}

/** `noise` at the first `count` points, wherever they lie: of its seeds the one `further` on. */
export function noiseAt(
  { u_k, v_k, noise_k }: NoisePoints,
  count: number,
  noise: Octaves,
  further: number,
): void {
  const seed = noise.seed + further;
  let ix = Infinity;
  let iy = Infinity;
  let ax = 0;
  let ay = 0;
  let bx = 0;
  let by = 0;
  let cx = 0;
  let cy = 0;
  let dx = 0;
  let dy = 0;
  for (let k = 0; k < count; k++) {
    let fx = u_k[k] - ix;
    let fy = v_k[k] - iy;
    if (!(fx >= 0 && fx < 1 && fy >= 0 && fy < 1)) {
      ix = Math.floor(u_k[k]);
      iy = Math.floor(v_k[k]);
      fx = u_k[k] - ix;
      fy = v_k[k] - iy;
      const north = rowHash(iy, seed);
      const south = rowHash(iy + 1, seed);
      const a = corner(columnHash(ix), north);
      const b = corner(columnHash(ix + 1), north);
      const c = corner(columnHash(ix), south);
      const d = corner(columnHash(ix + 1), south);
      ax = gradient_h[a];
      ay = gradient_h[a + 1];
      bx = gradient_h[b];
      by = gradient_h[b + 1];
      cx = gradient_h[c];
      cy = gradient_h[c + 1];
      dx = gradient_h[d];
      dy = gradient_h[d + 1];
    }
    const ux = fade(fx);
    const uy = fade(fy);
    const a = ax * fx + ay * fy;
    const b = bx * (fx - 1) + by * fy;
    const c = cx * fx + cy * (fy - 1);
    const d = dx * (fx - 1) + dy * (fy - 1);
    noise_k[k] = GAIN * (a + (b - a) * ux + (c - a) * uy + (a - b - c + d) * ux * uy);
  }
}

/** The octaves summed up so far, and how much of the next finer ridges counts. */
const sum_k = new Float64Array(ROW_POINTS);
const weight_k = new Float64Array(ROW_POINTS);

/** `fbm` at the first `count` points, wherever they lie. */
export function fbmAt(points: NoisePoints, count: number, noise: Octaves): void {
  const { u_k, v_k, noise_k } = points;
  const { octaves } = noise;
  sum_k.fill(0, 0, count);
  let amplitude = 0.5;
  for (let octave = 0; octave < octaves; octave++) {
    noiseAt(points, count, noise, 31 * octave);
    for (let k = 0; k < count; k++) {
      sum_k[k] += amplitude * noise_k[k];
      u_k[k] = 2.03 * u_k[k] + 17.1;
      v_k[k] = 2.03 * v_k[k] - 9.7;
    }
    amplitude /= 2;
  }
  const norm = 1 - 0.5 ** octaves;
  for (let k = 0; k < count; k++) noise_k[k] = sum_k[k] / norm;
}

/** Sharp crests at the first `count` points, 0 to 1: finer ridges grow only where the coarser ones stand high. */
export function ridgedAt(points: NoisePoints, count: number, noise: Octaves): void {
  const { u_k, v_k, noise_k } = points;
  const { octaves } = noise;
  sum_k.fill(0, 0, count);
  weight_k.fill(1, 0, count);
  let amplitude = 0.5;
  for (let octave = 0; octave < octaves; octave++) {
    noiseAt(points, count, noise, 57 * octave);
    for (let k = 0; k < count; k++) {
      const crest = 1 - Math.abs(noise_k[k]);
      const n = crest * crest;
      sum_k[k] += n * amplitude * weight_k[k];
      weight_k[k] = Math.min(1, 1.6 * n);
      u_k[k] = 2.1 * u_k[k] + 5.3;
      v_k[k] = 2.1 * v_k[k] + 11.9;
    }
    amplitude /= 2;
  }
  const norm = 1 - 0.5 ** octaves;
  for (let k = 0; k < count; k++) noise_k[k] = sum_k[k] / norm;
}

/** The noise seed of a text: FNV-1a over its UTF-16 units, unsigned. */
export function seedFromString(text: string): number {
  let hash = 2_166_136_261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16_777_619);
  return hash >>> 0;
}

/** Smooth value noise at the first `count` points, all of them at the same `v`: 0 to 1, on a lattice of spacing 1. */
export function valueNoiseAlong({ u_k, v, noise_k }: NoisePoints, count: number, seed: number): void {
  const iy = Math.floor(v);
  const fy = v - iy;
  const uy = fy * fy * (3 - 2 * fy);
  const north = rowHash(iy, seed);
  const south = rowHash(iy + 1, seed);
  for (let k = 0; k < count; k++) {
    const ix = Math.floor(u_k[k]);
    const fx = u_k[k] - ix;
    const ux = fx * fx * (3 - 2 * fx);
    const a = cornerValue(columnHash(ix), north);
    const b = cornerValue(columnHash(ix + 1), north);
    const c = cornerValue(columnHash(ix), south);
    const d = cornerValue(columnHash(ix + 1), south);
    noise_k[k] = a + (b - a) * ux + (c - a) * uy + (a - b - c + d) * ux * uy;
  }
}

function cornerValue(column: number, row: number): number {
  let h = column ^ row;
  h = Math.imul(h ^ (h >>> 13), 1_274_126_177);
  h = Math.imul(h ^ (h >>> 16), 2_246_822_519);
  return ((h ^ (h >>> 13)) >>> 0) / 4_294_967_296;
}
