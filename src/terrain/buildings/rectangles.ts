/** Rectangles turned any way, as buildings and parks are. */

/** Half extents `hu` along (ux, uy) and `hn` along (nx, ny). */
export interface Rectangle {
  x: number;
  y: number;
  ux: number;
  uy: number;
  nx: number;
  ny: number;
  hu: number;
  hn: number;
}

function halfWidthAlong(r: Rectangle, x: number, y: number): number {
  return r.hu * Math.abs(r.ux * x + r.uy * y) + r.hn * Math.abs(r.nx * x + r.ny * y);
}

/** True when one of the first one's own axes separates them. */
function isApart(a: Rectangle, b: Rectangle, margin: number): boolean {
  const { ux, uy, nx, ny } = a;
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  return (
    Math.abs(dx * ux + dy * uy) > halfWidthAlong(a, ux, uy) + halfWidthAlong(b, ux, uy) + margin ||
    Math.abs(dx * nx + dy * ny) > halfWidthAlong(a, nx, ny) + halfWidthAlong(b, nx, ny) + margin
  );
}

/** True when two rectangles come within `margin` of each other: no axis of either separates them. */
export function overlap(a: Rectangle, b: Rectangle, margin: number): boolean {
  return !isApart(a, b, margin) && !isApart(b, a, margin);
}
