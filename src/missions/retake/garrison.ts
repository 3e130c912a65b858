/** Who holds a sector that has fallen: a guard on the field, work gangs at the ruins, patrols in the towns. */

import type { Airport } from "../../core/airfields/airport.js";
import { inAirport } from "../../core/airfields/airport-geometry.js";
import { missionRank } from "../../core/campaign/mission.js";
import type { SavedVehicle } from "../../core/campaign/mission-record.js";
import { between } from "../../core/chance.js";
import { away, type Point } from "../../core/geometry.js";
import type { Island } from "../../core/world/island.js";
import type { VehicleKey } from "../../core/world/world-target.js";
import { landAt } from "../../world/index.js";
import { newUnitId } from "../mission-units.js";

const TRIES = 12;
/** Much of the ground round a runway is the field's own. */
const GUARD_TRIES = 60;
/** Ruins that are cleared, and towns that are held. */
const RUINS = 3;
const TOWNS = 3;
/** Garrisons this near to each other hold the same town, and a headquarters this far from all of them has one of its own. */
const SAME_TOWN = 500;
const OWN_TOWN = 1500;
const HQ_TOWN_R = 900;
/** Patrols begin within this share of the town. */
const INNER = 0.6;
const VETERANS = 5;

type Town = Point & { r: number };

const turn = (): number => between(0, 2 * Math.PI);

/** A dry place in a band round a point, off a field's own ground if one is named: nobody stands on a hangar. */
function spotRound(
  { x, y }: Readonly<Point>,
  near: number,
  far: number,
  most = TRIES,
  field?: Airport,
): Point | null {
  for (let tries = 0; tries < most; tries++) {
    const angle = turn();
    const reach = between(near, far);
    const at = { x: x + Math.cos(angle) * reach, y: y + Math.sin(angle) * reach };
    if (landAt(at.x, at.y) && !(field && inAirport(field, at.x, at.y))) return at;
  }
  return null;
}

function vehicle(key: VehicleKey, at: Point | null, more: Partial<SavedVehicle> = {}): SavedVehicle[] {
  return at ? [{ id: newUnitId("fallen"), key, ...at, rot: turn(), alive: true, ...more }] : [];
}

function fieldGuard(field: Airport): SavedVehicle[] {
  const keys: VehicleKey[] =
    missionRank() >= VETERANS
      ? ["sam_truck", "apc", "gun_truck", "gun_truck"]
      : ["sam_truck", "gun_truck", "jeep"];
  return keys.flatMap((key) => vehicle(key, spotRound(field, 300, 900, GUARD_TRIES, field)));
}

function workGang(ruin: Readonly<Point>): SavedVehicle[] {
  const at = spotRound(ruin, 140, 200);
  const aim = at ? Math.atan2(ruin.y - at.y, ruin.x - at.x) + Math.PI / 2 : 0;
  return [
    ...vehicle("crane", at, { aim }),
    ...vehicle("supply_truck", spotRound(ruin, 200, 400)),
    ...vehicle("gun_truck", spotRound(ruin, 200, 400)),
  ];
}

function townsOf({ groundTargets, structures }: Island): Town[] {
  const towns: Town[] = [];
  const isFar = (at: Readonly<Point>, reach: number): boolean =>
    towns.every((town) => away(town, at) >= reach);
  for (const { leash } of groundTargets) if (leash && isFar(leash, SAME_TOWN)) towns.push({ ...leash });
  for (const { type, unplaced, x, y } of structures)
    if (type === "city_hq" && !unplaced && isFar({ x, y }, OWN_TOWN)) towns.push({ x, y, r: HQ_TOWN_R });
  return towns.slice(0, TOWNS);
}

function patrol(leash: Town): SavedVehicle[] {
  const inTown = (): Point | null => spotRound(leash, 0, INNER * leash.r, 1);
  return [...vehicle("jeep", inTown(), { leash }), ...vehicle("gun_truck", inTown(), { leash })];
}

export function newGarrison(sector: Island, field: Airport): SavedVehicle[] {
  const ruins = sector.structures.filter(({ alive, unplaced }) => !alive && !unplaced).slice(0, RUINS);
  return [...fieldGuard(field), ...ruins.flatMap(workGang), ...townsOf(sector).flatMap(patrol)];
}
