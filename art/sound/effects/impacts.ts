/** What rounds strike: vehicles, the jet, and the air after a glance. */

import { random } from "../common/chance.js";
import { RATE, TAU } from "../common/signal.js";
import { filter, saturate } from "../synthesis/filters.js";
import { normalise } from "../synthesis/levels.js";
import { crack, drift, white } from "../synthesis/noise.js";
import { blastWave, struck } from "../synthesis/pressure.js";
import { eachEar, make, mix, samples, shape, smooth } from "../synthesis/signal.js";
import { inPlace, place } from "../synthesis/space.js";
import { round } from "./guns.js";
import type { Sound } from "./sound.js";

/** The jet's round bursting on a vehicle: a small charge, torn plate, a spray of dirt. Many of them overlap. */
function enemyCannonHit() {
  // Each random choice below draws from this one r in turn, so adding or moving a draw shifts what
  // all later ones get.
  const r = random("enemy-cannon-hit");
  const x = new Float64Array(samples(0.6));
  mix(x, round({ blast: 0.0013, gas: 0.2, body: 1.3, dark: 1 }, r), 0.001, 1);
  const plate = Array.from(
    { length: 22 },
    () => [r.between(420, 5200), r.between(0.006, 0.035), r.between(0.1, 0.35)] as [number, number, number],
  );
  mix(x, struck(plate, r, 0.4), 0.0018, 0.3);
  // The power of 1.6 crowds the specks towards the start, and later ones are weaker. With r() at
  // 0.5, at is 0.02 + 0.4 * 0.33 = 0.152 s, where the gain is at most 0.5 * 0.28 = 0.14.
  for (let k = 0; k < 46; k++) {
    const at = 0.02 + 0.4 * r() ** 1.6;
    const f = r.between(700, 4200);
    mix(x, filter(crack(0.0022, r), "band", f, 1.2), at, 0.5 * Math.exp(-at / 0.12) * r());
  }
  return inPlace(
    saturate(x, 1.1),
    {
      decay: [
        [80, 0.6],
        [500, 0.5],
        [4000, 0.25],
      ],
      delay: 0.008,
    },
    0.3,
    r,
  );
}

/** A round going through the jet's skin: crack, the panel's drum, torn edge, things rattling behind it. */
function cannonImpact() {
  const r = random("cannon-impact");
  const x = new Float64Array(samples(0.75));
  mix(x, crack(0.0016, r), 0.001);
  // many short, unrelated partials: sheet metal, not a bell
  const panel = Array.from({ length: 34 }, (_, k) => {
    // Steps of 12.5% run from 88 Hz to about 4290 Hz at k = 33. The jitter of 5% either way is too
    // small for neighbours to change places: 1.05 stays below 1.125 * 0.95 = 1.069.
    const f = 88 * 1.125 ** k * r.between(0.95, 1.05);
    // Higher partials die sooner and are weaker. At 88 Hz the second number is about 0.039 and the
    // level factor 1; at 4290 Hz they are about 0.0044 and 0.2.
    return [f, 0.05 / (1 + f / 260) + 0.0015, r.between(0.5, 1) * Math.min(1, 300 / f) ** 0.6] as [
      number,
      number,
      number,
    ];
  });
  mix(x, struck(panel, r, 0.5), 0.001, 0.5);
  const [crush] = place(
    {
      decay: [
        [80, 0.22],
        [400, 0.15],
        [2000, 0.09],
        [6000, 0.05],
      ],
      swell: 0.0004,
      dark: 1,
    },
    r,
  );
  // normalise takes a pair, so the single channel is passed twice and one result kept.
  mix(x, normalise([crush, crush], "peak", 1.5)[0], 0.001);
  mix(
    x,
    shape(
      filter(white(samples(0.3), r), "band", (t) => 2600 * Math.exp(-t / 0.05) + 500, 0.9),
      (t) => Math.exp(-t / 0.035),
    ),
    0.002,
    1.1,
  );
  for (let k = 0; k < 9; k++) {
    const at = 0.05 + 0.3 * r() ** 1.3;
    const bit = struck(
      [
        [r.between(900, 1900), 0.007, 0.5],
        [r.between(2100, 4200), 0.004, 0.4],
        [r.between(300, 600), 0.009, 0.4],
      ],
      r,
      0.08,
    );
    mix(x, bit, at, 0.45 * Math.exp(-at / 0.14) * r());
  }
  return inPlace(
    saturate(x, 1.2),
    {
      decay: [
        [90, 0.28],
        [500, 0.22],
        [3000, 0.1],
      ],
    },
    0.4,
    r,
  );
}

/**
 * A round glancing off and tumbling away: the hit, then a torn whistle that falls and flutters as it turns over.
 * @param k which one
 */
function ricochet(k: number) {
  const r = random(`ricochet${k}`);
  const L = r.between(0.75, 1.25);
  // One starting pitch for each k from 1 to 7. A k outside that range gives undefined here and NaN
  // in all that follows, so this list and the loop that registers the sounds must grow together.
  const from = [2900, 1750, 3500, 2250, 1350, 2650, 3950][k - 1];
  const to = from * r.between(0.3, 0.5);
  const rise = k % 3 === 0 ? 0.16 : 0; // some come past first
  const turn = r.between(34, 95);
  // whistle reads this by sample index, so it must outlast the longest L: 1.25 s is 60,000 samples
  // at 48 kHz, and there are 65,536 here.
  const slow = drift(2 ** 16, 3, 70, r, 0.6);
  let a = 0;
  let b = 0;
  // Falls from "from" towards "to"; with 2900, 1000 and L = 1 it has reached about 1700 Hz at 0.38
  // s. Where rise is set, a hump centred on 0.1 s lifts it by up to 16%.
  const pitch = (t: number) =>
    (to + (from - to) * Math.exp(-t / (L * 0.38))) * (1 + rise * Math.exp(-(((t - 0.1) / 0.07) ** 2)));
  const flutter = (t: number) => 0.62 + 0.38 * Math.sin(b) * Math.exp(-t / L);
  // Both phases are running sums, because the frequency changes with every sample and f * t would
  // give the wrong pitch.
  const whistle = make(L, (t, i) => {
    const f = pitch(t) * (1 + 0.012 * slow[i]);
    a += (TAU * f) / RATE;
    b += (TAU * turn * Math.exp(-t / L)) / RATE;
    return (
      flutter(t) * (Math.sin(a + 0.5 * Math.sin(b)) + 0.28 * Math.sin(2 * a + 1) + 0.1 * Math.sin(3.02 * a))
    );
  });
  // The narrow band follows the whistle's own pitch, so the noise sounds as part of it; rush sits
  // 1.6 times higher and is far broader.
  const torn = filter(white(samples(L), r), "band", pitch, 14);
  const rush = filter(white(samples(L), r), "band", (t) => pitch(t) * 1.6, 1.4);
  const fly = whistle.map((v, i) => {
    const t = i / RATE;
    return (
      (0.34 * v + 1.5 * torn[i] * flutter(t) + 0.1 * rush[i]) *
      smooth(0, 0.018, t) *
      Math.exp(-t / (L * 0.34)) *
      smooth(L, L * 0.75, t)
    );
  });
  const x = new Float64Array(samples(L + 0.35));
  mix(x, fly, 0.004, 0.8);
  mix(x, crack(0.0018, r), 0, 0.55);
  const metal = k % 2 ? 0.5 : 0.12;
  const spang = struck(
    [
      [r.between(700, 900), 0.016, 0.6],
      [r.between(1500, 2100), 0.013, 0.5],
      [r.between(2900, 3900), 0.009, 0.4],
    ],
    r,
    0.2,
  );
  mix(x, spang, 0.001, metal);
  mix(x, blastWave(0.0018), 0, 0.5);
  const wide = inPlace(
    x,
    {
      decay: [
        [100, 0.9],
        [800, 0.9],
        [4000, 0.5],
      ],
      delay: 0.012,
      echoes: [
        [0.13, 0.3, 3000],
        [0.24, 0.2, 2200],
      ],
    },
    0.32,
    r,
  );
  // Odd k fades channel 0 from 1 to 0.65 over the flight while channel 1 grows to 1.35; even k
  // does the reverse. Both start level, so the hit itself stays central.
  const side = k % 2 ? 1 : -1; // it leaves to one side
  return eachEar(wide, (s, c) => shape(s, (t) => 1 - 0.35 * smooth(0, L, t) * (c === 0 ? side : -side)));
}

/**
 * makeEffect balances the octaves first, then sets the level by burst, then limits to peak. The
 * ricochets added below give no octaves and so skip the balancing.
 */
const sounds: Record<string, Sound> = {
  "enemy-cannon-hit": {
    make: enemyCannonHit,
    burst: -22,
    peak: -8,
    octaves: [-30, -16, -8, -7, -7, -8, -9, -11, -15, -24],
  },
  "cannon-impact": {
    make: cannonImpact,
    burst: -15,
    peak: -4,
    octaves: [-24, -10, -6, -6, -7, -9, -11, -14, -19, -28],
  },
};
for (let k = 1; k <= 7; k++) sounds[`ricochet${k}`] = { make: () => ricochet(k), burst: -21, peak: -9 };

export default sounds;
