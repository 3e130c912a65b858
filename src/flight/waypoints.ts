/** Keeps the list of places to fly to, nearest first, and the player's choice on its place as the order changes. */

import { isSecured } from "../core/campaign/mission.js";
import { PIXELS_PER_MILE } from "../core/constants.js";
import { away, type Point } from "../core/geometry.js";
import { player } from "../core/jet/player.js";
import { carrier, carrierPivotWorld } from "../core/ship/carrier.js";
import { tanker } from "../core/sortie/tanker.js";
import { activeWaypoints, type Waypoint, waypointRequest } from "../core/sortie/waypoint.js";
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

function entryAt(name: string, type: Waypoint["type"], { x, y }: Readonly<Point>): Entry {
  const distance = away({ x, y }, player);
  const dist = (distance / PIXELS_PER_MILE).toFixed(1);
  return Object.assign(entryFor(name, type), { x, y, dist, away: distance });
}

/** Those that can be landed on, and our own that are closed for now. */
function airfields(): Entry[] {
  const ours = worldAirports.filter(
    ({ landingEnabled, islandName }) => landingEnabled || isSecured(islandName ?? ""),
  );
  return ours.map((airport) => {
    const { name, landingEnabled, dir } = airport;
    return Object.assign(entryAt(name, "airport", airport), { landingEnabled, dir });
  });
}

/** Everything that there is to fly to, nearest first. */
function findWaypoints(): Entry[] {
  const jolly = jollyInAir();
  const marked = [missionWaypoint(), retakeWaypoint(), surfaceWaypoint()];
  const found = [
    tanker.active && entryAt("MQ-25 TANKER", "tanker", tanker),
    carrier.active && entryAt("CVN-78 CARRIER", "carrier", carrierPivotWorld()),
    ...airfields(),
    jolly && entryAt("JOLLY ONE", "jolly", jolly),
    ...marked.map((point) => point && entryAt(point.name, "mission", point)),
  ];
  return found.filter((entry) => !!entry).sort((a, b) => a.away - b.away);
}

function select(name: string | undefined): boolean {
  const place = activeWaypoints.findIndex((waypoint) => waypoint.name === name);
  if (place >= 0) player.selectedWaypointIndex = place;
  return place >= 0;
}

/** What he steered for each time when a place was chosen for him, the latest last. */
let earlier: string[] = [];

export function forgetWaypoints(): void {
  earlier = [];
}

/** Goes on to this place, or where it is gone to the latest of the earlier ones that is still there, else to the nearest. */
function keepTo(name: string | undefined): void {
  let place = name;
  while (place !== undefined && !select(place)) place = earlier.pop();
  if (place === undefined) player.selectedWaypointIndex = 0;
}

export function updateWaypoints(): void {
  const selected = activeWaypoints[player.selectedWaypointIndex]?.name;

  activeWaypoints.splice(0, activeWaypoints.length, ...findWaypoints());

  if (waypointRequest.name !== null && select(waypointRequest.name)) {
    if (selected && selected !== waypointRequest.name) earlier.push(selected);
    waypointRequest.name = null;
  } else {
    if (waypointRequest.name !== null && warTime() - waypointRequest.atMs > REQUEST_MS)
      waypointRequest.name = null;
    keepTo(selected);
  }
}
