/** A storm's flashes, each a few strokes, and the thunder that rolls after them by their distance. */

import type { AudioManager } from "../../audio/audio-manager.js";
import { audio } from "../../audio/index.js";
import { between, chance } from "../../core/chance.js";
import { isGameRunning } from "../../core/run-flags.js";
import { laterInSortie } from "../../core/time/sortie-waits.js";
import { inputs } from "./inputs.js";

/** Kilometres a second. */
const SOUND_SPEED = 0.343;
/** Nearer than this thunder cracks, km. */
const NEAR = 3.5;
/** Seconds in which a stroke reaches its full light. */
const RISE = 0.025;

interface Stroke {
  /** Seconds after the flash began, and how long it lasts. */
  t0: number;
  dur: number;
  /** Brightness at its peak. */
  p: number;
}

export const lightning = {
  /** The light now, 0 to 1. */
  flash: 0,
  strokes: [] as Stroke[],
  /** Seconds to the next flash. */
  nextFlash: 8,
  /** Seconds since the last one began. */
  flashAge: 0,
};

/** Sounds of a family: the name itself, or with a number after it. */
function family({ sounds }: AudioManager, base: string): string[] {
  const numbered = new RegExp(`^${base}(-?\\d+)?$`);
  return [...sounds.keys()].filter((name) => numbered.test(name));
}

/** Heard only in flight; `distance` in kilometres. */
export function thunder(distance: number, engine = audio): void {
  const [near, far, any] = ["thunder-near", "thunder-far", "thunder"].map((base) => family(engine, base));
  const pools = [distance < NEAR ? near : far, any, [...near, ...far]];
  const pool = pools.find((names) => names.length > 0);
  if (!pool || !engine.engineSource) return;
  const loudness = Math.min(1, 1.6 / (0.8 + 0.35 * distance));
  engine.playThunder(pool[Math.floor(chance() * pool.length)], loudness);
}

function strike(width: number, height: number, isStillStorm: () => boolean): void {
  const distance = between(0.8, 11.8);
  const power = Math.min(1, 1.4 / (0.6 + 0.25 * distance)) * between(0.75, 1);
  const strokes = 1 + Math.floor(chance() * chance() * 4.5);
  lightning.strokes = [];
  for (let t0 = 0, n = 0; n < strokes; n++) {
    lightning.strokes.push({ t0, dur: between(0.1, 0.28), p: n > 0 ? power * between(0.55, 1) : power });
    t0 += between(0.06, 0.26);
  }
  lightning.flashAge = 0;
  lightning.nextFlash = between(5, 18);

  // Far lightning lights the land from beyond the screen.
  const bearing = between(0, 2 * Math.PI);
  const away = (0.3 + Math.min(1.6, distance / 5)) * height;
  const place = inputs.uniforms.uFlashPos;
  place[0] = width / 2 + 1.4 * away * Math.cos(bearing);
  place[1] = height / 2 + away * Math.sin(bearing);
  // What flashes behind a loading screen would all be heard at the takeoff.
  if (isGameRunning)
    laterInSortie((1000 * distance) / SOUND_SPEED, () => isStillStorm() && thunder(distance));
}

/** A stroke's light, flickering as it fades. */
function strokeLight({ t0, dur, p }: Stroke): number {
  const age = lightning.flashAge - t0;
  if (age < 0 || age > dur) return 0;
  const envelope = age < RISE ? age / RISE : Math.exp((RISE - age) / (0.35 * dur));
  return p * envelope * (0.75 + 0.25 * Math.sin(90 * age + 17 * t0));
}

/** Each frame, `dt` seconds on; new flashes only come while a storm stands over the land. */
export function updateLightning(
  dt: number,
  isStorm: boolean,
  width: number,
  height: number,
  isStillStorm: () => boolean,
): void {
  if (isStorm) lightning.nextFlash -= dt;
  if (lightning.nextFlash <= 0) strike(width, height, isStillStorm);
  if (lightning.strokes.length === 0) return;
  lightning.flashAge += dt;
  lightning.flash = 0;
  for (const stroke of lightning.strokes) lightning.flash = Math.max(lightning.flash, strokeLight(stroke));
  const isOver = ({ t0, dur }: Stroke): boolean => lightning.flashAge > t0 + dur;
  if (lightning.strokes.every(isOver)) lightning.strokes = [];
}
