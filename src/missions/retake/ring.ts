/**
 * The enemy's ring round one of our airfields. It closes the field and stays through landings and loads, until it is
 * broken, or until the next sector is secured without it: then the surrounded one falls.
 */

import type { Airport } from "../../core/airfields/airport.js";
import { gameState } from "../../core/campaign/game-state.js";
import type { RetakeRing, SavedVehicle } from "../../core/campaign/mission-record.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import type { NamedPoint } from "../../core/sortie/waypoint.js";
import { wingman } from "../../core/sortie/wingman.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { LandUnit, MissionUnit, WorldTarget } from "../../core/world/world-target.js";
import { theaterManager } from "../../theatre/index.js";
import { banner, later, magic, sabre, speak } from "../calls.js";
import { isAlive, missionVehicle } from "../mission-units.js";
import { logResult, missionRecord } from "../record.js";
import type { Tasking } from "../tasking.js";

export const RING_TITLE = "RETAKE THE FIELD";
export const RING_WAYPOINT = "MSN RING";
/** World units. */
const RING_R = 2500;
const WINGMAN_REACH = 8 * PIXELS_PER_MILE;

export const ring = (): RetakeRing | null => gameState.missions?.retake ?? null;

/** The enemy stands round this sector's airfield. */
export function contestedSector(sector: string): boolean {
  return ring()?.sector === sector;
}

export function fieldOf({ apId }: RetakeRing): Airport | undefined {
  return theaterManager.islands.flatMap(({ airports }) => airports).find(({ id }) => id === apId);
}

/** A saved vehicle as it stands in the world: the one that is there already, or a new one at full health. */
export function standVehicle(saved: SavedVehicle, sector: string, mission: MissionUnit): LandUnit {
  const there = worldTargets.find(({ id }) => id === saved.id);
  const unit = (there as LandUnit | undefined) ?? missionVehicle({ ...saved, sector, mission });
  unit.mission = mission;
  if (!there) worldTargets.push(unit);
  return unit;
}

/** Brings the ring back into the world, and closes its field. */
export function placeRetake(): void {
  const standing = ring();
  if (!standing) return;
  const field = fieldOf(standing);
  if (field) Object.assign(field, { landingEnabled: false, closed: true });
  for (const unit of standing.units.filter(isSavedAlive)) standVehicle(unit, standing.sector, "ring");
}

export const isSavedAlive = ({ alive }: SavedVehicle): boolean => alive;

/** A unit of a ring or a garrison is gone for good. */
export function noteDead({ id }: WorldTarget): void {
  const { retake, fallen } = missionRecord();
  const saved = [...(retake?.units ?? []), ...Object.values(fallen ?? {}).flatMap(({ units }) => units)];
  const unit = saved.find((one) => one.id === id);
  if (unit) unit.alive = false;
}

const ringUnits = (): WorldTarget[] =>
  worldTargets.filter(({ alive, mission }) => alive && mission === "ring");

function isFirstCall({ calls }: RetakeRing, call: string): boolean {
  if (calls.includes(call)) return false;
  calls.push(call);
  return true;
}

function callLeft(alive: number, line: number): void {
  magic("msn_retake_remaining", { ids: [`magic_msn_retake_remaining_${line}`], maxWait: 8 });
  banner(RING_TITLE, [`RING: ${alive} LEFT`], 2500);
}

function breakRing(broken: RetakeRing): void {
  const field = fieldOf(broken);
  if (field) Object.assign(field, { closed: false, landingEnabled: true });
  missionRecord().retake = null;
  logResult("retake", "success", broken.sector);
  later(1500, () => {
    magic("msn_retake_success");
    banner(RING_TITLE, ["FIELD REOPENED"], 4000);
  });
  later(6000, () => speak("tower", "msn_retake_open", 20));
}

/** Each tick, whether the jet is in the air or not. */
export function tickRetake(): void {
  const standing = ring();
  if (!standing) return;
  const { units } = standing;
  const alive = units.filter(isSavedAlive).length;
  if (alive === 0) {
    breakRing(standing);
    return;
  }
  if (alive <= 2 && isFirstCall(standing, "last")) callLeft(alive, 3);
  else if (alive > 2 && alive <= units.length / 2 && isFirstCall(standing, "half")) callLeft(alive, 2);
  if (wingman.target?.mission === "ring" && isFirstCall(standing, "sabre")) sabre("msn_retake_engage", 8);
}

export function retakeWaypoint(): NamedPoint | null {
  const standing = ring();
  return standing && { name: RING_WAYPOINT, x: standing.x, y: standing.y };
}

/** The ring as the wingman takes it on. */
export function ringNear(at: Readonly<Point>): Tasking | null {
  const standing = ring();
  if (!standing || away(standing, at) > RING_R + WINGMAN_REACH) return null;
  return { type: "retake", units: ringUnits().filter(isAlive) };
}
