/** The theatre map's key, in the corner where it hides the least land. */

import { TEXT_FONT } from "../../core/fonts.js";
import type { Point } from "../../core/geometry.js";
import { pointInPolygon } from "../../landscape/index.js";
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

/** Kept from the map's edges, and from the player's marker. */
const MARGIN = 8;
const MARKER_ROOM = 18;
/** Points a side at which the ground under the key is looked at. */
const SAMPLES = 5;

function landUnder({ theater, scaleX, scaleY }: MapView, box: Point, width: number, height: number): number {
  let land = 0;
  for (let i = 0; i < SAMPLES; i++)
    for (let j = 0; j < SAMPLES; j++) {
      const x = (box.x + (width * (i + 0.5)) / SAMPLES) / scaleX;
      const y = (box.y + (height * (j + 0.5)) / SAMPLES) / scaleY;
      if (theater.islands.some((island) => pointInPolygon(x, y, island.points))) land++;
    }
  return land;
}

/** The key's top-left corner; of equally good corners the bottom left, then the others. */
function keyCorner(view: MapView, width: number, height: number, marker: Point | null): Point {
  const right = view.w - width - MARGIN;
  const bottom = view.h - height - MARGIN;
  const corners = [
    { x: MARGIN, y: bottom },
    { x: right, y: bottom },
    { x: MARGIN, y: MARGIN },
    { x: right, y: MARGIN },
  ];
  const hidesMarker = ({ x, y }: Point): boolean =>
    marker !== null &&
    marker.x > x - MARKER_ROOM &&
    marker.x < x + width + MARKER_ROOM &&
    marker.y > y - MARKER_ROOM &&
    marker.y < y + height + MARKER_ROOM;
  let best = corners[0];
  let least = Infinity;
  for (const corner of corners) {
    const land = hidesMarker(corner) ? Infinity : landUnder(view, corner, width, height);
    if (land >= least) continue;
    best = corner;
    least = land;
  }
  return best;
}

/** `marker`: where the player's marker stands on the map. */
export function drawMapKey(view: MapView, marker: Point | null): void {
  const { ctx, h } = view;
  const fontSize = Math.max(9, Math.min(12, Math.round(h / 55)));
  const row = fontSize + 6;
  const width = 11 * fontSize;
  const height = ROWS.length * row + 10;
  const { x, y } = keyCorner(view, width, height, marker);
  ctx.beginPath();
  ctx.roundRect(x, y, width, height, 5);
  ctx.fillStyle = "rgba(250, 251, 252, 0.9)";
  ctx.fill();
  ctx.strokeStyle = "rgba(30, 40, 52, 0.35)";
  ctx.lineWidth = 1;
  ctx.stroke();
  ctx.textAlign = "left";
  ctx.textBaseline = "middle";
  ctx.font = `${fontSize}px ${TEXT_FONT}`;
  ROWS.forEach(([icon, label, look], i) => {
    const rowY = y + 5 + row * (i + 0.5);
    mapIcon(ctx, icon, x + 14, rowY, look);
    ctx.fillStyle = "#1f2328";
    ctx.fillText(label, x + 28, rowY);
  });
}
