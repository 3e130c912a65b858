/**
 * The fourth mission's mountain wall, which nothing crosses but through a pass. The jet is warned, then rolled away
 * from the peaks; every other aircraft is steered along them.
 */

import { DEGREE, type Point, type Pose, toFrame, turnBetween } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import type { MountainWall } from "../../landscape/landform/landform.js";
import { landform } from "../../world/index.js";
import { groundUnder, isJetFlying, jetGround } from "./jet-ground.js";

/** Ticks ahead within which a track into the peaks is warned of, and within which the jet is taken over. */
const WARN_TICKS = 240;
const TAKE_TICKS = 110;
const STEP_TICKS = 6;
/** No peak stands farther from the wall's middle line than this, world units. */
const WIDEST_PEAKS = 8000;
/** It holds the controls at least this long, and until the track is clear this far ahead. */
const MIN_HOLD = 20;
const CLEAR_TICKS = 1.6 * TAKE_TICKS;
const ROLL_AWAY_BANK = 80;
/** The turn begins at once; the roll into it is seen for so long. */
const ROLL_TICKS = 12;
const MIN_SPEED = 4;
/** What stands on the peaks is put back this far outside them, world units. */
const CLEARANCE = 60;
/** A way into the peaks is bent in steps of this many radians until it passes them. */
const BEND_STEP = Math.PI / 36;
const EITHER_SIDE = [1, -1] as const;
/** Other aircraft look so far ahead, world units and ticks, at so many places. */
const LOOK_AHEAD = 1500;
const LOOK_TICKS = 90;
const LOOKS = 5;
/** A heading into the peaks is bent in steps of so many degrees, and then found this exactly. */
const BEND = 10;
const BEND_EXACT = 0.3;

/** The jet's ground collision warning. `side`: +1 it rolls away to the right, −1 to the left, out of `fromBank`. */
export const gcas = { warns: false, isActive: false, side: 1, ticks: 0, fromBank: 0 };

const mountainWall = (): MountainWall | null => (landform?.kind === "wall" ? landform : null);

/** The push that puts a point on the peaks back off them, straight away from the spine; null where none is due. */
function offPeaks(wall: MountainWall, point: Readonly<Point>): Point | null {
  if (!wall.blocked(point)) return null;
  const { s, d, side } = wall.at(point);
  const spine = wall.pointAt(s);
  const awayX = point.x - spine.x;
  const awayY = point.y - spine.y;
  const length = Math.hypot(awayX, awayY);
  if (length === 0) return null;
  const push = wall.coreSide(s, side > 0 ? 0 : 1) - d + CLEARANCE;
  return { x: (awayX / length) * push, y: (awayY / length) * push };
}

/** Ticks until the jet's track meets the peaks; infinite when it is clear. */
function ticksToPeaks(wall: MountainWall, from: Readonly<Point>): number {
  const speed = Math.max(MIN_SPEED, player.currentSpeed);
  if (wall.at(from).d > WARN_TICKS * speed + WIDEST_PEAKS) return Infinity;
  const stepX = Math.sin(player.heading * DEGREE) * speed;
  const stepY = -Math.cos(player.heading * DEGREE) * speed;
  for (let t = STEP_TICKS; t <= WARN_TICKS; t += STEP_TICKS)
    if (wall.blocked({ x: from.x + stepX * t, y: from.y + stepY * t })) return t;
  return Infinity;
}

/** Takes the jet over, to roll it away from the wall on the shorter side. */
function takeControls(wall: MountainWall, jet: Readonly<Point>): void {
  const { s, side } = wall.at(jet);
  const spine = wall.pointAt(s);
  let awayX = jet.x - spine.x;
  let awayY = jet.y - spine.y;
  if (Math.hypot(awayX, awayY) < 1) {
    awayX = -spine.uy * side;
    awayY = spine.ux * side;
  }
  gcas.side = toFrame({ x: awayX, y: awayY }, player.heading).right >= 0 ? 1 : -1;
  gcas.isActive = true;
  gcas.ticks = 0;
  gcas.fromBank = player.bankAngle;
}

/** The bank in which the jet is seen. */
export function bankSeen(): number {
  const { isActive, ticks, fromBank } = gcas;
  if (!isActive || ticks >= ROLL_TICKS) return player.bankAngle;
  return fromBank + ((player.bankAngle - fromBank) * ticks) / ROLL_TICKS;
}

/** A step from a place clear of the peaks, turned by as little as passes them, to one side or the other; null when nothing does. */
function passPeaks(
  wall: MountainWall,
  { x, y }: Readonly<Point>,
  step: Readonly<Point>,
  sides: readonly number[],
): Point | null {
  for (let bend = 0; bend < Math.PI; bend += BEND_STEP)
    for (const side of sides) {
      const cos = Math.cos(bend);
      const sin = Math.sin(bend) * side;
      const bent = { x: step.x * cos - step.y * sin, y: step.x * sin + step.y * cos };
      if (!wall.blocked({ x: x + bent.x, y: y + bent.y })) return bent;
    }
  return null;
}

/** Lets a jet that has just met the peaks slide along them instead, as far as it flew; false when there is no such way. */
function slideAlong(wall: MountainWall, { x, y }: Readonly<Point>): boolean {
  const flown = { x: player.x - player.prevX, y: player.y - player.prevY };
  const slid = passPeaks(wall, { x: x - flown.x, y: y - flown.y }, flown, [gcas.side]);
  if (!slid) return false;
  player.x += slid.x - flown.x;
  player.y += slid.y - flown.y;
  return true;
}

/**
 * An aircraft's step in this tick: one that would end on the peaks leads along them instead, and is as long. Whoever
 * flies by it is never pushed off them in the next tick, which would be seen as a jump.
 */
export function slideOffPeaks(aircraft: Readonly<Point>, step: Readonly<Point>): Readonly<Point> {
  const wall = mountainWall();
  if (!wall || !peaksNear(aircraft, CLEARANCE)) return step;
  return passPeaks(wall, groundUnder(aircraft), step, EITHER_SIDE) ?? step;
}

export function releaseControls(): void {
  gcas.warns = false;
  gcas.isActive = false;
}

/** The jet's tick near a mountain wall. */
export function updateWallFlight(wall: MountainWall): void {
  if (!isJetFlying()) {
    releaseControls();
    return;
  }
  const ground = jetGround();
  const hit = ticksToPeaks(wall, ground);
  gcas.warns = hit < Infinity;
  if (!gcas.isActive && hit <= TAKE_TICKS) takeControls(wall, ground);
  if (gcas.isActive) {
    gcas.ticks++;
    player.bankAngle = -ROLL_AWAY_BANK * gcas.side;
    player.targetBank = player.bankAngle;
    if (hit > CLEAR_TICKS && gcas.ticks > MIN_HOLD) gcas.isActive = false;
  }
  if (!wall.blocked(ground) || slideAlong(wall, ground)) return;
  const push = offPeaks(wall, ground);
  if (!push) return;
  player.x += push.x;
  player.y += push.y;
}

/** An aircraft drawn at a point flies over the peaks, or within `margin` of them. */
export function peaksNear(aircraft: Readonly<Point>, margin = 0): boolean {
  const { x, y } = groundUnder(aircraft);
  return mountainWall()?.near(x, y, margin) ?? false;
}

/** Whether a way from a point of the ground along a heading is clear of the peaks. */
function isWayClear(wall: MountainWall, { x, y }: Readonly<Point>, heading: number, way: number): boolean {
  const east = Math.sin(heading * DEGREE);
  const south = -Math.cos(heading * DEGREE);
  for (let step = 1; step <= LOOKS; step++) {
    const ahead = (way * step) / LOOKS;
    if (wall.near(x + east * ahead, y + south * ahead, CLEARANCE)) return false;
  }
  return true;
}

/** The clear way nearest a heading that leads into the peaks; of two equally near ones, the one on the `own` side. */
function bendOffPeaks(
  wall: MountainWall,
  ground: Readonly<Point>,
  wanted: number,
  look: number,
  own: 1 | -1,
): number {
  for (let bend = BEND; bend <= 180; bend += BEND)
    for (const side of [own, -own]) {
      if (!isWayClear(wall, ground, wanted + bend * side, look)) continue;
      return wanted + side * leastBend(bend, (less) => isWayClear(wall, ground, wanted + less * side, look));
    }
  return wanted;
}

/**
 * The heading nearest to the one that an aircraft wants on which it meets no peaks for a while. All others than the jet
 * steer by it, so that they turn along the wall as they turn anywhere.
 */
export function headingOffPeaks(aircraft: Readonly<Pose>, wanted: number, speed: number): number {
  const wall = mountainWall();
  const look = Math.max(LOOK_AHEAD, LOOK_TICKS * speed);
  if (!wall || !peaksNear(aircraft, look)) return wanted;
  const ground = groundUnder(aircraft);
  if (isWayClear(wall, ground, wanted, look)) return wanted;
  return bendOffPeaks(wall, ground, wanted, look, turnBetween(wanted, aircraft.heading) < 0 ? -1 : 1);
}

/** Narrows the last step of a search down, so that the heading follows the wall smoothly. */
function leastBend(found: number, isClear: (bend: number) => boolean): number {
  let blocked = found - BEND;
  let clear = found;
  while (clear - blocked > BEND_EXACT) {
    const middle = (clear + blocked) / 2;
    if (isClear(middle)) clear = middle;
    else blocked = middle;
  }
  return clear;
}
