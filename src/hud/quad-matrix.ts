/** Lays a flat box onto four corners of a picture, in perspective. */

export type Corner = readonly [x: number, y: number];
/** Top left, top right, bottom right, bottom left. */
export type Quad = readonly [Corner, Corner, Corner, Corner];

/**
 * The transform that takes a box, its origin at its top left corner, onto a quadrilateral: 4 × 4, column by column, as
 * `matrix3d` takes it.
 */
export function quadMatrix(width: number, height: number, quad: Quad): number[] {
  const [[x0, y0], [x1, y1], [x2, y2], [x3, y3]] = quad;
  const sx = x0 - x1 + x2 - x3;
  const sy = y0 - y1 + y2 - y3;
  const [dx1, dx2, dy1, dy2] = [x1 - x2, x3 - x2, y1 - y2, y3 - y2];
  const den = dx1 * dy2 - dx2 * dy1;
  const g = (sx * dy2 - dx2 * sy) / den;
  const k = (dx1 * sy - sx * dy1) / den;
  const [a, b, d, e] = [x1 - x0 + g * x1, x3 - x0 + k * x3, y1 - y0 + g * y1, y3 - y0 + k * y3];
  return [
    [a / width, d / width, 0, g / width],
    [b / height, e / height, 0, k / height],
    [0, 0, 1, 0],
    [x0, y0, 0, 1],
  ].flat();
}
