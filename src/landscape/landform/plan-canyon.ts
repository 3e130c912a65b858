/** Plans the canyon: across the push, with towers on its floor and up to four bridges. */

import { THEATER_SIZE } from "../../core/constants.js";
import { asShare } from "../../core/numbers.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { noisePoints } from "../ground/ground-row.js";
import { valueNoiseAlong } from "../noise/noise.js";
import { Canyon, type CanyonBridge, type FloorHills } from "./canyon.js";
import { CanyonProfile } from "./canyon-profile.js";
import { floorRiver } from "./canyon-river.js";
import type { Push } from "./push.js";
import { spine } from "./spine.js";

/** From its middle the canyon runs this many theatre sides either way: past the farthest corner of the land. */
const PAST_LAND = 1.65;
const LONG_BEND = { swing: 9000, length: 32_000 };
const SHORT_BEND = { swing: 2500, length: 9000 };
/** A tower keeps this far from the river's belt, and a bridge's line from a tower. */
const TOWER_TO_RIVER = 350;
const TOWER_TO_BRIDGE = 700;
/** Bridges stand this far inside the map and this far apart along the canyon, and reach this far past its rims. */
const BRIDGE_INSIDE = 8000;
const BRIDGES_APART = 40_000;
const BRIDGE_END = 250;
const MOST_BRIDGES = 4;

export function planCanyon(seed: string, push: Push): Canyon {
  const random = new SeededRandom(`${seed}-canyon`);
  const into = Math.SQRT2 * THEATER_SIZE * random.range(0.42, 0.58);
  const cx = push.x + push.dx * into;
  const cy = push.y + push.dy * into;
  const sign = random.next() < 0.5 ? -1 : 1;
  const turn = (sign * random.range(10, 30) * Math.PI) / 180;
  const ux = -push.dy * Math.cos(turn) - push.dx * Math.sin(turn);
  const uy = -push.dy * Math.sin(turn) + push.dx * Math.cos(turn);
  const half = PAST_LAND * THEATER_SIZE;
  const line = spine(
    random,
    cx - ux * half,
    cy - uy * half,
    cx + ux * half,
    cy + uy * half,
    LONG_BEND,
    SHORT_BEND,
  );
  const canyon = new Canyon(line, new CanyonProfile(random, line.len), floorHills(random.next() * 1000));
  raiseTowers(random, canyon);
  Object.assign(canyon, floorRiver(random, canyon));
  canyon.bridges = chooseBridges(canyon);
  for (const tower of canyon.towers)
    if (canyon.bridges.some((bridge) => toBridge(bridge, tower.x, tower.y) < tower.r + TOWER_TO_BRIDGE))
      tower.r = 0;
  return canyon;
}

/** Low hills scattered over the floor. */
function floorHills(seed: number): FloorHills {
  const points = noisePoints();
  const { u_k, noise_k } = points;
  const noiseSeed = Math.floor(seed * 65_536);
  return (x_k, y, count, hills_k) => {
    for (let k = 0; k < count; k++) u_k[k] = x_k[k] / 2200;
    points.v = y / 2200;
    valueNoiseAlong(points, count, noiseSeed);
    for (let k = 0; k < count; k++) {
      hills_k[k] = 0.7 * noise_k[k];
      u_k[k] = x_k[k] / 700 + 9.1;
    }
    points.v = y / 700 + 3.7;
    valueNoiseAlong(points, count, noiseSeed);
    for (let k = 0; k < count; k++) hills_k[k] = 520 * Math.max(0, hills_k[k] + 0.3 * noise_k[k] - 0.52);
  };
}

/** Towers and slender spires along the sheer walls' feet, clear of the river. */
function raiseTowers(random: SeededRandom, canyon: Canyon): void {
  for (const side of [1, -1])
    for (let s = random.range(0, 3000); s < canyon.len; s += random.range(1400, 4200)) {
      if (canyon.slopeK(s, side) > 0.2) continue;
      const spire = random.next() < 0.35;
      const r = spire ? random.range(140, 260) : random.range(220, 480);
      const k = spire ? random.range(0.75, 1) : random.range(0.25, 0.6);
      const off = side * (canyon.rimAt(s, side) - random.range(450, 1600));
      const { centre, half } = canyon.belt(s);
      if (Math.abs(off - centre) < half + r + TOWER_TO_RIVER) continue;
      const { x, y, ux, uy } = canyon.pointAt(s);
      canyon.addTower({ x: x - uy * off, y: y + ux * off, r, k });
    }
}

/** The narrowest crossings well inside the map and well apart. */
function chooseBridges(canyon: Canyon): CanyonBridge[] {
  const candidates: { s: number; w: number }[] = [];
  for (let s = 2000; s < canyon.len - 2000; s += 500) {
    const { x, y } = canyon.pointAt(s);
    const inside = Math.min(x, y, THEATER_SIZE - x, THEATER_SIZE - y);
    if (inside >= BRIDGE_INSIDE) candidates.push({ s, w: canyon.halfWidth(s) });
  }
  candidates.sort((a, b) => a.w - b.w);
  const bridges: CanyonBridge[] = [];
  for (const { s, w } of candidates) {
    if (bridges.length === MOST_BRIDGES) break;
    if (bridges.some((bridge) => Math.abs(bridge.s - s) < BRIDGES_APART)) continue;
    const { x, y, ux, uy } = canyon.pointAt(s);
    const reach = Math.max(canyon.rimAt(s, 1), canyon.rimAt(s, -1)) + BRIDGE_END;
    bridges.push({
      s,
      w,
      ax: x + uy * reach,
      ay: y - ux * reach,
      bx: x - uy * reach,
      by: y + ux * reach,
    });
  }
  return bridges.sort((a, b) => a.s - b.s);
}

function toBridge({ ax, ay, bx, by }: CanyonBridge, x: number, y: number): number {
  const dx = bx - ax;
  const dy = by - ay;
  const t = asShare(((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy));
  return Math.hypot(ax + dx * t - x, ay + dy * t - y);
}
