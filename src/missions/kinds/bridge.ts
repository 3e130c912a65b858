/** A column is on its way to a river, and there is one bridge ahead of it. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { wingman } from "../../core/sortie/wingman.js";
import type { BridgeTarget, LandUnit } from "../../core/world/world-target.js";
import { sendColumnOver } from "../../enemy/index.js";
import { magic, sabre } from "../calls.js";
import { enemySectorAt, jetTicksTo, strikesOnePoint } from "../flight-now.js";
import { isAlive } from "../mission-units.js";
import { isFirst, milesPassed, showRange } from "../range-calls.js";
import { newTasking, type Outcome, type Placing, type RunningTasking, type TaskingKind } from "../tasking.js";
import {
  bridgeColumn,
  type Column,
  crossingOf,
  LEAST_WAY,
  MARGIN,
  standingBridges,
  ticksTo,
} from "./bridge-column.js";

const AREA_R = 3000;
/** The enemy sends a column himself over one of the nearest so many bridges, no farther from the jet, world units. */
const TRIES = 8;
const FAR = 35 * PIXELS_PER_MILE;
/** Beside the deck a unit still counts as on its road, world units. */
const BESIDE = 200;
const WARN_TICKS = 7200;
const JUST_SAID = 600;
const LAST_WARNING = 0.5 * PIXELS_PER_MILE;

interface BridgeTasking extends RunningTasking {
  units: LandUnit[];
  key: BridgeTarget;
  /** Those of the column that come from bank a. */
  fromA: Set<LandUnit>;
}

/** A point's place along a deck, 0 at bank a to 1 at bank b, and how far beside its middle it lies, world units. */
function onDeck({ ax, ay, bx, by }: BridgeTarget, { x, y }: Readonly<Point>): { s: number; d: number } {
  const dx = bx - ax;
  const dy = by - ay;
  const length = Math.hypot(dx, dy) || 1;
  return {
    s: ((x - ax) * dx + (y - ay) * dy) / length ** 2,
    d: Math.abs((x - ax) * dy - (y - ay) * dx) / length,
  };
}

/** Bridges on the enemy's land for which there is time. */
function bridgesInReach(): BridgeTarget[] {
  const jet = playerCentre();
  const isFit = (bridge: BridgeTarget): boolean => {
    const distance = away(bridge, jet);
    return distance >= LEAST_WAY && distance <= FAR && enemySectorAt({ x: bridge.ax, y: bridge.ay }) !== null;
  };
  return standingBridges()
    .filter(isFit)
    .sort((a, b) => away(a, jet) - away(b, jet));
}

/** Reinforcements are always needed on some other bank. */
function* sendColumn(): Placing<Column> {
  for (const bridge of bridgesInReach().slice(0, TRIES)) {
    yield* sendColumnOver(bridge, jetTicksTo(bridge) + MARGIN);
    const column = bridgeColumn();
    if (column) return column;
    yield "go on";
  }
  return null;
}

function* place(): Placing<BridgeTasking> {
  const column = bridgeColumn() ?? (yield* sendColumn());
  if (!column) return null;
  const { bridge, units } = column;
  const comesFromA = (unit: LandUnit): boolean => {
    const { pts } = unit.route!;
    const before = Math.max(0, crossingOf(unit, bridge)!.i - 1);
    return onDeck(bridge, { x: pts[2 * before], y: pts[2 * before + 1] }).s < 0.5;
  };
  for (const unit of units) Object.assign(unit, { onTask: true, revealed: true });
  const { x, y } = bridge;
  const fromA = new Set(units.filter(comesFromA));
  return newTasking<BridgeTasking>({ type: "bridge", units, x, y, r: AREA_R, key: bridge, fromA });
}

/** Ticks until a unit is on the bridge; "across" once it has passed it, null when it has been sent elsewhere. */
function progress(unit: LandUnit, { key, fromA }: BridgeTasking): number | "across" | null {
  const { s, d } = onDeck(key, unit);
  // Far from the river, the deck's line means nothing.
  const isOnRoad = d < key.hw + BESIDE && s > -1 && s < 2;
  if (isOnRoad && (fromA.has(unit) ? s > 1 : s < 0)) return "across";
  if (isOnRoad && s >= 0 && s <= 1) return 0;
  const crossing = crossingOf(unit, key);
  return crossing && ticksTo(unit, crossing);
}

function warn(tasking: BridgeTasking, lead: LandUnit, ticks: number): void {
  const distance = away(lead, tasking);
  for (const mile of milesPassed(tasking, distance, [3, 2, 1]))
    showRange(dropTheBridge.title, `BRIDGE: ${mile} MI`);
  if (ticks <= WARN_TICKS && tasking.ticks > JUST_SAID && isFirst(tasking, "near"))
    magic("msn_bridge_near", { ids: ["magic_msn_bridge_near_1"], maxWait: 10 });
  if (distance <= LAST_WARNING && isFirst(tasking, "last"))
    magic("msn_bridge_near", { ids: ["magic_msn_bridge_near_2"], maxWait: 6 });
}

function tick(tasking: BridgeTasking): Outcome | null {
  const { key, units } = tasking;
  // Whoever was on it has gone down with it.
  if (!key.alive) return { result: "success", lines: ["BRIDGE DESTROYED"] };
  let lead: LandUnit | null = null;
  let least = Infinity;
  for (const unit of units.filter(isAlive)) {
    const ticks = progress(unit, tasking);
    if (ticks === "across")
      return { result: "failed", lines: ["THE COLUMN IS ACROSS"], call: { event: "msn_bridge_failed" } };
    if (ticks === null) {
      units.splice(units.indexOf(unit), 1);
      unit.onTask = false;
    } else if (ticks < least) {
      lead = unit;
      least = ticks;
    }
  }
  if (units.length === 0) return { result: null, lines: ["THE COLUMN HAS TURNED AWAY"] };
  if (!lead) {
    // The bridge stands: nobody is stuck on the wrong bank.
    const call = { event: "msn_convoy_success", ids: ["magic_msn_convoy_success_2"] };
    return { result: "success", ending: "column destroyed", lines: ["COLUMN DESTROYED"], call };
  }
  warn(tasking, lead, least);
  const { target } = wingman;
  if (target && (target === key || units.includes(target as LandUnit)) && isFirst(tasking, "engage"))
    sabre("msn_bridge_engage", 8);
  return null;
}

export const dropTheBridge: TaskingKind<BridgeTasking> = {
  type: "bridge",
  label: "Drop the bridge",
  waypoint: "MSN BRIDGE",
  title: "DROP THE BRIDGE",
  rank: 2,
  isArmed: strikesOnePoint,
  whyNot: () =>
    bridgesInReach().length > 0 || bridgeColumn()
      ? null
      : "no 3+ vehicles routed over a standing bridge in reach",
  place,
  announce: ({ units }) => ({
    lines: ["DESTROY THE BRIDGE BEFORE THE COLUMN CROSSES", `${units.length} VEHICLES HEADING FOR IT`],
    event: "msn_bridge_task",
  }),
  tick,
  ended({ units }) {
    for (const unit of units) unit.onTask = false;
  },
  hasEnemysOwn: true,
};
