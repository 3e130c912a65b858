/** The wingman's tick. */

import { wingman } from "../../core/sortie/wingman.js";
import { throwDecoys } from "./evasion.js";
import { trailAfterburner, trailDamage, trailVapour } from "./exhaust.js";
import { flyWingman } from "./flight.js";
import { burnWingmanFuel } from "./fuel.js";
import { sendOrder } from "./orders.js";
import { followIntoAir } from "./sortie.js";
import { watchLead } from "./watch.js";

/**
 * Comes first among the turns, so the prev fields hold her pose from before the rest of the tick
 * changes it.
 */
function rememberPose(): void {
  wingman.prevX = wingman.x;
  wingman.prevY = wingman.y;
  wingman.prevHeading = wingman.heading;
}

/** In this order, as long as she flies. */
const TURNS = [
  rememberPose,
  flyWingman,
  trailAfterburner,
  trailVapour,
  trailDamage,
  throwDecoys,
  watchLead,
  burnWingmanFuel,
];

export function updateWingman(): void {
  sendOrder();
  // Comes before the loop because a spawn here sets `active`, and she then takes her first turns
  // in this same tick.
  followIntoAir();
  // `active` is checked again before each turn, so one that clears it ends the tick for those
  // after it.
  for (let i = 0; i < TURNS.length && wingman.active; i++) TURNS[i]();
}
