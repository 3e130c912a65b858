/**
 * A river's meanders along a straight valley: its heading swings like a sine of the way it has gone, which gives the
 * even, full loops of real rivers (with Kinoshita's terms, which lean and flatten them).
 */

/** The longest loop and back, world units, and the step between samples. */
const WAVELENGTH = 3600;
const STEP = 60;
/** Loops come this much quicker in places: no two stretches of a real river are alike. */
const QUICKER = 0.12;
/** The channel's mean over half a loop either way is taken off, so that it never drifts out of its valley. */
const DRIFT_WINDOW = Math.round(WAVELENGTH / STEP / 2);

/** Samples of the channel: `u` along the valley, `v` across it. */
export interface Meander {
  u: number[];
  v: number[];
}

/**
 * `swing` is the largest heading off the valley at a point along it, radians: above π/2 the loops double back. A
 * `closed` channel ends exactly at the valley's end.
 */
export function meander(
  length: number,
  phase: number,
  swing: (u: number) => number,
  closed = false,
): Meander {
  const u: number[] = [];
  const across: number[] = [];
  let x = 0;
  let y = 0;
  for (let phi = phase; x < length; phi += (2 * Math.PI * STEP * pace(x, phase)) / WAVELENGTH) {
    const om = swing(x);
    const heading = om * Math.sin(phi) + om ** 3 * (0.025 * Math.sin(3 * phi) - 0.012 * Math.cos(3 * phi));
    u.push(x);
    across.push(y);
    x += STEP * Math.cos(heading);
    y += STEP * Math.sin(heading);
  }
  if (closed) {
    u.push(length);
    across.push(y);
  }
  return { u, v: withoutDrift(across) };
}

/** How much quicker than the longest the loops follow one another at a point, 1 to 1.24. */
function pace(x: number, phase: number): number {
  return 1 + QUICKER * (1 + 0.6 * Math.sin(x / 5300 + phase) + 0.4 * Math.sin(x / 1900 + 2 * phase));
}

function withoutDrift(v: readonly number[]): number[] {
  const sums = [0];
  for (const value of v) sums.push(sums[sums.length - 1] + value);
  return v.map((value, i) => {
    const from = Math.max(0, i - DRIFT_WINDOW);
    const to = Math.min(v.length, i + DRIFT_WINDOW + 1);
    return value - (sums[to] - sums[from]) / (to - from);
  });
}
