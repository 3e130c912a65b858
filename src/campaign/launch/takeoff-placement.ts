/** Puts the jet where the next sortie takes off: on an airfield's runway or on the ship's deck. */

import { AIRPORT_TAKEOFF } from "../../core/airfields/airfield-scales.js";
import type { Airport } from "../../core/airfields/airport.js";
import { runwayPoint } from "../../core/airfields/airport-geometry.js";
import { nearestLanding } from "../../core/airfields/nearest-landing.js";
import { gameState } from "../../core/campaign/game-state.js";
import { carrierAbsent, carrierAnchored } from "../../core/campaign/mission.js";
import { JET_GROUND_SCALE } from "../../core/constants.js";
import { frameForHeading } from "../../core/geometry.js";
import { centreJet, player } from "../../core/jet/player.js";
import { START_WORLD_X, START_WORLD_Y } from "../../core/jet/start-point.js";
import { takeoffPoint } from "../../core/jet/takeoff-point.js";
import {
  CARRIER_START_X,
  CARRIER_START_Y,
  carrier,
  carrierApproachHeading,
  carrierDeckFrame,
  carrierLocalToWorld,
  carrierPivotWorld,
} from "../../core/ship/carrier.js";
import { worldAirports } from "../../core/world/world-lists.js";
import { carrierPathHeading } from "../../ship/index.js";

/** The ship begins its course anew, without the detours of the last sortie. */
function carrierToStart(): void {
  carrier.x = carrier.prevX = CARRIER_START_X;
  carrier.y = carrier.prevY = CARRIER_START_Y;
  carrier.route = null;
  carrier.hold = null;
  carrier.holdFailed = null;
  carrier.relocated = false;
  gameState.carrierSectors = [];
  if (!carrierAnchored()) carrier.heading = carrierPathHeading(carrierPivotWorld().y);
}

/** The airfield to take off from, or null for the ship. */
function takeoffField(): Airport | null {
  if (takeoffPoint.x === null) {
    carrierToStart();
    takeoffPoint.isAirport = false;
  }
  if (!takeoffPoint.isAirport && carrierAbsent()) {
    const start = { x: takeoffPoint.x ?? START_WORLD_X, y: takeoffPoint.y ?? START_WORLD_Y };
    const nearest = nearestLanding(start, false)?.ap;
    if (nearest) {
      takeoffPoint.isAirport = true;
      takeoffPoint.airportId = nearest.id;
    }
  }
  if (!takeoffPoint.isAirport) return null;
  return worldAirports.find(({ id }) => id === takeoffPoint.airportId) ?? null;
}

/**
 * Each launch places the jet anew. It stands there from the moment its theatre is made, so that the land round it is
 * built while the player still reads the laptop.
 */
export function placeForTakeoff(): void {
  const field = takeoffField();
  player.isLandingAtAirport = field !== null;
  player.airportTarget = field;
  player.visualScale = JET_GROUND_SCALE;
  if (field) {
    centreJet(runwayPoint(field, AIRPORT_TAKEOFF));
    player.heading = field.heading;
    player.currentFrame = frameForHeading(field.heading);
  } else {
    centreJet(carrierLocalToWorld(carrier.deckSpot));
    player.heading = carrierApproachHeading();
    player.currentFrame = carrierDeckFrame();
  }
  player.prevX = player.x;
  player.prevY = player.y;
  player.prevHeading = player.heading;
}
