/** How guns and launchers turn towards whom they engage. */

import { angleBetween } from "../../core/geometry.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import type { Victim } from "./victim.js";

/** A gun this far off its mark or less, radians, is on it. */
const AIMED = 0.122;

/** Turns a turret towards an aircraft by up to `rate` radians; true when it was on it already. */
export function layTurret(gun: WorldTarget, victim: Readonly<Victim>, rate: number): boolean {
  const bearing = gun.turretRotation ?? 0;
  const wanted = Math.atan2(victim.y - gun.y, victim.x - gun.x) + Math.PI / 2;
  const off = angleBetween(bearing, wanted);
  gun.turretRotation = Math.abs(off) < rate ? wanted : bearing + Math.sign(off) * rate;
  return Math.abs(off) < AIMED;
}
