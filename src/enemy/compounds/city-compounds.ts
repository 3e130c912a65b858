/** The two compounds that stand in a sector's city, whose place is known only once its terrain is built. */

import type { Compound } from "../../core/world/world-target.js";
import { buildCompound, layoutCompound, newCompound } from "./compound.js";

/** Streets run diagonally, so these compounds do too: 45 degrees and quarter turns from there. */
const FIRST_DIAGONAL = 45;

/**
 * The sector's name and middle, what the campaign has destroyed and the theatre's zone; `cleared`: the sector's enemies
 * are all gone already, and this one with them.
 */
type InSector = [
  name: string,
  x: number,
  y: number,
  destroyed: ReadonlySet<string>,
  zone: number,
  cleared: boolean,
];

function unplacedCompound(
  type: "city_hq" | "drone_factory",
  ...[name, x, y, destroyed, zone, cleared]: InSector
): Compound {
  const id = `${name}-${type}-1`;
  const compound = newCompound(type, id, x, y, 0, destroyed);
  compound.detection = 0;
  compound.rotDeg = FIRST_DIAGONAL;
  compound.unplaced = true;
  buildCompound(compound, cleared ? new Set([id]) : destroyed, zone);
  return compound;
}

export function makeCityHQ(...sector: InSector): Compound {
  return unplacedCompound("city_hq", ...sector);
}

export function makeDroneFactory(...sector: InSector): Compound {
  return unplacedCompound("drone_factory", ...sector);
}

/** Puts one of them at its site in the city, on the diagonal that the city's street angle (radians) picks. */
export function placeCityHQ(compound: Compound, x: number, y: number, streetAngle: number): void {
  const quarter = Math.round(Math.abs(streetAngle * 1000)) % 4;
  layoutCompound(compound, x, y, FIRST_DIAGONAL + 90 * quarter);
  compound.unplaced = false;
}
