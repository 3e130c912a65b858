/** What she says of kills, hers and the lead's: of all that falls at once the best, when the blast has settled. */

import { chance } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { playerEngageable } from "../../core/jet/player.js";
import type { Killer } from "../../core/sortie/killer.js";
import { wingman } from "../../core/sortie/wingman.js";
import { warTime } from "../../core/time/clock.js";
import { COMPOUND_KINDS, hasRadar, isBandit, isLauncher, kindOf } from "../../core/world/target-kinds.js";
import { isPart, type WorldTarget } from "../../core/world/world-target.js";
import { answerLater, tell } from "./radio.js";
import { distanceTo } from "./targets.js";

/** She sees a kill of the lead's from this far, and hears a radar fall silent; world units. Of the plain ones she praises so many. */
const SEES = 12 * PIXELS_PER_MILE;
const HEARS = 20 * PIXELS_PER_MILE;
const PRAISED = 0.5;
/** From the first of several kills to her word, and from one word to the next, ms. */
const SETTLED = 800;
const ONE_CALL = 2500;
const CLEAR_CALL = 1500;

interface Kill {
  event: string;
  ids?: readonly string[];
  priority?: number;
  /** The highest of several is called. */
  worth: number;
}

/** No SAM has died with a radar that only warns. */
const EMITTER_ALONE = ["sabre_sam_destroyed_2"];

/** A warship is none, whatever it launches. */
const isSam = (target: WorldTarget): boolean => hasRadar(target) && kindOf(target).place !== "sea";

function radarKill(target: WorldTarget): Kill {
  const isOfSam = !isPart(target) || target.compound.parts.some(isLauncher);
  // She has often just called that radar herself: this is no routine that has to wait.
  return { event: "sam_destroyed", ids: isOfSam ? undefined : EMITTER_ALONE, worth: 1, priority: 2 };
}

function killOf(target: WorldTarget, killer: "lead" | "wing"): Kill | null {
  if (isPart(target) && !target.compound.alive)
    return { event: COMPOUND_KINDS[target.compound.type].sabreOnLoss, worth: 3, priority: 2 };
  if (isBandit(target))
    return { event: killer === "wing" ? "splash_own" : "splash_lead", worth: 2, priority: 2 };
  if (isSam(target)) return radarKill(target);
  return killer === "wing" || chance() < PRAISED ? { event: "bda_good", worth: 0 } : null;
}

/** What waits for its word, and since when, ms; and when the last one was said. */
const waiting = { kill: null as Kill | null, since: 0, calledAt: Number.NEGATIVE_INFINITY };

export function forgetKill(): void {
  waiting.kill = null;
}

/** Every kill is shown to her, with whose weapon it was. */
export function wingmanSawKill(target: WorldTarget, killer: Killer): void {
  if (!wingman.active || killer === null) return;
  if (killer === "lead" && distanceTo(target) > (isSam(target) ? HEARS : SEES)) return;
  const kill = killOf(target, killer);
  if (!kill || (waiting.kill && waiting.kill.worth >= kill.worth)) return;
  if (!waiting.kill) waiting.since = warTime();
  waiting.kill = kill;
}

/** Each tick. */
export function callKill(): void {
  const { kill, since, calledAt } = waiting;
  if (!kill || warTime() - since < SETTLED || warTime() - calledAt < ONE_CALL) return;
  waiting.kill = null;
  waiting.calledAt = warTime();
  const { event, ids, priority } = kill;
  tell(event, { ids, priority, cooldown: 3 });
}

/** The last target of a sector is gone. */
export function wingmanAreaClear(): void {
  if (wingman.active) answerLater(CLEAR_CALL, "area_clear", () => wingman.active && playerEngageable());
}
