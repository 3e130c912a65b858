/** Rain and thunder. */

import { random } from "../common/chance.js";
import { RATE, TAU } from "../common/signal.js";
import { filter, saturate } from "../synthesis/filters.js";
import { normalise } from "../synthesis/levels.js";
import { drift, livingNoise, spectrum } from "../synthesis/noise.js";
import { clamp, eachEar, make, mix, pan, type Stereo, samples, shape, smooth } from "../synthesis/signal.js";
import { inPlace } from "../synthesis/space.js";
import type { Sound } from "./sound.js";

/**
 * Rain: the wash of countless far drops and, in front of it, single ones, each a tick with a little body.
 * @param drops near ones a second
 * @param low level of the deep roar
 * @param wash spectrum of the far drops
 * @param front level of the near ones
 */
function rain(name: string, drops: number, low: number, wash: [number, number][], front: number) {
  const n = 2 ** 19;
  const r = random(name);
  const far = livingNoise(
    n,
    {
      shape: spectrum(wash),
      width: (f) => 0.4 + 0.6 * smooth(200, 1200, f),
      swing: () => 0.1,
      pace: [0.15, 3],
    },
    r,
  );
  const roar = livingNoise(
    n,
    {
      shape: (f) => (f < 40 ? 0 : 1 / (1 + (f / 260) ** 2)),
      width: (f) => smooth(90, 600, f),
      swing: () => 0.16,
      pace: [0.2, 5],
    },
    r,
  );
  const x: Stereo = eachEar(far, (s, c) => s.map((v, i) => v + low * roar[c][i]));
  const kinds = Array.from({ length: 40 }, () => {
    const f = 900 + 4600 * r() ** 1.3;
    const d = 0.0007 + 0.0035 * r() ** 2;
    const body = 260 + 700 * r();
    return make(
      0.02,
      (t) =>
        Math.min(1, t / 0.0002) *
        (0.6 * r.normal() * Math.exp(-t / (d * 0.6)) +
          Math.sin(TAU * f * t) * Math.exp(-t / d) +
          0.5 * Math.sin(TAU * body * t) * Math.exp(-t / 0.0035)),
    );
  });
  const gusts = drift(n, 0.1, 1.5, r);
  for (let k = 0; k < (drops * n) / RATE; k++) {
    const at = (n / RATE) * r();
    const level = front * (0.06 + r() ** 7) * Math.max(0.2, 1 + 0.2 * gusts[Math.floor(at * RATE)]);
    pan(x, kinds[Math.floor(r() * kinds.length)], at, level, r.between(-1, 1), true);
  }
  return x;
}

interface Lightning {
  /** Metres from the listener to its foot. */
  away: number;
  /** Seconds of the file. */
  length: number;
  branches: number;
  /** Level of the echoes. */
  wet: number;
  /** How the channel runs off, 0 upright to 1. */
  lean: number;
}

/**
 * Thunder. A crooked channel kilometres long is heated at once; each stretch of it sends a wave with a steep
 * front, and they arrive one after the other as the channel runs away from the listener. Stretches lying across
 * the line of hearing arrive together: the claps. Distance takes the highs; hills and clouds send it back.
 */
function thunder(name: string, { away, length, branches, wet, lean }: Lightning) {
  const r = random(name);
  const n = samples(length);
  const stretches: { d: number; a: number; side: number }[] = [];
  const channel = (p: number[], way: number[], run: number, power: number) => {
    let [x, y, z] = p;
    const go = way.slice();
    for (let s = 0; s < run; s += 6) {
      if (r() < 0.045) for (let k = 0; k < 3; k++) go[k] = way[k] + r.between(-0.95, 0.95); // a bend every 130 m
      const step = go.map((g) => g + r.between(-0.75, 0.75));
      const l = Math.hypot(...step) / 6;
      x += step[0] / l;
      y += step[1] / l;
      z = Math.max(5, z + step[2] / l);
      const d = Math.hypot(x, y, z);
      // a stretch sends most of its wave sideways
      const along = Math.abs(x * step[0] + y * step[1] + z * step[2]) / (d * l * 6);
      stretches.push({ d, a: (power * (1 - 0.75 * along)) / d, side: y / Math.hypot(x, y, 200) });
    }
    return [x, y, z];
  };
  const turn = TAU * r();
  const run = [lean * Math.cos(turn) + 0.35 * lean, 1.3 * lean * Math.sin(turn), 1 - 0.5 * lean];
  channel([away, 0, 5], run, 3200 + 3000 * lean, 1);
  channel([away + 900 * lean, 300, 2300], [0.9, r.between(-0.5, 0.5), r.between(-0.1, 0.25)], 3800, 0.7); // inside the cloud
  for (let b = 0; b < branches; b++) {
    const from = [away + r.between(-60, 260), r.between(-200, 200), r.between(250, 1700)];
    channel(
      from,
      [r.between(-0.4, 1), r.between(-1, 1), r.between(-0.7, 0.2)],
      r.between(200, 900),
      r.between(0.25, 0.6),
    );
  }
  const first = Math.min(...stretches.map((s) => s.d));
  const x: Stereo = [new Float64Array(n), new Float64Array(n)];
  const groups = 12;
  const reach = 340 * length * 0.8;
  for (let g = 0; g < groups; g++) {
    const from = first + (reach * g * g) / groups ** 2;
    const to = first + (reach * (g + 1) ** 2) / groups ** 2;
    const middle = (from + to) / 2;
    // an N-wave that has grown longer on its way, and air that has swallowed its edge
    const long = 0.0022 + 0.0000022 * middle;
    const wave = make(long * 2, (t) => 1 - t / long);
    const cut = clamp(6200 * (420 / middle) ** 1.05, 150, 9000);
    const part: Stereo = [new Float64Array(n), new Float64Array(n)];
    for (const { d, a, side } of stretches) {
      if (d < from || d >= to) continue;
      part.forEach((p, c) => {
        // a stretch on the left is louder and 0.4 ms earlier there
        const s = c === 0 ? side : -side;
        mix(p, wave, 0.006 + (d - first) / 340 - 0.0002 * s, a * (1 + 0.6 * s));
      });
    }
    for (const c of [0, 1]) mix(x[c], filter(filter(part[c], "low", cut, 0.6), "low", cut * 2.2, 0.6));
  }
  const clear = eachEar(x, (s) => filter(s, "high", 22));
  const body = eachEar(normalise(clear, "peak", 2.6), (s) => saturate(s, 1));
  const rumble = drift(2 ** 20, 0.4, 9, r, 0.4);
  const y = inPlace(
    body,
    {
      decay: [
        [40, 7],
        [150, 5.5],
        [500, 3.2],
        [2000, 1.4],
      ],
      delay: 0.12,
      swell: 0.7,
      dark: 5,
      echoes: [
        [0.6, 0.14, 420],
        [1.15, 0.12, 330],
        [1.9, 0.1, 260],
      ],
    },
    wet,
    r,
  );
  return eachEar(y, (s) =>
    shape(s, (t, i) => (1 + 0.22 * rumble[i] * smooth(0.8, 2, t)) * smooth(length, length * 0.62, t)),
  );
}

const NEAR = [-15, -8, -6, -7, -9, -12, -15, -19, -26, -40];

const MIDDLE = [-12, -6, -6, -7, -11, -16, -22, -30, -42, -60];

const FAR = [-9, -5, -6, -9, -15, -23, -34, -50, -70, -80];

const peal = (name: string, o: Lightning, burst: number, octaves: number[]): Sound => ({
  make: () => thunder(name, o),
  burst,
  peak: octaves === NEAR ? -3 : -4,
  octaves,
  ramps: [octaves === FAR ? 0.05 : 0, 1.5],
});

const sounds: Record<string, Sound> = {
  rain: {
    make: () =>
      rain(
        "rain",
        260,
        0.22,
        [
          [150, -22],
          [500, -11],
          [1500, -4],
          [3500, 0],
          [7000, -3],
          [12000, -11],
          [17000, -24],
        ],
        2.2,
      ),
    loop: true,
    loud: -24,
    peak: -6,
    kbits: 256,
  },
  "rain-heavy": {
    make: () =>
      rain(
        "rain-heavy",
        900,
        0.62,
        [
          [100, -14],
          [300, -6],
          [900, -1],
          [2400, 0],
          [6000, -4],
          [12000, -13],
          [17000, -26],
        ],
        1.7,
      ),
    loop: true,
    loud: -21,
    peak: -5,
    kbits: 256,
  },
  "thunder-near": peal(
    "thunder-near",
    { away: 330, length: 10, branches: 6, wet: 0.5, lean: 0.3 },
    -12,
    NEAR,
  ),
  "thunder-near-2": peal(
    "thunder-near-2",
    { away: 520, length: 11, branches: 9, wet: 0.55, lean: 0.55 },
    -13,
    NEAR,
  ),
  "thunder-near-3": peal(
    "thunder-near-3",
    { away: 800, length: 11, branches: 4, wet: 0.6, lean: 0.2 },
    -13,
    NEAR,
  ),
  "thunder-far": peal("thunder-far", { away: 4200, length: 13, branches: 7, wet: 1, lean: 0.7 }, -15, FAR),
  "thunder-far-2": peal(
    "thunder-far-2",
    { away: 6000, length: 14, branches: 10, wet: 1.1, lean: 0.9 },
    -16,
    FAR,
  ),
  "thunder-far-3": peal(
    "thunder-far-3",
    { away: 5000, length: 12, branches: 3, wet: 1, lean: 0.45 },
    -15,
    FAR,
  ),
  thunder: peal("thunder", { away: 1800, length: 12, branches: 6, wet: 0.75, lean: 0.5 }, -14, MIDDLE),
  "thunder-2": peal("thunder-2", { away: 2600, length: 12, branches: 8, wet: 0.8, lean: 0.7 }, -14, MIDDLE),
};

export default sounds;
