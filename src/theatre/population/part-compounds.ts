/**
 * Moves apart what was drawn onto one another: compounds, and units under them. It draws nothing: the nearest free
 * ground of a fixed search is taken, so every id and everything else on the island stays as it was.
 */

import { inAirport } from "../../core/airfields/airport-geometry.js";
import type { Compound } from "../../core/world/world-target.js";
import { layoutCompound } from "../../enemy/index.js";
import type { Site } from "./site.js";
import { isClear, nearestSpot } from "./spots.js";

/** Two pads' centres: nearer than this they may touch, whichever way they are turned, world units. */
const TOUCHING = 900;
/** What a moved compound keeps free: to other compounds, to airfields and to water, world units. */
const ROOM = 1300;
const AIRFIELD_MARGIN = 600;
const DRY = 900;

/** Only these are drawn without a look at what stands there already. */
function isMovable({ type, base }: Compound): boolean {
  return (type === "command_post" || type === "supply_depot") && !base;
}

function isOnAirfield({ island }: Site, x: number, y: number, margin: number): boolean {
  return island.airports.some((airport) => inAirport(airport, x, y, margin));
}

export function partCompounds(site: Site): void {
  const { structures } = site.island;
  for (const compound of structures) {
    if (!isMovable(compound)) continue;
    const others = structures.filter((other) => other !== compound);
    if (isClear(others, compound.x, compound.y, TOUCHING)) continue;
    const spot = nearestSpot(
      compound,
      (x, y) =>
        isClear(others, x, y, ROOM) &&
        site.isInland(x, y) &&
        site.isDry(x, y, DRY) &&
        !isOnAirfield(site, x, y, AIRFIELD_MARGIN),
    );
    if (spot) layoutCompound(compound, spot.x, spot.y, compound.rotDeg);
  }
}

/** What a unit keeps free to airfields and to the middle of a compound that has no radius of its own. */
const UNIT_AIRFIELD_MARGIN = 60;
const UNIT_COMPOUND_R = 450;
const UNIT_DRY = 40;

/**
 * Units are drawn before compounds and airfields: one that would stand on a runway, among hangars or in a fuel farm
 * makes way.
 */
export function partUnits(site: Site): void {
  const { groundTargets, samSites, structures } = site.island;
  const isFree = (x: number, y: number): boolean =>
    !isOnAirfield(site, x, y, UNIT_AIRFIELD_MARGIN) &&
    structures.every((compound) => isClear([compound], x, y, compound.clearR ?? UNIT_COMPOUND_R));
  for (const unit of [...samSites, ...groundTargets]) {
    if (isFree(unit.x, unit.y)) continue;
    const spot = nearestSpot(
      unit,
      (x, y) => isFree(x, y) && site.isInland(x, y) && site.isDry(x, y, UNIT_DRY),
    );
    if (spot) Object.assign(unit, spot);
  }
}
