/** Reads a track into notes by instrument, drum hits, chords and sections. */

import { giveWay, type Note, phrase, tie } from "./arrange.js";
import { type Chord, pitch, readHarmony, tone, voice } from "./harmony.js";
import {
  type DeskMove,
  type DrumPart,
  type Figure,
  type HeldPart,
  readFigures,
  type Track,
  type WrittenPart,
} from "./notation.js";

/**
 * `kit` is the name the part has in its section and `drum` the key of its strip, so two kits may
 * use the same drum names.
 */
export interface Hit {
  at: number;
  kit: string;
  drum: string;
  strength: number;
}

/** A section as it stands in the track, in beats. */
export interface ReadSection {
  from: number;
  to: number;
  desk: Record<string, DeskMove>;
}

export interface Score {
  notes: Record<string, Note[]>;
  hits: Hit[];
  sections: ReadSection[];
  beats: number;
  meter: number;
}

/** What the parts of one section need to know of it. */
interface Passage {
  from: number;
  bars: number;
  meter: number;
  /**
   * Only chords that begin in this section, but the same objects that `chordAt` returns;
   * readChords finds their layouts by identity.
   */
  chords: Chord[];
  /**
   * Searches the whole track, so a bass in a section's last bar can step towards the first chord
   * of the next section.
   */
  chordAt(beat: number): Chord;
  /** The notes that steps of the bass may use. */
  scale: number[];
}

/** How hard a mark in a drum strip strikes. */
const STROKES: Readonly<Record<string, number>> = { X: 1, x: 0.8, o: 0.55, ",": 0.32 };
/**
 * The mark's weight and the place in the bar are added to the force; held notes take it as it is.
 */
const USUAL_FORCE = 0.6;

/** Weight of a place in the bar: the first beat most, the half next, off-beats least. */
function metric(at: number, meter: number): number {
  // Sections are whole bars long, so a beat of the track also gives the place in its bar: in four,
  // beat 6 is place 2 and gets 0.03, beat 6.5 gets -0.04.
  const place = at % meter;
  if (place < 0.01) return 0.06;
  if (place === Math.floor(meter / 2)) return 0.03;
  return place % 1 < 0.01 ? 0 : -0.04;
}

function readDrums({ bars }: DrumPart, kit: string, { from, bars: count, meter }: Passage): Hit[] {
  const hits: Hit[] = [];
  // The written bars go round until the section is full; if there are more of them than that, the
  // later ones are not played.
  for (let b = 0; b < count; b++)
    for (const [drum, strip] of Object.entries(bars[b % bars.length])) {
      // Four marks make a beat, so a strip of another length would not line up with the bar.
      if (strip.length !== meter * 4) throw new Error(`the strip "${strip}" has ${strip.length} steps`);
      [...strip].forEach((mark, i) => {
        // A dot has no entry here and so makes no hit.
        const strength = STROKES[mark];
        if (strength) hits.push({ at: from + b * meter + i / 4, kit, drum, strength });
      });
    }
  return hits;
}

function readHeld(
  { from = "E3", to = "C5", voices = 4, force = USUAL_FORCE }: HeldPart,
  passage: Passage,
): Note[] {
  // One layout for each chord, in the same order. Notes last as long as their chord here; tie
  // joins the common ones later, in readScore.
  const voiced = voice(passage.chords, pitch(from), pitch(to), voices);
  return passage.chords.flatMap(({ at, length }, i) =>
    voiced[i].map((note) => ({ at, length, pitch: note, strength: force, role: "held" as const })),
  );
}

function readTune(
  { text, force = USUAL_FORCE, start = 0 }: WrittenPart,
  { from, bars, meter }: Passage,
): Note[] {
  const figures = readFigures(text, meter);
  // A tune does not go round: a shorter one leaves the rest of the section silent, a longer one
  // would run into the next section.
  if (figures.length > bars - start) throw new Error(`${figures.length} bars of tune for ${bars - start}`);
  const tune: Note[] = [];
  figures.forEach((bar, b) => {
    for (const { at: place, length, what, weight } of bar) {
      const at = from + (start + b) * meter + place;
      if (what === "~") {
        // Lengthens whatever ends exactly where the sign stands, all notes of a `+` group
        // included. After a rest nothing ends there, and the sign is silent.
        for (const note of tune) if (Math.abs(note.at + note.length - at) < 1e-6) note.length += length;
      } else if (what !== "-") {
        const strength = force + weight + metric(at, meter);
        for (const name of what.split("+"))
          tune.push({ at, length, pitch: pitch(name), strength, role: "tune" });
      }
    }
  });
  // Comes after the loop because phrase splits at rests and long notes, and `~` may still have
  // changed those lengths.
  phrase(tune);
  return tune;
}

/** A figure over the harmony: its place, its weight and its chord. */
interface Stroke {
  figure: Figure;
  at: number;
  strength: number;
  chord: Chord;
}

/** The bars go round until the section ends. */
function strokesOf({ text, force = USUAL_FORCE, start = 0 }: WrittenPart, passage: Passage): Stroke[] {
  const { from, bars, meter, chords, chordAt } = passage;
  const figures = readFigures(text, meter);
  const strokes: Stroke[] = [];
  for (let b = start; b < bars; b++)
    for (const figure of figures[(b - start) % figures.length]) {
      if (figure.what === "-") continue;
      const at = from + b * meter + figure.at;
      const coming = chordAt(at + figure.length);
      // An early stroke takes the chord that sounds where it ends. A chord of the next section is
      // refused, as it has no layout in this passage; the stroke then keeps the present chord.
      const chord = figure.isEarly && chords.includes(coming) ? coming : chordAt(at);
      strokes.push({ figure, at, strength: force + figure.weight + metric(at, meter), chord });
    }
  return strokes;
}

function readChords(part: WrittenPart, passage: Passage): Note[] {
  const { from = "E3", to = "B4", voices = 4, pedal = false } = part;
  const voiced = voice(passage.chords, pitch(from), pitch(to), voices);
  return strokesOf(part, passage).flatMap(({ figure, at, strength, chord }) => {
    const layout = voiced[passage.chords.indexOf(chord)];
    // Numbers beyond the layout go on an octave higher: with four voices, 5 is voice 1 plus 12.
    const voiceOf = (k: number): number => layout[k % layout.length] + 12 * Math.floor(k / layout.length);
    const picked = figure.what === "*" ? layout : figure.what.split("+").map((k) => voiceOf(Number(k)));
    const rest = chord.at + chord.length - at;
    // A struck chord does not sound on into the next one.
    const room = figure.isEarly ? figure.length + 1 : Math.min(figure.length, rest);
    // With the pedal a stroke lasts until its chord ends, however short it is written. An early
    // one gets one beat more than written, to ring into the chord it anticipates.
    const length = pedal && !figure.isEarly ? rest : room;
    return picked.map((note) => ({ at, length, pitch: note, strength, role: "chord" as const }));
  });
}

/** The step into the next root: of the scale, from the side we come from, unless it rubs with the chord still sounding. */
function leadInto(
  goal: number,
  root: number,
  floor: number,
  { tones }: Chord,
  scale: readonly number[],
): number | undefined {
  // An equal root counts as coming from above.
  const side = root < goal ? -1 : 1;
  // A chord tone does not rub, even when it lies a semitone from another one.
  const rubs = (note: number): boolean =>
    !tones.includes(note % 12) && tones.some((one) => [1, 11].includes((note - one + 24) % 12));
  // In order of preference: a semitone, then a whole tone on the near side, then the far side.
  // From D2 under Dm9 to Bb1, B rubs with the chord's C, C2 stays, A1 stays and Ab1 rubs with A;
  // C2 is taken.
  const leads = [goal + side, goal + 2 * side, goal - side, goal - 2 * side].filter(
    (note) => note >= floor && !rubs(note),
  );
  return leads.find((note) => scale.includes(note % 12)) ?? leads[0];
}

function readBass(part: WrittenPart, passage: Passage): Note[] {
  const floor = pitch(part.from ?? "G1");
  // The one place of this tone within the octave that starts at the floor; the 120 keeps the
  // remainder from going negative.
  const lowest = (note: number): number => floor + ((note - floor + 120) % 12);
  return strokesOf(part, passage).map(({ figure, at, strength, chord }) => {
    const root = lowest(chord.bass);
    const goal = lowest(passage.chordAt(chord.at + chord.length).bass);
    // Counts up from the bass note, not the chord's root: for Fmaj9/A, degree 5 is the C a minor
    // third above A, and degree 3 is A itself.
    const above = (note: number): number => root + ((note - chord.bass + 24) % 12);
    // The distance is measured from the chord's root. Without a third, degree 3 falls back to the
    // root; degree 7 accepts a sixth, and failing that the fifth.
    const toneAt = (...steps: number[]): number | undefined =>
      chord.tones.find((note) => steps.includes((note - chord.root + 12) % 12));
    const fifth = above((chord.root + 7) % 12);
    const degrees: Record<string, number> = {
      1: root,
      8: root + 12,
      "<": root - 12,
      5: fifth,
      3: above(toneAt(3, 4) ?? chord.root),
      7: above(toneAt(9, 10, 11) ?? chord.root + 7),
      ">": leadInto(goal, root, floor, chord, passage.scale) ?? fifth,
      "#": goal - 1,
    };
    const degree = degrees[figure.what];
    // What is no degree is read as a note name. One longer than a beat counts as tune, so giveWay
    // clears the accompaniment around it.
    const isTune = degree === undefined && figure.length > 1;
    return {
      at,
      length: figure.length,
      pitch: degree ?? pitch(figure.what),
      strength,
      role: isTune ? "tune" : "bass",
    };
  });
}

const READERS = { line: readTune, chords: readChords, bass: readBass } as const;

/**
 * Lays out the harmony of all sections before reading any part, because parts ask for chords
 * beyond their own section.
 */
export function readScore(track: Track): Score {
  const { meter = 4, scale = "" } = track;
  const harmony: Chord[] = [];
  const sections: ReadSection[] = [];
  for (const { harmony: text, desk = {} } of track.sections) {
    const from = sections.at(-1)?.to ?? 0;
    const { list, bars } = readHarmony(text, from, meter);
    harmony.push(...list);
    sections.push({ from, to: from + bars * meter, desk });
  }
  // The small margin catches beats that rounding left just short of a chord's start; beyond the
  // end the last chord still holds.
  const chordAt = (beat: number): Chord => harmony.findLast(({ at }) => at <= beat + 1e-6) ?? harmony[0];

  const notes: Record<string, Note[]> = {};
  const hits: Hit[] = [];
  track.sections.forEach(({ parts }, i) => {
    const { from, to } = sections[i];
    const passage: Passage = {
      from,
      bars: (to - from) / meter,
      meter,
      chords: harmony.filter(({ at }) => at >= from - 1e-6 && at < to - 1e-6),
      chordAt,
      scale: scale.split(" ").filter(Boolean).map(tone),
    };
    for (const [name, written] of Object.entries(parts))
      for (const part of [written].flat()) {
        if (part.kind === "drums") {
          hits.push(...readDrums(part, name, passage));
          continue;
        }
        notes[name] ??= [];
        notes[name].push(
          ...(part.kind === "hold" ? readHeld(part, passage) : READERS[part.kind](part, passage)),
        );
      }
  });
  // Needs the notes of all instruments, and must come before tie, since moved notes can become
  // doubles or lose a neighbour of equal pitch.
  giveWay(notes);
  for (const [name, list] of Object.entries(notes))
    notes[name] = tie(list.sort((a, b) => a.at - b.at || a.pitch - b.pitch));
  hits.sort((a, b) => a.at - b.at);
  return { notes, hits, sections, beats: sections.at(-1)?.to ?? 0, meter };
}
