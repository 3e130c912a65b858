/** How many vehicles an island has, and their making during its generation. */

import { unitHealth } from "../../core/campaign/unit-health.js";
import type { Point } from "../../core/geometry.js";
import type { SeededRandom } from "../../core/seeded-random.js";
import { newTarget } from "../../core/world/new-target.js";
import { VEHICLE_KINDS } from "../../core/world/target-kinds.js";
import type { LandUnit, VehicleKey } from "../../core/world/world-target.js";

/** How many of each kind, in the order in which they are made. */
export type VehicleCounts = Partial<Record<VehicleKey, number>>;

/** Medium islands by zone, the last row for the hardest; other sizes scale them. */
const MEDIUM_COUNTS: readonly VehicleCounts[] = [
  { jeep: 2, supply_truck: 2, gun_truck: 1 },
  { jeep: 2, supply_truck: 2, gun_truck: 2, apc: 1, sam_truck: 1 },
  { jeep: 3, supply_truck: 2, gun_truck: 3, apc: 2, sam_truck: 1.4 },
  { jeep: 3, supply_truck: 3, gun_truck: 3, apc: 3, sam_truck: 2 },
];
const LARGE_FACTOR = 1.5;
const SMALL_FACTOR = 0.6;

export function vehicleCounts(zone: number, isLarge: boolean, isMedium: boolean): VehicleCounts {
  const factor = isLarge ? LARGE_FACTOR : isMedium ? 1 : SMALL_FACTOR;
  const counts: VehicleCounts = {};
  const row = MEDIUM_COUNTS[zone - 1] ?? MEDIUM_COUNTS[MEDIUM_COUNTS.length - 1];
  for (const [key, base] of Object.entries(row) as [VehicleKey, number][])
    counts[key] = Math.round(base * factor);
  // Zone 2 meets its first SAM truck on every island but the small ones, never a second.
  if (zone === 2) counts.sam_truck = isLarge || isMedium ? 1 : 0;
  return counts;
}

/** A vehicle at its first place. */
export function newVehicle(
  key: VehicleKey,
  id: string,
  home: string,
  place: Point,
  rotation: number,
  destroyed: ReadonlySet<string>,
): LandUnit {
  const kind = VEHICLE_KINDS[key];
  const dead = destroyed.has(id);
  const maxHealth = unitHealth[key] ?? kind.health;
  return newTarget({
    id,
    x: place.x,
    y: place.y,
    type: kind.type,
    vehicle: key,
    unarmed: kind.gun === null,
    home,
    health: dead ? 0 : maxHealth,
    maxHealth,
    alive: !dead,
    preDestroyed: dead,
    rotation,
    detection: 0,
  });
}

/**
 * Appends an island's vehicles to `units`. `place` draws a spot or finds none: that vehicle is left out, and its
 * number stays unused. `tag` tells later additions' ids from the first ones'.
 */
export function spawnVehicles(
  units: LandUnit[],
  islandName: string,
  counts: VehicleCounts,
  random: SeededRandom,
  place: (random: SeededRandom) => Point | null,
  destroyed: ReadonlySet<string>,
  tag = "",
): void {
  for (const [key, count] of Object.entries(counts) as [VehicleKey, number][])
    for (let n = 1; n <= count; n++) {
      const spot = place(random);
      if (!spot) continue;
      const id = `${islandName}-${tag}${key}-${n}`;
      units.push(newVehicle(key, id, islandName, spot, random.next() * Math.PI * 2, destroyed));
    }
}
