/**
 * The one road network of the flown world: highways, country roads and town streets as edges that meet at nodes. It
 * grows as pieces of land are built and shrinks as they go; whoever drives plans over it.
 */

import type { Point } from "../../../core/geometry.js";
import type { RoadKind } from "../../../terrain/terrain-data.js";
import { type Line, lineLength } from "./lines.js";

export interface RoadNode extends Point {
  /** A small whole number of its own, free again once the node is gone: searches keep their findings by it. */
  id: number;
  edges: RoadEdge[];
}

/** Where a road crosses water, on a bridge: the middle, and how far along the edge it lies. */
export interface RoadCrossing extends Point {
  s: number;
}

/** A road, or the part of one between two junctions. */
export interface RoadEdge {
  pts: Line;
  kind: RoadKind;
  /** Who brought it: the seed of a piece of land, or the landmass for its highways. */
  owner: string;
  /** Nobody drives from one land to another. */
  land: string;
  /** At the first and the last point: the same one for a closed loop. */
  a: RoadNode;
  b: RoadNode;
  bridges: readonly RoadCrossing[];
  len: number;
  /** The number of all roads that hang together with it; null while that isn't known, and where they lead nowhere. */
  network: number | null;
  /** The last search for a road that came by. */
  search: number;
}

/** Side of the squares by which edges are found, world units. */
export const ROAD_CELL = 2000;
/** Spreads columns apart in whole numbers; coordinates past the map's edges may be below 0. */
const STRIDE = 2 ** 21;

const nodes = new Map<number, RoadNode>();
const freeIds: number[] = [];
const cells = new Map<number, Set<RoadEdge>>();
const NO_ROADS: ReadonlySet<RoadEdge> = new Set();
export const roadEdges = new Set<RoadEdge>();
/** Raised with every change: what was worked out before no longer holds. */
export let roadsVersion = 0;

/** Every node's id is below this. */
export function nodeRoom(): number {
  return nodes.size + freeIds.length;
}

export function clearRoads(): void {
  nodes.clear();
  freeIds.length = 0;
  cells.clear();
  roadEdges.clear();
  roadsVersion++;
}

/** Points of the same whole world units are one place. */
const placeKey = (x: number, y: number): number => Math.round(x) * STRIDE + Math.round(y);

function nodeAt(x: number, y: number): RoadNode {
  const key = placeKey(x, y);
  let node = nodes.get(key);
  if (!node) {
    node = { x, y, id: freeIds.pop() ?? nodes.size, edges: [] };
    nodes.set(key, node);
  }
  return node;
}

/** The edges listed in one square, counted in whole squares from the map's corner. */
export function edgesInCell(column: number, row: number): ReadonlySet<RoadEdge> {
  return cells.get(column * STRIDE + row) ?? NO_ROADS;
}

/** Visits each square that the boxes of a line's segments touch, some more than once. */
function eachCell(pts: Line, visit: (cell: number) => void): void {
  let last = Number.NaN;
  for (let k = 0; k + 3 < pts.length; k += 2) {
    const left = Math.floor(Math.min(pts[k], pts[k + 2]) / ROAD_CELL);
    const right = Math.floor(Math.max(pts[k], pts[k + 2]) / ROAD_CELL);
    const top = Math.floor(Math.min(pts[k + 1], pts[k + 3]) / ROAD_CELL);
    const bottom = Math.floor(Math.max(pts[k + 1], pts[k + 3]) / ROAD_CELL);
    for (let x = left; x <= right; x++)
      for (let y = top; y <= bottom; y++) {
        const cell = x * STRIDE + y;
        if (cell !== last) visit(cell);
        last = cell;
      }
  }
}

export type NewEdge = Pick<RoadEdge, "pts" | "kind" | "owner" | "land" | "bridges">;

export function addEdge({ pts, kind, owner, land, bridges }: NewEdge): void {
  const a = nodeAt(pts[0], pts[1]);
  const b = nodeAt(pts[pts.length - 2], pts[pts.length - 1]);
  const edge = { pts, kind, owner, land, a, b, bridges, len: lineLength(pts), network: null, search: 0 };
  a.edges.push(edge);
  if (b !== a) b.edges.push(edge);
  eachCell(pts, (cell) => {
    const listed = cells.get(cell);
    if (listed) listed.add(edge);
    else cells.set(cell, new Set([edge]));
  });
  roadEdges.add(edge);
  roadsVersion++;
}

function leaveNode(node: RoadNode, edge: RoadEdge): void {
  node.edges.splice(node.edges.indexOf(edge), 1);
  if (node.edges.length > 0) return;
  nodes.delete(placeKey(node.x, node.y));
  freeIds.push(node.id);
}

export function removeEdge(edge: RoadEdge): void {
  if (!roadEdges.delete(edge)) return;
  leaveNode(edge.a, edge);
  if (edge.b !== edge.a) leaveNode(edge.b, edge);
  eachCell(edge.pts, (cell) => cells.get(cell)!.delete(edge));
  roadsVersion++;
}

/** Takes out all that one owner brought. */
export function removeRoadsOf(owner: string): void {
  for (const edge of roadEdges) if (edge.owner === owner) removeEdge(edge);
}

/** For diagnostics. */
export function roadnetSize(): { nodes: number; edges: number } {
  return { nodes: nodes.size, edges: roadEdges.size };
}
