/** A landing on a cleared sector's airfield secures the sector: the rank rises and weapons are released. */

import type { Airport } from "../../core/airfields/airport.js";
import { gameState } from "../../core/campaign/game-state.js";
import { baySector, isSecured } from "../../core/campaign/mission.js";
import { missionSectorSecured } from "../../missions/index.js";
import { theaterManager } from "../../theatre/index.js";
import { payloadManager } from "../../weapons/index.js";

export function secureSectorAt(airport: Airport): void {
  const island = theaterManager.islands.find(({ airports }) => airports.includes(airport));
  if (!island || isSecured(island.name)) return;
  gameState.sectorsSecured.push(island.name);
  gameState.recentlySecured.push(island.name);
  missionSectorSecured(island.name);
  gameState.newWeapons.push(...payloadManager.refreshUnlocks());
  // With the bay secured the ship comes in: the next scene opens with it.
  if (gameState.mission === 4 && island.name === baySector())
    gameState.missions = { ...gameState.missions, tag: "tag_bay_carrier" };
}
