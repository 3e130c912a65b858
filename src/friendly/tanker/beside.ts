/** Flying beside the tanker: the wingman waits there for her turn, the drones take their fuel there. */

import { turnTowards } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import { tanker } from "../../core/sortie/tanker.js";
import { TURN } from "../performance.js";
import { BANK_EASE, type Flyer, moveOn, steerTo } from "../steering.js";
import { BESIDE_BANK } from "./contact.js";
import { fromFrame, minus, tankerStation, toFrame } from "./geometry.js";

/** In its station within this, world units. */
const IN_STATION = 150;
/** Farther off it steers for a point so far ahead of the station; the farther behind, the faster. */
const LEAD = 600;
const CATCH_UP = 120;
const SLOWER = 1.5;
const FASTEST = 14;
/** With more bank than this the tanker is in a turn, degrees. */
const TURNING = 2;
const EASE = 0.1;
/** Share of the way to the station that a tick makes, once it is there. */
const SETTLING = 0.05;

/** One tick towards or in a station, metres ahead and to the right of the tanker; true once in it. */
export function flyBesideTanker(flyer: Flyer, ahead: number, right: number): boolean {
  const station = tankerStation(ahead, right);
  const gap = minus(station, flyer);
  const bank = BESIDE_BANK * tanker.bank;
  if (Math.hypot(gap.x, gap.y) > IN_STATION) {
    const behind = toFrame(gap, tanker.heading).ahead;
    const lead = fromFrame({ ahead: LEAD, right: 0 }, tanker.heading);
    const speed = clamp(tanker.speed + behind / CATCH_UP, tanker.speed - SLOWER, FASTEST);
    steerTo(flyer, { x: station.x + lead.x, y: station.y + lead.y }, speed);
    if (Math.abs(tanker.bank) > TURNING) flyer.bank += (bank - flyer.bank) * BANK_EASE;
    moveOn(flyer);
    return false;
  }
  turnTowards(flyer, tanker.heading, TURN);
  flyer.speed += (tanker.speed - flyer.speed) * EASE;
  flyer.bank += (bank - flyer.bank) * EASE;
  moveOn(flyer);
  flyer.x += (station.x - flyer.x) * SETTLING;
  flyer.y += (station.y - flyer.y) * SETTLING;
  return true;
}
