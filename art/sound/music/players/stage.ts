/** What every player is given, and how people play: a little off the beat. */

import type { Chance } from "../../common/chance.js";
import type { Note } from "../score/arrange.js";

export interface Stage {
  /** The second of a beat. */
  clock: (beat: number) => number;
  /** Length of the part. */
  samples: number;
  chance: Chance;
}

/** A habit of playing, in milliseconds: behind the beat, unsteady, and chords rolled from below. */
export interface Feel {
  late?: number;
  loose?: number;
  roll?: number;
}

/** A note as it really sounds, seconds. */
export interface PlayedNote extends Note {
  start: number;
  end: number;
}

/** A wobble around zero, seldom more than twice `size`. */
export function around(chance: Chance, size: number): number {
  return size * (chance() + chance() + chance() - 1.5) * 1.6;
}

export function hertz(pitch: number): number {
  return 440 * 2 ** ((pitch - 69) / 12);
}

export function played(
  notes: readonly Note[],
  { clock, chance }: Stage,
  { late = 0, loose = 5, roll = 0 }: Feel,
): PlayedNote[] {
  let last = -1;
  let rank = 0;
  let shift = 0;
  return notes.map((note) => {
    if (note.at !== last) {
      rank = 0;
      last = note.at;
      shift = around(chance, loose);
    }
    const rolled = rank++ * roll * (0.7 + 0.6 * chance());
    const start = Math.max(0, clock(note.at) + (late + shift + rolled) / 1000);
    const strength = Math.min(1, Math.max(0.08, note.strength + around(chance, 0.035)));
    return { ...note, start, end: Math.max(start + 0.06, clock(note.at + note.length)), strength };
  });
}

/** Ends a note where the same key is struck again. */
export function apart(notes: PlayedNote[]): PlayedNote[] {
  const keys = new Map<number, PlayedNote>();
  for (const note of [...notes].sort((a, b) => a.start - b.start)) {
    const before = keys.get(note.pitch);
    if (before && before.end > note.start - 0.02)
      before.end = Math.max(before.start + 0.03, note.start - 0.02);
    keys.set(note.pitch, note);
  }
  return notes;
}
