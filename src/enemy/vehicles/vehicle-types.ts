/** The enemy's wheeled vehicles. A tank has no kind of its own. */

import type { VehicleKey } from "../../core/world/world-target.js";

interface VehicleType {
  type: "ground" | "sam";
  /** World units a tick. */
  speed: number;
  /** Where the balance table has no row for the kind. */
  health: number;
  /** Its machine gun fires; a SAM truck has only its launcher. */
  armed: boolean;
}

export const VEHICLE_TYPES: Readonly<Record<VehicleKey, VehicleType>> = {
  jeep: { type: "ground", speed: 1, health: 30, armed: true },
  gun_truck: { type: "ground", speed: 0.75, health: 60, armed: true },
  apc: { type: "ground", speed: 0.65, health: 120, armed: true },
  supply_truck: { type: "ground", speed: 0.75, health: 50, armed: false },
  sam_truck: { type: "sam", speed: 0.6, health: 80, armed: false },
  crane: { type: "ground", speed: 0.5, health: 90, armed: false },
};

/** How many of each kind, in the order in which they are made. */
export type VehicleCounts = Partial<Record<VehicleKey, number>>;
