/**
 * Where roads end on other roads or bend sharply, with the segments round each such place. The road texture knows one road
 * a texel, which is too little there: the ground's program draws these places from the segments themselves.
 */

import { away, type Point, segmentDistance } from "../../core/geometry.js";
import { addToList, squareKey } from "../../core/keyed-lists.js";
import { asShare } from "../../core/numbers.js";
import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import type { DeckSpan, RoadTexture, TerrainData } from "../terrain-data.js";
import { type RoadSegments, SEGMENT } from "./road-segments.js";

/** How far round a junction its segments are drawn, and how far from there on they are listed, world units. */
export const JUNCTION_REACH = 78;
const LISTED_ON = 44;
/** Two roads that part at a flat angle: the reach of the places along them, and how far those are from each other. */
const FORK_REACH = 165;
const FORK_STEP = 220;
/** Middles that lie no further from each other, world units, are one road's. */
const SAME_BED = 6;
/** As long as so many of its texels lie between two roads, the texture blends the ways to both into a third. */
const BLENDED_TEXELS = 4;
/** Two nearer than this are one. */
const SAME = 46;
/** A road ends on another when it comes this near to its edge. */
const TOUCHES = 6;
/** No road's middle is further than this from an end that touches it. */
const TOUCHED_WITHIN = 34;
export const MOST_SEGMENTS = 30;
/** Side of the squares in which the program looks up its junction, world units. */
export const JUNCTION_CELL = 96;
/** Side of the squares in which segments are found here. */
const BUCKET = 200;
/** Segments listed, and road points looked at, between two looks at the clock. */
const PER_UNIT = 256;

/** As the program reads them. */
export interface Junctions {
  /** Two junction numbers a square, from 1 on, two bytes each. */
  cells: Uint8Array;
  W: number;
  H: number;
  /** A row a junction: x, y, reach, count; then each segment's ends, and its half width, surface and road. */
  rows: Float32Array;
  count: number;
}

const ROW = 4 * (1 + 2 * MOST_SEGMENTS);

type Buckets<T> = Map<number, T[]>;
const bucketKey = (x: number, y: number): number => squareKey(Math.floor(x / BUCKET), Math.floor(y / BUCKET));

/** What lies in the nine squares round a point. */
function around<T>(buckets: Buckets<T>, x: number, y: number): T[] {
  const found = new Set<T>();
  for (let dx = -BUCKET; dx <= BUCKET; dx += BUCKET)
    for (let dy = -BUCKET; dy <= BUCKET; dy += BUCKET)
      for (const thing of buckets.get(bucketKey(x + dx, y + dy)) ?? []) found.add(thing);
  return [...found];
}

/** The segments by square, and what is asked of them. */
class SegmentMap {
  private readonly buckets: Buckets<number> = new Map();

  constructor(private readonly number_s: Float64Array) {}

  add(s: number): void {
    const [ax, ay, bx, by] = this.number_s.subarray(SEGMENT * s, SEGMENT * s + 4);
    const steps = Math.max(1, Math.ceil((2 * Math.hypot(bx - ax, by - ay)) / BUCKET));
    for (let i = 0; i <= steps; i++)
      addToList(this.buckets, bucketKey(ax + ((bx - ax) * i) / steps, ay + ((by - ay) * i) / steps), s);
  }

  distance(s: number, x: number, y: number): number {
    const o = SEGMENT * s;
    const { number_s } = this;
    return segmentDistance(x, y, number_s[o], number_s[o + 1], number_s[o + 2], number_s[o + 3]);
  }

  /** Half way from a point to the segment's nearest one. */
  halfWayTo(s: number, x: number, y: number): Point {
    const [ax, ay, bx, by] = this.number_s.subarray(SEGMENT * s, SEGMENT * s + 4);
    const dx = bx - ax;
    const dy = by - ay;
    const along = asShare(((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy || 1));
    return { x: (x + ax + dx * along) / 2, y: (y + ay + dy * along) / 2 };
  }

  halfWidth(s: number): number {
    return this.number_s[SEGMENT * s + 4];
  }

  road(s: number): number {
    return this.number_s[SEGMENT * s + 6];
  }

  /** Those within a distance, the nearest first. */
  near(x: number, y: number, within: number): number[] {
    return around(this.buckets, x, y)
      .filter((s) => this.distance(s, x, y) < within)
      .sort((a, b) => this.distance(a, x, y) - this.distance(b, x, y));
  }

  /** Another road whose edge a road's end touches. */
  touched(road: number, x: number, y: number, among: readonly number[]): number | undefined {
    return among.find((s) => this.road(s) !== road && this.touches(s, x, y));
  }

  touches(s: number, x: number, y: number): boolean {
    return this.distance(s, x, y) < this.halfWidth(s) + TOUCHES;
  }
}

/** How far before and past a point a bend is looked at, world units, and the cosine up to which it is sharp. */
const BEND = 42;
const SHARP = 0.8;

/** The road's point about `BEND` from the one at `k`, before or after it. */
function awayFrom(pts: readonly number[], k: number, step: 2 | -2): number {
  let at = k + step;
  while (pts[at + step] !== undefined && Math.hypot(pts[at] - pts[k], pts[at + 1] - pts[k + 1]) < BEND)
    at += step;
  return at;
}

/** A bend too sharp for a blend of the offsets from its two sides. */
function isSharp(pts: readonly number[], k: number): boolean {
  const from = awayFrom(pts, k, -2);
  const to = awayFrom(pts, k, 2);
  const ax = pts[k] - pts[from];
  const ay = pts[k + 1] - pts[from + 1];
  const bx = pts[to] - pts[k];
  const by = pts[to + 1] - pts[k + 1];
  return ax * bx + ay * by < SHARP * Math.hypot(ax, ay) * Math.hypot(bx, by);
}

interface Place {
  x: number;
  y: number;
  reach: number;
}

/** Bridges stand and fall after this: the texture alone knows what is left of their roads. */
const isAtBridge = (decks: readonly DeckSpan[], { x, y, reach }: Place): boolean =>
  decks.some(({ ax, ay, bx, by, hw }) => segmentDistance(x, y, ax, ay, bx, by) < reach + LISTED_ON + hw);

/** The road's points every `FORK_STEP` from one of its ends on, that end left out. */
function* stepsFrom(pts: readonly number[], end: number): Generator<Point> {
  const step = end === 0 ? 2 : -2;
  let left = FORK_STEP;
  for (let k = end; pts[k + step] !== undefined; k += step) {
    const dx = pts[k + step] - pts[k];
    const dy = pts[k + step + 1] - pts[k + 1];
    const length = Math.hypot(dx, dy);
    for (; left <= length; left += FORK_STEP)
      yield { x: pts[k] + (dx * left) / length, y: pts[k + 1] + (dy * left) / length };
    left -= length;
  }
}

/** Where a road that ends on another still runs close beside it: at a flat angle that is a long way. */
function* forkPlaces(
  segments: SegmentMap,
  road: number,
  pts: readonly number[],
  end: number,
  texel: number,
): Generator<Place> {
  const at = segments.near(pts[end], pts[end + 1], TOUCHED_WITHIN);
  const met = new Set(
    at.filter((s) => segments.touches(s, pts[end], pts[end + 1])).map((s) => segments.road(s)),
  );
  met.delete(road);
  for (const { x, y } of stepsFrom(pts, end)) {
    const beside = segments.near(x, y, BUCKET).find((s) => met.has(segments.road(s)));
    if (beside === undefined) return;
    const apart = segments.distance(beside, x, y);
    if (apart - 2 * segments.halfWidth(beside) > BLENDED_TEXELS * texel) return;
    // Two in one bed are one road, lines and all.
    if (apart > SAME_BED) yield { ...segments.halfWayTo(beside, x, y), reach: FORK_REACH };
  }
}

function* findPlaces(data: TerrainData, segments: SegmentMap, texel: number): Generator<WorkUnit, Place[]> {
  const decks = [...data.deckSpans, ...data.brokenSpans];
  const places: Place[] = [];
  const known: Buckets<Place> = new Map();
  /** Near another place they are one. */
  const add = (place: Place): void => {
    if (isAtBridge(decks, place)) return;
    const same = around(known, place.x, place.y).find((other) => away(other, place) < SAME);
    if (same) {
      same.reach = Math.max(same.reach, place.reach);
      return;
    }
    places.push(place);
    addToList(known, bucketKey(place.x, place.y), place);
  };
  let looked = 0;
  for (const [road, { kind, pts }] of data.roads.entries()) {
    if (kind === "street" || kind === "taxiway" || pts.length < 4) continue;
    for (let k = 0; k < pts.length; k += 2) {
      if (++looked % PER_UNIT === 0) yield "go on";
      const place: Place = { x: pts[k], y: pts[k + 1], reach: JUNCTION_REACH };
      const isEnd = k === 0 || k === pts.length - 2;
      const isJunction = isEnd
        ? segments.touched(road, place.x, place.y, segments.near(place.x, place.y, TOUCHED_WITHIN)) !==
          undefined
        : isSharp(pts, k);
      if (!isJunction) continue;
      add(place);
      if (!isEnd) continue;
      const forks = [...forkPlaces(segments, road, pts, k, texel)];
      if (forks.length > 0) for (const fork of [{ ...place, reach: FORK_REACH }, ...forks]) add(fork);
      yield "go on";
    }
  }
  return places;
}

/** A road that ends on a narrower one stops short of its middle, or it would stick out on the far side. */
function shorten(ends: Float64Array, segments: SegmentMap, s: number, among: readonly number[]): void {
  const road = segments.road(s);
  for (const end of [0, 2]) {
    const x = ends[end];
    const y = ends[end + 1];
    const goesOn = among.some(
      (other) => other !== s && segments.road(other) === road && segments.distance(other, x, y) < 0.5,
    );
    const other = goesOn ? undefined : segments.touched(road, x, y, among);
    if (other === undefined) continue;
    const back = segments.halfWidth(s) - segments.halfWidth(other) + 9;
    const dx = ends[2 - end] - x;
    const dy = ends[3 - end] - y;
    const share = Math.min(0.95, Math.max(0, back) / (Math.hypot(dx, dy) || 1));
    ends[end] += dx * share;
    ends[end + 1] += dy * share;
  }
}

function writeRow(
  rows: Float32Array,
  n: number,
  { x, y, reach }: Place,
  segments: SegmentMap,
  number_s: Float64Array,
): void {
  const list = segments.near(x, y, reach + LISTED_ON).slice(0, MOST_SEGMENTS);
  rows.set([x, y, reach, list.length], ROW * n);
  list.forEach((s, i) => {
    const o = SEGMENT * s;
    const ends = number_s.slice(o, o + 4);
    shorten(ends, segments, s, list);
    const at = ROW * n + 4 + 8 * i;
    rows.set(ends, at);
    rows.set([number_s[o + 4], number_s[o + 5] / 255, number_s[o + 6]], at + 4);
  });
}

/** Enters a junction in every square that it is drawn in. A square has room for two: those nearest to its middle. */
function enter(
  { cells, W, H }: Junctions,
  n: number,
  places: readonly Place[],
  { ox, oy }: RoadTexture,
): void {
  const { x, y, reach } = places[n];
  const square = (at: number, most: number): number =>
    Math.max(0, Math.min(most - 1, Math.floor(at / JUNCTION_CELL)));
  for (let row = square(y - reach - oy, H); row <= square(y + reach - oy, H); row++)
    for (let column = square(x - reach - ox, W); column <= square(x + reach - ox, W); column++) {
      const middle = { x: ox + (column + 0.5) * JUNCTION_CELL, y: oy + (row + 0.5) * JUNCTION_CELL };
      const o = 4 * (row * W + column);
      const numbers = [cells[o] + 256 * cells[o + 1], cells[o + 2] + 256 * cells[o + 3], n + 1]
        .filter((number) => number > 0)
        .sort((a, b) => away(places[a - 1], middle) - away(places[b - 1], middle));
      numbers.slice(0, 2).forEach((number, i) => {
        cells[o + 2 * i] = number & 255;
        cells[o + 2 * i + 1] = number >> 8;
      });
    }
}

export function* findJunctions(
  data: TerrainData,
  { number_s, count }: RoadSegments,
  frame: RoadTexture,
): Generator<WorkUnit, Junctions> {
  const segments = new SegmentMap(number_s);
  for (let s = 0; s < count; s++) {
    segments.add(s);
    if (s % PER_UNIT === 0) yield "go on";
  }
  const places = yield* findPlaces(data, segments, frame.texel);
  const W = Math.ceil((frame.W * frame.texel) / JUNCTION_CELL);
  const H = Math.ceil((frame.H * frame.texel) / JUNCTION_CELL);
  const rows = new Float32Array(ROW * places.length);
  const junctions = { cells: new Uint8Array(4 * W * H), W, H, rows, count: places.length };
  for (const [n, place] of places.entries()) {
    writeRow(rows, n, place, segments, number_s);
    enter(junctions, n, places, frame);
    yield "go on";
  }
  return junctions;
}

/** Leaves those to the road texture whose place has been cleared of roads. */
export function dropJunctions(
  { rows, count }: Junctions,
  isCleared: (x: number, y: number) => boolean,
): void {
  for (let n = 0; n < count; n++) if (isCleared(rows[ROW * n], rows[ROW * n + 1])) rows[ROW * n + 2] = 0;
}
