/**
 * Draws mountain ranges on a fine grid: how far each cell lies from its nearest range, in that range's own widths.
 * The height model runs for millions of points, so it reads this grid and never the ranges.
 */

import { smooth, unit } from "../ground/smooth.js";
import type { LandmassGrid, MountainRange, RangeAxis, RangeField } from "./landmass.js";

/** Cells of the field to a planning cell's side: fine enough for the valleys between spurs. */
const FINER = 2;
/** Where no range is near. */
const NO_RANGE = 9;
/** Every this many vertices of a spine make a segment: about 2.5 km. */
const SEGMENT = 4;
/** A range is drawn out to this many half widths from its spine, a spur to this many of its own. */
const RANGE_REACH = 2.4;
const SPUR_REACH = 1.2;
/** The core's share of the half width; beyond it the jagged edge moves it in and out. */
const CORE = 0.72;
/** Beyond this many half widths no jag brings the mountains back. */
const JAG_REACH = 2.2;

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
  /** How far along its range each cell lies, world units: negative on the one side, positive on the other. */
  const along = new Float32Array(G * G);
  for (const [r, range] of ranges.entries()) drawSpine(field, range, r + 1, along);
  jagEdges(field, ranges, along);
  for (const range of ranges) drawSpurs(field, range);
  return field;
}

function axisOf({ pts }: MountainRange): RangeAxis {
  const dx = pts[pts.length - 2] - pts[0];
  const dy = pts[pts.length - 1] - pts[1];
  const length = Math.hypot(dx, dy) || 1;
  return { x: pts[0], y: pts[1], ux: dx / length, uy: dy / length };
}

function drawSpine(field: RangeField, range: MountainRange, id: number, along: Float32Array): void {
  const { pts, w, hf, s } = range;
  const { G, cs, x0, y0, dn } = field;
  const last = s.length - 1;
  for (let a = 0; a < last; a += SEGMENT) {
    const b = Math.min(last, a + SEGMENT);
    const ax = pts[2 * a];
    const ay = pts[2 * a + 1];
    const dx = pts[2 * b] - ax;
    const dy = pts[2 * b + 1] - ay;
    const square = dx * dx + dy * dy || 1;
    const box = boxAround(field, ax, ay, pts[2 * b], pts[2 * b + 1], RANGE_REACH * Math.max(w[a], w[b]));
    for (let j = box.y0; j <= box.y1; j++) {
      const py = y0 + (j + 0.5) * cs - ay;
      for (let i = box.x0; i <= box.x1; i++) {
        const px = x0 + (i + 0.5) * cs - ax;
        const t = unit((px * dx + py * dy) / square);
        const ex = px - dx * t;
        const ey = py - dy * t;
        const half = w[a] + (w[b] - w[a]) * t;
        const cell = j * G + i;
        const least = dn[cell] * half;
        const distance = ex * ex + ey * ey;
        if (distance >= least * least) continue;
        dn[cell] = Math.sqrt(distance) / half;
        field.hf[cell] = hf[a] + (hf[b] - hf[a]) * t;
        field.nearest[cell] = id;
        along[cell] = (s[a] + (s[b] - s[a]) * t) * (px * dy >= py * dx ? 1 : -1);
      }
    }
  }
}

function jagEdges({ dn, nearest }: RangeField, ranges: readonly MountainRange[], along: Float32Array): void {
  for (let cell = 0; cell < dn.length; cell++) {
    if (nearest[cell] === 0 || dn[cell] > JAG_REACH) continue;
    const share = smooth(0.2, 0.7, dn[cell]);
    const edge = ranges[nearest[cell] - 1].edge[along[cell] >= 0 ? 1 : 0];
    dn[cell] = (dn[cell] - (share && share * edge(Math.abs(along[cell])))) / CORE;
  }
}

/** Spurs bring the mountains out from the spine; they keep its height. */
function drawSpurs(field: RangeField, range: MountainRange): void {
  const { G, cs, x0, y0, dn, nearest } = field;
  for (const { pts, hw } of range.spurs) {
    const segments = pts.length / 2 - 1;
    for (let k = 0; k < segments; k++) {
      const ax = pts[2 * k];
      const ay = pts[2 * k + 1];
      const dx = pts[2 * k + 2] - ax;
      const dy = pts[2 * k + 3] - ay;
      const square = dx * dx + dy * dy || 1;
      const length = Math.sqrt(square);
      const box = boxAround(field, ax, ay, ax + dx, ay + dy, SPUR_REACH * hw);
      for (let j = box.y0; j <= box.y1; j++) {
        const py = y0 + (j + 0.5) * cs - ay;
        for (let i = box.x0; i <= box.x1; i++) {
          const cell = j * G + i;
          if (nearest[cell] === 0) continue;
          const px = x0 + (i + 0.5) * cs - ax;
          const along = (px * dx + py * dy) / square;
          const part = unit(along);
          const t = (k + part) / segments;
          const half = hw * (1 - 0.6 * t);
          const distance = Math.sqrt((px - dx * part) ** 2 + (py - dy * part) ** 2);
          let v = 0.3 + 0.25 * t + (0.45 * distance) / half;
          if (k === segments - 1) v += (0.9 * Math.max(0, along - 1) * length) / half;
          if (v < dn[cell]) dn[cell] = v;
        }
      }
    }
  }
}
