/** The campaign map: the whole theatre on one square, for the laptop, the cockpit and every wall. */

import { THEATER_SIZE } from "../../core/constants.js";
import { gameState } from "../../core/game-state.js";
import type { Island } from "../../core/island.js";
import { contestedSector } from "../../missions/index.js";
import { lakeSlit, mapLake } from "../../world/index.js";
import type { TheaterManager } from "../theater-manager.js";
import { drawCarrier, drawCarrierRoute, drawLiveMarks, drawPlayerMarker, playerPose } from "./friendlies.js";
import { mapIcon } from "./map-icons.js";
import { drawMapKey } from "./map-key.js";
import { type MapOptions, type MapView, mapView } from "./map-view.js";
import { drawRemnantHints } from "./remnant-hints.js";
import { seaCanvas } from "./sea.js";
import { drawSectorLabels } from "./sector-labels.js";

const GRID_STEP = 50_000;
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
  if (drawSea(view)) {
    drawGrid(view);
    if (theater.reliefCanvas) {
      ctx.imageSmoothingQuality = "high";
      ctx.drawImage(theater.reliefCanvas.canvas, 0, 0, w, h);
    }
    drawOutlines(view, selected);
    drawSites(view);
    if (hints) drawRemnantHints(view);
    drawCarrierRoute(view);
    drawCarrier(view);
    drawSectorLabels(view);
    if (live) drawLiveMarks(view);
    const pose = playerPose(view);
    if (pose) drawPlayerMarker(view, pose);
    if (!live) drawMapKey(view, pose && { x: pose.x * view.scaleX, y: pose.y * view.scaleY });
  }
  ctx.restore();
}

/** False while the map has no size yet: there is nothing to draw on. */
function drawSea({ ctx, theater, w, h }: MapView): boolean {
  const { a, b, c, d } = ctx.getTransform();
  const deviceW = Math.round(w * Math.hypot(a, b));
  const deviceH = Math.round(h * Math.hypot(c, d));
  if (deviceW < 2 || deviceH < 2) return false;
  ctx.drawImage(seaCanvas(theater.reliefCanvas, deviceW, deviceH), 0, 0, w, h);
  return true;
}

function drawGrid({ ctx, w, h, scaleX, scaleY }: MapView): void {
  ctx.strokeStyle = "rgba(255, 255, 255, 0.07)";
  ctx.lineWidth = 1;
  ctx.beginPath();
  for (let at = 0; at <= THEATER_SIZE; at += GRID_STEP) {
    ctx.moveTo(at * scaleX, 0);
    ctx.lineTo(at * scaleX, h);
    ctx.moveTo(0, at * scaleY);
    ctx.lineTo(w, at * scaleY);
  }
  ctx.stroke();
}

function traceOutline({ ctx, scaleX, scaleY }: MapView, { points }: Island): void {
  ctx.beginPath();
  for (const { x, y } of points) ctx.lineTo(x * scaleX, y * scaleY);
  ctx.closePath();
}

/** A sector on the lake leaves the slit out that ties the lake to the outline: it is no shore. */
function traceShores(view: MapView, island: Island): void {
  if (!mapLake) {
    traceOutline(view, island);
    return;
  }
  const { ctx, scaleX, scaleY } = view;
  const { points } = island;
  ctx.beginPath();
  points.forEach((a, i) => {
    const b = points[(i + 1) % points.length];
    if (lakeSlit(a, b)) return;
    ctx.moveTo(a.x * scaleX, a.y * scaleY);
    ctx.lineTo(b.x * scaleX, b.y * scaleY);
  });
}

/** Every sector's border; those that are ours, contested or selected stand out over their neighbours'. */
function drawOutlines(view: MapView, selected: Island | null): void {
  const { ctx, theater, lineK } = view;
  const isOurs = ({ name }: Island): boolean => gameState.sectorsSecured.includes(name);
  const stands = (island: Island): boolean =>
    island === selected || isOurs(island) || contestedSector(island.name);
  const ground = theater.reliefCanvas ? null : "#5d8a4a";
  for (const island of theater.islands) {
    const fill = island === selected ? "rgba(255, 255, 255, 0.28)" : ground;
    if (fill) {
      traceOutline(view, island);
      ctx.fillStyle = fill;
      ctx.fill();
    }
    if (stands(island)) continue;
    traceShores(view, island);
    ctx.strokeStyle = island.landmass ? "rgba(30, 40, 30, 0.75)" : "rgba(30, 45, 30, 0.85)";
    ctx.lineWidth = 1;
    ctx.stroke();
  }
  const standing = theater.islands.filter((island) => stands(island) && island !== selected);
  for (const island of selected ? [...standing, selected] : standing) {
    const isContested = contestedSector(island.name);
    traceShores(view, island);
    ctx.strokeStyle = isContested ? CONTESTED : "#fff";
    ctx.lineWidth = (isContested || isOurs(island) ? 3 : 2) * lineK;
    ctx.stroke();
  }
}

/** Airfields, and the enemy's compounds as far as they have been located. */
function drawSites({ ctx, theater, scaleX, scaleY, iconK }: MapView): void {
  for (const { airports, structures } of theater.islands) {
    for (const { x, y } of airports) mapIcon(ctx, "airfield", x * scaleX, y * scaleY, { scale: iconK });
    for (const { type, x, y, alive, unplaced } of structures)
      if (!unplaced)
        mapIcon(ctx, type === "city_hq" ? "city_hq" : "compound", x * scaleX, y * scaleY, { live: alive });
  }
}
