/** What theatre command tells of side missions on the laptop: a hint of the next one, and how the last ones went. */

import { gameState } from "../core/campaign/game-state.js";
import { isSecured, missionRank } from "../core/campaign/mission.js";
import type { MissionLogEntry } from "../core/campaign/mission-record.js";
import { isTheatreWon } from "../theatre/index.js";
import { KINDS } from "./kinds/kinds.js";
import { frontSector, schedule } from "./schedule.js";
import type { MissionUpdate } from "./tasking.js";

/** With one sector secured the first offer is near. */
const HINT_RANK = 1;
/** Days after which nobody speaks of it any more. */
const OLD = 3;

function hint(): MissionUpdate[] {
  const { next } = schedule();
  const kind = KINDS.find(({ type }) => type === next?.type);
  if (!next?.hint || missionRank() < HINT_RANK || !kind || kind.isAbsent?.() || isTheatreWon()) return [];
  const sector = next.sector && !isSecured(next.sector) ? next.sector : frontSector();
  return [{ kind: "pre", type: next.type, sector }];
}

/** An older save's entry says nothing of its mission: it counts for this one. */
const isOfThisMission = ({ mission = gameState.mission }: MissionLogEntry): boolean =>
  mission === gameState.mission;

export function missionUpdates(): MissionUpdate[] {
  const news = hint();
  const today = gameState.day ?? 0;
  for (const { type, result, ending, sector, day } of [...schedule().log!]
    .reverse()
    .filter(isOfThisMission)) {
    if (!day || result === "expired") continue;
    const ago = today - day;
    if (ago > OLD) break;
    const kind = result === "success" ? "won" : "lost";
    news.push({ kind, type, ending, sector, ago: Math.max(1, ago) });
  }
  return news;
}
