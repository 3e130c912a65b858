/** The decoded sounds, and the sources that play them. A name that isn't loaded plays nothing. */

import { type Mixer, rampLevel } from "../mix/mixer.js";

export interface SoundBoard {
  mixer: Mixer;
  sounds: Map<string, AudioBuffer>;
  /** What has been started, and neither ended nor been told to. */
  playing: Set<PlayedSound>;
}

/** Where a looped recording starts and ends: its file carries a little more on both sides. */
interface LoopPoints {
  start: number;
  end: number;
}

let loopPoints: Record<string, LoopPoints> = {};
let loadingPoints: Promise<void> | null = null;

async function fetchPoints(): Promise<void> {
  try {
    const response = await fetch(`audio/loops.json?v=${Date.now()}`);
    if (response.ok) loopPoints = await response.json();
  } catch (error) {
    console.warn("The loops' points could not be loaded; their joins may click", error);
  }
}

export async function loadSound(
  { mixer, sounds }: SoundBoard,
  name: string,
  url: string,
  isOptional: boolean,
): Promise<void> {
  loadingPoints ??= fetchPoints();
  try {
    const response = await fetch(url);
    if (isOptional && !response.ok) return;
    if (!response.ok) throw new Error(String(response.status));
    const bytes = await response.arrayBuffer();
    sounds.set(name, await mixer.ctx.decodeAudioData(bytes));
  } catch (error) {
    console.warn(`Failed to load sound: ${url}`, error);
  }
  await loadingPoints;
}

/** Length of a sound's loop, seconds. */
export function loopSeconds(name: string, buffer: AudioBuffer): number {
  const { start, end } = loopPoints[name] ?? { start: 0, end: buffer.duration };
  return end - start;
}

/** A sound with a level of its own. */
export interface PlayedSound {
  source: AudioBufferSourceNode;
  gain: GainNode;
}

export interface PlayOptions {
  level?: number;
  rate?: number;
  loops?: boolean;
  /** When it starts, on the audio clock. */
  at?: number;
  /** Where in the sound, or in its loop, it starts, seconds. */
  from?: number;
  into?: AudioNode;
}

/** Starts a sound; null when it isn't loaded. */
export function play(board: SoundBoard, name: string, options: PlayOptions = {}): PlayedSound | null {
  const { mixer, sounds, playing } = board;
  const buffer = sounds.get(name);
  if (!buffer) return null;
  const { level = 1, rate = 1, loops = false, at = 0, from = 0, into = mixer.effects } = options;
  const source = mixer.ctx.createBufferSource();
  const gain = mixer.ctx.createGain();
  source.buffer = buffer;
  source.playbackRate.value = rate;
  gain.gain.value = level;
  source.connect(gain).connect(into);
  const points = loops ? loopPoints[name] : undefined;
  if (loops) {
    source.loop = true;
    source.loopStart = points?.start ?? 0;
    source.loopEnd = points?.end ?? buffer.duration;
  }
  source.start(at, (points?.start ?? 0) + from);
  const played = { source, gain };
  playing.add(played);
  source.addEventListener("ended", () => playing.delete(played));
  return played;
}

/** Ends a sound at once, yet without the click of a wave that is cut. */
export function cutOff(board: SoundBoard, sound: PlayedSound): void {
  fadeAndStop(board, sound, 0.005, 0.03);
}

/** Fades a sound out with a time constant, then stops it; twice does no harm. */
export function fadeAndStop(
  { mixer: { ctx }, playing }: SoundBoard,
  sound: PlayedSound,
  timeConstant: number,
  stopAfter: number,
): void {
  const { source, gain } = sound;
  playing.delete(sound);
  gain.gain.cancelScheduledValues(ctx.currentTime);
  gain.gain.setTargetAtTime(0, ctx.currentTime, timeConstant);
  source.stop(ctx.currentTime + stopAfter);
}

/** Fades out all that plays. */
export function fadeAll({ mixer: { ctx }, playing }: SoundBoard, seconds: number): void {
  for (const { source, gain } of playing) {
    rampLevel(ctx, gain.gain, 0, seconds);
    source.stop(ctx.currentTime + seconds + 0.05);
  }
  playing.clear();
}
