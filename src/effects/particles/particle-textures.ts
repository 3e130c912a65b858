/** Draws the particles' pictures at start-up, side by side on one sheet so that one batch can mix them. */

import { CanvasSource, Rectangle, Texture } from "pixi.js";
import { chance } from "../../core/chance.js";
import { particleTextures } from "../../core/pictures/sprite-registry.js";
import { newCanvas } from "../../core/screen/new-canvas.js";
import { paintDisc, type Stop } from "../drawing/painted-sheet.js";

const GLOW: readonly Stop[] = [
  [0, "rgba(255, 255, 200, 1)"],
  [0.2, "rgba(255, 200, 50, 0.9)"],
  [0.5, "rgba(255, 100, 0, 0.6)"],
  [1, "rgba(255, 50, 0, 0)"],
];
/** A round puff that thins out towards its rim. */
const PUFF: readonly Stop[] = [
  [0, "rgba(255, 255, 255, 1)"],
  [0.45, "rgba(255, 255, 255, 0.85)"],
  [1, "rgba(255, 255, 255, 0)"],
];

const FOAM_SIZE = 256;
const SHEET_WIDTH = 480;
const SHEET_HEIGHT = FOAM_SIZE;
/** Empty px between two pictures, so that neither bleeds into the other. */
const GAP = 8;

/** Soft dots strewn over a round patch, dense in its middle; `paint` gives a dot's colour `r` of the way to the rim. */
function strewDots(
  ctx: CanvasRenderingContext2D,
  count: number,
  density: number,
  size: readonly [least: number, more: number],
  paint: (r: number) => readonly Stop[],
): void {
  const rim = FOAM_SIZE / 2;
  for (let i = 0; i < count; i++) {
    const r = chance() ** density;
    const direction = 2 * Math.PI * chance();
    const radius = size[0] + size[1] * chance() ** 2;
    const reach = r * (rim - radius);
    const x = rim + reach * Math.cos(direction);
    const y = rim + reach * Math.sin(direction);
    const gradient = ctx.createRadialGradient(x, y, 0, x, y, radius);
    for (const [offset, color] of paint(r)) gradient.addColorStop(offset, color);
    ctx.fillStyle = gradient;
    ctx.fillRect(x - radius, y - radius, 2 * radius, 2 * radius);
  }
}

/** A patch of foam: lumps of bubbles, torn open so that the water shows through like lace. */
function drawFoam(ctx: CanvasRenderingContext2D): void {
  strewDots(ctx, 420, 0.7, [3, 20], (r) => [
    [0, `rgba(255, 255, 255, ${(0.1 + 0.3 * chance()) * (1 - 0.88 * r) ** 0.6})`],
    [1, "rgba(225, 242, 252, 0)"],
  ]);
  ctx.globalCompositeOperation = "destination-out";
  strewDots(ctx, 260, 0.5, [2, 13], () => [
    [0, "rgba(0, 0, 0, 0.75)"],
    [0.6, "rgba(0, 0, 0, 0.5)"],
    [1, "rgba(0, 0, 0, 0)"],
  ]);
  ctx.globalCompositeOperation = "source-over";
}

export function createParticleTextures(): void {
  const ctx = newCanvas(SHEET_WIDTH, SHEET_HEIGHT);
  drawFoam(ctx);
  // Most particles are a few pixels wide: without mipmaps they would flicker.
  const source = new CanvasSource({ resource: ctx.canvas, autoGenerateMipmaps: true });
  particleTextures.foam = new Texture({ source, frame: new Rectangle(0, 0, FOAM_SIZE, FOAM_SIZE) });
  let left = FOAM_SIZE + GAP;
  const disc = (size: number, stops: readonly Stop[]): Texture => {
    paintDisc(ctx, left, size, 0, stops);
    const texture = new Texture({ source, frame: new Rectangle(left, 0, size, size) });
    left += size;
    return texture;
  };
  particleTextures.glow = disc(64, GLOW);
  particleTextures.puff = disc(64, PUFF);
}
