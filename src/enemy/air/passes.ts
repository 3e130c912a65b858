/**
 * How a fighter attacks: it runs in at its prey, turns with it for a few seconds, and flies out again on the afterburner
 * for the next run. So it always comes back to where it can fire, and the prey has moments to breathe and to shoot.
 */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { bearingTo, headingDiff, type Point } from "../../core/geometry.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { asideOfOthers } from "./teamwork.js";

/** World units and ticks. */
interface Manner {
  /** Nearer than this it turns with its prey, for at most so long. */
  near: number;
  turning: number;
  /** Then it flies out this far; whoever is followed turns in again after so long all the same. */
  out: number;
  running: number;
}
/** It turns as tightly as the jet and stays in its sight. */
const FIGHTER: Manner = { near: 2 * PIXELS_PER_MILE, turning: 360, out: 3.5 * PIXELS_PER_MILE, running: 420 };
/** It turns wide, and only passes. */
const INTERCEPTOR: Manner = {
  near: 3.5 * PIXELS_PER_MILE,
  turning: 300,
  out: 8 * PIXELS_PER_MILE,
  running: 720,
};
/** With its prey behind it, this near and so many degrees off that one's nose, it weaves on its way out. */
const FOLLOWED = { within: 1.5 * PIXELS_PER_MILE, offNose: 45 } as const;
/** Degrees to either side, and ticks a radian of the weave. */
const WEAVE = { off: 35, ticks: 25 } as const;

/** One tick of the pass. */
function goOnWithPass(fighter: EnemyFighter, away: number): Readonly<NonNullable<EnemyFighter["pass"]>> {
  const { near, turning, out, running } = fighter.fast ? INTERCEPTOR : FIGHTER;
  fighter.pass ??= { isOut: false, ticks: 0 };
  const { pass } = fighter;
  pass.ticks++;
  const isOver = pass.isOut ? away > out || pass.ticks > running : pass.ticks > turning;
  if (isOver) fighter.pass = { isOut: !pass.isOut, ticks: 0 };
  else if (!pass.isOut && away > near) pass.ticks = 0;
  return fighter.pass;
}

function isFollowed(fighter: EnemyFighter, prey: Readonly<Point>, away: number): boolean {
  if (away > FOLLOWED.within || !("heading" in prey)) return false;
  return headingDiff(prey.heading as number, bearingTo(prey, fighter)) < FOLLOWED.offNose;
}

/** The heading on which an attacking fighter flies now, and whether it is on its way out. */
export function attackCourse(
  fighter: EnemyFighter,
  prey: Readonly<Point>,
): { heading: number; isOut: boolean } {
  const away = Math.hypot(prey.x - fighter.x, prey.y - fighter.y);
  const { isOut, ticks } = goOnWithPass(fighter, away);
  let heading = bearingTo(fighter, prey) + asideOfOthers(fighter, prey, isOut);
  if (isOut) heading += 180;
  if (isOut && isFollowed(fighter, prey, away)) heading += WEAVE.off * Math.sin(ticks / WEAVE.ticks);
  return { heading, isOut };
}
