/** The sectors' names, each where it hides no other. */

import { TEXT_FONT } from "../../core/fonts.js";
import { gameState } from "../../core/game-state.js";
import type { Point } from "../../core/geometry.js";
import type { Island } from "../../core/island.js";
import { contestedSector } from "../../missions/index.js";
import { haloText, LABEL_FONT, type MapView } from "./map-view.js";

/** A label's height and its distance from the outline that it stands by. */
const HEIGHT = 12;
const GAP = 9;
const SIDE_GAP = 4;

interface Box {
  x: number;
  y: number;
  w: number;
}

/** The spots for a label in the order in which they are tried: a sector's middle, then below, above and beside. */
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
  const around = [
    { x: cx, y: south * scaleY + GAP },
    { x: cx, y: north * scaleY - GAP },
    { x: east * scaleX + width / 2 + SIDE_GAP, y: cy },
    { x: west * scaleX - width / 2 - SIDE_GAP, y: cy },
  ];
  return landmass ? [{ x: cx, y: cy }, ...around] : around;
}

function overlaps(a: Box, b: Box): boolean {
  return Math.abs(a.x - b.x) < (a.w + b.w) / 2 && Math.abs(a.y - b.y) < HEIGHT;
}

export function drawSectorLabels(view: MapView): void {
  const { ctx, theater, w, h } = view;
  const placed: Box[] = [];
  ctx.textAlign = "center";
  ctx.textBaseline = "middle";
  for (const island of theater.islands) {
    ctx.font = LABEL_FONT;
    const width = ctx.measureText(island.name).width + 4;
    const isFree = ({ x, y }: Point): boolean =>
      x - width / 2 >= 0 &&
      x + width / 2 <= w &&
      y - HEIGHT / 2 >= 0 &&
      y + HEIGHT / 2 <= h &&
      !placed.some((other) => overlaps({ x, y, w: width }, other));
    const spots = labelSpots(island, view, width);
    const spot = spots.find(isFree) ?? spots[0];
    placed.push({ ...spot, w: width });
    const isSecured = gameState.sectorsSecured.includes(island.name);
    haloText(ctx, island.name, spot.x, spot.y, isSecured ? "#ffe08a" : "#ffffff");
    if (contestedSector(island.name)) {
      ctx.font = `700 9px ${TEXT_FONT}`;
      haloText(ctx, "CONTESTED", spot.x, spot.y + 11, "#ffaa00");
    }
  }
}
