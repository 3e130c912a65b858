/**
 * Decides when Magic offers what. A clock counts the flying time over all sorties; when it is due, the scheduled kind is
 * tried first and then all others that fit, each looking for its place a little in every tick.
 */

import { missionRank } from "../core/campaign/mission.js";
import type { TaskingType } from "../core/campaign/mission-record.js";
import { chance } from "../core/chance.js";
import { player } from "../core/jet/player.js";
import { finishNow } from "../core/time/time-sliced-job.js";
import { canTakeTasking } from "../friendly/index.js";
import { isTheatreWon } from "../theatre/index.js";
import { tickCoastRun } from "./coast/coast-run.js";
import { isAirborne, isMissileAfterJet, isSabreLanding, weaponsAboard } from "./flight-now.js";
import { restartIncursions, updateIncursions } from "./incursions.js";
import { countIntruderTime, intruder, isIntruderDue } from "./kinds/intruder.js";
import { KINDS } from "./kinds/kinds.js";
import { flyLateDrones } from "./kinds/swarm.js";
import { missionRecord } from "./record.js";
import { startRetake } from "./retake/raise-ring.js";
import { tickRetake } from "./retake/ring.js";
import { isEndFresh, offer, runningTasking, tickTasking } from "./running.js";
import { FIRST_RANK, restartClock, schedule, scheduleKind, timesHad } from "./schedule.js";
import type { Placing, RunningTasking, TaskingKind } from "./tasking.js";

/** Ticks of flight until the next try when nothing could be started. */
const RETRY = 3600;
const RETAKE_CHANCE = 0.1;

/** A kind that looks for its place, and those that are tried after it. */
interface Search {
  kind: TaskingKind;
  placing: Placing<RunningTasking>;
  others: TaskingKind[];
}
let search: Search | null = null;
/** What a developer wants next. */
let forced: TaskingType | null = null;

export function forceNext(type: TaskingType | null): void {
  forced = type;
  const clock = schedule();
  clock.due = clock.flight + 60;
}

export function forgetSearch(): void {
  search = null;
}

const canOffer = (kind: TaskingKind): boolean =>
  kind.rank <= missionRank() && !kind.isAbsent?.() && kind.isArmed(weaponsAboard()) && kind.whyNot() === null;

/** An offer waits for a quiet moment, and so does the search that ends with it. */
const isBusy = (): boolean =>
  isEndFresh() || !canTakeTasking(true) || player.isRefueling || isMissileAfterJet() || isSabreLanding();

function tryNext(kinds: readonly TaskingKind[], isForced: boolean): void {
  const [kind, ...others] = kinds;
  search = kind ? { kind, placing: kind.place(isForced), others } : null;
  if (search) return;
  const clock = schedule();
  clock.due = Math.max(clock.due, clock.flight + RETRY);
}

/** Ticks since the takeoff, and how many of them belong to Magic's and the wingman's first words. */
let flown = 0;
const FIRST_WORDS = 1200;
/** An attack on the ship that came due far from her has had its chance since the jet came to her. */
let isTriedAtShip = false;

/** On the way out from her or back to her; true when a place for it is looked for. */
function beginAtShip(): boolean {
  if (flown < FIRST_WORDS) return false;
  const { atShip } = missionRecord();
  const kind = atShip && KINDS.find(({ type }) => type === atShip);
  const isThere = kind && canOffer(kind);
  if (isThere && !isTriedAtShip) tryNext([kind], false);
  isTriedAtShip = Boolean(isThere);
  return search !== null;
}

/** The scheduled kind first, then those that came least often. */
function inOrder(kinds: TaskingKind[]): TaskingKind[] {
  const { next } = schedule();
  const order = new Map(
    kinds.map((kind) => [kind, kind.type === next?.type ? -1 : timesHad(kind) + chance()]),
  );
  return kinds.sort((a, b) => order.get(a)! - order.get(b)!);
}

/** An attack on the ship that cannot be now comes once the jet is with her. */
function keepForShip(): void {
  const next = KINDS.find(({ type }) => type === schedule().next?.type);
  if (next?.isAtShip && !(canTakeTasking() && canOffer(next))) missionRecord().atShip ??= next.type;
}

function beginSearch(): void {
  if (!canTakeTasking()) {
    keepForShip();
    return;
  }
  const wanted = forced;
  forced = null;
  if ((wanted === "retake" || (!wanted && chance() < RETAKE_CHANCE)) && startRetake()) {
    restartClock();
    return;
  }
  const only = KINDS.filter(({ type }) => type === wanted);
  if (only.length > 0) tryNext(only, true);
  else {
    keepForShip();
    tryNext(inOrder(KINDS.filter(canOffer)), false);
  }
}

function goOnSearching({ kind, placing, others }: Search): void {
  if (!canTakeTasking(kind.isAtShip)) {
    search = null;
    return;
  }
  const step = placing.next();
  if (!step.done) return;
  search = null;
  if (step.value) {
    offer(kind, step.value);
    if (missionRecord().atShip === kind.type) delete missionRecord().atShip;
    restartClock();
    return;
  }
  // What cannot be had now must not stand in the way of all others.
  if (schedule().next?.type === kind.type) scheduleKind();
  tryNext(others, false);
}

function offerIntruders(): boolean {
  if (!isIntruderDue() || isEndFresh() || !canTakeTasking()) return false;
  if (player.isRefueling || isSabreLanding() || !intruder.isArmed(weaponsAboard())) return false;
  const tasking = finishNow(intruder.place(false));
  if (!tasking) return false;
  offer(intruder, tasking);
  restartIncursions();
  return true;
}

/** Each tick of a sortie. */
export function updateMissions(): void {
  tickRetake();
  tickCoastRun();
  flyLateDrones();
  const isFlying = isAirborne();
  flown = isFlying ? flown + 1 : 0;
  if (isFlying) countIntruderTime();
  if (runningTasking()) {
    tickTasking();
    return;
  }
  if (!isFlying || isTheatreWon()) {
    search = null;
    isTriedAtShip = false;
    return;
  }
  if (!search && offerIntruders()) return;
  updateIncursions();
  if (missionRank() < FIRST_RANK) return;
  const clock = schedule();
  clock.flight++;
  const isDue = clock.flight >= clock.due;
  if (!(search || isDue || clock.atShip) || isBusy()) return;
  if (search) goOnSearching(search);
  else if (!beginAtShip() && isDue) beginSearch();
}
