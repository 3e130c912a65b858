/** The sounds that run through a whole sortie and follow the flying: engines, wind, ship and sea. */

import { player } from "../../core/jet/player.js";
import { asShare, clamp } from "../../core/numbers.js";
import { holdLevel, rampLevel } from "../mix/mixer.js";
import type { EscortId } from "../sound-records.js";
import { loopSeconds, type PlayedSound, play, type SoundBoard } from "./sound-board.js";

/** The engine's level at military power, and what the afterburner takes off it. */
const ENGINE = 0.425;
const ENGINE_UNDER_BURNER = 0.3;
/** The engine's pitch falls by this at full throttle-back, over so many seconds; quicker on the landing glide. */
const PITCH_FALL = 0.25;
const PITCH_SECONDS = 3;
const QUICK_PITCH_SECONDS = 0.6;
/** Escorts play the jet's own loops from elsewhere, so that they thicken its roar instead of doubling it. */
const ESCORT_SHARE: Readonly<Record<EscortId, number>> = { wing: 0.25, wingDrone: 0.5, leadDrone: 0.75 };
const ESCORT_FULL = 400;
const ESCORT_SILENT = 2500;
/** Their speeds differ and drift a little. */
const ESCORT_SPREAD = 0.025;
const ESCORT_DRIFT = 0.015;
const DRIFT_EVERY = 0.5;
const TANKER_REACH = 2000;
const SHIP_REACH = 3000;
/** Seconds of the flameout's wind-down. */
const FLAMEOUT = 4.3;
/** The wind round a parachute: its level, and in seconds how long the blast leaves nothing else, and how slowly it rises. */
const CHUTE_WIND = 0.5;
const CHUTE_HUSH = 0.8;
const CHUTE_RISE = 1.2;
/** Seconds from the helicopter's first murmur until its rotor is all that is heard. */
const ROTOR_COVERS = 6;

interface Escort {
  engine: PlayedSound | null;
  afterburner: PlayedSound | null;
  base: number;
  /** Angular frequency and phase of the drift, and when the speed was last set. */
  w: number;
  phase: number;
  at: number;
}

export interface FlightLoops {
  engine: PlayedSound;
  afterburner: PlayedSound | null;
  wind: PlayedSound | null;
  tanker: PlayedSound | null;
  carrier: PlayedSound | null;
  waves: PlayedSound | null;
  escorts: Record<EscortId, Escort>;
  /** The engine's pitch now, and when it was last moved; null before the first time. */
  pitch: number | null;
  pitchAt: number;
}

/** Sound has chance of its own: a flight that a test replays draws the same numbers with it and without. */
const vary = Math.random;

function newEscort(board: SoundBoard, id: EscortId, at: number): Escort {
  const loop = (name: string): PlayedSound | null => {
    const buffer = board.sounds.get(name);
    return play(board, name, {
      level: 0,
      loops: true,
      at,
      from: buffer && ESCORT_SHARE[id] * loopSeconds(name, buffer),
    });
  };
  return {
    engine: loop("engine"),
    afterburner: loop("afterburner"),
    base: 1 + ESCORT_SPREAD * (2 * vary() - 1),
    w: (2 * Math.PI) / (20 + 20 * vary()),
    phase: 2 * Math.PI * vary(),
    at: 0,
  };
}

/** Null while the engine's sound isn't loaded. */
export function startLoops(board: SoundBoard): FlightLoops | null {
  const at = board.mixer.ctx.currentTime + 0.05;
  const engine = play(board, "engine", { level: ENGINE, loops: true, at });
  if (!engine) return null;
  const silent = (name: string, rate = 1): PlayedSound | null => {
    const buffer = board.sounds.get(name);
    const from = rate === 1 || !buffer ? 0 : vary() * loopSeconds(name, buffer);
    return play(board, name, { level: 0, loops: true, rate, from });
  };
  return {
    engine,
    afterburner: play(board, "afterburner", { level: 0, loops: true, at }),
    wind: silent("wind"),
    tanker: silent("engine", 1.1),
    carrier: silent("carrier"),
    waves: silent("waves"),
    escorts: {
      wing: newEscort(board, "wing", at),
      wingDrone: newEscort(board, "wingDrone", at),
      leadDrone: newEscort(board, "leadDrone", at),
    },
    pitch: null,
    pitchAt: 0,
  };
}

/** Nothing follows the flying any more once the jet is going down. */
function approach(board: SoundBoard, loop: PlayedSound | null, level: number, timeConstant: number): void {
  if (player.isCrashing || !loop) return;
  loop.gain.gain.setTargetAtTime(level, board.mixer.ctx.currentTime, timeConstant);
}

export function followEngine(
  board: SoundBoard,
  loops: FlightLoops,
  burner: number,
  brake: number,
  isQuick: boolean,
): void {
  if (player.isCrashing) return;
  const now = board.mixer.ctx.currentTime;
  approach(board, loops.afterburner, burner, 0.6);
  approach(board, loops.engine, ENGINE - ENGINE_UNDER_BURNER * burner, 0.6);
  const wanted = 1 - PITCH_FALL * brake;
  const passed = clamp(now - loops.pitchAt, 0, 0.1);
  const step = (PITCH_FALL / (isQuick ? QUICK_PITCH_SECONDS : PITCH_SECONDS)) * passed;
  // A new engine has its pitch at once.
  const from = loops.pitch ?? wanted;
  loops.pitch = from + clamp(wanted - from, -step, step);
  loops.pitchAt = now;
  loops.engine.source.playbackRate.setTargetAtTime(loops.pitch, now, 0.03);
}

export function followAirBrake(board: SoundBoard, loops: FlightLoops, intensity: number): void {
  approach(board, loops.wind, 2 * intensity, 0.1);
}

export function followTanker(board: SoundBoard, loops: FlightLoops, distance: number): void {
  approach(board, loops.tanker, 0.8 * Math.max(0, 1 - distance / TANKER_REACH), 0.5);
}

export function followShip(board: SoundBoard, loops: FlightLoops, distance: number, sea: number): void {
  const near = Math.max(0, 1 - distance / SHIP_REACH);
  approach(board, loops.carrier, 0.4 * near, 0.5);
  approach(board, loops.waves, Math.min(0.5, 0.25 * near * sea), 0.5);
}

export function followEscort(
  board: SoundBoard,
  loops: FlightLoops,
  id: EscortId,
  distance: number,
  burner: number,
  loudness: number,
): void {
  if (player.isCrashing) return;
  const escort = loops.escorts[id];
  const near = asShare(1 - (distance - ESCORT_FULL) / (ESCORT_SILENT - ESCORT_FULL));
  const level = near * near * loudness;
  approach(board, escort.engine, (ENGINE - ENGINE_UNDER_BURNER * burner) * level, 0.3);
  approach(board, escort.afterburner, burner * level, 0.3);
  const now = board.mixer.ctx.currentTime;
  if (level === 0 || now - escort.at < DRIFT_EVERY) return;
  escort.at = now;
  const rate = escort.base + ESCORT_DRIFT * Math.sin(now * escort.w + escort.phase);
  escort.engine?.source.playbackRate.setTargetAtTime(rate, now, DRIFT_EVERY);
  escort.afterburner?.source.playbackRate.setTargetAtTime(rate, now, DRIFT_EVERY);
}

/** The jet goes down: its engines die, the wind rises. */
export function crash({ mixer: { ctx } }: SoundBoard, loops: FlightLoops, isFlameout: boolean): void {
  const now = ctx.currentTime;
  const fadeTo = (loop: PlayedSound | null, level: number): void => {
    if (!loop) return;
    holdLevel(loop.gain.gain, now);
    loop.gain.gain.setTargetAtTime(level, now, 1);
  };
  for (const loop of [loops.engine, loops.afterburner]) {
    if (!isFlameout || !loop) {
      fadeTo(loop, 0);
      continue;
    }
    const { playbackRate } = loop.source;
    playbackRate.cancelScheduledValues(now);
    playbackRate.setValueAtTime(Math.max(0.05, playbackRate.value), now);
    playbackRate.exponentialRampToValueAtTime(0.3, now + FLAMEOUT);
    rampLevel(ctx, loop.gain.gain, 0, FLAMEOUT);
  }
  for (const { engine, afterburner } of Object.values(loops.escorts)) {
    fadeTo(engine, 0);
    fadeTo(afterburner, 0);
  }
  fadeTo(loops.tanker, 0);
  fadeTo(loops.wind, 1.5);
}

/** The impact: the jet's wind stops dead. Whoever hangs on his parachute hears his own come up. */
export function hush({ mixer: { ctx } }: SoundBoard, { wind }: FlightLoops): void {
  if (!wind) return;
  rampLevel(ctx, wind.gain.gain, 0, 0);
  if (player.ejected) wind.gain.gain.setTargetAtTime(CHUTE_WIND, ctx.currentTime + CHUTE_HUSH, CHUTE_RISE);
}

/** The rotor covers the wind. */
export function stillWind({ mixer: { ctx } }: SoundBoard, { wind }: FlightLoops): void {
  if (wind) rampLevel(ctx, wind.gain.gain, 0, ROTOR_COVERS);
}
