/** The aircraft carrier's record, and the way between the deck's own coordinates and the map. */

import type { CarrierRoute, HoldingPattern } from "./carrier-course.js";
import { DECK_GEOMETRY, type DeckGeometry } from "./deck-geometry.js";
import { frameForHeading, type Point } from "./geometry.js";

/** Where the ship's record is placed; the theatre's generation replaces it. World units. */
export let CARRIER_START_X = 200_000;
export let CARRIER_START_Y = 380_000;
export function setCarrierStart(x: number, y: number): void {
  CARRIER_START_X = x;
  CARRIER_START_Y = y;
}

/**
 * The ship. Deck points are "logical px": pixels of the ship's picture with the bow up, where a point above the
 * waterline is held as high as the picture draws it.
 */
export interface Carrier extends DeckGeometry {
  /** World point of the picture's top-left corner while the ship heads north. */
  x: number;
  y: number;
  prevX: number;
  prevY: number;
  heading: number;
  /** World units a tick. */
  speed: number;
  /** The ship is present in this mission. */
  active: boolean;
  /** The holding pattern it flies, or none. */
  hold: HoldingPattern | null;
  /** What no holding pattern was found for: a stop line's y, or the end of a reroute. */
  holdFailed: number | "route" | null;
  /** The reroute it steams, or none. */
  route: CarrierRoute | null;
  /** Rerouted once: the route north and its stop line no longer apply. */
  relocated: boolean;
  /** An incoming attack closed the deck for landings. */
  deckClosed: boolean;
}

export const carrier: Carrier = {
  ...DECK_GEOMETRY,
  x: CARRIER_START_X,
  y: CARRIER_START_Y,
  prevX: CARRIER_START_X,
  prevY: CARRIER_START_Y,
  heading: 0,
  speed: 0.5,
  active: true,
  hold: null,
  holdFailed: null,
  route: null,
  relocated: false,
  deckClosed: false,
};

/**
 * The world point at which a deck point `zM` metres above the waterline is drawn. The height is a shift up the
 * screen: it does not turn with the ship. `cx`, `cy` place the ship elsewhere, for drawing between ticks.
 */
export function carrierLocalToWorld(
  lx: number,
  ly: number,
  cx = carrier.x,
  cy = carrier.y,
  zM = carrier.deckHeightM,
): Point {
  const scaleX = carrier.width / carrier.logicalWidth;
  const scaleY = carrier.height / carrier.logicalHeight;
  const lift = zM * carrier.liftPerMetre * scaleY;
  const east = (lx - carrier.pivot.x) * scaleX;
  const south = (ly - carrier.pivot.y) * scaleY + lift;
  const turn = (carrier.heading * Math.PI) / 180;
  const cos = Math.cos(turn);
  const sin = Math.sin(turn);
  return {
    x: cx + carrier.pivot.x * scaleX + east * cos - south * sin,
    y: cy + carrier.pivot.y * scaleY + east * sin + south * cos - lift,
  };
}

/** The deck point drawn at a world point: the exact inverse of `carrierLocalToWorld` at the ship's present place. */
export function worldToCarrierLocal(wx: number, wy: number, zM = carrier.deckHeightM): Point {
  const scaleX = carrier.width / carrier.logicalWidth;
  const scaleY = carrier.height / carrier.logicalHeight;
  const lift = zM * carrier.liftPerMetre * scaleY;
  const dx = wx - (carrier.x + carrier.pivot.x * scaleX);
  const dy = wy - (carrier.y + carrier.pivot.y * scaleY) + lift;
  const turn = (carrier.heading * Math.PI) / 180;
  const cos = Math.cos(turn);
  const sin = Math.sin(turn);
  return {
    x: (dx * cos + dy * sin) / scaleX + carrier.pivot.x,
    y: (-dx * sin + dy * cos - lift) / scaleY + carrier.pivot.y,
  };
}

/** From the ship's corner to her turning point, world units. */
const pivotEast = (): number => (carrier.pivot.x * carrier.width) / carrier.logicalWidth;
const pivotSouth = (): number => (carrier.pivot.y * carrier.height) / carrier.logicalHeight;

/** The ship's turning point on the map. */
export function carrierPivotWorld(cx = carrier.x, cy = carrier.y): Point {
  return { x: cx + pivotEast(), y: cy + pivotSouth() };
}
export const carrierPivotX = (): number => carrier.x + pivotEast();
export const carrierPivotY = (): number => carrier.y + pivotSouth();

/** Moves the ship so that its turning point lies at a world point. */
export function placeCarrierPivot(px: number, py: number): void {
  carrier.x = px - pivotEast();
  carrier.y = py - pivotSouth();
}

/** The angled deck's heading on the map. */
export function carrierApproachHeading(): number {
  return (carrier.heading + carrier.deckAngleOffset + 360) % 360;
}

/** The jet's heading frame along the angled deck. */
export function carrierDeckFrame(): number {
  return frameForHeading(carrierApproachHeading());
}
