/** What sounds under every track. */

import type { Chance } from "../../common/chance.js";
import { RATE, TAU } from "../../common/signal.js";
import { silence } from "../desk/sound.js";

/**
 * The air of the place under every track: sea wind that swells, a little dust in the groove, and a wave that breaks
 * where a new section begins.
 * @param crests seconds
 */
export function seaAir(samples: number, chance: Chance, crests: readonly number[]) {
  const out = silence(samples);
  const surf = new Float32Array(samples);
  for (const crest of crests) {
    for (
      let i = Math.max(0, Math.round((crest - 4) * RATE));
      i < Math.min(samples, (crest + 7) * RATE);
      i++
    ) {
      const t = i / RATE - crest;
      surf[i] += t < 0 ? Math.exp(t / 0.9) : Math.exp(-t / 1.6);
    }
  }
  for (let c = 0; c < 2; c++) {
    let y = 0;
    let z = 0;
    let tick = 0;
    const phase = chance() * TAU;
    for (let i = 0; i < samples; i++) {
      const t = i / RATE;
      const swell = 0.55 + 0.3 * Math.sin(TAU * 0.071 * t + phase) + 0.15 * Math.sin(TAU * 0.113 * t);
      y += (0.03 + 0.07 * swell + 0.18 * surf[i]) * (2 * chance() - 1 - y);
      z += 0.012 * (y - z);
      if (chance() < 5 / RATE) tick = (chance() - 0.5) * 1.4 * chance();
      tick *= 0.8;
      out[c][i] =
        (y - z) * (swell + 1.4 * surf[i] * (1 + (c ? 0.3 : -0.3) * Math.sin(i / RATE))) + tick * 0.5;
    }
  }
  return out;
}
