/** The highways as lines. New ones leave and join those built before at shared points, square to them. */

import { asShare } from "../../core/numbers.js";
import { chaikin, resample, simplify, turned } from "../ground/lines.js";
import { easeBends, easeMeeting } from "./bends.js";
import { straightenBridges } from "./canyon-bridges.js";
import type { Highway } from "./highway.js";
import type { RoadGrid } from "./road-grid.js";

/** A highway's points lie this far apart, world units. */
const SPACING = 150;
const ROUNDS = 3;
/** Bends within this share of a cell are straightened. */
const STRAIGHTEN = 0.35;
/** A junction within this distance is used again. */
const SAME_JUNCTION = 400;
/** A joining highway keeps its own course up to this far from the junction, and leaves it square for the last bit. */
const APPROACH = 1600;
const SQUARE = 700;

/** A new run of up to this many cells isn't built when existing highways are at most this many times as long. */
const LONGEST_SHORT_CUT = 30;
const DETOUR = 1.6;

interface Junction {
  x: number;
  y: number;
  /** The highway's direction there; none at a hub, where several meet. */
  ux: number;
  uy: number;
  hub: boolean;
}

export class HighwayNetwork {
  readonly highways: Highway[] = [];
  private readonly junctions: Junction[] = [];

  constructor(
    private readonly grid: RoadGrid,
    hubs: readonly number[],
  ) {
    for (const hub of hubs)
      if (hub >= 0) this.junctions.push({ x: grid.x(hub), y: grid.y(hub), ux: 0, uy: 0, hub: true });
  }

  /** A closed road through the cells. */
  addRing(cells: readonly number[]): void {
    const line = simplify(this.centres(cells), STRAIGHTEN * this.grid.cs);
    const ring = smoothed([...line, line[0], line[1]]).slice(0, -2);
    const last = ring.length - 2;
    if (Math.hypot(ring[last] - ring[0], ring[last + 1] - ring[1]) < SPACING / 2) ring.length = last;
    // It begins half way round: where the line closed is a bend like any other.
    const half = 2 * Math.floor(ring.length / 4);
    this.addHighway([...ring.slice(half), ...ring.slice(0, half + 2)]);
    for (const cell of cells) this.grid.onHw[cell] = 1;
  }

  /** Once all highways are built. */
  easeHubs(): void {
    for (const junction of this.junctions) if (junction.hub) easeMeeting(this.highways, junction);
  }

  /** Builds the parts of a route that are new; the rest runs on highways that exist. */
  addRoute(cells: readonly number[]): void {
    const { onHw } = this.grid;
    const built: number[] = [];
    let run: number[] = [];
    let joined = false;
    const build = (joinEnd: boolean): void => {
      this.addRun(run, joined, joinEnd);
      built.push(...run);
    };
    for (const cell of cells) {
      run.push(cell);
      if (!onHw[cell]) continue;
      if (run.length > (joined ? 2 : 1) && !(joined && this.isShortCut(run))) build(true);
      run = [cell];
      joined = true;
    }
    if (run.length > (joined ? 1 : 0)) build(false);
    for (const cell of built) this.mark(cell);
  }

  /** Marks a cell as built on. A bridge is taken up whole: no second highway squeezes past on it. */
  private mark(cell: number): void {
    const { G, onHw, canyon } = this.grid;
    const isOver = (over: number): boolean =>
      canyon?.blocked({ x: this.grid.x(over), y: this.grid.y(over) }) ?? false;
    onHw[cell] = 1;
    if (!isOver(cell)) return;
    for (const row of [-G, 0, G])
      for (const near of [cell + row - 1, cell + row, cell + row + 1])
        if (this.grid.free[near] && isOver(near)) onHw[near] = 1;
  }

  /** True for a run that saves next to nothing: its ends are joined by highways not much longer than itself. */
  private isShortCut(run: readonly number[]): boolean {
    if (run.length > LONGEST_SHORT_CUT) return false;
    const { G, onHw } = this.grid;
    const target = run[run.length - 1];
    const reached = new Set([run[0]]);
    let front = [run[0]];
    for (let steps = 0; steps < DETOUR * run.length; steps++) {
      const next: number[] = [];
      for (const cell of front)
        for (const row of [-G, 0, G])
          for (const near of [cell + row - 1, cell + row, cell + row + 1])
            if (onHw[near] && !reached.has(near)) {
              reached.add(near);
              next.push(near);
            }
      if (reached.has(target)) return true;
      front = next;
    }
    return false;
  }

  private addRun(cells: readonly number[], joinStart: boolean, joinEnd: boolean): void {
    if (cells.length < 2) return;
    const centres = this.centres(cells);
    const start = joinStart ? this.junctionAt(centres[0], centres[1]) : null;
    const end = joinEnd ? this.junctionAt(centres[centres.length - 2], centres[centres.length - 1]) : null;
    // The line is worked on from its start, then turned round and from its end.
    const fromEnd = turned(meet(centres, start));
    const line = turned(simplify(meet(fromEnd, end), STRAIGHTEN * this.grid.cs));
    this.addHighway(smoothed(turned(leave(turned(leave(line, start)), end))));
  }

  private addHighway(pts: number[]): void {
    easeBends(pts);
    if (this.grid.canyon) straightenBridges(pts, this.grid.canyon);
    this.highways.push({ pts });
  }

  private centres(cells: readonly number[]): number[] {
    return cells.flatMap((cell) => [this.grid.x(cell), this.grid.y(cell)]);
  }

  /** Where a run that ends at a point meets the highways: a hub, a junction, or a new one on the nearest of them. */
  private junctionAt(x: number, y: number): Junction | null {
    const { cs } = this.grid;
    const within = (junction: Junction, reach: number): boolean =>
      Math.hypot(junction.x - x, junction.y - y) <= reach;
    return (
      this.junctions.find((junction) => junction.hub && within(junction, 1.6 * cs)) ??
      this.junctions.find((junction) => !junction.hub && within(junction, SAME_JUNCTION)) ??
      this.newJunction(x, y, 1.5 * cs)
    );
  }

  /** The vertex itself, or the next one off the bridge that it lies on. */
  private ashore(pts: readonly number[], vertex: number): number {
    const { canyon } = this.grid;
    for (let off = 0; canyon && off < pts.length; off += 2)
      for (const at of [vertex - off, vertex + off])
        if (at >= 0 && at < pts.length && !canyon.blocked({ x: pts[at], y: pts[at + 1] })) return at;
    return vertex;
  }

  private newJunction(x: number, y: number, reach: number): Junction | null {
    let least = reach * reach;
    let pts: number[] | null = null;
    let at = 0;
    let along = 0;
    for (const highway of this.highways)
      for (let k = 0; k + 3 < highway.pts.length; k += 2) {
        const px = x - highway.pts[k];
        const py = y - highway.pts[k + 1];
        const dx = highway.pts[k + 2] - highway.pts[k];
        const dy = highway.pts[k + 3] - highway.pts[k + 1];
        const t = asShare((px * dx + py * dy) / (dx * dx + dy * dy || 1));
        const square = (dx * t - px) ** 2 + (dy * t - py) ** 2;
        if (square >= least) continue;
        least = square;
        pts = highway.pts;
        at = k;
        along = t;
      }
    if (!pts) return null;
    const dx = pts[at + 2] - pts[at];
    const dy = pts[at + 3] - pts[at + 1];
    const length = Math.hypot(dx, dy) || 1;
    let vertex = at;
    if (along > 0.95) vertex = at + 2;
    else if (along >= 0.05) {
      vertex = at + 2;
      pts.splice(vertex, 0, pts[at] + dx * along, pts[at + 1] + dy * along);
    }
    vertex = this.ashore(pts, vertex);
    const junction = { x: pts[vertex], y: pts[vertex + 1], ux: dx / length, uy: dy / length, hub: false };
    this.junctions.push(junction);
    return junction;
  }
}

function smoothed(line: readonly number[]): number[] {
  return resample(chaikin(line, ROUNDS), SPACING);
}

/** Brings a line's start to its junction: onto a hub, or clear of a highway that it will leave square. */
function meet(line: readonly number[], junction: Junction | null): number[] {
  if (!junction) return [...line];
  if (junction.hub) return [junction.x, junction.y, ...line.slice(2)];
  let from = 0;
  while (
    line.length - from > 4 &&
    Math.hypot(line[from] - junction.x, line[from + 1] - junction.y) < APPROACH
  )
    from += 2;
  return line.slice(from);
}

/** Starts a line at a junction on a highway, square to it, on the side that the line runs off to. */
function leave(line: readonly number[], junction: Junction | null): number[] {
  if (!junction || junction.hub) return [...line];
  const { x, y, ux, uy } = junction;
  // A short line may begin on the highway, or just past it.
  let from = 0;
  while (line.length - from > 2 && Math.hypot(line[from] - x, line[from + 1] - y) < SQUARE) from += 2;
  const side = (line[from] - x) * -uy + (line[from + 1] - y) * ux >= 0 ? 1 : -1;
  return [x, y, x - uy * side * SQUARE, y + ux * side * SQUARE, ...line.slice(from)];
}
