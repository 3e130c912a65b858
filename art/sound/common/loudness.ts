/** Loudness as broadcasters measure it, in LUFS. */

import { type Biquad, filterOne } from "./biquad.js";
import { RATE, type Samples } from "./signal.js";

/** What the head does to sound on its way to the ear, for 48 kHz. */
const HEAD: readonly Biquad[] = [
  {
    b0: 1.53512485958697,
    b1: -2.69169618940638,
    b2: 1.19839281085285,
    a1: -1.69065929318241,
    a2: 0.73248077421585,
  },
  { b0: 1, b1: -2, b2: 1, a1: -1.99004745483398, a2: 0.99007225036621 },
];
const STEP = 0.1 * RATE;
const BLOCK = 0.4 * RATE;
/** Blocks that are quieter than this, or than the mean by so much, are pauses. */
const SILENCE = -70;
const GATE = 10;

const lufs = (power: number): number => -0.691 + 10 * Math.log10(power + 1e-12);
const mean = (list: readonly number[]): number => list.reduce((a, b) => a + b, 0) / Math.max(1, list.length);

/** The power of every 0.4 s, a tenth of a second apart; a shorter sound is one block. */
function blocks(x: readonly Samples[]): number[] {
  const weighted = x.map((channel) => HEAD.reduce(filterOne, Float64Array.from(channel)));
  const length = Math.min(x[0].length, BLOCK);
  const powers: number[] = [];
  for (let i = 0; i + length <= x[0].length; i += STEP) {
    let power = 0;
    for (const channel of weighted) for (let k = i; k < i + length; k++) power += channel[k] ** 2;
    powers.push(power / length);
  }
  return powers;
}

/** The whole without its pauses. */
export function loudness(x: readonly Samples[]): number {
  const heard = blocks(x).filter((power) => lufs(power) > SILENCE);
  const gate = lufs(mean(heard)) - GATE;
  return lufs(mean(heard.filter((power) => lufs(power) > gate)));
}

/** The loudest 0.4 s. */
export function loudestMoment(x: readonly Samples[]): number {
  return lufs(Math.max(...blocks(x)));
}
