/**
 * Lays roads into the network. On the ground two roads meet wherever their lines touch: at a point that both have, where
 * one ends on the other's side, or where streets cross. There both are cut, so that one can turn from the one into the
 * other.
 */

import type { Point } from "../../../core/geometry.js";
import type { Work } from "../../../core/time/time-sliced-job.js";
import type { RoadKind } from "../../../terrain/terrain-data.js";
import { BRIDGE_SIGHT, isKnownDown, isOpen } from "./fallen-bridges.js";
import { type Line, lineLength, pointAlong, project } from "./lines.js";
import {
  addEdge,
  edgesInCell,
  type NewEdge,
  ROAD_CELL,
  type RoadCrossing,
  type RoadEdge,
  removeEdge,
} from "./road-network.js";

export interface NewRoad {
  pts: Line;
  kind: RoadKind;
  bridges: readonly RoadCrossing[];
}

/** Where a road is cut: as far along it as a bridge is told. */
type Cut = RoadCrossing;

interface Box {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

/** A road with all the places where others meet it. */
interface Laid extends Box {
  pts: number[];
  len: number;
  cuts: Cut[];
}

/** A road that ends this near another one's side ends on it, world units. */
const MEETS = 4;
/** Cuts nearer than this are one. */
const SAME = 2;
/** Either side of a fallen bridge's middle its road is closed, world units: a little less than a driver sees. */
const GAP = BRIDGE_SIGHT - 40;
/** A point this near the straight line between its neighbours isn't needed. */
const STRAIGHT = 0.05;

function laid(pts: number[]): Laid {
  let [x0, y0] = pts;
  let x1 = x0;
  let y1 = y0;
  for (let k = 2; k < pts.length; k += 2) {
    x0 = Math.min(x0, pts[k]);
    x1 = Math.max(x1, pts[k]);
    y0 = Math.min(y0, pts[k + 1]);
    y1 = Math.max(y1, pts[k + 1]);
  }
  return { pts, len: lineLength(pts), x0, y0, x1, y1, cuts: [] };
}

/** Leaves out the points along straight stretches: streets have one every few steps. */
export function withoutStraights(pts: Line): number[] {
  const kept = [pts[0], pts[1]];
  for (let k = 2; k + 3 < pts.length; k += 2) {
    const ax = kept[kept.length - 2];
    const ay = kept[kept.length - 1];
    const dx = pts[k + 2] - ax;
    const dy = pts[k + 3] - ay;
    const off = Math.abs((pts[k] - ax) * dy - (pts[k + 1] - ay) * dx);
    const isAhead = (pts[k] - ax) * dx + (pts[k + 1] - ay) * dy > 0;
    if (off > STRAIGHT * Math.hypot(dx, dy) || !isAhead) kept.push(pts[k], pts[k + 1]);
  }
  kept.push(pts[pts.length - 2], pts[pts.length - 1]);
  return kept;
}

/** The cut that a road already has at a point. */
function cutNear({ cuts }: Laid, x: number, y: number): Cut | null {
  for (let i = 0; i < cuts.length; i++)
    if (Math.abs(cuts[i].x - x) < SAME && Math.abs(cuts[i].y - y) < SAME) return cuts[i];
  return null;
}

/** Cuts a road unless it ends there anyway or has been cut there already. */
function cutAt(road: Laid, s: number, { x, y }: Readonly<Point>): void {
  if (s < 1 || s > road.len - 1 || cutNear(road, x, y)) return;
  road.cuts.push({ x, y, s });
}

/** Joins the ends of one road to the other where they lie on it. */
function joinEnds(road: Laid, other: Laid): void {
  const { pts } = road;
  for (const k of [0, pts.length - 2]) {
    const x = pts[k];
    const y = pts[k + 1];
    if (x < other.x0 - MEETS || x > other.x1 + MEETS || y < other.y0 - MEETS || y > other.y1 + MEETS)
      continue;
    const place = project(other.pts, x, y);
    if (place.d <= MEETS) cutAt(other, place.s, cutNear(other, x, y) ?? { x, y });
  }
}

/** Ends that almost meet are one place: the new road's moves. */
function closeGaps({ pts }: Laid, other: Laid): void {
  const last = other.pts.length - 2;
  for (const k of [0, pts.length - 2])
    for (const end of [0, last]) {
      if (Math.hypot(pts[k] - other.pts[end], pts[k + 1] - other.pts[end + 1]) > MEETS) continue;
      pts[k] = other.pts[end];
      pts[k + 1] = other.pts[end + 1];
    }
}

function isNearEnd(road: Laid, s: number): boolean {
  return s < MEETS || s > road.len - MEETS;
}

/** True when two spans have nothing in common. */
function areApart(a0: number, a1: number, b0: number, b1: number): boolean {
  return Math.max(a0, a1) < Math.min(b0, b1) || Math.min(a0, a1) > Math.max(b0, b1);
}

/** So many stretches of a road have one box: a long highway is looked through box by box. */
const RUN = 16;

/** The boxes round a line's runs of stretches. */
function runsOf(pts: Line): Box[] {
  const runs: Box[] = [];
  for (let from = 0; from + 3 < pts.length; from += 2 * RUN) {
    const end = Math.min(pts.length, from + 2 * RUN + 2);
    const run = { x0: pts[from], y0: pts[from + 1], x1: pts[from], y1: pts[from + 1] };
    for (let k = from + 2; k < end; k += 2) {
      run.x0 = Math.min(run.x0, pts[k]);
      run.x1 = Math.max(run.x1, pts[k]);
      run.y0 = Math.min(run.y0, pts[k + 1]);
      run.y1 = Math.max(run.y1, pts[k + 1]);
    }
    runs.push(run);
  }
  return runs;
}

/** Cuts both roads wherever they cross. */
function cutCrossings(a: Laid, b: Laid): void {
  const { pts } = a;
  const runs = runsOf(b.pts);
  let before = 0;
  for (let k = 0; k + 3 < pts.length; k += 2) {
    if (!areApart(pts[k], pts[k + 2], b.x0, b.x1) && !areApart(pts[k + 1], pts[k + 3], b.y0, b.y1))
      for (let run = 0; run < runs.length; run++) {
        const { x0, y0, x1, y1 } = runs[run];
        if (areApart(pts[k], pts[k + 2], x0, x1) || areApart(pts[k + 1], pts[k + 3], y0, y1)) continue;
        cutAcross(a, before, k, b, 2 * RUN * run);
      }
    before += Math.sqrt((pts[k + 2] - pts[k]) ** 2 + (pts[k + 3] - pts[k + 1]) ** 2);
  }
}

/**
 * The crossings of the straight stretch at `k` of a road's points, which begins `from` along it, with the run of the
 * other one's stretches that begins at `first`.
 */
function cutAcross(a: Laid, from: number, k: number, b: Laid, first: number): void {
  const ax = a.pts[k];
  const ay = a.pts[k + 1];
  const bx = a.pts[k + 2];
  const by = a.pts[k + 3];
  const { pts } = b;
  const end = Math.min(pts.length - 3, first + 2 * RUN);
  for (let j = first; j < end; j += 2) {
    if (areApart(pts[j], pts[j + 2], ax, bx) || areApart(pts[j + 1], pts[j + 3], ay, by)) continue;
    const ex = pts[j + 2] - pts[j];
    const ey = pts[j + 3] - pts[j + 1];
    const cross = (bx - ax) * ey - (by - ay) * ex;
    const t = ((pts[j] - ax) * ey - (pts[j + 1] - ay) * ex) / cross;
    const u = ((pts[j] - ax) * (by - ay) - (pts[j + 1] - ay) * (bx - ax)) / cross;
    if (!(t >= 0 && t <= 1 && u >= 0 && u <= 1)) continue;
    const x = ax + t * (bx - ax);
    const y = ay + t * (by - ay);
    const sa = from + t * Math.hypot(bx - ax, by - ay);
    const sb = lineLength(pts.slice(0, j + 2)) + u * Math.hypot(ex, ey);
    if (isNearEnd(a, sa) || isNearEnd(b, sb)) continue;
    const at = cutNear(a, x, y) ?? cutNear(b, x, y) ?? { x, y };
    cutAt(a, sa, at);
    cutAt(b, sb, at);
  }
}

function meet(road: Laid, other: Laid): void {
  const isApart =
    road.x1 < other.x0 - MEETS ||
    road.x0 > other.x1 + MEETS ||
    road.y1 < other.y0 - MEETS ||
    road.y0 > other.y1 + MEETS;
  if (isApart) return;
  closeGaps(road, other);
  joinEnds(road, other);
  joinEnds(other, road);
  cutCrossings(road, other);
}

/** Adds a road's stretches from cut to cut, each with its own bridges. */
function addStretches({ pts, cuts }: Laid, { bridges, ...road }: Omit<NewEdge, "pts">): void {
  cuts.sort((a, b) => a.s - b.s);
  let stretch = [pts[0], pts[1]];
  let from = 0;
  let s = 0;
  let next = 0;
  const finish = (to: number): void => {
    const own = bridges.filter((bridge) => bridge.s > from && bridge.s <= to);
    const moved = own.map((bridge) => ({ ...bridge, s: bridge.s - from }));
    addEdge({ ...road, pts: stretch, bridges: moved });
    from = to;
  };
  for (let k = 2; k < pts.length; k += 2) {
    s += Math.hypot(pts[k] - pts[k - 2], pts[k + 1] - pts[k - 1]);
    for (; next < cuts.length && cuts[next].s <= s; next++) {
      const { x, y } = cuts[next];
      stretch.push(x, y);
      finish(cuts[next].s);
      stretch = [x, y];
    }
    stretch.push(pts[k], pts[k + 1]);
  }
  finish(Infinity);
}

/** The edges in the squares round a box. */
function edgesRound({ x0, y0, x1, y1 }: Box): RoadEdge[] {
  const found = new Set<RoadEdge>();
  for (let column = Math.floor(x0 / ROAD_CELL); column <= Math.floor(x1 / ROAD_CELL); column++)
    for (let row = Math.floor(y0 / ROAD_CELL); row <= Math.floor(y1 / ROAD_CELL); row++)
      for (const edge of edgesInCell(column, row)) found.add(edge);
  return [...found];
}

/**
 * Cuts a road before and behind every bridge that is known to be down: only the stretch in between is closed, so that
 * whoever has come up to it finds the way back.
 */
function cutAtGaps(road: Laid, bridges: readonly RoadCrossing[]): Laid {
  for (const bridge of bridges)
    if (isKnownDown(bridge))
      for (const s of [bridge.s - GAP, bridge.s + GAP]) cutAt(road, s, pointAlong(road.pts, s));
  return road;
}

/** A bridge has been found down at this point. */
export function closeRoadsAt({ x, y }: Readonly<Point>): void {
  const around = { x0: x - GAP, y0: y - GAP, x1: x + GAP, y1: y + GAP };
  for (const edge of edgesRound(around)) {
    if (isOpen(edge)) continue;
    const road = cutAtGaps(laid([...edge.pts]), edge.bridges);
    if (road.cuts.length === 0) continue;
    removeEdge(edge);
    addStretches(road, edge);
  }
}

function boxRound(roads: readonly Laid[]): Box {
  const box = { x0: Infinity, y0: Infinity, x1: -Infinity, y1: -Infinity };
  for (const { x0, y0, x1, y1 } of roads) {
    box.x0 = Math.min(box.x0, x0);
    box.y0 = Math.min(box.y0, y0);
    box.x1 = Math.max(box.x1, x1);
    box.y1 = Math.max(box.y1, y1);
  }
  return box;
}

/** Lays a set of roads, all brought by one owner, a road at a time. */
export function* addRoads(roads: readonly NewRoad[], owner: string, land: string): Work {
  const added = roads.map(({ pts }) => laid([...pts]));
  const older = edgesRound(boxRound(added)).filter((edge) => edge.land === land);
  const known = older.map(({ pts }) => laid([...pts]));
  yield "go on";
  for (const road of added) {
    for (const other of known) meet(road, other);
    known.push(road);
    yield "go on";
  }
  for (let i = 0; i < older.length; i++) {
    if (known[i].cuts.length === 0) continue;
    removeEdge(older[i]);
    addStretches(known[i], older[i]);
  }
  for (let i = 0; i < added.length; i++) {
    const { kind, bridges } = roads[i];
    // Only now: a bridge may have been found down while the roads were laid.
    addStretches(cutAtGaps(added[i], bridges), { kind, bridges, owner, land });
    yield "go on";
  }
}
