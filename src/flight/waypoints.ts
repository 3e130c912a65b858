/** Keeps the list of places to fly to, nearest first, and the player's choice on its place as the order changes. */

import type { Airport } from "../core/airfields/airport.js";
import { isSecured } from "../core/campaign/mission.js";
import { PIXELS_PER_MILE } from "../core/constants.js";
import type { Point } from "../core/geometry.js";
import { player } from "../core/jet/player.js";
import { carrier, carrierPivotWorld } from "../core/ship/carrier.js";
import { tanker } from "../core/sortie/tanker.js";
import { activeWaypoints, type NamedPoint, type Waypoint, waypointRequest } from "../core/sortie/waypoint.js";
import { warTime } from "../core/time/clock.js";
import { worldAirports } from "../core/world/world-lists.js";
import { jollyInAir } from "../friendly/index.js";
import { missionWaypoint, retakeWaypoint } from "../missions/index.js";
import { surfaceWaypoint } from "../ship/index.js";

/** A request for a place that isn't listed yet waits this long. */
const REQUEST_MS = 5000;

/** One entry for each place, kept for the run, so that whoever holds one always holds the same place. */
interface Entry extends Waypoint {
  /** World units from the jet. */
  away: number;
}
const entries = new Map<string, Entry>();

function entryFor(name: string, type: Waypoint["type"]): Entry {
  let entry = entries.get(name);
  if (!entry) {
    entry = { name, type, x: 0, y: 0, dist: "", away: Infinity };
    entries.set(name, entry);
  }
  return entry;
}

/** How many of `activeWaypoints` belong to this tick's list. */
let listed = 0;

/** Puts an entry in its place by distance; of equally near ones the first listed comes first. */
function list(name: string, type: Waypoint["type"], { x, y }: Readonly<Point>): Entry {
  const entry = entryFor(name, type);
  entry.x = x;
  entry.y = y;
  const away = Math.sqrt((x - player.x) ** 2 + (y - player.y) ** 2);
  entry.dist = (away / PIXELS_PER_MILE).toFixed(1);
  entry.away = away;

  let place = listed++;
  while (place > 0 && (activeWaypoints[place - 1] as Entry).away > away) {
    activeWaypoints[place] = activeWaypoints[place - 1];
    place--;
  }
  activeWaypoints[place] = entry;
  return entry;
}

function listAirfield(airport: Airport): void {
  if (!airport.landingEnabled && !isSecured(airport.islandName ?? "")) return;
  const entry = list(airport.name, "airport", airport);
  entry.landingEnabled = airport.landingEnabled;
  entry.dir = airport.dir;
}

function listMissionPoint(point: NamedPoint | null): void {
  if (point) list(point.name, "mission", point);
}

function select(name: string | undefined): boolean {
  for (let i = 0; i < activeWaypoints.length; i++) {
    if (activeWaypoints[i].name !== name) continue;
    player.selectedWaypointIndex = i;
    return true;
  }
  return false;
}

export function updateWaypoints(): void {
  const selected = activeWaypoints[player.selectedWaypointIndex]?.name;

  listed = 0;
  if (tanker.active) list("MQ-25 TANKER", "tanker", tanker);
  if (carrier.active) list("CVN-78 CARRIER", "carrier", carrierPivotWorld());
  for (const airport of worldAirports) listAirfield(airport);
  const jolly = jollyInAir();
  if (jolly) list("JOLLY ONE", "jolly", jolly);
  listMissionPoint(missionWaypoint());
  listMissionPoint(retakeWaypoint());
  listMissionPoint(surfaceWaypoint());
  activeWaypoints.length = listed;

  if (waypointRequest.name !== null && select(waypointRequest.name)) {
    waypointRequest.name = null;
  } else {
    if (waypointRequest.name !== null && warTime() - waypointRequest.atMs > REQUEST_MS)
      waypointRequest.name = null;
    select(selected);
  }
  if (player.selectedWaypointIndex >= activeWaypoints.length) player.selectedWaypointIndex = 0;
}
