/** Highways take their bends in curves, and run on into one another where two of them end. */

import type { Point } from "../../core/geometry.js";
import { turned } from "../ground/lines.js";
import type { Highway } from "./highway.js";

/** The cosine of the most that a highway turns from one point to the next, 10 degrees, and how often a bend is eased. */
const SHARPEST_BEND = Math.cos(0.17);
const EASINGS = 40;
/** Two highways that meet begin to bend where they are this far apart, world units, but so many points before it at most. */
const BEND_WIDTH = 1200;
const GIVING_WAY = 24;

/** Draws in the corner of every bend that is sharper than a highway's until it is none; the line's ends stay. */
export function easeBends(pts: number[]): void {
  let isSharp = true;
  for (let round = 0; isSharp && round < EASINGS; round++) {
    isSharp = false;
    for (let k = 2; k + 3 < pts.length; k += 2) {
      const ax = pts[k] - pts[k - 2];
      const ay = pts[k + 1] - pts[k - 1];
      const bx = pts[k + 2] - pts[k];
      const by = pts[k + 3] - pts[k + 1];
      if (ax * bx + ay * by >= SHARPEST_BEND * Math.hypot(ax, ay) * Math.hypot(bx, by)) continue;
      pts[k] += (bx - ax) / 4;
      pts[k + 1] += (by - ay) / 4;
      isSharp = true;
    }
  }
}

/** One end of a highway: the place of its last point there, and the way on from it. */
interface End {
  pts: number[];
  place: number;
  step: 2 | -2;
}

function endsOf({ pts }: Highway): End[] {
  return [
    { pts, place: 0, step: 2 },
    { pts, place: pts.length - 2, step: -2 },
  ];
}

/** The points next to an end, that one first. */
function pointsAt({ pts, place, step }: End): number[] {
  const line: number[] = [];
  for (let k = place; k in pts && line.length <= 2 * GIVING_WAY; k += step) line.push(pts[k], pts[k + 1]);
  return line;
}

function moveEnd({ pts, place, step }: End, line: readonly number[]): void {
  for (let k = 0; k < line.length; k += 2) {
    pts[place + (k / 2) * step] = line[k];
    pts[place + (k / 2) * step + 1] = line[k + 1];
  }
}

/**
 * Where two highways alone end in one place they run on into one another in a bend. Two that come from the same side do so
 * before they get there: what they shared would lead nowhere.
 */
export function easeMeeting(highways: readonly Highway[], { x, y }: Point): void {
  const ends = highways.flatMap(endsOf);
  const meeting = ends.filter(({ pts, place }) => pts[place] === x && pts[place + 1] === y);
  if (meeting.length !== 2) return;
  const [a, b] = meeting.map(pointsAt);
  const isJoined = (line: readonly number[], k: number): boolean =>
    ends.some(({ pts, place }) => pts[place] === line[k] && pts[place + 1] === line[k + 1]);
  const last = Math.min(a.length, b.length) - 2;
  let from = 2;
  while (from < last && Math.hypot(a[from] - b[from], a[from + 1] - b[from + 1]) < BEND_WIDTH) {
    if (isJoined(a, from) || isJoined(b, from)) break;
    from += 2;
  }
  const bend = bendBetween(a, b, from);
  moveEnd(meeting[0], turned(bend.slice(0, from + 2)));
  moveEnd(meeting[1], bend.slice(from));
}

/** A bend from one line's vertex to another's that goes on as both lines come in, by as many points as they have up to there. */
function bendBetween(a: readonly number[], b: readonly number[], from: number): number[] {
  const gapX = b[from] - a[from];
  const gapY = b[from + 1] - a[from + 1];
  const [ax, ay] = wayIn(a, from);
  const [bx, by] = wayIn(b, from);
  // Handles of this length make the curve an arc of a circle.
  const cosOfHalf = Math.sqrt(Math.max(0, (1 - ax * bx - ay * by) / 2));
  const handle = (Math.hypot(gapX, gapY) * 2) / (3 * (1 + cosOfHalf));
  const bend: number[] = [];
  for (let k = 0; k <= 2 * from; k += 2) {
    const t = k / (2 * from);
    const u = 1 - t;
    // The share of each end and of its handle.
    const [p, q, r, s] = [u * u * u, 3 * u * u * t, 3 * u * t * t, t * t * t];
    bend.push(
      (p + q) * a[from] + q * handle * ax + (r + s) * b[from] + r * handle * bx,
      (p + q) * a[from + 1] + q * handle * ay + (r + s) * b[from + 1] + r * handle * by,
    );
  }
  return bend;
}

/** The unit vector in which a line comes in to a vertex from its far end. */
function wayIn(line: readonly number[], vertex: number): [x: number, y: number] {
  const dx = line[vertex - 2] - line[vertex];
  const dy = line[vertex - 1] - line[vertex + 1];
  const length = Math.hypot(dx, dy) || 1;
  return [dx / length, dy / length];
}
