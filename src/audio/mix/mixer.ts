/**
 * The buses: effects and voice meet in the master and pass the scene's fade; the music goes its own way, so that a launch
 * can fade it out while the game's sound comes in.
 */

import type { Volumes } from "../sound-records.js";

export interface Mixer {
  ctx: AudioContext;
  effects: GainNode;
  /** Take the pitches of speech out of the effects and the music while somebody speaks. */
  room: BiquadFilterNode;
  musicRoom: BiquadFilterNode;
  voice: GainNode;
  out: GainNode;
  fade: GainNode;
  music: GainNode;
  musicOut: GainNode;
}

/** The music sits a little under the effects. */
const MUSIC_TRIM = 0.7;
/** A call is understood because effects and music make room for it, not because it is loud: pitch, width and depth of the dip. */
const SPEECH = { type: "peaking", frequency: 1500, Q: 0.5 } as const;
const DIP_DB = -8;
/** Time constants of the dip's coming and going, seconds. */
const DIP_IN = 0.06;
const DIP_OUT = 0.25;
/** Levels glide over this time constant, seconds: a slider never clicks. */
const SMOOTH = 0.03;
/** Holds the loudest moments together; what stays below never meets it. */
const CEILING: Partial<DynamicsCompressorOptions> = {
  threshold: -1,
  knee: 0,
  ratio: 20,
  attack: 0.002,
  release: 0.1,
};
/** A compressor lets the first moment of a blast through; above this share of full scale peaks are bent, never cut. */
const BEND_FROM = 0.9;
const FULL = 0.995;
/** The highest peak that still has a curve of its own, as a multiple of full scale, and the curve's points. */
const BEND_RANGE = 4;
const BEND_POINTS = 8193;

/** Null where there is no sound, as in a simulation. */
export function newMixer(): Mixer | null {
  if (typeof AudioContext === "undefined") return null;
  return mixerOn(new AudioContext());
}

/** Leaves every sample below the bend as it is, and lets none pass full scale. */
export function bendPeak(sample: number): number {
  const size = Math.abs(sample);
  if (size <= BEND_FROM) return sample;
  const room = FULL - BEND_FROM;
  return Math.sign(sample) * (BEND_FROM + room * Math.tanh((size - BEND_FROM) / room));
}

/** The last thing before the loudspeakers. A shaper reads its curve from -1 to 1, so the sound is made smaller first. */
function peakGuard(ctx: BaseAudioContext): { input: AudioNode; output: AudioNode } {
  const curve = Float32Array.from({ length: BEND_POINTS }, (_, i) =>
    bendPeak(BEND_RANGE * ((2 * i) / (BEND_POINTS - 1) - 1)),
  );
  const input = new GainNode(ctx, { gain: 1 / BEND_RANGE });
  return { input, output: input.connect(new WaveShaperNode(ctx, { curve })) };
}

function mixerOn(ctx: AudioContext): Mixer {
  const gain = (): GainNode => ctx.createGain();
  const mixer = {
    ctx,
    effects: gain(),
    room: new BiquadFilterNode(ctx, SPEECH),
    musicRoom: new BiquadFilterNode(ctx, SPEECH),
    voice: gain(),
    out: gain(),
    fade: gain(),
    music: gain(),
    musicOut: gain(),
  };
  const ceiling = new DynamicsCompressorNode(ctx, CEILING);
  mixer.effects.connect(mixer.room).connect(mixer.out);
  mixer.voice.connect(mixer.out);
  const guard = peakGuard(ctx);
  mixer.out.connect(mixer.fade).connect(ceiling).connect(guard.input);
  mixer.music.connect(mixer.musicRoom).connect(mixer.musicOut).connect(guard.input);
  guard.output.connect(ctx.destination);
  return mixer;
}

/** Between two times on the audio clock effects and music leave the pitches of speech to a call. */
export function makeRoom({ room, musicRoom }: Mixer, from: number, to: number): void {
  for (const { gain } of [room, musicRoom]) {
    gain.setTargetAtTime(DIP_DB, from, DIP_IN);
    gain.setTargetAtTime(0, to, DIP_OUT);
  }
}

/** A slider feels even over its range. */
function curve(level: number): number {
  return level * level;
}

/** The share of each bus that the sliders give. */
export function busLevels(volumes: Volumes, isMuted: boolean) {
  const master = isMuted ? 0 : curve(volumes.master);
  return {
    out: master,
    musicOut: master,
    effects: curve(volumes.effects),
    voice: curve(volumes.voice),
    music: curve(volumes.music) * MUSIC_TRIM,
  };
}

export function applyLevels(mixer: Mixer, volumes: Volumes, isMuted: boolean): void {
  const levels = busLevels(volumes, isMuted);
  for (const bus of Object.keys(levels) as (keyof typeof levels)[])
    mixer[bus].gain.setTargetAtTime(levels[bus], mixer.ctx.currentTime, SMOOTH);
}

/** Drops what was scheduled for a level, and holds it where it is. */
export function holdLevel(param: AudioParam, at: number): void {
  const { value } = param;
  param.cancelScheduledValues(at);
  param.setValueAtTime(value, at);
}

/** Moves a level to its new value in a straight line. */
export function rampLevel(ctx: BaseAudioContext, param: AudioParam, level: number, seconds: number): void {
  const now = ctx.currentTime;
  holdLevel(param, now);
  if (seconds > 0) param.linearRampToValueAtTime(level, now + seconds);
  else param.setValueAtTime(level, now);
}
