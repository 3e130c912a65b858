/** Tells whether points lie inside an outline. Its edges are sorted into rows, so that a query meets only a few of them. */

import type { Point } from "../../core/geometry.js";
import type { Polygon } from "./landmass.js";

/** Height of a row, world units. */
const ROW = 1000;

export class OutlineIndex {
  private x0 = Infinity;
  private y0 = Infinity;
  private x1 = -Infinity;
  private y1 = -Infinity;
  /** Per row from y0 on, the edges that pass through it: ax, ay, bx, by each. */
  private readonly rows: readonly Float64Array[];

  constructor(outline: Polygon) {
    for (const { x, y } of outline) {
      this.x0 = Math.min(this.x0, x);
      this.y0 = Math.min(this.y0, y);
      this.x1 = Math.max(this.x1, x);
      this.y1 = Math.max(this.y1, y);
    }
    const count = outline.length > 0 ? this.rowOf(this.y1) + 1 : 0;
    const rows: number[][] = Array.from({ length: count }, () => []);
    for (let j = 0, k = outline.length - 1; j < outline.length; k = j++) {
      const a = outline[j];
      const b = outline[k];
      const last = this.rowOf(Math.max(a.y, b.y));
      for (let row = this.rowOf(Math.min(a.y, b.y)); row <= last; row++) rows[row].push(a.x, a.y, b.x, b.y);
    }
    this.rows = rows.map((edges) => Float64Array.from(edges));
  }

  private rowOf(y: number): number {
    return Math.floor((y - this.y0) / ROW);
  }

  /** The even-odd test. */
  contains({ x, y }: Readonly<Point>): boolean {
    if (x < this.x0 || x > this.x1 || y < this.y0 || y > this.y1) return false;
    const edges = this.rows[this.rowOf(y)];
    let inside = false;
    for (let e = 0; e < edges.length; e += 4) {
      const ay = edges[e + 1];
      const by = edges[e + 3];
      if (ay > y !== by > y && x < edges[e] + ((edges[e + 2] - edges[e]) * (y - ay)) / (by - ay))
        inside = !inside;
    }
    return inside;
  }
}
