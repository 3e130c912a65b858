/** From a sound of the table to its file: balance, level, ceiling, loop, ramps. */

import { writeMp3 } from "../common/files.js";
import { fromDecibels, RATE } from "../common/signal.js";
import { balance } from "../synthesis/filters.js";
import { LOOP_MARGIN, limit, normalise, ramps, wrapLoop } from "../synthesis/levels.js";
import { type Stereo, stereo } from "../synthesis/signal.js";
import airframe from "./airframe.js";
import blasts from "./blasts.js";
import guns from "./guns.js";
import impacts from "./impacts.js";
import jet from "./jet.js";
import sea from "./sea.js";
import type { Sound } from "./sound.js";
import stores from "./stores.js";
import warnings from "./warnings.js";
import weather from "./weather.js";

export const EFFECTS: Readonly<Record<string, Sound>> = {
  ...jet,
  ...guns,
  ...impacts,
  ...blasts,
  ...stores,
  ...airframe,
  ...warnings,
  ...sea,
  ...weather,
};

/** Where a loop begins and ends in its file, seconds. */
export interface LoopPoints {
  start: number;
  end: number;
}

function levelled(x: Stereo, { loud, burst, peak }: Sound): Stereo {
  if (loud !== undefined) return normalise(x, "whole", loud);
  if (burst !== undefined) return normalise(x, "loudest", burst);
  return normalise(x, "peak", fromDecibels(peak ?? -4));
}

/** Writes a sound's file; the points of its loop if it has one. */
export function makeEffect(name: string, file: string): LoopPoints | null {
  const sound = EFFECTS[name];
  const { octaves, loop = false, peak, mono = false } = sound;
  const raw = stereo(sound.make());
  let x = levelled(octaves ? balance(raw, octaves, loop) : raw, sound);
  if (peak !== undefined) x = limit(x, fromDecibels(peak), 0.08, loop);
  const seconds = x[0].length / RATE;
  if (loop) x = wrapLoop(x);
  else ramps(x, ...(sound.ramps ?? [0, 0.05]));
  writeMp3(file, x, { mono, kbits: sound.kbits ?? (mono ? 96 : 160) });
  return loop ? { start: LOOP_MARGIN, end: Number((LOOP_MARGIN + seconds).toFixed(6)) } : null;
}
