/** The cloud over a blast on land: a bright fireball on a narrow stem that turns to smoke and drifts off. */

import { between } from "../../core/chance.js";
import { clamp } from "../../core/numbers.js";
import { lerpC } from "../colors.js";
import { puff, puffKind } from "../smoke/puffs.js";
import type { Blast } from "./blast-parts.js";

/** A small blast throws up earth; the smoke of a large one is black. */
const EARTH = 0x62564a;
const SOOT = 0x16130f;
const EARTH_STRENGTH = 0.35;
const SOOT_STRENGTH = 2.2;

/** The young cloud stands up before the wind takes it. */
const STANDING = { wRamp: 150, w0: 0.3, wz: 200 } as const;

const stemPuff = puffKind({ ...STANDING, vzk: 0.975, drag: 0.97, a: 0.85, hold: 0.25 });

/** Narrow, and hotter the lower it is. */
function stem({ x, y, lift, k }: Blast, tint: number): void {
  const count = Math.round(4 + 4 * k);
  for (let i = 0; i < count; i++) {
    const height = i / count;
    puff({
      ...stemPuff,
      x: x + between(-6, 6) * k,
      y: y + between(-4, 4) * k,
      lift,
      z: 2 + 10 * k * height,
      vx: between(-0.15, 0.15),
      vy: between(-0.15, 0.15),
      vz: (0.9 + 1.4 * height) * k,
      s0: 14 * k,
      s1: between(45, 65) * k,
      life: between(260, 380),
      delay: Math.round(8 * height),
      tint,
      fire: between(22, 32),
    });
  }
}

const capPuff = puffKind({ ...STANDING, vzk: 0.965, drag: 0.972, a: 0.82, hold: 0.25 });

/** It rises faster than the stem and rolls outwards. */
function cap({ x, y, lift, k }: Blast, tint: number): void {
  const count = Math.round(6 + 7 * k);
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * 2 * Math.PI + between(-0.3, 0.3);
    const out = between(0.9, 1.6) * k;
    puff({
      ...capPuff,
      x: x + Math.cos(angle) * 8 * k,
      y: y + Math.sin(angle) * 6 * k,
      lift,
      z: 6 * k,
      vx: Math.cos(angle) * out,
      vy: Math.sin(angle) * out * 0.7,
      vz: between(2.6, 3.4) * k,
      s0: 22 * k,
      s1: between(70, 105) * k,
      life: between(300, 460),
      delay: Math.floor(between(2, 6)),
      tint,
      fire: between(26, 38),
    });
  }
}

const heartPuff = puffKind({ vzk: 0.96, a: 0.9, hold: 0.1, wind: 0.4 });

/** The fireball's heart stays low and is soon gone. */
function heart({ x, y, lift, k }: Blast, tint: number): void {
  for (let left = Math.round(3 + 2 * k); left > 0; left--) {
    puff({
      ...heartPuff,
      x: x + between(-8, 8) * k,
      y: y + between(-5, 5) * k,
      lift,
      z: 4 * k,
      vz: 1.2 * k,
      s0: 30 * k,
      s1: 80 * k,
      life: between(70, 110),
      tint,
      fire: between(18, 26),
    });
  }
}

export function mushroom(blast: Blast): void {
  const soot = (blast.strength - EARTH_STRENGTH) / (SOOT_STRENGTH - EARTH_STRENGTH);
  const tint = lerpC(EARTH, SOOT, clamp(soot, 0, 1));
  stem(blast, tint);
  cap(blast, tint);
  heart(blast, tint);
}
