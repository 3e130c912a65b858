/**
 * Where a pilot under the parachute steers to: never down on the ship, and in a town to a place that no house stands on
 * or hides.
 */

import { type Point, radians } from "../../core/geometry.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import { WORLD_UNITS_PER_MODEL_UNIT } from "../../core/ship/deck-geometry.js";
import { isBehindBuilding, isBuiltOver } from "../../world/index.js";

/** The ship's half beam and half length with room for the raft, world units; astern of her bow wave it is choppy too. */
const METRE = WORLD_UNITS_PER_MODEL_UNIT / 100;
const BEAM = 60 * METRE;
const LENGTH = 190 * METRE;
/** She steams on while he waits for the helicopter, ticks. */
const WAIT = 900;
/** Her side stands so high in the picture that it would hide what lies close behind her. */
const HIDDEN_BEHIND = 130;

/** Free ground round him and his parachute, world units. */
const ROOM = 30;
const RING = 50;

/** Beside the ship, if she will be where he would come down so many ticks from now. */
function clearOfShip(at: Readonly<Point>, ticks: number): Readonly<Point> {
  if (!carrier.active) return at;
  const heading = radians(carrier.heading);
  const forward = { x: Math.sin(heading), y: -Math.cos(heading) };
  const right = { x: -forward.y, y: forward.x };
  const ship = carrierPivotWorld();
  const dx = at.x - ship.x - forward.x * carrier.speed * ticks;
  const dy = at.y - ship.y - forward.y * carrier.speed * ticks;
  const along = dx * forward.x + dy * forward.y;
  const across = dx * right.x + dy * right.y;
  if (along < -LENGTH || along > LENGTH + carrier.speed * WAIT) return at;
  const reach = (side: 1 | -1): number => BEAM + HIDDEN_BEHIND * Math.max(0, -side * right.y);
  const starboard = reach(1);
  const port = -reach(-1);
  if (across >= starboard || across <= port) return at;
  const away = (starboard - across < across - port ? starboard : port) - across;
  return { x: at.x + right.x * away, y: at.y + right.y * away };
}

const isFree = (at: Readonly<Point>): boolean => !isBuiltOver(at, ROOM);
const isInSight = (at: Readonly<Point>): boolean => !isBehindBuilding(at, ROOM);

/** The nearest place of a kind, ring by ring. */
function nearest(from: Readonly<Point>, reach: number, isGood: (at: Point) => boolean): Point | null {
  for (let r = RING; r <= reach; r += RING) {
    const places = Math.ceil((2 * Math.PI * r) / RING);
    for (let i = 0; i < places; i++) {
      const angle = (2 * Math.PI * i) / places;
      const at = { x: from.x + Math.cos(angle) * r, y: from.y + Math.sin(angle) * r };
      if (isGood(at)) return at;
    }
  }
  return null;
}

/** The place to steer for instead of the one where the wind would set him down so many ticks from now. */
export function landingPlace(drift: Readonly<Point>, ticks: number, reach: number): Readonly<Point> {
  const place = clearOfShip(drift, ticks);
  if (isInSight(place)) return place;
  return (
    nearest(place, reach, isInSight) ?? (isFree(place) ? place : (nearest(place, reach, isFree) ?? place))
  );
}
