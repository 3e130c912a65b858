/** What callers may ask of a blast, a fire and a puff of smoke. Sizes are world units, times physics ticks. */

import type { Point } from "../core/geometry.js";

/** A ground kind over the sea becomes a water column by itself. */
export type BlastKind = "small" | "small_water" | "small_air" | "medium" | "large" | "air" | "water";

export interface BlastOptions {
  /** Factor on the blast's strength and size. */
  size?: number;
  /** The ground's lift under it; read from the terrain when missing. */
  lift?: number | null;
  /** Ticks before it goes off. */
  delay?: number;
  /** How much fire lingers, 0 to 1. */
  burn?: number;
  /** Leaves a crater, and the factor on its radius. */
  crater?: boolean;
  craterSize?: number;
  /** A cloud rises over it. */
  mushroom?: boolean;
  /** Half the pieces of shrapnel, where its strength's own number won't do. */
  shrapnel?: number;
  /** A wreck that blows up: it throws shrapnel on the water too. */
  wreck?: boolean;
  /** It goes off on a ship, a quay or a bridge: the water round it has no part in it. */
  onDeck?: boolean;
  /** How loud it is heard. A weapon needs none here: it brings its own sound. */
  loudness?: number;
}

/** All that a puff of smoke starts with. */
export interface NewPuff {
  /** The map point under it, and how much higher the ground is drawn there, world units. */
  x: number;
  y: number;
  lift: number;
  /** Height above the ground, height units. */
  z: number;
  /** Velocity a tick. */
  vx: number;
  vy: number;
  vz: number;
  /** Share of the horizontal velocity kept each tick, and of the rise. */
  drag: number;
  vzk: number;
  /** Gravity taken from the rise each tick. */
  g: number;
  /** Drawn size at birth and at the end of its life. */
  s0: number;
  s1: number;
  life: number;
  delay: number;
  tint: number;
  /** Peak opacity, and the share of the life held at it. */
  a: number;
  hold: number;
  /** Drawn size up to which it stays thick: spreading further, the same smoke covers ever less. */
  thick: number;
  /** How much of the wind moves it, and how that grows with height and age. */
  wind: number;
  w0: number;
  wz: number;
  wRamp: number;
  /** Age before an aircraft's wash may touch it. */
  noWash: number;
  /** Drawn at the aircraft's level. */
  air: boolean;
  /** A breath without an edge, where others are lit billows. */
  soft: boolean;
  /** Ticks during which it glows. */
  fire: number;
}

export interface BurnOptions {
  /** The ground's lift: read now when missing, when first near the view when null, fixed on the water when 0. */
  lift?: number | null;
  fire?: number;
  fireTime?: number;
  size?: number;
  /** Steam, on the water only. */
  smoke?: number;
  smokeTime?: number;
  smokeSize?: number;
  water?: boolean;
  /** What it burns on: the fire moves with this point. */
  on?: Readonly<Point>;
}
