/** Her flight, task by task. What she does next is decided before she moves, so that she never stands still in the air. */

import { say } from "../../audio/index.js";
import type { Airport } from "../../core/airfields/airport.js";
import { runwayNumber } from "../../core/airfields/airport-geometry.js";
import { nearestLanding } from "../../core/airfields/nearest-landing.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { player, playerEngageable } from "../../core/jet/player.js";
import type { LandingRun } from "../../core/sortie/landing-run.js";
import { isTankerUp, tanker } from "../../core/sortie/tanker.js";
import { newWingman, type WingmanTask, wingman } from "../../core/sortie/wingman.js";
import { warTime } from "../../core/time/clock.js";
import { canyonFollow } from "../../flight/index.js";
import { flyFormation, type SlotOffset } from "../formation.js";
import { LANDING_BEGINS, landingPlace, newLandingRun, standAfter, updateLandingRun } from "../landing-run.js";
import { isLeadAirborne, isLeadLanding, leadPose, leadsField } from "../lead.js";
import { BURNER, CRUISE } from "../performance.js";
import { circle, moveOn, steerTo } from "../steering.js";
import { sabreAtTanker } from "../tanker/wingman-visit.js";
import { considerAttack, flyAttack } from "./attack.js";
import { isBurning } from "./damage.js";
import { evade, watchMissiles } from "./evasion.js";
import { keepAssignment } from "./orders.js";
import { answer, tell } from "./radio.js";
import { considerSearch, flySearch } from "./search.js";
import { distanceTo } from "./targets.js";
import { beginTask, isWithLead, settleOnWing } from "./tasks.js";
import { leadEjected } from "./watch.js";

/** Off the lead's right wing, world units. */
const SLOT: SlotOffset = { right: 262, back: 131 };
/** On the wing within this of the slot; in it within the second. */
const JOINED = 400;
const IN_PLACE = 150;
/** Past these she has lost sight of him, sees him again, and will call herself in anew. */
const BLIND = 6 * PIXELS_PER_MILE;
const VISUAL = 1.5 * PIXELS_PER_MILE;
const REJOINS = PIXELS_PER_MILE;
const TANKER_SEEN = 3 * PIXELS_PER_MILE;
/** The way home, units a tick. */
const HOMEWARD = 12;
/** More bank than this holds her up at the canyon's rim, degrees. */
const LEVEL_BANK = 15;

/** Beside the lead, or round where he took off while he is still on the ground. */
function flyWithLead(): void {
  if (!isLeadAirborne()) {
    wingman.loiter ??= { x: wingman.x, y: wingman.y };
    circle(wingman, wingman.loiter, 2500, 0.5, CRUISE);
    return;
  }
  wingman.loiter = null;
  const distance = flyFormation(wingman, leadPose(), SLOT);
  if (distance < JOINED) settleOnWing();
  callRejoin(distance);
}

function callRejoin(distance: number): void {
  if (distance > REJOINS) wingman.joinCall = true;
  if (distance > BLIND && !wingman.blindCalled) {
    wingman.blindCalled = true;
    tell("blind");
  } else if (distance < VISUAL && wingman.blindCalled) {
    wingman.blindCalled = false;
    tell("visual");
  }
  if (distance >= IN_PLACE || !wingman.joinCall) return;
  wingman.joinCall = false;
  wingman.joinedAt = warTime();
  tell("join", { cooldown: 60 });
}

function flyPattern(): void {
  wingman.home ??= { ap: leadsField() };
  circle(wingman, landingPlace(wingman.home.ap), 2200, 0.45, 7.5);
}

function flyCover(): void {
  circle(wingman, leadPose(), 3000, 0.6, 8);
}

function flyHome(): void {
  wingman.home ??= { ap: nearestLanding(wingman)?.ap ?? null };
  const { ap } = wingman.home;
  steerTo(wingman, landingPlace(ap), isBurning() ? BURNER : HOMEWARD);
  moveOn(wingman);
  if (distanceTo(landingPlace(ap)) > LANDING_BEGINS) return;
  wingman.landing = newLandingRun(ap);
  clearToLand(ap);
}

function clearToLand(ap: Airport | null): void {
  if (ap) say("two_cleared", { speaker: "tower", dir: runwayNumber(ap.heading), force: true });
  else say("two_cleared", { speaker: "daver", force: true });
}

/** Down to her stand, where she stays for the rest of the sortie. */
function land(run: LandingRun): void {
  updateLandingRun(wingman, run);
  if (run.phase !== "parked") return;
  wingman.parked = standAfter(run, wingman.heading);
  wingman.home = { ap: run.ap };
  wingman.landing = null;
  wingman.active = false;
  wingman.landed = true;
  if (run.ap) say("two_landed", { speaker: "tower", force: true });
  else say("two_trap", { speaker: "daver", force: true });
}

/** Without a tanker to go to she goes home. */
function considerTanker(): void {
  if (isTankerUp()) return;
  beginTask("rtb");
  answer("rtb");
}

function flyToTanker(): void {
  if (!wingman.warned.tankerVisual && distanceTo(tanker) < TANKER_SEEN) {
    wingman.warned.tankerVisual = true;
    tell("tanker_visual");
  }
  const news = sabreAtTanker();
  if (news === "contact") tell("tanker_contact");
  if (news !== "full") return;
  wingman.warned = newWingman().warned;
  beginTask("join");
}

/** The lead's fate and landing change what those do who fly with him. */
function considerLead(): void {
  if (!playerEngageable()) {
    if (!wingman.leadLost) leadWentDown();
    if (isWithLead()) beginTask("cover");
  } else if (isLeadLanding()) {
    if (isWithLead() && wingman.task !== "pattern") beginTask("pattern");
  } else {
    if (wingman.task === "pattern") beginTask("join");
    keepAssignment();
  }
}

function leadWentDown(): void {
  wingman.leadLost = true;
  if (player.ejected) leadEjected();
  else if (player.health <= 0) answer("lead_critical", { priority: 3 });
}

interface Task {
  /** Decides whether she goes on with it. */
  consider?(): void;
  fly(): void;
}

const attack: Task = { consider: considerAttack, fly: flyAttack };
const TASKS: Readonly<Record<WingmanTask, Task>> = {
  join: { fly: flyWithLead },
  wing: { fly: flyWithLead },
  pattern: { fly: flyPattern },
  cover: { fly: flyCover },
  sead: attack,
  ground: attack,
  air: attack,
  search: { consider: considerSearch, fly: flySearch },
  fuel: { consider: considerTanker, fly: flyToTanker },
  rtb: { fly: flyHome },
};

/** One tick of whatever she does. */
export function flyWingman(): void {
  const { bank, landing } = wingman;
  canyonFollow(wingman, !landing, Math.abs(bank) < LEVEL_BANK);
  wingman.seadAB = false;
  if (landing) {
    land(landing);
    return;
  }
  considerLead();
  TASKS[wingman.task].consider?.();
  watchMissiles();
  if (!evade()) TASKS[wingman.task].fly();
}
