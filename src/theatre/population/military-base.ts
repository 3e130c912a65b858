/** An island's military base round one of its depots, its radar, its coastal battery and a command bunker. */

import { gameState } from "../../core/campaign/game-state.js";
import type { Point } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { compoundsOf } from "../../core/world/island.js";
import type { Compound, CompoundType } from "../../core/world/world-target.js";
import { newCompound, snapTo45 } from "../../enemy/index.js";
import { drawHeading } from "./placers.js";
import { hasLayout, type Site } from "./site.js";
import { findSpot, isClear } from "./spots.js";

/** The base's compounds stand this far apart at least, and not much farther, world units. */
const GAP = 1300;
const BASE_REACH = GAP + 600;
/** From this try on a search takes tighter spots. */
const LENIENT_FROM = 200;

/** The room that a compound wants on an island. */
interface Room {
  tries: number;
  /** How far from the island's middle, as shares of its size. */
  from: number;
  to: number;
  /** To the nearest water, world units. */
  dry: number;
  /** To the island's other compounds, world units; from some try on it makes do with less. */
  apart: number;
  leastApart: number;
  lenientFrom: number;
}
const DEPOT: Omit<Room, "tries"> = {
  from: 0,
  to: 0.6,
  dry: 1250,
  apart: 2500,
  leastApart: 1600,
  lenientFrom: LENIENT_FROM,
};
const RADAR_STATION: Room = {
  tries: 400,
  from: 0.1,
  to: 0.7,
  dry: 900,
  apart: 2200,
  leastApart: 1400,
  lenientFrom: LENIENT_FROM,
};
const COMMAND_BUNKER: Room = {
  tries: 600,
  from: 0.1,
  to: 0.6,
  dry: 1000,
  apart: 2200,
  leastApart: 1500,
  lenientFrom: 300,
};

function findRoom(site: Site, random: SeededRandom, room: Room): Point | null {
  const fits = (x: number, y: number, attempt: number): boolean => {
    const apart = attempt < room.lenientFrom ? room.apart : room.leastApart;
    return site.isInland(x, y) && site.isDry(x, y, room.dry) && isClear(site.island.structures, x, y, apart);
  };
  return findSpot(site, random, room.tries, room.from, room.to, fits);
}

function addCompound(
  site: Site,
  type: CompoundType,
  suffix: string | number,
  { x, y }: Point,
  random: SeededRandom,
): Compound {
  const id = `${site.island.name}-${type}-${suffix}`;
  const compound = newCompound(type, id, x, y, drawHeading(random), site.destroyed);
  site.island.structures.push(compound);
  return compound;
}

/** What the base adds to its depot, by the island's zone. */
function wantedCompounds({ zone, sector, isLarge }: Site): CompoundType[] {
  if (sector) {
    if (zone === 2) return ["motor_pool"];
    return zone === 3 ? ["motor_pool", "ammo_storage"] : ["motor_pool", "motor_pool", "ammo_storage"];
  }
  if (zone === 3) return ["motor_pool"];
  return isLarge ? ["motor_pool", "motor_pool", "ammo_storage"] : ["motor_pool", "ammo_storage"];
}

/** Sea islands and the second mission's sectors have a base, except in the easiest zones. */
export function placeMilitaryBase(site: Site): void {
  const { island, zone, sector } = site;
  const inMission2 = gameState.mission === 2;
  if (site.held || !gameState.militaryBases || (sector && !inMission2) || zone < (inMission2 ? 2 : 3)) return;
  const random = new SeededRandom(`${island.seed}-base`);
  const anchor = baseAnchor(site, random, inMission2);
  if (!anchor) return;
  anchor.base = true;
  placeBaseCompounds(site, anchor, random, inMission2 ? 400 : 120);
  placeRadarStation(site, random);
  if (!sector && hasLayout("coastal_battery")) placeCoastalBattery(site, random);
}

/** The compound that the base grows from: a depot, its own if the island has none, or a command post. */
function baseAnchor(site: Site, random: SeededRandom, inMission2: boolean): Compound | null {
  const [depot] = compoundsOf(site.island, "supply_depot");
  if (depot) return depot;
  const spot = findRoom(site, random, { ...DEPOT, tries: inMission2 ? 600 : 200 });
  if (spot) return addCompound(site, "supply_depot", "b", spot, random);
  if (!inMission2) return null;
  return compoundsOf(site.island, "command_post")[0] ?? null;
}

function placeBaseCompounds(site: Site, anchor: Compound, random: SeededRandom, tries: number): void {
  const parts = [anchor];
  const count: Partial<Record<CompoundType, number>> = {};
  for (const type of wantedCompounds(site)) {
    const number = (count[type] ?? 0) + 1;
    count[type] = number;
    const spot = spotBeside(site, parts, random, tries);
    if (!spot) continue;
    const compound = addCompound(site, type, number, spot, random);
    compound.base = true;
    parts.push(compound);
  }
}

/** Room next to one of the base's compounds. */
function spotBeside(
  site: Site,
  parts: readonly Compound[],
  random: SeededRandom,
  tries: number,
): Point | null {
  for (let attempt = 0; attempt < tries; attempt++) {
    const from = parts[Math.floor(random.next() * parts.length)];
    const angle = random.next() * Math.PI * 2;
    const reach = GAP + random.next() * (attempt < LENIENT_FROM ? 500 : 1200);
    const x = from.x + Math.cos(angle) * reach;
    const y = from.y + Math.sin(angle) * reach;
    if (
      site.isInland(x, y) &&
      site.isDry(x, y, 900) &&
      isClear(site.island.structures, x, y, GAP) &&
      !isClear(parts, x, y, BASE_REACH)
    )
      return { x, y };
  }
  return null;
}

/** The early-warning radar that calls the island's fighters. */
function placeRadarStation(site: Site, random: SeededRandom): void {
  const { airTargets } = site.island;
  if (airTargets.length === 0) return;
  const spot = findRoom(site, random, RADAR_STATION);
  if (!spot) return;
  const station = addCompound(site, "radar_station", 1, spot, random);
  for (const fighter of airTargets) fighter.station = station;
}

/** Anti-ship missiles on one of the island's farthest headlands, launchers towards the sea. */
function placeCoastalBattery(site: Site, random: SeededRandom): void {
  const { x: cx, y: cy, beachPoints, structures } = site.island;
  const reachOf = (p: Point): number => Math.hypot(p.x - cx, p.y - cy);
  const headlands = [...beachPoints]
    .sort((a, b) => reachOf(b) - reachOf(a))
    .slice(0, Math.max(3, Math.round(0.15 * beachPoints.length)));
  for (let attempt = 0; attempt < 40; attempt++) {
    const head = headlands[Math.floor(random.next() * headlands.length)];
    const reach = reachOf(head);
    const outX = (head.x - cx) / reach;
    const outY = (head.y - cy) / reach;
    const spot = firstDrySpotInland(site, head, outX, outY);
    if (!spot || !isClear(structures, spot.x, spot.y, attempt < 20 ? 1800 : 1300)) continue;
    const battery = addCompound(site, "coastal_battery", 1, spot, random);
    battery.rotDeg = snapTo45((Math.atan2(outX, -outY) * 180) / Math.PI);
    return;
  }
}

/** Walks from a headland towards the island's middle until the ground is inland and dry, then a little further. */
function firstDrySpotInland(site: Site, head: Point, outX: number, outY: number): Point | null {
  const STEP = 25;
  const FURTHER = 300;
  for (let walked = 0; walked <= 200 * STEP; walked += STEP) {
    const x = head.x - outX * walked;
    const y = head.y - outY * walked;
    if (!site.isInland(x, y) || !site.isDry(x, y, 300)) continue;
    const spot = { x: x - outX * FURTHER, y: y - outY * FURTHER };
    return site.isInland(spot.x, spot.y) ? spot : null;
  }
  return null;
}

/** Every hard sector of the second mission gets one; balancing leaves only the last. */
export function placeCommandBunker(site: Site): void {
  const isHard = gameState.mission === 2 && site.zone === 4;
  if (!isHard || site.held || !gameState.militaryBases || !hasLayout("command_bunker")) return;
  const random = new SeededRandom(`${site.island.seed}-bunker`);
  const spot = findRoom(site, random, COMMAND_BUNKER);
  if (spot) addCompound(site, "command_bunker", 1, spot, random).base = true;
}
