/**
 * The road texture: per texel the way to the nearest road's middle, its half width and surface. A straight road's
 * offset changes linearly from texel to texel, so filtering gives it exactly: a texture half as fine as a road is wide
 * draws it with sharp edges.
 */

import type { Work } from "../../core/time-sliced-job.js";
import { ROAD_RANGE } from "../scales.js";
import type { RoadTexture, TerrainData } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { type RoadSegment, roadSegments } from "./road-segments.js";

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
 * a texel that points elsewhere would show a second road beside the real one.
 */
const reachOf = (texel: number): number => ROAD_RANGE + 2 * texel;
/** The texture is drawn in bands of this many rows: one small canvas serves them all. */
const BAND_ROWS = 24;
/** Segments drawn between two looks at the clock. */
const SEGMENTS_PER_UNIT = 32;

/** What is known of every texel of a band while it is drawn. */
interface Canvas {
  W: number;
  H: number;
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

function newCanvas(W: number, H: number, texel: number, ox: number, oy: number): Canvas {
  const texels = W * H;
  return {
    W,
    H,
    texel,
    ox,
    oy,
    best: new Float32Array(texels).fill(reachOf(texel)),
    dx: new Float32Array(texels),
    dy: new Float32Array(texels),
    hw: new Uint8Array(texels),
    surface: new Uint8Array(texels),
    edge: new Float32Array(texels).fill(ROAD_RANGE),
  };
}

/** Offers a segment to every texel in its reach: the nearest one keeps it, the first on a tie. */
function drawSegment(canvas: Canvas, { ax, ay, bx, by, hw, surface }: RoadSegment): void {
  const { W, H, texel, ox, oy, best, edge } = canvas;
  const reach = reachOf(texel);
  const column0 = Math.max(0, Math.floor((Math.min(ax, bx) - reach - ox) / texel));
  const column1 = Math.min(W - 1, Math.ceil((Math.max(ax, bx) + reach - ox) / texel));
  const row1 = Math.min(H - 1, Math.ceil((Math.max(ay, by) + reach - oy) / texel));
  const sx = bx - ax;
  const sy = by - ay;
  const perSquare = 1 / (sx * sx + sy * sy || 1);
  for (let row = Math.max(0, Math.floor((Math.min(ay, by) - reach - oy) / texel)); row <= row1; row++) {
    const y = oy + (row + 0.5) * texel;
    for (let column = column0; column <= column1; column++) {
      const x = ox + (column + 0.5) * texel;
      const along = Math.max(0, Math.min(1, ((x - ax) * sx + (y - ay) * sy) * perSquare));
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

/** Encodes a texel of the canvas into the texture. */
function packTexel(packed: Uint8Array, o: number, canvas: Canvas, at: number): void {
  const distance = canvas.best[at];
  const hw = canvas.hw[at];
  if (distance >= reachOf(canvas.texel)) {
    packed[o] = 255;
    packed[o + 1] = 128;
    packed[o + 2] = 0;
    packed[o + 3] = 0;
    return;
  }
  const isNear = distance <= Math.min(ROAD_RANGE, hw + NEAR_TEXELS * canvas.texel);
  // No blend between a near and a far texel may pass through a zero vector, so both point the same way.
  const length = isNear ? ROAD_RANGE : distance || 1;
  packed[o] = channel(canvas.dx[at] / length);
  packed[o + 1] = channel(canvas.dy[at] / length);
  packed[o + 2] = isNear ? Math.round(Math.min(1, hw / WIDEST) * 255) : 0;
  packed[o + 3] = canvas.surface[at];
}

export function* drawRoads(data: TerrainData, piece: TerrainPiece): Work {
  const { W, H, texel, ox, oy } = textureFrame(data, piece);
  const segments = roadSegments(data);
  yield "rest";
  const packed = new Uint8Array(W * H * 4);
  yield "rest";
  const edge = new Float32Array(W * H);
  yield "rest";
  const band = newCanvas(W, BAND_ROWS, texel, ox, oy);
  for (let row = 0; row < H; row += BAND_ROWS) {
    band.oy = oy + row * texel;
    band.best.fill(reachOf(texel));
    band.edge.fill(ROAD_RANGE);
    const bottom = band.oy + BAND_ROWS * texel + reachOf(texel);
    const top = band.oy - reachOf(texel);
    let drawn = 0;
    for (const segment of segments) {
      if (Math.max(segment.ay, segment.by) <= top || Math.min(segment.ay, segment.by) >= bottom) continue;
      drawSegment(band, segment);
      if (++drawn % SEGMENTS_PER_UNIT === 0) yield "go on";
    }
    yield "go on";
    const texels = Math.min(BAND_ROWS, H - row) * W;
    for (let at = 0; at < texels; at++) packTexel(packed, 4 * (row * W + at), band, at);
    edge.set(band.edge.subarray(0, texels), row * W);
    yield "go on";
  }
  data.road = { W, H, texel, ox, oy, packed, edge };
}

/** Draws the texture again over a box, as when a bridge falls; true when it changed. */
export function rerasterRoads(data: TerrainData, x0: number, y0: number, x1: number, y1: number): boolean {
  const { road } = data;
  if (!road || data.roads.length === 0) return false;
  const { W, H, texel, ox, oy, packed }: RoadTexture = road;
  const column0 = Math.max(0, Math.floor((x0 - ox) / texel));
  const row0 = Math.max(0, Math.floor((y0 - oy) / texel));
  const columns = Math.min(W, Math.ceil((x1 - ox) / texel)) - column0;
  const rows = Math.min(H, Math.ceil((y1 - oy) / texel)) - row0;
  if (columns <= 0 || rows <= 0) return false;
  const canvas = newCanvas(columns, rows, texel, ox + column0 * texel, oy + row0 * texel);
  for (const segment of roadSegments(data)) drawSegment(canvas, segment);
  for (let row = 0; row < rows; row++)
    for (let column = 0; column < columns; column++)
      packTexel(packed, 4 * ((row0 + row) * W + column0 + column), canvas, row * columns + column);
  return true;
}
