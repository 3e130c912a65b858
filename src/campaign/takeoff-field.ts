/** Which airfield the next sortie takes off from. */

import type { Airport } from "../core/airfields/airport.js";
import { gameState } from "../core/campaign/game-state.js";
import { isSecured } from "../core/campaign/mission.js";
import { takeoffPoint } from "../core/jet/takeoff-point.js";
import type { Island } from "../core/world/island.js";
import { worldAirports } from "../core/world/world-lists.js";
import { contestedSector } from "../missions/index.js";
import { saveGame } from "../saves/index.js";
import { theaterManager } from "../theatre/index.js";
import { placeForTakeoff } from "./launch/takeoff-placement.js";

/** Records an airfield as the takeoff point. */
function startAtField(airport: Airport): void {
  const { x, y } = airport.threshold;
  const heading = airport.heading;
  gameState.landedLocation = { x, y, heading, isLandingAtAirport: true, airportId: airport.id };
  Object.assign(takeoffPoint, { x, y, heading, isAirport: true, airportId: airport.id });
}

/** Missions 3 and 4 begin on the field of the sector that is ours from the start. */
export function startAtHeldField(): void {
  const held = theaterManager.heldSector;
  const field = held && worldAirports.find((airport) => airport.islandName === held.name);
  if (field) startAtField(field);
}

/** Makes a secured sector's airfield the next takeoff point and moves the parked jet there; false when it cannot be. */
export function startAtSector(island: Island | null): boolean {
  if (!island || !isSecured(island.name) || contestedSector(island.name)) return false;
  const field = worldAirports.find((airport) => airport.islandName === island.name && airport.landingEnabled);
  if (!field) return false;
  startAtField(field);
  placeForTakeoff();
  saveGame();
  theaterManager.draw();
  return true;
}
