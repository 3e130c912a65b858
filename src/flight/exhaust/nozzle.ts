/** Where the jet's nozzle is drawn, and which way its flame points. */

import { FRAME_HEADINGS, UNSQUASH } from "../../core/constants.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import { jetBankSlot, jetFramePoints } from "../jet/attitude.js";
import { jetSpriteX, jetSpriteY } from "../jet/sprite-points.js";
import { type ManeuverFrame, maneuverFrame } from "../maneuvers/maneuver-frame.js";

/** Map point, and the heading of the jet as drawn there in degrees. */
export interface Nozzle {
  x: number;
  y: number;
  deg: number;
}

const nozzle: Nozzle = { x: 0, y: 0, deg: 0 };

/** A point of a manoeuvre's frame on the map; the frame is drawn larger at a loop's top. */
export function maneuverPointX(frame: ManeuverFrame, column: number): number {
  const middle = player.width / 2;
  return jetSpriteX(player.x, middle + (column - middle) * frame.scale);
}
export function maneuverPointY(frame: ManeuverFrame, row: number): number {
  const middle = player.height / 2;
  return jetSpriteY(player.y, middle + (row - middle) * frame.scale);
}

/** The nozzle of a frame from the manoeuvre sheet. The record is used again by the next call. */
export function maneuverNozzle(frame: ManeuverFrame): Nozzle {
  const [nozzleX, nozzleY, noseX, noseY] = frame.points ?? [0, 0, 0, 0];
  nozzle.x = maneuverPointX(frame, nozzleX);
  nozzle.y = maneuverPointY(frame, nozzleY);
  nozzle.deg = (Math.atan2(noseX - nozzleX, -(noseY - nozzleY) * UNSQUASH) * 180) / Math.PI;
  return nozzle;
}

/** The nozzle as drawn now; null while its frame has no such point. The record is used again by the next call. */
export function jetNozzle(): Nozzle | null {
  const frame = maneuverFrame();
  if (frame?.points) return maneuverNozzle(frame);
  const points = frame ? frame.regularPoints : jetFramePoints(jetBankSlot());
  if (!points) return null;
  nozzle.x = jetSpriteX(player.x, points.afterburner.x) + drawnJet.deckDx;
  nozzle.y = jetSpriteY(player.y, points.afterburner.y) + drawnJet.deckDy;
  nozzle.deg = FRAME_HEADINGS[player.currentFrame];
  return nozzle;
}
