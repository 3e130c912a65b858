/** The sectors' names, each where it hides no other. */

import { gameState } from "../../core/game-state.js";
import type { Point } from "../../core/geometry.js";
import type { Island } from "../../core/island.js";
import { contestedSector } from "../../missions/index.js";
import type { Box } from "./map-key.js";
import { haloText, type MapView, setMapType } from "./map-view.js";

/** A label's height and its distance from the outline that it stands by. */
const HEIGHT = 12;
const GAP = 9;
const SIDE_GAP = 4;

/**
 * The spots for a label in the order in which they are tried: in a sector its middle, then halfway to each side; then
 * below, above and beside the outline.
 */
function labelSpots({ x, y, points, landmass }: Island, view: MapView, width: number): Point[] {
  const { scaleX, scaleY, lineK } = view;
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
    { x: cx, y: bottom + GAP * lineK },
    { x: cx, y: top - GAP * lineK },
    { x: right + width / 2 + SIDE_GAP * lineK, y: cy },
    { x: left - width / 2 - SIDE_GAP * lineK, y: cy },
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
  const { ctx, theater, w, h, lineK } = view;
  const height = HEIGHT * lineK;
  const placed: Box[] = key ? [key] : [];
  ctx.textAlign = "center";
  ctx.textBaseline = "middle";
  for (const island of theater.islands) {
    setMapType(view);
    const width = ctx.measureText(island.name).width + 4;
    const boxAt = ({ x, y }: Point): Box => ({
      x: x - width / 2,
      y: y - height / 2,
      w: width,
      h: height,
    });
    const isFree = (spot: Point): boolean => {
      const box = boxAt(spot);
      const isOnMap = box.x >= 0 && box.x + width <= w && box.y >= 0 && box.y + height <= h;
      return isOnMap && !placed.some((other) => overlaps(box, other));
    };
    const spots = labelSpots(island, view, width);
    const spot = spots.find(isFree) ?? spots[0];
    placed.push(boxAt(spot));
    const isSecured = gameState.sectorsSecured.includes(island.name);
    haloText(view, island.name, spot.x, spot.y, isSecured ? "#ffe08a" : "#ffffff");
    if (contestedSector(island.name)) {
      setMapType(view, 9, 700);
      haloText(view, "CONTESTED", spot.x, spot.y + 11 * lineK, "#ffaa00");
    }
  }
}
