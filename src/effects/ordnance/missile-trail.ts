/** The white trail of a missile: puffs at even distances that swell, drift and thin out over some 45 seconds. */

import { explosiveNamed } from "../../core/arsenal/arsenal.js";
import { between } from "../../core/chance.js";
import { HIGH_Z, LIFT_PER_HEIGHT, VIEW_SQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import type { Missile } from "../../core/sortie/projectile.js";
import { puff, puffCount, puffKind, puffs } from "../smoke/puffs.js";
import { weaponLength } from "./weapon-sprites.js";

/** World units from puff to puff. */
const TRAIL_GAP = 16;
/** With more puffs than this about, trails thin out and leave room for other smoke. */
const CROWDED = 3500;
/** Just under the aircraft, so that the trail lies below them. */
const TRAIL_Z = HIGH_Z - 0.01;

const trail = puffKind({
  z: TRAIL_Z,
  vz: 0,
  drag: 0.97,
  s0: 26,
  tint: 0xf4f4f2,
  a: 0.5,
  hold: 0.6,
  thick: 52,
  wind: 0.8,
  // The launching aircraft does not tear its own missile's trail.
  noWash: 90,
  air: true,
  soft: true,
});

/** At the point where the missile's trail has come to, as it is seen. */
function layPuff({ trailX, trailY, vx, vy }: Missile): void {
  const i = puff({
    ...trail,
    x: trailX + between(-1.5, 1.5),
    y: trailY + TRAIL_Z * LIFT_PER_HEIGHT + between(-1.5, 1.5),
    vx: between(-0.125, 0.125),
    vy: between(-0.125, 0.125),
    s1: between(95, 115),
    life: between(2580, 2820),
  });
  // Drawn out along the way, they run into one line.
  puffs.rot[i] = Math.atan2(vy * VIEW_SQUASH, vx);
  puffs.vr[i] = 0;
}

/** Lays puffs from the last one to a point. */
function layTrail(missile: Missile, x: number, y: number): void {
  const wayX = x - missile.trailX;
  const wayY = y - missile.trailY;
  const way = Math.sqrt(wayX * wayX + wayY * wayY);
  const gap = TRAIL_GAP * Math.max(1, puffCount() / CROWDED);
  const stepX = (wayX / way) * gap;
  const stepY = (wayY / way) * gap;
  for (let rest = way; rest >= gap; rest -= gap) {
    missile.trailX += stepX;
    missile.trailY += stepY;
    layPuff(missile);
  }
}

/** One tick of a missile in flight: its trail comes to its tail. */
export function contrailStep(missile: Missile): void {
  const { x, y, vx, vy } = missile;
  const speed = Math.sqrt(vx * vx + vy * vy) || 1;
  const isFirst = missile.tail === 0;
  if (isFirst) missile.tail = weaponLength(explosiveNamed(missile.name).sprite) / 2;
  const tailX = x - (vx / speed) * missile.tail;
  const tailY = y - (vy / speed) * missile.tail;
  if (isFirst) {
    missile.trailX = tailX - vx;
    missile.trailY = tailY - vy;
  }
  layTrail(missile, tailX, tailY);
}

/** The missile bursts at a drawn point, up to which its trail leads. One that leaves none has none to end. */
export function endContrail(missile: Missile, { x, y }: Readonly<Point>): void {
  if (missile.tail > 0) layTrail(missile, x, y);
}
