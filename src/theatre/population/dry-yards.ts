/**
 * Takes compounds out of the water and ports off the rivers. This comes last, and draws nothing: whatever was placed by
 * how far they are, the highways among it, stays where saves know it.
 */

import { inAirport } from "../../core/airfields/airport-geometry.js";
import { COMPOUND_UPM } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import type { Island } from "../../core/world/island.js";
import type { Compound } from "../../core/world/world-target.js";
import { berthPort, layoutCompound } from "../../enemy/index.js";
import { pointInPolygon } from "../../landscape/index.js";
import { headingFacing } from "./placers.js";
import { dryTest, quayInland, shoresOf } from "./site.js";
import { isClear, nearestSpot } from "./spots.js";

/** The waterline wanders by as much as this, world units. */
const WATERLINE = 45;
/** No water is drawn this near to a compound's middle: a river would end there. */
const DRY_R = 414;
/** Nearer to a river than this a port looks for another berth: the ground is levelled there. */
const LEVEL_R = 748;
/** What a moved compound keeps free: to the shore, to rivers, other compounds and airfields, world units. */
const BEACH = 120;
const RIVERSIDE = 850;
const ROOM = 1000;
const AIRFIELD_MARGIN = 600;
/** Units parked round a compound stand this near to its middle, world units. */
const GARRISON_R = 600;
/** And no nearer than this. */
const YARD_R = 450;

/** The corners of a compound's yard, grown by a margin, and the middles of its sides. */
export function yardEdge({ type, rot }: Compound, { x, y }: Point, margin: number): Point[] {
  const pad = compoundSprites.layouts[type]?.pad;
  if (!pad) return [];
  const halfW = (pad.w / 2) * COMPOUND_UPM + margin;
  const halfH = (pad.h / 2) * COMPOUND_UPM + margin;
  const cos = Math.cos(rot);
  const sin = Math.sin(rot);
  return [-1, 0, 1].flatMap((u) =>
    [-1, 0, 1].map((v) => ({
      x: x + u * halfW * cos - v * halfH * sin,
      y: y + u * halfW * sin + v * halfH * cos,
    })),
  );
}

/** True when a compound's whole yard would lie on land, so far from the shore at least. */
function isYardOnLand({ points, landmass }: Island, compound: Compound, at: Point, margin: number): boolean {
  const isLand = ({ x, y }: Point): boolean =>
    pointInPolygon(x, y, points) || (landmass !== null && pointInPolygon(x, y, landmass.outline));
  return yardEdge(compound, at, margin).every(isLand);
}

/** True where a compound buries a river, or comes so near to one. */
export function buriesRiver(
  { riverIndex }: Pick<Island, "riverIndex">,
  { x, y }: Point,
  within = LEVEL_R,
): boolean {
  return riverIndex !== null && !riverIndex.empty && riverIndex.bankDistance(x, y) < within;
}

/** True when no other compound and no airfield is near. */
function hasRoom({ structures, airports }: Island, compound: Compound, { x, y }: Point): boolean {
  const others = structures.filter((other) => other !== compound);
  return isClear(others, x, y, ROOM) && !airports.some((field) => inAirport(field, x, y, AIRFIELD_MARGIN));
}

/** True for a place that holds a compound's whole yard, with room round it. */
export function fitsAt(island: Island, compound: Compound, at: Point): boolean {
  return (
    isYardOnLand(island, compound, at, BEACH) &&
    dryTest(island)(at.x, at.y, RIVERSIDE) &&
    hasRoom(island, compound, at)
  );
}

/** The units parked round a compound go where it went from a place, onto dry ground beside its yard. */
export function bringGarrison(island: Island, from: Point, { x, y }: Point): void {
  const isDry = dryTest(island);
  const isFit = (atX: number, atY: number): boolean =>
    pointInPolygon(atX, atY, island.points) &&
    isDry(atX, atY, WATERLINE) &&
    Math.hypot(atX - x, atY - y) > YARD_R &&
    !island.airports.some((field) => inAirport(field, atX, atY, WATERLINE));
  for (const unit of island.groundTargets) {
    if (!unit.parked || Math.hypot(unit.x - from.x, unit.y - from.y) > GARRISON_R) continue;
    const spot = { x: unit.x + x - from.x, y: unit.y + y - from.y };
    Object.assign(unit, isFit(spot.x, spot.y) ? spot : nearestSpot(spot, isFit));
  }
}

/** To the nearest ground that holds its whole yard. */
function moveInland(island: Island, compound: Compound): void {
  const spot = nearestSpot(compound, (x, y) => fitsAt(island, compound, { x, y }));
  if (spot) layoutCompound(compound, spot.x, spot.y, compound.rotDeg);
}

/** A point of the shore, and where the water lies from there. */
interface Berth extends Point {
  seaX: number;
  seaY: number;
}

/** Along a shore a port is tried in such steps, as far as this from where it stood, world units. */
const BERTH_STEP = 100;
const FARTHEST_BERTH = 8000;

/** The shore on a port's water, the nearest first. */
function berthsRound(island: Island, port: Compound): Berth[] {
  const { x: cx, y: cy, beachPoints, landmass } = island;
  const sectorShores = shoresOf(island.points).filter(({ lake }) => lake === Boolean(port.lake));
  const berths = landmass
    ? sectorShores.flatMap(({ from, to, nx, ny }) =>
        pointsAlong(from, to).map((at) => ({ ...at, seaX: nx, seaY: ny })),
      )
    : beachPoints.flatMap((from, i) =>
        pointsAlong(from, beachPoints[(i + 1) % beachPoints.length]).map((at) => ({
          ...at,
          seaX: at.x - cx,
          seaY: at.y - cy,
        })),
      );
  const away = ({ x, y }: Point): number => Math.hypot(x - port.x, y - port.y);
  return berths.filter((berth) => away(berth) < FARTHEST_BERTH).sort((a, b) => away(a) - away(b));
}

function pointsAlong(from: Point, to: Point): Point[] {
  const steps = Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / BERTH_STEP);
  return Array.from({ length: steps }, (_, step) => ({
    x: from.x + ((to.x - from.x) * step) / steps,
    y: from.y + ((to.y - from.y) * step) / steps,
  }));
}

/** Along its shore to the nearest place beside the river. */
function slidePort(island: Island, port: Compound): void {
  const { x, y, frameIndex, rotDeg } = port;
  const onLand = (px: number, py: number): boolean => pointInPolygon(px, py, island.points);
  for (const berth of berthsRound(island, port)) {
    if (buriesRiver(island, berth, RIVERSIDE)) continue;
    Object.assign(port, { x: berth.x, y: berth.y, frameIndex: headingFacing(berth.seaX, berth.seaY) });
    berthPort(port, onLand, quayInland(island));
    if (!buriesRiver(island, port, RIVERSIDE) && hasRoom(island, port, port)) return;
  }
  port.frameIndex = frameIndex;
  layoutCompound(port, x, y, rotDeg);
}

/** True for a compound whose yard lies in the sea or on a river. */
export function standsInWater(island: Island, compound: Compound): boolean {
  // Those beside a runway were measured out when they were placed.
  if (compound.unplaced || compound.airport) return false;
  if (compound.type === "marina") return buriesRiver(island, compound, DRY_R);
  return !isYardOnLand(island, compound, compound, WATERLINE);
}

/** Moves every such compound of an island. */
export function dryYards(island: Island): void {
  for (const compound of island.structures) {
    const isPort = compound.type === "marina";
    if (!(isPort ? buriesRiver(island, compound) : standsInWater(island, compound))) continue;
    const from = { x: compound.x, y: compound.y };
    if (isPort) slidePort(island, compound);
    else moveInland(island, compound);
    bringGarrison(island, from, compound);
  }
}
