/** The cluster bomb's canister opens halfway down; at its end the bomblets land one after the other. */

import { chance } from "../../core/chance.js";
import type { Point } from "../../core/geometry.js";
import { killer } from "../../core/sortie/killer.js";
import type { Bomb, BombletSpot } from "../../core/sortie/projectile.js";
import { addParticle } from "../../effects/index.js";
import { addBomblets } from "./bomblets.js";
import { cbuAssign, cbuSpots } from "./cluster-zone.js";

/** Damage of the whole bomb where the table gives none, and its bomblets. */
const PLAIN_DAMAGE = 400;
export const BOMBLETS = 40;
const CANISTER_SMOKE = { r: 190, g: 190, b: 190, a: 0.7 };

/** `at`: where the canister is seen. */
export function openCanister(bomb: Bomb, { x, y }: Readonly<Point>): void {
  const { heading, targetX, targetY } = bomb;
  const spots = cbuSpots(heading);
  cbuAssign(spots, targetX, targetY, heading, targetX, targetY);
  bomb.spots = spots;
  bomb.hasSplit = true;
  for (let i = 0; i < 6; i++) {
    addParticle("smoke", {
      x,
      y,
      size: 5 + 10 * chance(),
      lifespan: 20,
      vx: 2 * chance() - 1,
      vy: 2 * chance() - 1,
      color: CANISTER_SMOKE,
      shrinkRate: 0.25,
    });
  }
}

/** The bomb is down: its bomblets go off from the side it came from. */
export function scatterBomblets(bomb: Bomb, volume: number): void {
  const { x, y, heading, startX, startY } = bomb;
  const spots = (bomb.spots ?? cbuSpots(heading)).map(
    (spot): BombletSpot => ({ x: spot.x + x, y: spot.y + y, kill: spot.kill }),
  );
  const fromRelease = (spot: BombletSpot): number => (spot.x - startX) ** 2 + (spot.y - startY) ** 2;
  spots.sort((a, b) => fromRelease(a) - fromRelease(b));
  // What has driven into the zone since the canister opened gets a spot too.
  cbuAssign(spots, x, y, heading, 0, 0);
  addBomblets(spots, (bomb.damage || PLAIN_DAMAGE) / BOMBLETS, volume, killer);
}
