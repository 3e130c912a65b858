/** The hose and the drogue at its end, which hangs on it as on a damped spring. */

import { between } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import { tanker } from "../../core/sortie/tanker.js";
import { add, drogueRest, minus, offset } from "./geometry.js";

/** The hose trails while the jet is nearer than this, and takes four seconds to come out. */
export const HOSE_RANGE = 4 * PIXELS_PER_MILE;
const HOSE_STEP = 0.004;
/** From here on it is out. */
const TRAILED = 0.98;
/** The spring: pull a tick for each unit off its rest, and the speed it keeps. */
const PULL = 0.05;
const DAMPING = 0.86;
/** Whoever leaves the drogue kicks it, units a tick. */
const KICK = { aside: 1, up: 1.5 } as const;

export const isHoseTrailed = (): boolean => tanker.hoseOut > TRAILED;

/** Where the drogue is, if it is out. */
export function drogueAt(): Point | null {
  return tanker.drogue && add(tanker, tanker.drogue);
}

export function trailHose(jetAway: number): void {
  const isWanted = jetAway < HOSE_RANGE || tanker.lock !== null || tanker.sabre !== null;
  const out = isWanted && tanker.mode !== "rtb" ? 1 : 0;
  tanker.hoseOut = clamp(out, tanker.hoseOut - HOSE_STEP, tanker.hoseOut + HOSE_STEP);
}

/** A little turbulence, metres. */
function turbulence(): Point {
  const s = tanker.t / 60;
  const ahead = 0.25 * Math.sin(1.3 * s);
  const right = 0.35 * Math.sin(0.83 * s + 1) + 0.15 * Math.sin(2.9 * s);
  return offset(tanker.heading, ahead, right, 0.25 * Math.sin(1.07 * s + 2));
}

/** One tick of the drogue, which is stowed as long as the hose is in; `isHeld`: a probe has it. */
export function swingDrogue(isHeld: boolean): void {
  if (tanker.hoseOut === 0) {
    tanker.drogue = null;
    return;
  }
  const rest = minus(drogueRest(tanker, tanker.hoseOut), tanker);
  tanker.drogue ??= { ...rest, prevX: rest.x, prevY: rest.y, vx: 0, vy: 0 };
  const { drogue } = tanker;
  drogue.prevX = drogue.x;
  drogue.prevY = drogue.y;
  if (isHeld) return;
  const wanted = add(rest, turbulence());
  drogue.vx = (drogue.vx + (wanted.x - drogue.x) * PULL) * DAMPING;
  drogue.vy = (drogue.vy + (wanted.y - drogue.y) * PULL) * DAMPING;
  drogue.x += drogue.vx;
  drogue.y += drogue.vy;
}

/** It rides the probe that is in it. */
export function holdDrogue(tip: Readonly<Point>): void {
  if (!tanker.drogue) return;
  const { x, y } = minus(tip, tanker);
  Object.assign(tanker.drogue, { x, y, vx: 0, vy: 0 });
}

export function letGoOfDrogue(): void {
  if (!tanker.drogue) return;
  tanker.drogue.vx = between(-KICK.aside, KICK.aside);
  tanker.drogue.vy = -KICK.up;
}
