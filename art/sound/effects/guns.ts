/** Guns. */

import { type Random, random } from "../common/chance.js";
import { fromDecibels, RATE } from "../common/signal.js";
import { convolve } from "../synthesis/convolution.js";
import { filter, saturate, tone } from "../synthesis/filters.js";
import { noiseLoop } from "../synthesis/noise.js";
import { blastWave, struck } from "../synthesis/pressure.js";
import { eachEar, mix, pan, type Stereo, samples } from "../synthesis/signal.js";
import { place } from "../synthesis/space.js";
import type { Sound } from "./sound.js";

export interface Gun {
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
export function round({ blast, gas, body, dark = 1.5, breech = 0 }: Gun, r: Random) {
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
};

export default sounds;
