/** A blast at sea throws up a tall white column of water that falls back, and mist rolls away from its foot. */

import { between, chance } from "../../core/chance.js";
import { puff, puffKind } from "../smoke/puffs.js";
import type { Blast } from "./blast-parts.js";

const GRAVITY = 0.2;
const WHITE = 0xf6f9fb;
const GREY = 0xdfe8ee;

const drop = puffKind({ g: GRAVITY, drag: 0.985, hold: 0.45, wind: 0.25 });

function spray({ x, y, lift }: Blast, k: number): void {
  for (let left = Math.round(34 * k); left > 0; left--) {
    const angle = between(0, 2 * Math.PI);
    const out = between(0, 1.1) * k;
    puff({
      ...drop,
      x: x + between(-8, 8) * k,
      y: y + between(-5, 5) * k,
      lift,
      z: between(0, 12),
      vx: Math.cos(angle) * out,
      vy: Math.sin(angle) * out * 0.6,
      vz: between(3, 7.5) * k,
      s0: between(9, 18) * k,
      s1: between(28, 60) * k,
      life: between(100, 160),
      tint: chance() < 0.7 ? WHITE : GREY,
      a: between(0.8, 0.95),
    });
  }
}

const gush = puffKind({ g: GRAVITY, drag: 0.995, a: 0.97, hold: 0.55, wind: 0.2 });

/** Launched faster the higher up it starts, so that it reads as one tall plume before it collapses. */
function core({ x, y, lift }: Blast, k: number): void {
  const count = Math.round(16 * k);
  for (let i = 0; i < count; i++) {
    const height = i / count;
    puff({
      ...gush,
      x: x + between(-5, 5) * k,
      y: y + between(-2, 2),
      lift,
      z: 6 + 40 * k * height,
      vz: (6 + 2.8 * height) * k,
      s0: between(30, 40) * k * (1 - 0.6 * height),
      s1: between(60, 80) * k * (1 - 0.5 * height),
      life: between(110, 150),
      tint: height > 0.6 ? 0xffffff : 0xf2f6f8,
    });
  }
}

const mistPuff = puffKind({ z: 2, vz: 0.12, drag: 0.97, tint: 0xeef3f6, a: 0.5 });

/** It rolls out as the column falls back. */
function mist({ x, y, lift }: Blast, k: number): void {
  const count = Math.round(12 * k);
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * 2 * Math.PI;
    puff({
      ...mistPuff,
      x: x + Math.cos(angle) * 18 * k,
      y: y + Math.sin(angle) * 12 * k,
      lift,
      vx: Math.cos(angle) * 1.3 * k,
      vy: Math.sin(angle) * 0.9 * k,
      s0: 30 * k,
      s1: 110 * k,
      life: between(180, 260),
      delay: Math.floor(between(35, 60)),
    });
  }
}

/** `k` is the root of the column's strength. */
export function waterPlume(blast: Blast, k: number): void {
  spray(blast, k);
  core(blast, k);
  mist(blast, k);
}
