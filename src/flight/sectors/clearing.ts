/** A sector is cleared with its last target: its airfields open for landing, and everybody hears of it. */

import type { Airport } from "../../core/airfields/airport.js";
import { gameState } from "../../core/campaign/game-state.js";
import { nearestOf } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { isGameRunning } from "../../core/run-flags.js";
import { requestWaypoint } from "../../core/sortie/waypoint.js";
import { laterInSortie } from "../../core/time/sortie-waits.js";
import type { Island } from "../../core/world/island.js";
import { shownName } from "../../core/world/shown-name.js";
import { magicAreaClear, wingmanAreaClear } from "../../friendly/index.js";
import { showBanner } from "../../hud/index.js";
import { holdsOut, theaterManager } from "../../theatre/index.js";

/** The banner waits until the last blast has settled. */
const BANNER_MS = 2500;

const opensNow = (airport: Airport): boolean => !airport.landingEnabled && !airport.closed;

function announce(island: Island): void {
  const fields = island.airports.length > 1 ? "AIRFIELDS" : "AIRFIELD";
  if (isGameRunning) {
    laterInSortie(BANNER_MS, () =>
      showBanner("SECTOR SECURED", [shownName(island.name), `${fields} OPEN FOR LANDING`]),
    );
  }
  const field = nearestOf(
    island.airports.filter(({ closed }) => !closed),
    player,
  );
  if (field) requestWaypoint(field.name);
  wingmanAreaClear();
  magicAreaClear();
}

/** After every kill, and whenever a unit has left its sector. */
export function checkAirportUnlock(): void {
  for (const island of theaterManager.islands) {
    if (holdsOut(island)) continue;
    if (island.airports.some(opensNow)) announce(island);
    for (const airport of island.airports) {
      if (opensNow(airport)) airport.landingEnabled = true;
    }
    gameState.sectorsCleared ??= [];
    if (!gameState.sectorsCleared.includes(island.name)) gameState.sectorsCleared.push(island.name);
  }
}
