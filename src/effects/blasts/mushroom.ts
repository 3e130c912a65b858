/** The cloud over a blast on land: a bright fireball on a narrow stem that turns to smoke and drifts off. */

import { between } from "../../core/chance.js";
import { clamp } from "../../core/numbers.js";
import { lerpC } from "../colors.js";
import { puff } from "../smoke/puffs.js";

/** A small blast throws up earth; the smoke of a large one is black. */
const EARTH = 0x62564a;
const SOOT = 0x16130f;
const EARTH_STRENGTH = 0.35;
const SOOT_STRENGTH = 2.2;

/** The young cloud stands up before the wind takes it. */
const STANDING = { wRamp: 150, w0: 0.3, wz: 200 } as const;

/** Narrow, and hotter the lower it is. */
function stem(x: number, y: number, lift: number, k: number, tint: number): void {
  const count = Math.round(4 + 4 * k);
  for (let i = 0; i < count; i++) {
    const height = i / count;
    puff(x + between(-6, 6) * k, y + between(-4, 4) * k, lift, {
      ...STANDING,
      z: 2 + 10 * k * height,
      vx: between(-0.15, 0.15),
      vy: between(-0.15, 0.15),
      vz: (0.9 + 1.4 * height) * k,
      vzk: 0.975,
      drag: 0.97,
      s0: 14 * k,
      s1: between(45, 65) * k,
      life: between(260, 380),
      delay: Math.round(8 * height),
      tint,
      a: 0.85,
      hold: 0.25,
      fire: between(22, 32),
    });
  }
}

/** It rises faster than the stem and rolls outwards. */
function cap(x: number, y: number, lift: number, k: number, tint: number): void {
  const count = Math.round(6 + 7 * k);
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * 2 * Math.PI + between(-0.3, 0.3);
    const out = between(0.9, 1.6) * k;
    puff(x + Math.cos(angle) * 8 * k, y + Math.sin(angle) * 6 * k, lift, {
      ...STANDING,
      z: 6 * k,
      vx: Math.cos(angle) * out,
      vy: Math.sin(angle) * out * 0.7,
      vz: between(2.6, 3.4) * k,
      vzk: 0.965,
      drag: 0.972,
      s0: 22 * k,
      s1: between(70, 105) * k,
      life: between(300, 460),
      delay: Math.floor(between(2, 6)),
      tint,
      a: 0.82,
      hold: 0.25,
      fire: between(26, 38),
    });
  }
}

/** The fireball's heart stays low and is soon gone. */
function heart(x: number, y: number, lift: number, k: number, tint: number): void {
  for (let left = Math.round(3 + 2 * k); left > 0; left--) {
    puff(x + between(-8, 8) * k, y + between(-5, 5) * k, lift, {
      z: 4 * k,
      vz: 1.2 * k,
      vzk: 0.96,
      s0: 30 * k,
      s1: 80 * k,
      life: between(70, 110),
      tint,
      a: 0.9,
      hold: 0.1,
      fire: between(18, 26),
      wind: 0.4,
    });
  }
}

export function mushroom(x: number, y: number, lift: number, strength: number): void {
  const k = Math.sqrt(strength);
  const soot = (strength - EARTH_STRENGTH) / (SOOT_STRENGTH - EARTH_STRENGTH);
  const tint = lerpC(EARTH, SOOT, clamp(soot, 0, 1));
  stem(x, y, lift, k, tint);
  cap(x, y, lift, k, tint);
  heart(x, y, lift, k, tint);
}
