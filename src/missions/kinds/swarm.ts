/** Small attack drones fly for one of our airfields; three that get there close it, and the others dive in after them. */

import type { Airport } from "../../core/airfields/airport.js";
import { gameState } from "../../core/campaign/game-state.js";
import { isSecured, missionRank } from "../../core/campaign/mission.js";
import { between, chance } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, bearingTo, nearestOf, type Point, pointAlong, turnTowards } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { wingman } from "../../core/sortie/wingman.js";
import { compoundsOf } from "../../core/world/island.js";
import { newTarget } from "../../core/world/new-target.js";
import { shownName } from "../../core/world/shown-name.js";
import { worldAirports } from "../../core/world/world-lists.js";
import type { LowDrone } from "../../core/world/world-target.js";
import { explode } from "../../effects/index.js";
import { droneGround } from "../../enemy/index.js";
import { theaterManager } from "../../theatre/index.js";
import { magic, sabre } from "../calls.js";
import { enemySectorsNear, hasGun, hitsAircraft } from "../flight-now.js";
import { enterWorld, isAlive, newUnitId } from "../mission-units.js";
import { callRange, isFirst, milesPassed, showRange } from "../range-calls.js";
import { enemySea } from "../ship-attack.js";
import { newTasking, type Outcome, type Placing, type RunningTasking, type TaskingKind } from "../tasking.js";

const FIRST_MISSION = 3;
/** World units a tick, 120 knots, and how much one drone differs from the next. */
const SPEED = 3;
const UNEVEN = 0.08;
const HEALTH = 20;
/** The jet's radar finds them only from here, world units. */
const SEEN_FROM = 7 * PIXELS_PER_MILE;
/** So many close the field, and from here on one dives in, world units. */
const HITS = 3;
const DIVE_R = 0.4 * PIXELS_PER_MILE;
/** A field in need of help: from the jet, world units. */
const FIELD_REACH = 30 * PIXELS_PER_MILE;
/** The start: from the field, and across, world units; off the enemy's side, radians, and farther for as long as the jet would see it. */
const NEAR = 24 * PIXELS_PER_MILE;
const FAR = 26 * PIXELS_PER_MILE;
const WIDE = 0.75 * PIXELS_PER_MILE;
const SPREAD = 0.3;
const WIDER = 0.1;
const AREA_R = 4000;
/** They weave by so many degrees, and turn by one a tick. */
const WEAVE = 8;

interface Swarm extends RunningTasking {
  units: LowDrone[];
  key: LowDrone;
  field: Airport;
  hits: number;
  /** Each drone's own pace and the phase of its weaving. */
  ways: Map<LowDrone, { speed: number; phase: number }>;
}

function fieldInReach(): Airport | null {
  const isOurs = ({ landingEnabled, closed, islandName }: Airport): boolean =>
    landingEnabled && !closed && islandName !== undefined && isSecured(islandName);
  const field = nearestOf(worldAirports.filter(isOurs), playerCentre());
  return field && away(field, playerCentre()) < FIELD_REACH ? field : null;
}

/** The share of the theatre's drone factories that still work. */
function factoryShare(): number {
  const factories = theaterManager.islands.flatMap((island) => compoundsOf(island, "drone_factory"));
  return factories.length === 0 ? 1 : factories.filter(isAlive).length / factories.length;
}

/** A field is called by its sector. */
const nameOf = ({ islandName }: Airport): string => shownName(islandName ?? "THE FIELD");

function newDrone(at: Readonly<Point>, field: Readonly<Point>): LowDrone {
  return newTarget({
    id: newUnitId("swarm"),
    type: "drone" as const,
    ...at,
    heading: (bearingTo(at, field) + 360) % 360,
    health: HEALTH,
    maxHealth: HEALTH,
    alive: true,
    preDestroyed: false,
    detection: 0,
    mission: true as const,
    revealed: true,
    radarRangeSq: SEEN_FROM ** 2,
  });
}

/** The map angle from the field at which they come up, out of the jet's sight. */
function wayIn(field: Readonly<Point>): number {
  const [enemy] = enemySectorsNear(field);
  const side = enemy ? Math.atan2(enemy.y - field.y, enemy.x - field.x) : enemySea();
  for (let spread = SPREAD; ; spread += WIDER) {
    const from = side + between(-spread, spread);
    const middle = (NEAR + FAR) / 2;
    const start = { x: field.x + Math.cos(from) * middle, y: field.y + Math.sin(from) * middle };
    if (away(start, playerCentre()) > SEEN_FROM + (FAR - NEAR) || spread > Math.PI) return from;
  }
}

function* place(isForced: boolean): Placing<Swarm> {
  const field = fieldInReach();
  const share = factoryShare();
  if (!field || (!isForced && chance() > 0.25 + 0.75 * share)) return null;
  const count = Math.max(
    4,
    Math.round(Math.min(12, 6 + Math.max(0, missionRank() - 2)) * (0.4 + 0.6 * share)),
  );
  const from = wayIn(field);
  const units = Array.from({ length: count }, () => {
    const out = between(NEAR, FAR);
    const across = between(-WIDE, WIDE);
    const x = field.x + Math.cos(from) * out - Math.sin(from) * across;
    const y = field.y + Math.sin(from) * out + Math.cos(from) * across;
    return newDrone({ x, y }, field);
  });
  enterWorld(units);
  const ways = new Map(
    units.map((drone) => [
      drone,
      { speed: SPEED * between(1 - UNEVEN, 1 + UNEVEN), phase: between(0, 2 * Math.PI) },
    ]),
  );
  const key = nearestOf(units, field)!;
  const sector = field.islandName ?? null;
  return newTasking<Swarm>({
    type: "swarm",
    units,
    ...droneGround(key),
    r: AREA_R,
    key,
    field,
    hits: 0,
    ways,
    sector,
  });
}

/** One tick towards the field; true when it dives in. */
function fly(drone: LowDrone, { field, ways, ticks }: Swarm): boolean {
  const { speed, phase } = ways.get(drone)!;
  const below = droneGround(drone);
  drone.prevX = drone.x;
  drone.prevY = drone.y;
  turnTowards(drone, bearingTo(below, field) + WEAVE * Math.sin(ticks / 90 + phase), 1);
  Object.assign(drone, pointAlong(drone, drone.heading, speed));
  return away(below, field) < DIVE_R;
}

function burstAtField(drone: LowDrone, { field: { x, y } }: Swarm): void {
  Object.assign(drone, { alive: false, health: 0, spent: true });
  explode(x + between(-250, 250), y + between(-150, 150), "medium");
}

function diveIn(drone: LowDrone, tasking: Swarm): void {
  burstAtField(drone, tasking);
  tasking.hits++;
  magic("msn_swarm_leaker", { ids: [`magic_msn_swarm_leaker_${tasking.hits > 1 ? 2 : 1}`], maxWait: 4 });
}

function stopped({ hits }: Swarm): Outcome {
  if (hits === 0) return { result: "success", lines: ["SWARM DESTROYED"] };
  const call = { event: "msn_swarm_success", ids: ["magic_msn_swarm_success_2"] };
  return { result: "success", ending: "field held", lines: ["SWARM STOPPED", `${hits} GOT THROUGH`], call };
}

function closeField(field: Airport): Outcome {
  Object.assign(field, { landingEnabled: false, closed: true });
  return {
    result: "failed",
    call: { event: "msn_swarm_failed", afterMs: 1500 },
    lines: ["SWARM GOT THROUGH", `${nameOf(field)} CLOSED`],
    bannerAfterMs: 1500,
    bannerMs: 5000,
  };
}

/** What is left of the swarm that has closed a field. */
let late: Swarm | null = null;

export function swarmNewSortie(): void {
  late = null;
}

export function flyLateDrones(): void {
  if (!late) return;
  late.ticks++;
  const flying = late.units.filter(isAlive);
  for (const drone of flying) if (fly(drone, late)) burstAtField(drone, late);
  if (flying.length === 0) late = null;
}

function tick(tasking: Swarm): Outcome | null {
  const { units, field } = tasking;
  for (const drone of units) if (drone.alive && fly(drone, tasking)) diveIn(drone, tasking);
  if (tasking.hits >= HITS) return closeField(field);
  const first = nearestOf(units.filter(isAlive), field);
  if (!first) return stopped(tasking);
  tasking.key = first;
  Object.assign(tasking, droneGround(first));
  for (const mile of milesPassed(tasking, away(tasking, field), [20, 10, 5])) {
    callRange("msn_swarm_range", mile);
    showRange(swarm.title, `SWARM: ${mile} MI`);
  }
  if (units.includes(wingman.target as LowDrone) && isFirst(tasking, "engage")) sabre("msn_swarm_engage", 8);
  return null;
}

export const swarm: TaskingKind<Swarm> = {
  type: "swarm",
  label: "Drone swarm",
  waypoint: "MSN SWARM",
  title: "DRONE SWARM",
  rank: 2,
  isArmed: (aboard) => hasGun(aboard) || hitsAircraft(aboard),
  isAbsent: () => gameState.mission < FIRST_MISSION,
  whyNot() {
    if (gameState.mission < FIRST_MISSION) return "mission 3 on";
    return fieldInReach() ? null : "no secured field within 30 mi";
  },
  place,
  announce: ({ units, field }) => ({
    lines: [
      "STOP THE SWARM BEFORE IT REACHES THE FIELD",
      `${units.length} DRONES, LOW AND SLOW, FOR ${nameOf(field)}`,
    ],
    event: "msn_swarm_task",
  }),
  tick,
  ended(tasking, result) {
    late = result === "failed" ? tasking : null;
  },
};
