/** The jet's own machinery and its meetings with the ground and the deck. */

import { type Random, random } from "../common/chance.js";
import { RATE, TAU } from "../common/signal.js";
import { filter, saturate } from "../synthesis/filters.js";
import { breath, crack, drift, white } from "../synthesis/noise.js";
import { struck, thud } from "../synthesis/pressure.js";
import { make, mix, samples, shape, smooth } from "../synthesis/signal.js";
import { inPlace } from "../synthesis/space.js";
import type { Sound } from "./sound.js";

/**
 * Pairs of hertz and seconds: low notes ring longest. The cast is needed because TypeScript would
 * infer number[][] instead of pairs.
 */
const BAY = {
  decay: [
    [90, 0.3],
    [500, 0.24],
    [3000, 0.11],
  ] as [number, number][],
  dark: 2,
};

/**
 * Heavy metal coming to rest: a body, a clank, a click.
 * @param size 1 a wheel leg, 0.5 a door
 */
function clunk(r: Random, size: number) {
  const x = new Float64Array(samples(0.5));
  // Smaller parts sound higher: size 0.5 gives about 1.52, which lifts the 171 Hz note to 259 Hz,
  // while the thud rises from 64 to 90 Hz and gets half as long.
  const k = 1 / size ** 0.6;
  const metal: [number, number, number][] = [
    [171, 0.04, 0.6],
    [263, 0.032, 0.5],
    [402, 0.024, 0.45],
    [655, 0.018, 0.35],
    [1070, 0.011, 0.25],
    [1740, 0.007, 0.16],
  ];
  mix(x, thud(64 / size ** 0.5, 0.05 * size));
  mix(
    x,
    struck(
      metal.map(([f, d, v]) => [f * k, d, v]),
      r,
      0.4,
    ),
    0,
    0.5,
  );
  mix(x, filter(crack(0.002, r), "band", 1800, 0.7), 0, 0.7);
  return x;
}

/** Gear: doors unlock, the hydraulic pump strains, air roars into the bays, the legs lock one after the other. 2.5 s of travel. */
function landingGear() {
  // All the chance below comes from this one stream, so the order of the calls is part of the
  // sound: one more draw, or two steps swapped, changes everything after it.
  const r = random("landing-gear");
  const L = 3.3;
  const x = new Float64Array(samples(L));
  // Pump and oil both read this at their own sample index, so they strain together. It has to
  // cover 158,400 samples for 3.3 s; 2 ** 18 is 262,144.
  const load = drift(2 ** 18, 0.8, 20, r, 0.8);
  const gust = drift(2 ** 18, 1, 14, r, 0.4);
  mix(x, clunk(r, 0.5), 0.01, 0.6);
  mix(x, clunk(r, 0.6), 0.1, 0.5);
  // The second pair of edges is reversed, so it falls as time goes on: work fades in from 0.08 s
  // and is gone by 2.62 s.
  const work = (t: number) => smooth(0.08, 0.3, t) * smooth(2.62, 2.5, t);
  let a = 0;
  const pump = make(L, (t, i) => {
    // Pitch as a share of 212 Hz. Apart from the drift, the pump starts at 0.7 (148 Hz), spins up,
    // sags to 0.93 (197 Hz) under load and ends at 0.88 (187 Hz).
    const strain =
      1 -
      0.07 * smooth(0.25, 0.5, t) -
      0.05 * smooth(1.9, 2.4, t) +
      0.01 * load[i] +
      0.3 * smooth(0.25, 0.08, t) * -1;
    // The phase is summed sample by sample, so a change of pitch bends the wave without a jump.
    // Computing it from t times the pitch would click and warble.
    a += (TAU * 212 * strain) / RATE;
    const v =
      0.4 * Math.sin(a) +
      0.5 * Math.sin(2 * a + 1) +
      0.4 * Math.sin(3 * a) +
      0.2 * Math.sin(5 * a + 2) +
      0.34 * Math.sin(9 * a + 0.4 * Math.sin(a)) +
      0.16 * Math.sin(18 * a);
    return v * work(t) * (1 + 0.2 * load[i]);
  });
  mix(x, filter(saturate(pump, 1.2), "low", 4200), 0, 0.24);
  const oil = filter(
    filter(white(samples(L), r), "band", (_, i) => 1050 + 240 * load[i], 2.2),
    "high",
    300,
  );
  mix(
    x,
    shape(oil, (t, i) => work(t) * (1 + 0.3 * load[i])),
    0,
    0.3,
  );
  const rush = filter(
    filter(white(samples(L), r), "low", (t) => 420 + 520 * smooth(0.3, 1.6, t), 0.8),
    "high",
    70,
  );
  // The air reaches silence 0.05 s before the clip ends, so the cut is not heard.
  mix(
    x,
    shape(rush, (t, i) => smooth(0.2, 1.5, t) * smooth(L - 0.05, 2.45, t) * (1 + 0.3 * gust[i])),
    0,
    0.36,
  );
  // Three legs, timed to the end of the pump's work: it begins to fade at 2.5 s, and the last lock
  // falls just before it stops at 2.62 s.
  for (const [at, level] of [
    [2.36, 0.7],
    [2.49, 0.8],
    [2.6, 0.6],
  ])
    mix(x, clunk(r, 1), at, level);
  return inPlace(saturate(x, 0.9), BAY, 0.45, r);
}

/** Touchdown: both tyres shriek as they spin up, the struts take the weight, then the nose comes down. */
function landing() {
  const r = random("landing");
  const L = 2.1;
  const x = new Float64Array(samples(L));
  // Read at the clip's own time, i + samples(at), so that tyres shrieking at the same moment waver
  // alike.
  const grip = drift(2 ** 17, 14, 79, r, 0.2);
  for (const [at, from, to, long, level] of [
    [0.004, 1180, 900, 0.2, 1],
    [0.052, 1330, 1010, 0.19, 0.9],
    [0.62, 1520, 1180, 0.1, 0.45],
  ]) {
    let a = 0;
    // Falls from one pitch towards the other: the first tyre starts at 1180 Hz and is near 1003 Hz
    // after 0.12 s, on its way to 900.
    const f = (t: number) => to + (from - to) * Math.exp(-t / (long * 0.6));
    // rubber sticks and slips: a rough tone, never a clean one
    const shriek = make(long * 3, (t, i) => {
      a += (TAU * f(t) * (1 + 0.035 * grip[i + samples(at)])) / RATE;
      return (
        (Math.sin(a + 0.9 * Math.sin(a)) + 0.4 * Math.sin(2 * a + 1.7)) * (1 + 0.5 * grip[i + samples(at)])
      );
    });
    const scrub = filter(white(shriek.length, r), "band", (t) => f(t) * 1.25, 1.6);
    // The bell-shaped fade is down to exp(-9), about 0.0001, where the shriek ends at three times
    // long, so it stops without a click.
    const chirp = shriek.map(
      (v, i) => (0.8 * v + 0.6 * scrub[i]) * smooth(0, 0.012, i / RATE) * Math.exp(-((i / RATE / long) ** 2)),
    );
    mix(x, chirp, at, 1.35 * level);
    mix(x, clunk(r, 1), at + 0.006, 0.45 * level);
    mix(
      x,
      breath(
        0.4,
        r,
        "low",
        (t) => 130 + 700 * Math.exp(-t / 0.04),
        (t) => Math.exp(-t / 0.07) * Math.min(1, t / 0.004),
      ),
      at,
      0.7 * level,
    );
  }
  for (let k = 0; k < 26; k++) {
    // everything loose in the airframe
    const at = 0.02 + 0.5 * r() ** 1.4;
    mix(
      x,
      struck(
        [
          [r.between(260, 620), 0.012, 0.5],
          [r.between(900, 2600), 0.006, 0.4],
        ],
        r,
        0.08,
      ),
      at,
      0.22 * Math.exp(-at / 0.22) * r(),
    );
  }
  const bumps = drift(2 ** 17, 5, 32, r, 0.3);
  const roll = filter(filter(white(samples(L), r), "low", 190, 0.8), "high", 42);
  // Math.max keeps a deep dip in the bumps from turning the level negative, which would flip the
  // wave instead of silencing it.
  mix(
    x,
    shape(roll, (t, i) => smooth(0.03, 0.3, t) * smooth(L - 0.05, 0.7, t) * Math.max(0, 1 + 0.5 * bumps[i])),
    0,
    0.9,
  );
  return inPlace(
    saturate(x, 0.9),
    {
      decay: [
        [70, 0.5],
        [500, 0.45],
        [4000, 0.22],
      ],
      delay: 0.006,
      dark: 2,
    },
    0.35,
    r,
  );
}

/** A guarded toggle: the lever's snap, its stop, the panel it sits in. */
function toggle() {
  // The seed is this text, not the function's name or the key in the table; another text makes
  // another sound.
  const r = random("switch");
  const x = new Float64Array(samples(0.16));
  for (const [at, level] of [
    [0.002, 0.55],
    [0.0165, 1],
  ]) {
    mix(x, filter(crack(0.0006, r), "band", 3100, 0.6), at, 0.9 * level);
    mix(
      x,
      struck(
        [
          [430, 0.008, 0.55],
          [790, 0.007, 0.5],
          [1480, 0.004, 0.4],
          [2870, 0.0025, 0.3],
          [4650, 0.0014, 0.16],
        ],
        r,
        0.09,
      ),
      at,
      0.75 * level,
    );
  }
  // The panel answers half a millisecond after the lever meets its stop at 16.5 ms.
  mix(x, struck([[165, 0.012, 0.5]], r, 0.09), 0.017, 0.5);
  return inPlace(
    x,
    {
      decay: [
        [200, 0.09],
        [1000, 0.08],
        [4000, 0.05],
      ],
      dark: 2,
    },
    0.3,
    r,
  );
}

/**
 * The makers are stored, not called, so importing this table computes no sound.
 */
const sounds: Record<string, Sound> = {
  "landing-gear": {
    make: landingGear,
    burst: -19,
    peak: -5,
    ramps: [0, 0.15],
    octaves: [-30, -13, -9, -7, -6, -7, -9, -14, -21, -32],
  },
  landing: {
    make: landing,
    burst: -18,
    peak: -6,
    ramps: [0, 0.3],
    octaves: [-24, -12, -10, -10, -8, -5, -7, -13, -20, -30],
  },
  switch: {
    make: toggle,
    burst: -21,
    peak: -6,
    mono: true,
    octaves: [-44, -30, -15, -12, -7, -6, -7, -10, -15, -24],
  },
};

export default sounds;
