/** Where the jet's nozzle is drawn, and which way its flame points. */

import { FRAME_HEADINGS, UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import type { FramePoint } from "../../core/pictures/sprite-registry.js";
import { jetBankSlot, jetFramePoints } from "../jet/attitude.js";
import { jetSpritePoint } from "../jet/sprite-points.js";
import { type ManeuverFrame, maneuverFrame } from "../maneuvers/maneuver-frame.js";

/** Map point, and the heading of the jet as drawn there in degrees. */
export interface Nozzle {
  x: number;
  y: number;
  deg: number;
}

const nozzle: Nozzle = { x: 0, y: 0, deg: 0 };

const pixel: FramePoint = { x: 0, y: 0 };

/**
 * Where a point of a manoeuvre's frame is drawn on the map: `points` holds its column and its row from `at` on. The
 * frame is drawn larger at a loop's top. Every call fills the same record.
 */
export function maneuverPoint(
  { scale }: ManeuverFrame,
  points: readonly number[],
  at: number,
): Readonly<Point> {
  const middleX = player.width / 2;
  const middleY = player.height / 2;
  pixel.x = middleX + (points[at] - middleX) * scale;
  pixel.y = middleY + (points[at + 1] - middleY) * scale;
  return jetSpritePoint(pixel);
}

const NO_POINTS = [0, 0, 0, 0];

/** The nozzle of a frame from the manoeuvre sheet. The record is used again by the next call. */
export function maneuverNozzle(frame: ManeuverFrame): Nozzle {
  const points = frame.points ?? NO_POINTS;
  const drawn = maneuverPoint(frame, points, 0);
  nozzle.x = drawn.x;
  nozzle.y = drawn.y;
  nozzle.deg = (Math.atan2(points[2] - points[0], -(points[3] - points[1]) * UNSQUASH) * 180) / Math.PI;
  return nozzle;
}

/** The nozzle as drawn now; null while its frame has no such point. The record is used again by the next call. */
export function jetNozzle(): Nozzle | null {
  const frame = maneuverFrame();
  if (frame?.points) return maneuverNozzle(frame);
  const points = frame ? frame.regularPoints : jetFramePoints(jetBankSlot());
  if (!points) return null;
  const drawn = jetSpritePoint(points.afterburner);
  nozzle.x = drawn.x + drawnJet.deckDx;
  nozzle.y = drawn.y + drawnJet.deckDy;
  nozzle.deg = FRAME_HEADINGS[player.currentFrame];
  return nozzle;
}
