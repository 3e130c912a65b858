/**
 * A piece's roads as a graph: highways, settlements, airfields and compounds joined by roads that meet only at nodes.
 * The shortest missing link is always built next, so that the network grows outwards like a real one; then each town
 * gets a second way out.
 */

import type { Point } from "../../../core/geometry.js";
import { asShare } from "../../../core/numbers.js";
import type { Work, WorkUnit } from "../../../core/time/time-sliced-job.js";
import type { Road, TerrainData } from "../../terrain-data.js";
import { texelOf } from "../../texels.js";
import { isCorner } from "../corners.js";
import { addRoad, type RoadPlan, smoothPath } from "../road-plan.js";
import { isAlone, layLandingRoad } from "./landing-road.js";
import {
  closeLinkSearch,
  type FoundWay,
  forgetDeadEnds,
  type LinkSearch,
  newLinkSearch,
  searchLink,
} from "./link-search.js";
import { isHighwayIsland, type Link, loopLink, nextTreeLink } from "./next-link.js";
import { membersInReach } from "./reachable-ground.js";
import {
  addEdge,
  BESIDE_ROAD,
  BLOCKED,
  closeRoadNet,
  isTown,
  join,
  type Member,
  newRoadNet,
  ON_ROAD,
  RESERVED,
  type RoadNet,
  setUpNet,
} from "./road-net.js";

/** A junction this near to a road's vertex is that vertex, world units. */
const NODE_SNAP = 15;
/** A junction this near to a road's corner is that corner: between them a bend would have no room. */
const CORNER_SNAP = 160;

/** Plans every link; the answer is the marks that they leave by texel. */
export function* planRoadNetwork(plan: RoadPlan): Generator<WorkUnit, Uint8Array, void> {
  const net = yield* newRoadNet(plan);
  yield* setUpNet(net);
  const search = yield* newLinkSearch(net);
  yield* growTree(net, search);
  for (const member of net.members) if (!member.connected) yield* growApart(net, search, member);
  for (const member of net.members) {
    const link = member.connected && isTown(member) ? loopLink(net, member) : null;
    const way = link && (yield* searchLink(net, search, link));
    if (way) yield* buildLink(net, link, way);
    yield "go on";
  }
  for (const road of plan.data.roads) {
    if (road.kind !== "highway") continue;
    for (const step of [2, -2]) endAtJunction(plan.data, road, step);
    yield "go on";
  }
  if (plan.data.sites.length === 0)
    for (const member of net.members) if (isAlone(member)) layLandingRoad(net, member.starts[0]);
  closeLinkSearch(search);
  closeRoadNet(net);
  return net.marks;
}

/** True where a country road keeps clear of the network. */
export function isClearOfNetwork(data: TerrainData, marks: Uint8Array, x: number, y: number): boolean {
  return (marks[texelOf(data, x, y)] & (ON_ROAD | BESIDE_ROAD | BLOCKED | RESERVED)) === 0;
}

/** Joins every member that can reach the network, the shortest link first. */
function* growTree(net: RoadNet, search: LinkSearch): Work {
  for (let link = yield* nextTreeLink(net); link; link = yield* nextTreeLink(net)) {
    const way = yield* searchLink(net, search, link);
    if (way) {
      yield* buildLink(net, link, way);
      forgetDeadEnds(search);
    } else link.member.failed = true;
    yield "go on";
  }
}

/**
 * Where no highway can be reached, as on an island or behind the canyon, the first member is a root of its own: all others
 * there are joined to it.
 */
function* growApart(net: RoadNet, search: LinkSearch, root: Member): Work {
  const cutOff = net.members.filter((member) => !member.connected && member !== root);
  const others = cutOff.length > 0 ? yield* membersInReach(net, root, cutOff) : [];
  if (others.length === 0) return;
  const elsewhere = net.targets.splice(0);
  net.nearest.clear();
  forgetDeadEnds(search);
  for (const member of others) member.failed = false;
  join(net, root, null);
  yield* growTree(net, search);
  net.targets.push(...elsewhere);
}

/** Makes a found way into a road that ends at a node. */
function* buildLink(net: RoadNet, { member, start, isLoop }: Link, way: FoundWay): Work {
  const { data } = net.plan;
  const { path } = way;
  const last = path.length - 2;
  const tail: number[] = [];
  let isSecondary = member.kind === "secondary";
  let isTrunk: boolean;
  path[0] = start.ax;
  path[1] = start.ay;
  if ("edge" in way) {
    const node = nodeOn(way.edge.road, path[last], path[last + 1]);
    path[last] = node.x;
    path[last + 1] = node.y;
    isTrunk = way.edge.road.kind === "highway";
    // The other road runs right past the gate: it is what the gate's roads begin at.
    if (last === 0) {
      start.ax = node.x;
      start.ay = node.y;
    }
  } else {
    const { gate } = way;
    path[last] = gate.ax;
    path[last + 1] = gate.ay;
    if (!gate.isPoint) tail.push(gate.x, gate.y);
    gate.used = true;
    isSecondary ||= way.member.kind === "secondary";
    isTrunk = isTown(way.member);
  }
  const isHighway = isHighwayIsland(net) && isTown(member) && isTrunk;
  const kind = isHighway ? "highway" : isSecondary ? "secondary" : "main";
  const head = start.isPoint ? [] : [start.x, start.y];
  yield* addEdge(net, addRoad(data, kind, [...head, ...smoothPath(data, path), ...tail]), member);
  if (isLoop) start.used = true;
  else join(net, member, start);
}

/** A highway that ends so soon after its last junction ends there, world units. */
const STUB = 170;

/** Cuts off a highway's last few steps into the fields past the road that it ends on; `step` tells which end. */
function endAtJunction({ roads }: TerrainData, highway: Road, step: number): void {
  const { pts } = highway;
  const endsAt = (road: Road, end: number, k: number): boolean =>
    Math.abs(road.pts[end] - pts[k]) < 1 && Math.abs(road.pts[end + 1] - pts[k + 1]) < 1;
  const isJoined = (k: number): boolean =>
    roads.some((road) => road !== highway && (endsAt(road, 0, k) || endsAt(road, road.pts.length - 2, k)));
  let k = step > 0 ? 0 : pts.length - 2;
  for (let length = 0; !isJoined(k); k += step) {
    if (k + step < 0 || k + step >= pts.length) return;
    length += Math.hypot(pts[k + step] - pts[k], pts[k + step + 1] - pts[k + 1]);
    if (length > STUB) return;
  }
  if (step > 0) pts.splice(0, k);
  else pts.length = k + 2;
}

/** The node of a road nearest to a point: one of its vertices, or a new one put into it. */
function nodeOn(road: Road, x: number, y: number): Point {
  const { pts } = road;
  let least = Infinity;
  let segment = 0;
  let t = 0;
  for (let k = 0; k + 3 < pts.length; k += 2) {
    const dx = pts[k + 2] - pts[k];
    const dy = pts[k + 3] - pts[k + 1];
    const along = ((x - pts[k]) * dx + (y - pts[k + 1]) * dy) / (dx * dx + dy * dy || 1);
    const held = asShare(along);
    const square = (pts[k] + dx * held - x) ** 2 + (pts[k + 1] + dy * held - y) ** 2;
    if (square >= least) continue;
    least = square;
    segment = k;
    t = held;
  }
  const dx = pts[segment + 2] - pts[segment];
  const dy = pts[segment + 3] - pts[segment + 1];
  const length = Math.hypot(dx, dy);
  const node = { x: pts[segment] + dx * t, y: pts[segment + 1] + dy * t };
  for (let k = 2; k + 3 < pts.length; k += 2)
    if (Math.hypot(pts[k] - node.x, pts[k + 1] - node.y) < CORNER_SNAP && isCorner(road, k))
      return { x: pts[k], y: pts[k + 1] };
  if (t * length < NODE_SNAP) return { x: pts[segment], y: pts[segment + 1] };
  if ((1 - t) * length < NODE_SNAP) return { x: pts[segment + 2], y: pts[segment + 3] };
  pts.splice(segment + 2, 0, node.x, node.y);
  return node;
}
