/** Where the jet's nozzle is drawn, and which way its flame points. */

import { FRAME_HEADINGS, UNSQUASH } from "../../core/constants.js";
import { DEGREE, type Point } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import { jetBankSlot, jetFramePoints } from "../jet/attitude.js";
import { jetSpritePoint } from "../jet/sprite-points.js";
import { type ManeuverFrame, maneuverFrame } from "../maneuvers/maneuver-frame.js";

/** Map point, and the heading of the jet as drawn there in degrees. */
export interface Nozzle extends Point {
  deg: number;
}

/**
 * Where a point of a manoeuvre's frame is drawn on the map: `points` holds its column and its row from `at` on. The
 * frame is drawn larger at a loop's top.
 */
export function maneuverPoint({ scale }: ManeuverFrame, points: readonly number[], at: number): Point {
  const middleX = player.width / 2;
  const middleY = player.height / 2;
  return jetSpritePoint({
    x: middleX + (points[at] - middleX) * scale,
    y: middleY + (points[at + 1] - middleY) * scale,
  });
}

const NO_POINTS = [0, 0, 0, 0];

/** The nozzle of a frame from the manoeuvre sheet. */
export function maneuverNozzle(frame: ManeuverFrame): Nozzle {
  const points = frame.points ?? NO_POINTS;
  const deg = Math.atan2(points[2] - points[0], -(points[3] - points[1]) * UNSQUASH) / DEGREE;
  return { ...maneuverPoint(frame, points, 0), deg };
}

/** The nozzle as drawn now; null while its frame has no such point. */
export function jetNozzle(): Nozzle | null {
  const frame = maneuverFrame();
  if (frame?.points) return maneuverNozzle(frame);
  const points = frame ? frame.regularPoints : jetFramePoints(jetBankSlot());
  if (!points) return null;
  const { x, y } = jetSpritePoint(points.afterburner);
  return { x: x + drawnJet.deckDx, y: y + drawnJet.deckDy, deg: FRAME_HEADINGS[player.currentFrame] };
}
