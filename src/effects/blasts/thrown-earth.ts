/** A bomb that strikes the ground throws up earth: a crown of brown jets round the fireball that falls back as dust. */

import { between, chance } from "../../core/chance.js";
import { puff, puffKind } from "../smoke/puffs.js";
import type { Blast } from "./blast-parts.js";

const GRAVITY = 0.3;
/** Jets at strength 1, and the clods that follow each other in a jet. */
const JETS = 7;
const CLODS = 11;
const SOILS = [0x54432f, 0x68533b, 0x7d684c] as const;

/** Of the largest blasts the fireball is all that is seen. */
const MOST_K = 1.5;

const clodPuff = puffKind({ z: 4, g: GRAVITY, drag: 0.995, a: 0.85, hold: 0.3, wind: 0.2 });

export function throwEarth({ x, y, lift, k: power }: Blast): void {
  const k = Math.min(MOST_K, power);
  const jets = Math.round(JETS * k);
  for (let jet = 0; jet < jets; jet++) {
    const angle = ((jet + between(-0.3, 0.3)) / jets) * 2 * Math.PI;
    const out = between(0.8, 2.4) * k;
    const up = between(7, 11) * k;
    for (let clod = 1; clod <= CLODS; clod++) {
      // The fastest are the finest.
      const speed = (clod + between(-0.4, 0.4)) / CLODS;
      puff({
        ...clodPuff,
        x: x + Math.cos(angle) * 8 * k,
        y: y + Math.sin(angle) * 8 * k,
        lift,
        vx: Math.cos(angle) * out * speed,
        vy: Math.sin(angle) * out * speed,
        vz: up * speed,
        s0: between(10, 16) * k * (1.3 - 0.6 * speed),
        s1: between(40, 60) * k * (1.3 - 0.6 * speed),
        life: between(70, 120),
        tint: SOILS[Math.floor(SOILS.length * chance())],
      });
    }
  }
}
