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

function isApartAlong(a: Rectangle, b: Rectangle, x: number, y: number, margin: number): boolean {
  const away = Math.abs((b.x - a.x) * x + (b.y - a.y) * y);
  return away > halfWidthAlong(a, x, y) + halfWidthAlong(b, x, y) + margin;
}

/** True when two rectangles come within `margin` of each other: no axis of either separates them. */
export function overlap(a: Rectangle, b: Rectangle, margin: number): boolean {
  return !(
    isApartAlong(a, b, a.ux, a.uy, margin) ||
    isApartAlong(a, b, a.nx, a.ny, margin) ||
    isApartAlong(a, b, b.ux, b.uy, margin) ||
    isApartAlong(a, b, b.nx, b.ny, margin)
  );
}
