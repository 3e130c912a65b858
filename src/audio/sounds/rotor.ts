/** A helicopter made of noise: chopped by the blades, with the turbine's whine above. */

import { noiseOf } from "../mix/noise.js";
import type { SoundBoard } from "./sound-board.js";

/** Blades passing a second, and the turbine, Hz. */
const BLADE_PASS = 19;
const TURBINE = 1450;
/** Above this, Hz, the beat's edge is rounded off: a plain sawtooth cuts the noise within one sample, and crackles. */
const SOFT_EDGE = 120;
/** The noise plays at this rate: its two seconds then outlast a rescue, and hold no whole number of beats. */
const NOISE_RATE = 0.177;

export interface Rotor {
  sources: AudioScheduledSourceNode[];
  out: GainNode;
}

export function newRotor({ mixer: { ctx, effects } }: SoundBoard): Rotor {
  const noise = new AudioBufferSourceNode(ctx, {
    buffer: noiseOf(ctx),
    loop: true,
    playbackRate: NOISE_RATE,
  });
  // Slow noise has the same power in a narrower band.
  const even = new GainNode(ctx, { gain: Math.sqrt(NOISE_RATE) });
  const body = new BiquadFilterNode(ctx, { type: "lowpass", frequency: 380, Q: 0.7 });
  const chop = new GainNode(ctx, { gain: 0.55 });
  const blades = new OscillatorNode(ctx, { type: "sawtooth", frequency: BLADE_PASS });
  const turbine = new OscillatorNode(ctx, { type: "triangle", frequency: TURBINE });
  const out = new GainNode(ctx, { gain: 0 });
  const soft = new BiquadFilterNode(ctx, { type: "lowpass", frequency: SOFT_EDGE });
  blades
    .connect(soft)
    .connect(new GainNode(ctx, { gain: 0.45 }))
    .connect(chop.gain);
  noise.connect(even).connect(body).connect(chop).connect(out);
  turbine.connect(new GainNode(ctx, { gain: 0.012 })).connect(out);
  out.connect(effects);
  const sources = [noise, blades, turbine];
  for (const source of sources) source.start();
  return { sources, out };
}

export function setRotorLevel({ mixer: { ctx } }: SoundBoard, { out }: Rotor, level: number): void {
  out.gain.setTargetAtTime(0.9 * level, ctx.currentTime, 0.15);
}

export function stopRotor({ mixer: { ctx } }: SoundBoard, { sources, out }: Rotor): void {
  out.gain.setTargetAtTime(0, ctx.currentTime, 0.2);
  for (const source of sources) source.stop(ctx.currentTime + 1);
}
