/**
 * Draws mountain ranges on a fine grid: how far each cell lies from its nearest range, in that range's own widths.
 * The height model runs for millions of points, so it reads this grid and never the ranges.
 */

import { asShare } from "../../core/numbers.js";
import { smooth } from "../noise/smooth.js";
import type { LandmassGrid, MountainRange, RangeAxis, RangeField, RangeSpur } from "./landmass.js";

/** Cells of the field to a planning cell's side: fine enough for the valleys between spurs. */
const FINER = 2;
/** Where no range is near. */
const NO_RANGE = 9;
/** Every this many vertices of a spine make a segment: about 2.5 km. */
const SEGMENT = 4;
/** A range is drawn out to this many half widths from its spine, a spur to this many of its own. */
const RANGE_REACH = 2.4;
const SPUR_REACH = 2.1;
/** The core's share of the half width; beyond it the jagged edge moves it in and out. */
const CORE = 0.72;
/** Beyond this many half widths no jag brings the mountains back. */
const JAG_REACH = 1.6;

/** The field's cells within `reach` of a segment's box: columns x0 to x1, rows y0 to y1. */
interface Box {
  x0: number;
  x1: number;
  y0: number;
  y1: number;
}

function boxAround(field: RangeField, ax: number, ay: number, bx: number, by: number, reach: number): Box {
  const column = (x: number): number => (x - field.x0) / field.cs - 0.5;
  const row = (y: number): number => (y - field.y0) / field.cs - 0.5;
  return {
    x0: Math.max(0, Math.ceil(column(Math.min(ax, bx) - reach))),
    x1: Math.min(field.G - 1, Math.floor(column(Math.max(ax, bx) + reach))),
    y0: Math.max(0, Math.ceil(row(Math.min(ay, by) - reach))),
    y1: Math.min(field.G - 1, Math.floor(row(Math.max(ay, by) + reach))),
  };
}

/** A stretch of a range's spine, from its vertex `a` to its vertex `b`. */
interface Segment {
  range: MountainRange;
  /** The range's number, from 1. */
  id: number;
  a: number;
  b: number;
}

export function rasterRanges(ranges: readonly MountainRange[], grid: LandmassGrid): RangeField {
  const G = FINER * grid.G;
  const field: RangeField = {
    cs: grid.cs / FINER,
    G,
    x0: grid.x0,
    y0: grid.y0,
    dn: new Float32Array(G * G).fill(NO_RANGE),
    hf: new Float32Array(G * G),
    nearest: new Uint8Array(G * G),
    axes: ranges.map(axisOf),
  };
  const segments = ranges.flatMap((range, r) => segmentsOf(range, r + 1));
  const winner_i = findNearest(field, segments);
  for (let cell = 0; cell < winner_i.length; cell++)
    if (winner_i[cell] > 0) raise(field, cell, segments[winner_i[cell] - 1]);
  for (const [r, range] of ranges.entries()) drawSpurs(field, range, r + 1);
  return field;
}

function axisOf({ pts }: MountainRange): RangeAxis {
  const dx = pts[pts.length - 2] - pts[0];
  const dy = pts[pts.length - 1] - pts[1];
  const length = Math.hypot(dx, dy) || 1;
  return { x: pts[0], y: pts[1], ux: dx / length, uy: dy / length };
}

function segmentsOf(range: MountainRange, id: number): Segment[] {
  const last = range.s.length - 1;
  const segments: Segment[] = [];
  for (let a = 0; a < last; a += SEGMENT) segments.push({ range, id, a, b: Math.min(last, a + SEGMENT) });
  return segments;
}

/** The segment nearest to each cell in half widths, from 1; 0 where none is in reach. */
function findNearest(field: RangeField, segments: readonly Segment[]): Uint16Array {
  const winner_i = new Uint16Array(field.G * field.G);
  /** Squared distances in half widths. */
  const least_i = new Float32Array(winner_i.length).fill(Infinity);
  for (const [index, segment] of segments.entries()) contend(field, segment, index + 1, winner_i, least_i);
  return winner_i;
}

/** Wins for a segment the cells that no other has been nearer to. */
function contend(
  field: RangeField,
  { range, a, b }: Segment,
  number: number,
  winner_i: Uint16Array,
  least_i: Float32Array,
): void {
  const { G, cs, x0, y0 } = field;
  const { pts, w } = range;
  const ax = pts[2 * a];
  const ay = pts[2 * a + 1];
  const dx = pts[2 * b] - ax;
  const dy = pts[2 * b + 1] - ay;
  const perSquare = 1 / (dx * dx + dy * dy || 1);
  const wa = w[a];
  const widening = w[b] - wa;
  const box = boxAround(field, ax, ay, pts[2 * b], pts[2 * b + 1], RANGE_REACH * Math.max(wa, w[b]));
  for (let j = box.y0; j <= box.y1; j++) {
    const py = y0 + (j + 0.5) * cs - ay;
    for (let i = box.x0; i <= box.x1; i++) {
      const px = x0 + (i + 0.5) * cs - ax;
      const t = asShare((px * dx + py * dy) * perSquare);
      const ex = px - dx * t;
      const ey = py - dy * t;
      const half = wa + widening * t;
      const cell = j * G + i;
      const square = ex * ex + ey * ey;
      if (square >= least_i[cell] * half * half) continue;
      least_i[cell] = square / (half * half);
      winner_i[cell] = number;
    }
  }
}

/** Sets a cell's distance and height from its nearest segment, the range's edge jagged in and out. */
function raise(field: RangeField, cell: number, { range, id, a, b }: Segment): void {
  const { pts, w, hf, s, edge } = range;
  const px = field.x0 + ((cell % field.G) + 0.5) * field.cs - pts[2 * a];
  const py = field.y0 + (Math.floor(cell / field.G) + 0.5) * field.cs - pts[2 * a + 1];
  const dx = pts[2 * b] - pts[2 * a];
  const dy = pts[2 * b + 1] - pts[2 * a + 1];
  const t = asShare((px * dx + py * dy) / (dx * dx + dy * dy || 1));
  const away = Math.sqrt((px - dx * t) ** 2 + (py - dy * t) ** 2) / (w[a] + (w[b] - w[a]) * t);
  field.nearest[cell] = id;
  field.hf[cell] = hf[a] + (hf[b] - hf[a]) * t;
  field.dn[cell] = away;
  if (away > JAG_REACH) return;
  const share = smooth(0.2, 0.7, away);
  const jag = share && share * edge[px * dy >= py * dx ? 1 : 0](s[a] + (s[b] - s[a]) * t);
  field.dn[cell] = (away - jag) / CORE;
}

/** Spurs bring the mountains out from the spine; they keep its height. */
function drawSpurs(field: RangeField, range: MountainRange, id: number): void {
  for (const spur of range.spurs)
    for (let k = 0; 2 * k + 2 < spur.pts.length; k++) drawSpurSegment(field, spur, k, id);
}

function drawSpurSegment(field: RangeField, { pts, hw, hf }: RangeSpur, k: number, id: number): void {
  const { G, cs, x0, y0, dn, nearest } = field;
  const segments = pts.length / 2 - 1;
  const ax = pts[2 * k];
  const ay = pts[2 * k + 1];
  const dx = pts[2 * k + 2] - ax;
  const dy = pts[2 * k + 3] - ay;
  const square = dx * dx + dy * dy || 1;
  const perSquare = 1 / square;
  const past = k === segments - 1 ? 0.9 * Math.sqrt(square) : 0;
  /** No cell comes nearer than this by the segment. */
  const closest = 0.3 + (0.25 * k) / segments;
  const box = boxAround(field, ax, ay, ax + dx, ay + dy, SPUR_REACH * hw);
  for (let j = box.y0; j <= box.y1; j++) {
    const py = y0 + (j + 0.5) * cs - ay;
    for (let i = box.x0; i <= box.x1; i++) {
      const cell = j * G + i;
      if (dn[cell] <= closest) continue;
      const px = x0 + (i + 0.5) * cs - ax;
      const along = (px * dx + py * dy) * perSquare;
      const part = asShare(along);
      const t = (k + part) / segments;
      const half = hw * (1 - 0.6 * t);
      const ex = px - dx * part;
      const ey = py - dy * part;
      // Most cells lie nearer to something else: they are told without a root.
      const room = (dn[cell] - 0.3 - 0.25 * t) * half;
      if (room <= 0 || 0.2025 * (ex * ex + ey * ey) >= room * room) continue;
      const away = 0.45 * Math.sqrt(ex * ex + ey * ey) + past * Math.max(0, along - 1);
      if (away >= room) continue;
      dn[cell] = 0.3 + 0.25 * t + away / half;
      // A long spur may reach out where its range itself doesn't.
      if (nearest[cell] > 0) continue;
      nearest[cell] = id;
      field.hf[cell] = hf;
    }
  }
}
