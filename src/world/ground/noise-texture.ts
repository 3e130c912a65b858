/** Ready-made noise for the ground's program: four independent fields that repeat after 32 lattice cells. */

import type { BufferImageSource } from "pixi.js";
import { clamp } from "../../core/numbers.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { finishNow } from "../../core/time/time-sliced-job.js";
import { dataTexture } from "./data-texture.js";

const CELLS = 32;
const TEXELS_PER_CELL = 8;
const SIZE = CELLS * TEXELS_PER_CELL;
/** Brings the noise to about -1 to 1. */
const GAIN = 1.4;

function fade(t: number): number {
  return t * t * t * (t * (t * 6 - 15) + 10);
}

function writeField(pixels: Uint8Array, channel: number): void {
  const random = new SeededRandom(`ground-noise-${channel}`);
  const slopes = Float32Array.from({ length: 2 * CELLS * CELLS }, () => random.range(-1, 1));
  const corner = (i: number, j: number, x: number, y: number): number => {
    const at = 2 * ((j % CELLS) * CELLS + (i % CELLS));
    return slopes[at] * (x - i) + slopes[at + 1] * (y - j);
  };
  for (let py = 0; py < SIZE; py++)
    for (let px = 0; px < SIZE; px++) {
      const x = (px + 0.5) / TEXELS_PER_CELL;
      const y = (py + 0.5) / TEXELS_PER_CELL;
      const i = Math.floor(x);
      const j = Math.floor(y);
      const u = fade(x - i);
      const north = corner(i, j, x, y) * (1 - u) + corner(i + 1, j, x, y) * u;
      const south = corner(i, j + 1, x, y) * (1 - u) + corner(i + 1, j + 1, x, y) * u;
      const value = GAIN * (north + (south - north) * fade(y - j));
      pixels[4 * (py * SIZE + px) + channel] = clamp(Math.round(127.5 * (1 + value)), 0, 255);
    }
}

let texture: BufferImageSource | null = null;

/** Made once for the whole run. */
export function noiseTexture(): BufferImageSource {
  if (!texture) {
    const pixels = new Uint8Array(SIZE * SIZE * 4);
    for (let channel = 0; channel < 4; channel++) writeField(pixels, channel);
    texture = finishNow(dataTexture(pixels, SIZE, SIZE));
    texture.style.addressMode = "repeat";
    // It is on the graphics card already.
    texture.style.update();
  }
  return texture;
}
