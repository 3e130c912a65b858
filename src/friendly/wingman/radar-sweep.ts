/** Her radar on a search: what it sees shows on the lead's displays, and each new find is called once. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { bearingTo, compassWord, type Point } from "../../core/geometry.js";
import { wingman } from "../../core/sortie/wingman.js";
import { warTime } from "../../core/time/clock.js";
import { isBandit, isLauncher, kindOf } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import { isPart, siteOf, type WorldTarget } from "../../core/world/world-target.js";
import { leadPose } from "../lead.js";
import { hasRoom, tell } from "./radio.js";
import { distanceTo, isInSector, RADAR_REACH, usable } from "./targets.js";

/** After any other word of hers a find waits so long, after another find so long that the lead can look for it, ms. */
const FIND_ROOM = 3000;
const BETWEEN_FINDS = 12_000;
/** No kind is called twice in so many s. */
const SAME_KIND = 60;

/** Finds called already, by a unit's or its compound's id, and those that wait for their call. */
const spotted = new Set<string>();
let waiting: WorldTarget[] = [];
/** Ms of the last that was called. */
let foundAt = Number.NEGATIVE_INFINITY;

/** An order begins with nothing waiting; one to search calls everything anew. */
export function forgetFinds(all: boolean): void {
  waiting = [];
  if (all) spotted.clear();
}

/** Where a point lies from the lead, as a pilot says it. */
export function clockFromLead(point: Readonly<Point>): string {
  const lead = leadPose();
  const off = (bearingTo(lead, point) - lead.heading + 720) % 360;
  if (off < 30 || off >= 330) return "nose";
  if (off < 90) return "right2";
  if (off < 150) return "right4";
  if (off < 210) return "six";
  return off < 270 ? "left8" : "left10";
}

/** A compound has one name, whichever of its parts she sees; a launcher is called as such anywhere. */
function contactKind(target: WorldTarget): string | null {
  if (!isPart(target)) return kindOf(target).call;
  return isLauncher(target) ? "sam" : kindOf(target.compound).call;
}

/** Fighters always; anything else on a search that is not for radars alone, as far as it belongs to it. */
function isWorthACall(target: WorldTarget): boolean {
  if (isBandit(target)) return true;
  const { search } = wingman;
  return search !== null && !search.sead && isInSector(search.island, target);
}

function spot(target: WorldTarget): void {
  const { id } = siteOf(target);
  if (spotted.has(id)) return;
  spotted.add(id);
  waiting.push(target);
}

/** Each tick of a search, and of an attack that it led to: one find at a time, as the lead would look for it. */
export function callFind(): void {
  if (waiting.length === 0 || !hasRoom(FIND_ROOM) || warTime() - foundAt < BETWEEN_FINDS) return;
  const target = waiting.shift();
  if (!target?.alive) return;
  if (isBandit(target)) {
    if (tell("bandit", { dir: clockFromLead(target) })) foundAt = warTime();
    return;
  }
  const lead = leadPose();
  const miles = Math.hypot(target.x - lead.x, target.y - lead.y) / PIXELS_PER_MILE;
  const dir = compassWord(lead, target);
  const suffix = ` (${Math.max(1, Math.round(miles))} NM)`;
  const options = { dir, suffix, cooldown: SAME_KIND, priority: 2 };
  if (tell(`contact_${contactKind(target)}`, options)) foundAt = warTime();
}

/** One look round. */
export function sweepRadar(): void {
  for (const target of worldTargets) {
    if (!usable(target) || kindOf(target).call === null) continue;
    if (distanceTo(target) > RADAR_REACH) continue;
    if (!isPart(target)) target.detection = 1;
    if (isWorthACall(target)) spot(target);
  }
  callFind();
}
