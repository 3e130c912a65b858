/** What a sound of the table says about itself. */

import type { Signal, Stereo } from "../synthesis/signal.js";

export interface Sound {
  make: () => Signal | Stereo;
  /** It repeats without a seam. */
  loop?: boolean;
  /** Shares of the octaves round 31 Hz to 16 kHz, dB: the first thing to change when it is dull, boomy or sharp. */
  octaves?: number[];
  /** Loudness of the whole, or of the loudest 0.4 s, LUFS. */
  loud?: number;
  burst?: number;
  /** Highest peak, dB below full; with a loudness it is the ceiling. */
  peak?: number;
  mono?: boolean;
  /** Wide bright noise needs more than the rest. */
  kbits?: number;
  /** Seconds of fade at both ends. */
  ramps?: [start: number, end: number];
}
