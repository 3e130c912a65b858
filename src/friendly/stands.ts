/** Where the flight's other aircraft stand: on an airfield's concrete, or on the deck, where they ride the ship. */

import { AIRPORT_UPM } from "../core/airfields/airfield-scales.js";
import { runwayPoint } from "../core/airfields/airport-geometry.js";
import type { Point, Pose } from "../core/geometry.js";
import { takeoffPoint } from "../core/jet/takeoff-point.js";
import { carrier, carrierLocalToWorld } from "../core/ship/carrier.js";
import type { Stand } from "../core/sortie/landing-run.js";
import { worldAirports } from "../core/world/world-lists.js";
import { deckRockOffset } from "../ship/index.js";
import { terrainLiftAt } from "../world/index.js";

/** Whoever waits to follow the jet stands this far along the runway, on the connector to its right, metres. */
const CONNECTOR_M = 12;

/**
 * Where an aircraft waits while the jet takes off: so many metres off the runway's middle, facing it, or on its spot of
 * the deck. Null when the sortie starts from an airfield that is not there.
 */
export function waitingStand(crossM: number, deckSpot: Readonly<Point>): Stand | null {
  if (!takeoffPoint.isAirport) return { ap: null, x: deckSpot.x, y: deckSpot.y, heading: 0 };
  const ap = worldAirports.find(({ id }) => id === takeoffPoint.airportId);
  if (!ap) return null;
  const point = runwayPoint(ap, CONNECTOR_M * AIRPORT_UPM, crossM * AIRPORT_UPM);
  return { ap, x: point.x, y: point.y, heading: (ap.heading + 270) % 360 };
}

/** Where an aircraft on its stand is drawn now. */
export function drawnOnStand({ ap, x, y, heading }: Readonly<Stand>): Pose {
  if (ap) return { x, y: y - terrainLiftAt(ap.x, ap.y), heading };
  const onDeck = carrierLocalToWorld({ x, y });
  const rocked = deckRockOffset(onDeck);
  return {
    x: onDeck.x + rocked.dx,
    y: onDeck.y + rocked.dy,
    heading: (carrier.heading + heading + 360) % 360,
  };
}
