/**
 * The road texture: per texel the way to the nearest road's middle, its half width and surface. A straight road's
 * offset changes linearly from texel to texel, so filtering gives it exactly: a texture half as fine as a road is wide
 * draws it with sharp edges.
 */

import { asShare } from "../../core/numbers.js";
import { finishNow, type Work, type WorkUnit } from "../../core/time/time-sliced-job.js";
import { lendGrid, takeBack } from "../grids.js";
import { ROAD_RANGE } from "../scales.js";
import type { RoadTexture, TerrainData } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { BLOCK, SparseGrid } from "../textures/sparse-grid.js";
import { findJunctions } from "./junctions.js";
import { type RoadSegments, roadSegments, SEGMENT } from "./road-segments.js";

/**
 * Most texels a side, and texels to a terrain texel. A city's streets lie so close that a texel much above 35 world
 * units would show roads between them that aren't there.
 */
const MOST_TEXELS = 2048;
const FINER = 2;
/** The half width that the texture's full byte stands for, world units. */
const WIDEST = 32;
/** Texels this near to a road's edge hold its offset; farther ones only its direction. */
const NEAR_TEXELS = 1.5;
/**
 * How far from a road its direction is known: beyond the farthest near texel's neighbour, for a blend of that one with
 * a texel that points elsewhere would show a second road beside the real one. Rounded as the canvas holds it.
 */
const reachOf = (texel: number): number => Math.fround(ROAD_RANGE + 2 * texel);
/** Segments drawn between two looks at the clock. */
const SEGMENTS_PER_UNIT = 16;
/** Segments sorted into bands between two looks at the clock. */
const SEGMENTS_LISTED = 512;
/** Texels packed between two looks at the clock. */
const PACKED_PER_UNIT = 8192;
/** The texel of a place without a road near, as red, green, blue and alpha from the lowest byte on. */
export const NO_ROAD = 0x0000_80ff;
/** The bits of `ROAD_RANGE` as a 32-bit float: how far the next road is said to be from there. */
const FAR_EDGE = new Uint32Array(Float32Array.of(ROAD_RANGE).buffer)[0];

/** What is known of every texel of a band while it is drawn: one canvas serves all the bands. */
interface Canvas {
  W: number;
  texel: number;
  /** Piece-local corner. */
  ox: number;
  oy: number;
  /** Distance to the nearest road's middle, and the way there. */
  best: Float32Array;
  dx: Float32Array;
  dy: Float32Array;
  hw: Uint8Array;
  surface: Uint8Array;
  /** Signed distance to the nearest road's edge, negative on a road. */
  edge: Float32Array;
  /** The texels as the texture holds them. */
  packed: Uint32Array;
}

/** The texture covers the piece's own land, not the whole grid, so that its texels stay small. */
function textureFrame(
  data: TerrainData,
  piece: TerrainPiece,
): Pick<RoadTexture, "W" | "H" | "texel" | "ox" | "oy"> {
  const land = piece.cell ?? piece.points;
  const xs = land.map(({ x }) => x - piece.x);
  const ys = land.map(({ y }) => y - piece.y);
  const ox = Math.min(...xs) - ROAD_RANGE;
  const oy = Math.min(...ys) - ROAD_RANGE;
  const width = Math.max(...xs) + ROAD_RANGE - ox;
  const height = Math.max(...ys) + ROAD_RANGE - oy;
  const texel = Math.max(data.texel / FINER, Math.max(width, height) / MOST_TEXELS);
  return { W: Math.ceil(width / texel), H: Math.ceil(height / texel), texel, ox, oy };
}

/** Side of the road texture's texels, world units. */
export function roadTexel(data: TerrainData, piece: TerrainPiece): number {
  return textureFrame(data, piece).texel;
}

function newCanvas({ W, texel, ox, oy }: Pick<RoadTexture, "W" | "texel" | "ox" | "oy">): Canvas {
  const texels = W * BLOCK;
  return {
    W,
    texel,
    ox,
    oy,
    best: lendGrid(Float32Array, texels),
    dx: lendGrid(Float32Array, texels),
    dy: lendGrid(Float32Array, texels),
    hw: lendGrid(Uint8Array, texels),
    surface: lendGrid(Uint8Array, texels),
    edge: lendGrid(Float32Array, texels),
    packed: lendGrid(Uint32Array, texels),
  };
}

function closeCanvas({ best, dx, dy, hw, surface, edge, packed }: Canvas): void {
  takeBack(best, dx, dy, hw, surface, edge, packed);
}

/** Moves the canvas to a band of the texture and clears it. */
function beginBand(canvas: Canvas, { oy, texel }: RoadTexture, band: number): void {
  canvas.oy = oy + band * BLOCK * texel;
  canvas.best.fill(reachOf(texel));
  canvas.edge.fill(ROAD_RANGE);
}

/** Offers a segment to every texel in its reach: the nearest one keeps it, the first on a tie. */
function drawSegment(canvas: Canvas, { number_s }: RoadSegments, segment: number): void {
  const o = SEGMENT * segment;
  const ax = number_s[o];
  const ay = number_s[o + 1];
  const bx = number_s[o + 2];
  const by = number_s[o + 3];
  const hw = number_s[o + 4];
  const surface = number_s[o + 5];
  const { W, texel, ox, oy, best, edge } = canvas;
  const reach = reachOf(texel);
  const column0 = Math.max(0, Math.floor((Math.min(ax, bx) - reach - ox) / texel));
  const column1 = Math.min(W - 1, Math.ceil((Math.max(ax, bx) + reach - ox) / texel));
  const row1 = Math.min(BLOCK - 1, Math.ceil((Math.max(ay, by) + reach - oy) / texel));
  const sx = bx - ax;
  const sy = by - ay;
  const perSquare = 1 / (sx * sx + sy * sy || 1);
  for (let row = Math.max(0, Math.floor((Math.min(ay, by) - reach - oy) / texel)); row <= row1; row++) {
    const y = oy + (row + 0.5) * texel;
    for (let column = column0; column <= column1; column++) {
      const x = ox + (column + 0.5) * texel;
      const along = asShare(((x - ax) * sx + (y - ay) * sy) * perSquare);
      const dx = ax + sx * along - x;
      const dy = ay + sy * along - y;
      const distance = Math.sqrt(dx * dx + dy * dy);
      const at = row * W + column;
      if (distance - hw < edge[at]) edge[at] = distance - hw;
      if (distance >= best[at]) continue;
      best[at] = distance;
      canvas.dx[at] = dx;
      canvas.dy[at] = dy;
      canvas.hw[at] = hw;
      canvas.surface[at] = surface;
    }
  }
}

function channel(component: number): number {
  return Math.floor((component * 0.5 + 0.5) * 255 + 0.5);
}

/** A texel as the texture holds it. */
function packTexel({ best, dx, dy, hw, surface, texel }: Canvas, at: number): number {
  const distance = best[at];
  if (distance >= reachOf(texel)) return NO_ROAD;
  const isNear = distance <= Math.min(ROAD_RANGE, hw[at] + NEAR_TEXELS * texel);
  // No blend between a near and a far texel may pass through a zero vector, so both point the same way.
  const length = isNear ? ROAD_RANGE : distance || 1;
  const width = isNear ? Math.round(Math.min(1, hw[at] / WIDEST) * 255) : 0;
  return channel(dx[at] / length) | (channel(dy[at] / length) << 8) | (width << 16) | (surface[at] << 24);
}

function* packBand(canvas: Canvas): Work {
  const { packed } = canvas;
  for (let at = 0; at < packed.length; at++) {
    packed[at] = packTexel(canvas, at);
    if (at % PACKED_PER_UNIT === 0) yield "go on";
  }
}

/** The segments that reach into each band of the texture: band after band in one list, and where each begins. */
interface BandLists {
  segment_i: Int32Array;
  start_b: Int32Array;
}

function* listByBand(
  { oy, texel, texels }: RoadTexture,
  { number_s, count }: RoadSegments,
): Generator<WorkUnit, BandLists, void> {
  const reach = reachOf(texel);
  const bandAt = (y: number): number => Math.floor((y - oy) / (BLOCK * texel));
  const first_s = lendGrid(Int32Array, count);
  const last_s = lendGrid(Int32Array, count);
  // Counted one band further on: while they are listed, each band's start moves up to the next one's.
  const start_b = new Int32Array(texels.bands + 2);
  for (let s = 0; s < count; s++) {
    const ay = number_s[SEGMENT * s + 1];
    const by = number_s[SEGMENT * s + 3];
    first_s[s] = Math.max(0, bandAt(Math.min(ay, by) - reach));
    last_s[s] = Math.min(texels.bands - 1, bandAt(Math.max(ay, by) + reach));
    for (let band = first_s[s]; band <= last_s[s]; band++) start_b[band + 2]++;
    if (s % SEGMENTS_LISTED === 0) yield "go on";
  }
  for (let band = 2; band < start_b.length; band++) start_b[band] += start_b[band - 1];
  const segment_i = lendGrid(Int32Array, start_b[start_b.length - 1]);
  for (let s = 0; s < count; s++) {
    for (let band = first_s[s]; band <= last_s[s]; band++) segment_i[start_b[band + 1]++] = s;
    if (s % SEGMENTS_LISTED === 0) yield "go on";
  }
  takeBack(first_s, last_s);
  return { segment_i, start_b };
}

export function* drawRoads(data: TerrainData, piece: TerrainPiece): Work {
  const segments = yield* roadSegments(data);
  const frame = textureFrame(data, piece);
  const { W, H } = frame;
  const edge = new SparseGrid(W, H, FAR_EDGE);
  const road: RoadTexture = { ...frame, texels: new SparseGrid(W, H, NO_ROAD), edge };
  const { segment_i, start_b } = yield* listByBand(road, segments);
  const canvas = newCanvas(road);
  const edgeWords = new Uint32Array(canvas.edge.buffer, canvas.edge.byteOffset, canvas.edge.length);
  for (let band = 0; band < edge.bands; band++) {
    const end = start_b[band + 1];
    if (start_b[band] === end) continue;
    beginBand(canvas, road, band);
    for (let i = start_b[band]; i < end; i++) {
      drawSegment(canvas, segments, segment_i[i]);
      if ((i - start_b[band]) % SEGMENTS_PER_UNIT === 0) yield "go on";
    }
    yield* packBand(canvas);
    road.texels.writeBand(band, canvas.packed);
    yield "go on";
    edge.writeBand(band, edgeWords);
    yield "go on";
  }
  data.road = road;
  data.junctions = yield* findJunctions(data, segments, road);
  takeBack(segments.number_s, segment_i);
  closeCanvas(canvas);
}

/** Draws the texture again over a box, as when a bridge falls; true when it changed. */
export function rerasterRoads(data: TerrainData, x0: number, y0: number, x1: number, y1: number): boolean {
  const { road } = data;
  if (!road || data.roads.length === 0) return false;
  const { W, H, texel, ox, oy, texels } = road;
  const column0 = Math.max(0, Math.floor((x0 - ox) / texel));
  const row0 = Math.max(0, Math.floor((y0 - oy) / texel));
  const column1 = Math.min(W, Math.ceil((x1 - ox) / texel));
  const row1 = Math.min(H, Math.ceil((y1 - oy) / texel));
  if (column1 <= column0 || row1 <= row0) return false;
  const canvas = newCanvas(road);
  const rows = lendGrid(Uint32Array, W * BLOCK);
  const segments = finishNow(roadSegments(data));
  let hasChanged = false;
  for (let band = Math.floor(row0 / BLOCK); band * BLOCK < row1; band++) {
    beginBand(canvas, road, band);
    for (let segment = 0; segment < segments.count; segment++) drawSegment(canvas, segments, segment);
    texels.readBand(band, rows);
    for (let row = Math.max(row0, band * BLOCK); row < Math.min(row1, (band + 1) * BLOCK); row++)
      for (let column = column0; column < column1; column++) {
        const at = (row - band * BLOCK) * W + column;
        const texel = packTexel(canvas, at) >>> 0;
        hasChanged ||= texel !== rows[at];
        rows[at] = texel;
      }
    texels.writeBand(band, rows);
  }
  takeBack(segments.number_s, rows);
  closeCanvas(canvas);
  return hasChanged;
}
