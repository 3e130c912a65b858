/**
 * Vehicles near the jet that nobody has sent anywhere drive about: along a road, now and then into another one, back
 * where it ends. Those of a town keep to it.
 */

import { chance } from "../../core/chance.js";
import type { LandUnit, VehicleRoute } from "../../core/world/world-target.js";
import { turned } from "../../landscape/index.js";
import { driveOn } from "../roads/driving/drive-on.js";
import { BRIDGE_SIGHT, isBridgeDown } from "../roads/network/fallen-bridges.js";
import { beside, project } from "../roads/network/lines.js";
import { roadAt } from "../roads/network/nearest-road.js";
import type { RoadEdge, RoadNode } from "../roads/network/road-network.js";
import { ROAD_PACE } from "../roads/routes/ways.js";
import { KEEP_RIGHT } from "./on-the-road.js";

/** A vehicle that joined a road stands on it; this much it may be off, world units. */
const ON_ROAD = 60;
/** Ticks after which one whose road isn't known yet looks again. */
const LOOK_AGAIN = 120;
/** How often a vehicle goes straight on where it could turn. */
const STRAIGHT_ON = 0.65;
/** The cosine of the sharpest turn at a junction: a little more than a right angle. */
const SHARPEST = -0.2;

/** The stretch of road that a vehicle drives, and the junction at its end. */
interface Stroll {
  route: VehicleRoute;
  edge: RoadEdge;
  to: RoadNode;
}

const strolls = new WeakMap<LandUnit, Stroll>();

/** Sets a vehicle on its way along the edge on which it stands. */
function strollAlong(vehicle: LandUnit, edge: RoadEdge, to: RoadNode): void {
  const pts = beside(to === edge.b ? edge.pts : turned(edge.pts), KEEP_RIGHT * ROAD_PACE[edge.kind]);
  const { s } = project(pts, vehicle.x, vehicle.y);
  const route = { pts, k: pts.slice(pts.length / 2).fill(1), bridges: [], i: 1, bi: 0 };
  skipTo(route, s);
  strolls.set(vehicle, { route, edge, to });
}

/** Leaves out the points of a route that lie no farther than `s` from its start. */
function skipTo(route: VehicleRoute, s: number): void {
  const { pts } = route;
  let driven = 0;
  for (; route.i < route.k.length - 1; route.i++) {
    const k = 2 * route.i;
    driven += Math.hypot(pts[k] - pts[k - 2], pts[k + 1] - pts[k - 1]);
    if (driven > s) return;
  }
}

/** A town's vehicle goes nowhere that leads it farther out than its leash. */
function isAllowed({ leash, x, y }: LandUnit, to: RoadNode): boolean {
  if (!leash) return true;
  const away = Math.hypot(to.x - leash.x, to.y - leash.y);
  return away <= leash.r || away < Math.hypot(x - leash.x, y - leash.y);
}

/** The first direction of an edge from one of its ends, as the cosine of the turn into it. */
function straightness({ heading }: LandUnit, { pts, a }: RoadEdge, from: RoadNode): number {
  const [k, next] = a === from ? [0, 2] : [pts.length - 2, pts.length - 4];
  const angle = Math.atan2(pts[next + 1] - pts[k + 1], pts[next] - pts[k]);
  return Math.cos(angle - heading);
}

const farEnd = (edge: RoadEdge, from: RoadNode): RoadNode => (edge.a === from ? edge.b : edge.a);

/** At a junction: mostly straight on, else any way that is open; back where there is none. */
function goOn(vehicle: LandUnit, { edge, to: here }: Stroll): void {
  const ways = here.edges.filter(
    (next) =>
      next !== edge &&
      isAllowed(vehicle, farEnd(next, here)) &&
      straightness(vehicle, next, here) > SHARPEST &&
      !next.bridges.some(isBridgeDown),
  );
  ways.sort((a, b) => straightness(vehicle, b, here) - straightness(vehicle, a, here));
  const next = chance() < STRAIGHT_ON ? ways[0] : ways[Math.floor(chance() * ways.length)];
  if (next) strollAlong(vehicle, next, farEnd(next, here));
  else strollAlong(vehicle, edge, farEnd(edge, here));
}

/** Joins the network where the vehicle stands. */
function begin(vehicle: LandUnit): void {
  vehicle.waited = ((vehicle.waited ?? -1) + 1) % LOOK_AGAIN;
  if (vehicle.waited > 0) return;
  const place = roadAt(vehicle, ON_ROAD);
  if (!place) return;
  const { edge } = place;
  strollAlong(vehicle, edge, isAllowed(vehicle, edge.b) ? edge.b : edge.a);
}

/** A bridge has fallen on the stretch of road ahead. */
function seesGap({ x, y }: LandUnit, { edge, to }: Stroll): boolean {
  return edge.bridges.some((bridge) => {
    const isNear = Math.hypot(bridge.x - x, bridge.y - y) < BRIDGE_SIGHT;
    const isAhead = isNear && Math.hypot(to.x - bridge.x, to.y - bridge.y) < Math.hypot(to.x - x, to.y - y);
    return isAhead && isBridgeDown(bridge);
  });
}

/** One tick of a vehicle that is free to drive about. */
export function stroll(vehicle: LandUnit): void {
  const way = strolls.get(vehicle);
  if (!way) begin(vehicle);
  else if (seesGap(vehicle, way)) strollAlong(vehicle, way.edge, farEnd(way.edge, way.to));
  else if (driveOn(vehicle, way.route)) goOn(vehicle, way);
}
