/**
 * Hears a scripted sortie and a rescue helicopter through the game's own sound engine, without loudspeakers: `npm run
 * listen -- FOLDER` writes their sound and the sortie's spectrogram there and says what an ear would stumble over.
 */

import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { fft, pow2 } from "../../art/sound/common/fourier.js";
import { evaluate, GAME_ADDRESS, onPageMessage, openPage } from "../../desktop/page/game-page.js";
import { greyPng } from "../game-folder/picture-files.js";
import { openGameView } from "../window/look.js";
import { type RenderedSortie, type Stem, sortieScript } from "./sortie-sound.js";

const SECONDS = 44;
const RATE = 48000;
/** Cruise, where nothing but loops sounds: a jump is a click. The afterburner's own crackle has died away. */
const CRUISE = [9.5, 13.9] as const;
/** The helicopter at its full level, and how long a rescue takes: nothing in it may come again. */
const HOVER = [2, 22] as const;
const RESCUE = 10;

const decibels = (power: number): number => 10 * Math.log10(power + 1e-12);
const unpacked = (text: string): Float32Array => {
  const bytes = Buffer.from(text, "base64");
  return new Float32Array(bytes.buffer.slice(bytes.byteOffset, bytes.byteOffset + bytes.length));
};

/** Quieter than this a radio only hisses, dB; a second with fewer moments above it says nothing. */
const AUDIBLE = -24;
const ENOUGH_MOMENTS = 5;

const WINDOW = 2048;
const HOP = 1024;
/** The power of each note at each moment, lowest first. */
function spectrogram(samples: Float32Array): Float64Array[] {
  const columns: Float64Array[] = [];
  for (let at = 0; at + WINDOW <= samples.length; at += HOP) {
    const re = Float64Array.from(samples.subarray(at, at + WINDOW), (sample, i) => {
      return (sample * (1 - Math.cos((2 * Math.PI * i) / WINDOW))) / WINDOW;
    });
    const im = new Float64Array(WINDOW);
    fft(re, im);
    columns.push(re.subarray(0, WINDOW / 2).map((x, k) => 2 * (x * x + im[k] * im[k])));
  }
  return columns;
}

function band(column: Float64Array, ...hertz: [low: number, high: number]): number {
  const [low, high] = hertz.map((pitch) => Math.round((pitch * WINDOW) / RATE));
  return column.subarray(low, high).reduce((a, b) => a + b, 0);
}

/** The part of a spectrum that carries speech and warnings, and the one in which rain is heard. */
const voiceBand = (column: Float64Array): number => band(column, 300, 3000);
const rainBand = (column: Float64Array): number => band(column, 3000, 9000);

/** By how much more one hisses than the other while nothing but loops sounds, dB. */
function moreHiss(loud: Float64Array[], quiet: Float64Array[]): number {
  const [from, to] = CRUISE.map((second) => Math.round((second * RATE) / HOP));
  const hiss = (columns: Float64Array[]): number =>
    columns.slice(from, to).reduce((sum, column) => sum + rainBand(column), 0);
  return decibels(hiss(loud)) - decibels(hiss(quiet));
}

/**
 * By how much a stem stands over the flight in the voice band, dB: the least in any of its seconds, counting only the
 * moments in which it sounds.
 */
function clearance(stem: Float64Array[], flight: Float64Array[]): number {
  const perSecond = Math.round(RATE / HOP);
  let least = Number.POSITIVE_INFINITY;
  for (let at = 0; at < stem.length; at += perSecond) {
    let [own, other, moments] = [0, 0, 0];
    for (let i = at; i < Math.min(at + perSecond, stem.length); i++) {
      if (decibels(voiceBand(stem[i])) < AUDIBLE) continue;
      own += voiceBand(stem[i]);
      other += voiceBand(flight[i]);
      moments++;
    }
    if (moments >= ENOUGH_MOMENTS) least = Math.min(least, decibels(own) - decibels(other));
  }
  return least;
}

function loudest(columns: Float64Array[]): number {
  return decibels(Math.max(...columns.map(voiceBand)));
}

/** The sharpest bend of the curve against those around it: some 10 in the engine's roar, 20 and more where a wave was cut. */
function sharpestBend(samples: Float32Array): number {
  let worst = 0;
  const block = RATE / 20;
  for (let at = 2; at + block <= samples.length; at += block) {
    let most = 0;
    let sum = 0;
    for (let i = at; i < at + block; i++) {
      const bend = Math.abs(samples[i] - 2 * samples[i - 1] + samples[i - 2]);
      most = Math.max(most, bend);
      sum += bend;
    }
    worst = Math.max(worst, (most * block) / sum);
  }
  return worst;
}

/** How like itself a sound is some time later, between half a second and `seconds`, at most: 1 where it plays again. */
function mostAlike(samples: Float32Array, seconds: number): number {
  const re = new Float64Array(pow2(samples.length + seconds * RATE));
  const im = new Float64Array(re.length);
  re.set(samples);
  fft(re, im);
  re.forEach((x, k) => {
    re[k] = x * x + im[k] * im[k];
  });
  im.fill(0);
  fft(re, im, true);
  return re.subarray(RATE / 2, seconds * RATE).reduce((a, b) => Math.max(a, b)) / re[0];
}

function quietestMoment(columns: Float64Array[]): number {
  const powers = columns.map((column) => column.reduce((a, b) => a + b, 0));
  return decibels(Math.min(...powers.slice(RATE / HOP, -RATE / HOP)));
}

function wav(channels: readonly Float32Array[]): Buffer {
  const file = Buffer.alloc(44 + channels[0].length * 4);
  file.write("RIFF");
  file.writeUInt32LE(file.length - 8, 4);
  file.write("WAVEfmt ", 8);
  for (const [at, value] of [
    [16, 16],
    [24, RATE],
    [28, RATE * 4],
    [40, file.length - 44],
  ])
    file.writeUInt32LE(value, at);
  for (const [at, value] of [
    [20, 1],
    [22, 2],
    [32, 4],
    [34, 16],
  ])
    file.writeUInt16LE(value, at);
  file.write("data", 36);
  for (let i = 0; i < channels[0].length; i++)
    channels.forEach((samples, c) => {
      file.writeInt16LE(Math.round(32767 * Math.max(-1, Math.min(1, samples[i]))), 44 + 4 * i + 2 * c);
    });
  return file;
}

/** Time to the right, up to 12 kHz upwards, from -100 dB black to -30 dB white. */
function picture(columns: Float64Array[]): Buffer {
  const height = WINDOW / 4;
  const pixels = new Uint8Array(columns.length * height);
  columns.forEach((column, x) => {
    for (let y = 0; y < height; y++) {
      const light = (decibels(column[height - 1 - y]) + 100) / 70;
      pixels[y * columns.length + x] = 255 * Math.max(0, Math.min(1, light));
    }
  });
  return greyPng(columns.length, height, pixels);
}

async function render(): Promise<RenderedSortie> {
  const view = await openGameView(640, 360);
  try {
    onPageMessage(view.page, ({ level, text }) => {
      if (level === "warning") console.warn(text);
    });
    await openPage(view.page, GAME_ADDRESS);
    // The game rests meanwhile.
    await evaluate(view.page, "requestAnimationFrame = () => 0; undefined");
    return (await evaluate(view.page, sortieScript(SECONDS, RATE))) as RenderedSortie;
  } finally {
    await view.close();
  }
}

/** Flight and weather as they are heard beside calls and warnings, for which they make room. */
function besideCalls({ all, stems }: RenderedSortie): Float32Array {
  const [left, right, radio, warnings] = [...all, stems.radio, stems.warnings].map(unpacked);
  return left.map((sample, i) => (sample + right[i]) / 2 - radio[i] - warnings[i]);
}

/** True when nothing is wrong. */
export async function listen(folder: string): Promise<boolean> {
  const sortie = await render();
  const all = sortie.all.map(unpacked);
  const heard = (stem: Stem): Float64Array[] => spectrogram(unpacked(sortie.stems[stem]));
  const [columns, flight] = [spectrogram(all[0]), spectrogram(besideCalls(sortie))];
  const partOf = (stem: Stem, [from, to]: readonly [number, number]): Float32Array =>
    unpacked(sortie.stems[stem]).subarray(from * RATE, to * RATE);
  const helicopter = partOf("helicopter", HOVER);
  const peak = Math.max(...all.map((samples) => samples.reduce((a, b) => Math.max(a, Math.abs(b)), 0)));
  const joins = Object.entries(sortie.joins).sort(([, a], [, b]) => b - a);

  mkdirSync(folder, { recursive: true });
  writeFileSync(join(folder, "sortie.wav"), wav(all));
  writeFileSync(join(folder, "sortie.png"), picture(columns));
  writeFileSync(join(folder, "helicopter.wav"), wav([helicopter, helicopter]));

  const results: [what: string, value: number, isRight: boolean, limit: string][] = [];
  const hold = (what: string, value: number, side: "under" | "over", limit: number): void => {
    results.push([what, value, side === "under" ? value < limit : value > limit, `${side} ${limit}`]);
  };
  hold("highest peak, dB", 2 * decibels(peak), "under", 0);
  hold("radio over the flight, dB", clearance(heard("radio"), flight), "over", 5);
  hold(
    "loudest call over a stick of bombs, dB",
    loudest(heard("radio")) - loudest(heard("flight")),
    "under",
    0,
  );
  hold("heavy rain over the engine's hiss, dB", moreHiss(flight, heard("flight")), "over", 4);
  hold("warnings over the flight, dB", clearance(heard("warnings"), flight), "over", 3);
  hold("sharpest bend in cruise", sharpestBend(partOf("flight", CRUISE)), "under", 14);
  hold("sharpest bend under the helicopter", sharpestBend(helicopter), "under", 14);
  hold("helicopter like itself before", mostAlike(helicopter, RESCUE), "under", 0.2);
  hold(`roughest loop (${joins[0][0]}), dB`, joins[0][1], "under", -5);
  hold("quietest moment, dB", quietestMoment(columns), "over", -60);
  for (const [what, value, isRight, limit] of results)
    console.log(`${isRight ? " " : "!"} ${what.padEnd(40)} ${value.toFixed(1).padStart(7)}   ${limit}`);
  console.log(`To hear and to see: ${join(folder, "sortie.wav")}, helicopter.wav, sortie.png`);
  return results.every(([, , isRight]) => isRight);
}
