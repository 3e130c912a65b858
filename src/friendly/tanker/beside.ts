/** Flying beside the tanker: the wingman waits there for her turn, the drones take their fuel there. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, turnBetween } from "../../core/geometry.js";
import { tanker } from "../../core/sortie/tanker.js";
import { type FormationFlyer, flyFormation, type SlotOffset } from "../formation.js";
import { moveOn, steerTo } from "../steering.js";
import { BESIDE_BANK } from "./contact.js";

/** In its station within this, world units. */
const IN_STATION = 150;
/** Farther off than this it flies straight there, so fast; world units and units a tick. */
const FAR = 2 * PIXELS_PER_MILE;
const TRANSIT = 14;

/** One tick towards or in a station beside the tanker; true once in it. */
export function flyBesideTanker(flyer: FormationFlyer, station: SlotOffset): boolean {
  if (away(flyer, tanker) > FAR) {
    steerTo(flyer, tanker, TRANSIT);
    moveOn(flyer);
    return false;
  }
  const { x, y, heading, prevHeading, speed, bank } = tanker;
  const leader = { x, y, heading, speed, bank: BESIDE_BANK * bank, turn: turnBetween(prevHeading, heading) };
  return flyFormation(flyer, leader, station) < IN_STATION;
}
