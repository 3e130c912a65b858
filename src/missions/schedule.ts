/** The flying time to the next offer, and the kind that is meant for it: the laptop may announce that one. */

import { missionRank } from "../core/campaign/mission.js";
import type { MissionRecord } from "../core/campaign/mission-record.js";
import { between, chance } from "../core/chance.js";
import { playerCentre } from "../core/jet/player.js";
import { enemySectorsNear } from "./flight-now.js";
import { KINDS } from "./kinds/kinds.js";
import { missionRecord } from "./record.js";
import { runningTasking } from "./running.js";
import type { TaskingKind } from "./tasking.js";

export const FIRST_RANK = 2;
/** Ticks of flight from one offer to the next: 25 to 35 minutes. */
const SOONEST = 90_000;
const LATEST = 126_000;
const HINTED = 0.5;

type Schedule = MissionRecord & { flight: number; due: number };

export const frontSector = (): string | null => enemySectorsNear(playerCentre())[0]?.name ?? null;

/** How often the campaign has brought a kind or is about to: the rarest come first, so that each has its turn. */
export function timesHad({ type }: TaskingKind): number {
  const { log, atShip } = missionRecord();
  const had = [...log.map((entry) => entry.type), runningTasking()?.type, atShip];
  return had.filter((one) => one === type).length;
}

/** Draws the next kind; what is aboard by then nobody knows yet. */
export function scheduleKind(): void {
  const most = Math.max(missionRank(), FIRST_RANK);
  const kinds = KINDS.filter((kind) => kind.rank <= most && !kind.isAbsent?.());
  const least = Math.min(...kinds.map(timesHad));
  const rarest = kinds.filter((kind) => timesHad(kind) === least);
  const kind = rarest[Math.floor(chance() * rarest.length)];
  missionRecord().next = kind ? { type: kind.type, sector: frontSector(), hint: chance() < HINTED } : null;
}

/** After every offer the clock starts again. */
export function restartClock(): void {
  Object.assign(missionRecord(), { flight: 0, due: Math.round(between(SOONEST, LATEST)) });
  scheduleKind();
}

export function schedule(): Schedule {
  const record = missionRecord();
  if (record.flight === undefined || record.due === undefined) restartClock();
  return record as Schedule;
}
