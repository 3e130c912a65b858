/** How far inside its own cell a point of a landmass piece lies. */

import { polygonArea } from "../../landscape/index.js";
import type { Polygon } from "../../landscape/landmass/landmass.js";

/** Signed distance to the cell's edge at a point local to the piece, positive inside. */
export type CellDistance = (x: number, y: number) => number;

/** Asked for every texel, so the edges' normals are worked out once. */
export function cellDistance(cell: Polygon, pieceX: number, pieceY: number): CellDistance {
  const sign = Math.sign(polygonArea(cell)) || 1;
  /** Per edge: the outward unit normal and the edge's own distance along it. */
  const edges = new Float64Array(cell.length * 3);
  cell.forEach((a, i) => {
    const b = cell[(i + 1) % cell.length];
    const length = Math.hypot(b.x - a.x, b.y - a.y) || 1;
    const nx = ((b.y - a.y) * sign) / length;
    const ny = (-(b.x - a.x) * sign) / length;
    edges.set([nx, ny, nx * (a.x - pieceX) + ny * (a.y - pieceY)], 3 * i);
  });
  return (x, y) => {
    let least = Infinity;
    for (let o = 0; o < edges.length; o += 3) {
      const distance = edges[o + 2] - edges[o] * x - edges[o + 1] * y;
      if (distance < least) least = distance;
    }
    return least;
  };
}
