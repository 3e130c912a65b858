/** The jet itself: engine, afterburner, the air over the airframe, and the engine dying. */

import { random } from "../common/chance.js";
import { RATE, TAU } from "../common/signal.js";
import { around, filter, saturate, tone } from "../synthesis/filters.js";
import { normalise } from "../synthesis/levels.js";
import { drift, jetNoise, livingNoise, noiseLoop, spectrum, white } from "../synthesis/noise.js";
import { steepen } from "../synthesis/pressure.js";
import { eachEar, make, mix, samples, shape, smooth } from "../synthesis/signal.js";
import { inPlace } from "../synthesis/space.js";
import type { Sound } from "./sound.js";

const N = 2 ** 19;

// 10.9 s

/** The nearest frequency with whole cycles in a loop of n samples. */
const whole = (f: number, n: number) => (Math.round((f * n) / RATE) * RATE) / n;

/**
 * Military power. Roar: the measured spectra of jet noise, big eddies near 190 Hz and small ones near 900 Hz.
 * Whine: the fan's blades at 3.07 kHz and the howl of the intake on low harmonics of the shaft. Turbulence
 * smears each line into a narrow hill, so the pitch of the throttle is heard without a whistle.
 */
function engine() {
  const r = random("engine");
  const large = jetNoise("large", 190);
  const fine = jetNoise("fine", 950);
  const shaft = 153.3;
  const blades = 20;
  /** Hz, level, width of the hill in Hz */
  const lines: [number, number, number][] = [
    [4 * shaft, 0.075, 9],
    [6 * shaft, 0.06, 12],
    [9 * shaft, 0.022, 14],
    [blades * shaft, 0.036, 16],
    [2 * blades * shaft, 0.013, 30],
    [15.4 * shaft, 0.016, 16],
    [31.3 * shaft, 0.01, 30],
  ];
  for (let k = 3; k <= 26; k++) lines.push([k * shaft, 0.014 * r.between(0.3, 1), 8]);
  const hills = (f: number) =>
    lines.reduce((m, [c, a, w]) => m + (a * Math.exp(-(((f - c) / w) ** 2))) / Math.sqrt(w), 0);
  const air = livingNoise(
    N,
    {
      shape: (f) =>
        f < 24 ? 0 : Math.hypot(large(f), 0.42 * fine(f)) * Math.min(1, (f / 45) ** 2) * Math.exp(-f / 4200),
      width: (f) => smooth(90, 900, f),
      swing: (f) => 0.12 + 0.04 * Math.log2(Math.max(1, f / 125)),
      pace: [0.3, 16],
    },
    r,
  );
  const smear = normalise(
    noiseLoop(N, hills, r, () => 0.5),
    "power",
    0.13,
  );
  const whine = [new Float64Array(N), new Float64Array(N)];
  const sway = drift(N, 0.1, 3, r, 1);
  for (const [f0, level] of lines) {
    const f = whole(f0, N);
    const k = f / shaft;
    const bend = drift(N, 0.5, 24, r, 1);
    const swell = drift(N, 0.3, 18, r, 0.4);
    const p = TAU * r();
    const lag = r.between(-0.9, 0.9);
    for (let i = 0; i < N; i++) {
      const a = (TAU * f * i) / RATE + p + k * 0.4 * sway[i] + 0.9 * bend[i];
      const g = level * Math.max(0, 1 + 0.42 * swell[i]);
      whine[0][i] += g * Math.sin(a);
      whine[1][i] += g * Math.sin(a + lag);
    }
  }
  return eachEar(air, (s, c) =>
    saturate(
      around(steepen(s, 5, 6), (y) => filter(y, "low", 5200, 0.6)).map(
        (v, i) => 0.62 * v + 1.5 * (whine[c][i] + smear[c][i]),
      ),
      0.4,
    ),
  );
}

/**
 * Afterburner. The pressure waves of the big eddies (near 105 Hz) are so strong that they lean forward into
 * shocks: the crackle. It comes in bursts. Above it the torn air of the flame.
 */
function afterburner() {
  const r = random("afterburner");
  const large = jetNoise("large", 105);
  const fine = jetNoise("fine", 620);
  const waves = noiseLoop(
    N,
    (f) => (f < 22 ? 0 : large(f)),
    r,
    (f) => 0.9 * smooth(60, 400, f),
  );
  const bursts = drift(N, 3, 45, r, 0.25);
  const slow = drift(N, 0.2, 3, r);
  const tear = livingNoise(
    N,
    {
      shape: (f) => Math.min(1, (f / 260) ** 1.5) * fine(f) * Math.exp(-f / 6500),
      width: (f) => smooth(200, 1500, f),
      swing: () => 0.25,
      pace: [1, 30],
    },
    r,
  );
  return eachEar(waves, (s, c) => {
    const strong = s.map((v, i) => v * Math.exp(0.3 * bursts[i] + 0.1 * slow[i]));
    const lean = around(steepen(strong, 27, 24), (y) => filter(y, "low", 6000, 0.6)); // the air rounds off the shocks
    return saturate(
      lean.map((v, i) => v + 0.29 * tear[c][i] * (0.35 + 0.65 * Math.min(3, Math.abs(lean[i])))),
      0.25,
    );
  });
}

/**
 * The rush of air over the airframe: turbulence, gusts, and the hollow notes of gaps and edges that wander
 * with the flow. Even enough to be entered at any point.
 */
function wind() {
  const n = 2 ** 20;
  const r = random("wind");
  const rush = livingNoise(
    n,
    {
      shape: spectrum([
        [25, -16],
        [60, -3],
        [160, 0],
        [420, -3.5],
        [1000, -8],
        [2400, -16],
        [5000, -29],
        [9000, -46],
        [16000, -70],
      ]),
      width: (f) => 0.25 + 0.75 * smooth(120, 900, f),
      swing: (f) => 0.2 + 0.03 * Math.log2(Math.max(1, f / 60)),
      pace: [0.12, 3.5],
    },
    r,
  );
  for (const [low, high, q, level] of [
    [260, 520, 5, 0.42],
    [620, 1180, 7, 0.26],
    [1500, 2700, 6, 0.12],
  ]) {
    const path = drift(n, 0.05, 1.4, r, 1);
    const swell = drift(n, 0.1, 3, r);
    const mid = Math.sqrt(low * high);
    const span = Math.log(high / low) / 2;
    for (const c of [0, 1]) {
      const lead = samples(1);
      const hiss = noiseLoop(n, (f) => (f > 80 && f < 6000 ? 1 : 0), r)[0];
      const note = around(hiss, (y) =>
        filter(y, "band", (_, i) => mid * Math.exp(span * 0.6 * path[(i - lead + n) % n]), q),
      );
      for (let i = 0; i < n; i++) rush[c][i] += level * 3.4 * note[i] * Math.max(0, 0.6 + 0.45 * swell[i]);
    }
  }
  return rush;
}

/** Fuel gone: the flame stumbles and goes out with a few dull bangs, then the turbine runs down. 4.3 s. */
function flameout() {
  const r = random("flameout");
  const L = 4.3;
  const n = samples(L);
  const x = new Float64Array(n);
  for (const [at, level, f] of [
    [0.02, 1, 74],
    [0.13, 0.55, 88],
    [0.21, 0.8, 66],
    [0.42, 0.4, 92],
  ]) {
    const bang = make(
      0.5,
      (t) =>
        Math.sin(TAU * (f * t + 0.9 * (1 - Math.exp(-t / 0.02)))) *
        Math.exp(-t / 0.07) *
        Math.min(1, t / 0.002),
    );
    const puff = shape(
      filter(
        filter(white(samples(0.5), r), "low", (t) => 250 + 3200 * Math.exp(-t / 0.03)),
        "high",
        70,
      ),
      (t) => Math.exp(-t / 0.06) * Math.min(1, t / 0.001),
    );
    mix(x, bang, at, 0.5 * level);
    mix(x, puff, at, 0.9 * level);
  }
  const turn = (t: number) => 0.1 + 0.9 * Math.exp(-t / 1.35); // the shaft's speed
  const flutter = drift(2 ** 18, 1, 30, r, 0.7);
  let a = 0;
  const whine = make(L, (t, i) => {
    a += (TAU * 148 * turn(t) * (1 + 0.0015 * flutter[i])) / RATE;
    const live = Math.exp(-t / 1.7) * smooth(0, 0.15, t) * (1 + 0.25 * flutter[(i * 3) % flutter.length]);
    return (
      live *
      (0.24 * Math.sin(12 * a) +
        0.1 * Math.sin(24 * a + 1) +
        0.13 * Math.sin(7 * a) +
        0.075 * Math.sin(19.2 * a) +
        0.075 * Math.sin(3 * a))
    );
  });
  const breath = white(n, r);
  const roar = filter(
    filter(breath, "low", (t) => 90 + 1500 * turn(t) ** 2, 0.8),
    "high",
    45,
  );
  const hiss = filter(breath, "band", (t) => 350 + 2600 * turn(t), 0.9);
  for (let i = 0; i < n; i++) {
    const t = i / RATE;
    x[i] +=
      whine[i] +
      (0.85 * roar[i] * Math.exp(-t / 0.9) + 0.3 * hiss[i] * Math.exp(-t / 1.4)) * smooth(0, 0.05, t);
  }
  const y = inPlace(
    saturate(x, 0.9),
    {
      decay: [
        [60, 0.9],
        [500, 0.7],
        [4000, 0.35],
      ],
    },
    0.35,
    r,
  );
  return eachEar(y, (s) =>
    tone(
      shape(s, (t) => smooth(L, L - 0.9, t)),
      "lowShelf",
      120,
      -1,
    ),
  );
}

const sounds: Record<string, Sound> = {
  engine: { make: engine, loop: true, kbits: 192, loud: -17.5, peak: -5 },
  afterburner: {
    make: afterburner,
    loop: true,
    kbits: 192,
    loud: -21.5,
    peak: -10,
    octaves: [-17, -8.5, -5.5, -6, -7.5, -9, -11.5, -14, -20, -31],
  },
  wind: { make: wind, loop: true, loud: -27, peak: -11 },
  flameout: { make: flameout, burst: -12, peak: -3 },
};

export default sounds;
