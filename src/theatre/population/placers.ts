/** Puts units and compounds on an island. What finds no room is left out, and the ids of the rest close up. */

import { unitHealth } from "../../core/campaign/unit-health.js";
import type { Point } from "../../core/geometry.js";
import type { SeededRandom } from "../../core/seeded-random.js";
import { compoundsOf } from "../../core/world/island.js";
import { newTarget } from "../../core/world/new-target.js";
import { TARGET_KINDS } from "../../core/world/target-kinds.js";
import type {
  Compound,
  CompoundType,
  EnemyFighter,
  LandUnit,
  Vessel,
} from "../../core/world/world-target.js";
import { newCompound } from "../../enemy/index.js";
import { lakeDistance } from "../../landscape/index.js";
import type { Shore, Site } from "./site.js";
import { drawSpot, findSpot, isClear } from "./spots.js";

const TRIES = 100;
/** Ground kept round a unit and round a compound, world units. */
const UNIT_MARGIN = 40;
const COMPOUND_MARGIN = 1250;
/** Headings that a compound's turn is drawn from. */
const COMPOUND_HEADINGS = 16;

type UnitType = "ground" | "sam" | "boat" | "ship" | "fighter";

/** The next id of a list; `tag` tells later additions from the first units. */
function nextId(site: Site, type: UnitType, tag: string, list: readonly unknown[]): string {
  return `${site.island.name}-${type}-${tag}${list.length + 1}`;
}

/** What every new unit starts with. */
function unitState<T extends UnitType>(site: Site, type: T, id: string) {
  const dead = site.destroyed.has(id);
  const maxHealth = unitHealth[type] ?? TARGET_KINDS[type].health;
  const health = dead ? 0 : maxHealth;
  return { id, type, health, maxHealth, alive: !dead, preDestroyed: dead, detection: 0 };
}

/** Tanks or SAM sites. */
export function placeInland(
  site: Site,
  type: "ground" | "sam",
  count: number,
  random: SeededRandom = site.random,
  tag = "",
): void {
  const list: LandUnit[] = type === "sam" ? site.island.samSites : site.island.groundTargets;
  const fits = (x: number, y: number): boolean => site.isInland(x, y) && site.isDry(x, y, UNIT_MARGIN);
  for (let i = 0; i < count; i++) {
    const spot = findSpot(site, random, TRIES, 0.1, 0.85, fits);
    if (!spot) continue;
    const rotation = random.next() * Math.PI * 2;
    const turretRotation = random.next() * Math.PI * 2;
    const state = unitState(site, type, nextId(site, type, tag, list));
    list.push(newTarget({ ...state, ...spot, rotation, turretRotation }));
  }
}

/** Boats or warships that circle the island. */
export function placeInWater(
  site: Site,
  type: "boat" | "ship",
  count: number,
  isInShallows: (x: number, y: number) => boolean,
  random: SeededRandom = site.random,
  tag = "",
): void {
  const { x, y, seaTargets } = site.island;
  for (let i = 0; i < count; i++) {
    const spot = findSpot(site, random, TRIES, 1.1, 1.5, (sx, sy) => !isInShallows(sx, sy));
    if (!spot) continue;
    const patrolDir = random.next() > 0.5 ? 1 : -1;
    const state = unitState(site, type, nextId(site, type, tag, seaTargets));
    seaTargets.push(circlingVessel(state, { x, y }, spot.x - x, spot.y - y, patrolDir));
  }
}

/** A vessel on a circle about a centre, at an offset from there, headed along the circle. */
function circlingVessel(
  state: ReturnType<typeof unitState<"boat" | "ship">>,
  centre: Point,
  dx: number,
  dy: number,
  patrolDir: 1 | -1,
): Vessel {
  return newTarget({
    ...state,
    x: centre.x + dx,
    y: centre.y + dy,
    rotation: Math.atan2(dy, dx) + Math.PI / 2,
    islandCenterX: centre.x,
    islandCenterY: centre.y,
    patrolRadius: Math.hypot(dx, dy),
    patrolDir,
  });
}

/** Fighters on patrol over and about the island. */
export function placeInAir(site: Site, count: number, random: SeededRandom = site.random, tag = ""): void {
  const { x, y, airTargets } = site.island;
  const [from, to] = site.sector ? [0.25, 0.7] : [0.5, 2];
  for (let i = 0; i < count; i++) {
    const spot = drawSpot(site, random, from, to);
    const fighter: EnemyFighter = newTarget({
      ...unitState(site, "fighter", nextId(site, "fighter", tag, airTargets)),
      ...spot,
      heading: random.next() * 360,
      islandCenterX: x,
      islandCenterY: y,
      patrolRadius: Math.hypot(spot.x - x, spot.y - y),
    });
    airTargets.push(fighter);
  }
}

/** A new compound, turned by a draw; its number counts every compound of the island. */
function addStructure(site: Site, type: CompoundType, x: number, y: number, frameIndex: number): Compound {
  const { name, structures } = site.island;
  const id = `${name}-${type}-${structures.length + 1}`;
  const compound = newCompound(type, id, x, y, frameIndex, site.destroyed);
  structures.push(compound);
  return compound;
}

export function drawHeading(random: SeededRandom): number {
  return Math.floor(random.next() * COMPOUND_HEADINGS);
}

/** Command posts or supply depots, as far out as `reach` of the island's. */
export function placeStructure(
  site: Site,
  type: "command_post" | "supply_depot",
  count: number,
  reach = 0.8,
  random: SeededRandom = site.random,
): void {
  const fits = (x: number, y: number): boolean => site.isInland(x, y) && site.isDry(x, y, COMPOUND_MARGIN);
  for (let i = 0; i < count; i++) {
    const spot = findSpot(site, random, TRIES, 0, reach, fits);
    if (spot) addStructure(site, type, spot.x, spot.y, drawHeading(random));
  }
}

/** The compound heading that faces along a map direction: north is 0. */
export function headingFacing(dx: number, dy: number): number {
  const compass = ((Math.atan2(dy, dx) * 180) / Math.PI + 90 + 360) % 360;
  return Math.round((compass / 360) * COMPOUND_HEADINGS) % COMPOUND_HEADINGS;
}

/** A shore picked by length: long ones are likelier. */
function drawShore(shores: readonly Shore[], random: SeededRandom): Shore {
  let rest = random.next() * shores.reduce((sum, shore) => sum + shore.length, 0);
  for (const shore of shores) {
    rest -= shore.length;
    if (rest <= 0) return shore;
  }
  return shores[shores.length - 1];
}

/** Two ports stand this far apart along a shore at least, world units. */
const PORTS_APART = 900;

type Edge = Pick<Shore, "from" | "to">;

function pointOn({ from, to }: Edge, t: number): Point {
  return { x: from.x + (to.x - from.x) * t, y: from.y + (to.y - from.y) * t };
}

/** The drawn edge of a shore; where a port stands already, the next one that is free. */
function freeEdge<T extends Edge>({ island }: Site, shore: readonly T[], drawn: T, t: number): T {
  const ports = compoundsOf(island, "marina");
  const first = shore.indexOf(drawn);
  const isFree = (edge: T): boolean => {
    const { x, y } = pointOn(edge, t);
    return isClear(ports, x, y, PORTS_APART);
  };
  return [...shore.slice(first), ...shore.slice(0, first)].find(isFree) ?? drawn;
}

/** Ports on the beach, facing the water; a sector's stand on the sea and on the lake by turns. */
export function placePorts(site: Site, count: number): void {
  for (let i = 0; i < count; i++) {
    if (site.sector) placeSectorPort(site, i);
    else placeIslandPort(site);
  }
}

function placeIslandPort(site: Site): void {
  const { island, random } = site;
  const beach = island.beachPoints.map((from, i, points) => ({ from, to: points[(i + 1) % points.length] }));
  const drawn = beach[Math.floor(random.next() * beach.length)];
  const t = random.next();
  const { x, y } = pointOn(freeEdge(site, beach, drawn, t), t);
  addStructure(site, "marina", x, y, headingFacing(x - island.x, y - island.y));
}

function placeSectorPort(site: Site, turn: number): void {
  const { shores, random } = site;
  if (shores.length === 0) return;
  const lakeTurn = turn % 2 === 1;
  const pool = hasBothWaters(shores) ? shores.filter((shore) => shore.lake === lakeTurn) : shores;
  const drawn = drawShore(pool, random);
  const t = random.next();
  const shore = freeEdge(site, pool, drawn, t);
  const { x, y } = pointOn(shore, t);
  const port = addStructure(site, "marina", x, y, headingFacing(shore.nx, shore.ny));
  if (shore.lake) port.lake = true;
}

export function hasBothWaters(shores: readonly Shore[]): boolean {
  return shores.some((shore) => shore.lake) && shores.some((shore) => !shore.lake);
}

const LAKE_TRIES = 60;
/** A lake boat's circle lies this deep inside the shore at least, world units. */
const LAKE_DEPTH = 2500;

/** Boats that circle a spot on the second mission's lake. */
export function placeLakeBoats(site: Site, count: number, random: SeededRandom): void {
  const lake = site.sector?.landmass.lake;
  const shores = site.shores.filter((shore) => shore.lake);
  if (!lake || shores.length === 0) return;
  const { name, seaTargets } = site.island;
  let placed = 0;
  for (let attempt = 0; attempt < LAKE_TRIES && placed < count; attempt++) {
    const shore = drawShore(shores, random);
    const { x, y } = pointOn(shore, random.next());
    const off = random.range(4000, 7000);
    const centre = { x: x + shore.nx * off, y: y + shore.ny * off };
    if (lakeDistance(lake, centre.x, centre.y) > -LAKE_DEPTH) continue;
    const angle = random.next() * Math.PI * 2;
    const radius = random.range(1500, 3000);
    const patrolDir = random.next() > 0.5 ? 1 : -1;
    const state = unitState(site, "boat", `${name}-boat-lake${++placed}`);
    const boat = circlingVessel(state, centre, Math.cos(angle) * radius, Math.sin(angle) * radius, patrolDir);
    boat.lake = true;
    seaTargets.push(boat);
  }
}
