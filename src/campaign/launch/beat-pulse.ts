/** The beat of the music that plays, as a pulse that each kick drum lifts and that sinks back at once. */

import { audio } from "../../audio/index.js";
import type { MusicTrack } from "../../audio/sound-records.js";

/** One kick: seconds into the track, and how hard, 0 to 1. */
type Hit = [seconds: number, strength: number];
/** By track, in time order. */
type BeatMap = Record<string, { hits: Hit[] } | undefined>;

/** Seconds in which a beat sinks to about a third. */
const BEAT_DECAY = 0.18;

let beats: BeatMap = {};

/** Without the file nothing pulses. */
export async function loadBeats(): Promise<void> {
  try {
    const response = await fetch("audio/beats.json");
    if (response.ok) beats = (await response.json()) as BeatMap;
  } catch (error) {
    console.warn("No beat map: TAKEOFF pulses slowly", error);
  }
}

/** The pulse of a hit list at a moment, 0 to 1. */
export function pulseAt(hits: readonly Hit[], seconds: number): number {
  let low = 0;
  let high = hits.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (hits[middle][0] <= seconds) low = middle + 1;
    else high = middle;
  }
  if (low === 0) return 0;
  const [time, strength] = hits[low - 1];
  return Math.exp((time - seconds) / BEAT_DECAY) * (0.45 + 0.55 * strength);
}

/** The pulse now, of the given track or of the one that plays; null without music or without its beats. */
export function beatPulse(track: MusicTrack | null): number | null {
  const position = audio.musicPosition(track ?? undefined);
  const hits = position && beats[position[0]]?.hits;
  return hits ? pulseAt(hits, position[1]) : null;
}
