/** How far inside its own cell a point of a landmass piece lies. */

import { polygonArea } from "../../landscape/index.js";
import type { Polygon } from "../../landscape/landmass/landmass.js";

/** Asked for every texel, so the edges' normals are worked out once. Points are local to the piece. */
export class CellDistance {
  /** Per edge: the outward unit normal and the edge's own distance along it. */
  private readonly edges: Float64Array;

  /** `reach` answers how far beyond an edge the cell counts, by the edge's outward unit normal. */
  constructor(
    cell: Polygon,
    pieceX: number,
    pieceY: number,
    reach: (nx: number, ny: number) => number = () => 0,
  ) {
    const sign = Math.sign(polygonArea(cell)) || 1;
    this.edges = new Float64Array(cell.length * 3);
    cell.forEach((a, i) => {
      const b = cell[(i + 1) % cell.length];
      const length = Math.hypot(b.x - a.x, b.y - a.y) || 1;
      const nx = ((b.y - a.y) * sign) / length;
      const ny = (-(b.x - a.x) * sign) / length;
      this.edges.set([nx, ny, nx * (a.x - pieceX) + ny * (a.y - pieceY) + reach(nx, ny)], 3 * i);
    });
  }

  /** Signed distance to the cell's edge, positive inside. */
  at(x: number, y: number): number {
    const { edges } = this;
    let least = Infinity;
    for (let o = 0; o < edges.length; o += 3) {
      const distance = edges[o + 2] - edges[o] * x - edges[o + 1] * y;
      if (distance < least) least = distance;
    }
    return least;
  }

  /** From where to where a line of constant `y` crosses the cell; the other way round where it doesn't. */
  span(y: number): { west: number; east: number } {
    const { edges } = this;
    let west = -Infinity;
    let east = Infinity;
    for (let o = 0; o < edges.length; o += 3) {
      const nx = edges[o];
      const room = edges[o + 2] - edges[o + 1] * y;
      if (nx > 0) east = Math.min(east, room / nx);
      else if (nx < 0) west = Math.max(west, room / nx);
      else if (room < 0) return { west: Infinity, east: -Infinity };
    }
    return { west, east };
  }
}
