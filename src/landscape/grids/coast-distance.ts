/** Distance of every land cell to the nearest sea, by two sweeps over the grid: within 8% of the true one. */

/** Land without any sea in its grid. */
const NO_COAST = 1e9;

/** World units by cell, 0 at sea, `cs` being the cells' side. */
export function coastDistance(land: Uint8Array, W: number, H: number, cs: number): Float64Array {
  const dist = new Float64Array(W * H);
  if (!land.includes(0)) return dist.fill(NO_COAST);
  for (let i = 0; i < dist.length; i++) dist[i] = land[i] ? NO_COAST : 0;
  const diagonal = cs * Math.SQRT2;
  for (let y = 0; y < H; y++)
    for (let x = 0; x < W; x++) {
      const i = y * W + x;
      let d = dist[i];
      if (d === 0) continue;
      if (x > 0) d = Math.min(d, dist[i - 1] + cs);
      if (y > 0) {
        d = Math.min(d, dist[i - W] + cs);
        if (x > 0) d = Math.min(d, dist[i - W - 1] + diagonal);
        if (x + 1 < W) d = Math.min(d, dist[i - W + 1] + diagonal);
      }
      dist[i] = d;
    }
  for (let y = H - 1; y >= 0; y--)
    for (let x = W - 1; x >= 0; x--) {
      const i = y * W + x;
      let d = dist[i];
      if (d === 0) continue;
      if (x + 1 < W) d = Math.min(d, dist[i + 1] + cs);
      if (y + 1 < H) {
        d = Math.min(d, dist[i + W] + cs);
        if (x + 1 < W) d = Math.min(d, dist[i + W + 1] + diagonal);
        if (x > 0) d = Math.min(d, dist[i + W - 1] + diagonal);
      }
      dist[i] = d;
    }
  return dist;
}
