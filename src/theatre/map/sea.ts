/** The sea under the theatre map: deep water, swell, and shallows along every coast. */

import { SeededRandom } from "../../core/seeded-random.js";
import type { ReliefMap } from "../../landscape/relief-map/relief-map.js";

/** Two sizes of mottle: cells across the picture, and their strength. */
const MOTTLE: readonly [number, number][] = [
  [12, 0.22],
  [40, 0.12],
];
const SHALLOWS = "#5fb3c9";
/** How far shallows spread, as a share of the width, and their strength: a wide dim rim under a narrow bright one. */
const SHELVES: readonly [number, number][] = [
  [1 / 45, 0.55],
  [1 / 150, 0.75],
];

/**
 * Side of the picture that the water's colours are painted in, px. They change so gently that the map's own size can be
 * stretched from it; blending and blurring millions of pixels would hold up every new theatre.
 */
const WATER_PX = 512;

function newSurface(w: number, h: number): CanvasRenderingContext2D {
  const canvas = document.createElement("canvas");
  canvas.width = w;
  canvas.height = h;
  return canvas.getContext("2d")!;
}

/** Paints the sea at a size in device pixels. */
export function seaCanvas(relief: ReliefMap | null, w: number, h: number): CanvasRenderingContext2D {
  const random = new SeededRandom("theatre-sea");
  const ctx = newSurface(w, h);
  ctx.imageSmoothingQuality = "high";
  ctx.drawImage(paintWater(random, relief), 0, 0, w, h);
  paintSwell(ctx, random);
  return ctx;
}

function paintWater(random: SeededRandom, relief: ReliefMap | null): HTMLCanvasElement {
  const ctx = newSurface(WATER_PX, WATER_PX);
  const deep = ctx.createLinearGradient(0, 0, 0.3 * WATER_PX, WATER_PX);
  deep.addColorStop(0, "#1d4f78");
  deep.addColorStop(1, "#173f63");
  ctx.fillStyle = deep;
  ctx.fillRect(0, 0, WATER_PX, WATER_PX);
  for (const [cells, strength] of MOTTLE) paintMottle(ctx, random, cells, strength);
  if (relief) paintShallows(ctx, relief);
  return ctx.canvas;
}

/** Light and dark patches: a few random pixels stretched over the whole sea. */
function paintMottle(
  ctx: CanvasRenderingContext2D,
  random: SeededRandom,
  cells: number,
  strength: number,
): void {
  const patches = newSurface(cells, cells);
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

/** The land's shape in the colour of shallow water, blurred outwards; the land itself is drawn over it later. */
function paintShallows(ctx: CanvasRenderingContext2D, relief: ReliefMap): void {
  const land = newSurface(WATER_PX, WATER_PX);
  land.drawImage(relief.canvas, 0, 0, WATER_PX, WATER_PX);
  land.globalCompositeOperation = "source-in";
  land.fillStyle = SHALLOWS;
  land.fillRect(0, 0, WATER_PX, WATER_PX);
  ctx.save();
  for (const [spread, strength] of SHELVES) {
    ctx.filter = `blur(${WATER_PX * spread}px)`;
    ctx.globalAlpha = strength;
    ctx.drawImage(land.canvas, 0, 0);
  }
  ctx.restore();
}
