/** Struck, plucked, bowed and blown instruments, and the brushes. */

import type { Chance } from "../../common/chance.js";
import { TAU } from "../../common/signal.js";
import type { Stereo } from "../desk/sound.js";
import type { Note } from "../score/arrange.js";
import type { Hit } from "../score/read.js";
import { type MidiEvent, render } from "./soundfont.js";
import { apart, around, type Feel, type PlayedNote, played, type Stage } from "./stage.js";

/** First bytes of what a channel is told; the drums have the tenth. */
const NOTE_ON = 0x90;
const NOTE_OFF = 0x80;
const CONTROL = 0xb0;
const PROGRAM = 0xc0;
const BEND = 0xe0;
const DRUMS = 9;
/** Controllers. */
const BANK = 0;
const BREATH = 2;
/** The instruments that follow a breath. */
const EXPRESSIVE_BANK = 17;
const BRUSH_KIT = 40;

interface Voice extends Feel {
  program: number;
  /** How far long notes swing, cents. */
  tremble?: number;
}

/** The pitch of a note: into a phrase's first from a little below; long ones tremble, each at its own pace. */
function bends({ start, end, legato }: PlayedNote, cents: number, chance: Chance): MidiEvent[] {
  const pace = 4.8 + 0.7 * chance();
  const depth = cents * (0.8 + 0.4 * chance());
  const events: MidiEvent[] = [];
  for (let t = 0; t < end - start; t += 0.012) {
    const below = legato ? 0 : -26 * Math.max(0, 1 - t / 0.08);
    const swing = depth * Math.min(1, Math.max(0, (t - 0.32) / 0.7)) * Math.sin(TAU * pace * (t - 0.32));
    const value = Math.round(8192 + ((below + swing) * 8192) / 200);
    events.push([Math.max(0, start + t - 0.004), [BEND, value & 127, value >> 7]]);
  }
  return events;
}

/** Struck or plucked instruments; one that plays single lines may tremble. */
export const struck =
  (voice: Voice & { soft?: number }) =>
  (notes: readonly Note[], stage: Stage): Stereo => {
    const { program, soft = 1, tremble } = voice;
    const events: MidiEvent[] = [
      [0, [CONTROL, BANK, 0]],
      [0, [PROGRAM, program]],
    ];
    for (const note of apart(played(notes, stage, voice))) {
      const { start, end, pitch, strength } = note;
      events.push(
        [start, [NOTE_ON, pitch, Math.round(12 + 110 * strength * soft)]],
        [Math.max(start + 0.08, end - 0.015), [NOTE_OFF, pitch, 0]],
      );
      if (!tremble) continue;
      const cents = note.role === "tune" ? tremble : 0;
      events.push(
        [Math.max(0, start - 0.004), [BEND, 0, 64]],
        ...bends({ ...note, legato: true }, cents, stage.chance),
      );
    }
    return render(events, stage.samples);
  };

const breathe = (second: number, level: number): MidiEvent => [
  second,
  [CONTROL, BREATH, Math.round(Math.min(127, Math.max(1, level)))],
];

/** One breath for all that begin together, until the next entry. */
function sharedBreath({ start, strength }: PlayedNote, until: number): MidiEvent[] {
  const events: MidiEvent[] = [];
  for (let t = 0; start + t < until; t += 0.08) {
    const wave = 0.88 + 0.18 * Math.sin((Math.PI * t) / (until - start));
    events.push(breathe(start + t, (34 + 80 * strength) * wave));
  }
  return events;
}

/** A soloist shapes each note; one tied to the next keeps its breath. */
function ownBreath({ start, end, strength, legato }: PlayedNote, isTied: boolean): MidiEvent[] {
  const seconds = end - start;
  const events: MidiEvent[] = [];
  for (let t = 0; t < seconds; t += t < 0.2 ? 0.008 : 0.025) {
    const rise = legato ? 0.88 + 0.12 * Math.min(1, t / 0.1) : 0.55 + 0.45 * Math.min(1, t / 0.16);
    const place = t / seconds;
    const swell = 0.1 * Math.sin(Math.PI * Math.min(1, place * 1.25));
    const fall = ((isTied ? 0.12 : 0.4) * Math.max(0, place - 0.6)) / 0.4;
    const arch = seconds > 0.9 ? 1 + swell - fall : 1;
    events.push(breathe(start + t, (38 + 78 * strength) * rise * arch));
  }
  return events;
}

/** Bowed and blown instruments, whose loudness and colour follow a breath; a section breathes in slow waves. */
export const sung =
  (voice: Voice & { isSection?: boolean }) =>
  (notes: readonly Note[], stage: Stage): Stereo => {
    const { program, isSection = false, tremble = 12 } = voice;
    const events: MidiEvent[] = [
      [0, [CONTROL, BANK, EXPRESSIVE_BANK]],
      [0, [PROGRAM, program]],
      breathe(0, 70),
    ];
    const list = apart(played(notes, stage, voice));
    list.forEach((note, i) => {
      const { start, end, pitch } = note;
      const next = list.at(i + 1);
      const isTied = !!next?.legato && next.pitch !== pitch && next.start - end < 0.05;
      const off = isTied && !isSection ? next.start + 0.03 : end;
      events.push([start, [NOTE_ON, pitch, 88]], [off, [NOTE_OFF, pitch, 0]]);
      if (!isSection) events.push(...ownBreath(note, isTied), ...bends(note, tremble, stage.chance));
      else if (i === 0 || list[i - 1].at !== note.at)
        events.push(...sharedBreath(note, list.find(({ at }) => at > note.at)?.start ?? end));
    });
    return render(events, stage.samples);
  };

/** The brush kit's keys by the names of our strips. */
const BRUSHES: Readonly<Record<string, number>> = {
  snare: 38,
  slap: 39,
  swirl: 40,
  hat: 42,
  pedal: 44,
  open: 46,
  ride: 51,
  bell: 53,
  tom: 45,
  low: 43,
  rim: 37,
  crash: 49,
};

export function brushes(hits: readonly Hit[], { clock, chance, samples }: Stage): Stereo {
  const events: MidiEvent[] = [[0, [PROGRAM + DRUMS, BRUSH_KIT]]];
  for (const { at, drum, strength } of hits) {
    const late = drum === "snare" || drum === "slap" ? 14 : 4;
    const start = Math.max(0, clock(at) + (late + around(chance, 5)) / 1000);
    const force = Math.round(8 + 105 * Math.min(1, strength + around(chance, 0.05)));
    events.push(
      [start, [NOTE_ON + DRUMS, BRUSHES[drum], force]],
      [start + 0.4, [NOTE_OFF + DRUMS, BRUSHES[drum], 0]],
    );
  }
  return render(events, samples);
}
