/** The gun's radar: which ground targets lie on the gun line, the way they move counted in. */

import { CANNON } from "../../core/arsenal/guns-and-bombs.js";
import { cannonRadar } from "../../core/campaign/mission.js";
import { VIEW_SQUASH } from "../../core/constants.js";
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
const seen = new WeakMap<WorldTarget, { x: number; y: number; tick: number }>();
let tick = 0;

function isSightOn(): boolean {
  return cannonRadar() >= 1 && selectedWeapon() === CANNON && canAim();
}

const motion = { x: 0, y: 0 };

/** A target's way since the last tick. */
function watch(target: WorldTarget): void {
  const last = seen.get(target);
  const isFresh = last?.tick === tick - 1;
  motion.x = isFresh ? target.x - last.x : 0;
  motion.y = isFresh ? target.y - last.y : 0;
  if (last) {
    last.x = target.x;
    last.y = target.y;
    last.tick = tick;
  } else seen.set(target, { x: target.x, y: target.y, tick });
}

export function updateGunSolution(): void {
  tick++;
  player.gunTargets.length = 0;
  if (!isSightOn()) return;
  const pose = playerShooter.pose();
  const muzzle = muzzlePoint(pose);
  const heading = (pose.heading * Math.PI) / 180;
  const lineX = Math.sin(heading);
  const lineY = -Math.cos(heading) * VIEW_SQUASH;
  const speed = ROUND_SPEED + pose.speed;
  const near = targetsNearView();
  for (let i = 0; i < near.length; i++) {
    const target = near[i];
    if (!target.alive || !isNearView(target, WATCHED)) continue;
    const { isBoxed, takesRounds } = kindOf(target);
    if (!isBoxed || !takesRounds || !isPlaced(target)) continue;
    watch(target);
    const bodyY = bodyOf(target).y;
    if (!playerShooter.sees({ x: target.x, y: bodyY }, MARGIN)) continue;
    let x = target.x;
    let y = bodyY;
    for (let round = 0; round < LEAD_ROUNDS; round++) {
      const ticks = Math.sqrt((x - muzzle.x) ** 2 + (y - muzzle.y) ** 2) / speed;
      x = target.x + motion.x * ticks;
      y = bodyY + motion.y * ticks;
    }
    const dx = x - muzzle.x;
    const dy = (y - muzzle.y) * VIEW_SQUASH;
    if (dx * lineX + dy * lineY <= 0) continue;
    const aside = Math.abs(dx * lineY - dy * lineX) / Math.sqrt(lineX * lineX + lineY * lineY);
    if (aside < (target.hitR ?? PLAIN_HIT_R)) player.gunTargets.push(target);
  }
}
