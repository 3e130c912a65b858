/** A blast at sea throws up a tall white column of water that falls back, and mist rolls away from its foot. */

import { between, chance } from "../../core/chance.js";
import { puff } from "../smoke/puffs.js";

const GRAVITY = 0.2;
const WHITE = 0xf6f9fb;
const GREY = 0xdfe8ee;

function spray(x: number, y: number, lift: number, k: number): void {
  for (let left = Math.round(34 * k); left > 0; left--) {
    const angle = between(0, 2 * Math.PI);
    const out = between(0, 1.1) * k;
    puff(x + between(-8, 8) * k, y + between(-5, 5) * k, lift, {
      z: between(0, 12),
      vx: Math.cos(angle) * out,
      vy: Math.sin(angle) * out * 0.6,
      vz: between(3, 7.5) * k,
      g: GRAVITY,
      drag: 0.985,
      s0: between(9, 18) * k,
      s1: between(28, 60) * k,
      life: between(100, 160),
      tint: chance() < 0.7 ? WHITE : GREY,
      a: between(0.8, 0.95),
      hold: 0.45,
      wind: 0.25,
    });
  }
}

/** Launched faster the higher up it starts, so that it reads as one tall plume before it collapses. */
function core(x: number, y: number, lift: number, k: number): void {
  const count = Math.round(16 * k);
  for (let i = 0; i < count; i++) {
    const height = i / count;
    puff(x + between(-5, 5) * k, y + between(-2, 2), lift, {
      z: 6 + 40 * k * height,
      vz: (6 + 2.8 * height) * k,
      g: GRAVITY,
      drag: 0.995,
      s0: between(30, 40) * k * (1 - 0.6 * height),
      s1: between(60, 80) * k * (1 - 0.5 * height),
      life: between(110, 150),
      tint: height > 0.6 ? 0xffffff : 0xf2f6f8,
      a: 0.97,
      hold: 0.55,
      wind: 0.2,
    });
  }
}

/** It rolls out as the column falls back. */
function mist(x: number, y: number, lift: number, k: number): void {
  const count = Math.round(12 * k);
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * 2 * Math.PI;
    puff(x + Math.cos(angle) * 18 * k, y + Math.sin(angle) * 12 * k, lift, {
      z: 2,
      vx: Math.cos(angle) * 1.3 * k,
      vy: Math.sin(angle) * 0.9 * k,
      vz: 0.12,
      drag: 0.97,
      s0: 30 * k,
      s1: 110 * k,
      life: between(180, 260),
      delay: Math.floor(between(35, 60)),
      tint: 0xeef3f6,
      a: 0.5,
    });
  }
}

/** `k` is the root of the column's strength. */
export function waterPlume(x: number, y: number, lift: number, k: number): void {
  spray(x, y, lift, k);
  core(x, y, lift, k);
  mist(x, y, lift, k);
}
