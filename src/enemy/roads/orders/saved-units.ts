/**
 * Where the units are that have been sent anywhere. A theatre is made anew at each load, with everybody where generation
 * puts him: this puts those who have moved back.
 */

import { inDegrees } from "../../../core/geometry.js";
import { warTime } from "../../../core/time/clock.js";
import type { Island } from "../../../core/world/island.js";
import { worldTargets } from "../../../core/world/world-lists.js";
import type { LandUnit } from "../../../core/world/world-target.js";
import { islandNamed, theaterManager, whoseLand } from "../../../theatre/index.js";
import { landKey } from "../network/lands.js";
import { sendOff } from "./order-states.js";
import { handOver, LISTS } from "./sector-handover.js";

type SavedPoint = [x: number, y: number];

interface SavedUnit {
  id: string;
  x: number;
  y: number;
  /** Map angle, radians. */
  h: number;
  /** The sector that it counts for. */
  home?: string;
  /** The spot that it holds, and the one that it was bound for. */
  hold: SavedPoint | null;
  goal: SavedPoint | null;
  /** 1 while it answers a report. */
  ans: 0 | 1;
}

const saved = (at: { x: number; y: number } | null | undefined): SavedPoint | null =>
  at ? [Math.round(at.x), Math.round(at.y)] : null;

export function vehicleSave(): SavedUnit[] {
  const units = (worldTargets as LandUnit[]).filter((unit) => unit.moved && unit.alive && !unit.mission);
  return units.map((unit) => ({
    id: unit.id,
    x: Math.round(unit.x),
    y: Math.round(unit.y),
    h: Number(unit.heading.toFixed(2)),
    home: unit.home,
    hold: saved(unit.holding),
    goal: saved(unit.pendingGoal ?? (unit.route && unit.goal)),
    ans: unit.answer ? 1 : 0,
  }));
}

const isPoint = (value: unknown): value is SavedPoint =>
  Array.isArray(value) && value.length === 2 && value.every(Number.isFinite);

function isSound(entry: Partial<SavedUnit> | null): entry is SavedUnit {
  if (typeof entry?.id !== "string" || ![entry.x, entry.y, entry.h].every(Number.isFinite)) return false;
  return [entry.hold, entry.goal].every((point) => !point || isPoint(point));
}

/** No unit ever leaves its land. */
function couldBeAt(entry: SavedUnit, home: Island): boolean {
  const island = whoseLand(entry);
  return island !== null && landKey(island) === landKey(home);
}

function restore(unit: LandUnit, island: Island, entry: SavedUnit): void {
  const { x, y, h, home, hold, goal, ans } = entry;
  Object.assign(unit, {
    x,
    y,
    heading: h,
    rotation: h + Math.PI / 2,
    patrolHeading: inDegrees(h) + 90,
  });
  Object.assign(unit, { moved: true, townPlaced: true, leash: undefined, parked: !goal });
  if (hold) unit.holding = { x: hold[0], y: hold[1] };
  if (goal) sendOff(unit, goal[0], goal[1]);
  if (ans === 1) unit.answer = { at: warTime() };
  const sector = home && home !== island.name && islandNamed(home);
  if (sector) handOver(unit, sector);
}

/** Once the theatre of a loaded campaign is made, and before the flown world is laid out. */
export function vehicleLoad(list: unknown): void {
  if (!Array.isArray(list) || list.length === 0) return;
  const units = new Map<string, [LandUnit, Island]>();
  for (const island of theaterManager.islands)
    for (const unit of LISTS.flatMap((name) => island[name])) units.set(unit.id, [unit, island]);
  for (const entry of list as (Partial<SavedUnit> | null)[]) {
    if (!isSound(entry)) continue;
    const [unit, island] = units.get(entry.id) ?? [];
    if (unit && island && couldBeAt(entry, island)) restore(unit, island, entry);
  }
}
