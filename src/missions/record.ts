/** The side missions' saved record, as the campaign holds it: read with suspicion, and complete once asked for. */

import { gameState } from "../core/campaign/game-state.js";
import { missionRank } from "../core/campaign/mission.js";
import type {
  MissionLogEntry,
  MissionRecord,
  TaskingEnding,
  TaskingResult,
  TaskingType,
} from "../core/campaign/mission-record.js";
import { isPoint } from "../core/geometry.js";

type Complete = MissionRecord & { log: MissionLogEntry[] };

/** The campaign's record, made when it has none yet. */
export function missionRecord(): Complete {
  gameState.missions ??= {};
  gameState.missions.log ??= [];
  return gameState.missions as Complete;
}

/** The sortie now flown: the launch has already counted on to the next one. */
function sortieDay(): number {
  return gameState.day ? gameState.day - 1 : 0;
}

export function logResult(
  type: TaskingType,
  result: TaskingResult,
  sector: string | null,
  ending?: TaskingEnding,
): void {
  const record = missionRecord();
  record.log.push({
    type,
    result,
    ending,
    rank: missionRank(),
    day: sortieDay(),
    sector,
    mission: gameState.mission,
  });
  if (result !== "expired") record.tag = `tag_${type}_${result}`;
}

const isCount = (value: unknown): value is number => Number.isFinite(value) && (value as number) >= 0;
const isNamedPlace = (thing: unknown): boolean =>
  isPoint(thing) && typeof (thing as { id?: unknown }).id === "string";
const soundOnes = <T>(list: unknown, isSound: (item: unknown) => boolean): T[] =>
  Array.isArray(list) ? list.filter(isSound) : [];

/** Passes over whatever in a loaded record could not be flown with. */
export function checkMissionRecord(): void {
  const record = gameState.missions;
  if (!record) return;
  if (typeof record !== "object") {
    gameState.missions = null;
    return;
  }
  record.log = soundOnes(record.log, (entry) => typeof (entry as MissionLogEntry | null)?.type === "string");
  if (!isCount(record.flight) || !isCount(record.due)) {
    delete record.flight;
    delete record.due;
  }
  if (!isCount(record.incursion)) delete record.incursion;
  if (record.retake) {
    record.retake.units = soundOnes(record.retake.units, isNamedPlace);
    record.retake.calls = soundOnes(record.retake.calls, (call) => typeof call === "string");
    if (!isPoint(record.retake) || typeof record.retake.sector !== "string") record.retake = null;
  }
  for (const held of Object.values(record.fallen ?? {})) held.units = soundOnes(held?.units, isNamedPlace);
  if (record.coast) {
    record.coast.units = soundOnes(record.coast.units, isNamedPlace);
    record.coast.done = soundOnes(record.coast.done, isCount);
  }
  if (record.sams)
    record.sams = soundOnes(
      record.sams,
      (sam) => (sam as { pending?: boolean } | null)?.pending === true || isNamedPlace(sam),
    );
}
