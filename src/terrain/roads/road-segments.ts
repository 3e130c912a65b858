/** What the road texture shows: every road's segments, cut off at the banks where a bridge stands or stood. */

import type { WorkUnit } from "../../core/time-sliced-job.js";
import type { TerrainData } from "../terrain-data.js";
import type { DeckSpan } from "../terrain-piece.js";
import { ROAD_STYLE } from "./road-style.js";

export interface RoadSegment {
  ax: number;
  ay: number;
  bx: number;
  by: number;
  /** Half width. */
  hw: number;
  surface: number;
}

/** Beside a deck a road is cut into pieces this long, world units. */
const PIECE = 8;
/** A deck further from a segment's box cuts nothing of it. */
const NEAR_DECK = 200;
/** Segments listed between two looks at the clock. */
const SEGMENTS_PER_UNIT = 256;

function isNear(span: DeckSpan, { ax, ay, bx, by }: RoadSegment): boolean {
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

export function* roadSegments(data: TerrainData): Generator<WorkUnit, RoadSegment[], void> {
  const spans = [...data.brokenSpans, ...data.deckSpans];
  const segments: RoadSegment[] = [];
  for (const { kind, pts } of data.roads) {
    const { hw, surface } = ROAD_STYLE[kind];
    for (let k = 0; k + 3 < pts.length; k += 2) {
      const segment = { ax: pts[k], ay: pts[k + 1], bx: pts[k + 2], by: pts[k + 3], hw, surface };
      const near = spans.filter((span) => isNear(span, segment));
      if (near.length === 0) segments.push(segment);
      else segments.push(...outsideDecks(segment, near));
      if (segments.length % SEGMENTS_PER_UNIT === 0) yield "go on";
    }
  }
  return segments;
}

function* outsideDecks(segment: RoadSegment, spans: readonly DeckSpan[]): Generator<RoadSegment> {
  const { ax, ay } = segment;
  const dx = segment.bx - ax;
  const dy = segment.by - ay;
  const pieces = Math.max(1, Math.ceil(Math.hypot(dx, dy) / PIECE));
  for (let i = 0; i < pieces; i++) {
    const middle = (i + 0.5) / pieces;
    if (spans.some((span) => isOver(span, ax + dx * middle, ay + dy * middle))) continue;
    yield {
      ...segment,
      ax: ax + (dx * i) / pieces,
      ay: ay + (dy * i) / pieces,
      bx: ax + (dx * (i + 1)) / pieces,
      by: ay + (dy * (i + 1)) / pieces,
    };
  }
}
