/** Plans the mountain wall: across the map south of the bay, with a river pass under the bay and two high passes. */

import { THEATER_SIZE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { arcLengths, resample } from "../ground/lines.js";
import type { Bay } from "../landmass/landmass.js";
import { spineNoise } from "../noise/line-noise.js";
import { smooth } from "../noise/smooth.js";
import { MountainWall } from "./mountain-wall.js";
import type { Spine } from "./relief.js";
import { spine } from "./spine.js";
import { WallNoise, type WallPass, WallProfile } from "./wall-profile.js";

const LONG_BEND = { swing: 6000, length: 30_000 };
const SHORT_BEND = { swing: 2800, length: 6500 };
const STEP = 600;
/** The wall's line stays within these shares of the map from its north edge. */
const NORTHMOST = 0.3;
const SOUTHMOST = 0.76;
/** Tries for the two high passes: the pair with the widest gaps is taken. */
const PASS_TRIES = 80;
/** The river path's points lie this far apart; it turns towards the bay over about this way, world units. */
const PATH_STEP = 1000;
const PATH_TURN = 20_000;
/** It begins this far south of the pass, and this far inside the map. */
const PATH_SOUTH = 25_000;
const PATH_INSIDE = 10_000;
const PATH_BEND = { swing: 6000, length: 11_000 };

/** `baySide` is −1 for a bay in the north-west corner, +1 for the north-east. */
export function planWall(seed: string, bay: Bay, baySide: 1 | -1): MountainWall {
  const random = new SeededRandom(`${seed}-wall`);
  /** The wall is planned from the bay's side of the map. */
  const mirrored = (x: number): number => (baySide < 0 ? x : THEATER_SIZE - x);
  const line = drawLine(random, bay, mirrored);
  const wallNoise = new WallNoise(random, line.len);
  const passes = choosePasses(random, line, bay, mirrored);
  const runsEast = line.pts[line.pts.length - 2] > line.pts[0];
  const profile = new WallProfile(wallNoise, passes, runsEast ? 0 : 1, line.len);
  const wall = new MountainWall(line, profile, Math.floor(random.next() * 2 ** 32));
  wall.riverPath = pathThrough(random, wall, bay.anchor);
  return wall;
}

function drawLine(random: SeededRandom, bay: Bay, mirrored: (x: number) => number): Spine {
  const S = THEATER_SIZE;
  const near = Math.min(0.66 * S, bay.ry + random.range(44_000, 52_000));
  const rise = S * Math.tan((random.range(10, 15) * Math.PI) / 180);
  const up = random.next() < 0.5;
  const fits = (shift: number): boolean => near + shift >= NORTHMOST * S && near + shift <= SOUTHMOST * S;
  let direction = near > 0.53 * S ? -1 : 1;
  if (fits(-rise) && fits(rise)) direction = up ? -1 : 1;
  else if (fits(-rise)) direction = -1;
  else if (fits(rise)) direction = 1;
  const far = clamp(near + direction * rise, NORTHMOST * S, SOUTHMOST * S);
  const past = S / 2 + 30_000;
  const slope = (far - near) / S;
  return spine(
    random,
    mirrored(-past),
    near - slope * past,
    mirrored(S + past),
    far + slope * past,
    LONG_BEND,
    SHORT_BEND,
    STEP,
  );
}

function choosePasses(
  random: SeededRandom,
  { pts, s }: Spine,
  bay: Bay,
  mirrored: (x: number) => number,
): WallPass[] {
  /** Arc length of the spine's vertex nearest to a column of the map. */
  const sOf = (x: number): number => {
    let best = 0;
    for (let k = 1; k < s.length; k++) if (Math.abs(pts[2 * k] - x) < Math.abs(pts[2 * best] - x)) best = k;
    return s[best];
  };
  const river = sOf(mirrored(bay.rx * random.range(0.38, 0.55)));
  const from = sOf(mirrored(10_000));
  const to = sOf(mirrored(THEATER_SIZE - 10_000));
  let high = [from, to];
  let widest = -1;
  for (let tries = 0; tries < PASS_TRIES; tries++) {
    const a = random.range(from, to);
    const b = random.range(from, to);
    const gap = Math.min(Math.abs(a - b), Math.abs(a - river), Math.abs(b - river));
    if (gap > widest) {
      widest = gap;
      high = [a, b];
    }
  }
  return [
    { s: river, half: 2300, level: 0, kind: "river" },
    ...high.map((at): WallPass => ({ s: at, half: 1500, level: 220, kind: "high" })),
  ];
}

/** Straight through the river pass, then winding on into the bay, where the carrier anchors. */
function pathThrough(random: SeededRandom, wall: MountainWall, anchor: Point): Point[] {
  const { x, y, ux, uy } = wall.passPoints[0];
  const north = ux > 0 ? 1 : -1;
  const [nx, ny] = [uy * north, -ux * north];
  const inside = (px: number, py: number): number => Math.min(px, py, THEATER_SIZE - px, THEATER_SIZE - py);
  const line: number[] = [];
  for (let t = PATH_SOUTH; t > 0; t -= PATH_STEP)
    if (inside(x - nx * t, y - ny * t) >= PATH_INSIDE) line.push(x - nx * t, y - ny * t);
  const pass = line.length / 2;
  for (let k = 0; k <= 100; k++) {
    // A curve that leaves the pass square to the wall and ends at the anchorage.
    const t = k / 100;
    const bend = 2 * t * (1 - t);
    const start = (1 - t) ** 2;
    line.push(
      start * x + bend * (x + nx * PATH_TURN) + t * t * anchor.x,
      start * y + bend * (y + ny * PATH_TURN) + t * t * anchor.y,
    );
  }
  const s = arcLengths(line);
  const winding = spineNoise(random, PATH_BEND.length, s[s.length - 1]);
  const wound = line.map((v, i) => {
    const k = i >> 1;
    const aside = PATH_BEND.swing * winding(s[k]) * smooth(3000, 14_000, Math.abs(s[k] - s[pass]));
    return v + aside * (i % 2 === 0 ? -ny : nx);
  });
  const path = resample(wound, PATH_STEP);
  return path.flatMap((v, i) => (i % 2 === 0 ? [{ x: v, y: path[i + 1] }] : []));
}
