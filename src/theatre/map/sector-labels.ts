/** The sectors' names, each where it hides no other. */

import { TEXT_FONT } from "../../core/fonts.js";
import { gameState } from "../../core/game-state.js";
import type { Point } from "../../core/geometry.js";
import type { Island } from "../../core/island.js";
import { contestedSector } from "../../missions/index.js";
import type { Box } from "./map-key.js";
import { haloText, LABEL_FONT, type MapView } from "./map-view.js";

/** A label's height and its distance from the outline that it stands by. */
const HEIGHT = 12;
const GAP = 9;
const SIDE_GAP = 4;

/**
 * The spots for a label in the order in which they are tried: in a sector its middle, then halfway to each side; then
 * below, above and beside the outline.
 */
function labelSpots({ x, y, points, landmass }: Island, view: MapView, width: number): Point[] {
  const { scaleX, scaleY } = view;
  let west = Infinity;
  let east = -Infinity;
  let north = Infinity;
  let south = -Infinity;
  for (const p of points) {
    west = Math.min(west, p.x);
    east = Math.max(east, p.x);
    north = Math.min(north, p.y);
    south = Math.max(south, p.y);
  }
  const cx = x * scaleX;
  const cy = y * scaleY;
  const [left, right, top, bottom] = [west * scaleX, east * scaleX, north * scaleY, south * scaleY];
  const around = [
    { x: cx, y: bottom + GAP },
    { x: cx, y: top - GAP },
    { x: right + width / 2 + SIDE_GAP, y: cy },
    { x: left - width / 2 - SIDE_GAP, y: cy },
  ];
  if (!landmass) return around;
  const inside = [
    { x: cx, y: cy },
    { x: cx, y: (cy + bottom) / 2 },
    { x: cx, y: (cy + top) / 2 },
    { x: (cx + right) / 2, y: cy },
    { x: (cx + left) / 2, y: cy },
  ];
  return [...inside, ...around];
}

function overlaps(a: Box, b: Box): boolean {
  return a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h;
}

/** `key`: the map's key, which hides what lies under it. */
export function drawSectorLabels(view: MapView, key: Box | null): void {
  const { ctx, theater, w, h } = view;
  const placed: Box[] = key ? [key] : [];
  ctx.textAlign = "center";
  ctx.textBaseline = "middle";
  for (const island of theater.islands) {
    ctx.font = LABEL_FONT;
    const width = ctx.measureText(island.name).width + 4;
    const boxAt = ({ x, y }: Point): Box => ({
      x: x - width / 2,
      y: y - HEIGHT / 2,
      w: width,
      h: HEIGHT,
    });
    const isFree = (spot: Point): boolean => {
      const box = boxAt(spot);
      const isOnMap = box.x >= 0 && box.x + width <= w && box.y >= 0 && box.y + HEIGHT <= h;
      return isOnMap && !placed.some((other) => overlaps(box, other));
    };
    const spots = labelSpots(island, view, width);
    const spot = spots.find(isFree) ?? spots[0];
    placed.push(boxAt(spot));
    const isSecured = gameState.sectorsSecured.includes(island.name);
    haloText(ctx, island.name, spot.x, spot.y, isSecured ? "#ffe08a" : "#ffffff");
    if (contestedSector(island.name)) {
      ctx.font = `700 9px ${TEXT_FONT}`;
      haloText(ctx, "CONTESTED", spot.x, spot.y + 11, "#ffaa00");
    }
  }
}
