/** Whom the enemy's guns and launchers engage: the nearest friendly aircraft, whatever any radar shows. */

import type { Point } from "../../core/geometry.js";
import { type Player, player, playerCentreX, playerCentreY } from "../../core/player.js";
import { type CcaDrone, drones, type Wingman, wingman } from "../../core/wingman.js";
import { jetHidden, onRim } from "../../flight/index.js";
import { droneAirborne } from "../../friendly/index.js";
import { playerEngageable } from "../../weapons/index.js";

/** The aircraft engaged, its point and its squared distance. */
export interface Victim {
  o: Player | Wingman | CcaDrone;
  x: number;
  y: number;
  d2: number;
}

const nearest: Victim = { o: player, x: 0, y: 0, d2: 0 };

/** Takes the aircraft if it is nearer than the nearest so far. */
function consider(o: Victim["o"], at: Point, fromX: number, fromY: number): void {
  const d2 = (at.x - fromX) ** 2 + (at.y - fromY) ** 2;
  if (d2 >= nearest.d2) return;
  nearest.o = o;
  nearest.x = at.x;
  nearest.y = at.y;
  nearest.d2 = d2;
}

const jet: Point = { x: 0, y: 0 };

/** The nearest friendly aircraft that can be engaged from a point. Every call fills the same record. */
export function gunVictim(x: number, y: number): Readonly<Victim> | null {
  nearest.d2 = Number.POSITIVE_INFINITY;
  if (playerEngageable() && !player.isLanding && !player.isTakingOff && (!jetHidden() || onRim(x, y))) {
    jet.x = playerCentreX();
    jet.y = playerCentreY();
    consider(player, jet, x, y);
  }
  if (wingman.active && !wingman.landing) consider(wingman, wingman, x, y);
  if (droneAirborne(drones.lead)) consider(drones.lead, drones.lead, x, y);
  if (droneAirborne(drones.wing)) consider(drones.wing, drones.wing, x, y);
  return nearest.d2 < Number.POSITIVE_INFINITY ? nearest : null;
}
