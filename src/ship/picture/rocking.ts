/** The ship rocks in the sea. It is only seen: nothing that flies, lands or rolls feels it. */

import { VIEW_ELEVATION } from "../../core/constants.js";
import { DEGREE, type Point, radians } from "../../core/geometry.js";
import { carrier, worldToCarrierLocal } from "../../core/ship/carrier.js";
import { CANVAS_H, CANVAS_W, DECK_Z, FRUSTUM } from "../../core/ship/deck-geometry.js";
import { seaRock } from "../../effects/index.js";

/** Roll and pitch in radians, heave in model units (100 m). */
export interface RockPose {
  roll: number;
  pitch: number;
  heave: number;
}

/** Amplitudes of the main waves in a slight sea. */
const ROLL = 2.8 * DEGREE;
const PITCH = 0.9 * DEGREE;
const HEAVE = 0.01;

/** How the ship lies at a time: waves of different lengths, so that she never repeats herself. */
export function rockPoseAt(ms: number): RockPose {
  const wave = (period: number, phase = 0): number => Math.sin((ms / 1000 / period) * 2 * Math.PI + phase);
  const rock = seaRock();
  return {
    roll: ROLL * rock * (wave(11) + 0.3 * wave(4.7, 1.3)),
    pitch: PITCH * rock * (wave(8.3, 0.6) + 0.3 * wave(3.9)),
    heave: HEAVE * rock * wave(7.1, 2),
  };
}

/** How she is shown in this frame. */
export const shownRock: RockPose = { roll: 0, pitch: 0, heave: 0 };

const VIEW_W = FRUSTUM.right - FRUSTUM.left;
const VIEW_H = FRUSTUM.top - FRUSTUM.bottom;
const SIN_ELEV = Math.sin(VIEW_ELEVATION);
const COS_ELEV = Math.cos(VIEW_ELEVATION);
const DECK_Y = DECK_Z * 0.01;

/**
 * How far the rocking moves a point of the deck, in world units as drawn. The point is found on the resting deck,
 * rocked with it and projected again.
 */
export function deckRockOffset(point: Readonly<Point>): { dx: number; dy: number } {
  const onDeck = worldToCarrierLocal(point);
  const x = FRUSTUM.left + (onDeck.x / CANVAS_W) * VIEW_W;
  const z = (DECK_Y * COS_ELEV - (FRUSTUM.top - (onDeck.y / CANVAS_H) * VIEW_H)) / SIN_ELEV;

  const { roll, pitch, heave } = shownRock;
  const rolledX = x * Math.cos(roll) - DECK_Y * Math.sin(roll);
  const rolledY = x * Math.sin(roll) + DECK_Y * Math.cos(roll);
  const movedX = rolledX - x;
  const movedY = rolledY * Math.cos(pitch) - z * Math.sin(pitch) + heave - DECK_Y;
  const movedZ = rolledY * Math.sin(pitch) + z * Math.cos(pitch) - z;

  const heading = radians(carrier.heading);
  const right = movedX * Math.cos(heading) - movedZ * Math.sin(heading);
  const astern = movedX * Math.sin(heading) + movedZ * Math.cos(heading);
  return {
    dx: (right / VIEW_W) * carrier.width,
    dy: ((astern * SIN_ELEV - movedY * COS_ELEV) / VIEW_H) * carrier.height,
  };
}
