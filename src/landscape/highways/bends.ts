/** Highways take their bends in curves, and run on into one another where two of them end. */

import type { Point } from "../../core/geometry.js";
import { turned } from "../ground/lines.js";
import type { Highway } from "./highway.js";

/** The cosine of the most that a highway turns from one point to the next, 23 degrees, and how often a bend is eased. */
const SHARPEST_BEND = Math.cos(0.4);
const EASINGS = 40;
/** Of each of two highways that meet, so many points may give way to the bend between them. */
const GIVING_WAY = 10;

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

/** Where two highways end in one place they meet in a curve, unless another one ends there or close by. */
export function easeMeeting(highways: readonly Highway[], { x, y }: Point): void {
  const ends = highways.flatMap(endsOf);
  const meeting = ends.filter(({ pts, place }) => pts[place] === x && pts[place + 1] === y);
  if (meeting.length !== 2) return;
  const [a, b] = meeting;
  const from = turned(pointsAt(a));
  const line = [...from, ...pointsAt(b).slice(2)];
  for (const end of ends)
    for (let k = 0; k < line.length; k += 2)
      if (!meeting.includes(end) && end.pts[end.place] === line[k] && end.pts[end.place + 1] === line[k + 1])
        return;
  easeBends(line);
  moveEnd(a, turned(line.slice(0, from.length)));
  moveEnd(b, line.slice(from.length - 2));
}
