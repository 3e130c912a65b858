/** Which airfield the next sortie takes off from. */

import type { Airport } from "../core/airfields/airport.js";
import { gameState } from "../core/campaign/game-state.js";
import { player } from "../core/jet/player.js";
import { takeoffPoint } from "../core/jet/takeoff-point.js";
import type { Island } from "../core/world/island.js";
import { worldAirports } from "../core/world/world-lists.js";
import { contestedSector } from "../missions/index.js";
import { saveGame } from "../saves/index.js";
import { theaterManager } from "../theatre/index.js";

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
  if (!island || !gameState.sectorsSecured.includes(island.name) || contestedSector(island.name))
    return false;
  const field = worldAirports.find((airport) => airport.islandName === island.name && airport.landingEnabled);
  if (!field) return false;
  startAtField(field);
  player.x = player.prevX = field.threshold.x;
  player.y = player.prevY = field.threshold.y;
  player.heading = field.heading;
  player.isLandingAtAirport = true;
  player.airportTarget = field;
  saveGame();
  theaterManager.draw();
  return true;
}

/** The open airfield nearest a point. */
export function fallbackField(x: number, y: number): Airport | null {
  let nearest: Airport | null = null;
  let least = Infinity;
  for (const airport of worldAirports) {
    const distance = (airport.x - x) ** 2 + (airport.y - y) ** 2;
    if (!airport.landingEnabled || distance >= least) continue;
    least = distance;
    nearest = airport;
  }
  return nearest;
}
