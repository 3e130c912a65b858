/** Even-odd filling of outlines into grids: holes stay empty however they are wound, and a slit leaves no trace. */

type Points = readonly { readonly x: number; readonly y: number }[];

/**
 * Marks the cells of a W × H grid whose centres lie inside the polygon, the cells having side `cs` and the grid its
 * corner at (x0, y0). `mask` may be handed in, all 0.
 */
export function rasterize(
  polygon: Points,
  W: number,
  H: number,
  cs = 1,
  x0 = 0,
  y0 = 0,
  mask = new Uint8Array(W * H),
): Uint8Array {
  const crossings_y: number[][] = Array.from({ length: H }, () => []);
  for (let i = 0, k = polygon.length - 1; i < polygon.length; k = i++) {
    const a = polygon[k];
    const b = polygon[i];
    if (a.y === b.y) continue;
    const first = Math.max(0, Math.ceil((Math.min(a.y, b.y) - y0) / cs - 0.5) - 1);
    const last = Math.min(H - 1, Math.floor((Math.max(a.y, b.y) - y0) / cs - 0.5) + 1);
    for (let y = first; y <= last; y++) {
      const cy = y0 + (y + 0.5) * cs;
      if (a.y > cy === b.y > cy) continue;
      crossings_y[y].push((a.x + ((cy - a.y) / (b.y - a.y)) * (b.x - a.x) - x0) / cs);
    }
  }
  for (let y = 0; y < H; y++) {
    const crossings = crossings_y[y].sort((p, q) => p - q);
    for (let k = 0; k + 1 < crossings.length; k += 2) {
      const from = Math.max(0, Math.ceil(crossings[k] - 0.5));
      const to = Math.min(W - 1, Math.floor(crossings[k + 1] - 0.5));
      if (to >= from) mask.fill(1, y * W + from, y * W + to + 1);
    }
  }
  return mask;
}
