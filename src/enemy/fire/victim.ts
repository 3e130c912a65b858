/** Whom the enemy's guns and launchers engage: the nearest friendly aircraft, whatever any radar shows. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { type Player, player, playerCentre } from "../../core/jet/player.js";
import { SAM_RANGE_MI } from "../../core/sortie/weapon-constants.js";
import { type CcaDrone, drones, isWingmanUp, type Wingman, wingman } from "../../core/sortie/wingman.js";
import { droneAirborne, isLeadAirborne } from "../../friendly/index.js";
import { jetHidden, onRim } from "../../world/index.js";

/** The longest reach that any enemy weapon on the ground has, world units. */
export const SAM_RANGE = SAM_RANGE_MI * PIXELS_PER_MILE;
/** Whoever holds an aircraft changes over only to one that is nearer than this share of the distance, squared. */
const CHANGE_OVER = 0.8 ** 2;

/** The aircraft engaged, the point at which it is drawn, and its squared distance. */
export interface Victim {
  o: Player | Wingman | CcaDrone;
  x: number;
  y: number;
  d2: number;
}

/** Those of ours that can be engaged in this tick. */
let flying: Pick<Victim, "o" | "x" | "y">[] = [];
/** Everything from which a missile can reach one of them lies in this box. */
let reach = { west: 0, east: 0, north: 0, south: 0 };

/** Once per tick, before anybody fires. A jet that takes off, climbs out or lands is spared: it could not defend itself. */
export function findReach(): void {
  flying = [];
  if (isLeadAirborne()) flying.push({ o: player, ...playerCentre() });
  if (isWingmanUp()) flying.push({ o: wingman, x: wingman.x, y: wingman.y });
  for (const drone of [drones.lead, drones.wing])
    if (droneAirborne(drone)) flying.push({ o: drone, x: drone.x, y: drone.y });
  reach = { west: Infinity, east: -Infinity, north: Infinity, south: -Infinity };
  for (const { x, y } of flying) {
    reach.west = Math.min(reach.west, x - SAM_RANGE);
    reach.east = Math.max(reach.east, x + SAM_RANGE);
    reach.north = Math.min(reach.north, y - SAM_RANGE);
    reach.south = Math.max(reach.south, y + SAM_RANGE);
  }
}

/** A cheap first test for the thousands that nobody flies near. */
export function isInReach({ x, y }: Readonly<Point>): boolean {
  return x >= reach.west && x <= reach.east && y >= reach.north && y <= reach.south;
}

/** Down in the canyon the jet is seen from its rim alone. */
function isSeen(o: Victim["o"], from: Readonly<Point>): boolean {
  return o !== player || !jetHidden() || onRim(from);
}

/** The nearest within so many world units of a point, or whom it holds already while nobody is clearly nearer. */
export function gunVictim(
  from: Readonly<Point>,
  range = SAM_RANGE,
  held: Victim["o"] | null = null,
): Victim | null {
  let nearest: Victim | null = null;
  let least = Infinity;
  for (const { o, x, y } of flying) {
    const d2 = (x - from.x) ** 2 + (y - from.y) ** 2;
    const felt = o === held ? CHANGE_OVER * d2 : d2;
    if (d2 > range ** 2 || felt >= least || !isSeen(o, from)) continue;
    nearest = { o, x, y, d2 };
    least = felt;
  }
  return nearest;
}
