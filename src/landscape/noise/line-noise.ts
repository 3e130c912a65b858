/** Smooth seeded noise along a line, about −1 to 1: how coasts, ranges and spines wander. */

import { asShare } from "../../core/numbers.js";
import type { SeededRandom } from "../../core/seeded-random.js";

export interface LineNoise {
  (t: number): number;
  /** The noise at the first `count` places of a list. */
  along(t_i: Float64Array, count: number, noise_i: Float64Array): void;
}

/** Noise between `from` and `to` with a new value every `spacing`; past either end it keeps that end's value. */
export function noise1(random: SeededRandom, spacing: number, from: number, to: number): LineNoise {
  return eased(random, Math.ceil((to - from) / spacing) + 2, spacing, from);
}

/** Noise along a spine of the given length. It draws one value more than `noise1` would. */
export function spineNoise(random: SeededRandom, spacing: number, length: number): LineNoise {
  return eased(random, Math.ceil(length / spacing) + 3, spacing, 0);
}

/** A place by itself is a list of one. */
const one_i = new Float64Array(1);
const answer_i = new Float64Array(1);

function eased(random: SeededRandom, count: number, spacing: number, from: number): LineNoise {
  const value_k = new Float64Array(count);
  for (let k = 0; k < count; k++) value_k[k] = 2 * random.next() - 1;
  const along = (t_i: Float64Array, places: number, noise_i: Float64Array): void => {
    for (let i = 0; i < places; i++) {
      const u = (t_i[i] - from) / spacing;
      const k = Math.max(0, Math.min(count - 2, Math.floor(u)));
      const f = asShare(u - k);
      noise_i[i] = value_k[k] + (value_k[k + 1] - value_k[k]) * f * f * (3 - 2 * f);
    }
  };
  const noise = (t: number): number => {
    one_i[0] = t;
    along(one_i, 1, answer_i);
    return answer_i[0];
  };
  return Object.assign(noise, { along });
}
