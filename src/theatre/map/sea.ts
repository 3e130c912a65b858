/** The sea under the theatre map: deep water, swell, and shallows along every coast. */

import { THEATER_SIZE } from "../../core/constants.js";
import { asShare } from "../../core/numbers.js";
import { newCanvas } from "../../core/screen/new-canvas.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { finishNow } from "../../core/time/time-sliced-job.js";
import { edgeDistances, fbmAlong, noisePoints } from "../../landscape/index.js";
import type { ReliefMap } from "../../landscape/relief-map/relief-map.js";

/** Two sizes of mottle: cells across the picture, and their strength. */
const MOTTLE: readonly [number, number][] = [
  [12, 0.14],
  [40, 0.08],
];

/** The sea's colours by depth, as an atlas lays them: each from this far off the coast on, world units. */
const DEPTHS: readonly (readonly [from: number, red: number, green: number, blue: number])[] = [
  [0, 112, 186, 203],
  [1500, 84, 157, 185],
  [4000, 62, 130, 165],
  [9000, 47, 107, 146],
  [18_000, 36, 89, 129],
  [34_000, 28, 74, 112],
  [60_000, 22, 62, 98],
];
/** A colour for every so many world units is fine enough. */
const DEPTH_STEP = 250;
/** Two depths meet over this share of the way that the shallower one began at. */
const SEAM = 0.07;
/** The sea floor's own hills and basins: their size in world units, and how much nearer or farther they make the coast. */
const FLOOR_SPAN = 26_000;
const FLOOR_RISE = 0.75;
const FLOOR = { octaves: 3, seed: 7 };

/**
 * Side of the picture that the water's colours are painted in, px. They change so gently that the map's own size can be
 * stretched from it; blending and blurring millions of pixels would hold up every new theatre.
 */
const WATER_PX = 512;

/** Paints the sea at a size in device pixels; nothing where land covers the whole map. */
export function seaCanvas(relief: ReliefMap | null, w: number, h: number): CanvasRenderingContext2D {
  const random = new SeededRandom("theatre-sea");
  const ctx = newCanvas(w, h);
  const sea = seaMask(relief);
  if (!sea.includes(1)) return ctx;
  ctx.imageSmoothingQuality = "high";
  ctx.drawImage(paintWater(random, sea), 0, 0, w, h);
  paintSwell(ctx, random);
  return ctx;
}

function paintWater(random: SeededRandom, sea: Uint8Array): HTMLCanvasElement {
  const ctx = newCanvas(WATER_PX, WATER_PX);
  const image = ctx.createImageData(WATER_PX, WATER_PX);
  paintDepths(image.data, sea);
  ctx.putImageData(image, 0, 0);
  for (const [cells, strength] of MOTTLE) paintMottle(ctx, random, cells, strength);
  return ctx.canvas;
}

/** 1 for each of the water's pixels that the land leaves open. */
function seaMask(relief: ReliefMap | null): Uint8Array {
  const sea = new Uint8Array(WATER_PX * WATER_PX).fill(1);
  if (!relief) return sea;
  const { pixels } = relief;
  const step = Math.sqrt(pixels.length / 4) / WATER_PX;
  for (let y = 0, at = 0; y < WATER_PX; y++)
    for (let x = 0; x < WATER_PX; x++, at++)
      if (pixels[4 * step * (y * step * WATER_PX + x) + 3] > 127) sea[at] = 0;
  return sea;
}

/** The water's colours, RGBA, by the way to the coast in steps. */
function depthColours(): Uint8ClampedArray {
  const [deepest] = DEPTHS[DEPTHS.length - 1];
  const colours = new Uint8ClampedArray(4 * (deepest / DEPTH_STEP + 1)).fill(255);
  let band = 0;
  for (let k = 0; 4 * k < colours.length; k++) {
    const from = k * DEPTH_STEP;
    while (band + 1 < DEPTHS.length && from >= DEPTHS[band + 1][0]) band++;
    const next = DEPTHS[Math.min(band + 1, DEPTHS.length - 1)];
    const t = asShare(1 - (next[0] - from) / (SEAM * next[0]));
    for (let c = 1; c < 4; c++) colours[4 * k + c - 1] = DEPTHS[band][c] + (next[c] - DEPTHS[band][c]) * t;
  }
  return colours;
}

function paintDepths(pixels: Uint8ClampedArray, sea: Uint8Array): void {
  /** The way to the nearest coast, world units. */
  const toCoast = new Float32Array(sea.length);
  finishNow(edgeDistances(sea, WATER_PX, WATER_PX, THEATER_SIZE / WATER_PX, toCoast));
  const colours = depthColours();
  const deepest = colours.length / 4 - 1;
  const points = noisePoints();
  const count = points.u_k.length;
  const scale = THEATER_SIZE / WATER_PX / FLOOR_SPAN;
  for (let at = 0; at < toCoast.length; at += count) {
    const x = at % WATER_PX;
    for (let k = 0; k < count; k++) points.u_k[k] = (x + k) * scale;
    points.v = ((at - x) / WATER_PX) * scale;
    fbmAlong(points, count, FLOOR);
    for (let k = 0; k < count; k++) {
      const depth = toCoast[at + k] * (1 + FLOOR_RISE * points.noise_k[k]);
      const colour = Math.floor(Math.min(deepest, depth / DEPTH_STEP)) * 4;
      for (let c = 0; c < 4; c++) pixels[4 * (at + k) + c] = colours[colour + c];
    }
  }
}

/** Light and dark patches: a few random pixels stretched over the whole sea. */
function paintMottle(
  ctx: CanvasRenderingContext2D,
  random: SeededRandom,
  cells: number,
  strength: number,
): void {
  const patches = newCanvas(cells, cells);
  const image = patches.createImageData(cells, cells);
  for (let i = 0; i < image.data.length; i += 4) {
    const value = random.next();
    image.data.fill(value > 0.5 ? 255 : 0, i, i + 3);
    image.data[i + 3] = Math.abs(value - 0.5) * 2 * 255;
  }
  patches.putImageData(image, 0, 0);
  ctx.save();
  ctx.globalCompositeOperation = "soft-light";
  ctx.globalAlpha = strength;
  ctx.imageSmoothingQuality = "high";
  ctx.drawImage(patches.canvas, 0, 0, ctx.canvas.width, ctx.canvas.height);
  ctx.restore();
}

/** Short faint crests in loose rows. */
function paintSwell(ctx: CanvasRenderingContext2D, random: SeededRandom): void {
  const { width: w, height: h } = ctx.canvas;
  const step = Math.max(6, w / 90);
  ctx.strokeStyle = "rgba(190, 225, 255, 0.07)";
  ctx.lineWidth = Math.max(1, w / 700);
  for (let y = step / 2; y < h; y += step)
    for (let x = (random.next() - 1) * 3 * step; x < w; x += step * (2.5 + 2 * random.next())) {
      const length = step * (1 + 1.5 * random.next());
      const crestY = y + (random.next() - 0.5) * 0.6 * step;
      ctx.beginPath();
      ctx.moveTo(x, crestY);
      ctx.quadraticCurveTo(x + length / 2, crestY - 0.18 * step, x + length, crestY);
      ctx.stroke();
    }
}
