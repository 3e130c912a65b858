/** The theatre's edge: a glowing red line on the ground, seen where the view comes near it. */

import { Graphics } from "pixi.js";
import { THEATER_SIZE, VIEW_SQUASH } from "../../core/constants.js";
import { camera, view } from "../../core/screen/camera.js";
import { terrainTileLayer, worldLayer } from "../../core/screen/layers.js";
import { now } from "../../core/time/clock.js";
import { builtIslands, terrainLiftAt } from "../../world/index.js";

/** The line shows when the view comes this near, world units. */
const MARGIN = 2000;
/** It is drawn so far past the view that it lasts for seconds of flight. */
const REACH = 8000;
const POINT_EVERY = 250;
/** The line lies on the ground this far inside the edge. */
const INSET = 200;
const PULSE_MS = 450;
const STROKES = [
  { width: 90, alpha: 0.1, color: 0xff2010 },
  { width: 36, alpha: 0.22, color: 0xff3020 },
  { width: 12, alpha: 0.55, color: 0xff4030 },
  { width: 4, alpha: 0.95, color: 0xffb0a0 },
] as const;

let line: Graphics | null = null;

function edgeLine(): Graphics {
  if (!line) {
    line = new Graphics({ label: "theatreEdge" });
    worldLayer.addChildAt(line, worldLayer.getChildIndex(terrainTileLayer) + 1);
  }
  return line;
}

const inset = (edge: number): number => (edge === 0 ? INSET : THEATER_SIZE - INSET);

/** One side of the square from `from` to `to`: along x at a fixed y, or along y at a fixed x. */
function drawEdge(graphics: Graphics, edge: number, alongX: boolean, from: number, to: number): void {
  const start = Math.max(0, Math.floor(from / POINT_EVERY) * POINT_EVERY);
  const end = Math.min(THEATER_SIZE, to);
  if (end <= start) return;
  const points: number[] = [];
  for (let at = start; ; at = Math.min(end, at + POINT_EVERY)) {
    if (alongX) points.push(at, edge - terrainLiftAt(at, inset(edge)));
    else points.push(edge, at - terrainLiftAt(inset(edge), at));
    if (at === end) break;
  }
  for (const { width, alpha, color } of STROKES) {
    graphics.poly(points, false).stroke({ width, alpha, color, cap: "round", join: "round" });
  }
}

/** Where the line has been drawn, round which theatre, and on how many built pieces of land. */
const drawn = { left: 0, right: 0, top: 0, bottom: 0, size: 0, pieces: 0 };

/** Draws what lies round the view. */
function drawLine(graphics: Graphics): void {
  drawn.left = camera.x - REACH;
  drawn.right = camera.x + view.w + REACH;
  drawn.top = camera.y - REACH;
  drawn.bottom = camera.y + view.h / VIEW_SQUASH + REACH;
  drawn.size = THEATER_SIZE;
  drawn.pieces = builtIslands.length;
  graphics.clear();
  for (const edge of [0, THEATER_SIZE]) {
    if (drawn.top < edge && drawn.bottom > edge) drawEdge(graphics, edge, true, drawn.left, drawn.right);
    if (drawn.left < edge && drawn.right > edge) drawEdge(graphics, edge, false, drawn.top, drawn.bottom);
  }
}

export function drawBoundary(): void {
  const left = camera.x - MARGIN;
  const right = camera.x + view.w + MARGIN;
  const top = camera.y - MARGIN;
  const bottom = camera.y + view.h / VIEW_SQUASH + MARGIN;
  const isInside = left > 0 && right < THEATER_SIZE && top > 0 && bottom < THEATER_SIZE;
  if (isInside) {
    if (line) line.visible = false;
    return;
  }
  const graphics = edgeLine();
  graphics.visible = true;
  graphics.alpha = 0.75 + 0.25 * Math.sin(now() / PULSE_MS);
  const isInReach = left > drawn.left && right < drawn.right && top > drawn.top && bottom < drawn.bottom;
  if (!isInReach || THEATER_SIZE !== drawn.size || builtIslands.length !== drawn.pieces) drawLine(graphics);
}
