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
    drop.x = x + between(-8, 8) * k;
    drop.y = y + between(-5, 5) * k;
    drop.lift = lift;
    drop.z = between(0, 12);
    drop.vx = Math.cos(angle) * out;
    drop.vy = Math.sin(angle) * out * 0.6;
    drop.vz = between(3, 7.5) * k;
    drop.s0 = between(9, 18) * k;
    drop.s1 = between(28, 60) * k;
    drop.life = between(100, 160);
    drop.tint = chance() < 0.7 ? WHITE : GREY;
    drop.a = between(0.8, 0.95);
    puff(drop);
  }
}

const gush = puffKind({ g: GRAVITY, drag: 0.995, a: 0.97, hold: 0.55, wind: 0.2 });

/** Launched faster the higher up it starts, so that it reads as one tall plume before it collapses. */
function core({ x, y, lift }: Blast, k: number): void {
  const count = Math.round(16 * k);
  for (let i = 0; i < count; i++) {
    const height = i / count;
    gush.x = x + between(-5, 5) * k;
    gush.y = y + between(-2, 2);
    gush.lift = lift;
    gush.z = 6 + 40 * k * height;
    gush.vz = (6 + 2.8 * height) * k;
    gush.s0 = between(30, 40) * k * (1 - 0.6 * height);
    gush.s1 = between(60, 80) * k * (1 - 0.5 * height);
    gush.life = between(110, 150);
    gush.tint = height > 0.6 ? 0xffffff : 0xf2f6f8;
    puff(gush);
  }
}

const mistPuff = puffKind({ z: 2, vz: 0.12, drag: 0.97, tint: 0xeef3f6, a: 0.5 });

/** It rolls out as the column falls back. */
function mist({ x, y, lift }: Blast, k: number): void {
  const count = Math.round(12 * k);
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * 2 * Math.PI;
    mistPuff.x = x + Math.cos(angle) * 18 * k;
    mistPuff.y = y + Math.sin(angle) * 12 * k;
    mistPuff.lift = lift;
    mistPuff.vx = Math.cos(angle) * 1.3 * k;
    mistPuff.vy = Math.sin(angle) * 0.9 * k;
    mistPuff.s0 = 30 * k;
    mistPuff.s1 = 110 * k;
    mistPuff.life = between(180, 260);
    mistPuff.delay = Math.floor(between(35, 60));
    puff(mistPuff);
  }
}

/** `k` is the root of the column's strength. */
export function waterPlume(blast: Blast, k: number): void {
  spray(blast, k);
  core(blast, k);
  mist(blast, k);
}
