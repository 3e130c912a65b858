/** Air-defence gear that a convoy brought into a town: at later launches it stands in the enemy's rear until destroyed. */

import { isSecured } from "../core/campaign/mission.js";
import type { ConvoySam } from "../core/campaign/mission-record.js";
import { between } from "../core/chance.js";
import { PIXELS_PER_MILE } from "../core/constants.js";
import type { Point } from "../core/geometry.js";
import type { WorldTarget } from "../core/world/world-target.js";
import { theaterManager } from "../theatre/index.js";
import { landAt, landNameAt } from "../world/index.js";
import { enterWorld, isSamNear, missionVehicle, newUnitId } from "./mission-units.js";
import { missionRecord } from "./record.js";
import { enemySea } from "./ship-attack.js";

/** World units: from the sector's middle, and clear of other launchers. */
const REACH = 3 * PIXELS_PER_MILE;
const CLEAR = 1.5 * PIXELS_PER_MILE;
const TRIES = 60;

/** The enemy's sector farthest behind his line. */
function rearSector(): { name: string; x: number; y: number } | null {
  const side = enemySea();
  const depth = ({ x, y }: Point): number => x * Math.cos(side) + y * Math.sin(side);
  const theirs = theaterManager.islands.filter(({ name }) => name && !isSecured(name));
  return theirs.length > 0 ? theirs.reduce((a, b) => (depth(b) > depth(a) ? b : a)) : null;
}

function settle(sector: { name: string; x: number; y: number }): ConvoySam | null {
  for (let tries = 0; tries < TRIES; tries++) {
    const angle = between(0, 2 * Math.PI);
    const reach = between(0, REACH);
    const at = { x: sector.x + Math.cos(angle) * reach, y: sector.y + Math.sin(angle) * reach };
    if (!landAt(at.x, at.y) || landNameAt(at) !== sector.name || isSamNear(at, CLEAR)) continue;
    return {
      pending: false,
      id: newUnitId("convoysam"),
      sector: sector.name,
      rot: between(0, 2 * Math.PI),
      ...at,
    };
  }
  return null;
}

/** At every launch. */
export function placeConvoySams(): void {
  const record = missionRecord();
  if (!record.sams?.length) return;
  const rear = rearSector();
  const placed: ConvoySam[] = [];
  for (const waiting of record.sams) {
    const sam = waiting.pending && rear ? (settle(rear) ?? waiting) : waiting;
    placed.push(sam);
    if (sam.pending || isSecured(sam.sector)) continue;
    enterWorld([missionVehicle({ ...sam, key: "sam_truck", mission: "convoy-sam" })]);
  }
  record.sams = placed;
}

export function dropConvoySam({ id }: WorldTarget): void {
  const record = missionRecord();
  record.sams = record.sams?.filter((sam) => sam.pending || sam.id !== id);
}
