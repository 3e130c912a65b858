/** How rough the sea is: the eased state, what it does to the ship, and the versions of the whitecaps in turn. */

import { gameState } from "../../core/campaign/game-state.js";

export type SeaStateName = "calm" | "slight" | "rough";

/** One state of the sea. `a` + 2 × `b` is its level: 0 calm, 1 slight, 2 rough. */
export interface SeaLook {
  a: number;
  b: number;
  /** Strength of the whitecaps and of the dark bands under the crests that break next. */
  caps: number;
  dark: number;
  /** How far the water is tinted towards its rough colour. */
  deep: number;
}

export const SEA_STATES: Readonly<Record<SeaStateName, Readonly<SeaLook>>> = {
  calm: { a: 0, b: 0, caps: 1, dark: 0.6, deep: 0 },
  slight: { a: 1, b: 0, caps: 1, dark: 0.6, deep: 0 },
  rough: { a: 0, b: 1, caps: 1, dark: 1, deep: 1 },
};

/** The order in which the development key steps through the states. */
const STATE_ORDER: readonly SeaStateName[] = ["calm", "slight", "rough"];
const LOOK_KEYS = ["a", "b", "caps", "dark", "deep"] as const;
/** A value this near its target takes it. */
const SNAP = 0.0001;

export const sea = {
  kind: "calm" as SeaStateName,
  cur: { ...SEA_STATES.calm } as SeaLook,
  target: SEA_STATES.calm as Readonly<SeaLook>,
  /** Time constant of the easing, seconds. */
  ease: 4,
  /** Set by hand with the development key, until the next launch. */
  manual: false,
  /** Sea time, seconds since the start. */
  t: 0,
};

/** Sets the state. The sea that is flown over stays calm unless the development key chose another. */
export function setSeaState(kind: SeaStateName, atOnce = false): void {
  if (!Object.hasOwn(SEA_STATES, kind)) return;
  sea.kind = sea.manual ? kind : "calm";
  sea.target = SEA_STATES[sea.kind];
  gameState.seaState = sea.kind;
  if (atOnce) Object.assign(sea.cur, sea.target);
}

/** The development key's step: the next state, held until the next launch. */
export function stepSeaState(): void {
  const next = STATE_ORDER[(STATE_ORDER.indexOf(sea.kind) + 1) % STATE_ORDER.length];
  sea.manual = true;
  setSeaState(next);
  console.log("sea state:", next);
}

/** Moves sea time and the eased look on by `dt` seconds. */
export function easeSea(dt: number): void {
  sea.t += dt;
  const step = 1 - Math.exp(-dt / sea.ease);
  for (const key of LOOK_KEYS) {
    const rest = sea.target[key] - sea.cur[key];
    sea.cur[key] = Math.abs(rest) < SNAP ? sea.target[key] : sea.cur[key] + rest * step;
  }
}

function seaLevel(): number {
  return sea.cur.a + 2 * sea.cur.b;
}

/** How much the carrier rolls, pitches and heaves: 0.45 calm, 1 slight, 1.6 rough. */
export function seaRock(): number {
  const level = seaLevel();
  return 0.45 + 0.55 * Math.min(1, level) + 0.6 * Math.max(0, level - 1);
}

/** How loud the waves along the carrier's hull are: 0.5 calm, 1 slight, 1.8 rough. */
export function seaWaveVolume(): number {
  const level = seaLevel();
  return 0.5 + 0.5 * Math.min(1, level) + 0.8 * Math.max(0, level - 1);
}
