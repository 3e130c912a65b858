/**
 * How a fighter attacks: it runs in at its prey, turns with it for a few seconds, and flies out again on the afterburner
 * for the next run. So it always comes back to where it can fire, and the prey has moments to breathe and to shoot.
 */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, bearingTo, type Pose } from "../../core/geometry.js";
import { offNose } from "../../core/world/target-heading.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { headingAside, pincer } from "./teamwork.js";

type Pass = NonNullable<EnemyFighter["pass"]>;

/** World units and ticks. */
interface Manner {
  /** Nearer than this it turns with its prey, for at most so long. */
  near: number;
  turning: number;
  /** Then it flies out this far, or farther when it is followed; but no longer than so. */
  out: number;
  outFollowed: number;
  running: number;
}
/** It turns as tightly as the jet and stays in its sight. The jet is faster: whoever is followed soon turns in again. */
const FIGHTER: Manner = {
  near: 2 * PIXELS_PER_MILE,
  turning: 360,
  out: 5.5 * PIXELS_PER_MILE,
  outFollowed: 5.5 * PIXELS_PER_MILE,
  running: 660,
};
/** It turns wide, and only passes. It outruns the jet, and needs room to come about and fire before they meet. */
const INTERCEPTOR: Manner = {
  near: 3.5 * PIXELS_PER_MILE,
  turning: 300,
  out: 8 * PIXELS_PER_MILE,
  outFollowed: 12 * PIXELS_PER_MILE,
  running: 1500,
};
/** Its prey has it this near to the nose, degrees. */
const FOLLOWED = 45;
/** With its prey so near behind it, it weaves on its way out. */
const WEAVES_WITHIN = 1.5 * PIXELS_PER_MILE;
/** Degrees to either side, and ticks a radian of the weave. */
const WEAVE = { off: 35, ticks: 25 } as const;

/** One tick of the pass. */
function goOnWithPass(fighter: EnemyFighter, distance: number, isFollowed: boolean): Readonly<Pass> {
  const { near, turning, out, outFollowed, running } = fighter.fast ? INTERCEPTOR : FIGHTER;
  fighter.pass ??= { isOut: false, ticks: 0 };
  const { pass } = fighter;
  pass.ticks++;
  const isLate = pass.ticks > (pass.isOut ? running : turning);
  if (isLate || (pass.isOut && distance > (isFollowed ? outFollowed : out)))
    fighter.pass = { isOut: !pass.isOut, ticks: 0 };
  else if (!pass.isOut && distance > near) pass.ticks = 0;
  return fighter.pass;
}

/** The heading on which a fighter flies now that attacks one of our aircraft, and whether it is on its way out. */
export function attackCourse(
  fighter: EnemyFighter,
  prey: Readonly<Pose>,
): { heading: number; isOut: boolean } {
  const distance = away(fighter, prey);
  const isFollowed = offNose(prey, fighter) < FOLLOWED;
  const { isOut, ticks } = goOnWithPass(fighter, distance, isFollowed);
  const aside = headingAside(fighter);
  if (aside !== null) return { heading: aside, isOut };
  const bearing = bearingTo(fighter, prey);
  if (!isOut) return { heading: bearing + pincer(fighter, prey), isOut };
  const weaves = isFollowed && distance < WEAVES_WITHIN;
  const off = weaves ? WEAVE.off * Math.sin(ticks / WEAVE.ticks) : 0;
  return { heading: bearing + 180 + off, isOut };
}
