/** Sudden things: blast waves, shocks, struck metal, dull blows. */

import type { Random } from "../common/chance.js";
import { RATE, TAU } from "../common/signal.js";
import { make, type Signal } from "./signal.js";

/**
 * A blast wave: an instant rise, a fall through zero after `length` and a long weak suction.
 * @param length seconds above zero
 * @param steep 1 to 3
 */
export const blastWave = (length: number, steep: number = 1.4) =>
  make(
    length * 7,
    (t) => (1 - t / length) * Math.exp((-steep * t) / length) * Math.min(1, (t * RATE + 1) / 3),
  );

/**
 * Loud sound travels faster where its pressure is high, so its waves lean forward until they become shocks:
 * this makes the crackle of an afterburner.
 * @param x a loop
 * @param amount samples that pressure 1 gains over the whole way
 */
export function steepen(x: Signal, amount: number, steps: number = 24) {
  let from = x.slice();
  let to = new Float64Array(x.length);
  const n = x.length;
  const by = amount / steps;
  const edge = Math.ceil(by * 8) + 3;
  const long = new Float64Array(n + 2 * edge);
  for (let s = 0; s < steps; s++) {
    long.set(from, edge);
    long.set(from.subarray(n - edge), 0);
    long.set(from.subarray(0, edge), edge + n);
    for (let i = 0; i < n; i++) {
      const p = i + edge + by * Math.max(-7, Math.min(7, from[i]));
      const k = Math.floor(p);
      const f = p - k;
      const a = long[k - 1];
      const b = long[k];
      const c = long[k + 1];
      const d = long[k + 2];
      const v = b + 0.5 * f * (c - a + f * (2 * a - 5 * b + 4 * c - d + f * (3 * (b - c) + d - a)));
      to[i] = Math.min(Math.max(b, c), Math.max(Math.min(b, c), v)); // no ringing at a shock
    }
    [from, to] = [to, from];
  }
  return from;
}

/**
 * Struck metal: damped partials, each starting with a hair of delay so that the hit is not a click.
 * @param partials [Hz, seconds to fall to a third, level]
 */
export function struck(partials: [number, number, number][], r: Random, seconds: number = 1.2) {
  const set = partials.map(([f, d, a]) => ({
    f: f * r.between(0.985, 1.015),
    d: d * r.between(0.85, 1.15),
    a,
    p: r() * 0.6,
  }));
  return make(seconds, (t) => {
    let v = 0;
    for (const { f, d, a, p } of set) if (t < d * 9) v += a * Math.sin(TAU * f * t + p) * Math.exp(-t / d);
    return v * Math.min(1, t / 0.0004);
  });
}

/**
 * A dull blow: a low note that starts higher and sinks.
 * @param f Hz
 * @param fade seconds to fall to a third
 * @param turns turns of the wave it is ahead by
 * @param sink seconds in which it gains them
 */
export const thud = (f: number, fade: number, turns: number = 0.6, sink: number = 0.012) =>
  make(
    fade * 8,
    (t) =>
      Math.sin(TAU * (f * t + turns * (1 - Math.exp(-t / sink)))) *
      Math.exp(-t / fade) *
      Math.min(1, t / 0.0015),
  );
