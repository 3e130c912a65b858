/** The theatre map's key, where it hides no airfield and no enemy, and the least land. */

import type { Point } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import { TEXT_FONT } from "../../core/screen/fonts.js";
import { isLand } from "./borders.js";
import { type IconLook, type MapIcon, mapIcon } from "./map-icons.js";
import type { MapView } from "./map-view.js";

const ROWS: readonly [MapIcon, string, IconLook?][] = [
  ["jet", "YOUR POSITION"],
  ["carrier", "CARRIER"],
  ["route", "CARRIER ROUTE"],
  ["airfield", "AIRFIELD"],
  ["city_hq", "CITY HQ"],
  ["compound", "MILITARY SITE"],
  ["compound", "DESTROYED", { live: false }],
];

/** Kept from the map's edges, and between the key and the player's marker and every other symbol. */
const MARGIN = 8;
const MARKER_ROOM = 18;
const MARK_ROOM = 6;
/** The ground is looked at in this many points a side, from a little outside the key's edges. */
const SAMPLES = 7;
const LOOK_ROUND = 10;
/**
 * Corners are the key's places. Elsewhere at the edge it must hide so many points of land less, and farther in it goes
 * only when there is no other place.
 */
const OFF_CORNER = 4;
const OFF_EDGE = 100;
/** Places tried across the map and down it. */
const PLACES = 16;

export interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}

function holds({ x, y, w, h }: Box, px: number, py: number, margin = 0): boolean {
  return px > x - margin && px < x + w + margin && py > y - margin && py < y + h + margin;
}

/** Points of land that the key would hide there. */
function landUnder(box: Box, { theater, scaleX, scaleY }: MapView): number {
  const stepX = (box.w + 2 * LOOK_ROUND) / (SAMPLES - 1);
  const stepY = (box.h + 2 * LOOK_ROUND) / (SAMPLES - 1);
  let hidden = 0;
  for (let i = 0; i < SAMPLES; i++)
    for (let j = 0; j < SAMPLES; j++) {
      const x = (box.x - LOOK_ROUND + i * stepX) / scaleX;
      const y = (box.y - LOOK_ROUND + j * stepY) / scaleY;
      if (theater.islands.some((island) => isLand(island, x, y))) hidden++;
    }
  return hidden;
}

/** A place for the key, and what it costs to go there. */
interface Place extends Box {
  price: number;
}

function places(view: MapView): Place[] {
  const fontSize = keyFontSize(view.h);
  const w = 36 + 8 * fontSize;
  const h = ROWS.length * (fontSize + 6) + 10;
  const across = (view.w - w - 2 * MARGIN) / PLACES;
  const down = (view.h - h - 2 * MARGIN) / PLACES;
  const found: Place[] = [];
  for (let i = 0; i <= PLACES; i++)
    for (let j = PLACES; j >= 0; j--) {
      const edges = Number(i % PLACES === 0) + Number(j % PLACES === 0);
      const price = [OFF_EDGE, OFF_CORNER, 0][edges];
      found.push({ x: MARGIN + i * across, y: MARGIN + j * down, w, h, price });
    }
  return found.sort((a, b) => a.price - b.price);
}

/** Where the key goes: over no symbol. A small map may be too crowded for it. */
export function keyBox(view: MapView, player: Point | null): Box | null {
  const { theater, sites, scaleX, scaleY } = view;
  const marks: Point[] = [...sites, ...theater.islands.flatMap(({ airports }) => airports)];
  let best: Place | null = null;
  let least = Infinity;
  for (const place of places(view)) {
    if (place.price >= least) break;
    const isUnder = ({ x, y }: Point, margin: number): boolean =>
      holds(place, x * scaleX, y * scaleY, margin);
    if ((player && isUnder(player, MARKER_ROOM)) || marks.some((mark) => isUnder(mark, MARK_ROOM))) continue;
    const cost = place.price + landUnder(place, view);
    if (cost >= least) continue;
    best = place;
    least = cost;
  }
  return best;
}

function keyFontSize(mapHeight: number): number {
  return clamp(Math.round(mapHeight / 55), 9, 12);
}

export function drawMapKey(ctx: CanvasRenderingContext2D, { x, y, w, h }: Box): void {
  const row = (h - 10) / ROWS.length;
  ctx.beginPath();
  ctx.roundRect(x, y, w, h, 5);
  ctx.fillStyle = "rgba(250, 251, 252, 0.9)";
  ctx.fill();
  ctx.strokeStyle = "rgba(30, 40, 52, 0.35)";
  ctx.lineWidth = 1;
  ctx.stroke();
  ctx.textAlign = "left";
  ctx.textBaseline = "middle";
  ctx.font = `${row - 6}px ${TEXT_FONT}`;
  ROWS.forEach(([icon, label, look], i) => {
    const rowY = y + 5 + row * (i + 0.5);
    mapIcon(ctx, icon, x + 14, rowY, look);
    ctx.fillStyle = "#1f2328";
    ctx.fillText(label, x + 28, rowY);
  });
}
