/** Where a convoy sets out and by which roads it reaches its town. */

import { chance } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { standingOf } from "../../core/world/island.js";
import type { VehicleRoute } from "../../core/world/world-target.js";
import {
  byLength,
  isBridgeDown,
  landOf,
  nearestRoad,
  placesAt,
  searchWays,
  wayFrom,
} from "../../enemy/index.js";
import { theaterManager } from "../../theatre/index.js";
import { builtIslands } from "../../world/index.js";
import { away, enemySectorAt, jetTicksTo } from "../flight-now.js";
import type { Placing } from "../tasking.js";

/** The town, from the jet, world units. */
const NEAR = 10 * PIXELS_PER_MILE;
const FAR = 22 * PIXELS_PER_MILE;
/** The convoy begins this far outside the town, and at least so much of the wanted way before it, world units. */
const IN_THE_OPEN = 1500;
const LEAST_SHARE = 0.55;
const MOST_SHARE = 1.4;
/** A motor pool's gate this near a road can send it out, world units. */
const GATE_REACH = 600;
const TRIES = 6;

export interface Town extends Point {
  r: number;
  sector: string;
}

export interface ConvoyPlan {
  town: Town;
  way: Pick<VehicleRoute, "pts" | "k" | "bridges">;
}

function* townsInReach(): Generator<"go on", Town[], void> {
  const jet = playerCentre();
  const towns: Town[] = [];
  const villages: Town[] = [];
  for (const piece of [...builtIslands]) {
    for (const { kind, x, y, r } of piece.terrain?.sites ?? []) {
      const at = { x: piece.x + x, y: piece.y + y };
      const distance = away(jet, at);
      const sector = r > 0 && distance >= NEAR && distance <= FAR ? enemySectorAt(at.x, at.y) : null;
      if (sector) (kind === "village" ? villages : towns).push({ ...at, r, sector });
    }
    yield "go on";
  }
  return towns.length > 0 ? towns : villages;
}

function lengthOf(pts: readonly number[]): number {
  let length = 0;
  for (let k = 2; k < pts.length; k += 2) length += Math.hypot(pts[k] - pts[k - 2], pts[k + 1] - pts[k - 1]);
  return length;
}

/** The enemy's standing motor pools in a town's sector. */
function gatesIn(sector: string): Point[] {
  const island = theaterManager.islands.find(({ name }) => name === sector);
  return island ? standingOf(island, "motor_pool").flatMap(({ gate }) => gate ?? []) : [];
}

/** A way of about the wanted length: from a motor pool if one lies right, else from wherever it is exactly so long. */
function* planWay(town: Town, wanted: number): Placing<ConvoyPlan["way"]> {
  const land = landOf(town.x, town.y);
  const goal = land ? nearestRoad(town, land, town.r) : null;
  if (!land || !goal) return null;
  const ways = yield* searchWays(goal, byLength, MOST_SHARE * wanted);
  if (!ways) return null;
  const isOutside = (at: Readonly<Point>): boolean => away(at, town) >= town.r + IN_THE_OPEN;
  const isOpen = (way: ConvoyPlan["way"] | null): way is ConvoyPlan["way"] =>
    way !== null && way.k.length > 2 && !way.bridges.some(isBridgeDown);
  const fromPools = gatesIn(town.sector)
    .map((gate) => nearestRoad(gate, land, GATE_REACH))
    .flatMap((place) => (place && isOutside(place) ? (wayFrom(ways, place) ?? []) : []))
    .filter(isOpen)
    .filter(({ pts }) => {
      const length = lengthOf(pts);
      return length >= LEAST_SHARE * wanted && length <= MOST_SHARE * wanted;
    });
  const off = ({ pts }: ConvoyPlan["way"]): number => Math.abs(lengthOf(pts) - wanted);
  if (fromPools.length > 0) return fromPools.reduce((a, b) => (off(b) < off(a) ? b : a));
  const starts = placesAt(ways, wanted).filter(isOutside);
  while (starts.length > 0) {
    const [start] = starts.splice(Math.floor(chance() * starts.length), 1);
    const way = wayFrom(ways, start);
    if (isOpen(way)) return way;
  }
  return null;
}

/** `margin`: ticks by which the jet can be at the town before the convoy; `speed` and `length` are the convoy's own. */
export function* planConvoy(margin: number, speed: number, length: number): Placing<ConvoyPlan> {
  const towns = yield* townsInReach();
  for (let tries = 0; tries < TRIES && towns.length > 0; tries++) {
    const [town] = towns.splice(Math.floor(chance() * towns.length), 1);
    const way = yield* planWay(town, (jetTicksTo(town) + margin) * speed + town.r + length);
    if (way) return { town, way };
    yield "go on";
  }
  return null;
}
