/** The desk: the rooms and echoes that the band shares, the kick that makes space for itself, and the finishing. */

import { biquad } from "../../common/biquad.js";
import { seeded } from "../../common/chance.js";
import { loudness } from "../../common/loudness.js";
import { fromDecibels, RATE } from "../../common/signal.js";
import { seaAir } from "../players/air.js";
import type { Stage } from "../players/stage.js";
import type { Note } from "../score/arrange.js";
import { clockOf } from "../score/clock.js";
import type { DeskMove, Track } from "../score/notation.js";
import { type Hit, type ReadSection, readScore } from "../score/read.js";
import { BAND, bell, type Channel, high, KITS, low } from "./band.js";
import { echo, monoBelow, saturate } from "./colours.js";
import { compress, limit } from "./levels.js";
import { reverberate, room } from "./rooms.js";
import { add, filter, ride, type Stereo, scale, silence, sweepLow } from "./sound.js";

const HALL = { seconds: 3.4, wait: 0.028, brightHz: 7500, darkHz: 1500, seed: 21 };
const ROOM = { seconds: 0.75, wait: 0.006, brightHz: 8500, darkHz: 3000, seed: 22 };
/** Loudness of the sea air, LUFS. */
const AIR = -43;
/** Seconds of air before the first beat, and for the last chord to die away. */
const LEAD = 0.25;
const TAIL = 6;
/** Strips that saturate want a known level, LUFS. */
const INTO_STRIP = -20;
/** A low-pass that lets all through, hertz. */
const OPEN = 16000;

export interface Kick {
  /** Seconds from the track's start. */
  time: number;
  strength: number;
}

type Clock = (beat: number) => number;

/** How a value of the desk runs through the sections, with a beat of passage between them. */
function moves(
  sections: readonly ReadSection[],
  at: Clock,
  part: string,
  knob: keyof DeskMove,
  usual: number,
): (second: number) => number {
  const points = sections.flatMap(({ from, to, desk }) => {
    const set = desk[part]?.[knob] ?? usual;
    const [first, last] = Array.isArray(set) ? set : [set, set];
    return [
      [at(from + 0.02), first],
      [at(to - 0.9), last],
    ];
  });
  let i = 0;
  return (second) => {
    if (i > 0 && second < points[i][0]) i = 0;
    while (i + 1 < points.length && points[i + 1][0] <= second) i++;
    const [start, a] = points[i];
    const [end, b] = points[i + 1] ?? [start + 1, a];
    return a + (b - a) * Math.min(1, Math.max(0, (second - start) / (end - start)));
  };
}

/** What goes into the echo: little while a phrase runs, its last note in full. */
function thrown(sound: Stereo, notes: readonly Note[], at: Clock): Stereo {
  const ends = notes.filter(({ last }) => last);
  if (ends.length === 0) return sound;
  let i = 0;
  let open = 0.5;
  return ride(add(silence(sound[0].length), sound), (second) => {
    while (i + 1 < ends.length && at(ends[i + 1].at) <= second) i++;
    const isInside = second >= at(ends[i].at) && second < at(ends[i].at + ends[i].length);
    open += ((isInside ? 2 : 0.5) - open) * 0.03;
    return open;
  });
}

/** How far the kicks press the rest down, sample by sample. */
function pressure(kicks: readonly Kick[], samples: number): Float32Array {
  const pressed = new Float32Array(samples);
  for (const { time, strength } of kicks) {
    const from = Math.round(time * RATE);
    for (let i = 0; i < 0.7 * RATE && from + i < samples; i++) {
      const t = i / RATE;
      const press = strength * Math.min(1, t / 0.006) * Math.exp(-Math.max(0, t - 0.03) / 0.13);
      pressed[from + i] = Math.max(pressed[from + i], press);
    }
  }
  return pressed;
}

function seedOf(name: string, seed: number): number {
  return [...name].reduce((sum, letter) => sum * 31 + letter.charCodeAt(0), seed);
}

/** One part of the score with its place on the desk. */
interface Part {
  name: string;
  channel: Channel;
  play: (stage: Stage) => Stereo;
  notes: readonly Note[];
}

function partsOf(track: Track, notes: Record<string, Note[]>, hits: readonly Hit[]): Part[] {
  const players = Object.entries(notes).map(([name, list]): Part => {
    if (!BAND[name]) throw new Error(`nobody plays "${name}"`);
    return { name, channel: BAND[name], play: (stage) => BAND[name].play(list, stage), notes: list };
  });
  const drummers = [...new Set(hits.map(({ kit }) => kit))].map((name): Part => {
    const own = hits.filter(({ kit }) => kit === name);
    const channel = { ...KITS[name], ...track.band?.[name] };
    return { name, channel, play: (stage) => channel.play(own, stage), notes: [] };
  });
  return [...players, ...drummers];
}

/** Plays and mixes a track. */
export function mix(track: Track): { sound: Stereo; kicks: Kick[] } {
  const { notes, hits, sections, beats, meter } = readScore(track);
  const beatTime = clockOf(track, beats);
  const at: Clock = (beat) => LEAD + beatTime(beat);
  const samples = Math.round((at(beats) + TAIL) * RATE);
  const [dry, hall, near, echoes] = [0, 1, 2, 3].map(() => silence(samples));
  const kicks = hits
    .filter(({ drum }) => drum === "kick")
    .map((hit) => ({ time: at(hit.at), strength: hit.strength }));
  const pressed = pressure(kicks, samples);

  for (const { name, channel, play, notes: tune } of partsOf(track, notes, hits)) {
    const sound = play({ clock: at, samples, chance: seeded(seedOf(name, track.seed)) });
    const { loud, gain = 0, duck = 0, tone = OPEN } = channel;
    if (loud) scale(sound, fromDecibels(INTO_STRIP - loudness(sound)));
    channel.strip?.(sound);
    if (channel.tone || sections.some(({ desk }) => desk[name]?.tone))
      sweepLow(sound, moves(sections, at, name, "tone", tone));
    const level = moves(sections, at, name, "level", 0);
    const fader = loud ? loud - loudness(sound) : gain;
    ride(sound, (second) => fromDecibels(fader + level(second)));
    for (const one of sound) for (let i = 0; i < samples; i++) one[i] *= 1 - duck * pressed[i];
    add(dry, sound);
    if (channel.hall) add(hall, sound, channel.hall);
    if (channel.room) add(near, sound, channel.room);
    if (channel.echo) add(echoes, thrown(sound, tune, at), channel.echo);
  }

  const repeats = echo(echoes, (60 / track.tempo) * (track.echo ?? 0.75), 0.42);
  add(dry, repeats, 1.1);
  add(hall, repeats, 0.35);
  add(dry, reverberate(hall, room(HALL)), 1.1);
  add(dry, reverberate(near, room(ROOM)), 1.2);
  const crests = sections.slice(1).map(({ from }) => at(from));
  const air = filter(seaAir(samples, seeded(track.seed), crests), high(140), low(6500));
  add(dry, air, fromDecibels(AIR - loudness(air)));
  return { sound: finish(dry, at(beats - meter)), kicks };
}

/** Mono depths, glue, a little tape, then -16 LUFS with every peak under the ceiling. */
function finish(x: Stereo, lastBar: number): Stereo {
  filter(x, high(28), bell(50, -2, 1.4), bell(360, -1.8, 0.6), biquad("highShelf", 5000, 0.6, 3));
  monoBelow(x, 200);
  const bringTo = (lufs: number): void => scale(x, fromDecibels(lufs - loudness(x)));
  bringTo(-18);
  compress(x);
  saturate(x, 1.3);
  const end = x[0].length / RATE - 0.1;
  // Out of silence and back into it: the last bar already sinks.
  const fadeOut = (second: number): number =>
    Math.min(1, Math.max(0, (end - second) / (end - lastBar))) ** 1.7;
  ride(x, (second) => Math.min(1, second / 0.2) * fadeOut(second));
  // The encoder takes 0.4 dB of loudness and adds up to 0.9 dB to peaks.
  for (let round = 0; round < 2; round++) {
    bringTo(-15.6);
    limit(x, -3);
  }
  return x;
}
