/**
 * Farmland is parted into parishes, and the fields of each lie one way: along its roads, its river or its slope. The
 * ground's program reads the same table (`fields.ts`). Places are in noise units: local plus noise offset.
 */

import type { Work, WorkUnit } from "../../core/time/time-sliced-job.js";
import type { RoadKind, TerrainData } from "../terrain-data.js";
import { bankAt, texelOf } from "../texels.js";
import { bend, farmHash } from "./farm-layout.js";

/** Side of the squares that hold one parish's middle each, world units. */
export const PARISH = 2200;

export interface Parishes {
  /** The first one's square, counted from the point 0, 0. */
  column0: number;
  row0: number;
  W: number;
  H: number;
  /** RGBA by parish: the middle's place in its square, 255ths; the way its fields lie, 256ths of a quarter turn; 0 far from every farm. */
  bytes: Uint8Array;
}

export interface Parish {
  column: number;
  row: number;
  x: number;
  y: number;
  /** From east to where one side of its fields runs, radians; y points south. */
  turn: number;
}

/** How much each road's way counts. */
const ROAD_WEIGHT: Readonly<Record<RoadKind, number>> = {
  highway: 3,
  main: 3,
  secondary: 2,
  track: 1,
  lane: 0.4,
  street: 0.2,
  taxiway: 0,
};
/** Roads and rivers farther than this from its middle are nothing to a parish, world units. */
const REACH = 1700;
/** How much a river beside it counts, as so much road; and a slope, by its rise over run. */
const RIVER = 1500;
const SLOPE = 20_000;
/** No parish with a settlement's fields has its middle farther than this past 1.7 radii, world units. */
const FIELDS_REACH = 700 + PARISH;
/** Slopes are measured over this far either way, world units. */
const SPAN = 300;

/** Roads' stretches from point to point that are looked at between two looks at the clock. */
const STRETCHES_PER_UNIT = 64;

/** Each parish's sum of directions, at four times their angle: a field's sides look the same after a quarter turn. */
class Ways {
  private readonly cos_p: Float64Array;
  private readonly sin_p: Float64Array;

  constructor(parishes: number) {
    this.cos_p = new Float64Array(parishes);
    this.sin_p = new Float64Array(parishes);
  }

  add(p: number, dx: number, dy: number, weight: number): void {
    const square = dx * dx + dy * dy;
    if (square === 0) return;
    const cos2 = (dx * dx - dy * dy) / square;
    const sin2 = (2 * dx * dy) / square;
    this.cos_p[p] += weight * (cos2 * cos2 - sin2 * sin2);
    this.sin_p[p] += weight * 2 * sin2 * cos2;
  }

  /** How far round the directions lie on the whole, 0 up to 1, a quarter turn. */
  share(p: number): number {
    return (Math.atan2(this.sin_p[p], this.cos_p[p]) / (2 * Math.PI) + 1) % 1;
  }
}

function* addRoads({ roads, nox, noy }: TerrainData, parishes: Parishes, ways: Ways): Work {
  const { column0, row0, W, H, bytes } = parishes;
  let stretches = 0;
  for (const { kind, pts } of roads)
    for (let k = 0; k + 3 < pts.length; k += 2) {
      if (++stretches % STRETCHES_PER_UNIT === 0) yield "go on";
      const x = pts[k] + nox;
      const y = pts[k + 1] + noy;
      const dx = pts[k + 2] - pts[k];
      const dy = pts[k + 3] - pts[k + 1];
      const weight = ROAD_WEIGHT[kind] * Math.hypot(dx, dy);
      const i = Math.floor(x / PARISH) - column0;
      const j = Math.floor(y / PARISH) - row0;
      for (let row = Math.max(0, j - 1); row <= Math.min(H - 1, j + 1); row++)
        for (let column = Math.max(0, i - 1); column <= Math.min(W - 1, i + 1); column++) {
          const p = row * W + column;
          const mx = (column + column0 + bytes[4 * p] / 255) * PARISH - x;
          const my = (row + row0 + bytes[4 * p + 1] / 255) * PARISH - y;
          const near = 1 - Math.sqrt(mx * mx + my * my) / REACH;
          if (near > 0) ways.add(p, dx, dy, weight * near * near);
        }
    }
}

/** Along a river's bank, and along the slope's contours. */
function addLand(data: TerrainData, { x, y }: Parish, p: number, ways: Ways): void {
  const lx = x - data.nox;
  const ly = y - data.noy;
  const rise = (read: (x: number, y: number) => number): [east: number, south: number] => [
    (read(lx + SPAN, ly) - read(lx - SPAN, ly)) / (2 * SPAN),
    (read(lx, ly + SPAN) - read(lx, ly - SPAN)) / (2 * SPAN),
  ];
  const fromBank = Math.abs(bankAt(data, lx, ly));
  if (fromBank < REACH)
    ways.add(p, ...rise((px, py) => bankAt(data, px, py)), RIVER * (1 - fromBank / REACH));
  const slope = rise((px, py) => data.heights[texelOf(data, px, py)]);
  ways.add(p, ...slope, SLOPE * Math.hypot(...slope));
}

/** Lays out a piece's parishes, once its roads are planned. */
export function* layParishes(data: TerrainData): Generator<WorkUnit, Parishes, void> {
  const { ox, oy, nox, noy, texel, sites } = data;
  const column0 = Math.floor((ox + nox) / PARISH) - 1;
  const row0 = Math.floor((oy + noy) / PARISH) - 1;
  const W = Math.ceil((data.W * texel) / PARISH) + 3;
  const H = Math.ceil((data.H * texel) / PARISH) + 3;
  const parishes: Parishes = { column0, row0, W, H, bytes: new Uint8Array(4 * W * H) };
  const { bytes } = parishes;
  for (let p = 0; p < W * H; p++) {
    const column = column0 + (p % W);
    const row = row0 + Math.floor(p / W);
    bytes[4 * p] = 60 + 135 * farmHash(column, row, 61);
    bytes[4 * p + 1] = 60 + 135 * farmHash(column, row, 62);
  }
  const ways = new Ways(W * H);
  yield* addRoads(data, parishes, ways);
  for (let p = 0; p < W * H; p++) {
    const parish = parishIn(parishes, column0 + (p % W), row0 + Math.floor(p / W));
    const isNear = sites.some(
      (site) => Math.hypot(site.x + nox - parish.x, site.y + noy - parish.y) < 1.7 * site.r + FIELDS_REACH,
    );
    if (!isNear) continue;
    addLand(data, parish, p, ways);
    bytes[4 * p + 2] = 256 * ways.share(p);
    bytes[4 * p + 3] = 255;
    yield "go on";
  }
  return parishes;
}

/** True where a settlement's fields may reach. */
export function isFarmed({ column0, row0, W, bytes }: Parishes, column: number, row: number): boolean {
  return bytes[4 * ((row - row0) * W + column - column0) + 3] > 0;
}

export function parishIn({ column0, row0, W, bytes }: Parishes, column: number, row: number): Parish {
  const at = 4 * ((row - row0) * W + column - column0);
  return {
    column,
    row,
    x: (column + bytes[at] / 255) * PARISH,
    y: (row + bytes[at + 1] / 255) * PARISH,
    turn: ((bytes[at + 2] / 256) * Math.PI) / 2,
  };
}

/** True where a point belongs to a parish: no other one's middle is nearer. Their borders bend with the land. */
export function isInParish(parishes: Parishes, parish: Readonly<Parish>, gx: number, gy: number): boolean {
  const { column0, row0, W, H, bytes } = parishes;
  const [dx, dy] = bend(gx, gy);
  const x = gx + dx;
  const y = gy + dy;
  const own = (parish.x - x) ** 2 + (parish.y - y) ** 2;
  const column = Math.floor(x / PARISH) - column0;
  const row = Math.floor(y / PARISH) - row0;
  for (let j = Math.max(0, row - 1); j <= Math.min(H - 1, row + 1); j++)
    for (let i = Math.max(0, column - 1); i <= Math.min(W - 1, column + 1); i++) {
      const at = 4 * (j * W + i);
      const mx = (i + column0 + bytes[at] / 255) * PARISH - x;
      const my = (j + row0 + bytes[at + 1] / 255) * PARISH - y;
      if (mx * mx + my * my < own - 1) return false;
    }
  return true;
}
