/** Enemy columns on their way over a bridge that still stands. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { BridgeTarget, LandUnit, VehicleRoute } from "../../core/world/world-target.js";
import { speedOf } from "../../enemy/index.js";
import { jetTicksTo } from "../flight-now.js";

/** So many units are a column. */
const LEAST = 3;
/** The jet can be at the bridge so many ticks before the first of them; it lies at least so far from the jet, world units. */
export const MARGIN = 3600;
export const LEAST_WAY = 3 * PIXELS_PER_MILE;
/** A route's crossing and a bridge are the same within this on both axes, world units. */
const SAME_BRIDGE = 150;
/** This near a unit is already on it, world units. */
const AT_BRIDGE = 300;

type Crossing = VehicleRoute["bridges"][number];

export const standingBridges = (): BridgeTarget[] =>
  worldTargets.filter(({ type, alive }) => type === "bridge" && alive) as BridgeTarget[];

const isSame = (bridge: Readonly<Point>, { x, y }: Readonly<Point>): boolean =>
  Math.abs(bridge.x - x) < SAME_BRIDGE && Math.abs(bridge.y - y) < SAME_BRIDGE;

/** The unit's next crossing of a bridge; null when its way doesn't lead over it any more. */
export function crossingOf({ route }: LandUnit, bridge: BridgeTarget): Crossing | null {
  return route?.bridges.slice(route.bi).find((crossing) => isSame(bridge, crossing)) ?? null;
}

/** Ticks until a unit has driven to a crossing on its route. */
export function ticksTo(unit: LandUnit, crossing: Crossing): number {
  const { pts, k, i } = unit.route!;
  const speed = speedOf(unit);
  let { x, y } = unit;
  let ticks = 0;
  for (let next = i; next < crossing.i; next++) {
    ticks += Math.hypot(pts[2 * next] - x, pts[2 * next + 1] - y) / (speed * (k[next] || 1));
    x = pts[2 * next];
    y = pts[2 * next + 1];
  }
  const pace = k[Math.min(crossing.i, k.length - 1)] || 1;
  return ticks + Math.hypot(crossing.x - x, crossing.y - y) / (speed * pace);
}

export interface Column {
  bridge: BridgeTarget;
  units: LandUnit[];
}

function columnOver(bridge: BridgeTarget, drivers: readonly LandUnit[]): Column | null {
  const units: LandUnit[] = [];
  let first = Infinity;
  for (const unit of drivers) {
    const crossing = crossingOf(unit, bridge);
    if (!crossing || away(unit, crossing) <= AT_BRIDGE) continue;
    units.push(unit);
    first = Math.min(first, ticksTo(unit, crossing));
  }
  return units.length >= LEAST && jetTicksTo(bridge) + MARGIN <= first ? { bridge, units } : null;
}

/** The largest column that can still be cut off; of equals the nearest. */
export function bridgeColumn(): Column | null {
  const drivers = (worldTargets as LandUnit[]).filter(
    ({ alive, mission, retreat, route }) =>
      alive && !mission && !retreat && route && route.bridges.length > 0,
  );
  if (drivers.length < LEAST) return null;
  const jet = playerCentre();
  const columns = standingBridges()
    .filter((bridge) => away(bridge, jet) >= LEAST_WAY)
    .flatMap((bridge) => columnOver(bridge, drivers) ?? []);
  columns.sort((a, b) => b.units.length - a.units.length || away(a.bridge, jet) - away(b.bridge, jet));
  return columns[0] ?? null;
}
