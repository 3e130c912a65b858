/** Work on lines held as flat lists of numbers, a vertex being `stride` numbers of which the first two are x and y. */

/** Cuts corners: each round puts two points on every segment, a quarter in from its ends, and keeps the line's ends. */
export function chaikin(points: readonly number[], rounds: number, stride = 2): number[] {
  let line = [...points];
  for (let round = 0; round < rounds; round++) {
    const last = line.length - stride;
    const cut = line.slice(0, stride);
    for (let a = 0; a < last; a += stride) {
      for (let c = a; c < a + stride; c++) cut.push(0.75 * line[c] + 0.25 * line[c + stride]);
      for (let c = a; c < a + stride; c++) cut.push(0.25 * line[c] + 0.75 * line[c + stride]);
    }
    for (let c = last; c < line.length; c++) cut.push(line[c]);
    line = cut;
  }
  return line;
}

/** The first point, a point every `step` along the line, and the last point. */
export function resample(points: readonly number[], step: number, stride = 2): number[] {
  const even = points.slice(0, stride);
  /** Still to go to the next point. */
  let left = step;
  for (let a = 0; a + stride < points.length; a += stride) {
    const b = a + stride;
    const length = Math.hypot(points[b] - points[a], points[b + 1] - points[a + 1]);
    let along = left;
    for (; along < length; along += step)
      for (let c = 0; c < stride; c++)
        even.push(points[a + c] + ((points[b + c] - points[a + c]) * along) / length);
    left = along - length;
  }
  for (let c = points.length - stride; c < points.length; c++) even.push(points[c]);
  return even;
}

/** The line from its other end, its vertices being x and y alone. */
export function turned(line: readonly number[]): number[] {
  const back: number[] = [];
  for (let k = line.length - 2; k >= 0; k -= 2) back.push(line[k], line[k + 1]);
  return back;
}

/** Arc length at each vertex. */
export function arcLengths(points: readonly number[], stride = 2): number[] {
  const s = [0];
  for (let b = stride; b < points.length; b += stride)
    s.push(
      s[s.length - 1] + Math.hypot(points[b] - points[b - stride], points[b + 1] - points[b - stride + 1]),
    );
  return s;
}

/** Leaves out every point that lies within `tolerance` of the line without it (Douglas and Peucker). */
export function simplify(points: readonly number[], tolerance: number): number[] {
  const count = points.length / 2;
  const kept = new Uint8Array(count);
  kept[0] = 1;
  kept[count - 1] = 1;
  const spans = [0, count - 1];
  while (spans.length > 0) {
    const b = spans.pop()!;
    const a = spans.pop()!;
    const dx = points[2 * b] - points[2 * a];
    const dy = points[2 * b + 1] - points[2 * a + 1];
    const length = Math.hypot(dx, dy) || 1;
    let farthest = -1;
    let most = tolerance;
    for (let k = a + 1; k < b; k++) {
      const px = points[2 * k] - points[2 * a];
      const py = points[2 * k + 1] - points[2 * a + 1];
      const away = Math.abs(px * dy - py * dx) / length;
      if (away > most) {
        most = away;
        farthest = k;
      }
    }
    if (farthest < 0) continue;
    kept[farthest] = 1;
    spans.push(a, farthest, farthest, b);
  }
  return points.filter((_, i) => kept[i >> 1] === 1);
}

/** Draws every point towards the middle of its neighbours, round after round; the line's ends stay. */
export function wearCornersDown(pts: number[], rounds: number): void {
  for (let round = 0; round < rounds; round++) {
    let [beforeX, beforeY] = pts;
    for (let k = 2; k + 3 < pts.length; k += 2) {
      const x = pts[k];
      const y = pts[k + 1];
      pts[k] = (beforeX + 2 * x + pts[k + 2]) / 4;
      pts[k + 1] = (beforeY + 2 * y + pts[k + 3]) / 4;
      beforeX = x;
      beforeY = y;
    }
  }
}
