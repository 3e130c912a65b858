/**
 * A surrounded sector falls when the next one is secured first. Its garrison holds it, field and all, until it has been
 * destroyed; a landing then wins the sector back.
 */

import { gameState } from "../../core/campaign/game-state.js";
import type { RetakeRing, SavedVehicle } from "../../core/campaign/mission-record.js";
import type { Island } from "../../core/world/island.js";
import { shownName } from "../../core/world/shown-name.js";
import { worldTargets } from "../../core/world/world-lists.js";
import { islandNamed } from "../../theatre/index.js";
import { banner, magic, silenceOlder } from "../calls.js";
import { logResult, missionRecord } from "../record.js";
import { newGarrison } from "./garrison.js";
import { fieldOf, isSavedAlive, RING_TITLE, ring, standVehicle } from "./ring.js";

function standGuard(saved: SavedVehicle, sector: string): Island["groundTargets"][number] {
  const unit = standVehicle(saved, sector, "garrison");
  if (saved.aim !== undefined) unit.turretAim = unit.turretRotation = saved.aim;
  if (saved.leash) Object.assign(unit, { parked: false, leash: saved.leash, townPlaced: true });
  return unit;
}

/** Brings the garrisons back into the world and into their sectors' lists: so each field stays closed until its own is dead. */
export function placeFallen(): void {
  for (const [sector, { units }] of Object.entries(gameState.missions?.fallen ?? {})) {
    const island = islandNamed(sector);
    const guards = units.filter(isSavedAlive).map((unit) => standGuard(unit, sector));
    if (!island) continue;
    const others = island.groundTargets.filter(({ mission }) => mission !== "garrison");
    island.groundTargets = [...others, ...guards];
    if (guards.length > 0) for (const airport of island.airports) airport.landingEnabled = false;
  }
}

const without = (names: readonly string[] | null, name: string): string[] =>
  (names ?? []).filter((other) => other !== name);

function lose(lost: RetakeRing): void {
  const record = missionRecord();
  const { sector } = lost;
  record.retake = null;
  gameState.sectorsSecured = without(gameState.sectorsSecured, sector);
  gameState.recentlySecured = without(gameState.recentlySecured, sector);
  gameState.sectorsCleared = without(gameState.sectorsCleared, sector);
  const field = fieldOf(lost);
  if (field) Object.assign(field, { closed: false, landingEnabled: false });
  const island = islandNamed(sector);
  const units = [...lost.units.filter(isSavedAlive), ...(island && field ? newGarrison(island, field) : [])];
  record.fallen = { ...record.fallen, [sector]: { units } };
  for (const target of worldTargets) if (target.mission === "ring") target.mission = "garrison";
  placeFallen();
  logResult("retake", "failed", sector);
  // At once: the sortie ends with this landing, and waits until it has been heard and read.
  silenceOlder();
  magic("msn_retake_failed", { maxWait: 15 });
  banner(RING_TITLE, ["FIELD LOST", `${shownName(sector)} IS HOSTILE AGAIN`], 5000);
}

/** What was said of its loss no longer holds. */
function winBack(sector: string): void {
  const record = missionRecord();
  if (!record.fallen?.[sector]) return;
  delete record.fallen[sector];
  record.log = record.log.filter(
    ({ type, result, sector: where, mission }) =>
      !(type === "retake" && result === "failed" && where === sector && mission === gameState.mission),
  );
  if (record.tag === "tag_retake_failed") delete record.tag;
}

/** A landing has secured a sector. */
export function missionSectorSecured(sector: string): void {
  winBack(sector);
  const standing = ring();
  if (standing && standing.sector !== sector) lose(standing);
}
