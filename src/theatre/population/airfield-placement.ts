/** Finds room for an island's airfields: level ground inside the coast, clear of water and of every compound. */

import { AIRPORT_HEADINGS } from "../../core/airfields/airfield-layouts.js";
import { airportFootprintOffsets, inAirport, makeAirport } from "../../core/airfields/airport-geometry.js";
import { gameState } from "../../core/campaign/game-state.js";
import type { Point } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { removeCompounds } from "../balance/removal.js";
import type { Site } from "./site.js";
import { isClear } from "./spots.js";

const TRIES = 400;
/** Two airfields of one island lie this far apart at least, world units. */
const APART = 5000;
const NEIGHBOUR_MARGIN = 150;
/** The outline is grown by this share when it is tried on the ground. */
const FOOTPRINT_SLACK = 1.08;

/** The only heading of campaigns from before airfields had several. */
const FIRST_HEADING = 305;

/** One airfield's direction and distance from the island's centre at an attempt: angle, and share of the reach. */
type Aim = (airfield: number, attempt: number) => { angle: number; reach: number };

interface AirfieldSearch {
  site: Site;
  aim: Aim;
  drawHeading: () => number;
  /** How far an airfield's outline reaches from its centre at any heading. */
  reach: number;
}

/** Sectors from the second mission on have their airfields on opposite sides, across one of the diagonals. */
function pairedAim(site: Site, count: number): Aim {
  const random = new SeededRandom(`${site.island.seed}-airport-pairs`);
  const first = random.next() < 0.5 ? -Math.PI / 4 : (-3 * Math.PI) / 4;
  const diagonals = [first, first + Math.PI];
  if (random.next() < 0.5) diagonals.reverse();
  if (count === 1)
    return (_airfield, attempt) => ({
      angle: random.next() * Math.PI * 2,
      reach: Math.min(0.6, 0.02 + attempt * 0.0025) * random.next(),
    });
  return (airfield, attempt) => {
    const spread = attempt < 250 ? 0.45 : 1.6;
    const angle = diagonals[airfield] + (random.next() * 2 - 1) * spread * 0.55;
    if (attempt < 150) return { angle, reach: random.range(0.35, 0.65) };
    return { angle, reach: attempt < 300 ? random.range(0.2, 0.75) : random.range(0.12, 0.5) };
  };
}

/** Elsewhere a first of two lies in the north, the second in the south. */
function freeAim({ random }: Site, count: number): Aim {
  return (airfield, attempt) => {
    const [from, to] = count !== 2 ? [0, 2] : airfield === 0 ? [1.2, 1.8] : [0.2, 0.8];
    const angle = random.range(from * Math.PI, to * Math.PI);
    return { angle, reach: attempt < 200 ? random.range(0.4, 0.75) : random.range(0, 0.4) };
  };
}

function spotAt({ island }: Site, { angle, reach }: ReturnType<Aim>): Point {
  return {
    x: island.x + Math.cos(angle) * reach * island.size,
    y: island.y + Math.sin(angle) * reach * island.size,
  };
}

/** How many corners of the outline, with some slack, lie inland. */
function cornersInland(site: Site, { x, y }: Point, heading: number): number {
  return airportFootprintOffsets(heading).filter((corner) =>
    site.isInland(x + corner.x * FOOTPRINT_SLACK, y + corner.y * FOOTPRINT_SLACK),
  ).length;
}

function dryMargin(search: AirfieldSearch): number {
  return search.reach * 1.25 + 150;
}

function compoundDistance(search: AirfieldSearch): number {
  return search.reach * 1.1 + 500;
}

function fits(search: AirfieldSearch, spot: Point, heading: number): boolean {
  const { site } = search;
  const { x, y } = spot;
  const { airports, structures } = site.island;
  if (cornersInland(site, spot, heading) < 4 || !site.isDry(x, y, dryMargin(search))) return false;
  if (!isClear(structures, x, y, compoundDistance(search))) return false;
  const corners = airportFootprintOffsets(heading);
  return airports.every(
    (other) =>
      Math.hypot(other.x - x, other.y - y) >= APART &&
      !corners.some((corner) => inAirport(other, x + corner.x, y + corner.y, NEIGHBOUR_MARGIN)),
  );
}

function addAirport({ island }: Site, { x, y }: Point, heading: number): void {
  island.airports.push(makeAirport(`${island.name}-AP${island.airports.length + 1}`, x, y, heading));
}

/** Places up to `count` airfields; the first one always finds its ground. */
export function placeAirfields(site: Site, count: number): void {
  const headings = gameState.airportHeadings ? AIRPORT_HEADINGS : [FIRST_HEADING];
  const turns = new SeededRandom(`${site.island.seed}-airport-heading`);
  const isPaired = site.sector !== null && gameState.mission >= 2 && Boolean(gameState.airportPairs);
  const search: AirfieldSearch = {
    site,
    aim: isPaired ? pairedAim(site, count) : freeAim(site, count),
    drawHeading: () =>
      headings.length > 1 ? headings[Math.floor(turns.next() * headings.length)] : FIRST_HEADING,
    reach: Math.max(
      ...headings.flatMap((heading) => airportFootprintOffsets(heading).map((p) => Math.hypot(p.x, p.y))),
    ),
  };
  for (let airfield = 0; airfield < count; airfield++) {
    for (let attempt = 0; attempt < TRIES; attempt++) {
      const spot = spotAt(site, search.aim(airfield, attempt));
      const heading = search.drawHeading();
      if (!fits(search, spot, heading)) continue;
      addAirport(site, spot, heading);
      break;
    }
    if (site.island.airports.length === 0) clearGroundForFirst(search, count);
  }
}

/** Level ground inland, dry all round: as good as it gets for a field that needs any. */
const BEST_GROUND = 6;

/** 0 in the water or by the great landform, else more for every corner that lies inland. */
function groundQuality(search: AirfieldSearch, spot: Point, heading: number): number {
  const { site } = search;
  if (!site.isInland(spot.x, spot.y) || !site.isDry(spot.x, spot.y, 0)) return 0;
  const corners = cornersInland(site, spot, heading);
  const isDryAround = corners === 4 && site.isDry(spot.x, spot.y, dryMargin(search));
  return isDryAround ? BEST_GROUND : 1 + corners;
}

/**
 * Without its airfield a sector could never be secured: where none fits, the compounds make way for it. It takes
 * the first good ground, else the best of the spots tried, else the island's centre.
 */
function clearGroundForFirst(search: AirfieldSearch, count: number): void {
  const { site } = search;
  const aim = freeAim(site, count);
  let best = { spot: { x: site.island.x, y: site.island.y }, heading: FIRST_HEADING, quality: 0 };
  for (let attempt = 0; attempt < TRIES && best.quality < BEST_GROUND; attempt++) {
    const spot = spotAt(site, aim(0, attempt));
    const heading = search.drawHeading();
    const quality = groundQuality(search, spot, heading);
    if (quality > best.quality) best = { spot, heading, quality };
  }
  const { x, y } = best.spot;
  const { island } = site;
  const inTheWay = island.structures.filter(
    (compound) => !isClear([compound], x, y, compoundDistance(search)),
  );
  removeCompounds(island, new Set(inTheWay));
  addAirport(site, best.spot, best.heading);
}
