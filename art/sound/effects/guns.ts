/** Guns and what their rounds strike. */

import { type Random, random } from "../common/chance.js";
import { fromDecibels, RATE, TAU } from "../common/signal.js";
import { filter, saturate, tone } from "../synthesis/filters.js";
import { normalise } from "../synthesis/levels.js";
import { crack, drift, noiseLoop, white } from "../synthesis/noise.js";
import { blastWave, struck } from "../synthesis/pressure.js";
import { eachEar, make, mix, pan, type Stereo, samples, shape, smooth } from "../synthesis/signal.js";
import { convolve, inPlace, place } from "../synthesis/space.js";
import type { Sound } from "./sound.js";

interface Gun {
  /** Seconds of overpressure: a bigger bore, a longer wave. */
  blast: number;
  /** Seconds for the gas's notes round 400 Hz to fall by 60 dB, and its level. */
  gas: number;
  body: number;
  /** By how much its highs are weaker, dB an octave. */
  dark?: number;
  /** Level of the metal at work. */
  breech?: number;
}

/**
 * One round leaving a barrel: the blast wave, then the burning gas, each octave of it dying at its own pace.
 */
function round({ blast, gas, body, dark = 1.5, breech = 0 }: Gun, r: Random) {
  const g = gas * r.between(0.9, 1.1);
  const [x] = place(
    {
      decay: [
        [60, 1.5 * g],
        [400, g],
        [1500, 0.6 * g],
        [6000, 0.3 * g],
      ],
      swell: 0.0004,
      dark,
    },
    r,
  );
  const loudest = x.reduce((m, v) => Math.max(m, Math.abs(v)), 0);
  for (let i = 0; i < x.length; i++) x[i] *= body / loudest;
  mix(x, blastWave(blast * r.between(0.93, 1.07), 1.2), 0, 1);
  mix(x, blastWave(blast * 0.3, 1.2), 0, 0.7);
  if (breech)
    mix(
      x,
      struck(
        [
          [1290, 0.004, 0.5],
          [2180, 0.003, 0.4],
          [3370, 0.002, 0.35],
          [640, 0.006, 0.4],
        ],
        r,
        0.04,
      ),
      0.0015,
      breech,
    );
  return x;
}

/**
 * The jet's gun: four barrels, 4,220 rounds a minute. Each barrel has a voice of its own; the gun bay and the
 * open air answer; the drive whirs.
 */
function cannon() {
  const n = 2 ** 17;
  const shots = 192;
  const r = random("cannon");
  const x: Stereo = [new Float64Array(n), new Float64Array(n)];
  const one = { blast: 0.0008, gas: 0.07, body: 1.1, dark: 1, breech: 0.12 };
  const barrels = [0, 1, 2, 3].map((b) => ({
    level: fromDecibels([0, -0.9, 0.6, -0.5][b]),
    voice: round(one, r),
  }));
  for (let s = 0; s < shots; s++) {
    const { level, voice } = barrels[s % 4];
    const shot = mix(
      voice.map((v) => 0.68 * v),
      round(one, r),
      0,
      0.46,
    );
    pan(
      x,
      shot,
      (s * n) / shots / RATE + r.between(-0.00012, 0.00012),
      level * fromDecibels(r.between(-0.8, 0.8)),
      r.between(-0.12, 0.12),
      true,
    );
  }
  const drive = noiseLoop(
    n,
    (f) => [1125, 2250, 562].reduce((m, c, i) => m + [1, 0.5, 0.6][i] * Math.exp(-(((f - c) / 14) ** 2)), 0),
    r,
  );
  const bay = place(
    {
      decay: [
        [90, 0.12],
        [350, 0.12],
        [1500, 0.07],
        [6000, 0.035],
      ],
      dark: 1,
    },
    r,
  );
  const open = place(
    {
      decay: [
        [80, 1.1],
        [500, 0.9],
        [3000, 0.4],
      ],
      delay: 0.03,
      dark: 3,
    },
    r,
  );
  return eachEar(x, (s, c) => {
    const near = convolve(s, bay[c], true);
    const far = convolve(s, open[c], true);
    const y = saturate(
      s.map((v, i) => v + 0.6 * near[i] + 0.3 * far[i] + 0.05 * drive[c][i]),
      0.6,
    );
    return tone(tone(y, "bell", 420, 2.5, 0.6), "highShelf", 7000, -2);
  });
}

interface Distance {
  /** The highest notes that it lets through, Hz. */
  cut: number;
  /** Levels of the rounds' own shock wave and of the echo. */
  snap: number;
  air: number;
  /** Seconds until a twin barrel fires. */
  second?: number;
}

/**
 * An enemy gun's second of fire. Clips follow each other with 20 ms of overlap, so the clip is a loop that has
 * its first 20 ms again at its end, with ramps that add up to one.
 * @param seconds from the first shot to the next clip's first
 */
function enemyGun(
  name: string,
  shots: number,
  seconds: number,
  gun: Gun,
  { cut, snap, air, second = 0 }: Distance,
) {
  const n = samples(seconds);
  const fade = samples(0.02);
  const r = random(name);
  const x = new Float64Array(n);
  for (let s = 0; s < shots; s++) {
    const at = 0.024 + (s * n) / shots / RATE + r.between(-0.004, 0.004);
    const level = fromDecibels(r.between(-1.2, 1.2));
    const shot = round(gun, r);
    if (second) mix(x, round(gun, r), at + second * r.between(0.85, 1.15), 0.85 * level, true);
    mix(x, shot, at, level, true);
    mix(x, filter(shot, "low", 1500), at + 0.0032, 0.5 * level, true); // off the ground
    mix(x, filter(blastWave(0.00022, 1), "low", 6500), at - 0.012, snap * level, true);
  }
  const near = filter(filter(x, "low", cut, 0.6), "high", 45);
  const land = place(
    {
      decay: [
        [60, 1.2],
        [400, 1.1],
        [2500, 0.5],
      ],
      delay: 0.02,
      dark: 4,
      echoes: [
        [0.11, 0.35, 1600],
        [0.19, 0.25, 1100],
        [0.33, 0.2, 800],
      ],
    },
    r,
  );
  return eachEar(land, (ear) => {
    const echo = convolve(near, ear, true);
    const loop = saturate(
      near.map((v, i) => v + air * echo[i]),
      0.8,
    );
    const clip = new Float64Array(n + fade);
    for (let i = 0; i < clip.length; i++)
      clip[i] = loop[i % n] * Math.min(1, i / fade, (clip.length - i) / fade);
    return clip;
  });
}

/** The jet's round bursting on a vehicle: a small charge, torn plate, a spray of dirt. Many of them overlap. */
function enemyCannonHit() {
  const r = random("enemy-cannon-hit");
  const x = new Float64Array(samples(0.6));
  mix(x, round({ blast: 0.0013, gas: 0.2, body: 1.3, dark: 1 }, r), 0.001, 1);
  const plate = Array.from(
    { length: 22 },
    () => [r.between(420, 5200), r.between(0.006, 0.035), r.between(0.1, 0.35)] as [number, number, number],
  );
  mix(x, struck(plate, r, 0.4), 0.0018, 0.3);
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
    const f = 88 * 1.125 ** k * r.between(0.95, 1.05);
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
  const from = [2900, 1750, 3500, 2250, 1350, 2650, 3950][k - 1];
  const to = from * r.between(0.3, 0.5);
  const rise = k % 3 === 0 ? 0.16 : 0; // some come past first
  const turn = r.between(34, 95);
  const slow = drift(2 ** 16, 3, 70, r, 0.6);
  let a = 0;
  let b = 0;
  const pitch = (t: number) =>
    (to + (from - to) * Math.exp(-t / (L * 0.38))) * (1 + rise * Math.exp(-(((t - 0.1) / 0.07) ** 2)));
  const flutter = (t: number) => 0.62 + 0.38 * Math.sin(b) * Math.exp(-t / L);
  const whistle = make(L, (t, i) => {
    const f = pitch(t) * (1 + 0.012 * slow[i]);
    a += (TAU * f) / RATE;
    b += (TAU * turn * Math.exp(-t / L)) / RATE;
    return (
      flutter(t) * (Math.sin(a + 0.5 * Math.sin(b)) + 0.28 * Math.sin(2 * a + 1) + 0.1 * Math.sin(3.02 * a))
    );
  });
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
  const side = k % 2 ? 1 : -1; // it leaves to one side
  return eachEar(wide, (s, c) => shape(s, (t) => 1 - 0.35 * smooth(0, L, t) * (c === 0 ? side : -side)));
}

const sounds: Record<string, Sound> = {
  cannon: {
    make: cannon,
    loop: true,
    kbits: 192,
    loud: -16.7,
    peak: -5,
    octaves: [-30, -10, -8, -6, -7, -8, -10, -12, -17, -28],
  },
  "enemy-cannon-inter-1": {
    make: () =>
      enemyGun(
        "enemy-cannon-inter-1",
        10,
        1.02,
        { blast: 0.0014, gas: 0.15, body: 1.3, dark: 1 },
        { cut: 7000, snap: 0.9, air: 0.8 },
      ),
    burst: -22,
    peak: -10,
    ramps: [0, 0],
    octaves: [-30, -17, -9, -7, -6, -7, -9, -12, -18, -30],
  },
  "enemy-cannon-inter-2": {
    make: () =>
      enemyGun(
        "enemy-cannon-inter-2",
        11,
        1.01,
        { blast: 0.0009, gas: 0.13, body: 1.2, dark: 0.8 },
        { cut: 9000, snap: 1, air: 0.7 },
      ),
    burst: -24,
    peak: -12,
    ramps: [0, 0],
    octaves: [-36, -22, -12, -8, -6, -7, -8, -10, -15, -26],
  },
  "enemy-cannon-inter-3": {
    make: () =>
      enemyGun(
        "enemy-cannon-inter-3",
        5,
        1.04,
        { blast: 0.003, gas: 0.32, body: 1.2, dark: 2 },
        { cut: 5500, snap: 0.6, air: 0.9, second: 0.062 },
      ),
    burst: -21,
    peak: -10,
    ramps: [0, 0],
    octaves: [-22, -11, -7, -6, -7, -8, -11, -15, -23, -36],
  },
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
