/**
 * The band with its channel strips. `loud` is the loudness that each part is brought to where it plays (LUFS, before the
 * whole goes to -16), so that a new score starts from a balanced desk; a section moves it by its own `desk`.
 */

import { biquad } from "../../common/biquad.js";
import { dustyKit } from "../players/drums.js";
import { feltPiano } from "../players/piano.js";
import { brushes, struck, sung } from "../players/sampled.js";
import type { Stage } from "../players/stage.js";
import { analogue, farVoice, pad, pluck } from "../players/synthesisers.js";
import type { Note } from "../score/arrange.js";
import type { Hit } from "../score/read.js";
import { chorus, saturate, tremolo, widen, wow } from "./colours.js";
import { filter, pan, type Stereo } from "./sound.js";

/**
 * The desk scales a part with `loud` to -20 LUFS, runs the strip, then measures again and fades to
 * `loud`. A strip may therefore change the level freely, but its saturation depends on the level
 * coming in.
 */
export interface Channel {
  /** The loudness it is brought to, LUFS; the drums have a fixed gain instead, dB. */
  loud?: number;
  /**
   * Counts only where `loud` is absent; the desk then neither levels the sound before the strip
   * nor measures it after.
   */
  gain?: number;
  /** Its own filters and colours. */
  strip?: (sound: Stereo) => void;
  /** Shares sent to the rooms and the echo. */
  hall?: number;
  /**
   * Sends are taken after fader and ducking, so a quieter part also sends less.
   */
  room?: number;
  /**
   * For parts with marked last notes the send is ridden: half while a phrase runs, rising towards
   * double on its last note.
   */
  echo?: number;
  /** How far the kick presses it down, 0 to 1. */
  duck?: number;
  /** The cut-off of its moving low-pass, hertz. */
  tone?: number;
}

/**
 * The desk changes the returned sound in place, strip included, so `play` must hand over one that
 * nobody else holds.
 */
export interface Player extends Channel {
  play: (notes: readonly Note[], stage: Stage) => Stereo;
}

/**
 * A track may override single fields of a drummer through its own `band`; the players have no such
 * override.
 */
export interface Drummer extends Channel {
  play: (hits: readonly Hit[], stage: Stage) => Stereo;
}

export const high = (hz: number) => biquad("high", hz);

export const low = (hz: number) => biquad("low", hz);

/**
 * `q` and `d` change places on the way: `biquad` takes the gain last.
 */
export const bell = (hz: number, d: number, q = 0.9) => biquad("bell", hz, q, d);

/** The drummers by the names of their strips. */
export const KITS: Readonly<Record<string, Drummer>> = {
  drums: {
    play: dustyKit,
    gain: -2.5,
    room: 0.16,
    hall: 0.03,
    // With no `loud`, the kit reaches the saturation at the level it was played, so a louder kit
    // is also a dirtier one.
    strip: (x) => {
      saturate(x, 1.8);
      filter(x, bell(300, -2), bell(2200, 2, 0.7), biquad("highShelf", 7000, 0.7, 1.5));
    },
  },
  brushes: {
    play: brushes,
    gain: 8.5,
    room: 0.2,
    hall: 0.06,
    // The lows go first, so that they do not drive the saturation.
    strip: (x) => {
      filter(x, high(90), biquad("highShelf", 9000, 0.7, -2));
      saturate(x, 1.5);
    },
  },
};

/**
 * Keys are the part names of the score; the desk throws on a name that is missing here. With
 * `duck` 0.35, a kick at full pressure leaves the bass 1 - 0.35 = 0.65 of its level, about 3.7 dB
 * down.
 */
export const BAND: Readonly<Record<string, Player>> = {
  bass: {
    play: analogue({ open: 1100, close: 190, fade: 0.35, sub: 0.7, hold: 5, late: 6 }),
    loud: -24.5,
    duck: 0.35,
    // Saturated before the low-pass, which then trims the harmonics that the drive has added.
    strip: (x) => {
      saturate(x, 2.6);
      filter(x, high(38), biquad("lowShelf", 75, 0.7, -3), bell(700, 3, 0.7), low(3800));
    },
  },
  upright: {
    play: struck({ program: 32, loose: 6, late: 4 }),
    loud: -23.5,
    room: 0.12,
    duck: 0.15,
    strip: (x) => {
      filter(x, high(38), biquad("lowShelf", 70, 0.7, -2), bell(900, 2.5, 0.7), low(4500));
      saturate(x, 1.8);
    },
  },
  keys: {
    play: struck({ program: 4, loose: 8, late: 6, roll: 9 }),
    loud: -24,
    hall: 0.16,
    room: 0.1,
    echo: 0.05,
    duck: 0.12,
    tone: 5200,
    // The tremolo at 0.16 moves each side between 0.68 and 1, one up while the other is down. The
    // last number of `wow` is a seed; each strip has its own, so that the parts do not waver in
    // step.
    strip: (x) => {
      filter(x, high(95), bell(260, -2), bell(1700, 2));
      saturate(x, 2);
      chorus(x, 0.35, 0.6);
      tremolo(x, 0.16, 4.1);
      wow(x, 5, 3);
    },
  },
  piano: {
    play: feltPiano,
    loud: -21.5,
    hall: 0.2,
    room: 0.12,
    echo: 0.03,
    duck: 0.08,
    strip: (x) => {
      filter(x, high(60), bell(240, -1.5), bell(2400, 2.5, 0.7));
      saturate(x, 1.4);
      // Below 1 this narrows: the difference of the sides shrinks to 85%.
      widen(x, 0.85);
      wow(x, 3, 5);
    },
  },
  pad: {
    play: pad({ rise: 1.1, fall: 0.8 }),
    loud: -28,
    hall: 0.35,
    duck: 0.45,
    tone: 1300,
    strip: (x) => {
      filter(x, high(150));
      // Only the difference of the sides grows, by a quarter; their sum stays as it was.
      widen(x, 1.25);
    },
  },
  strings: {
    play: sung({ program: 48, isSection: true, loose: 9, roll: 5, late: -90 }),
    loud: -25.5,
    hall: 0.42,
    duck: 0.1,
    tone: 6500,
    strip: (x) => {
      filter(x, high(130), bell(450, -1.5), biquad("highShelf", 4500, 0.7, -2));
      widen(x, 1.2);
    },
  },
  cello: {
    play: sung({ program: 42, late: -60, loose: 8, tremble: 15 }),
    loud: -21.5,
    hall: 0.34,
    echo: 0.04,
    strip: (x) => {
      filter(x, high(70), bell(350, -2), bell(2200, 2.5, 0.7));
      pan(x, -0.22);
    },
  },
  trumpet: {
    play: sung({ program: 59, late: 14, loose: 9, tremble: 11 }),
    loud: -21.5,
    hall: 0.42,
    echo: 0.16,
    strip: (x) => {
      // Two low-passes in a row fall more steeply than one.
      filter(x, high(180), bell(1100, 2), low(3400), low(4200));
      saturate(x, 1.5);
      pan(x, 0.14);
    },
  },
  horns: {
    play: sung({ program: 60, late: -20, loose: 9, tremble: 5 }),
    loud: -22.5,
    hall: 0.45,
    strip: (x) => {
      filter(x, high(90), bell(300, -2), bell(1400, 2));
      pan(x, 0.25);
    },
  },
  guitar: {
    play: struck({ program: 27, loose: 8, late: 10, roll: 14, tremble: 9 }),
    loud: -22,
    hall: 0.24,
    echo: 0.2,
    tone: 4800,
    strip: (x) => {
      filter(x, high(120), bell(900, 1.5));
      saturate(x, 2.4);
      chorus(x, 0.3, 0.4);
      tremolo(x, 0.1, 3.2);
      // The pan follows the chorus, which adds the middle of both channels to each side and would
      // pull a panned guitar back to the centre.
      pan(x, -0.18);
      wow(x, 4, 9);
    },
  },
  hollow: {
    play: struck({ program: 26, loose: 8, late: 12, roll: 14, tremble: 10 }),
    loud: -21.5,
    hall: 0.22,
    room: 0.12,
    echo: 0.1,
    tone: 4200,
    strip: (x) => {
      filter(x, high(110), bell(1300, 2));
      saturate(x, 1.8);
      pan(x, -0.2);
      wow(x, 3, 19);
    },
  },
  vibes: {
    play: struck({ program: 11, loose: 7, late: 6, soft: 0.8 }),
    loud: -25,
    hall: 0.3,
    echo: 0.14,
    tone: 5000,
    strip: (x) => {
      filter(x, high(180));
      pan(x, 0.3);
      wow(x, 4, 11);
    },
  },
  celesta: {
    play: struck({ program: 8, loose: 7, late: 4, soft: 0.75 }),
    loud: -27,
    hall: 0.4,
    echo: 0.2,
    tone: 4200,
    strip: (x) => {
      filter(x, high(250));
      pan(x, 0.35);
      wow(x, 6, 13);
    },
  },
  figure: {
    play: pluck({ open: 2600, fade: 0.24 }),
    loud: -26,
    hall: 0.24,
    echo: 0.22,
    duck: 0.25,
    tone: 3200,
    strip: (x) => {
      filter(x, high(170));
      saturate(x, 1.6);
    },
  },
  voice: {
    play: farVoice,
    loud: -23,
    hall: 0.45,
    echo: 0.14,
    strip: (x) => {
      filter(x, high(160));
      // At 0.25 the dry sound keeps 0.925 of its level and each side gains a moving copy at 0.15.
      chorus(x, 0.25, 0.3);
      wow(x, 5, 17);
    },
  },
};
