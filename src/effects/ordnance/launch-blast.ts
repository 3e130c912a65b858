/** What a missile leaves at its launcher: a flash, and its exhaust, which rolls out over the ground and blows away. */

import { between } from "../../core/chance.js";
import type { Point } from "../../core/geometry.js";
import { glows } from "../blasts/blast-parts.js";
import { puff, puffKind } from "../smoke/puffs.js";

const PUFFS = 14;
const exhaust = puffKind({ z: 2, drag: 0.95, s0: 16, tint: 0xe6e0d4, a: 0.75, hold: 0.2, wind: 0.7 });

/** At the drawn point from which it rises. */
export function launchBlast({ x, y }: Readonly<Point>): void {
  glows.add({
    x,
    y,
    r: 130,
    t: 0,
    life: 16,
    a: 0.9,
    ground: true,
  });
  for (let i = 0; i < PUFFS; i++) {
    const way = (i / PUFFS) * 2 * Math.PI + between(0, 0.4);
    const speed = between(0.8, 3.2);
    puff({
      ...exhaust,
      x,
      y,
      vx: Math.cos(way) * speed,
      vy: Math.sin(way) * speed,
      vz: between(0.05, 0.35),
      s1: between(60, 95),
      life: between(200, 380),
    });
  }
}
