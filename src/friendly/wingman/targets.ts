/** What she attacks: the classes of targets, and the choice for each of her assignments. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { type Point, toFrame } from "../../core/geometry.js";
import { RADAR_SQ, SAM_RANGE_MI } from "../../core/sortie/weapon-constants.js";
import { type Assignment, type SearchPlan, wingman } from "../../core/sortie/wingman.js";
import type { Island } from "../../core/world/island.js";
import { guidesMissiles, hasRadar, kindOf } from "../../core/world/target-kinds.js";
import { cheapest, worldTargets } from "../../core/world/world-lists.js";
import {
  type EnemyFighter,
  isPart,
  isPlaced,
  type LowDrone,
  siteOf,
  type WorldTarget,
} from "../../core/world/world-target.js";
import { pointInPolygon } from "../../landscape/index.js";
import { isOffLimits, missionNear } from "../../missions/index.js";
import { leadPose } from "../lead.js";
import { arm, isTooHard } from "./arms.js";

/** The radar's reach, world units. */
export const RADAR_REACH = Math.sqrt(RADAR_SQ);
const SAM_REACH = SAM_RANGE_MI * PIXELS_PER_MILE;
/** A compound's launchers fire only while its radar stands: it counts as so much nearer. */
const RADARS_FIRST = 0.75;
const LAUNCHERS_FIRST = 0.4;
/** What lies behind the lead comes after all that lies ahead, world units. */
const BEHIND = 4 * RADAR_REACH;
/** And after everything else what she has nothing for, world units. */
const LAST = 8 * RADAR_REACH;

/** Alive, in its place, and no compound's own record: that falls with its parts. */
export function usable(target: WorldTarget): boolean {
  return target.alive && target.compound !== true && isPlaced(target);
}

/** She may attack it: it is none of those that a side mission spares. */
export const isOpenToHer = (target: WorldTarget): boolean => usable(target) && !isOffLimits(target);

export const isAirFoe = (target: WorldTarget): target is EnemyFighter | LowDrone =>
  kindOf(target).place === "air";

const isOnSurface = (target: WorldTarget): boolean =>
  kindOf(target).place !== "air" && target.compound !== true;

/** What holds a sector from the ground or the water. */
const isGroundTarget = (target: WorldTarget): boolean => isOnSurface(target) && kindOf(target).holdsSector;

const CLASSES: Readonly<Record<Assignment, (target: WorldTarget) => boolean>> = {
  sead: hasRadar,
  ground: isGroundTarget,
  air: isAirFoe,
};

/** A side mission's own may hold no sector, like a marked building. */
const MISSION_CLASSES = { ...CLASSES, ground: isOnSurface };

export function distanceTo({ x, y }: Readonly<Point>): number {
  return Math.sqrt((x - wingman.x) ** 2 + (y - wingman.y) ** 2);
}

/** A side mission's units come first, however far off they are. */
function missionTarget(assignment: Assignment): WorldTarget | null {
  const lead = leadPose();
  const units = (missionNear(wingman.x, wingman.y) ?? missionNear(lead.x, lead.y))?.units ?? [];
  let best: WorldTarget | null = null;
  for (const unit of units) {
    if (!unit.revealed || !usable(unit) || !MISSION_CLASSES[assignment](unit)) continue;
    if (!best || distanceTo(unit) < distanceTo(best)) best = unit;
  }
  return best;
}

function sweepCost(target: WorldTarget): number {
  return distanceTo(target) * (isPart(target) && target.role === "radar" ? RADARS_FIRST : 1);
}

/** How far a target lies off the lead's line of flight: what he flies at is what he wants gone. */
function offLeadsLine({ x, y }: WorldTarget): number {
  const lead = leadPose();
  const { ahead, right } = toFrame({ x: x - lead.x, y: y - lead.y }, lead.heading);
  const aside = Math.abs(right);
  return ahead < 0 ? aside + BEHIND : aside;
}

/** Once she is at it she takes what is near, and those first who can shoot her down. */
function nextCost(target: WorldTarget): number {
  return distanceTo(target) * (hasRadar(target) ? LAUNCHERS_FIRST : 1);
}

/** Several launchers could shoot her down on her way in, and she has missiles for them. */
function isGuarded(): boolean {
  return arm() !== undefined && samsOnRadar() > 1;
}

const COSTS: Readonly<Record<Assignment, (target: WorldTarget) => number>> = {
  sead: sweepCost,
  ground: offLeadsLine,
  air: distanceTo,
};

/**
 * The next target for an assignment: a side mission's, else one within the lead's radar. Once she is at it (`goesOn`), and
 * where launchers stand guard, the lead's nose doesn't matter.
 */
export function pickTarget(assignment: Assignment, goesOn = false): WorldTarget | null {
  const unit = missionTarget(assignment);
  if (unit) return unit;
  const isWanted = CLASSES[assignment];
  const cost = assignment === "ground" && (goesOn || isGuarded()) ? nextCost : COSTS[assignment];
  const { x, y } = leadPose();
  return cheapest(Infinity, (target) => {
    if (!isWanted(target) || !isOpenToHer(target) || (target.x - x) ** 2 + (target.y - y) ** 2 > RADAR_SQ)
      return Infinity;
    return cost(target) + (isTooHard(target) ? LAST : 0);
  });
}

/** Nothing for an assignment is on her own radar, wherever the lead has flown to. */
export function isClean(assignment: Assignment): boolean {
  const isWanted = CLASSES[assignment];
  return !worldTargets.some(
    (target) => usable(target) && isWanted(target) && distanceTo(target) < RADAR_REACH,
  );
}

/** A sector's ships patrol off its land, however far that reaches; everything else stands on it. */
export function isInSector(island: Island | null, target: WorldTarget): boolean {
  if (!island || island.points.length === 0) return true;
  if (kindOf(target).place === "sea") return island.seaTargets.some((hull) => hull === target);
  return pointInPolygon(target.x, target.y, island.points);
}

/** Any radar threat left in a sector. */
export function samsIn(island: Island): boolean {
  return worldTargets.some((target) => usable(target) && hasRadar(target) && isInSector(island, target));
}

/** The radar that she goes for when a sweep of a sector finds one. */
export function seadContact({ island }: SearchPlan): WorldTarget | null {
  return cheapest(RADAR_REACH, (target) =>
    hasRadar(target) && isOpenToHer(target) && isInSector(island, target) ? sweepCost(target) : Infinity,
  );
}

/** Ground targets that a search finds are taken by distance; harmless parts and radars can wait. */
const HARMLESS = 1.6;
const SAM_LATER = 1.3;

export function searchContact(
  { island }: SearchPlan,
  isHittable: (target: WorldTarget) => boolean,
): WorldTarget | null {
  return cheapest(Infinity, (target) => {
    if (!isGroundTarget(target) || !isOpenToHer(target)) return Infinity;
    const distance = distanceTo(target);
    if (distance > RADAR_REACH || !isInSector(island, target) || !isHittable(target)) return Infinity;
    if (isPart(target) && target.role === "none") return distance * HARMLESS;
    return kindOf(target).launches === "SAM-MISSLE" ? distance * SAM_LATER : distance;
  });
}

/** How many radar threats can fire at her now: a compound counts once, an early-warning station not at all. */
export function samsOnRadar(): number {
  const seen = new Set<WorldTarget>();
  for (const target of worldTargets) {
    if (usable(target) && guidesMissiles(target) && distanceTo(target) <= SAM_REACH) seen.add(siteOf(target));
  }
  return seen.size;
}
