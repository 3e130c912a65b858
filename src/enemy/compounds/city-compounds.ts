/** The two compounds that stand in a sector's city, whose place is known only once its terrain is built. */

import type { Island } from "../../core/world/island.js";
import type { Compound } from "../../core/world/world-target.js";
import { buildCompound, layoutCompound, newCompound } from "./compound.js";

/** Streets run diagonally, so these compounds do too: 45 degrees and quarter turns from there. */
const FIRST_DIAGONAL = 45;

/** `isCleared`: the sector's enemies are all gone already, and this one with them. */
export function newCityCompound(
  type: "city_hq" | "drone_factory",
  { name, x, y }: Pick<Island, "name" | "x" | "y">,
  zone: number,
  destroyed: ReadonlySet<string>,
  isCleared = false,
): Compound {
  const id = `${name}-${type}-1`;
  const compound = newCompound(type, id, x, y, 0, destroyed);
  compound.detection = 0;
  compound.rotDeg = FIRST_DIAGONAL;
  compound.unplaced = true;
  buildCompound(compound, isCleared ? new Set([id]) : destroyed, zone);
  return compound;
}

/** Puts one of them at its site in the city, on the diagonal that the city's street angle (radians) picks. */
export function placeCityCompound(compound: Compound, x: number, y: number, streetAngle: number): void {
  const quarter = Math.round(Math.abs(streetAngle * 1000)) % 4;
  layoutCompound(compound, x, y, FIRST_DIAGONAL + 90 * quarter);
  compound.unplaced = false;
}
