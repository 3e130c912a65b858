/**
 * What the road texture shows: every road's segments, cut off at the banks where a bridge stands or stood. A piece has
 * twenty thousand, so they are kept as plain numbers.
 */

import { asShare, lerp } from "../../core/numbers.js";
import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import { lendGrid, takeBack } from "../grids.js";
import type { DeckSpan, Road, TerrainData } from "../terrain-data.js";
import { ROAD_STYLE, type RoadStyle } from "./road-style.js";

/** Numbers of a segment: its ends, its half width, its surface and its road. */
export const SEGMENT = 7;

export interface RoadSegments {
  number_s: Float64Array;
  count: number;
  /** The road whose segments are being listed. */
  road: number;
}

/** Beside a deck a road is cut into pieces this long, world units. */
const PIECE = 8;
/** Over a track's first world units the asphalt that leads to it gives out. */
const TRACK_BEGIN = 600;
/** Over its last world units a track grows thinner, until nobody goes on. */
const TRACK_END = 360;
/** A track changes every so many world units at least: about a texel of the road texture. */
const TRACK_PIECE = 30;
/** A deck further from a segment's box cuts nothing of it. */
const NEAR_DECK = 200;

function isNear(span: DeckSpan, ax: number, ay: number, bx: number, by: number): boolean {
  return (
    Math.min(span.ax, span.bx) - NEAR_DECK <= Math.max(ax, bx) &&
    Math.max(span.ax, span.bx) + NEAR_DECK >= Math.min(ax, bx) &&
    Math.min(span.ay, span.by) - NEAR_DECK <= Math.max(ay, by) &&
    Math.max(span.ay, span.by) + NEAR_DECK >= Math.min(ay, by)
  );
}

function isOver({ ax, ay, bx, by, hw }: DeckSpan, x: number, y: number): boolean {
  const dx = bx - ax;
  const dy = by - ay;
  const square = dx * dx + dy * dy || 1;
  const along = ((x - ax) * dx + (y - ay) * dy) / square;
  const aside = Math.abs((x - ax) * dy - (y - ay) * dx) / Math.sqrt(square);
  return along > 0.02 && along < 0.98 && aside < 1.3 * hw + 8;
}

/** Adds the segment from the point at `k` to the next one. */
function addSegment(
  segments: RoadSegments,
  pts: readonly number[],
  k: number,
  hw: number,
  surface: number,
): void {
  const { number_s } = segments;
  const o = SEGMENT * segments.count++;
  if (o + SEGMENT > number_s.length) {
    segments.number_s = lendGrid(Float64Array, 2 * number_s.length);
    segments.number_s.set(number_s);
    takeBack(number_s);
  }
  for (let i = 0; i < 4; i++) segments.number_s[o + i] = pts[k + i];
  segments.number_s[o + 4] = hw;
  segments.number_s[o + 5] = surface;
  segments.number_s[o + 6] = segments.road;
}

/** The decks that a road comes near to. */
function decksNear(decks: readonly DeckSpan[], pts: readonly number[]): readonly DeckSpan[] {
  if (decks.length === 0) return decks;
  const box = { west: Infinity, north: Infinity, east: -Infinity, south: -Infinity };
  for (let k = 0; k < pts.length; k += 2) {
    box.west = Math.min(box.west, pts[k]);
    box.east = Math.max(box.east, pts[k]);
    box.north = Math.min(box.north, pts[k + 1]);
    box.south = Math.max(box.south, pts[k + 1]);
  }
  return decks.filter((deck) => isNear(deck, box.west, box.north, box.east, box.south));
}

/** A track's points, with more of them on its long segments: each takes the width and surface of its own place. */
function trackPoints(pts: readonly number[]): number[] {
  const close = pts.slice(0, 2);
  for (let k = 2; k < pts.length; k += 2) {
    const dx = pts[k] - pts[k - 2];
    const dy = pts[k + 1] - pts[k - 1];
    const pieces = Math.ceil(Math.hypot(dx, dy) / TRACK_PIECE);
    for (let i = 1; i <= pieces; i++)
      close.push(pts[k - 2] + (dx * i) / pieces, pts[k - 1] + (dy * i) / pieces);
  }
  return close;
}

/** The road that a track goes on from: the one laid before it, or a village's lane. */
function styleBefore([x, y]: readonly number[], before: Road | undefined): RoadStyle {
  const isJoined = before?.pts.at(-2) === x && before.pts.at(-1) === y;
  return ROAD_STYLE[isJoined ? before.kind : "lane"];
}

/** True for a track that ends where another road does: people go on there. */
function leadsOn(track: Road, roads: readonly Road[]): boolean {
  const [x, y] = track.pts.slice(-2);
  const isThere = ({ pts }: Road, k: number): boolean => Math.hypot(pts[k] - x, pts[k + 1] - y) < 1;
  return roads.some((road) => road !== track && (isThere(road, 0) || isThere(road, road.pts.length - 2)));
}

/** A track's half width and surface on its segment from the point at `k` on. */
function trackStyle(pts: readonly number[], k: number, before: RoadStyle, goesOn: boolean): RoadStyle {
  const { hw, surface } = ROAD_STYLE.track;
  const last = pts.length - 2;
  const half = Math.hypot(pts[last] - pts[0], pts[last + 1] - pts[1]) / 2;
  const begun = Math.hypot(pts[k] - pts[0], pts[k + 1] - pts[1]) / Math.min(TRACK_BEGIN, half);
  const left = goesOn
    ? 1
    : Math.hypot(pts[last] - pts[k], pts[last + 1] - pts[k + 1]) / Math.min(TRACK_END, half);
  return {
    hw: Math.ceil(lerp(before.hw, hw, asShare(begun)) * asShare(left)),
    surface: Math.round(lerp(before.surface, surface, asShare(begun))),
  };
}

/** Lists every segment; whoever is done with them takes their numbers back. */
export function* roadSegments(data: TerrainData): Generator<WorkUnit, RoadSegments, void> {
  const decks = [...data.brokenSpans, ...data.deckSpans];
  const segments = { number_s: lendGrid(Float64Array, SEGMENT * 32_768), count: 0, road: 0 };
  for (const [r, road] of data.roads.entries()) {
    segments.road = r;
    const isTrack = road.kind === "track";
    const pts = isTrack ? trackPoints(road.pts) : road.pts;
    const own = isTrack ? styleBefore(pts, data.roads[r - 1]) : ROAD_STYLE[road.kind];
    const goesOn = isTrack && leadsOn(road, data.roads);
    const near = decksNear(decks, pts);
    for (let k = 0; k + 3 < pts.length; k += 2) {
      const { hw, surface } = isTrack ? trackStyle(pts, k, own, goesOn) : own;
      const cutting =
        near.length > 0
          ? near.filter((deck) => isNear(deck, pts[k], pts[k + 1], pts[k + 2], pts[k + 3]))
          : near;
      if (cutting.length > 0) addOutsideDecks(segments, cutting, pts, k, hw, surface);
      else addSegment(segments, pts, k, hw, surface);
    }
    yield "go on";
  }
  return segments;
}

/** Adds what of a road's segment, from its point at `k` on, lies on none of the decks. */
function addOutsideDecks(
  segments: RoadSegments,
  decks: readonly DeckSpan[],
  pts: readonly number[],
  k: number,
  hw: number,
  surface: number,
): void {
  const ax = pts[k];
  const ay = pts[k + 1];
  const dx = pts[k + 2] - ax;
  const dy = pts[k + 3] - ay;
  const pieces = Math.max(1, Math.ceil(Math.hypot(dx, dy) / PIECE));
  for (let i = 0; i < pieces; i++) {
    const middle = (i + 0.5) / pieces;
    if (decks.some((deck) => isOver(deck, ax + dx * middle, ay + dy * middle))) continue;
    const from = [ax + (dx * i) / pieces, ay + (dy * i) / pieces];
    const to = [ax + (dx * (i + 1)) / pieces, ay + (dy * (i + 1)) / pieces];
    addSegment(segments, [...from, ...to], 0, hw, surface);
  }
}
