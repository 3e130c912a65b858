/** Flying beside a leader: each aircraft holds a slot off his wing by its own stick and throttle. */

import { clamp } from "../core/numbers.js";
import { peaksNear } from "../flight/index.js";
import { BANK_EASE, type Flyer, moveOn, steerTo, TURN, turnTowards } from "./steering.js";

/** Who flies in formation; `slotK`: 1 on its own side, −1 on the other, 0 behind the leader. */
export interface FormationFlyer extends Flyer {
  slotK: 1 | 0 | -1;
}

/** Its place off the leader, world units; to his left it is negative. */
export interface SlotOffset {
  right: number;
  back: number;
}

/** In the slot it flies as the leader does; farther off it steers for a point ahead of the slot. World units. */
const IN_SLOT = 120;
const LEAD = { least: 300, most: 1200 } as const;
/** One unit a tick faster for so many world units behind, within these bounds. */
const CATCH_UP = 250;
const SLOWER = -2.5;
const FASTER = 4;
const SLOWEST = 3.5;
/** Shares of the way to the slot's speed and place that a tick makes. */
const SPEED_EASE = 0.08;
const DRIFT = 0.02;
/** The mountain wall is looked for within this of the leader; a slot keeps the first distance from it, and comes back at the second. */
const WALL_SIGHT = 6000;
const PEAKS_CLEAR = 400;
const PEAKS_FAR = 900;

/** The slot in hand. */
const slot = { x: 0, y: 0 };

function placeSlot(leader: Readonly<Flyer>, { right, back }: SlotOffset, side: number): void {
  const heading = (leader.heading * Math.PI) / 180;
  slot.x = leader.x + Math.cos(heading) * right * side - Math.sin(heading) * back;
  slot.y = leader.y + Math.sin(heading) * right * side + Math.cos(heading) * back;
}

/** Beside the mountain wall the slot changes to the side that has room. */
function chooseSide(flyer: FormationFlyer, leader: Readonly<Flyer>, offset: SlotOffset): void {
  if (!peaksNear(leader.x, leader.y, WALL_SIGHT)) {
    flyer.slotK = 1;
    return;
  }
  const isTight = (side: 1 | -1, margin: number): boolean => {
    placeSlot(leader, offset, side);
    return peaksNear(slot.x, slot.y, margin);
  };
  if (flyer.slotK !== 1) {
    if (!isTight(1, PEAKS_FAR)) flyer.slotK = 1;
    else if (flyer.slotK === -1 && isTight(-1, PEAKS_CLEAR)) flyer.slotK = 0;
  } else if (isTight(1, PEAKS_CLEAR)) flyer.slotK = isTight(-1, PEAKS_CLEAR) ? 0 : -1;
}

const aim = { x: 0, y: 0 };

/** One tick in or towards the slot; the answer is how far off it was. */
export function flyFormation(flyer: FormationFlyer, leader: Readonly<Flyer>, offset: SlotOffset): number {
  chooseSide(flyer, leader, offset);
  placeSlot(leader, offset, flyer.slotK);
  const heading = (leader.heading * Math.PI) / 180;
  const forwardX = Math.sin(heading);
  const forwardY = -Math.cos(heading);
  const dx = slot.x - flyer.x;
  const dy = slot.y - flyer.y;
  const distance = Math.sqrt(dx * dx + dy * dy);
  const ahead = dx * forwardX + dy * forwardY;
  const speed = Math.max(SLOWEST, leader.speed + clamp(ahead / CATCH_UP, SLOWER, FASTER));
  if (distance < IN_SLOT) {
    turnTowards(flyer, leader.heading, TURN);
    flyer.bank += (leader.bank - flyer.bank) * BANK_EASE;
    flyer.speed += (speed - flyer.speed) * SPEED_EASE;
    flyer.x += dx * DRIFT;
    flyer.y += dy * DRIFT;
  } else {
    const lead = Math.min(LEAD.most, LEAD.least + distance / 2);
    aim.x = slot.x + forwardX * lead;
    aim.y = slot.y + forwardY * lead;
    steerTo(flyer, aim, speed);
  }
  moveOn(flyer, true);
  return distance;
}
