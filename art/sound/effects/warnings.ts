/**
 * Tones of the cockpit. Each has its own rhythm and its own place between 400 Hz and 2 kHz, above the engine's roar and
 * below what hurts; overtones end at 5 kHz. All go through the same small loudspeaker.
 */

import { random } from "../common/chance.js";
import { RATE, TAU } from "../common/signal.js";
import { filter, saturate } from "../synthesis/filters.js";
import { breath, crack, drift, noiseLoop } from "../synthesis/noise.js";
import { struck } from "../synthesis/pressure.js";
import { eachEar, make, mix, type Signal, type Stereo, samples, shape, smooth } from "../synthesis/signal.js";
import { inPlace } from "../synthesis/space.js";
import type { Sound } from "./sound.js";

/**
 * One note.
 * @param pitch Hz
 * @param partials levels of the overtones
 * @param edge seconds of rise and fall
 * @param ring seconds to fall to a third; without it the note is held
 */
function note(
  seconds: number,
  pitch: (t: number) => number,
  partials: number[] = [1, 0.3, 0.22, 0.06],
  edge: number = 0.006,
  ring: number = Infinity,
) {
  let a = 0;
  return make(seconds, (t) => {
    const f = pitch(t);
    a += (TAU * f) / RATE;
    let v = 0;
    partials.forEach((p, k) => {
      if ((k + 1) * f < 5000) v += p * Math.sin((k + 1) * a);
    });
    return v * smooth(0, edge, t) * smooth(seconds, seconds - edge * 1.6, t) * Math.exp(-t / ring);
  });
}

/** The loudspeaker in its panel. */
const speaker = (x: Signal, name: string): Stereo =>
  inPlace(
    filter(filter(saturate(x, 0.9), "high", 260), "low", 5200),
    {
      decay: [
        [200, 0.12],
        [1000, 0.1],
        [4000, 0.06],
      ],
      dark: 2,
    },
    0.16,
    random(name),
  );

/** Missile in the air: three urgent swoops up, close together, and again. */
function missileWarning() {
  const x = new Float64Array(samples(1.2));
  for (let k = 0; k < 6; k++) {
    const at = 0.004 + k * 0.15 + (k > 2 ? 0.1 : 0);
    mix(
      x,
      note(0.128, (t) => 880 * 2 ** (0.92 * smooth(0, 0.12, t)), [1, 0.42, 0.3, 0.14, 0.06], 0.005),
      at,
      0.6,
    );
  }
  return speaker(x, "missile-warning");
}

/** Radar lock: two short, light pips on one pitch. */
function lock() {
  const x = new Float64Array(samples(0.34));
  for (const at of [0.003, 0.098])
    mix(
      x,
      note(0.056, () => 1568, [1, 0.18, 0.08], 0.005),
      at,
      0.6,
    );
  return speaker(x, "lock");
}

/**
 * The heat seeker's growl: a rough buzz at 84 pulses a second, coloured like a throat, since the seeker's
 * spinning reticle chops what it sees. Low enough to live with, rough enough to be heard through the engine.
 */
function sidewinder() {
  const n = 2 ** 17;
  const r = random("sidewinder");
  const f = (Math.round((84 * n) / RATE) * RATE) / n;
  const shake = drift(n, 5, 60, r, 0.5);
  const slow = drift(n, 0.4, 5, r, 0.6);
  const buzz = new Float64Array(n);
  const hush = new Float64Array(n);
  const hills = [
    [420, 120, 0.45],
    [760, 120, 1],
    [1420, 200, 0.7],
    [2500, 380, 0.28],
  ];
  const partials: [number, number][] = [];
  for (let k = 2; k * f < 4200; k++) {
    const level = hills.reduce((m, [c, w, a]) => m + a * Math.exp(-(((k * f - c) / w) ** 2)), 0);
    if (level > 0.01) partials.push([k, level]);
  }
  for (let i = 0; i < n; i++) {
    const a = (TAU * f * i) / RATE + 0.16 * shake[i] + 0.5 * slow[i];
    let v = 0;
    for (const [k, level] of partials) v += level * Math.cos(k * a + 0.05 * k * k); // nearly in step: pulses, not a chord
    buzz[i] = 0.3 * v * (1 + 0.2 * shake[i]);
    hush[i] = 0.3 * Math.exp(3 * (Math.cos(a) - 1)); // breath with each pulse
  }
  const hiss = noiseLoop(
    n,
    (h) => Math.exp(-(((h - 760) / 260) ** 2)) + 0.6 * Math.exp(-(((h - 1500) / 450) ** 2)),
    r,
    () => 0,
  )[0];
  return saturate(
    buzz.map((v, i) => v + hush[i] * hiss[i]),
    0.6,
  );
}

/** A guided bomb has its target: two notes up, a fifth apart. */
function groundTargeted() {
  const x = new Float64Array(samples(0.5));
  mix(
    x,
    note(0.085, () => 740, [1, 0.25, 0.12], 0.006),
    0.003,
    0.6,
  );
  mix(
    x,
    note(0.2, () => 1109, [1, 0.25, 0.1], 0.006, 0.14),
    0.1,
    0.66,
  );
  return speaker(x, "ground-targeted");
}

/** In range: one steady, pulsing tone. */
function groundTone() {
  const x = note(0.95, () => 988, [1, 0.2, 0.16, 0.05], 0.012);
  return speaker(
    shape(x, (t) => 0.6 * (0.72 + 0.28 * Math.cos(TAU * 10.5 * t))),
    "ground-tone",
  );
}

/** A soft struck bar. */
const chime = (f: number, ring: number) => {
  const x = make(
    ring * 5,
    (t) =>
      (Math.sin(TAU * f * t) * Math.exp(-t / ring) +
        0.28 * Math.sin(TAU * 2.76 * f * t) * Math.exp(-t / (ring * 0.3)) +
        0.12 * Math.sin(TAU * 2 * f * t) * Math.exp(-t / (ring * 0.6))) *
      smooth(0, 0.003, t),
  );
  return x;
};

/** Cleared in: three soft bars, rising. */
function tankerClear() {
  const x = new Float64Array(samples(1.5));
  for (const [f, at] of [
    [523.25, 0],
    [659.26, 0.13],
    [783.99, 0.26],
  ])
    mix(x, chime(f, 0.26), at + 0.003, 0.4);
  return speaker(x, "tanker-clear");
}

/** The probe's coupling: metal on metal, a latch. */
function coupling(name: string) {
  const r = random(name);
  const x = new Float64Array(samples(1.5));
  const metal: [number, number, number][] = [
    [118, 0.05, 0.9],
    [236, 0.04, 0.6],
    [377, 0.03, 0.5],
    [602, 0.024, 0.45],
    [1010, 0.016, 0.35],
    [1690, 0.01, 0.25],
    [2730, 0.006, 0.15],
  ];
  mix(x, struck(metal, r, 0.6), 0.002, 0.55);
  mix(x, crack(0.0018, r), 0.002, 0.35);
  return { r, x };
}

/** In contact: the probe seats, the latches snap, fuel begins to run; two notes say so. */
function tankerContact() {
  const { r, x } = coupling("tanker-contact");
  mix(
    x,
    struck(
      [
        [720, 0.01, 0.5],
        [1340, 0.008, 0.45],
        [2260, 0.005, 0.3],
      ],
      r,
      0.1,
    ),
    0.075,
    0.6,
  );
  mix(
    x,
    breath(
      1.3,
      r,
      "band",
      (t) => 260 + 240 * smooth(0, 0.5, t),
      (t) => smooth(0.02, 0.25, t) * smooth(1.3, 0.5, t),
      1.4,
    ),
    0.1,
    0.42,
  );
  const metal = inPlace(
    saturate(x, 0.9),
    {
      decay: [
        [90, 0.25],
        [500, 0.2],
        [3000, 0.1],
      ],
    },
    0.35,
    r,
  );
  const tones = new Float64Array(x.length);
  mix(tones, chime(659.26, 0.12), 0.2, 0.26);
  mix(tones, chime(987.77, 0.2), 0.31, 0.28);
  return eachEar(speaker(tones, "contact"), (s, c) => s.map((v, i) => v + metal[c][i]));
}

/** Off the drogue: the latches let go, a spray of fuel, two notes down. */
function tankerDisconnect() {
  const { r, x } = coupling("tanker-disconnect");
  mix(
    x,
    breath(
      0.7,
      r,
      "band",
      (t) => 4200 * Math.exp(-t / 0.2) + 700,
      (t) => smooth(0, 0.015, t) * Math.exp(-t / 0.11),
    ),
    0.02,
    0.75,
  );
  const metal = inPlace(
    saturate(x, 0.9),
    {
      decay: [
        [90, 0.25],
        [500, 0.2],
        [3000, 0.1],
      ],
    },
    0.35,
    r,
  );
  const tones = new Float64Array(x.length);
  mix(tones, chime(880, 0.12), 0.2, 0.26);
  mix(tones, chime(587.33, 0.2), 0.31, 0.28);
  return eachEar(speaker(tones, "disconnect"), (s, c) => s.map((v, i) => v + metal[c][i]));
}

const sounds: Record<string, Sound> = {
  "missile-warning": { make: missileWarning, burst: -15.5, peak: -5, mono: true },
  lock: { make: lock, burst: -15, peak: -5, mono: true },
  sidewinder: { make: sidewinder, loop: true, loud: -19, peak: -6, mono: true },
  "ground-targeted": { make: groundTargeted, burst: -19, peak: -6, mono: true },
  "ground-tone": { make: groundTone, burst: -16, peak: -5, mono: true },
  "tanker-clear": { make: tankerClear, burst: -20, peak: -6, mono: true, ramps: [0, 0.3] },
  "tanker-contact": { make: tankerContact, burst: -18, peak: -5, mono: true, ramps: [0, 0.2] },
  "tanker-disconnect": { make: tankerDisconnect, burst: -18, peak: -5, mono: true, ramps: [0, 0.2] },
};

export default sounds;
