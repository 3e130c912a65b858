/** Draws the particles' pictures at start-up, side by side on one sheet so that one batch can mix them. */

import { Rectangle, Texture } from "pixi.js";
import { particleTextures } from "../../sprite-registry.js";

type Stop = readonly [offset: number, color: string];

const GLOW: readonly Stop[] = [
  [0, "rgba(255, 255, 200, 1)"],
  [0.2, "rgba(255, 200, 50, 0.9)"],
  [0.5, "rgba(255, 100, 0, 0.6)"],
  [1, "rgba(255, 50, 0, 0)"],
];
const GLOW_WHITE: readonly Stop[] = [
  [0, "rgba(255, 255, 255, 1)"],
  [0.2, "rgba(255, 255, 255, 0.9)"],
  [0.5, "rgba(255, 255, 255, 0.6)"],
  [1, "rgba(255, 255, 255, 0)"],
];
const FOAM: readonly Stop[] = [
  [0, "rgba(255, 255, 255, 1)"],
  [0.2, "rgba(230, 245, 255, 0.75)"],
  [0.55, "rgba(190, 225, 255, 0.3)"],
  [1, "rgba(170, 215, 255, 0)"],
];
/** A round puff that thins out towards its rim. */
const PUFF: readonly Stop[] = [
  [0, "rgba(255, 255, 255, 1)"],
  [0.45, "rgba(255, 255, 255, 0.85)"],
  [1, "rgba(255, 255, 255, 0)"],
];

const SHEET_WIDTH = 352;
const SHEET_HEIGHT = 128;
/** Empty px between two pictures, so that neither bleeds into the other. */
const GAP = 8;

function blankCanvas(width: number, height: number): CanvasRenderingContext2D {
  const canvas = document.createElement("canvas");
  canvas.width = width;
  canvas.height = height;
  return canvas.getContext("2d") as CanvasRenderingContext2D;
}

function drawDisc(ctx: CanvasRenderingContext2D, left: number, size: number, stops: readonly Stop[]): void {
  const radius = size / 2;
  const gradient = ctx.createRadialGradient(left + radius, radius, 0, left + radius, radius, radius);
  for (const [offset, color] of stops) gradient.addColorStop(offset, color);
  ctx.fillStyle = gradient;
  ctx.fillRect(left, 0, size, size);
}

/** A ring with a cross in it, in the green of every aim mark: a wide glow under a thin bright line. */
function drawBombIndicator(): Texture {
  const ctx = blankCanvas(64, 64);
  const strokes = [
    { width: 10, color: "rgba(0, 255, 0, 0.15)" },
    { width: 5, color: "rgba(0, 255, 0, 0.3)" },
    { width: 2.5, color: "rgb(204, 255, 204)" },
  ];
  for (const { width, color } of strokes) {
    ctx.lineWidth = width;
    ctx.strokeStyle = color;
    ctx.beginPath();
    ctx.arc(32, 32, 30, 0, 2 * Math.PI);
    ctx.moveTo(32, 5);
    ctx.lineTo(32, 59);
    ctx.moveTo(5, 32);
    ctx.lineTo(59, 32);
    ctx.stroke();
  }
  return Texture.from(ctx.canvas);
}

export function createParticleTextures(): void {
  const ctx = blankCanvas(SHEET_WIDTH, SHEET_HEIGHT);
  const { source } = Texture.from(ctx.canvas);
  let left = 0;
  const picture = (size: number, stops: readonly Stop[]): Texture => {
    drawDisc(ctx, left, size, stops);
    const texture = new Texture({ source, frame: new Rectangle(left, 0, size, size) });
    left += size + GAP;
    return texture;
  };
  particleTextures.foam = picture(128, FOAM);
  particleTextures.glow = picture(64, GLOW);
  particleTextures.glowWhite = picture(64, GLOW_WHITE);
  particleTextures.puff = picture(64, PUFF);
  particleTextures.bombIndicator = drawBombIndicator();
}
