/**
 * The rims of levelled ground. What is built stands on level discs, which would be craters in high country. So the ground
 * round them takes its height from somewhat nearer or farther off: spurs reach in, and level ground runs out into bays.
 */

import { type Point, segmentDistance } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import type { Work, WorkUnit } from "../../core/time/time-sliced-job.js";
import { fbm, landmassHeights, smooth } from "../../landscape/index.js";
import { lendGrid, takeBack } from "../grids.js";
import { terrainHeight } from "../ground-queries.js";
import { ROAD_STYLE } from "../roads/road-style.js";
import type { TerrainData } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { texelOf, texelX, texelY } from "../texels.js";
import { type BuiltFlat, FADE, pieceFlats } from "./flats.js";

/** In lower country a levelled disc lies among meadows, and has no rim to hide, height units. */
const HAS_RIM = 80;
/** Spurs and bays are as long as the disc is wide, up to this many world units. */
const WIDEST = 650;
/** A rim ends this many widths beyond its disc. */
const RIM = 1.2;
/** The ground stays as it was up to so far from a road's edge, and from a river, a town or the piece's border, world units. */
const ROAD_ROOM = 20;
const ROOM = 100;
/** And changes freely from this much farther off. */
const FADES_IN = 260;

/** A levelled disc, how wide its rim's spurs are, and how far out they begin. */
interface Rim {
  disc: BuiltFlat;
  wide: number;
  reach: number;
}

/** Texels round one disc, or round several whose rims meet: first column and row, and the last. */
interface Region {
  i0: number;
  j0: number;
  i1: number;
  j1: number;
}

/** How high the country is in which a disc was levelled. */
function heightRound({ landmass }: TerrainPiece, data: TerrainData, { x, y, r }: BuiltFlat): number {
  if (landmass) {
    // The whole land's coarse grid is the same for all of its pieces.
    const { G, cs, x0, y0 } = landmass.grid;
    return landmassHeights(landmass)[
      Math.floor((y + data.wy - y0) / cs) * G + Math.floor((x + data.wx - x0) / cs)
    ];
  }
  const out = FADE * r;
  const places = [texelOf(data, x - out, y), texelOf(data, x + out, y)];
  places.push(texelOf(data, x, y - out), texelOf(data, x, y + out));
  return Math.max(...places.map((at) => data.heights[at]));
}

function newRim(disc: BuiltFlat): Rim {
  const wide = Math.min(disc.r, WIDEST);
  return { disc, wide, reach: disc.r + RIM * wide };
}

function regionRound({ W, H, texel, ox, oy }: TerrainData, { disc, reach }: Rim): Region {
  return {
    i0: Math.max(1, Math.floor((disc.x - reach - ox) / texel)),
    j0: Math.max(1, Math.floor((disc.y - reach - oy) / texel)),
    i1: Math.min(W - 2, Math.ceil((disc.x + reach - ox) / texel)),
    j1: Math.min(H - 2, Math.ceil((disc.y + reach - oy) / texel)),
  };
}

/** Regions of which none takes heights from another. */
function regionsRound(data: TerrainData, rims: readonly Rim[]): Region[] {
  const apart = Math.ceil(WIDEST / data.texel) + 1;
  const regions: Region[] = [];
  for (const rim of rims) {
    const region = regionRound(data, rim);
    if (region.i0 > region.i1 || region.j0 > region.j1) continue;
    for (let k = 0; k < regions.length; ) {
      const { i0, j0, i1, j1 } = regions[k];
      if (
        i0 > region.i1 + apart ||
        i1 < region.i0 - apart ||
        j0 > region.j1 + apart ||
        j1 < region.j0 - apart
      ) {
        k++;
        continue;
      }
      region.i0 = Math.min(i0, region.i0);
      region.j0 = Math.min(j0, region.j0);
      region.i1 = Math.max(i1, region.i1);
      region.j1 = Math.max(j1, region.j1);
      regions.splice(k, 1);
      // The larger one may touch those that the smaller one didn't.
      k = 0;
    }
    regions.push(region);
  }
  return regions;
}

/** How much room a region's texels have to what was planned on the ground, and to where a neighbour has to agree. */
function* roomIn(data: TerrainData, { i0, j0, i1, j1 }: Region): Generator<WorkUnit, Float32Array, void> {
  const { W, sites, sd, riverD, cellD, roads } = data;
  const wide = i1 - i0 + 1;
  const room_k = lendGrid(Float32Array, wide * (j1 - j0 + 1));
  for (let k = 0; k < room_k.length; k++) {
    const column = k % wide;
    const at = ((k - column) / wide + j0) * W + column + i0;
    let room = Math.min(sd[at], riverD ? riverD[at] : Infinity) - ROOM;
    if (cellD) room = Math.min(room, Math.abs(cellD[at]));
    const x = texelX(data, at);
    const y = texelY(data, at);
    for (const site of sites) {
      const away = Math.sqrt((x - site.x) ** 2 + (y - site.y) ** 2);
      room = Math.min(room, away - 1.2 * site.r - ROOM);
    }
    room_k[k] = room;
    if (column === 0) yield "go on";
  }
  for (const { kind, pts } of roads) {
    for (let k = 0; k + 3 < pts.length; k += 2)
      keepClear(data, room_k, { i0, j0, i1, j1 }, pts, k, ROAD_STYLE[kind].hw + ROAD_ROOM);
    yield "go on";
  }
  return room_k;
}

/** Takes the room that a road's stretch from its point `k` on leaves to the texels round it. */
function keepClear(
  data: TerrainData,
  room_k: Float32Array,
  { i0, j0, i1, j1 }: Region,
  pts: readonly number[],
  k: number,
  kept: number,
): void {
  const { texel, ox, oy } = data;
  const [ax, ay, bx, by] = [pts[k], pts[k + 1], pts[k + 2], pts[k + 3]];
  const reach = kept + FADES_IN;
  const west = Math.max(i0, Math.floor((Math.min(ax, bx) - reach - ox) / texel));
  const east = Math.min(i1, Math.floor((Math.max(ax, bx) + reach - ox) / texel));
  const south = Math.min(j1, Math.floor((Math.max(ay, by) + reach - oy) / texel));
  for (let j = Math.max(j0, Math.floor((Math.min(ay, by) - reach - oy) / texel)); j <= south; j++)
    for (let i = west; i <= east; i++) {
      const away = segmentDistance(ox + (i + 0.5) * texel, oy + (j + 0.5) * texel, ax, ay, bx, by);
      const at = (j - j0) * (i1 - i0 + 1) + i - i0;
      room_k[at] = Math.min(room_k[at], away - kept);
    }
}

/** How freely the ground may change at a point, 0 to 1; beyond the region as at its border. */
function freedom(
  { texel, ox, oy }: TerrainData,
  room_k: Float32Array,
  { i0, j0, i1, j1 }: Region,
  x: number,
  y: number,
): number {
  const i = clamp(Math.floor((x - ox) / texel), i0, i1) - i0;
  const j = clamp(Math.floor((y - oy) / texel), j0, j1) - j0;
  return smooth(0, FADES_IN, room_k[j * (i1 - i0 + 1) + i]);
}

/** How far to the east and south ground takes its height from, and how freely, for what stands on the discs. */
interface Shift extends Point {
  free: number;
}

function shiftAt({ wx, wy, seed }: TerrainData, rims: readonly Rim[], x: number, y: number): Shift {
  const shift = { x: 0, y: 0, free: 1 };
  for (const { disc, wide, reach } of rims) {
    const dx = x - disc.x;
    const dy = y - disc.y;
    const away = Math.max(1, Math.hypot(dx, dy));
    if (away > reach) continue;
    shift.free *= smooth(disc.built, disc.built + 0.35 * wide, away);
    const near = 1 - smooth(disc.r + 0.5 * wide, reach, away);
    const ux = dx / away;
    const uy = dy / away;
    // Bays are wider than the rim; spurs run down it.
    const east = disc.x + wx;
    const south = disc.y + wy;
    const out = 0.69 * disc.r;
    const bay = fbm((east + 0.4 * dx + out * ux) / 640, (south + 0.4 * dy + out * uy) / 640, 1, seed);
    const round = (2.6 * disc.r) / wide;
    const spur = fbm(round * ux + (east + 0.3 * dy) / 777, round * uy + (south - 0.3 * dx) / 777, 1, seed);
    const far = near * wide * ((0.42 * bay) / Math.sqrt(bay * bay + 0.06) + 0.4 * spur);
    shift.x += far * ux;
    shift.y += far * uy;
  }
  return shift;
}

/** A spur is looked along in this many steps, each as long as the way to where its height is taken from. */
const ALONG_SPUR = [0.5, 1, 1.5, 2] as const;

/** The height of a texel's bent ground: the one that lies farther out or in. */
function bentHeight(
  data: TerrainData,
  rims: readonly Rim[],
  region: Region,
  room_k: Float32Array,
  at: number,
): number {
  const height = data.heights[at];
  const x = texelX(data, at);
  const y = texelY(data, at);
  const shift = shiftAt(data, rims, x, y);
  let { free } = shift;
  if (free === 0 || (shift.x === 0 && shift.y === 0)) return height;
  free = Math.min(free, freedom(data, room_k, region, x, y));
  // No spur runs across a road: what lay before it would be a mound by itself.
  if (terrainHeight(data, x + shift.x, y + shift.y) > height)
    for (const share of ALONG_SPUR)
      free = Math.min(free, freedom(data, room_k, region, x + share * shift.x, y + share * shift.y));
  if (free === 0) return height;
  return terrainHeight(data, x + free * shift.x, y + free * shift.y);
}

function* shapeRegion(data: TerrainData, rims: readonly Rim[], region: Region): Work {
  const { i0, j0, i1, j1 } = region;
  const wide = i1 - i0 + 1;
  const room_k = yield* roomIn(data, region);
  const bent = lendGrid(Float32Array, room_k.length);
  for (let row = j0; row <= j1; row++) {
    for (let k = 0; k < wide; k++)
      bent[(row - j0) * wide + k] = bentHeight(data, rims, region, room_k, row * data.W + i0 + k);
    yield "go on";
  }
  for (let row = j0; row <= j1; row++)
    data.heights.set(bent.subarray((row - j0) * wide, (row - j0 + 1) * wide), row * data.W + i0);
  takeBack(bent, room_k);
  yield "go on";
}

/** Shapes the rims of a piece whose towns and roads are planned: all that is built stays as it is. */
export function* shapeRims(data: TerrainData, piece: TerrainPiece): Work {
  const rims = pieceFlats(piece, data)
    .filter((disc) => heightRound(piece, data, disc) > HAS_RIM)
    .map(newRim);
  for (const region of regionsRound(data, rims)) yield* shapeRegion(data, rims, region);
}
