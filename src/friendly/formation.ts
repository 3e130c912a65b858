/**
 * Flying beside a leader. Each aircraft holds its slot by its own stick and throttle: it flies as the slot moves, and a
 * little towards it. So it slides wide when the leader breaks hard, and is back soon after.
 */

import { speedTurnK } from "../core/constants.js";
import { away, DEGREE, fromFrame, type Point, toFrame, turnBetween, turnTowards } from "../core/geometry.js";
import { asShare, clamp, lerp } from "../core/numbers.js";
import { warTime } from "../core/time/clock.js";
import { peaksNear } from "../flight/index.js";
import { HARDEST, TURN } from "./performance.js";
import { bankTo, type Flyer, headingPastPeaks, type Mover, moveOn, steerTo, turnBank } from "./steering.js";
import { add, minus } from "./tanker/geometry.js";

/** Who leads; `turn`: degrees in this tick, positive to the right. */
export interface Leader extends Mover {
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
/** Share of the way to the wanted heading that a tick makes: whoever follows doesn't copy every twitch. */
const TURN_EASE = 0.15;
/**
 * In his turns it banks as the leader does; beside the peaks, and when he flies level, for its own turn once that
 * differs from his by so many degrees a tick.
 */
const OWN_TURN = 0.5;
/** It never comes nearer to the leader than this, world units. */
const APART = 190;
/**
 * In a hard turn the slot slides behind the leader, and across to the inside when he turns away: on the outside nobody
 * could keep up. From the first bank on, all the way at the second, degrees; in shares of the way across, and world units.
 */
const HARD_BANK = { from: 45, full: 90 } as const;
const TRAIL = { inside: 0.45, outside: 1.35, back: 220 } as const;
/** Behind the leader instead of beside him it keeps so much more off, world units. */
const ASTERN = 150;
/** Nobody sits still in the air: how far the slot wanders, world units, and how fast, radians a second. */
const WANDER = { across: 9, along: 14, slow: 0.47, quick: 1.13 } as const;
/** The mountain wall is looked for within this of the leader; a slot keeps the first distance from it, and comes back at the second. */
const WALL_SIGHT = 6000;
const PEAKS_CLEAR = 400;
const PEAKS_FAR = 900;

/** Where the slot is now, and how far it moves in a tick. */
interface Slot extends Point {
  vx: number;
  vy: number;
}

function findSlot(leader: Readonly<Leader>, { right, back }: SlotOffset, side: number): Slot {
  const hard = asShare((Math.abs(leader.bank) - HARD_BANK.from) / (HARD_BANK.full - HARD_BANK.from));
  const inwards = leader.bank * right * side > 0 ? TRAIL.outside : TRAIL.inside;
  const seconds = warTime() / 1000;
  const across =
    right * side * (1 - inwards * hard) + WANDER.across * Math.sin(seconds * WANDER.quick + right);
  const astern = side === 0 ? ASTERN : 0;
  const behind = back + astern + TRAIL.back * hard + WANDER.along * Math.sin(seconds * WANDER.slow + right);
  const off = fromFrame({ ahead: -behind, right: across }, leader.heading);
  const flown = fromFrame({ ahead: leader.speed, right: 0 }, leader.heading);
  const turn = leader.turn * DEGREE;
  const { x, y } = add(leader, off);
  return { x, y, vx: flown.x - turn * off.y, vy: flown.y + turn * off.x };
}

/** Beside the mountain wall the slot changes to the side that has room. */
function chooseSide(flyer: FormationFlyer, leader: Readonly<Leader>, offset: SlotOffset): void {
  /** On that side the slot would lie nearer to the peaks than `margin`. */
  const isTight = (side: 1 | -1, margin: number): boolean =>
    peaksNear(findSlot(leader, offset, side), margin);
  if (!peaksNear(leader, WALL_SIGHT)) {
    flyer.slotK = 1;
    return;
  }
  if (flyer.slotK !== 1) {
    if (!isTight(1, PEAKS_FAR)) flyer.slotK = 1;
    else if (flyer.slotK === -1 && isTight(-1, PEAKS_CLEAR)) flyer.slotK = 0;
  } else if (isTight(1, PEAKS_CLEAR)) flyer.slotK = isTight(-1, PEAKS_CLEAR) ? 0 : -1;
}

/** Far off: towards a point ahead of the slot, so that it comes in along the leader's way. */
function catchUp(flyer: FormationFlyer, { heading, speed }: Readonly<Leader>, slot: Readonly<Slot>): void {
  const gap = minus(slot, flyer);
  const lead = Math.min(LEAD.most, LEAD.least + Math.hypot(gap.x, gap.y) / 2);
  const aim = add(slot, fromFrame({ ahead: lead, right: 0 }, heading));
  const faster = clamp(toFrame(gap, heading).ahead / CATCH_UP, SLOWER, FASTER);
  steerTo(flyer, aim, Math.max(SLOWEST, speed + faster));
}

function holdSlot(flyer: FormationFlyer, leader: Readonly<Leader>, slot: Readonly<Slot>): void {
  const most = leader.speed * ASIDE;
  const closing = (gap: number): number => clamp(gap / CLOSING, -most, most);
  const wanted = { x: slot.vx + closing(slot.x - flyer.x), y: slot.vy + closing(slot.y - flyer.y) };
  const apart = away(flyer, leader) || 1;
  if (apart < APART) {
    const push = (most * (APART - apart)) / APART / apart;
    wanted.x += (flyer.x - leader.x) * push;
    wanted.y += (flyer.y - leader.y) * push;
  }
  const heading = Math.atan2(wanted.x, -wanted.y) / DEGREE;
  const clear = headingPastPeaks(flyer, heading);
  const hardest = TURN * HARDEST * speedTurnK(flyer.speed);
  const ease = TURN_EASE * turnBetween(flyer.heading, clear);
  const turn = turnTowards(flyer, flyer.heading + ease, hardest);
  const follows = Math.abs(flyer.detour) < 1 ? asShare(Math.abs(leader.bank) / HARD_BANK.from) : 0;
  const isOwnTurn = asShare(Math.abs(turn - leader.turn) / OWN_TURN) * (1 - follows);
  bankTo(flyer, lerp(leader.bank, turnBank(turn / hardest), isOwnTurn));
  const slowest = Math.max(SLOWEST, leader.speed + SLOWER);
  const pace = clamp(Math.hypot(wanted.x, wanted.y), slowest, leader.speed + FASTER);
  flyer.speed += (pace - flyer.speed) * SPEED_EASE;
}

/** One tick in or towards the slot; the answer is how far off it was. */
export function flyFormation(flyer: FormationFlyer, leader: Readonly<Leader>, offset: SlotOffset): number {
  chooseSide(flyer, leader, offset);
  const slot = findSlot(leader, offset, flyer.slotK);
  const distance = away(slot, flyer);
  (distance < CLOSE ? holdSlot : catchUp)(flyer, leader, slot);
  moveOn(flyer);
  return distance;
}
