/** The enemy surrounds one of our airfields behind the line, once in a mission at most. */

import type { Airport } from "../../core/airfields/airport.js";
import { inAirport } from "../../core/airfields/airport-geometry.js";
import { gameState } from "../../core/campaign/game-state.js";
import { heldSectorMission, isSecured, missionRank } from "../../core/campaign/mission.js";
import type { SavedVehicle } from "../../core/campaign/mission-record.js";
import { between, chance } from "../../core/chance.js";
import { away, type Point } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { takeoffPoint } from "../../core/jet/takeoff-point.js";
import { activeWaypoints, requestWaypoint } from "../../core/sortie/waypoint.js";
import { shownName } from "../../core/world/shown-name.js";
import { worldAirports } from "../../core/world/world-lists.js";
import type { VehicleKey } from "../../core/world/world-target.js";
import { landAt } from "../../world/index.js";
import { banner, later, magic, sabre, silenceOlder, speak } from "../calls.js";
import { newUnitId } from "../mission-units.js";
import { missionRecord } from "../record.js";
import { placeRetake, RING_TITLE, RING_WAYPOINT, ring } from "./ring.js";

const FIRST_RANK = 2;
/** From the field to each unit, between two of them, and beside the field's ground, world units; off an even spread, radians. */
const NEAR = 1300;
const FAR = 2200;
const APART = 150;
const ROOM = 30;
const UNEVEN = 0.25;
const TRIES = 30;
const LEAST = 3;

/** Neither where we started, nor where the player is going, nor the field that was ours from the start. */
function candidates(): Airport[] {
  const held = heldSectorMission() ? gameState.sectorsSecured[0] : undefined;
  const bound = activeWaypoints[player.selectedWaypointIndex]?.name;
  return worldAirports.filter(
    ({ id, name, landingEnabled, closed, islandName }) =>
      landingEnabled &&
      !closed &&
      islandName !== undefined &&
      isSecured(islandName) &&
      islandName !== held &&
      !(takeoffPoint.isAirport && takeoffPoint.airportId === id) &&
      name !== bound,
  );
}

/** A cleared sector's field is open: the player is about to secure it. */
const isLandingDue = (): boolean =>
  worldAirports.some(({ landingEnabled, islandName = "" }) => landingEnabled && !isSecured(islandName));

/** Why no ring can be raised now; empty when one can. */
export function retakeWhyNot(): string {
  if (gameState.mission === 1) return "missions 2-4";
  if (ring()) return "a ring is already around a field";
  if (missionRecord().retakeDone?.[gameState.mission]) return "done this mission";
  if (missionRank() < FIRST_RANK) return "needs 2 sectors secured this mission";
  // The landing there would end its time before anybody could break it.
  if (isLandingDue()) return "a cleared sector waits for its landing";
  return candidates().length === 0 ? "no field behind the line" : "";
}

const OTHERS: readonly VehicleKey[] = ["gun_truck", "apc", "gun_truck", "jeep"];

/** The ring by rank, its launchers first. */
export function ringVehicles(at: number): VehicleKey[] {
  const beyond = Math.max(0, at - FIRST_RANK);
  const launchers = Math.min(3, 1 + Math.floor(beyond / 3));
  return Array.from({ length: Math.min(14, 7 + beyond) }, (_, i) =>
    i < launchers ? "sam_truck" : OTHERS[i % 4],
  );
}

/** A dry place in its part of the ring, off the field itself: nobody stands on a hangar. */
function spotInRing(field: Airport, share: number, taken: readonly Point[]): Point | null {
  for (let tries = 0; tries < TRIES; tries++) {
    const angle = 2 * Math.PI * share + between(-UNEVEN, UNEVEN);
    const reach = between(NEAR, FAR);
    const at = { x: field.x + Math.cos(angle) * reach, y: field.y + Math.sin(angle) * reach };
    const isFree = landAt(at.x, at.y) && !inAirport(field, at.x, at.y, ROOM);
    if (isFree && taken.every((other) => away(other, at) >= APART)) return at;
  }
  return null;
}

function layRing(field: Airport): SavedVehicle[] {
  const keys = ringVehicles(missionRank());
  const units: SavedVehicle[] = [];
  keys.forEach((key, i) => {
    const at = spotInRing(field, i / keys.length, units);
    if (!at) return;
    const rot = Math.atan2(field.y - at.y, field.x - at.x) + Math.PI / 2;
    units.push({ id: newUnitId("retake"), key, ...at, rot, alive: true });
  });
  return units;
}

function announce(sector: string): void {
  silenceOlder();
  banner(RING_TITLE, ["BREAK THE RING AROUND THE FIELD", `${shownName(sector)} IS CLOSED`], 6000);
  magic("msn_offer", { maxWait: 25, priority: 2 });
  magic("msn_retake_task", { maxWait: 25, priority: 2 });
  later(6000, () => speak("tower", "msn_retake_closed", 25));
  sabre("msn_ack", 30);
  requestWaypoint(RING_WAYPOINT);
}

/** True when a ring now stands round a field. */
export function startRetake(): boolean {
  if (retakeWhyNot()) return false;
  const fields = candidates();
  const airport = fields[Math.floor(chance() * fields.length)];
  const units = layRing(airport);
  if (units.length < LEAST) return false;
  const { id, x, y, islandName = "" } = airport;
  const field = airport.name || islandName;
  const { mission } = gameState;
  const record = missionRecord();
  record.retake = { apId: id, field, sector: islandName, x, y, mission, units, calls: [] };
  record.retakeDone = { ...record.retakeDone, [mission]: true };
  placeRetake();
  announce(islandName);
  return true;
}
