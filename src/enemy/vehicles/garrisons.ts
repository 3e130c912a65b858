/** Where an island's tanks and vehicles are stationed: round its compounds, in its towns, or on patrol. */

import type { Airport } from "../../core/airfields/airport.js";
import { inAirport } from "../../core/airfields/airport-geometry.js";
import type { Point } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import type { Island } from "../../core/world/island.js";
import type { Compound, LandUnit } from "../../core/world/world-target.js";
import type { Settlement, TerrainData } from "../../terrain/terrain-data.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { landAt, ownsPoint } from "../../world/index.js";

/** How far the one patrolling unit of each kind ranges, and how far a tank at a town's edge, world units. */
const PATROL_ROAM = 5000;
const TOWN_ROAM = 220;

/** A place with parked units round it: they stand from `near` to `far` off its middle. */
interface Anchor {
  x: number;
  y: number;
  near: number;
  far: number;
  parked: number;
}
const ANCHOR_UNITS = 3;
/** Share of the units that park at an anchor while one has room; the others go to the towns. */
const ANCHOR_SHARE = 0.4;
const PARKING_TRIES = 30;
/** Parked units keep this far off every airfield, world units. */
const AIRFIELD_MARGIN = 40;

function anchorsOf(structures: readonly Compound[], airports: readonly Airport[]): Anchor[] {
  const compounds = structures.filter((compound) => !compound.unplaced);
  return [
    ...compounds.map(({ x, y }) => ({ x, y, near: 470, far: 590, parked: 0 })),
    ...airports.map(({ gate }) => ({ x: gate.x, y: gate.y, near: 140, far: 320, parked: 0 })),
  ];
}

/** The first tank, the first supply truck and the first gun truck drive all over the island. */
function patrolOf(units: readonly LandUnit[]): Set<LandUnit | undefined> {
  return new Set([
    units.find((unit) => unit.type === "ground" && !unit.vehicle),
    units.find((unit) => unit.vehicle === "supply_truck"),
    units.find((unit) => unit.vehicle === "gun_truck"),
  ]);
}

function isOnAirfield(airports: readonly Airport[], x: number, y: number): boolean {
  return airports.some((airport) => inAirport(airport, x, y, AIRFIELD_MARGIN));
}

/** Stations every land unit of an island; `isFit` says whether a point is inland and dry. */
export function assignGarrisons(
  units: readonly LandUnit[],
  structures: readonly Compound[],
  airports: readonly Airport[],
  random: SeededRandom,
  isFit: (x: number, y: number) => boolean,
): void {
  const anchors = anchorsOf(structures, airports);
  const patrol = patrolOf(units);
  const isFree = (x: number, y: number): boolean => isFit(x, y) && !isOnAirfield(airports, x, y);
  for (const unit of units) {
    if (patrol.has(unit)) {
      unit.garrison = "patrol";
      unit.roam = PATROL_ROAM;
      continue;
    }
    unit.garrison = "town";
    const open = anchors.filter((anchor) => anchor.parked < ANCHOR_UNITS);
    if (open.length === 0 || random.next() >= ANCHOR_SHARE) continue;
    park(unit, open[Math.floor(random.next() * open.length)], random, isFree);
  }
}

/** Stands a unit on an anchor's ring, facing out; without a free spot it stays the town's. */
function park(
  unit: LandUnit,
  anchor: Anchor,
  random: SeededRandom,
  isFree: (x: number, y: number) => boolean,
): void {
  for (let attempt = 0; attempt < PARKING_TRIES; attempt++) {
    const angle = random.next() * Math.PI * 2;
    const reach = anchor.near + random.next() * (anchor.far - anchor.near);
    const x = anchor.x + Math.cos(angle) * reach;
    const y = anchor.y + Math.sin(angle) * reach;
    if (!isFree(x, y)) continue;
    Object.assign(unit, {
      x,
      y,
      garrison: "base",
      parked: true,
      heading: angle,
      rotation: angle + Math.PI / 2,
    });
    anchor.parked++;
    return;
  }
}

/** A larger settlement draws more of the garrison. */
const SITE_WEIGHT: Readonly<Record<Settlement["kind"], number>> = { city: 4, town: 2.5, village: 1 };
const TOWN_TRIES = 40;

/**
 * Moves the town units that stand on a newly built piece into its settlements, once. A unit under orders stays
 * where it has driven.
 */
export function townGarrison(piece: TerrainPiece, data: TerrainData): void {
  const sites = data.sites.filter((site) => site.r > 0);
  if (sites.length === 0) return;
  // A sea island is its own piece and holds its units itself.
  const owner = piece.sector ?? (piece as Island);
  for (const unit of owner.groundTargets ?? []) {
    if (unit.garrison !== "town" || unit.townPlaced || unit.moved || !ownsPoint(piece, unit)) continue;
    const random = new SeededRandom(`${unit.id}-town`);
    settle(unit, pickSite(sites, random), piece, owner.airports, random);
    unit.townPlaced = true;
  }
}

function pickSite(sites: readonly Settlement[], random: SeededRandom): Settlement {
  const total = sites.reduce((sum, site) => sum + SITE_WEIGHT[site.kind], 0);
  let rest = random.next() * total;
  for (const site of sites) {
    rest -= SITE_WEIGHT[site.kind];
    if (rest <= 0) return site;
  }
  return sites[0];
}

/** A tank goes to the settlement's edge, a vehicle into its streets, and neither onto the airfield beside it. */
function settle(
  unit: LandUnit,
  site: Settlement,
  piece: TerrainPiece,
  airports: readonly Airport[],
  random: SeededRandom,
): void {
  const centre: Point = { x: piece.x + site.x, y: piece.y + site.y };
  for (let attempt = 0; attempt < TOWN_TRIES; attempt++) {
    const angle = random.next() * Math.PI * 2;
    const share = unit.vehicle ? random.next() * 0.6 : 1.1 + random.next() * 0.3;
    const x = centre.x + Math.cos(angle) * site.r * share;
    const y = centre.y + Math.sin(angle) * site.r * share;
    if (!landAt(x, y) || !ownsPoint(piece, { x, y }) || isOnAirfield(airports, x, y)) continue;
    unit.x = x;
    unit.y = y;
    if (unit.vehicle) {
      const leash = { ...centre, r: site.r * 1.3 + 250 };
      Object.assign(unit, { leash, road: null, noRoad: false });
    } else Object.assign(unit, { homeX: x, homeY: y, roam: TOWN_ROAM });
    return;
  }
}
