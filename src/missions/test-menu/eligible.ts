/** Why a kind cannot be offered now, for developers. */

import { missionRank } from "../../core/campaign/mission.js";
import type { TaskingType } from "../../core/campaign/mission-record.js";
import { weaponsAboard } from "../flight-now.js";
import { KINDS } from "../kinds/kinds.js";
import { retakeWhyNot } from "../retake/raise-ring.js";

export const RETAKE_LABEL = "Retake the field";
/** In the menu's order; the ring round a field comes last. */
export const menuTypes = (): TaskingType[] => [...KINDS.map(({ type }) => type), "retake"];

export function labelOf(type: TaskingType): string {
  return type === "retake" ? RETAKE_LABEL : (KINDS.find((kind) => kind.type === type)?.label ?? type);
}

/**
 * Reasons come in the order rank, weapons, the kind's own condition, and an empty list means that
 * the type can be offered.
 */
export function whyNot(type: TaskingType): string[] {
  const kind = KINDS.find((other) => other.type === type);
  // The retake is no entry of KINDS, so it gets rank 2 here and skips the weapons check; at rank 1
  // its list starts with "rank 1 < 2".
  const needed = kind?.rank ?? 2;
  const reason = kind ? kind.whyNot() : retakeWhyNot();
  return [
    ...(missionRank() < needed ? [`rank ${missionRank()} < ${needed}`] : []),
    ...(kind && !kind.isArmed(weaponsAboard()) ? ["weapons aboard"] : []),
    ...(reason ? [reason] : []),
  ];
}
