/**
 * Which sector a land unit counts for: the one that it stands in. A unit that drives over a border leaves the one
 * sector's lists for the other's, and with its last unit a sector may be clear.
 */

import { isSecured } from "../../../core/campaign/mission.js";
import { player } from "../../../core/jet/player.js";
import type { Island } from "../../../core/world/island.js";
import { isLandUnit } from "../../../core/world/target-kinds.js";
import { worldTargets } from "../../../core/world/world-lists.js";
import type { LandUnit } from "../../../core/world/world-target.js";
import { checkAirportUnlock } from "../../../flight/index.js";
import { intruderEntered } from "../../../missions/index.js";
import { theaterManager, whoseLand } from "../../../theatre/index.js";

/** An island's lists of land units. */
export const LISTS = ["groundTargets", "samSites"] as const;

/** Moves a unit out of the lists that hold it into the other island's; false when it counts for that one already. */
export function handOver(unit: LandUnit, to: Island): boolean {
  unit.home = to.name;
  if (LISTS.some((list) => to[list].includes(unit))) return false;
  for (const island of theaterManager.islands)
    for (const list of LISTS) {
      const place = island[list].indexOf(unit);
      if (place < 0) continue;
      island[list].splice(place, 1);
      to[list].push(unit);
      return true;
    }
  return false;
}

/** Brings the sector up to date that a unit counts for; on a sea island and at sea there is nothing to do. */
export function checkSector(unit: LandUnit): void {
  const sector = whoseLand(unit);
  if (!sector?.landmass || unit.home === sector.name || !handOver(unit, sector)) return;
  unit.townPlaced = true;
  checkAirportUnlock();
  if (isSecured(sector.name)) intruderEntered(unit, sector.name);
}

/** Every unit's sector is looked up once in so many ticks, a share of them in each. */
const LOOK_EVERY = 60;
let turn = 0;

/** World units from the jet: farther off, nobody moves without a route. */
const DRIVES_ABOUT = 10_000;

/** Standing where it was checked last, a unit can't have left its sector. */
function isAtRest({ x, y, home, route, parked }: LandUnit): boolean {
  if (route || !home) return false;
  return parked === true || Math.max(Math.abs(x - player.x), Math.abs(y - player.y)) > DRIVES_ABOUT;
}

export function updateSectors(): void {
  turn = (turn + 1) % LOOK_EVERY;
  for (let i = turn; i < worldTargets.length; i += LOOK_EVERY) {
    const target = worldTargets[i];
    if (target.alive && !target.mission && isLandUnit(target) && !isAtRest(target)) checkSector(target);
  }
}
