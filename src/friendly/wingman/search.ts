/** Her searches: laps over a sector with the radar on. What she finds she attacks, and then searches on. */

import type { Point } from "../../core/geometry.js";
import { type SearchPlan, wingman } from "../../core/sortie/wingman.js";
import { peaksNear } from "../../flight/index.js";
import { CRUISE, circleAt } from "../performance.js";
import { moveOn, steerTo } from "../steering.js";
import { hasWeaponFor, seadArmed } from "./arms.js";
import { COUNT_EVERY, isTooHot, startRetreat } from "./breaks.js";
import { sweepRadar } from "./radar-sweep.js";
import { answer, tell } from "./radio.js";
import { SECOND_LAP_NM, searchPlan, startLap } from "./search-laps.js";
import { distanceTo, samsIn, seadContact, searchContact } from "./targets.js";
import { beginSearch, beginTask } from "./tasks.js";

/** A point within her turning circle counts as passed: she could circle it for ever. */
const PASSED = 1.1 * circleAt(CRUISE);
/** So near the mountain wall's peaks she would be turned away from it for ever, world units. */
const BESIDE_PEAKS = 1500;

/** Puts her on a sweep of the lead's sector for radars; false when there is none to find, or no room for laps. */
export function startSeadSweep(): boolean {
  const plan = searchPlan();
  if (!plan?.island || !samsIn(plan.island)) return false;
  plan.sead = true;
  wingman.seadPlan = plan;
  beginSearch(plan);
  return true;
}

/** Back to the order's sweep; false when it is finished, or none can begin. */
export function resumeSeadSweep(): boolean {
  const { seadPlan } = wingman;
  if (!seadPlan) return seadArmed() && startSeadSweep();
  if (seadPlan.lap >= seadPlan.laps.length) return false;
  startLap(seadPlan);
  beginSearch(seadPlan);
  return true;
}

/** After a find is dealt with: the next one, or the search again where she left it. */
export function nextFind(plan: SearchPlan): void {
  const find = searchContact(plan, canHit);
  if (find) {
    wingman.target = find;
    return;
  }
  wingman.searchAttack = null;
  startLap(plan);
  beginSearch(plan);
}

const canHit = (target: Parameters<typeof hasWeaponFor>[1]): boolean => hasWeaponFor("ground", target);

/** Before she flies on: what the radar has found. The circles round a side mission only look. */
export function considerSearch(): void {
  const { search } = wingman;
  if (!search?.island || ++search.tick % COUNT_EVERY !== 0) return;
  if (isTooHot()) startRetreat();
  else if (search.sead) considerSweep(search);
  else {
    const find = searchContact(search, canHit);
    if (!find) return;
    sweepRadar();
    wingman.searchAttack = search;
    beginTask("ground", find);
    tell("attack_target", { cooldown: 6 });
  }
}

function considerSweep(plan: SearchPlan): void {
  if (!seadArmed()) {
    wingman.standing = null;
    beginTask("join");
    answer("winchester");
    return;
  }
  const contact = seadContact(plan);
  if (!contact || !hasWeaponFor("sead", contact)) return;
  sweepRadar();
  beginTask("sead", contact);
}

const isPassed = (point: Readonly<Point>): boolean =>
  distanceTo(point) < PASSED || peaksNear(point, BESIDE_PEAKS);

export function flySearch(): void {
  const { search } = wingman;
  if (!search) return;
  const lap = search.laps[search.lap];
  const point = lap[search.idx];
  steerTo(wingman, point, CRUISE);
  moveOn(wingman);
  if (isPassed(point)) {
    search.idx = (search.idx + 1) % lap.length;
    if (++search.done >= lap.length) endLap(search);
  }
  sweepRadar();
}

function endLap(search: SearchPlan): void {
  search.lap++;
  if (search.lap < search.laps.length) {
    startLap(search);
    answer("search_lap", { suffix: search.island ? ` (${SECOND_LAP_NM} NM in)` : "" });
    return;
  }
  beginTask("join");
  if (search.sead) answer("sead_swept", { suffix: ` (${search.name})` });
  else answer("search_complete");
}
