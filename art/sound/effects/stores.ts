/** What leaves the jet: missiles, bombs, flares. */

import { type Random, random } from "../common/chance.js";
import { filter, saturate } from "../synthesis/filters.js";
import { breath, crack, drift, jetNoise, noiseLoop, white } from "../synthesis/noise.js";
import { blastWave, steepen, struck, thud } from "../synthesis/pressure.js";
import { clamp, eachEar, mix, samples, shape, smooth, varispeed } from "../synthesis/signal.js";
import { bounce, inPlace } from "../synthesis/space.js";
import type { Sound } from "./sound.js";

/** The ejector: two pistons kick the store off its hooks. */
function ejector(r: Random, weight: number) {
  const x = new Float64Array(samples(0.7));
  // Two kicks 17 ms apart, the second stronger. weight scales only the thud, and the draws come
  // from the caller's r, so where a caller runs this affects its later draws.
  for (const [at, level] of [
    [0, 0.7],
    [0.017, 1],
  ]) {
    mix(x, crack(0.0014, r), at, 0.4 * level);
    const hooks = struck(
      [
        [236, 0.03, 0.5],
        [410, 0.022, 0.5],
        [655, 0.017, 0.45],
        [1120, 0.012, 0.35],
        [1890, 0.008, 0.3],
        [3050, 0.005, 0.2],
      ],
      r,
      0.3,
    );
    mix(x, hooks, at, 0.55 * level);
    mix(x, thud(78, 0.045, 0.7), at, weight * level);
  }
  return x;
}

/**
 * A missile: kicked off its rail, its motor lights with a bang and tears away. As it gains distance its pitch
 * sinks (Doppler), the air takes its highs, and the crackle of its supersonic jet stays.
 */
function missile() {
  // The motor lights 34 ms after the ejector starts. The jet is cut to L - LIT and mixed in at
  // LIT, so it ends exactly at L.
  const LIT = 0.034;
  const r = random("missile");
  const L = 4;
  // About 5.5 s at 48 kHz. billow is read by sample index over nearly 4 s, so a longer L may need
  // a larger n.
  const n = 2 ** 18;
  const large = jetNoise("large", 330);
  const fine = jetNoise("fine", 1500);
  const crackle = drift(n, 3, 30, r, 0.5);
  const billow = drift(n, 0.7, 7, r);
  const waves = noiseLoop(
    n,
    (f) => (f < 50 ? 0 : Math.hypot(large(f), 0.12 * fine(f))),
    r,
    (f) => 0.8 * smooth(200, 1500, f),
  );
  const torn = noiseLoop(
    n,
    (f) => (f < 500 ? 0 : fine(f * 0.7)),
    r,
    (f) => 0.5 + 0.5 * smooth(500, 3000, f),
  );
  // Stays 1 for the first 0.12 s, then grows ever faster. At 1 s it is 1 + 1.85 + 1.69 = 4.54,
  // which below gives a gain of about 0.34 and a cutoff near 3570 Hz.
  const away = (t: number) => 1 + Math.max(0, t - 0.12) * 2.1 + 4 * Math.max(0, t - 0.35) ** 2; // distance
  const start = new Float64Array(samples(L));
  mix(start, ejector(r, 0.9), 0, 0.55);
  mix(start, blastWave(0.0045, 1.2), LIT, 0.8);
  mix(start, blastWave(0.0014, 1.2), LIT, 0.5);
  mix(start, filter(crack(0.012, r), "high", 500), LIT, 0.45);
  const pair = eachEar(waves, (s, c) => {
    const lean = steepen(
      s.map((v, i) => v * Math.exp(0.2 * crackle[i])),
      8,
      10,
    );
    // The torn air follows the strength of the wave beneath it, from half to double; the cap of 3
    // stops the sharpest shocks from throwing it higher.
    const jet = lean.map((v, i) => v + 0.55 * torn[c][i] * (0.5 + 0.5 * Math.min(3, Math.abs(v))));
    // Playback speed: 1.14 for the first 0.08 s, then sinking towards 0.64. This is the Doppler
    // fall.
    const speed = (t: number) => 0.64 + 0.5 * Math.exp(-Math.max(0, t - 0.08) / 0.28);
    const past = bounce(
      varispeed(jet, speed, L - LIT),
      (t) => 0.00035 + 0.0032 * (1 - Math.exp(-t / 0.9)),
      0.6,
    );
    // The cutoff comes down with distance and meets its floor of 420 Hz at about 3.3 s.
    const aired = filter(past, "low", (t) => clamp(15000 / away(t) ** 0.95, 420, 15000), 0.6);
    // t counts from ignition, not from the start of the file. The result is not kept, since shape
    // changes aired itself. The last factor fades from 2.3 s to silence at 3.9 s, before the
    // buffer ends.
    shape(
      aired,
      (t, i) =>
        away(t) ** -0.72 *
        (1 + 0.3 * Math.exp(-t / 0.15)) *
        Math.exp(0.14 * billow[i]) *
        smooth(-0.02, 0.1, t) *
        smooth(L - 0.1, L - 1.7, t),
    );
    // A copy for each ear, because mix writes into its first argument. Without it the second ear
    // would also carry the first ear's jet.
    const x = start.slice();
    return mix(x, aired, LIT, 0.62);
  });
  const hot = eachEar(pair, (s) => saturate(s, 0.7));
  return inPlace(
    hot,
    {
      decay: [
        [60, 1.8],
        [400, 1.7],
        [2000, 1.1],
        [6000, 0.5],
      ],
      delay: 0.025,
      swell: 0.04,
      dark: 2.5,
    },
    0.26,
    r,
  );
}

/** A bomb leaves: hooks and pistons, a breath of the cartridge's gas, the store taking the air. */
function bombsgone() {
  const r = random("bombsgone");
  const L = 1.5;
  const x = new Float64Array(samples(L));
  mix(x, ejector(r, 1.25), 0.002, 0.9);
  mix(
    x,
    breath(
      0.6,
      r,
      "band",
      (t) => 3400 * Math.exp(-t / 0.25) + 500,
      (t) => smooth(0, 0.01, t) * Math.exp(-t / 0.085),
      0.8,
    ),
    0.02,
    0.5,
  );
  // The slower, lower air of the store itself: it swells over 0.16 s, while the gas above is
  // nearly gone. It ends at 1.35 s, inside the buffer.
  mix(
    x,
    breath(
      1.3,
      r,
      "band",
      (t) => 820 * Math.exp(-t / 0.6) + 130,
      (t) => smooth(0, 0.16, t) * Math.exp(-t / 0.34),
      1.3,
    ),
    0.05,
    0.62,
  );
  // Placed on the ejector's second, stronger kick: 0.002 + 0.017 = 0.019 s.
  mix(
    x,
    struck(
      [
        [132, 0.06, 0.6],
        [187, 0.05, 0.5],
        [274, 0.04, 0.3],
      ],
      r,
      0.5,
    ),
    0.019,
    0.5,
  );
  return inPlace(
    saturate(x, 0.9),
    {
      decay: [
        [80, 0.35],
        [500, 0.3],
        [3000, 0.14],
      ],
    },
    0.32,
    r,
  );
}

/** A flare or chaff cartridge: the thud of its charge, then the burning pellet fizzing off behind. */
function flare() {
  const r = random("flare");
  const L = 1.7;
  const x = new Float64Array(samples(L));
  mix(x, blastWave(0.0022, 1.2), 0.001, 0.7);
  mix(x, thud(118, 0.028, 0.6, 0.008), 0.001, 0.6);
  mix(x, filter(crack(0.004, r), "band", 1500, 0.6), 0.001, 1.2);
  // Read by sample index over L: 1.7 s needs 81,600 values at 48 kHz, and there are 131,072.
  const sputter = drift(2 ** 17, 8, 78, r, 0.3);
  // The sputter enters through an exponential, so the gain wavers but can't go below zero.
  const burn = shape(
    filter(
      filter(white(samples(L), r), "band", (t) => 3600 * Math.exp(-t / 0.8) + 900, 0.55),
      "high",
      350,
    ),
    (t, i) => smooth(0.004, 0.05, t) * Math.exp(-t / 0.42) * Math.exp(0.55 * sputter[i]),
  );
  mix(x, burn, 0.012, 0.9);
  mix(
    x,
    breath(
      L,
      r,
      "band",
      (t) => 620 * Math.exp(-t / 0.7) + 160,
      (t) => smooth(0, 0.04, t) * Math.exp(-t / 0.26),
      1,
    ),
    0.01,
    0.6,
  );
  // Sparks crowd towards the start, and squaring the last draw leaves many faint with a few sharp
  // ones. Draws of 0.5 give a spark at 0.46 s with a gain of 0.9 * 0.32 * 0.25 = 0.07.
  for (let k = 0; k < 60; k++) {
    const at = 0.04 + 1.1 * r() ** 1.4;
    mix(
      x,
      filter(crack(0.0009, r), "band", r.between(2000, 6000), 1),
      at,
      0.9 * Math.exp(-at / 0.4) * r() ** 2,
    );
  }
  return inPlace(
    saturate(x, 0.8),
    {
      decay: [
        [80, 0.9],
        [500, 0.8],
        [4000, 0.4],
      ],
      delay: 0.02,
      dark: 2,
    },
    0.25,
    r,
  );
}

/**
 * makeEffect looks sounds up by these exact keys. Each sets its own end fade of 0.3 or 0.4 s in
 * place of the default 0.05.
 */
const sounds: Record<string, Sound> = {
  missle: {
    make: missile,
    burst: -18,
    peak: -9,
    ramps: [0, 0.3],
    octaves: [-34, -20, -13, -9, -7, -7, -7, -9, -13, -21],
  },
  bombsgone: {
    make: bombsgone,
    burst: -17,
    peak: -5,
    ramps: [0, 0.3],
    octaves: [-30, -10, -6, -7, -7, -9, -11, -14, -19, -28],
  },
  flare: {
    make: flare,
    burst: -33,
    peak: -20,
    ramps: [0, 0.4],
    octaves: [-40, -20, -11, -10, -9, -8, -8, -9, -11, -17],
  },
};

export default sounds;
