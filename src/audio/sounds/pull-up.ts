/** The PULL UP warning's two notes. */

import type { SoundBoard } from "./sound-board.js";

/** High, then low, Hz; each is held as long, seconds. */
const NOTES = [900, 700] as const;
const NOTE = 0.12;
/** Square waves cut through: at this level they stand over the cruise like the other warnings. */
const LOUDNESS = 0.17;
/** Seconds that the level takes to come and go, so that nothing clicks. */
const EDGE = 0.01;

export function playPullUp({ mixer: { ctx, effects } }: SoundBoard): void {
  const start = ctx.currentTime;
  const end = start + NOTES.length * NOTE;
  const tone = new OscillatorNode(ctx, { type: "square" });
  const level = new GainNode(ctx, { gain: 0 });
  NOTES.forEach((pitch, i) => void tone.frequency.setValueAtTime(pitch, start + i * NOTE));
  level.gain.setValueAtTime(0, start);
  level.gain.linearRampToValueAtTime(LOUDNESS, start + EDGE);
  level.gain.setValueAtTime(LOUDNESS, end - EDGE);
  level.gain.linearRampToValueAtTime(0, end);
  tone.connect(level).connect(effects);
  tone.start(start);
  tone.stop(end);
}
