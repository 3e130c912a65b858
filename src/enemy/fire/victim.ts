/** Whom the enemy's guns and launchers engage: the nearest friendly aircraft, whatever any radar shows. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { type Player, player, playerCentre, playerEngageable } from "../../core/jet/player.js";
import { SAM_RANGE_MI } from "../../core/sortie/weapon-constants.js";
import { type CcaDrone, drones, isWingmanUp, type Wingman, wingman } from "../../core/sortie/wingman.js";
import { droneAirborne } from "../../friendly/index.js";
import { jetHidden, onRim } from "../../world/index.js";

/** The longest reach that any enemy weapon on the ground has, world units. */
export const SAM_RANGE = SAM_RANGE_MI * PIXELS_PER_MILE;

/** The aircraft engaged, its point and its squared distance. */
export interface Victim {
  o: Player | Wingman | CcaDrone;
  x: number;
  y: number;
  d2: number;
}

const nearest: Victim = { o: player, x: 0, y: 0, d2: 0 };

/** Takes the aircraft, which is drawn at `at`, if it is nearer than the nearest so far. */
function consider(o: Victim["o"], at: Readonly<Point>, from: Readonly<Point>): void {
  const d2 = (at.x - from.x) ** 2 + (at.y - from.y) ** 2;
  if (d2 >= nearest.d2) return;
  nearest.o = o;
  nearest.x = at.x;
  nearest.y = at.y;
  nearest.d2 = d2;
}

const isJetUp = (): boolean => playerEngageable() && !player.isLanding && !player.isTakingOff;

/** The nearest friendly aircraft that can be engaged from a point. Every call fills the same record. */
export function gunVictim(from: Readonly<Point>): Readonly<Victim> | null {
  nearest.d2 = Number.POSITIVE_INFINITY;
  if (isJetUp() && (!jetHidden() || onRim(from))) consider(player, playerCentre(), from);
  if (isWingmanUp()) consider(wingman, wingman, from);
  if (droneAirborne(drones.lead)) consider(drones.lead, drones.lead, from);
  if (droneAirborne(drones.wing)) consider(drones.wing, drones.wing, from);
  return nearest.d2 < Number.POSITIVE_INFINITY ? nearest : null;
}

/** Whom an enemy missile launched here goes for, whoever set it off; the jet when nobody else can be engaged. */
export function pickVictim(from: Readonly<Point>): Victim["o"] {
  nearest.d2 = Number.POSITIVE_INFINITY;
  nearest.o = player;
  if (isJetUp()) consider(player, playerCentre(), from);
  if (isWingmanUp()) consider(wingman, wingman, from);
  if (droneAirborne(drones.lead)) consider(drones.lead, drones.lead, from);
  if (droneAirborne(drones.wing)) consider(drones.wing, drones.wing, from);
  return nearest.o;
}

/** Everything from which a missile can reach one of our aircraft now lies in this box. */
const reach = { west: 0, east: 0, north: 0, south: 0 };

function reachTo({ x, y }: Readonly<Point>): void {
  reach.west = Math.min(reach.west, x - SAM_RANGE);
  reach.east = Math.max(reach.east, x + SAM_RANGE);
  reach.north = Math.min(reach.north, y - SAM_RANGE);
  reach.south = Math.max(reach.south, y + SAM_RANGE);
}

/** Once per tick, before anybody fires. */
export function findReach(): void {
  reach.west = reach.north = Number.POSITIVE_INFINITY;
  reach.east = reach.south = Number.NEGATIVE_INFINITY;
  if (isJetUp()) reachTo(playerCentre());
  if (isWingmanUp()) reachTo(wingman);
  if (droneAirborne(drones.lead)) reachTo(drones.lead);
  if (droneAirborne(drones.wing)) reachTo(drones.wing);
}

/** A cheap first test for the thousands that nobody flies near. */
export function isInReach({ x, y }: Readonly<Point>): boolean {
  return x >= reach.west && x <= reach.east && y >= reach.north && y <= reach.south;
}
