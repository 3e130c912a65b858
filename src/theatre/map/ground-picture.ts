/**
 * Everything on the theatre map that stays the same from one redraw to the next: sea, grid and relief. It is painted
 * once for each size and then only copied.
 */

import { THEATER_SIZE } from "../../core/constants.js";
import type { ReliefMap } from "../../landscape/relief-map.js";
import type { MapView } from "./map-view.js";
import { seaCanvas } from "./sea.js";

interface GroundPicture {
  relief: ReliefMap | null;
  canvas: HTMLCanvasElement;
}

/** The latest pictures, the newest first: the laptop's, a room's and the cockpit's map each have a size of their own. */
const pictures: GroundPicture[] = [];
const KEPT = 3;

const GRID_STEP = 50_000;

/** Draws the ground over the whole map; false while the map has no size yet. */
export function drawGround({ ctx, theater, w, h }: MapView): boolean {
  const { a, b, c, d } = ctx.getTransform();
  const deviceW = Math.round(w * Math.hypot(a, b));
  const deviceH = Math.round(h * Math.hypot(c, d));
  if (deviceW < 2 || deviceH < 2) return false;
  ctx.drawImage(groundPicture(theater.reliefCanvas, deviceW, deviceH, deviceW / w), 0, 0, w, h);
  return true;
}

/** `pixel`: how many of the picture's pixels make one of the map's own units. */
function groundPicture(relief: ReliefMap | null, w: number, h: number, pixel: number): HTMLCanvasElement {
  const known = pictures.findIndex(
    (picture) => picture.relief === relief && picture.canvas.width === w && picture.canvas.height === h,
  );
  const picture =
    known >= 0 ? pictures.splice(known, 1)[0] : { relief, canvas: paintGround(relief, w, h, pixel) };
  pictures.unshift(picture);
  pictures.length = Math.min(pictures.length, KEPT);
  return picture.canvas;
}

function paintGround(relief: ReliefMap | null, w: number, h: number, pixel: number): HTMLCanvasElement {
  const ctx = seaCanvas(relief, w, h);
  ctx.strokeStyle = "rgba(255, 255, 255, 0.07)";
  ctx.lineWidth = pixel;
  ctx.beginPath();
  for (let at = 0; at <= THEATER_SIZE; at += GRID_STEP) {
    const share = at / THEATER_SIZE;
    ctx.moveTo(share * w, 0);
    ctx.lineTo(share * w, h);
    ctx.moveTo(0, share * h);
    ctx.lineTo(w, share * h);
  }
  ctx.stroke();
  if (relief) {
    ctx.imageSmoothingQuality = "high";
    ctx.drawImage(relief.canvas, 0, 0, w, h);
  }
  return ctx.canvas;
}
