/** The drive along the roads from any place on them to the goal of a search, point by point. */

import type { VehicleRoute } from "../../../core/world/world-target.js";
import { pointAlong, stretchLength } from "../network/lines.js";
import type { RoadPlace } from "../network/nearest-road.js";
import { type RoadEdge, type RoadNode, roadsVersion } from "../network/road-network.js";
import { ROAD_PACE, type Ways } from "./ways.js";

/** A drive along the roads. */
export type Drive = Pick<VehicleRoute, "pts" | "k" | "bridges">;

function addPoint({ pts, k }: Drive, x: number, y: number, pace: number): void {
  pts.push(x, y);
  k.push(pace);
}

/** Adds the bridges on a stretch of an edge in driven order; the drive's point `i` is the first after its beginning. */
function addBridges({ pts, k, bridges }: Drive, edge: RoadEdge, from: number, to: number, i: number): void {
  const crossed = edge.bridges.filter(({ s }) => s > Math.min(from, to) && s < Math.max(from, to));
  crossed.sort((a, b) => Math.abs(a.s - from) - Math.abs(b.s - from));
  let next = i;
  let driven = stretchLength(pts, 2 * next - 2);
  for (const { x, y, s } of crossed) {
    while (driven < Math.abs(s - from) && next < k.length - 1) driven += stretchLength(pts, 2 * next++);
    bridges.push({ x, y, i: next });
  }
}

/** Nearer to an end of a stretch than this a point is the same place, world units. */
const SAME = 0.5;

/** Adds the stretch of an edge from one place along it to another: the points in between, and the other place. */
function addStretch(drive: Drive, edge: RoadEdge, from: number, to: number): void {
  const line = edge.pts;
  const pace = ROAD_PACE[edge.kind];
  const begins = drive.k.length;
  const isAhead = to > from;
  let s = isAhead ? 0 : edge.len;
  for (let p = isAhead ? 2 : line.length - 4; p > 0 && p < line.length - 2; p += isAhead ? 2 : -2) {
    s += isAhead ? stretchLength(line, p - 2) : -stretchLength(line, p);
    if (s > Math.min(from, to) + SAME && s < Math.max(from, to) - SAME)
      addPoint(drive, line[p], line[p + 1], pace);
  }
  const end = pointAlong(line, to);
  addPoint(drive, end.x, end.y, pace);
  if (edge.bridges.length > 0) addBridges(drive, edge, from, to, begins);
}

/** What the way from a place on the roads costs, and the end of its edge by which it leaves; null along the edge itself. */
function leave({ goal, cost_n, price }: Ways, { edge, s }: RoadPlace): { cost: number; by: RoadNode | null } {
  const a = cost_n[edge.a.id] + s * price(edge);
  const b = cost_n[edge.b.id] + (edge.len - s) * price(edge);
  const direct = edge === goal.edge ? Math.abs(s - goal.s) * price(edge) : Infinity;
  const cost = Math.min(a, b, direct);
  return { cost, by: cost === direct ? null : cost === a ? edge.a : edge.b };
}

/** The drive along the roads from a place on them to the goal; null where no open road leads there. */
export function wayFrom(ways: Ways, place: RoadPlace): Drive | null {
  const { version, goal, next_n } = ways;
  if (version !== roadsVersion) return null;
  const { cost, by } = leave(ways, place);
  if (cost === Infinity) return null;
  const drive: Drive = { pts: [place.x, place.y], k: [0], bridges: [] };
  let { edge, s: from } = place;
  for (let node = by; node; ) {
    addStretch(drive, edge, from, node === edge.a ? 0 : edge.len);
    edge = next_n[node.id]!;
    from = node === edge.a ? 0 : edge.len;
    if (edge === goal.edge) break;
    node = node === edge.a ? edge.b : edge.a;
  }
  addStretch(drive, edge, from, goal.s);
  return drive;
}
