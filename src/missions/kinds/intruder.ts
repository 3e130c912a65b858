/** Enemy units have driven into a sector that the player holds. Magic offers them as soon as nothing else runs. */

import { gameState } from "../../core/campaign/game-state.js";
import { isSecured } from "../../core/campaign/mission.js";
import { away, type Point } from "../../core/geometry.js";
import type { Island } from "../../core/world/island.js";
import { shownName } from "../../core/world/shown-name.js";
import { isLandUnit } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { LandUnit } from "../../core/world/world-target.js";
import { islandNamed } from "../../theatre/index.js";
import { magic } from "../calls.js";
import { hitsGround } from "../flight-now.js";
import { isAlive, nearestToJet } from "../mission-units.js";
import { runningTasking } from "../running.js";
import { newTasking, type Outcome, type Placing, type RunningTasking, type TaskingKind } from "../tasking.js";

/** Who was there at the launch already can wait for so many ticks of flight. */
const TAKEOFF_HOLD = 3600;
/** New arrivals join every so many ticks, and whoever has left no longer counts. */
const REFRESH = 60;
const AREA_R = 3000;
/** Spots that lie no farther apart are one place, world units. */
const SAME_GOAL = 3000;

interface Intrusion extends RunningTasking {
  units: LandUnit[];
  sector: string;
  /** Every sector of ours that they have driven into: whoever else comes there belongs to them. */
  sectors: Set<string>;
}

/** Sectors whose intruders have not been offered, and from which tick of this sortie's flight on they may be. */
const waiting = new Map<string, number>();
let flown = 0;
let offers = 0;
/** Another flight sees to them, and they are not offered again in this sortie. */
const passedOn = new Set<LandUnit>();

const listsOf = ({ groundTargets, samSites }: Island): LandUnit[] => [...groundTargets, ...samSites];

function intrudersIn(sector: string): LandUnit[] {
  const island = islandNamed(sector);
  return island
    ? listsOf(island).filter((unit) => unit.alive && !unit.mission && worldTargets.includes(unit))
    : [];
}

/** Where it is bound, or where it has arrived. */
const goalOf = (unit: LandUnit): Readonly<Point> => unit.goal ?? unit.holding ?? unit;

/** Whoever is sent to one place is one column, however far apart they drive, and by whatever roads. */
const isOfColumn = (unit: LandUnit, column: readonly LandUnit[]): boolean =>
  column.some((other) => other === unit || away(goalOf(other), goalOf(unit)) < SAME_GOAL);

export function intrudersNewSortie(): void {
  waiting.clear();
  passedOn.clear();
  flown = offers = 0;
  for (const sector of gameState.sectorsSecured)
    if (intrudersIn(sector).length > 0) waiting.set(sector, TAKEOFF_HOLD);
}

/** A unit has driven over the line into a sector. */
export function intruderEntered(unit: LandUnit, sector: string): void {
  if (!unit.alive || unit.mission || !isSecured(sector) || passedOn.has(unit)) return;
  const running = runningTasking();
  const intrusion = running?.type === "intruder" ? (running as Intrusion) : null;
  if (intrusion && isOfColumn(unit, intrusion.units)) {
    intrusion.sectors.add(sector);
    waiting.delete(sector);
  } else if (!intrusion?.sectors.has(sector))
    waiting.set(sector, Math.min(waiting.get(sector) ?? flown, flown));
}

/** Counts the flight, a tick at a time. */
export function countIntruderTime(): void {
  flown++;
}

/** Somebody waits to be offered. */
export function isIntruderDue(): boolean {
  for (const at of waiting.values()) if (at <= flown) return true;
  return false;
}

function* place(): Placing<Intrusion> {
  for (const [sector, at] of waiting) {
    if (at > flown) continue;
    waiting.delete(sector);
    const units = isSecured(sector) ? intrudersIn(sector) : [];
    const key = nearestToJet(units.filter((unit) => !passedOn.has(unit)));
    if (!key) continue;
    for (const unit of units) unit.revealed = true;
    const sectors = new Set([sector]);
    const { x, y } = key;
    return newTasking<Intrusion>({ type: "intruder", units, x, y, r: AREA_R, key, sector, sectors });
  }
  return null;
}

function tick(tasking: Intrusion): Outcome | null {
  if (tasking.ticks % REFRESH === 0) {
    const there = [...tasking.sectors].filter(isSecured).flatMap(intrudersIn);
    for (const unit of there) unit.revealed = true;
    tasking.units = [...tasking.units.filter(({ alive }) => !alive), ...there];
  }
  const { units } = tasking;
  const key = nearestToJet(units.filter(isAlive));
  // Where all have gone home, nothing was won.
  if (!key) return { result: units.length > 0 ? "success" : null, lines: ["SECTOR CLEAR"] };
  tasking.key = key;
  tasking.x = key.x;
  tasking.y = key.y;
  tasking.sector = key.home ?? tasking.sector;
  return null;
}

export const intruder: TaskingKind<Intrusion> = {
  type: "intruder",
  label: "intruder",
  waypoint: "MSN INTRUDER",
  title: "ENEMY IN SECURED SECTOR",
  rank: 0,
  isArmed: hitsGround,
  whyNot: () => (isIntruderDue() ? null : "no intruders"),
  place,
  announce: ({ sector, units }) => ({
    lines: [
      shownName(sector),
      `${units.length} ENEMY ${units.length === 1 ? "UNIT" : "UNITS"} BEHIND THE LINE`,
    ],
    event: "msn_intruder_task",
  }),
  begun() {
    // He has said it before: they keep coming.
    if (++offers > 1) magic("msn_intruder_bridges", { maxWait: 40 });
  },
  tick,
  ended({ units }, result) {
    if (result !== "expired") return;
    for (const target of worldTargets)
      if (isLandUnit(target) && isOfColumn(target, units)) passedOn.add(target);
  },
  canWait: true,
  hasEnemysOwn: true,
};
