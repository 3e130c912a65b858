/** The airfields and the ship that Jolly One flies from: his spot on each, and where he stands parked. */

import { AIRPORT_UPM } from "../../core/airfields/airfield-scales.js";
import type { Airport } from "../../core/airfields/airport.js";
import { runwayPoint } from "../../core/airfields/airport-geometry.js";
import { nearestLanding } from "../../core/airfields/nearest-landing.js";
import type { Point } from "../../core/geometry.js";
import { carrier, carrierLocalToWorld } from "../../core/ship/carrier.js";
import type { Stand } from "../../core/sortie/landing-run.js";
import { worldAirports } from "../../core/world/world-lists.js";

export interface Base {
  /** What saves know it by. */
  key: string;
  name: string;
  /** Null: the ship. */
  ap: Airport | null;
}

/** By the hangars and clear of the stands: metres along the runway from the threshold, and to the right of its middle. */
const ALONG_M = 120;
const ASIDE_M = 155;

const SHIP: Readonly<Base> = { key: "ship", name: "Daver", ap: null };

const airfield = (ap: Airport): Base => ({ key: `ap:${ap.id}`, name: ap.name || "the field", ap });

/** The nearest field that is open for landing, or the ship: her helicopter spot is free even while her deck is closed. */
export function nearestField(from: Readonly<Point>): Base {
  const ap = nearestLanding(from, true)?.ap;
  return ap ? airfield(ap) : SHIP;
}

/** The base that a save names; the ship when the airfield is not there. */
export function baseWithKey(key: string): Base {
  const ap = worldAirports.find(({ id }) => `ap:${id}` === key);
  return ap ? airfield(ap) : SHIP;
}

/** His spot on the map now: the ship steams on. */
export function spotOn({ ap }: Readonly<Base>): Readonly<Point> {
  return ap
    ? runwayPoint(ap, ALONG_M * AIRPORT_UPM, ASIDE_M * AIRPORT_UPM)
    : carrierLocalToWorld(carrier.jollySpot);
}

/** Where he stands, by base key, with his heading: on the ship relative to hers. */
export const parkedJollies = new Map<string, { heading: number }>();

/** Every parked helicopter's stand. Those on an airfield that is not there are passed over. */
export function parkedStands(): Stand[] {
  const stands: Stand[] = [];
  for (const [key, { heading }] of parkedJollies) {
    const base = baseWithKey(key);
    if (base.key === key)
      stands.push({ ap: base.ap, ...(base.ap ? spotOn(base) : carrier.jollySpot), heading });
  }
  return stands;
}

/** Parks him with a heading on the map. */
export function parkJolly({ key, ap }: Readonly<Base>, heading: number): void {
  parkedJollies.set(key, { heading: ap ? heading : (heading - carrier.heading + 360) % 360 });
}

/** The one who stands there lifts off, or another as if he had stood there. The answer is his heading on the map. */
export function unparkJolly({ key, ap }: Readonly<Base>): number {
  const heading = parkedJollies.get(key)?.heading ?? landingHeading(ap);
  parkedJollies.delete(key);
  return ap ? heading : (heading + carrier.heading) % 360;
}

/** How he stands after a landing that nobody saw; on the ship relative to her heading. */
export const landingHeading = (ap: Airport | null): number => ap?.heading ?? 0;
