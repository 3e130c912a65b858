/** Notes and chords by their names, and how a row of chords is laid out in voices. */

import { barsOf } from "./notation.js";

export interface Chord {
  /** Beats from the track's start. */
  at: number;
  length: number;
  name: string;
  /** Notes of the octave, 0 to 11. */
  root: number;
  bass: number;
  tones: number[];
}

const STEPS: Readonly<Record<string, number>> = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };

/** Tones above the root, the telling ones first: a chord of four voices takes the first four. */
const QUALITIES: Readonly<Record<string, readonly number[]>> = {
  "": [0, 4, 7],
  m: [0, 3, 7],
  5: [0, 7],
  add9: [4, 7, 2, 0],
  madd9: [3, 7, 2, 0],
  sus2: [2, 7, 0],
  sus4: [5, 7, 0],
  sus: [5, 7, 2, 0],
  maj7: [4, 11, 7, 0],
  maj9: [4, 11, 2, 7],
  maj13: [4, 11, 9, 2],
  "maj7#11": [4, 11, 6, 2],
  6: [4, 9, 7, 0],
  69: [4, 9, 2, 7],
  m7: [3, 10, 7, 0],
  m9: [3, 10, 2, 7],
  m11: [3, 10, 5, 2],
  m6: [3, 9, 7, 0],
  m69: [3, 9, 2, 7],
  mmaj9: [3, 11, 2, 7],
  7: [4, 10, 0, 7],
  9: [4, 10, 2, 7],
  13: [4, 10, 9, 2],
  "7b9": [4, 10, 1, 7],
  "7alt": [4, 10, 8, 3],
  "7#11": [4, 10, 6, 2],
  "7sus": [5, 10, 0, 7],
  "9sus": [5, 10, 2, 7],
  "13sus": [5, 10, 9, 2],
  m7b5: [3, 6, 10, 0],
  m11b5: [3, 6, 10, 5],
  dim7: [0, 3, 6, 9],
};

/** `F#4` as the number 66. */
export function pitch(name: string): number {
  const match = /^([A-G])([#b]?)(-?\d)$/.exec(name);
  if (!match) throw new Error(`no note: ${name}`);
  const [, letter, sign, octave] = match;
  const shift = sign === "#" ? 1 : sign === "b" ? -1 : 0;
  return STEPS[letter] + shift + 12 * (Number(octave) + 1);
}

/** `F#` as the number 6. */
export function tone(name: string): number {
  return (pitch(`${name}4`) + 12) % 12;
}

function chord(name: string): Pick<Chord, "name" | "root" | "bass" | "tones"> {
  const [, root, quality, , below] = /^([A-G][#b]?)([^/]*)(\/([A-G][#b]?))?$/.exec(name) ?? [];
  const tones = QUALITIES[quality];
  if (!tones) throw new Error(`no chord: ${name}`);
  return {
    name,
    root: tone(root),
    bass: tone(below ?? root),
    tones: tones.map((above) => (above + tone(root)) % 12),
  };
}

/** The chords of a section; several in a bar share it evenly unless lengths are given. `%` repeats the bar before. */
export function readHarmony(text: string, start: number, meter: number): { list: Chord[]; bars: number } {
  const list: Chord[] = [];
  const bars = barsOf(text);
  bars.forEach((written, b) => {
    if (written === "%") bars[b] = bars[b - 1];
    const names = bars[b].split(/\s+/);
    let at = start + b * meter;
    for (const entry of names) {
      const [name, beats] = entry.split(":");
      const length = beats ? Number(beats) : meter / names.length;
      list.push({ at, length, ...chord(name) });
      at += length;
    }
    if (Math.abs(at - start - (b + 1) * meter) > 1e-6)
      throw new Error(`bar ${b + 1} of the harmony is not full: ${bars[b]}`);
  });
  return { list, bars: bars.length };
}

/** All ways to set the tones between two notes. */
function layoutsOf(tones: readonly number[], low: number, high: number): number[][] {
  let layouts: number[][] = [[]];
  for (const one of tones)
    layouts = layouts.flatMap((layout) => {
      const more: number[][] = [];
      for (let p = one + 12 * Math.ceil((low - one) / 12); p <= high; p += 12) more.push([...layout, p]);
      return more;
    });
  return layouts.map((layout) => layout.sort((a, b) => a - b));
}

const isMinorThird = (note: number, { root }: Chord): boolean => (note - root + 120) % 12 === 3;

/** How far the voices move from the chord before. */
function movement(layout: readonly number[], before: readonly number[]): number {
  if (before.length === 0) return 0;
  const steps = layout.map((note, i) => Math.abs(note - before[Math.min(i, before.length - 1)]));
  const top = Math.abs(layout[layout.length - 1] - before[before.length - 1]);
  return steps.reduce((a, b) => a + b, 0) + 1.5 * Math.max(0, top - 2);
}

/** What makes a layout muddy, harsh or hollow. */
function roughness(layout: readonly number[], of: Chord): number {
  let cost = 0;
  for (let i = 1; i < layout.length; i++) {
    const below = layout[i - 1];
    const gap = layout[i] - below;
    if (gap === 1) cost += i === layout.length - 1 ? 9 : below < 60 ? 10 : 3;
    if (gap === 1 && isMinorThird(below, of)) cost += 20;
    if (gap < 3 && below < 52) cost += 6;
    if (gap > 9) cost += 3;
    for (let k = 0; k < i; k++) if (layout[i] - layout[k] === 13) cost += 14;
  }
  return cost;
}

/**
 * Voices for a row of chords: every chord takes, among all its layouts in the range, the one that moves least from the
 * chord before, keeps seconds out of the depth and out of the top, and stays near the middle.
 */
export function voice(list: readonly Chord[], low: number, high: number, voices: number): number[][] {
  const middle = (low + high) / 2;
  let before: number[] = [];
  return list.map((one) => {
    let best: number[] | null = null;
    let least = Number.POSITIVE_INFINITY;
    for (const layout of layoutsOf(one.tones.slice(0, voices), low, high)) {
      const centre = layout.reduce((a, b) => a + b, 0) / layout.length;
      const cost = movement(layout, before) + 0.35 * Math.abs(centre - middle) + roughness(layout, one);
      if (cost < least) [best, least] = [layout, cost];
    }
    if (!best) throw new Error(`no room for ${one.name}`);
    const chosen = best;
    // The sharp ninth belongs above the third; where only the place beside it is left, it stays out.
    before = chosen.filter((note, i) => chosen[i + 1] !== note + 1 || !isMinorThird(note, one));
    return before;
  });
}
