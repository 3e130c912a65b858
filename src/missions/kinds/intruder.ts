/** Enemy units have driven into a sector that the player holds. Magic offers them as soon as nothing else runs. */

import { gameState } from "../../core/campaign/game-state.js";
import { isSecured } from "../../core/campaign/mission.js";
import type { Island } from "../../core/world/island.js";
import { shownName } from "../../core/world/shown-name.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { LandUnit, WorldTarget } from "../../core/world/world-target.js";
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

interface Intrusion extends RunningTasking {
  units: LandUnit[];
  sector: string;
}

/** Sectors whose intruders have not been offered, and from which tick of this sortie's flight on they may be. */
const waiting = new Map<string, number>();
let flown = 0;
let offers = 0;

const listsOf = ({ groundTargets, samSites }: Island): LandUnit[] => [...groundTargets, ...samSites];

function intrudersIn(sector: string): LandUnit[] {
  const island = islandNamed(sector);
  return island
    ? listsOf(island).filter((unit) => unit.alive && !unit.mission && worldTargets.includes(unit))
    : [];
}

export function intrudersNewSortie(): void {
  waiting.clear();
  flown = offers = 0;
  for (const sector of gameState.sectorsSecured)
    if (intrudersIn(sector).length > 0) waiting.set(sector, TAKEOFF_HOLD);
}

/** A unit has driven over the line into a sector. */
export function intruderEntered(unit: WorldTarget, sector: string): void {
  if (!unit.alive || unit.mission || !isSecured(sector)) return;
  const running = runningTasking();
  if (!waiting.has(sector) && running?.type === "intruder" && running.sector === sector) return;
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

// biome-ignore lint/correctness/useYield: there is nothing to search.
function* place(): Placing<Intrusion> {
  for (const [sector, at] of waiting) {
    if (at > flown) continue;
    waiting.delete(sector);
    const units = isSecured(sector) ? intrudersIn(sector) : [];
    const key = nearestToJet(units);
    if (!key) continue;
    for (const unit of units) unit.revealed = true;
    return newTasking<Intrusion>({ type: "intruder", units, x: key.x, y: key.y, r: AREA_R, key, sector });
  }
  return null;
}

function tick(tasking: Intrusion): Outcome | null {
  if (tasking.ticks % REFRESH === 0) {
    const there = intrudersIn(tasking.sector);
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
  hasEnemysOwn: true,
};
