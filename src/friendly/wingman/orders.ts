/** The lead's orders: one button steps through them, and the one that is left showing is sent. */

import { audio, say } from "../../audio/index.js";
import { tanker } from "../../core/sortie/tanker.js";
import { type Assignment, isWingmanUp, wingman } from "../../core/sortie/wingman.js";
import { warTime } from "../../core/time/clock.js";
import { hasRadar } from "../../core/world/target-kinds.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { activeMission, missionNear, missionNeedsSearch, searchLaps } from "../../missions/index.js";
import type { Tasking } from "../../missions/tasking.js";
import { isLeadAirborne, leadPose } from "../lead.js";
import { jollyInAir } from "../rescue/update-rescue.js";
import { callTankerFor, spawnTankerOnDemand } from "../tanker/call-up.js";
import { arm, hasWeaponFor, seadArmed } from "./arms.js";
import { isTooHot, startRetreat } from "./breaks.js";
import { isBurning } from "./damage.js";
import { isAtBingo } from "./fuel.js";
import { forgetFinds } from "./radar-sweep.js";
import { answer, tell } from "./radio.js";
import { startSeadSweep } from "./search.js";
import { newSearch, searchPlan } from "./search-laps.js";
import { pickTarget } from "./targets.js";
import { beginSearch, beginTask, dropPlans } from "./tasks.js";

/** The entry shown is sent so long after the last press, ms. */
const SENT_AFTER = 1500;
/** On the wing she looks for her assignment's next target this often, and for a sector to sweep; ticks. */
const LOOK_EVERY = 60;
const SWEEP_EVERY = 300;

const ORDERS: Readonly<Record<string, () => void>> = {
  SEAD: () => assign("sead"),
  GROUND: () => assign("ground"),
  AIR: () => assign("air"),
  SEARCH: search,
  WING: rejoin,
  FUEL: refuel,
  RTB: goHome,
};
const TANKER = "MQ-25";
/** The first entry sends nothing: a press too many costs nothing. */
const COMMANDS: readonly string[] = ["", ...Object.keys(ORDERS), TANKER];
const ON_THE_GROUND: readonly string[] = ["", TANKER];

/** An open menu keeps the entries it opened with: she may come up or land while it shows. */
let openEntries = COMMANDS;

export function wingmanMenuItems(): readonly string[] {
  if (wingman.menu.open) return openEntries;
  return wingman.active ? COMMANDS : ON_THE_GROUND;
}

/** Somebody says where she is when the lead calls her in vain. */
function tellWhereSheIs(): void {
  if (wingman.down) {
    const phase = jollyInAir()?.phase;
    const isAboard = phase === "back" || phase === "land";
    say(isAboard ? "two_aboard_jolly" : "two_down_status", { speaker: "magic" });
  } else if (wingman.landed) say("two_parked", { speaker: wingman.home?.ap ? "tower" : "daver" });
}

export function wingmanMenuPress(): void {
  const { menu } = wingman;
  if (menu.open) menu.idx = (menu.idx + 1) % openEntries.length;
  else {
    if (!wingman.active) tellWhereSheIs();
    openEntries = wingmanMenuItems();
    menu.open = true;
    menu.idx = 0;
  }
  menu.at = warTime();
  audio.playOneShot("switch", 0.5);
}

/** Each tick, whether she flies or not. */
export function sendOrder(): void {
  const { menu } = wingman;
  if (!menu.open || warTime() - menu.at <= SENT_AFTER) return;
  menu.open = false;
  const order = openEntries[menu.idx];
  if (order === TANKER) spawnTankerOnDemand(true);
  else if (order && wingman.active) command(order);
}

/** What she does whatever her tank says. */
const FOR_FUEL: ReadonlySet<string> = new Set(["FUEL", "RTB"]);

export function command(order: string): void {
  const { landing } = wingman;
  // On her final she has her hands full.
  if (landing && landing.phase !== "approach") return;
  if (isAtBingo() && !FOR_FUEL.has(order)) {
    answer("bingo");
    return;
  }
  dropPlans();
  forgetFinds(order === "SEARCH" || order === "SEAD");
  ORDERS[order]();
}

const TAKEN: Readonly<Record<Assignment, string>> = {
  sead: "sead",
  air: "engage_air",
  ground: "attack_target",
};

/** A side mission whose launcher is still hidden is searched before anything else. */
function searchArea(mission: Tasking | null): boolean {
  if (!mission || !missionNeedsSearch(mission)) return false;
  beginSearch(newSearch("the marked area", searchLaps(mission)));
  answer("msn_launcher_search");
  return true;
}

function missionHere(): Tasking | null {
  const lead = leadPose();
  return missionNear(wingman.x, wingman.y) ?? missionNear(lead.x, lead.y);
}

function assign(assignment: Assignment): void {
  wingman.standing = assignment;
  if (assignment !== "air" && searchArea(missionHere())) return;
  const target = pickTarget(assignment);
  if (!target) {
    findNone(assignment);
    return;
  }
  if (hasWeaponFor(assignment, target)) {
    beginTask(assignment, target);
    if (isTooHot()) startRetreat();
    else answer(TAKEN[assignment]);
    return;
  }
  wingman.standing = null;
  beginTask("join");
  answer("winchester");
}

/** Nothing in reach: she flies to a launcher that hides farther off, sweeps the sector for radars, or stays on the wing. */
function findNone(assignment: Assignment): void {
  if (assignment !== "air" && searchArea(activeMission())) return;
  if (assignment === "sead" && seadArmed()) {
    if (startSeadSweep()) {
      answer("sead");
      return;
    }
    const plan = searchPlan();
    if (plan) {
      beginTask("join");
      answer("no_sams_left", { suffix: ` (${plan.name})` });
      return;
    }
  }
  beginTask("join");
  answer(assignment === "air" ? "no_bandits" : "no_targets");
}

function search(): void {
  const plan = searchPlan();
  if (!plan) {
    beginTask("join");
    answer("search_none");
    return;
  }
  beginSearch(plan);
  answer("search_start", { suffix: ` (${plan.name})` });
}

function rejoin(): void {
  wingman.standing = null;
  beginTask("join");
  answer("ack");
}

function refuel(): void {
  const isInReach = callTankerFor(wingman, wingman.fuel);
  // Magic has said that there is none any more: she goes on with what she does.
  if (tanker.lost) return;
  if (isInReach) {
    beginTask("fuel");
    answer("ack");
  } else goHome();
}

function goHome(): void {
  wingman.standing = null;
  // Already on her way, she flies on.
  if (wingman.task !== "rtb") beginTask("rtb");
  answer(isBurning() ? "rtb_damaged" : "rtb");
}

/** A side mission has found what it looked for: if she hunts, it is hers. The mission makes the call. */
export function wingmanEngage(target: WorldTarget): void {
  const { task, search } = wingman;
  const isLooking = search !== null && (search.sead || search.island === null);
  if (!isWingmanUp() || !target.alive || !(task === "sead" || task === "ground" || isLooking)) return;
  const assignment = hasRadar(target) && arm() ? "sead" : "ground";
  if (hasWeaponFor(assignment, target)) beginTask(assignment, target);
}

let looks = 0;

/** On the wing she takes the next target for her assignment by herself. */
export function keepAssignment(): void {
  const { standing, task } = wingman;
  if (!standing || (task !== "wing" && task !== "join") || !isLeadAirborne()) return;
  if (++looks % LOOK_EVERY !== 0) return;
  const target = pickTarget(standing);
  if (target && hasWeaponFor(standing, target)) {
    beginTask(standing, target);
    tell(TAKEN[standing]);
  } else if (target) wingman.standing = null;
  else if (standing === "sead" && looks % SWEEP_EVERY === 0 && seadArmed()) sweepNextSector();
}

/** Once for each sector that the lead comes to. */
function sweepNextSector(): void {
  const plan = searchPlan();
  if (plan && plan.name !== wingman.seadPlan?.name && startSeadSweep()) tell("sead");
}
