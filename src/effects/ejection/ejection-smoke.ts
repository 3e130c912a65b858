/** The puffs of an ejection: the seat's rocket, its splash, the pilot's smoke flare and the helicopter's wash. */

import { between, chance } from "../../core/chance.js";
import type { Point } from "../../core/geometry.js";
import { terrainLiftAt } from "../../world/index.js";
import { puff, puffKind } from "../smoke/puffs.js";

/** Above the ground point `x`, `y`; height units. */
interface High extends Point {
  z: number;
}

const flame = puffKind({ vz: 0, s0: 6, s1: 2, life: 10, tint: 0xffa040, a: 0.9, wind: 0, air: true });
const trail = puffKind({
  vz: 0.1,
  s0: 4.2,
  s1: 18.2,
  tint: 0x8a8a8a,
  a: 0.5,
  drag: 0.98,
  wind: 0.6,
  air: true,
});

/**
 * Runs once a tick while the rocket burns. `z` comes in as height above sea level, so the ground
 * is already in it and no `lift` is added.
 */
export function burnRocket({ x, y, z }: Readonly<High>): void {
  puff({ ...flame, x, y, z: z - 4 });
  puff({
    ...trail,
    x,
    y,
    z: z - 6,
    vx: between(-0.2, 0.2),
    vy: between(-0.2, 0.2),
    life: between(150, 240),
  });
}

const splash = puffKind({
  z: 1,
  vz: 0.9,
  g: 0.04,
  s0: 6,
  s1: 14,
  life: 40,
  tint: 0xf4f8fa,
  a: 0.7,
  wind: 0,
});

/**
 * Called once for a seat, when it comes down where there is no land, so it needs no terrain lift.
 */
export function seatSplash({ x, y }: Readonly<Point>): void {
  puff({ ...splash, x, y });
}

const flare = puffKind({ z: 1, vz: 0.35, vx: 0.15, s0: 4, s1: 30, life: 220, tint: 0xff7a20, a: 0.5 });

export function flareSmoke({ x, y }: Readonly<Point>): void {
  // The lift is read under the pilot, not at the shifted start, so on a slope the smoke still
  // begins at his level.
  puff({ ...flare, x: x + 10, y: y + 3, lift: terrainLiftAt(x, y) });
}

const wash = puffKind({ z: 1, vz: 0.15, drag: 0.95, s0: 6, s1: 26, life: 70, wind: 0.3 });
const SPRAY = 0xf2f6f8;
const DUST = 0xb8a888;

/** What the rotor blows away from under it; `strength` 0 to 1. */
export function rotorWash({ x, y }: Readonly<Point>, isWater: boolean, strength: number): void {
  // One angle serves both place and speed, so the puff runs straight outwards from the rotor's
  // middle.
  const angle = 2 * Math.PI * chance();
  const away = between(25, 85);
  const washX = x + Math.cos(angle) * away;
  const washY = y + Math.sin(angle) * away;
  // Strength changes only the opacity: 0.5, halfway down to hovering height, gives 0.16.
  puff({
    ...wash,
    x: washX,
    y: washY,
    lift: terrainLiftAt(washX, washY),
    vx: 1.4 * Math.cos(angle),
    vy: 1.4 * Math.sin(angle),
    tint: isWater ? SPRAY : DUST,
    a: 0.32 * strength,
  });
}
