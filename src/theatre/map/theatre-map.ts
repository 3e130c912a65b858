/** The campaign map: the whole theatre on one square, for the laptop, the cockpit and every wall. */

import { gameState } from "../../core/game-state.js";
import type { Island } from "../../core/island.js";
import { pointInPolygon } from "../../landscape/index.js";
import type { Lake, Vertex } from "../../landscape/landmass/landmass.js";
import { contestedSector } from "../../missions/index.js";
import { lakeSlit, mapLake } from "../../world/index.js";
import type { TheaterManager } from "../theater-manager.js";
import { drawCarrier, drawCarrierRoute, drawLiveMarks, drawPlayerMarker, playerPose } from "./friendlies.js";
import { drawGround } from "./ground-picture.js";
import { mapIcon } from "./map-icons.js";
import { drawMapKey, keyBox } from "./map-key.js";
import { type MapOptions, type MapView, mapView } from "./map-view.js";
import { drawRemnantHints } from "./remnant-hints.js";
import { drawSectorLabels } from "./sector-labels.js";

const CONTESTED = "#ffaa00";

export function drawTheaterMap(
  theater: TheaterManager,
  ctx: CanvasRenderingContext2D,
  w: number,
  h: number,
  live: boolean,
  hints: boolean,
  options: MapOptions,
): void {
  const view = mapView(theater, ctx, w, h, live, options);
  const selected = options.noSelect ? null : theater.selectedIsland;
  ctx.save();
  if (drawGround(view)) {
    drawOutlines(view, selected);
    drawSites(view);
    if (hints) drawRemnantHints(view);
    drawCarrierRoute(view);
    drawCarrier(view);
    const player = playerPose(view);
    const key = live ? null : keyBox(view, player);
    drawSectorLabels(view, key);
    if (live) drawLiveMarks(view);
    if (player) drawPlayerMarker(view, player);
    if (key) drawMapKey(ctx, key);
  }
  ctx.restore();
}

function traceOutline({ ctx, scaleX, scaleY }: MapView, { points }: Island): void {
  ctx.beginPath();
  for (const { x, y } of points) ctx.lineTo(x * scaleX, y * scaleY);
  ctx.closePath();
}

/** Borders over the lake's box are followed in steps of this length, world units. */
const BORDER_STEP = 500;

/** True when an edge may run through the lake: its own shore does not. */
function mayCross({ x0, y0, x1, y1 }: Lake, a: Vertex, b: Vertex): boolean {
  if (a.lake && b.lake) return false;
  return (
    Math.max(a.x, b.x) > x0 && Math.min(a.x, b.x) < x1 && Math.max(a.y, b.y) > y0 && Math.min(a.y, b.y) < y1
  );
}

function isInLake({ x0, y0, x1, y1, pts }: Lake, x: number, y: number): boolean {
  return x > x0 && x < x1 && y > y0 && y < y1 && pointInPolygon(x, y, pts);
}

/** Sectors meet in the middle of mission 2's lake, and a slit ties it to the outline: neither shows on the water. */
function traceAroundLake({ ctx, scaleX, scaleY }: MapView, { points }: Island, lake: Lake): void {
  ctx.beginPath();
  let isDrawing = false;
  for (let i = 0; i < points.length; i++) {
    const a = points[i];
    const b = points[(i + 1) % points.length];
    if (lakeSlit(a, b)) {
      isDrawing = false;
      continue;
    }
    if (!isDrawing) ctx.moveTo(a.x * scaleX, a.y * scaleY);
    isDrawing = true;
    const crosses = mayCross(lake, a, b);
    const steps = crosses ? Math.ceil(Math.hypot(b.x - a.x, b.y - a.y) / BORDER_STEP) : 1;
    for (let step = 1; step <= steps; step++) {
      const x = a.x + ((b.x - a.x) * step) / steps;
      const y = a.y + ((b.y - a.y) * step) / steps;
      if (crosses && isInLake(lake, x, y)) ctx.moveTo(x * scaleX, y * scaleY);
      else ctx.lineTo(x * scaleX, y * scaleY);
    }
  }
}

function traceBorder(view: MapView, island: Island): void {
  if (mapLake) traceAroundLake(view, island, mapLake);
  else traceOutline(view, island);
}

/** Every sector's border; those that are ours, contested or selected stand out over their neighbours'. */
function drawOutlines(view: MapView, selected: Island | null): void {
  const { ctx, theater, lineK } = view;
  const isOurs = ({ name }: Island): boolean => gameState.sectorsSecured.includes(name);
  const stands = (island: Island): boolean =>
    island === selected || isOurs(island) || contestedSector(island.name);
  const ground = theater.reliefCanvas ? null : "#5d8a4a";
  ctx.lineJoin = "bevel";
  for (const island of theater.islands) {
    const fill = island === selected ? "rgba(255, 255, 255, 0.28)" : ground;
    if (fill) {
      traceOutline(view, island);
      ctx.fillStyle = fill;
      ctx.fill();
    }
    if (stands(island)) continue;
    traceBorder(view, island);
    ctx.strokeStyle = island.landmass ? "rgba(30, 40, 30, 0.75)" : "rgba(30, 45, 30, 0.85)";
    ctx.lineWidth = 1;
    ctx.stroke();
  }
  const standing = theater.islands.filter((island) => stands(island) && island !== selected);
  for (const island of selected ? [...standing, selected] : standing) {
    const isContested = contestedSector(island.name);
    traceBorder(view, island);
    ctx.strokeStyle = isContested ? CONTESTED : "#fff";
    ctx.lineWidth = (isContested || isOurs(island) ? 3 : 2) * lineK;
    ctx.stroke();
  }
}

/** The enemy's compounds as far as they have been located, and over them the airfields that they crowd round. */
function drawSites({ ctx, theater, scaleX, scaleY, iconK }: MapView): void {
  for (const { airports, structures } of theater.islands) {
    for (const { type, x, y, alive, unplaced } of structures)
      if (!unplaced)
        mapIcon(ctx, type === "city_hq" ? "city_hq" : "compound", x * scaleX, y * scaleY, { live: alive });
    for (const { x, y } of airports) mapIcon(ctx, "airfield", x * scaleX, y * scaleY, { scale: iconK });
  }
}
