/** The carrier and the sea round it. */

import { random } from "../common/chance.js";
import { RATE, TAU } from "../common/signal.js";
import { around, filter, saturate } from "../synthesis/filters.js";
import { drift, livingNoise, spectrum } from "../synthesis/noise.js";
import { eachEar, make, pan, type Stereo, smooth } from "../synthesis/signal.js";
import type { Sound } from "./sound.js";

/** A big ship at work: turbines and reduction gear far below, fans of the vents, the propellers' slow beat, water on the hull. */
function carrier() {
  // About 10.9 s at 48 kHz. The sound loops, so each periodic part below must fit a whole number
  // of cycles into n.
  const n = 2 ** 19;
  const r = random("carrier");
  const deep = livingNoise(
    n,
    {
      shape: spectrum([
        [22, -14],
        [45, 0],
        [90, -2],
        [180, -7],
        [400, -13],
        [1000, -21],
        [3000, -34],
        [9000, -56],
      ]),
      width: (f) => smooth(70, 600, f),
      swing: () => 0.14,
      pace: [0.2, 3],
    },
    r,
  );
  const vents = livingNoise(
    n,
    {
      // A bell on an octave scale round 620 Hz. At f = 0 the logarithm is -Infinity, its square
      // Infinity and the result 0, so no special case is needed.
      shape: (f) => Math.exp(-((Math.log2(f / 620) / 1.2) ** 2)) * Math.exp(-f / 5000),
      width: () => 0.9,
      swing: () => 0.12,
      pace: [0.2, 5],
    },
    r,
  );
  const hum: Stereo = [new Float64Array(n), new Float64Array(n)];
  // Hz and level: multiples of 59, multiples of 441, and a pair near 87.5 and three times that.
  const lines = [
    [59, 0.2],
    [118, 0.22],
    [177, 0.09],
    [236, 0.1],
    [354, 0.05],
    [441, 0.075],
    [882, 0.03],
    [1323, 0.012],
    [87.5, 0.1],
    [262, 0.05],
  ];
  for (const [f0, level] of lines) {
    // Rounds to whole cycles in the loop, or the sine would jump at the seam: 59 Hz makes 644.4
    // cycles, becomes 644, and sounds at 58.96 Hz.
    const f = (Math.round((f0 * n) / RATE) * RATE) / n;
    const swell = drift(n, 0.1, 4, r);
    const bend = drift(n, 0.2, 6, r, 1);
    const p = TAU * r();
    const lag = r.between(-0.8, 0.8);
    for (let i = 0; i < n; i++) {
      const a = (TAU * f * i) / RATE + p + 0.8 * bend[i];
      // The floor of 0 keeps a deep dip in swell from turning the gain negative, which would flip
      // the phase.
      const g = level * Math.max(0, 1 + 0.35 * swell[i]);
      hum[0][i] += g * Math.sin(a);
      hum[1][i] += g * Math.sin(a + lag);
    }
  }
  // The beat is 8.4 a second, rounded for the same reason: 91.75 becomes 92 beats in the loop,
  // swinging the deep noise by 13% either way.
  const beats = Math.round((8.4 * n) / RATE);
  return eachEar(deep, (s, c) =>
    saturate(
      s.map(
        (v, i) =>
          0.5 * v * (1 + 0.13 * Math.sin((TAU * beats * i) / n)) + 0.3 * vents[c][i] + 1.3 * hum[c][i],
      ),
      0.6,
    ),
  );
}

/** The sea along the ship: seven crests in 22 s rise, break into foam and hiss away, over a steady wash. */
function waves() {
  const n = 2 ** 20;
  const L = n / RATE;
  const r = random("waves");
  const wash = livingNoise(
    n,
    {
      shape: spectrum([
        [30, -12],
        [90, -2],
        [250, 0],
        [700, -5],
        [2000, -12],
        [6000, -22],
        [14000, -40],
      ]),
      width: (f) => smooth(100, 700, f),
      swing: () => 0.22,
      pace: [0.1, 3],
    },
    r,
  );
  const foam = livingNoise(
    n,
    {
      shape: spectrum([
        [300, -22],
        [1000, -6],
        [2600, 0],
        [5200, -3],
        [9000, -11],
        [16000, -26],
      ]),
      width: () => 1,
      swing: () => 0.2,
      pace: [0.3, 14],
    },
    r,
  );
  // rise is the swell common to both ears and drives the wash and the bubbles; hiss is the foam's
  // envelope, one for each ear.
  const rise = new Float64Array(n);
  const hiss = [new Float64Array(n), new Float64Array(n)];
  for (let k = 0; k < 7; k++) {
    // Crests lie about 3.1 s apart and each moves by at most 0.22 of that, so they keep their
    // order. The first may fall before 0, which the wrap below allows.
    const peak = ((k + r.between(-0.22, 0.22)) * L) / 7;
    const size = r.between(0.65, 1.1);
    const side = r.between(-0.6, 0.6);
    const slow = r.between(0.7, 1.2);
    for (let i = 0; i < n; i++) {
      let t = i / RATE - peak;
      // Takes the distance to the nearest repeat of the crest, so its tail and its approach cross
      // the seam. With a peak at 0.3 s, the moment 21.5 s gives 21.2 - 21.85 = -0.65: already
      // climbing to the next round's crest.
      t -= L * Math.round(t / L);
      rise[i] += size * (t < 0 ? Math.exp(-((t / (1.1 * slow)) ** 2)) : Math.exp(-t / (0.9 * slow)));
      // Foam peaks 0.15 s before the crest and fades more slowly than the swell. Both branches
      // equal size at the joint, so there is no step.
      const f =
        size * (t < -0.15 ? Math.exp(-(((t + 0.15) / 0.3) ** 2)) : Math.exp(-(t + 0.15) / (1.25 * slow)));
      hiss[0][i] += f * (1 - side);
      hiss[1][i] += f * (1 + side);
    }
  }
  const x: Stereo = eachEar(wash, (s, c) =>
    s.map((v, i) => v * (0.4 + 0.75 * rise[i]) + 0.8 * foam[c][i] * (0.12 + hiss[c][i])),
  );
  for (let k = 0; k < 900; k++) {
    // bubbles and slaps
    const at = L * r();
    const f = 380 + 1900 * r() ** 2;
    const d = 0.006 + 0.012 * r();
    const p = TAU * r();
    // Bubbles take their loudness from the swell at their own moment, so rise must be complete
    // before this loop.
    const near = rise[Math.floor(at * RATE)];
    // Six decay times long, so only 0.25% is left where it is cut off. The factor with t makes the
    // pitch climb.
    const bubble = make(
      d * 6,
      (t) => Math.sin(TAU * f * t * (1 + 2.5 * t) + p) * Math.exp(-t / d) * Math.min(1, t / 0.001),
    );
    pan(x, bubble, at, 0.5 * near * r() ** 3, r.between(-0.9, 0.9), true);
  }
  return eachEar(x, (s) => around(s, (y) => filter(y, "high", 35)));
}

const sounds: Record<string, Sound> = {
  carrier: { make: carrier, loop: true, loud: -19.5, peak: -8 },
  waves: {
    make: waves,
    loop: true,
    kbits: 224,
    loud: -19.5,
    peak: -6,
    octaves: [-34, -21, -13, -9, -7, -7, -7, -8, -11, -19],
  },
};

export default sounds;
