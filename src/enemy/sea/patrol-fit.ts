/**
 * Moves the circles on which ships and boats patrol clear of land, once per vessel. Generation only made sure that
 * each spawns at sea. No random draws: the rest of a theatre stays as it is.
 */

import { away } from "../../core/geometry.js";
import type { Vessel } from "../../core/world/world-target.js";
import { insideShore } from "../../world/index.js";
import { HULL_KINDS } from "./hull-kinds.js";
import { vesselTurnR } from "./steer-vessel.js";
import { COAST, SEP } from "./vessel-clearances.js";

/** Radii are tried in these steps of the first one, outward before inward. */
const RADIUS_STEP = 0.04;
const RADIUS_STEPS = 24;
/** Points of the circle lie at most this far apart, world units, and there are at least so many. */
const POINT_GAP = 150;
const LEAST_POINTS = 48;
/** Places tried on half a turn round an island. */
const ROUND_STEPS = 24;
/** Open water is looked for in rings round a vessel, world units, this many ways on each. */
const RING = 500;
const FARTHEST = 20_000;
const WAYS = 16;
/** Hulls begin at least so far from each other. */
const APART = 2 * SEP;

/** No land on the circle nor `margin` either side of it. Rivers count as land: no circle runs up one. */
function isClear({ islandCenterX: x, islandCenterY: y }: Vessel, radius: number, margin: number): boolean {
  const points = Math.max(LEAST_POINTS, Math.ceil((2 * Math.PI * radius) / POINT_GAP));
  for (let i = 0; i < points; i++) {
    const angle = (2 * Math.PI * i) / points;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    // Counted, since a sum of margins may fall just short of the outer ring.
    for (let ring = -1; ring <= 1; ring++) {
      const r = radius + ring * margin;
      if (insideShore(x + cos * r, y + sin * r)) return false;
    }
  }
  return true;
}

/** The clear radius nearest to the vessel's own; 0 when there is none. */
function clearRadius(vessel: Vessel, margin: number): number {
  const first = vessel.patrolRadius;
  const fits = (radius: number): boolean => radius > 2 * margin && isClear(vessel, radius, margin);
  if (fits(first)) return first;
  for (let k = 1; k <= RADIUS_STEPS; k++) {
    if (fits(first * (1 + RADIUS_STEP * k))) return first * (1 + RADIUS_STEP * k);
    if (fits(first * (1 - RADIUS_STEP * k))) return first * (1 - RADIUS_STEP * k);
  }
  return 0;
}

/** Sea at a point and `margin` round it. */
function isSea(x: number, y: number, margin: number): boolean {
  const corners = [0, -margin, margin].flatMap((dx) => [0, -margin, margin].map((dy) => [x + dx, y + dy]));
  return corners.every(([cornerX, cornerY]) => !insideShore(cornerX, cornerY));
}

/** Generation kept a vessel off its own island's land, not off the next one's: it goes round to the nearest sea. */
function leaveLand(vessel: Vessel, margin: number): void {
  const { islandCenterX, islandCenterY } = vessel;
  const dx = vessel.x - islandCenterX;
  const dy = vessel.y - islandCenterY;
  for (let step = 0; step <= 2 * ROUND_STEPS; step++) {
    const angle = (Math.ceil(step / 2) * (step % 2 === 0 ? 1 : -1) * Math.PI) / ROUND_STEPS;
    const x = islandCenterX + dx * Math.cos(angle) - dy * Math.sin(angle);
    const y = islandCenterY + dx * Math.sin(angle) + dy * Math.cos(angle);
    if (!isSea(x, y, margin)) continue;
    vessel.x = x;
    vessel.y = y;
    return;
  }
}

/** The nearest open water in which a vessel can sail its tightest circle; false when there is none about. */
function patrolNearby(vessel: Vessel, margin: number): boolean {
  const { x, y, islandCenterX, islandCenterY } = vessel;
  const radius = vesselTurnR(vessel);
  for (let reach = 0; reach <= FARTHEST; reach += RING)
    for (let way = 0; way < (reach === 0 ? 1 : WAYS); way++) {
      const angle = (2 * Math.PI * way) / WAYS;
      vessel.islandCenterX = x + Math.cos(angle) * reach;
      vessel.islandCenterY = y + Math.sin(angle) * reach;
      if (!isClear(vessel, radius, margin)) continue;
      vessel.patrolRadius = radius;
      return true;
    }
  vessel.islandCenterX = islandCenterX;
  vessel.islandCenterY = islandCenterY;
  return false;
}

/** Puts a vessel on its circle, headed along it, as near to its bearing as there is room between the others. */
function joinCircle(vessel: Vessel, others: readonly Vessel[]): void {
  const { islandCenterX: x, islandCenterY: y, patrolRadius: radius, patrolDir } = vessel;
  const bearing = Math.atan2(vessel.y - y, vessel.x - x);
  const isFree = (): boolean => others.every((other) => other === vessel || away(vessel, other) > APART);
  for (let step = 0; step === 0 || (step <= 2 * ROUND_STEPS && !isFree()); step++) {
    const angle = bearing + (Math.ceil(step / 2) * (step % 2 === 0 ? 1 : -1) * Math.PI) / ROUND_STEPS;
    vessel.x = x + Math.cos(angle) * radius;
    vessel.y = y + Math.sin(angle) * radius;
    vessel.rotation = vessel.hd = angle + (patrolDir * Math.PI) / 2;
  }
}

/**
 * Fits one vessel's circle, clear of the coast if it can be, else of its own hull. Where islands lie too close for any
 * circle round its own, it patrols a spot between them; without room for that either it holds its place. It begins apart
 * from all the others afloat.
 */
export function fitSeaPatrol(vessel: Vessel, others: readonly Vessel[] = []): void {
  if (vessel.patrolFitted || !vessel.patrolRadius) return;
  vessel.patrolFitted = true;
  const { margin: hull } = HULL_KINDS[vessel.type];
  const coast = Math.max(hull, COAST);
  vessel.patrolRadius = clearRadius(vessel, coast) || clearRadius(vessel, hull);
  if (vessel.patrolRadius === 0 && !patrolNearby(vessel, coast) && !patrolNearby(vessel, hull)) {
    leaveLand(vessel, hull);
    return;
  }
  joinCircle(vessel, others);
}
