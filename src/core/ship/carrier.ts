/** The aircraft carrier's record, and the way between the deck's own coordinates and the map. */

import { frameForHeading, type Point } from "../geometry.js";
import type { CarrierRoute, HoldingPattern } from "./carrier-course.js";
import { DECK_GEOMETRY, type DeckGeometry } from "./deck-geometry.js";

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

/** Map units to a logical px, and from the ship's corner to her turning point. The hull never changes its size. */
const SCALE_X = carrier.width / carrier.logicalWidth;
const SCALE_Y = carrier.height / carrier.logicalHeight;
const PIVOT_EAST = carrier.pivot.x * SCALE_X;
const PIVOT_SOUTH = carrier.pivot.y * SCALE_Y;

/** A point of the ship's picture, `zM` metres above the waterline; without it, on the flight deck. */
export interface DeckPoint extends Point {
  zM?: number;
}

/** How far a height draws a point up the screen, map units: it does not turn with the ship. */
const liftOf = (zM: number): number => zM * carrier.liftPerMetre * SCALE_Y;

/** The world point at which a deck point is drawn. `at` places the ship's corner elsewhere, for drawing between ticks. */
export function carrierLocalToWorld(point: Readonly<DeckPoint>, at: Readonly<Point> = carrier): Point {
  const lift = point.zM === undefined ? liftOf(carrier.deckHeightM) : liftOf(point.zM);
  const east = (point.x - carrier.pivot.x) * SCALE_X;
  const south = (point.y - carrier.pivot.y) * SCALE_Y + lift;
  const turn = (carrier.heading * Math.PI) / 180;
  const cos = Math.cos(turn);
  const sin = Math.sin(turn);
  return {
    x: at.x + PIVOT_EAST + east * cos - south * sin,
    y: at.y + PIVOT_SOUTH + east * sin + south * cos - lift,
  };
}

/** The flight deck's point drawn at a world point: the exact inverse of `carrierLocalToWorld` at the ship's present place. */
export function worldToCarrierLocal(point: Readonly<Point>): Point {
  const lift = liftOf(carrier.deckHeightM);
  const dx = point.x - (carrier.x + PIVOT_EAST);
  const dy = point.y - (carrier.y + PIVOT_SOUTH) + lift;
  const turn = (carrier.heading * Math.PI) / 180;
  const cos = Math.cos(turn);
  const sin = Math.sin(turn);
  return {
    x: (dx * cos + dy * sin) / SCALE_X + carrier.pivot.x,
    y: (-dx * sin + dy * cos - lift) / SCALE_Y + carrier.pivot.y,
  };
}

/** The ship's turning point on the map. */
export function carrierPivotWorld(): Point {
  return { x: carrier.x + PIVOT_EAST, y: carrier.y + PIVOT_SOUTH };
}

/** Moves the ship so that its turning point lies at a world point. */
export function placeCarrierPivot({ x, y }: Readonly<Point>): void {
  carrier.x = x - PIVOT_EAST;
  carrier.y = y - PIVOT_SOUTH;
}

/** The angled deck's heading on the map. */
export function carrierApproachHeading(): number {
  return (carrier.heading + carrier.deckAngleOffset + 360) % 360;
}

/** The jet's heading frame along the angled deck. */
export function carrierDeckFrame(): number {
  return frameForHeading(carrierApproachHeading());
}
