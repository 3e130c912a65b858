/** Things that blow up. */

import { type Random, random } from "../common/chance.js";
import { fromDecibels, RATE, TAU } from "../common/signal.js";
import { filter, saturate } from "../synthesis/filters.js";
import { normalise } from "../synthesis/levels.js";
import { breath, crack, drift, white } from "../synthesis/noise.js";
import { blastWave, steepen, struck, thud } from "../synthesis/pressure.js";
import { eachEar, make, mix, pan, type Stereo, samples, shape, smooth } from "../synthesis/signal.js";
import { inPlace, place } from "../synthesis/space.js";
import type { Sound } from "./sound.js";

/** Open country: long low echoes off hills, the high notes soaked up by the air. */
const COUNTRY = {
  decay: [
    [50, 3.6],
    [250, 3.1],
    [1000, 2.1],
    [4000, 0.9],
  ] as [number, number][],
  delay: 0.05,
  swell: 0.16,
  dark: 3,
  echoes: [
    [0.17, 0.3, 1700],
    [0.31, 0.25, 1100],
    [0.52, 0.18, 800],
    [0.86, 0.12, 550],
  ] as [number, number, number][],
};

/**
 * Burning gas thrown out: noise whose brightness collapses while it billows, its waves leaning into shocks.
 * @param cut low-pass at a time, Hz
 */
function fireball(seconds: number, r: Random, cut: (t: number) => number, level: (t: number) => number) {
  const billow = drift(2 ** 19, 3, 28, r, 0.5);
  const x = filter(
    filter(filter(white(samples(seconds), r), "low", cut, 0.7), "low", (t) => 1.6 * cut(t), 0.6),
    "high",
    30,
  );
  // a lower cut lets less through: make up for it, so that level() alone shapes the sound
  shape(x, (t, i) => Math.sqrt(9000 / cut(t)) * level(t) * Math.exp(0.45 * billow[i]));
  return steepen(x, 14, 8);
}

/** The blast of bombs and missiles, and the jet's own end: front, wall of pressure, fire, debris, hills. */
function crash() {
  const r = random("crash");
  const L = 5.2;
  const front = new Float64Array(samples(L));
  for (const [at, level, length] of [
    [0.001, 1, 0.0055],
    [0.0098, 0.5, 0.007],
    [0.083, 0.24, 0.006],
    [0.171, 0.15, 0.009],
  ]) {
    mix(front, blastWave(length, 1.3), at, 2.6 * level);
    mix(front, blastWave(length / 4, 1.3), at, 2.2 * level);
    const edge = mix(crack(0.03, r), crack(0.006, r), 0, 3);
    mix(front, filter(filter(edge, "high", 180), "low", 7000), at, 0.9 * level);
  }
  let a = 0;
  mix(
    front,
    make(0.9, (t) => {
      a += (TAU * (46 + 70 * Math.exp(-t / 0.05))) / RATE;
      return Math.sin(a) * Math.exp(-t / 0.12) * Math.min(1, t / 0.003);
    }),
    0.002,
    1.1,
  );
  // the wall of pressure behind the front: each octave dies at its own pace, as in every recording of a blast
  const wall = place(
    {
      decay: [
        [40, 2.1],
        [120, 1.5],
        [400, 0.95],
        [1200, 0.55],
        [4000, 0.3],
        [10000, 0.16],
      ],
      swell: 0.003,
      dark: 2.5,
    },
    r,
  );
  const boil = drift(2 ** 19, 5, 40, r, 0.4);
  const x = eachEar(wall, (s) => {
    const y = front.slice();
    const loudest = s.reduce((m, v) => Math.max(m, Math.abs(v)), 0);
    mix(
      y,
      steepen(
        s.map((v, i) => ((6.5 * v) / loudest) * Math.exp(0.3 * boil[i])),
        10,
        8,
      ),
      0.002,
      1,
    );
    return mix(
      y,
      fireball(
        4,
        r,
        (t) => 170 + 2400 * Math.exp(-t / 0.22) + 500 * Math.exp(-t / 0.9),
        (t) => smooth(0, 0.06, t) * (0.2 * Math.exp(-t / 0.25) + 0.14 * Math.exp(-t / 0.9)),
      ),
      0.03,
      0.42,
    );
  });
  for (let k = 0; k < 230; k++) {
    // earth and scrap coming down
    const at = 0.25 + 3.3 * r() ** 1.5;
    const heavy = r() ** 3;
    const level = Math.exp(-(at - 0.2) / 0.95) * (0.1 + 0.9 * heavy);
    const bit =
      r() < 0.12
        ? struck(
            [
              [r.between(500, 1500), 0.012, 0.5],
              [r.between(1600, 3100), 0.008, 0.4],
              [r.between(3200, 5200), 0.005, 0.25],
            ],
            r,
            0.15,
          )
        : filter(
            make(0.05, (t) => r.normal() * Math.exp(-t / (0.0025 + 0.008 * heavy))),
            "band",
            2600 * (1 - heavy) + 240,
            0.8,
          );
    pan(x, bit, at, 0.2 * level, r.between(-0.85, 0.85));
  }
  const heard = inPlace(x, COUNTRY, 1.5, r);
  // no microphone takes a blast whole: the first moments are pressed together
  return eachEar(normalise(heard, "peak", 3.2), (s) => saturate(s, 1));
}

/**
 * The push of a heavy bomb in the chest: a pressure wave that sinks to its last note, with overtones so that
 * small speakers carry it too, and ground that rolls on.
 * @param note Hz
 * @param ring seconds
 * @param length seconds
 */
function thump(name: string, note: number, ring: number, length: number) {
  const r = random(name);
  const roll = drift(2 ** 18, 2, 20, r, 0.4);
  const sink = (f: number, from: number, fall: number, fade: number) => {
    let a = 0;
    return make(length, (t, i) => {
      a += (TAU * f * (1 + from * Math.exp(-t / fall) + 0.05 * roll[i])) / RATE;
      return (
        Math.sin(a) * Math.exp(-t / fade) * smooth(0, 0.014, t) * (1 + 0.25 * roll[i] * smooth(0.1, 0.3, t))
      );
    });
  };
  const wave = mix(sink(note, 1.4, 0.09, ring), sink(note * 2.3, 0.9, 0.04, ring * 0.3), 0, 0.9);
  const x = saturate(wave, 2.1).map((v) => 1.25 * v);
  const ground = filter(filter(white(x.length, r), "band", note * 1.25, 2.2), "band", note * 1.5, 1.2);
  mix(
    x,
    shape(ground, (t) => smooth(0, 0.03, t) * Math.exp(-t / (ring * 1.1))),
    0,
    7,
  );
  mix(
    x,
    fireball(
      length,
      r,
      (t) => 95 + 1100 * Math.exp(-t / 0.05),
      (t) => smooth(0, 0.012, t) * (0.4 * Math.exp(-t / 0.11) + 0.1 * Math.exp(-t / (ring * 1.4))),
    ),
    0,
    0.8,
  );
  return inPlace(
    x,
    {
      decay: [
        [40, 1.4],
        [200, 1.2],
        [1000, 0.6],
      ],
      delay: 0.04,
      swell: 0.06,
      dark: 6,
    },
    0.22,
    r,
  );
}

/** Forty bomblets in eight tenths of a second, the nearest first, over ground that answers. */
function clusterBombs() {
  const r = random("cluster-bombs");
  const L = 2.9;
  const x: Stereo = [new Float64Array(samples(L)), new Float64Array(samples(L))];
  for (let k = 0; k < 40; k++) {
    const at = 0.003 + (0.8 * k) / 39 + (k ? r.between(-0.012, 0.012) : 0);
    const away = 1 + (0.7 * k) / 39;
    const pop = new Float64Array(samples(0.5));
    const size = r.between(0.8, 1.25);
    mix(pop, blastWave(0.0024 * size, 1.3), 0, 2);
    mix(pop, blastWave(0.0007, 1.3), 0, 1.2);
    mix(
      pop,
      breath(
        0.4,
        r,
        "low",
        (t) => 260 + (7000 / away) * Math.exp(-t / 0.016),
        (t) => Math.exp(-t / 0.028) + 0.2 * Math.exp(-t / 0.09),
      ),
      0,
      1.1,
    );
    mix(pop, thud(72 * size, 0.03, 0.5, 0.01), 0, 0.6);
    pan(
      x,
      filter(pop, "low", 15000 / away ** 2),
      at,
      (fromDecibels(r.between(-4, 1)) * (k ? 0.7 : 1)) / away,
      r.between(-0.7, 0.7),
    );
  }
  const tail = inPlace(
    eachEar(x, (s) => saturate(s, 0.6)),
    COUNTRY,
    0.5,
    r,
  );
  return eachEar(tail, (s) => shape(s, (t) => smooth(L, L - 1, t)));
}

const sounds: Record<string, Sound> = {
  crash: {
    make: crash,
    burst: -13.4,
    peak: -6,
    ramps: [0, 1.6],
    octaves: [-15, -8, -6, -6, -8, -10, -12, -15, -20, -30],
  },
  "thump-bomb-32": {
    make: () => thump("thump-bomb-32", 32, 0.5, 2.4),
    burst: -21,
    peak: -10,
    ramps: [0, 0.5],
    octaves: [-6, -4, -6, -12, -18, -25, -33, -42, -52, -64],
  },
  "thump-bomb-40": {
    make: () => thump("thump-bomb-40", 41, 0.3, 1.7),
    burst: -22,
    peak: -11,
    ramps: [0, 0.4],
    octaves: [-11, -4, -5, -10, -16, -23, -31, -40, -50, -62],
  },
  "cluster-bombs": {
    make: clusterBombs,
    burst: -30,
    peak: -17,
    octaves: [-22, -11, -7, -6, -7, -9, -10, -13, -18, -28],
  },
};

export default sounds;
