/** Sounds that play once, or for a while: blasts, clicks, launches, the rush of a manoeuvre. */

import type { Loudness, ManoeuvreSound, SoundLoop } from "../sound-records.js";
import { fadeAndStop, type PlayedSound, play, type SoundBoard } from "./sound-board.js";

/** Many loud sounds at once meet one of these: the second only catches the very loudest. */
const LIMITERS = {
  shared: { threshold: -6, knee: 3, ratio: 20, attack: 0.002, release: 0.12 },
  hot: { threshold: -1, knee: 1, ratio: 20, attack: 0.002, release: 0.12 },
} as const;

/** A recording that starts again this soon, seconds, would lie on itself wave by wave: six launches would roar. */
const TOGETHER = 0.02;

interface LatestShot extends PlayedSound {
  at: number;
  level: number;
}

export interface OneShots {
  board: SoundBoard;
  /** The last of each whole recording, by its name and limiter. */
  latest: Map<string, LatestShot>;
  limiters: Partial<Record<keyof typeof LIMITERS, DynamicsCompressorNode>>;
  /** When the last one started so far ends, on the audio clock. */
  end: number;
}

export function newOneShots(board: SoundBoard): OneShots {
  return { board, latest: new Map(), limiters: {}, end: 0 };
}

function busFor({ board: { mixer }, limiters }: OneShots, loud: Loudness): AudioNode {
  if (loud === false) return mixer.effects;
  const kind = loud === "hot" ? "hot" : "shared";
  let limiter = limiters[kind];
  if (!limiter) {
    limiter = new DynamicsCompressorNode(mixer.ctx, LIMITERS[kind]);
    limiter.connect(mixer.effects);
    limiters[kind] = limiter;
  }
  return limiter;
}

/** True when the sound has only just begun: of several in one moment the loudest is heard. */
function joins({ board, latest }: OneShots, key: string, level: number): boolean {
  const shot = latest.get(key);
  if (!shot || board.mixer.ctx.currentTime - shot.at >= TOGETHER) return false;
  if (level > shot.level) shot.gain.gain.value = shot.level = level;
  return true;
}

/** With `seconds` only the start of the sound plays, faded out at its end. */
export function playOnce(
  shots: OneShots,
  name: string,
  level: number,
  loud: Loudness,
  seconds: number,
): void {
  const { board } = shots;
  const key = `${name} ${loud}`;
  if (seconds <= 0 && joins(shots, key, level)) return;
  const played = play(board, name, { level, into: busFor(shots, loud) });
  if (!played) return;
  const now = board.mixer.ctx.currentTime;
  if (seconds <= 0) shots.latest.set(key, { ...played, at: now, level });
  const length = seconds > 0 ? seconds : played.source.buffer!.duration;
  shots.end = Math.max(shots.end, now + length);
  if (seconds <= 0) return;
  const fade = Math.min(0.15, seconds / 2);
  played.gain.gain.setValueAtTime(level, now + seconds - fade);
  played.gain.gain.linearRampToValueAtTime(0, now + seconds);
  played.source.stop(now + seconds + 0.02);
}

/** A loop held for a while, then faded. */
export function playBurst(
  board: SoundBoard,
  name: string,
  level: number,
  hold: number,
  fade: number,
  rate: number,
): void {
  const played = play(board, name, { level, rate, loops: true });
  if (!played) return;
  const now = board.mixer.ctx.currentTime;
  played.gain.gain.setValueAtTime(level, now + hold);
  played.gain.gain.linearRampToValueAtTime(0, now + hold + fade);
  played.source.stop(now + hold + fade + 0.05);
}

export function startLoop(board: SoundBoard, name: string, level: number, rate: number): SoundLoop | null {
  const played = play(board, name, { level, rate, loops: true });
  if (!played) return null;
  return {
    set: (next) => played.gain.gain.setTargetAtTime(next, board.mixer.ctx.currentTime, 0.08),
    stop: () => fadeAndStop(board, played, 0.1, 0.4),
  };
}

/** Air over the airframe: a roll is faster and higher than a loop, which also shakes at its top. */
const RUSH = {
  roll: { rate: 1.35, low: 600, high: 2600, level: 2.6 },
  loop: { rate: 1, low: 350, high: 1400, level: 2.2 },
} as const;
const SILENT = 0.0001;

function swell(param: AudioParam, now: number, seconds: number, level: number): void {
  param.setValueAtTime(SILENT, now);
  param.exponentialRampToValueAtTime(level, now + seconds / 2);
  param.exponentialRampToValueAtTime(SILENT, now + seconds);
}

export function playRush(board: SoundBoard, kind: ManoeuvreSound, seconds: number): void {
  const { ctx, effects } = board.mixer;
  const buffer = board.sounds.get("wind");
  if (!buffer) return;
  const { rate, low, high, level } = RUSH[kind === "loop" ? "loop" : "roll"];
  const now = ctx.currentTime;
  const band = new BiquadFilterNode(ctx, { type: "bandpass", Q: 0.8, frequency: low });
  band.frequency.setValueAtTime(low, now);
  band.frequency.exponentialRampToValueAtTime(high, now + seconds / 2);
  band.frequency.exponentialRampToValueAtTime(low, now + seconds);
  band.connect(effects);
  const from = Math.random() * Math.max(0, buffer.duration - seconds - 0.1);
  const rush = play(board, "wind", { level: SILENT, rate, loops: true, from, into: band });
  if (rush) {
    swell(rush.gain.gain, now, seconds, level);
    rush.source.stop(now + seconds + 0.05);
  }
  if (kind !== "loop") return;
  const rumble = new BiquadFilterNode(ctx, { type: "lowpass", frequency: 180 });
  rumble.connect(effects);
  const buffet = play(board, "wind", { level: SILENT, rate: 0.5, loops: true, into: rumble });
  if (!buffet) return;
  swell(buffet.gain.gain, now, seconds, 1.6);
  buffet.source.stop(now + seconds + 0.05);
}
