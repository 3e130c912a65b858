/** About once an hour of flight the enemy sends a few vehicles over the line. Once across they are a tasking of their own. */

import { isSecured } from "../core/campaign/mission.js";
import { between, chance } from "../core/chance.js";
import { away, type Point } from "../core/geometry.js";
import { playerCentre } from "../core/jet/player.js";
import type { WorkUnit } from "../core/time/time-sliced-job.js";
import { sendOverLine } from "../enemy/index.js";
import { theaterManager } from "../theatre/index.js";
import { enemySectorsNear } from "./flight-now.js";
import { missionRecord } from "./record.js";

/** Ticks of flight from one to the next, and until the next try when nobody can come. */
const SOONEST = 180_000;
const LATEST = 252_000;
const RETRY = 3600;

let sending: Generator<WorkUnit, readonly unknown[], void> | null = null;

export function incursionsNewSortie(): void {
  sending = null;
}

/** Also once somebody has come over the line on other orders. */
export function restartIncursions(): void {
  sending = null;
  missionRecord().incursion = Math.round(between(SOONEST, LATEST));
}

/** Of our sectors on the mainland so many nearest to the enemy, where the jet is, may be the goal. */
const AT_LINE = 3;

function sectorAtLine(): Point | null {
  const [enemy] = enemySectorsNear(playerCentre());
  const ours = theaterManager.islands.filter(({ name, landmass }) => landmass && isSecured(name));
  if (!enemy || ours.length === 0) return null;
  const nearest = ours.sort((a, b) => away(a, enemy) - away(b, enemy)).slice(0, AT_LINE);
  return nearest[Math.floor(chance() * nearest.length)];
}

function goOnSending(): void {
  const goal = sending ? null : sectorAtLine();
  if (goal) sending = sendOverLine(goal);
  const step = sending?.next();
  if (step && !step.done) return;
  restartIncursions();
  if (!step?.value.length) missionRecord().incursion = RETRY;
}

/** Each tick of flight without a tasking. */
export function updateIncursions(): void {
  const record = missionRecord();
  if (record.incursion === undefined) restartIncursions();
  else if (record.incursion > 0) record.incursion--;
  else goOnSending();
}
