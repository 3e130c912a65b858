/** The way through the mountain wall: in at one end of a pass's crossing, out at the other, and along the peaks to it. */

import { away, type Point, radians } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import type { MountainWall, PassPoint } from "../../landscape/landform/landform.js";
import { landform } from "../../world/index.js";
import { drawnOver, groundUnder } from "./jet-ground.js";

/** A line is checked every so often, and only this far: the flyer looks again as it goes on. World units. */
const LINE_STEP = 150;
const LINE_REACH = 8000;

/** Half lengths of a pass's crossing, and its angles from square across the spine: the longest, squarest clear one. */
const CROSSING_HALVES = [5000, 4000, 3200, 2500, 2000];
const CROSSING_ANGLES = [0, 10, -10, 20, -20, 30, -30, 40, -40, 50, -50];
const PLAIN_HALF = 3000;

/** A flyer this near a pass, this near its crossing's line and not yet this close to its end flies on out. */
const PASS_NEAR = 6000;
const LINE_NEAR = 350;
const END_NEAR = 600;
/** This close to the entry the flyer turns in. */
const ENTRY_NEAR = 1200;
/** A flyer looks for the way out from within this many times the crossing's length. */
const SIGHT = 1.2;
/**
 * Right beside a peak it doesn't: what is open from here is closed a step on, and the flyer would hang there between two
 * ways. World units.
 */
const AT_PEAKS = 200;

/** One stretch along the wall, and its distance from the core. */
const CORRIDOR_STEP = 3000;
const CORRIDOR_CLEARANCE = 2500;
const CORE_SAMPLES = 7;

function lineClear(wall: MountainWall, from: Point, to: Point, reach = LINE_REACH): boolean {
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  const length = Math.sqrt(dx * dx + dy * dy);
  const checked = Math.min(length, reach);
  const count = Math.ceil(checked / LINE_STEP);
  for (let i = 1; i <= count; i++) {
    const share = (checked * i) / count / length;
    if (wall.blocked({ x: from.x + dx * share, y: from.y + dy * share })) return false;
  }
  return true;
}

/** The two ends of a pass's crossing, north and south of the wall. */
type Crossing = readonly [Point, Point];
const crossings = new WeakMap<PassPoint, Crossing>();

function crossingAt({ x, y, ux, uy }: PassPoint, half: number, degrees: number): Crossing {
  const turn = radians(degrees);
  const acrossX = -uy * Math.cos(turn) - ux * Math.sin(turn);
  const acrossY = ux * Math.cos(turn) - uy * Math.sin(turn);
  return [
    { x: x + acrossX * half, y: y + acrossY * half },
    { x: x - acrossX * half, y: y - acrossY * half },
  ];
}

function findCrossing(wall: MountainWall, pass: PassPoint): Crossing {
  for (const half of CROSSING_HALVES) {
    for (const degrees of CROSSING_ANGLES) {
      const [a, b] = crossingAt(pass, half, degrees);
      if (wall.sideAt(a) !== wall.sideAt(b) && lineClear(wall, a, b, Infinity)) return [a, b];
    }
  }
  return crossingAt(pass, PLAIN_HALF, 0);
}

/** The crossing's ends as a flyer on `side` of the wall meets them. */
function passCrossing(wall: MountainWall, pass: PassPoint, side: number): { near: Point; far: Point } {
  let ends = crossings.get(pass);
  if (!ends) {
    ends = findCrossing(wall, pass);
    crossings.set(pass, ends);
  }
  const [a, b] = ends;
  return wall.sideAt(a) === side ? { near: a, far: b } : { near: b, far: a };
}

/** How far along the line from `a` to `b` a point lies (0 to 1 between them), and how far off it. */
function project(point: Point, a: Point, b: Point): { along: number; off: number } {
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  const along = ((point.x - a.x) * dx + (point.y - a.y) * dy) / (dx * dx + dy * dy);
  return { along, off: Math.hypot(a.x + dx * along - point.x, a.y + dy * along - point.y) };
}

/** The end of the pass that a flyer has just come through, until it is out. */
function wayOut(wall: MountainWall, from: Point, side: number): Point | null {
  if (wall.at(from).d > PASS_NEAR) return null;
  for (const pass of wall.passPoints) {
    if (away(pass, from) > PASS_NEAR) continue;
    const { near, far } = passCrossing(wall, pass, side);
    const { along, off } = project(from, far, near);
    if (along > 0.35 && along < 1 && off < LINE_NEAR && away(from, near) > END_NEAR) return near;
  }
  return null;
}

/** From close by, the whole way out lies open. A fast flyer that has missed the entry then need not circle back to it. */
function seesWayOut(wall: MountainWall, from: Point, near: Point, far: Point): boolean {
  if (away(from, far) > SIGHT * away(near, far) || wall.near(from.x, from.y, AT_PEAKS)) return false;
  return lineClear(wall, from, far, Infinity);
}

/** The length of the way from one point to another by a pass: all of them plain points, unlike those that `away` reads. */
function wayBy({ x, y }: PassPoint, from: Readonly<Point>, to: Readonly<Point>): number {
  return Math.sqrt((from.x - x) ** 2 + (from.y - y) ** 2) + Math.sqrt((to.x - x) ** 2 + (to.y - y) ** 2);
}

/** The pass on the shortest way, and whether the flyer is already on its crossing. */
function wayThrough(
  wall: MountainWall,
  from: Point,
  to: Point,
  side: number,
): { goal: Point; isInPass: boolean } {
  let [best] = wall.passPoints;
  let least = Infinity;
  for (const pass of wall.passPoints) {
    const way = wayBy(pass, from, to);
    if (way >= least) continue;
    best = pass;
    least = way;
  }
  const { near, far } = passCrossing(wall, best, side);
  const { along, off } = project(from, near, far);
  const offSegment = along < 0 ? away(from, near) : along > 1 ? away(from, far) : off;
  const isInPass =
    away(from, near) < ENTRY_NEAR || offSegment < LINE_NEAR || seesWayOut(wall, from, near, far);
  return { goal: isInPass ? far : near, isInPass };
}

/** The next point of the way along the wall, clear of its core on the flyer's side; null far from the spine. */
function corridor(wall: MountainWall, from: Point, to: Point): Point | null {
  const nearest = wall.at(from);
  if (nearest.k < 0) return null;
  const s0 = nearest.s;
  const here = wall.pointAt(s0);
  const way = (to.x - from.x) * here.ux + (to.y - from.y) * here.uy >= 0 ? 1 : -1;
  const s1 = clamp(s0 + CORRIDOR_STEP * way, 0, wall.len);
  const next = wall.pointAt(s1);
  let core = 0;
  for (let i = 0; i < CORE_SAMPLES; i++) {
    core = Math.max(core, wall.coreHalf(s0 + ((s1 - s0) * i) / (CORE_SAMPLES - 1)));
  }
  const offset = core + CORRIDOR_CLEARANCE;
  const left = { x: next.x - next.uy * offset, y: next.y + next.ux * offset };
  const right = { x: next.x + next.uy * offset, y: next.y - next.ux * offset };
  return wall.sideAt(left) === wall.sideAt(from) ? left : right;
}

/**
 * Where to steer for instead of the target to pass the wall; null when the straight way is clear. All of them are points
 * at which aircraft are drawn.
 */
export function wallRoute(from: Readonly<Point>, target: Readonly<Point>): Readonly<Point> | null {
  if (landform?.kind !== "wall") return null;
  const way = findRoute(landform, groundUnder(from), groundUnder(target));
  return way && drawnOver(way);
}

/** How far an aircraft flies from one point to another, through a pass if the wall stands between them. World units. */
export function flyingDistance(from: Readonly<Point>, to: Readonly<Point>): number {
  const straight = away(from, to);
  if (landform?.kind !== "wall" || landform.sideAt(from) === landform.sideAt(to)) return straight;
  let least = Infinity;
  for (const pass of landform.passPoints) least = Math.min(least, wayBy(pass, from, to));
  return least;
}

function findRoute(wall: MountainWall, from: Readonly<Point>, target: Readonly<Point>): Point | null {
  const side = wall.sideAt(from);
  let goal = target;
  if (wall.sideAt(target) === side) {
    const out = wayOut(wall, from, side);
    if (out) return out;
  } else {
    const way = wayThrough(wall, from, target, side);
    if (way.isInPass) return way.goal;
    goal = way.goal;
  }
  const straight = goal === target ? null : goal;
  return lineClear(wall, from, goal) ? straight : (corridor(wall, from, goal) ?? straight);
}
