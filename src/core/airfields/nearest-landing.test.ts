import assert from "node:assert/strict";
import { test } from "node:test";
import { carrier, placeCarrierPivot } from "../ship/carrier.js";
import { worldAirports } from "../world/world-lists.js";
import { makeAirport } from "./airport-geometry.js";
import { nearestLanding } from "./nearest-landing.js";

test("the nearest place to land is one that is open now", () => {
  placeCarrierPivot({ x: 0, y: 0 });
  const near = makeAirport("NEAR", 60_000, 0);
  const far = makeAirport("FAR", 90_000, 0);
  worldAirports.push(near, far);
  const from = { x: 50_000, y: 0 };
  const name = (withShip?: boolean): string | undefined => {
    const place = nearestLanding(from, withShip);
    return place?.ap ? place.ap.name : place ? "SHIP" : undefined;
  };

  assert.equal(name(), "SHIP");
  far.landingEnabled = true;
  assert.equal(name(), "FAR");
  near.landingEnabled = true;
  assert.equal(name(), "NEAR");

  near.landingEnabled = far.landingEnabled = false;
  carrier.deckClosed = true;
  assert.equal(name(), undefined);
  // A helicopter has its own spot there.
  assert.equal(name(true), "SHIP");
});
