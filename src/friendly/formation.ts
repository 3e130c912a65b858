/**
 * Flying beside a leader. Each aircraft holds its slot by its own stick and throttle: it flies as the slot moves, and a
 * little towards it. So it slides wide when the leader breaks hard, and is back soon after.
 */

import { speedTurnK } from "../core/constants.js";
import { type Point, turnTowards } from "../core/geometry.js";
import { asShare, clamp } from "../core/numbers.js";
import { warTime } from "../core/time/clock.js";
import { peaksNear } from "../flight/index.js";
import { HARDEST, TURN } from "./performance.js";
import { BANK_EASE, type Flyer, moveOn, steerTo } from "./steering.js";

/** Who leads; `turn`: degrees in this tick, positive to the right. */
export interface Leader extends Flyer {
  turn: number;
}

/** Who flies in formation; `slotK`: 1 on its own side, −1 on the other, 0 behind the leader. */
export interface FormationFlyer extends Flyer {
  slotK: 1 | 0 | -1;
}

/** Its place off the leader, world units; to his left it is negative. */
export interface SlotOffset {
  right: number;
  back: number;
}

/** Nearer than this it flies formation, farther off it catches up, steering for a point ahead of the slot. World units. */
const CLOSE = 900;
const LEAD = { least: 300, most: 1200 } as const;
/** One unit a tick faster for so many world units behind, within these bounds. */
const CATCH_UP = 250;
const SLOWER = -2.5;
const FASTER = 4;
const SLOWEST = 3.5;
/** Ticks in which it would close on the slot, and the most that it turns aside for it, as a share of its speed. */
const CLOSING = 70;
const ASIDE = 0.6;
const SPEED_EASE = 0.08;
/** It never comes nearer to the leader than this, world units. */
const APART = 190;
/**
 * In a hard turn the slot slides behind the leader, and across to the inside when he turns away: on the outside nobody
 * could keep up. From the first bank on, all the way at the second, degrees; in shares of the way across, and world units.
 */
const HARD_BANK = { from: 45, full: 90 } as const;
const TRAIL = { inside: 0.45, outside: 1.35, back: 220 } as const;
/** Nobody sits still in the air: how far the slot wanders, world units, and how fast, radians a second. */
const WANDER = { across: 9, along: 14, slow: 0.47, quick: 1.13 } as const;
/** The mountain wall is looked for within this of the leader; a slot keeps the first distance from it, and comes back at the second. */
const WALL_SIGHT = 6000;
const PEAKS_CLEAR = 400;
const PEAKS_FAR = 900;

/** The slot in hand, and how far it moves in a tick. */
const slot = { x: 0, y: 0, vx: 0, vy: 0 };

function placeSlot(leader: Readonly<Leader>, { right, back }: SlotOffset, side: number): void {
  const heading = (leader.heading * Math.PI) / 180;
  const hard = asShare((Math.abs(leader.bank) - HARD_BANK.from) / (HARD_BANK.full - HARD_BANK.from));
  const inwards = leader.bank * right * side > 0 ? TRAIL.outside : TRAIL.inside;
  const seconds = warTime() / 1000;
  const across =
    right * side * (1 - inwards * hard) + WANDER.across * Math.sin(seconds * WANDER.quick + right);
  const behind = back + TRAIL.back * hard + WANDER.along * Math.sin(seconds * WANDER.slow + right);
  const dx = Math.cos(heading) * across - Math.sin(heading) * behind;
  const dy = Math.sin(heading) * across + Math.cos(heading) * behind;
  const turn = (leader.turn * Math.PI) / 180;
  slot.x = leader.x + dx;
  slot.y = leader.y + dy;
  slot.vx = Math.sin(heading) * leader.speed - turn * dy;
  slot.vy = -Math.cos(heading) * leader.speed + turn * dx;
}

/** On that side the slot would lie nearer to the peaks than `margin`. */
function isTight(leader: Readonly<Leader>, offset: SlotOffset, side: 1 | -1, margin: number): boolean {
  placeSlot(leader, offset, side);
  return peaksNear(slot, margin);
}

/** Beside the mountain wall the slot changes to the side that has room. */
function chooseSide(flyer: FormationFlyer, leader: Readonly<Leader>, offset: SlotOffset): void {
  if (!peaksNear(leader, WALL_SIGHT)) {
    flyer.slotK = 1;
    return;
  }
  if (flyer.slotK !== 1) {
    if (!isTight(leader, offset, 1, PEAKS_FAR)) flyer.slotK = 1;
    else if (flyer.slotK === -1 && isTight(leader, offset, -1, PEAKS_CLEAR)) flyer.slotK = 0;
  } else if (isTight(leader, offset, 1, PEAKS_CLEAR))
    flyer.slotK = isTight(leader, offset, -1, PEAKS_CLEAR) ? 0 : -1;
}

const aim: Point = { x: 0, y: 0 };

/** Far off: towards a point ahead of the slot, so that it comes in along the leader's way. */
function catchUp(flyer: FormationFlyer, leader: Readonly<Leader>, distance: number): void {
  const heading = (leader.heading * Math.PI) / 180;
  const forwardX = Math.sin(heading);
  const forwardY = -Math.cos(heading);
  const ahead = (slot.x - flyer.x) * forwardX + (slot.y - flyer.y) * forwardY;
  const lead = Math.min(LEAD.most, LEAD.least + distance / 2);
  aim.x = slot.x + forwardX * lead;
  aim.y = slot.y + forwardY * lead;
  steerTo(flyer, aim, Math.max(SLOWEST, leader.speed + clamp(ahead / CATCH_UP, SLOWER, FASTER)));
}

/** The way that it wants to fly in this tick. */
const wanted = { x: 0, y: 0 };

function holdSlot(flyer: FormationFlyer, leader: Readonly<Leader>): void {
  const most = leader.speed * ASIDE;
  wanted.x = slot.vx + clamp((slot.x - flyer.x) / CLOSING, -most, most);
  wanted.y = slot.vy + clamp((slot.y - flyer.y) / CLOSING, -most, most);
  const awayX = flyer.x - leader.x;
  const awayY = flyer.y - leader.y;
  const apart = Math.sqrt(awayX * awayX + awayY * awayY) || 1;
  if (apart < APART) {
    const push = (most * (APART - apart)) / APART / apart;
    wanted.x += awayX * push;
    wanted.y += awayY * push;
  }
  const heading = (Math.atan2(wanted.x, -wanted.y) * 180) / Math.PI;
  turnTowards(flyer, heading, TURN * HARDEST * speedTurnK(flyer.speed));
  flyer.bank += (leader.bank - flyer.bank) * BANK_EASE;
  const speed = Math.sqrt(wanted.x * wanted.x + wanted.y * wanted.y);
  const pace = clamp(speed, Math.max(SLOWEST, leader.speed + SLOWER), leader.speed + FASTER);
  flyer.speed += (pace - flyer.speed) * SPEED_EASE;
}

/** One tick in or towards the slot; the answer is how far off it was. */
export function flyFormation(flyer: FormationFlyer, leader: Readonly<Leader>, offset: SlotOffset): number {
  chooseSide(flyer, leader, offset);
  placeSlot(leader, offset, flyer.slotK);
  const distance = Math.sqrt((slot.x - flyer.x) ** 2 + (slot.y - flyer.y) ** 2);
  if (distance < CLOSE) holdSlot(flyer, leader);
  else catchUp(flyer, leader, distance);
  moveOn(flyer, true);
  return distance;
}
