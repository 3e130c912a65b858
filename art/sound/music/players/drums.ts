/** The dusty kit: recorded drums, some turned down in pitch. */

import { biquad, filterOne } from "../../common/biquad.js";
import type { Chance } from "../../common/chance.js";
import { readSound } from "../../common/files.js";
import { RATE, TAU } from "../../common/signal.js";
import { type Stereo, silence } from "../desk/sound.js";
import type { Hit } from "../score/read.js";
import { around, type Stage } from "./stage.js";

/** Where Debian's package sonic-pi-samples puts them. */
const RECORDINGS = "/usr/share/sonic-pi/samples";

/**
 * One recording as the kit plays it. Two drums may share a file and differ only in these numbers,
 * as the snare and its ghost do.
 */
interface Drum {
  file: string;
  gain: number;
  /**
   * Rate at which the recording is read: below 1 it sounds lower and lasts longer, above 1 higher
   * and shorter, as for the rim at 1.5.
   */
  speed: number;
  /** Behind the beat, milliseconds. */
  late: number;
  /** Between the speakers, -1 to 1. */
  place: number;
  /** Its low-pass, hertz, and what its highs gain, dB. */
  low: number;
  lift?: number;
}

const KIT: Readonly<Record<string, Drum>> = {
  kick: { file: "drum_bass_soft", gain: 0.95, speed: 0.96, late: 0, place: 0, low: 5200 },
  snare: { file: "drum_snare_soft", gain: 2.1, speed: 0.93, late: 13, place: 0.04, low: 9500, lift: 5 },
  ghost: { file: "drum_snare_soft", gain: 0.85, speed: 0.98, late: 8, place: 0.08, low: 5200, lift: 4 },
  rim: { file: "elec_wood", gain: 0.9, speed: 1.5, late: 10, place: -0.2, low: 7000 },
  snap: { file: "perc_snap", gain: 0.3, speed: 0.9, late: 6, place: -0.1, low: 9000 },
  hat: { file: "drum_cymbal_closed", gain: 0.42, speed: 0.92, late: 3, place: 0.28, low: 11000 },
  pedal: { file: "drum_cymbal_pedal", gain: 0.38, speed: 0.95, late: 5, place: 0.28, low: 10000 },
  open: { file: "drum_cymbal_open", gain: 0.22, speed: 0.96, late: 4, place: 0.3, low: 10000 },
  ride: { file: "drum_cymbal_soft", gain: 0.34, speed: 0.85, late: 4, place: -0.34, low: 9500 },
  crash: { file: "drum_splash_soft", gain: 0.5, speed: 0.72, late: 0, place: 0.2, low: 9000 },
  tom: { file: "drum_tom_mid_soft", gain: 0.7, speed: 0.9, late: 6, place: 0.22, low: 6000 },
  low: { file: "drum_tom_lo_soft", gain: 0.8, speed: 0.88, late: 6, place: -0.22, low: 6000 },
};

/**
 * Each file is read once and its samples are shared by later strokes, so a stroke has to work on a
 * copy.
 */
const recordings = new Map<string, Float32Array>();

function recording(file: string): Float32Array {
  let sound = recordings.get(file);
  if (!sound) {
    [sound] = readSound(`${RECORDINGS}/${file}.flac`);
    recordings.set(file, sound);
  }
  return sound;
}

/** The kick's deep part, the same in every track: a sine that falls to 53 hertz. */
function deepKick(strength: number): Float32Array {
  const seconds = 0.42;
  let phase = 0;
  return Float32Array.from({ length: Math.round(seconds * RATE) }, (_, i) => {
    const t = i / RATE;
    // The phase is summed step by step because the pitch keeps moving: 153 hertz at the start,
    // about 90 after 26 ms.
    phase += (TAU * (53 + 100 * Math.exp(-t / 0.026))) / RATE;
    // A rise of 1.2 ms and a fade over the last 50 ms bring both ends to zero, so that neither
    // clicks.
    const edges = Math.min(1, t / 0.0012) * Math.min(1, (seconds - t) / 0.05);
    return Math.sin(phase) * edges * Math.exp(-t / (0.085 + 0.045 * strength)) * strength * 0.56;
  });
}

/** One stroke, at most so many samples long. Soft strokes are duller, as on a real drum. */
function stroke(
  { file, gain, low, lift }: Drum,
  strength: number,
  speed: number,
  most: number,
): Float32Array {
  const sound = recording(file);
  // One sample is held back so that `k + 1` stays inside the recording: 1000 samples at speed 1.5
  // give 665, and the last reads 996 and 997. A negative `most`, from a hit after the end of the
  // part, gives an empty stroke.
  const length = Math.max(0, Math.min(Math.floor(sound.length / speed) - 1, most));
  const one = Float32Array.from({ length }, (_, i) => {
    const k = Math.floor(i * speed);
    return (sound[k] + (i * speed - k) * (sound[k + 1] - sound[k])) * gain * strength ** 1.35;
  });
  filterOne(one, biquad("low", low * (0.45 + 0.55 * strength)));
  if (lift) filterOne(one, biquad("highShelf", 1600, 0.7, lift));
  return one;
}

export function dustyKit(hits: readonly Hit[], { clock, chance, samples }: Stage): Stereo {
  const out = silence(samples);
  for (const hit of hits) {
    const drum = KIT[hit.drum];
    const isKick = hit.drum === "kick";
    // The kick stays steady: what pulses on the screen follows it.
    const human: Chance = isKick ? () => 0.5 : chance;
    // For the kick, three draws of 0.5 make `around` exactly zero, and `chance` is not advanced.
    const strength = Math.min(1, Math.max(0.15, hit.strength + around(human, 0.06)));
    const from = Math.max(0, Math.round((clock(hit.at) + (drum.late + around(human, 3)) / 1000) * RATE));
    const one = stroke(drum, strength, drum.speed * (1 + around(human, 0.012)), samples - from);
    if (isKick) {
      // This has to come before the deep part is added, or it would thin that sine as well.
      filterOne(one, biquad("high", 70));
      const deep = deepKick(strength);
      for (let i = 0; i < Math.min(one.length, deep.length); i++) one[i] += deep[i];
    }
    // The squares of the two levels add up to 2 at any place: the hat at 0.28 gets 0.85 left and
    // 1.13 right. `stroke` was limited to `samples - from`, so the writes stay inside `out`.
    [Math.sqrt(1 - drum.place), Math.sqrt(1 + drum.place)].forEach((level, c) => {
      for (let i = 0; i < one.length; i++) out[c][from + i] += one[i] * level;
    });
  }
  return out;
}
