/** Where a convoy sets out and by which roads it reaches its town. */

import { chance } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { standingOf } from "../../core/world/island.js";
import { landOf, lineLength, seekRoad, wayFrom } from "../../enemy/index.js";
import type { Ways } from "../../enemy/roads/routes/ways.js";
import { islandNamed } from "../../theatre/index.js";
import { builtIslands } from "../../world/index.js";
import { enemySectorAt, jetTicksTo } from "../flight-now.js";
import type { Placing } from "../tasking.js";
import { isOpenWay, type Way, wayOfLength, waysByRoad } from "./ways-in.js";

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
  way: Way;
}

function* townsInReach(): Generator<"go on", Town[], void> {
  const jet = playerCentre();
  const towns: Town[] = [];
  const villages: Town[] = [];
  for (const piece of [...builtIslands]) {
    for (const { kind, x, y, r } of piece.terrain?.sites ?? []) {
      const at = { x: piece.x + x, y: piece.y + y };
      const distance = away(jet, at);
      const sector = r > 0 && distance >= NEAR && distance <= FAR ? enemySectorAt(at) : null;
      if (sector) (kind === "village" ? villages : towns).push({ ...at, r, sector });
    }
    yield "go on";
  }
  return towns.length > 0 ? towns : villages;
}

const isOutside = (at: Readonly<Point>, town: Town): boolean => away(at, town) >= town.r + IN_THE_OPEN;

/** The enemy's standing motor pools in a town's sector. */
function gatesIn(sector: string): Point[] {
  const island = islandNamed(sector);
  return island ? standingOf(island, "motor_pool").flatMap(({ gate }) => gate ?? []) : [];
}

/** The way from the sector's motor pool that comes nearest to the wanted length; null when none lies right. */
function* wayFromPool(ways: Ways, town: Town, wanted: number): Placing<Way> {
  const land = landOf(town)!;
  let best: Way | null = null;
  let least = Infinity;
  for (const gate of gatesIn(town.sector)) {
    const start = yield* seekRoad(gate, land, GATE_REACH);
    const way = start && isOutside(start, town) ? wayFrom(ways, start) : null;
    yield "go on";
    if (!way || !isOpenWay(way)) continue;
    const length = lineLength(way.pts);
    const off = Math.abs(length - wanted);
    if (length < LEAST_SHARE * wanted || length > MOST_SHARE * wanted || off >= least) continue;
    best = way;
    least = off;
  }
  return best;
}

function* planWay(town: Town, wanted: number): Placing<Way> {
  const ways = yield* waysByRoad(town, town.r, MOST_SHARE * wanted);
  if (!ways) return null;
  const fromPool = yield* wayFromPool(ways, town, wanted);
  return fromPool ?? (yield* wayOfLength(ways, wanted, (start) => isOutside(start, town)));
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
