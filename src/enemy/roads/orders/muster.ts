/** Where land units gather round a lost compound, and where they fall back to when their sector is lost. */

import { isSecured } from "../../../core/campaign/mission.js";
import { away, type Point } from "../../../core/geometry.js";
import type { Island } from "../../../core/world/island.js";
import { kindOf } from "../../../core/world/target-kinds.js";
import type { LandUnit } from "../../../core/world/world-target.js";
import { convexDistance } from "../../../landscape/index.js";
import { neighboursOf } from "../../sectors.js";
import { isDry } from "../network/dry-ground.js";
import { isBehindWall } from "../network/lands.js";
import { LISTS } from "./sector-handover.js";
import { sendToGrid } from "./send-units.js";

/** World units: from a lost compound to where units rally, and from there to the next river. */
const RALLY_REACH = 1000;
const RALLY_BANK = 40;
/** North, east, south and west of it. */
const RALLY_SIDES = [
  [0, -1],
  [1, 0],
  [0, 1],
  [-1, 0],
] as const;
/** A refuge lies this far inside the border and outside every compound's ground; it is sought in rings, world units. */
const REFUGE_ROOM = 1500;
const REFUGE_RINGS = 8;
const REFUGE_ANGLES = 12;
const COMPOUND_R = 600;

/** A live unit of the enemy's own that can be sent somewhere. */
export function isMobile(unit: LandUnit): boolean {
  return unit.alive && !unit.mission && !unit.onTask && kindOf(unit).followsCalls;
}

const facing = (from: Readonly<Point>, to: Readonly<Point>): number =>
  Math.atan2(to.y - from.y, to.x - from.x);

/** Units go to the nearest side of a compound that isn't full, and face it. */
export function gatherRound(compound: Readonly<Point>, units: readonly LandUnit[]): void {
  const { x, y } = compound;
  const sides = RALLY_SIDES.map(([dx, dy]) => ({ x: x + dx * RALLY_REACH, y: y + dy * RALLY_REACH }));
  const rallies = sides.filter((at) => isDry(at, RALLY_BANK)).map((at) => ({ at, units: [] as LandUnit[] }));
  if (rallies.length === 0) rallies.push({ at: { x, y }, units: [] });
  const most = Math.ceil(units.length / rallies.length);
  for (const unit of [...units].sort((a, b) => away(a, compound) - away(b, compound))) {
    const open = rallies.filter((rally) => rally.units.length < most);
    open.reduce((a, b) => (away(b.at, unit) < away(a.at, unit) ? b : a)).units.push(unit);
  }
  for (const rally of rallies)
    if (rally.units.length > 0) sendToGrid(rally.units, rally.at, facing(rally.at, compound));
}

/** A place in a sector where a column can stand. */
function refugeIn({ x, y, cell, structures }: Island): Point | null {
  const isOpen = (at: Point): boolean =>
    isDry(at, RALLY_BANK) &&
    (!cell || convexDistance(at.x, at.y, cell) >= REFUGE_ROOM) &&
    structures.every(
      (compound) =>
        !compound.alive ||
        compound.unplaced ||
        away(compound, at) >= (compound.clearR ?? COMPOUND_R) + REFUGE_ROOM,
    );
  for (let ring = 0; ring <= REFUGE_RINGS; ring++)
    for (let k = 0; k < REFUGE_ANGLES; k++) {
      const angle = (2 * Math.PI * k) / REFUGE_ANGLES;
      const reach = ring * REFUGE_ROOM;
      const at = { x: x + Math.cos(angle) * reach, y: y + Math.sin(angle) * reach };
      if (isOpen(at)) return at;
    }
  return null;
}

/** All mobile units of a sector fall back to the nearest sector next to it that is still theirs, if they can get to one. */
export function retreat(sector: Island): void {
  const isTheirs = ({ name, held, landmass }: Island): boolean =>
    landmass !== null && !held && !isSecured(name);
  const [refuge] = neighboursOf(sector).filter((other) => isTheirs(other) && !isBehindWall(sector, other));
  const at = refuge && refugeIn(refuge);
  if (!at) return;
  const units = LISTS.flatMap((list) => sector[list]).filter(isMobile);
  for (const unit of sendToGrid(units, at, facing(at, sector)))
    Object.assign(unit, { retreat: true, fighting: false });
}
