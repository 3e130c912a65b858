/** When a beat sounds: the tempo with its changes, and swing, where the off-beat of every pair comes late. */

import type { Track } from "./notation.js";

/** Steps a beat in which the tempo is added up, and beats kept beyond the end. */
const GRID = 32;
const SPARE = 16;

function tempoAt(changes: readonly [number, number][], beat: number): number {
  const i = changes.findLastIndex(([from]) => from <= beat);
  const [from, tempo] = changes[i];
  const [to, next] = changes[i + 1] ?? [from + 1, tempo];
  return tempo + (next - tempo) * Math.min(1, (beat - from) / (to - from));
}

/** Seconds of a beat. */
export function clockOf({ tempo, tempi = [], swing }: Track, beats: number): (beat: number) => number {
  const changes: [number, number][] = [[0, tempo], ...tempi];
  const seconds = new Float64Array((beats + SPARE) * GRID + 1);
  for (let i = 1; i < seconds.length; i++)
    seconds[i] = seconds[i - 1] + 60 / tempoAt(changes, (i - 0.5) / GRID) / GRID;
  const { unit, amount } = swing ?? { unit: 0.25, amount: 0 };
  const late = 0.5 * (1 + amount);
  return (beat) => {
    const pair = Math.floor(beat / (2 * unit));
    const place = beat / (2 * unit) - pair;
    const swung = place < 0.5 ? place * 2 * late : late + (place - 0.5) * 2 * (1 - late);
    const at = Math.max(0, (pair + swung) * 2 * unit) * GRID;
    const i = Math.min(Math.floor(at), seconds.length - 2);
    return seconds[i] + (at - i) * (seconds[i + 1] - seconds[i]);
  };
}
