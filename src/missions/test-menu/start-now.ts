/** Starts a kind at once for a developer: rank, weapons, conditions and the clock don't matter. */

import { missionRank } from "../../core/campaign/mission.js";
import type { TaskingType } from "../../core/campaign/mission-record.js";
import { isTestSeed } from "../../core/campaign/test-seeds.js";
import { finishNow } from "../../core/time/time-sliced-job.js";
import { isAirborne } from "../flight-now.js";
import { KINDS } from "../kinds/kinds.js";
import { retakeWhyNot, startRetake } from "../retake/raise-ring.js";
import { ring } from "../retake/ring.js";
import { offer, runningTasking } from "../running.js";
import { FIRST_RANK, restartClock } from "../schedule.js";
import { forceNext, forgetSearch } from "../scheduler.js";
import { menuTypes, RETAKE_LABEL, whyNot } from "./eligible.js";

function raiseRing(): string {
  if (ring()) return "a ring is already around a field";
  // Asked before the attempt, so that a refusal is explained by the state that the attempt met.
  const reason = retakeWhyNot();
  return startRetake() ? `${RETAKE_LABEL} started` : `no field for it (${reason || "none"})`;
}

/** The answer says what came of it. */
export function startNow(type: TaskingType): string {
  if (type === "retake") return raiseRing();
  const kind = KINDS.find((other) => other.type === type);
  // The console hook casts whatever string was typed, so a name outside KINDS can arrive here and
  // is answered with the valid ones.
  if (!kind) return `kinds: ${menuTypes().join(", ")}`;
  if (runningTasking()) return "a mission is already running";
  if (!isAirborne()) return "not airborne";
  forgetSearch();
  // finishNow gives the result within this call, so the answer can tell whether a place was found.
  // Without one, nothing is offered and the clock is not restarted.
  const tasking = finishNow(kind.place(true));
  if (!tasking) return `${kind.label}: no place to put it now`;
  offer(kind, tasking);
  restartClock();
  return `${kind.label} started`;
}

/**
 * Narrows a typed string at run time, with the retake among the accepted names.
 */
const isType = (name: string): name is TaskingType => menuTypes().some((type) => type === name);

function soon(type?: string): string {
  if (missionRank() < FIRST_RANK) return `needs ${FIRST_RANK} sectors secured (have ${missionRank()})`;
  // No type at all passes and becomes null below, which stands for any kind.
  if (type !== undefined && !isType(type)) return `types: ${menuTypes().join(", ")}`;
  forceNext(type ?? null);
  return runningTasking()
    ? "a mission is already running"
    : `next offer (${type ?? "any"}) in about a second of flying`;
}

/** For a developer's console. */
export const CONSOLE_HOOKS = {
  missionSoon: soon,
  // An unknown name gets the list of valid types in place of reasons.
  missionWhyNot: (type: string): string[] => (isType(type) ? whyNot(type) : menuTypes()),
  missionStart: (type: string): string =>
    isTestSeed() ? startNow(type as TaskingType) : "works with test seeds only",
};
