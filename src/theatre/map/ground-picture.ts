/**
 * Everything on the theatre map that stays the same from one redraw to the next: sea, grid, relief and the plain
 * borders. It is painted once for each size and then only copied.
 */

import { THEATER_SIZE } from "../../core/constants.js";
import type { ReliefMap } from "../../landscape/relief-map/relief-map.js";
import { outlinePaths } from "./borders.js";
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
/** Islands where there is no relief. */
const PLAIN_LAND = "#5d8a4a";

/** Draws the ground over the whole map; false while the map has no size yet. */
export function drawGround(view: MapView): boolean {
  const { ctx, w, h } = view;
  const { a, b, c, d } = ctx.getTransform();
  const deviceW = Math.round(w * Math.hypot(a, b));
  const deviceH = Math.round(h * Math.hypot(c, d));
  if (deviceW < 2 || deviceH < 2) return false;
  ctx.drawImage(groundPicture(view, deviceW, deviceH), 0, 0, w, h);
  return true;
}

function groundPicture(view: MapView, w: number, h: number): HTMLCanvasElement {
  const relief = view.theater.reliefCanvas;
  const known = pictures.findIndex(
    (picture) => picture.relief === relief && picture.canvas.width === w && picture.canvas.height === h,
  );
  const picture = known >= 0 ? pictures.splice(known, 1)[0] : { relief, canvas: paintGround(view, w, h) };
  pictures.unshift(picture);
  pictures.length = Math.min(pictures.length, KEPT);
  return picture.canvas;
}

/** Paints the ground at a size in device pixels. */
function paintGround(view: MapView, deviceW: number, deviceH: number): HTMLCanvasElement {
  const { w, h, theater } = view;
  const relief = theater.reliefCanvas;
  const ctx = seaCanvas(relief, deviceW, deviceH);
  ctx.scale(deviceW / w, deviceH / h);
  ctx.strokeStyle = "rgba(255, 255, 255, 0.07)";
  ctx.beginPath();
  for (let at = 0; at <= THEATER_SIZE; at += GRID_STEP) {
    const share = at / THEATER_SIZE;
    ctx.moveTo(share * w, 0);
    ctx.lineTo(share * w, h);
    ctx.moveTo(0, share * h);
    ctx.lineTo(w, share * h);
  }
  ctx.lineWidth = 1;
  ctx.stroke();
  if (relief) {
    ctx.imageSmoothingQuality = "high";
    ctx.drawImage(relief.canvas, 0, 0, w, h);
  }
  ctx.lineJoin = "round";
  for (const island of theater.islands) {
    const { land, border } = outlinePaths(view, island);
    ctx.fillStyle = PLAIN_LAND;
    if (!relief) ctx.fill(land);
    ctx.strokeStyle = island.landmass ? "rgba(30, 40, 30, 0.75)" : "rgba(30, 45, 30, 0.85)";
    ctx.stroke(border);
  }
  return ctx.canvas;
}
