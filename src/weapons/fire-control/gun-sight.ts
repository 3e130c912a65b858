/** The gun's radar: which ground targets lie on the gun line, the way they move counted in. */

import { CANNON } from "../../core/arsenal/guns-and-bombs.js";
import { cannonRadar } from "../../core/campaign/mission.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { away, DEGREE, type Point } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { isNearView } from "../../core/screen/camera.js";
import { targetsNearView } from "../../core/world/near-view.js";
import { kindOf } from "../../core/world/target-kinds.js";
import { isPlaced, type WorldTarget } from "../../core/world/world-target.js";
import { bodyOf, PLAIN_HIT_R } from "../aim.js";
import { playerShooter } from "../shooters.js";
import { muzzlePoint, ROUND_SPEED } from "../trigger/cannon-round.js";
import { canAim, selectedWeapon } from "./aiming.js";

const MARGIN = 100;
/** High ground draws a target up to 800 world units above its map point: it is watched from here on. */
const WATCHED = 1000;
/** The lead is worked out this many times over: each time the flight gets a little longer. */
const LEAD_ROUNDS = 2;

/** Where each target stood on the tick before. */
const seen = new WeakMap<WorldTarget, Point & { tick: number }>();
let tick = 0;

function isSightOn(): boolean {
  return cannonRadar() >= 1 && selectedWeapon() === CANNON && canAim();
}

/** A target's way since the last tick. */
function motionOf(target: WorldTarget): Point {
  const { x, y } = target;
  const last = seen.get(target);
  seen.set(target, { x, y, tick });
  return last?.tick === tick - 1 ? { x: x - last.x, y: y - last.y } : { x: 0, y: 0 };
}

/** Where a round from the muzzle meets a body that moves on. */
function leadPoint(
  muzzle: Readonly<Point>,
  speed: number,
  body: Readonly<Point>,
  way: Readonly<Point>,
): Point {
  let at = body;
  for (let round = 0; round < LEAD_ROUNDS; round++) {
    const ticks = away(muzzle, at) / speed;
    at = { x: body.x + way.x * ticks, y: body.y + way.y * ticks };
  }
  return at;
}

/** How far a point lies beside the line of fire as it is drawn; infinity behind the gun. */
function besideLine(muzzle: Readonly<Point>, heading: number, at: Readonly<Point>): number {
  const lineX = Math.sin(heading * DEGREE);
  const lineY = -Math.cos(heading * DEGREE) * VIEW_SQUASH;
  const dx = at.x - muzzle.x;
  const dy = (at.y - muzzle.y) * VIEW_SQUASH;
  if (dx * lineX + dy * lineY <= 0) return Infinity;
  return Math.abs(dx * lineY - dy * lineX) / Math.hypot(lineX, lineY);
}

export function updateGunSolution(): void {
  tick++;
  player.gunTargets.length = 0;
  if (!isSightOn()) return;
  const pose = playerShooter.pose();
  const muzzle = muzzlePoint(pose);
  for (const target of targetsNearView()) {
    if (!target.alive || !isNearView(target, WATCHED)) continue;
    const { isBoxed, takesRounds } = kindOf(target);
    if (!isBoxed || !takesRounds || !isPlaced(target)) continue;
    const way = motionOf(target);
    const body = bodyOf(target);
    if (!playerShooter.sees(body, MARGIN)) continue;
    const meeting = leadPoint(muzzle, ROUND_SPEED + pose.speed, body, way);
    if (besideLine(muzzle, pose.heading, meeting) < (target.hitR ?? PLAIN_HIT_R))
      player.gunTargets.push(target);
  }
}
