/** The canyon's floor river: it loops from wall to wall and has left some of its loops behind as oxbow lakes. */

import { asShare } from "../../core/numbers.js";
import type { SeededRandom } from "../../core/seeded-random.js";
import { ROW_POINTS } from "../ground/ground-row.js";
import { wearCornersDown } from "../ground/lines.js";
import { spineNoise } from "../noise/line-noise.js";
import { meander } from "../rivers/meander.js";
import type { Canyon, CanyonWater } from "./canyon.js";

const RIVER_HALF_WIDTH = 55;
/** Half width of the belt that the loops fill unsqueezed, world units. */
const FULL_BELT = 1150;
/** The river follows the spine's direction over this far either way, world units. */
const COURSE_REACH = 800;
/** Rounds a corner over about two widths of the river. */
const CORNER_PASSES = 10;
/** Two stretches of the river closer than this may cut off the loop between them. */
const NECK = 450;
/** How many points ahead the other side of a neck lies. */
const NECK_FROM = 25;
const NECK_TO = 69;
/** Share of the necks that are cut. */
const CUT = 0.4;
/** Bank left between the river and an oxbow lake, and the fewest points of one. */
const BANK = 110;
const FEWEST_POINTS = 12;

export function floorRiver(
  random: SeededRandom,
  canyon: Canyon,
): { river: CanyonWater; oxbows: CanyonWater[] } {
  const bends = spineNoise(random, 7000, canyon.len);
  const phase = random.range(0, 6.28);
  const { u, v } = meander(canyon.len, phase, (at) => 1.58 + 0.34 * bends(at));
  const line: number[] = [];
  for (let from = 0; from < u.length; from += ROW_POINTS) {
    const count = Math.min(ROW_POINTS, u.length - from);
    const { centre_i, belt_i } = canyon.belts(u, from, count);
    for (let i = 0; i < count; i++) {
      const { x, y } = canyon.pointAt(u[from + i]);
      const { ux, uy } = course(canyon, u[from + i]);
      const off = centre_i[i] + v[from + i] * Math.min(1, belt_i[i] / FULL_BELT);
      line.push(x - uy * off, y + ux * off);
    }
  }
  const waters = cutLoops(random, line);
  wearCornersDown(waters.river.pts, CORNER_PASSES);
  return waters;
}

/** The spine's direction without its vertices' corners: each would fling a river far from the spine aside. */
function course(canyon: Canyon, at: number): { ux: number; uy: number } {
  const from = canyon.pointAt(at - COURSE_REACH);
  const to = canyon.pointAt(at + COURSE_REACH);
  const length = Math.hypot(to.x - from.x, to.y - from.y);
  return { ux: (to.x - from.x) / length, uy: (to.y - from.y) / length };
}

/** Lets the river take short cuts through narrow necks; what it leaves is a lake. */
function cutLoops(
  random: SeededRandom,
  line: readonly number[],
): { river: CanyonWater; oxbows: CanyonWater[] } {
  const river: CanyonWater = { pts: [], hw: RIVER_HALF_WIDTH };
  const oxbows: CanyonWater[] = [];
  const count = line.length / 2;
  for (let i = 0; i < count; ) {
    river.pts.push(line[2 * i], line[2 * i + 1]);
    const j = acrossNeck(line, i);
    if (j < 0 || random.next() > CUT) {
      i++;
      continue;
    }
    const hw = random.range(30, 46);
    const [from, to] = lakeEnds(line, i, j, RIVER_HALF_WIDTH + hw + BANK);
    if (to - from < FEWEST_POINTS) {
      i++;
      continue;
    }
    oxbows.push({ pts: line.slice(2 * from, 2 * to + 2), hw });
    const dx = line[2 * j] - line[2 * i];
    const dy = line[2 * j + 1] - line[2 * i + 1];
    const steps = Math.max(1, Math.round(Math.hypot(dx, dy) / 60));
    for (let k = 1; k < steps; k++)
      river.pts.push(line[2 * i] + (dx * k) / steps, line[2 * i + 1] + (dy * k) / steps);
    i = j;
  }
  return { river, oxbows };
}

/** The nearest point across a neck from point `i`, −1 for none. */
function acrossNeck(line: readonly number[], i: number): number {
  let best = -1;
  let least = NECK * NECK;
  for (let j = i + NECK_FROM; j <= i + NECK_TO && 2 * j < line.length; j++) {
    const square = (line[2 * j] - line[2 * i]) ** 2 + (line[2 * j + 1] - line[2 * i + 1]) ** 2;
    if (square < least) {
      least = square;
      best = j;
    }
  }
  return best;
}

/** The loop between points `i` and `j`, shortened until it keeps clear of the neck's new channel. */
function lakeEnds(line: readonly number[], i: number, j: number, keep: number): [number, number] {
  const ax = line[2 * i];
  const ay = line[2 * i + 1];
  const dx = line[2 * j] - ax;
  const dy = line[2 * j + 1] - ay;
  const square = dx * dx + dy * dy || 1;
  const near = (k: number): boolean => {
    const px = line[2 * k] - ax;
    const py = line[2 * k + 1] - ay;
    const t = asShare((px * dx + py * dy) / square);
    return (px - dx * t) ** 2 + (py - dy * t) ** 2 < keep * keep;
  };
  let from = i + 1;
  let to = j - 1;
  while (from < to && near(from)) from++;
  while (from < to && near(to)) to--;
  return [from, to];
}
