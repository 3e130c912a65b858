/** What one aircraft carries: its weapons, counted by hardpoint kind. */

import { HARDPOINT_KINDS, type HardpointCounts } from "./weapon-record.js";

/** Whose loadout: the player's jet, the wingman's, and the drone that flies with each. */
export const LOADOUT_SLOTS = ["lead", "wing", "leadDrone", "wingDrone"] as const;
export type LoadoutSlot = (typeof LOADOUT_SLOTS)[number];

/** By weapon name, with an entry for every weapon of the table. */
export type Loadout = Map<string, HardpointCounts>;

/** As a save keeps it: only what is aboard. */
export type SavedLoadout = Record<string, HardpointCounts>;

export function noWeapons(): HardpointCounts {
  return { wingtip: 0, door: 0, bay: 0, wing: 0 };
}

export function totalOf(counts: HardpointCounts): number {
  return counts.wingtip + counts.door + counts.bay + counts.wing;
}

/** Counts from a save: whatever is no count is none. */
export function readCounts(saved: unknown): HardpointCounts {
  const counts = noWeapons();
  const fields = (saved ?? {}) as Record<string, unknown>;
  for (const kind of HARDPOINT_KINDS) {
    counts[kind] = Math.max(0, Number.parseInt(String(fields[kind]), 10) || 0);
  }
  return counts;
}

export function isDroneSlot(slot: LoadoutSlot): boolean {
  return slot === "leadDrone" || slot === "wingDrone";
}
