/**
 * How a track is written down. It is a list of sections; a section has its harmony, a bar between two strokes, and for
 * each instrument what it plays there:
 *
 *   line("A4:1.5 C5:.5 E5:2 | -:1 D5:3")      a tune: note, length in beats; `-` rests, `~` holds on, `!` strong, `?` soft
 *   chords("*:1.5 -:.5 *?:2 | 0:.5 1:.5 …")   the harmony, struck: `*` the whole chord, `0+2` its voices from below;
 *                                             `^` takes the coming chord early. The bars go round
 *   bass("1:2.5 5:.5 >:1")                    degrees of the chord; `>` steps to the next root, `<` is the octave below
 *   hold()                                    the chords as long notes, common notes tied
 *   drums(a, b, a, fill)                      bars of sixteenths, each drum a strip: X x o , from loud to a ghost
 */

export interface PartOptions {
  /** How hard it is played, 0 to 1. */
  force?: number;
  /** Lowest and highest note of its chords. */
  from?: string;
  to?: string;
  voices?: number;
  /** Struck chords sound on until the next one. */
  pedal?: boolean;
  /** The bar of the section in which it begins. */
  start?: number;
}

export interface WrittenPart extends PartOptions {
  kind: "line" | "chords" | "bass";
  text: string;
}

export interface HeldPart extends PartOptions {
  kind: "hold";
}

export interface DrumPart {
  kind: "drums";
  bars: Record<string, string>[];
}

export type Part = WrittenPart | HeldPart | DrumPart;

/** Decibels and hertz; a pair moves evenly through the section. */
export interface DeskMove {
  level?: number | [from: number, to: number];
  tone?: number | [from: number, to: number];
}

export interface Section {
  name: string;
  harmony: string;
  parts: Record<string, Part | Part[]>;
  desk?: Record<string, DeskMove>;
}

export interface Track {
  title: string;
  /** Beats a minute, and where it changes: beat and tempo; in between it moves evenly. */
  tempo: number;
  tempi?: [beat: number, tempo: number][];
  /** Beats in a bar, 4 unless said. */
  meter?: number;
  /** The notes that steps of the bass may use. */
  scale?: string;
  /** The length whose every second comes late, and how late. */
  swing?: { unit: number; amount: number };
  seed: number;
  /** The echo's distance in beats. */
  echo?: number;
  /** The gain of single channels of the desk, dB. */
  band?: Record<string, { gain: number }>;
  sections: Section[];
}

export const line = (text: string, options: PartOptions = {}): Part => ({ kind: "line", text, ...options });
export const chords = (text: string, options: PartOptions = {}): Part => ({
  kind: "chords",
  text,
  ...options,
});
export const bass = (text: string, options: PartOptions = {}): Part => ({ kind: "bass", text, ...options });
export const hold = (options: PartOptions = {}): Part => ({ kind: "hold", ...options });
export const drums = (...bars: Record<string, string>[]): Part => ({ kind: "drums", bars });

export interface Figure {
  /** Beats from the bar's start. */
  at: number;
  length: number;
  what: string;
  /** It takes the coming chord. */
  isEarly: boolean;
  weight: number;
}

const WEIGHTS: Readonly<Record<string, number>> = { "!": 0.14, "?": -0.14, "??": -0.25 };

export function barsOf(text: string): string[] {
  return text
    .split("|")
    .map((bar) => bar.trim())
    .filter((bar) => bar);
}

/** What is played in each bar. */
export function readFigures(text: string, meter: number): Figure[][] {
  return barsOf(text).map((bar) => {
    let at = 0;
    const figures = bar.split(/\s+/).map((word) => {
      const match = /^(\^?)([^:!?]+)([!?]*)(?::([\d.]+))?$/.exec(word);
      if (!match) throw new Error(`not understood: ${word}`);
      const [, early, what, mark, beats] = match;
      const length = beats ? Number(beats) : 1;
      const figure = { at, length, what, isEarly: early !== "", weight: WEIGHTS[mark] ?? 0 };
      at += length;
      return figure;
    });
    if (Math.abs(at - meter) > 1e-6) throw new Error(`a bar of ${at} beats instead of ${meter}: ${bar}`);
    return figures;
  });
}
