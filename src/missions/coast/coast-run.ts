/** The second mission's traffic at sea: twice a warship and a patrol boat come down the coast, and whoever meets them may sink them. */

import { gameState } from "../../core/campaign/game-state.js";
import type { CoastHull } from "../../core/campaign/mission-record.js";
import { PIXELS_PER_MILE, THEATER_SIZE } from "../../core/constants.js";
import { away } from "../../core/geometry.js";
import { newTarget } from "../../core/world/new-target.js";
import type { Vessel } from "../../core/world/world-target.js";
import { emitVesselWake, moveVessel, steerVessel } from "../../enemy/index.js";
import { enterWorld, healthOf, leaveWorld } from "../mission-units.js";
import { missionRecord } from "../record.js";
import { coastRoute } from "./coast-route.js";

const MISSION = 2;
/** A run sets off at the first takeoff with so many sectors secured. */
const RUNS_AT = [0, 4];
/** World units a tick: 40 knots. */
const SPEED = 1;
/** World units: a point this near is reached; past the map's edge by more a hull is gone; the ship follows the boat. */
const REACHED = 600;
const GONE = PIXELS_PER_MILE;
const LAG = 0.6 * PIXELS_PER_MILE;
const SOUTH = Math.PI / 2;
/** The record is brought up to date every so many ticks. */
const SAVE_EVERY = 60;

/** Afloat, each with the number of its next point. */
let afloat: { vessel: Vessel; wp: number }[] = [];
let ticks = 0;

function vesselOf({ id, kind, x, y, hd = SOUTH, health }: CoastHull): Vessel {
  const maxHealth = healthOf(kind);
  return newTarget({
    id,
    type: kind,
    x,
    y,
    health: health ?? maxHealth,
    maxHealth,
    alive: true,
    preDestroyed: false,
    detection: 0,
    rotation: hd,
    hd,
    islandCenterX: x,
    islandCenterY: y,
    patrolRadius: 0,
    patrolDir: 1 as const,
    onTask: true,
  });
}

/** At every launch: a run that is due sets off, and whoever was under way goes on from where he was. */
export function placeCoastRun(): void {
  leaveWorld(afloat.map(({ vessel }) => vessel));
  afloat = [];
  if (gameState.mission !== MISSION) return;
  const record = missionRecord();
  record.coast ??= { done: [], units: [] };
  const { done, units } = record.coast;
  const due = RUNS_AT.filter((at) => at <= gameState.sectorsSecured.length && !done.includes(at));
  if (due.length > 0) {
    done.push(...due);
    const [{ x, y }] = coastRoute();
    const id = `coast-${done.length}`;
    units.push({ id: `${id}-ship`, kind: "ship", x, y: y - LAG, wp: 0, hd: SOUTH });
    units.push({ id: `${id}-boat`, kind: "boat", x, y, wp: 0, hd: SOUTH });
  }
  afloat = units.map((hull) => ({ vessel: vesselOf(hull), wp: hull.wp }));
  enterWorld(afloat.map(({ vessel }) => vessel));
}

/** False once it is off the map. */
function sail(hull: { vessel: Vessel; wp: number }): boolean {
  const { vessel } = hull;
  const route = coastRoute();
  while (hull.wp < route.length && away(vessel, route[hull.wp]) < REACHED) hull.wp++;
  const next = route[hull.wp];
  if (!next || vessel.y > THEATER_SIZE + GONE) return false;
  steerVessel(vessel, Math.atan2(next.y - vessel.y, next.x - vessel.x));
  moveVessel(vessel, SPEED);
  emitVesselWake(vessel);
  return true;
}

function save(): void {
  missionRecord().coast!.units = afloat.map(({ vessel, wp }) => ({
    id: vessel.id,
    kind: vessel.type,
    x: Math.round(vessel.x),
    y: Math.round(vessel.y),
    wp,
    hd: Number(vessel.hd.toFixed(3)),
    health: vessel.health,
  }));
}

export function tickCoastRun(): void {
  if (afloat.length === 0) return;
  const gone = afloat.filter((hull) => hull.vessel.alive && !sail(hull)).map(({ vessel }) => vessel);
  for (const vessel of gone) vessel.alive = false;
  leaveWorld(gone);
  const hasLost = afloat.some(({ vessel }) => !vessel.alive);
  if (hasLost) afloat = afloat.filter(({ vessel }) => vessel.alive);
  if (hasLost || ++ticks % SAVE_EVERY === 0) save();
}
