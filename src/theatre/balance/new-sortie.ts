/** What the enemy does in every sector between two sorties. */

import { gameState, type Reinforcement } from "../../core/campaign/game-state.js";
import { COMPOUND_UPM } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { type Island, standingOf } from "../../core/world/island.js";
import type { Compound, LandUnit } from "../../core/world/world-target.js";
import { newVehicle } from "../../enemy/index.js";
import { islandFighters } from "../sector-targets.js";

/** Parking places in a motor pool's yard, metres in the pool's own layout. */
const YARD: readonly [number, number][] = [
  [-14, 2],
  [0, 2],
  [14, 2],
  [-14, -10],
  [0, -10],
  [14, -10],
];
/** Replacements this near a pool's middle stand in its yard, world units. */
const YARD_R = 700;

/** The vehicle that a motor pool's record stands for, parked in the pool's yard. */
export function replacementUnit(record: Reinforcement, destroyed: ReadonlySet<string>): LandUnit {
  const unit = newVehicle(record.key, record.id, record.island, record, record.rot, destroyed);
  return { ...unit, parked: true, replacement: true };
}

function yardPlace(pool: Compound, units: readonly LandUnit[]): Point {
  const standing = units.filter(
    (unit) => unit.replacement && unit.alive && Math.hypot(unit.x - pool.x, unit.y - pool.y) <= YARD_R,
  );
  const [lx, ly] = YARD[standing.length % YARD.length];
  const cos = Math.cos(pool.rot);
  const sin = Math.sin(pool.rot);
  return {
    x: pool.x + (lx * cos - ly * sin) * COMPOUND_UPM,
    y: pool.y + (lx * sin + ly * cos) * COMPOUND_UPM,
  };
}

/** At each launch every standing motor pool replaces one destroyed vehicle of its sector. Tanks are not replaced. */
export function motorPoolsNewSortie({ islands }: { islands: readonly Island[] }): void {
  gameState.reinforcements ??= [];
  const records = gameState.reinforcements;
  const replaced = new Set(records.map((record) => record.for));
  const destroyed = new Set(gameState.destroyedTargets);
  for (const island of islands) {
    const { name, groundTargets } = island;
    const pools = standingOf(island, "motor_pool");
    if (pools.length === 0) continue;
    const lost = groundTargets.filter(({ id, vehicle, alive }) => vehicle && !alive && !replaced.has(id));
    for (const pool of pools.slice(0, lost.length)) {
      const vehicle = lost.shift()!;
      const key = vehicle.vehicle!;
      const id = `${name}-mp${records.length + 1}-${key}`;
      const record: Reinforcement = {
        id,
        island: name,
        key,
        for: vehicle.id,
        ...yardPlace(pool, groundTargets),
        rot: pool.rot + Math.PI / 2,
      };
      records.push(record);
      groundTargets.push(replacementUnit(record, destroyed));
    }
  }
}

/** At each launch the fighters with an interceptor's slot fly as interceptors, and only they. */
export function fastFightersNewSortie({ islands }: { islands: readonly Island[] }): void {
  for (const island of islands)
    for (const fighter of islandFighters(island)) fighter.fast = fighter.fastSlot ?? false;
}
