/** The theatre map's key, in the corner where it hides the least land. */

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

/** Kept from the map's edges, and between the key and the player's marker. */
const MARGIN = 8;
const MARKER_ROOM = 18;
/** The ground is looked at in this many points a side, from a little outside the key's edges. */
const SAMPLES = 7;
const LOOK_ROUND = 10;
/** To hide an airfield or a compound is as bad as this many points of land: small islands would go with them. */
const AIRFIELD_PRICE = 8;
const COMPOUND_PRICE = 2;

export interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}

function holds({ x, y, w, h }: Box, px: number, py: number, margin = 0): boolean {
  return px > x - margin && px < x + w + margin && py > y - margin && py < y + h + margin;
}

/** How much the key would hide there: land, and worse, what stands on it. */
function hiddenBy(box: Box, { theater, scaleX, scaleY }: MapView): number {
  const stepX = (box.w + 2 * LOOK_ROUND) / (SAMPLES - 1);
  const stepY = (box.h + 2 * LOOK_ROUND) / (SAMPLES - 1);
  let hidden = 0;
  for (let i = 0; i < SAMPLES; i++)
    for (let j = 0; j < SAMPLES; j++) {
      const x = (box.x - LOOK_ROUND + i * stepX) / scaleX;
      const y = (box.y - LOOK_ROUND + j * stepY) / scaleY;
      if (theater.islands.some((island) => isLand(island, x, y))) hidden++;
    }
  const isHidden = ({ x, y }: Point): boolean => holds(box, x * scaleX, y * scaleY, LOOK_ROUND);
  for (const { airports, structures } of theater.islands) {
    hidden += AIRFIELD_PRICE * airports.filter(isHidden).length;
    hidden +=
      COMPOUND_PRICE * structures.filter((compound) => !compound.unplaced && isHidden(compound)).length;
  }
  return hidden;
}

/** Where the key goes: the corner where it hides the least, and never the player's marker. */
export function keyBox(view: MapView, player: Point | null): Box {
  const fontSize = keyFontSize(view.h);
  const w = 36 + 8 * fontSize;
  const h = ROWS.length * (fontSize + 6) + 10;
  const right = view.w - w - MARGIN;
  const bottom = view.h - h - MARGIN;
  const corners = [
    { x: MARGIN, y: bottom, w, h },
    { x: right, y: bottom, w, h },
    { x: MARGIN, y: MARGIN, w, h },
    { x: right, y: MARGIN, w, h },
  ];
  const hidesPlayer = (box: Box): boolean =>
    player !== null && holds(box, player.x * view.scaleX, player.y * view.scaleY, MARKER_ROOM);
  let best = corners[0];
  let least = Infinity;
  for (const corner of corners) {
    const hidden = hidesPlayer(corner) ? Infinity : hiddenBy(corner, view);
    if (hidden >= least) continue;
    best = corner;
    least = hidden;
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
