/** The river through the mountain wall's low pass, redrawn as a channel that meanders from field to field. */

import type { Point } from "../../core/geometry.js";
import { asShare } from "../../core/numbers.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { arcLengths, wearCornersDown } from "../ground/lines.js";
import type { MountainWall } from "../landform/landform.js";
import type { Landmass } from "../landmass/landmass.js";
import { smooth } from "../noise/smooth.js";
import { meander } from "./meander.js";
import type { River } from "./river.js";

/** A river farther from the pass doesn't run through it, world units. */
const PASS_REACH = 6000;
/** The stretch redrawn: this far up and down from the pass, and no shorter than the last. */
const UPSTREAM = 25_000;
const DOWNSTREAM = 20_000;
const SHORTEST = 8000;
/** The valley's axis is the old course averaged over this much to either side. */
const AXIS_WINDOW = 1500;
/** The loops' reach in the pass and out in the fields, and the room they leave to the peaks. */
const SWING_IN_PASS = 1100;
const SWING_IN_FIELDS = 1900;
const FROM_PEAKS = 720;
/** A loop that comes back to within so many half widths of itself is cut off; the fewest and most samples in one. */
const NECK = 3;
const SHORTEST_LOOP = 12;
const LONGEST_LOOP = 300;
/** How often each point is drawn towards its neighbours: it rounds what the cuts and the valley's own bends leave. */
const ROUNDINGS = 20;

/** A stretch of river: its vertices' index range in the river and the smoothed line through them. */
interface Axis {
  from: number;
  to: number;
  pts: number[];
  s: number[];
  length: number;
}

/** Changes one of the rivers in place and leads its tributaries to the new channel. */
export function meanderPassRiver(landmass: Landmass, rivers: River[], pass: Point, seed: string): void {
  const { relief } = landmass;
  if (relief?.kind !== "wall") return;
  const [river, at] = nearestVertex(rivers, pass);
  const axis = river && valleyAxis(river, at);
  if (!river || !axis) return;

  const channel = cutLoops(drawChannel(river, axis, relief, pass, new SeededRandom(`${seed}-passriver`)));
  wearCornersDown(channel.pts, ROUNDINGS);
  const old = river.pts.slice(2 * axis.from, 2 * axis.to + 2);
  river.pts = [...river.pts.slice(0, 2 * axis.from), ...channel.pts, ...river.pts.slice(2 * axis.to + 2)];
  river.hw = [...river.hw.slice(0, axis.from), ...channel.hw, ...river.hw.slice(axis.to + 1)];
  river.bed = [...river.bed.slice(0, axis.from), ...channel.bed, ...river.bed.slice(axis.to + 1)];
  for (let i = 1; i < river.bed.length; i++) river.bed[i] = Math.min(river.bed[i], river.bed[i - 1]);
  const index = rivers.indexOf(river);
  for (const tributary of rivers) if (tributary.parent === index) leadTo(tributary, old, channel);
}

/** The river with the vertex nearest to a point, and that vertex. */
function nearestVertex(rivers: readonly River[], { x, y }: Point): [River | null, number] {
  let nearest: River | null = null;
  let at = 0;
  let least = PASS_REACH * PASS_REACH;
  for (const river of rivers)
    for (let i = 0; i < river.hw.length; i++) {
      const square = (river.pts[2 * i] - x) ** 2 + (river.pts[2 * i + 1] - y) ** 2;
      if (square < least) {
        least = square;
        nearest = river;
        at = i;
      }
    }
  return [nearest, at];
}

function valleyAxis({ pts }: River, at: number): Axis | null {
  const s = arcLengths(pts);
  let from = at;
  while (from > 0 && s[at] - s[from] < UPSTREAM) from--;
  let to = at;
  while (to < s.length - 1 && s[to] - s[at] < DOWNSTREAM) to++;
  if (s[to] - s[from] < SHORTEST) return null;
  const axis: number[] = [];
  for (let i = from; i <= to; i++) {
    const window = Math.min(AXIS_WINDOW, s[i] - s[from], s[to] - s[i]);
    let a = i;
    while (a > from && s[i] - s[a - 1] <= window) a--;
    let b = i;
    while (b < to && s[b + 1] - s[i] <= window) b++;
    let x = 0;
    let y = 0;
    for (let k = a; k <= b; k++) {
      x += pts[2 * k];
      y += pts[2 * k + 1];
    }
    axis.push(x / (b - a + 1), y / (b - a + 1));
  }
  const along = arcLengths(axis);
  return { from, to, pts: axis, s: along, length: along[along.length - 1] };
}

type Channel = Pick<River, "pts" | "hw" | "bed">;

function drawChannel(
  river: River,
  { from, to, pts, s, length }: Axis,
  wall: MountainWall,
  pass: Point,
  random: SeededRandom,
): Channel {
  const slow = random.range(0, 6.28);
  const quick = random.range(0, 6.28);
  const phase = random.range(0, 6.28);
  const { u, v } = meander(
    length,
    phase,
    (at) => 1.36 + 0.24 * Math.sin(at / 5200 + slow) + 0.2 * Math.sin(at / 2300 + quick),
    true,
  );
  const channel: Channel = { pts: [], hw: [], bed: [] };
  let segment = 0;
  let lowest = Infinity;
  for (let i = 0; i < u.length; i++) {
    while (segment + 2 < s.length && s[segment + 1] < u[i]) segment++;
    const ax = pts[2 * segment];
    const ay = pts[2 * segment + 1];
    const run = s[segment + 1] - s[segment] || 1;
    const tx = (pts[2 * segment + 2] - ax) / run;
    const ty = (pts[2 * segment + 3] - ay) / run;
    // Where a loop doubles back past this segment, its sample stays at the segment's start.
    const t = asShare((u[i] - s[segment]) / run);
    const x = ax + tx * run * t;
    const y = ay + ty * run * t;
    const fade = smooth(0, 3000, u[i]) * smooth(0, 3000, length - u[i]);
    const off = fade && fade * v[i] * Math.min(1.7, swingAt(wall, pass, x, y, -ty, tx) / 1150);
    channel.pts.push(x - ty * off, y + tx * off);
    const old = from + segment;
    channel.hw.push(river.hw[old] + (river.hw[old + 1] - river.hw[old]) * t);
    lowest = Math.min(lowest, river.bed[old] + (river.bed[old + 1] - river.bed[old]) * t);
    channel.bed.push(lowest);
  }
  channel.pts.splice(0, 2, river.pts[2 * from], river.pts[2 * from + 1]);
  channel.pts.splice(-2, 2, river.pts[2 * to], river.pts[2 * to + 1]);
  return channel;
}

/** Where the valley bends, loops on its inner side run into one another: there the river takes the short way. */
function cutLoops({ pts, hw, bed }: Channel): Channel {
  const cut: Channel = { pts: [], hw: [], bed: [] };
  for (let i = 0; i < hw.length; i = afterLoop(pts, hw, i)) {
    cut.pts.push(pts[2 * i], pts[2 * i + 1]);
    cut.hw.push(hw[i]);
    cut.bed.push(bed[i]);
  }
  return cut;
}

/** The sample that the river runs on to: the next one, or the last that lies beside this one again. */
function afterLoop(pts: readonly number[], hw: readonly number[], i: number): number {
  const neck = (NECK * hw[i]) ** 2;
  for (let k = Math.min(hw.length - 1, i + LONGEST_LOOP); k >= i + SHORTEST_LOOP; k--)
    if ((pts[2 * k] - pts[2 * i]) ** 2 + (pts[2 * k + 1] - pts[2 * i + 1]) ** 2 < neck) return k;
  return i + 1;
}

/** How far the loops may swing at an axis point with normal (nx, ny): less where the peaks stand close. */
function swingAt(wall: MountainWall, pass: Point, x: number, y: number, nx: number, ny: number): number {
  const out = smooth(4000, 9000, Math.hypot(x - pass.x, y - pass.y));
  let swing = SWING_IN_PASS + (SWING_IN_FIELDS - SWING_IN_PASS) * out;
  for (let tries = 0; tries < 12; tries++) {
    if (isClear(wall, x + nx * swing, y + ny * swing) && isClear(wall, x - nx * swing, y - ny * swing)) break;
    swing *= 0.82;
  }
  return swing;
}

function isClear(wall: MountainWall, x: number, y: number): boolean {
  const { k, d, s } = wall.at({ x, y });
  const core = k < 0 ? 0 : wall.coreHalf(s);
  return core === 0 || d > core + FROM_PEAKS;
}

/** Leads a tributary that ended on the old stretch on to the nearest point of the new channel. */
function leadTo(tributary: River, old: readonly number[], channel: Channel): void {
  const { pts, hw, bed } = tributary;
  const x = pts[pts.length - 2];
  const y = pts[pts.length - 1];
  let joined = false;
  for (let k = 0; k < old.length; k += 2) if ((old[k] - x) ** 2 + (old[k + 1] - y) ** 2 <= 1) joined = true;
  if (!joined) return;
  let target = 0;
  let least = Infinity;
  for (let i = 0; i < channel.hw.length; i++) {
    const square = (channel.pts[2 * i] - x) ** 2 + (channel.pts[2 * i + 1] - y) ** 2;
    if (square < least) {
      least = square;
      target = i;
    }
  }
  const dx = channel.pts[2 * target] - x;
  const dy = channel.pts[2 * target + 1] - y;
  const width = Math.min(hw[hw.length - 1], channel.hw[target]);
  const level = channel.bed[target];
  pts.length -= 2;
  hw.length--;
  bed.length--;
  const steps = Math.max(1, Math.round(Math.sqrt(least) / 120));
  for (let q = 0; q <= steps; q++) {
    pts.push(x + (dx * q) / steps, y + (dy * q) / steps);
    hw.push(width);
    bed.push(level);
  }
  for (let i = 0; i < bed.length; i++) bed[i] = Math.max(bed[i], level);
}
