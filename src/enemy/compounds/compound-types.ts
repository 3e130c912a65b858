/** The compounds that the jet's radar finds and keeps, with the names that the displays give them. */

import type { CompoundType } from "../../core/world/world-target.js";

const COMPOUND_NAMES: Readonly<Partial<Record<CompoundType, string>>> = {
  supply_depot: "SUPPLY DEPOT",
  command_post: "COMMAND POST",
  marina: "PORT",
  city_hq: "CITY HQ",
  motor_pool: "MOTOR POOL",
  ammo_storage: "AMMUNITION STORAGE",
  drone_factory: "DRONE FACTORY",
  radar_station: "RADAR STATION",
  airfield_shelters: "AIRCRAFT SHELTERS",
  airfield_sam: "AIRFIELD SAM SITE",
  coastal_battery: "COASTAL BATTERY",
};

/** A command bunker is not among them: it stays hidden. */
export const COMPOUND_TYPES: ReadonlySet<string> = new Set(Object.keys(COMPOUND_NAMES));
