/** The estimated order of battle: what is still alive in a sector, in words. */

import type { Island } from "../../core/world/island.js";
import type { Compound } from "../../core/world/world-target.js";

/** Singular and plural by kind. */
const REMAINING_NAMES: Readonly<Record<string, readonly [string, string]>> = {
  tank: ["tank", "tanks"],
  sam_truck: ["SAM launcher", "SAM launchers"],
  gun_truck: ["gun truck", "gun trucks"],
  jeep: ["jeep", "jeeps"],
  apc: ["APC", "APCs"],
  supply_truck: ["supply truck (unarmed)", "supply trucks (unarmed)"],
  crane: ["crane", "cranes"],
  sam: ["SAM site", "SAM sites"],
  boat: ["patrol boat (circles the coast)", "patrol boats (circle the coast)"],
  ship: ["warship", "warships"],
  fighter: ["fighter", "fighters"],
  supply_depot: ["supply depot", "supply depots"],
  command_post: ["command post", "command posts"],
  marina: ["port", "ports"],
  city_hq: ["city HQ", "city HQs"],
  motor_pool: ["motor pool", "motor pools"],
  ammo_storage: ["ammunition storage area", "ammunition storage areas"],
  drone_factory: ["drone factory", "drone factories"],
  factory_unplaced: ["drone factory (not located yet: fly closer)", "drone factories (not located yet)"],
  radar_station: ["radar station", "radar stations"],
  airfield_shelters: ["row of aircraft shelters", "rows of aircraft shelters"],
  airfield_sam: ["SAM site (airfield)", "SAM sites (airfield)"],
  coastal_battery: ["coastal anti-ship battery", "coastal anti-ship batteries"],
  command_bunker: ["command bunker", "command bunkers"],
  fighter_sheltered: ["fighter in a shelter", "fighters in shelters"],
};

function compoundKind({ type, unplaced }: Compound): string {
  return type === "drone_factory" && unplaced ? "factory_unplaced" : type;
}

/** A line of text for each kind, in the order in which the kinds are met. */
export function islandRemaining(island: Island): string[] {
  const counts = new Map<string, number>();
  const count = (target: { alive: boolean } | null | undefined, kind: string): void => {
    if (target?.alive) counts.set(kind, (counts.get(kind) ?? 0) + 1);
  };
  for (const fighter of island.airTargets) count(fighter, "fighter");
  for (const { parts } of island.structures)
    for (const { fighter, queue = [] } of parts)
      for (const waiting of [fighter, ...queue]) count(waiting, "fighter_sheltered");
  for (const unit of island.groundTargets) count(unit, unit.vehicle ?? "tank");
  for (const site of island.samSites) count(site, "sam");
  for (const vessel of island.seaTargets) count(vessel, vessel.type);
  for (const compound of island.structures) count(compound, compoundKind(compound));
  return Array.from(counts, ([kind, n]) => {
    const [one, many] = REMAINING_NAMES[kind] ?? [kind, `${kind}s`];
    return `${n} ${n === 1 ? one : many}`;
  });
}
