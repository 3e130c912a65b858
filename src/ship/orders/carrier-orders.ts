/**
 * What the ship is to do next: a holding pattern where she stands, or a way to the coast that the player has struck.
 * Finding either takes thousands of looks at the map, so the search is spread over ticks while she steams on.
 */

import { gameState } from "../../core/campaign/game-state.js";
import { carrierAnchored, isSecured } from "../../core/campaign/mission.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import type { Killer } from "../../core/sortie/killer.js";
import { kindOf } from "../../core/world/target-kinds.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { theaterManager } from "../../theatre/index.js";
import { landNameAt } from "../../world/index.js";
import { planHold } from "../course/holding-pattern.js";
import { seaGrid } from "../course/sea-grid.js";
import { planReroute } from "./reroute-planner.js";

/** The search under way, and the sector that it leads to. */
let search: Generator<void, void> | null = null;
let searchedSector: string | null = null;

export function isPlanning(): boolean {
  return search !== null;
}

/** Takes the search one step on. */
export function updateCarrierOrders(): void {
  if (search?.next().done) endSearch();
}

function endSearch(): void {
  search = null;
  searchedSector = null;
}

/** Looks for a holding pattern from here; without one, `holdFailed` remembers what it was for. */
export function orderHold(purpose: number | "route", clearance?: number): void {
  search = findHold(purpose, clearance);
}

function* findHold(purpose: number | "route", clearance?: number): Generator<void, void> {
  const start = carrierPivotWorld();
  const hold = yield* planHold(start.x, start.y, carrier.heading, clearance);
  if (hold) {
    const here = carrierPivotWorld();
    hold.s = Math.hypot(here.x - start.x, here.y - start.y);
  }
  carrier.hold = hold;
  carrier.holdFailed = hold ? null : purpose;
}

/** Sends the ship to a sector's coast; each sector is tried once a mission. */
function routeToSector(sector: string): void {
  if (gameState.carrierSectors?.includes(sector) || sector === searchedSector) return;
  search = findReroute(sector);
  searchedSector = sector;
}

function* findReroute(sector: string): Generator<void, void> {
  const pts = yield* planReroute(sector, carrierPivotWorld());
  gameState.carrierSectors ??= [];
  gameState.carrierSectors.push(sector);
  if (!pts) return;
  carrier.route = { pts, i: 0, sector };
  carrier.hold = null;
  carrier.holdFailed = null;
  carrier.relocated = true;
}

/** The player's first strike on a coastal sector brings the ship to its shore. */
export function carrierSawKill(target: WorldTarget, killer: Killer): void {
  if (killer !== "lead" || !carrier.active || carrierAnchored()) return;
  if (kindOf(target).place !== "land") return;
  const sector = landNameAt(target);
  if (sector !== null) routeToSector(sector);
}

/** At a launch with one sector left in the first mission the ship makes for it straight away. */
export function carrierToLastSector(): void {
  if (gameState.mission !== 1 || !carrier.active) return;
  const left = theaterManager.islands.filter(({ name }) => !isSecured(name));
  if (left.length !== 1) return;
  routeToSector(left[0].name);
  while (search) updateCarrierOrders();
}

/** Behind the loading screen: forgets what the last sortie's ship was planning, and maps the sea for this one's. */
export function prepareCarrierRoutes(): void {
  endSearch();
  if (!carrierAnchored()) seaGrid();
}
