/** The hardened shelters beside the enemy's runways, and the fighters that wait in them, one line before each door. */

import type { Airport } from "../../core/airfields/airport.js";
import { gameState } from "../../core/campaign/game-state.js";
import { compoundsOf, type Island } from "../../core/world/island.js";
import type { Compound, CompoundPart, EnemyFighter } from "../../core/world/world-target.js";

export const isShelter = ({ part }: CompoundPart): boolean => part === "has";

export const isShelterRow = ({ type }: Compound): boolean => type === "airfield_shelters";

export function shelterRows(island: Island): Compound[] {
  return compoundsOf(island, "airfield_shelters");
}

/** Every shelter of an island, lost ones too. */
export function sheltersOf(island: Island): CompoundPart[] {
  return shelterRows(island).flatMap(({ parts }) => parts.filter(isShelter));
}

/** One of an island's shelters is such a one. */
export function hasShelter(island: Island, isWanted: (shelter: CompoundPart) => boolean): boolean {
  for (const row of island.structures)
    if (isShelterRow(row)) for (const part of row.parts) if (isShelter(part) && isWanted(part)) return true;
  return false;
}

/** The shelters that stand at an airfield. */
export function sheltersAt(island: Island, airfield: Airport): CompoundPart[] {
  return sheltersOf(island).filter(({ alive, compound }) => alive && compound.airport === airfield.id);
}

/** Everybody who waits there, the one at the door first. */
export function lineOf({ fighter, queue = [] }: CompoundPart): EnemyFighter[] {
  return fighter ? [fighter, ...queue] : [...queue];
}

/** Puts a line into a shelter. */
export function setLine(shelter: CompoundPart, line: readonly EnemyFighter[]): void {
  const [first = null, ...rest] = line;
  shelter.fighter = first;
  shelter.queue = rest;
}

/** A fighter is at home there now, and the last in its line. */
export function giveShelter(fighter: EnemyFighter, shelter: CompoundPart, airfield?: Airport): void {
  fighter.shelter = shelter;
  if (airfield) fighter.airfield = airfield;
  setLine(shelter, [...lineOf(shelter), fighter]);
}

/** A fighter can leave it at once. */
export function isReady(shelter: CompoundPart): boolean {
  const { alive, fighter } = shelter;
  return alive && fighter?.alive === true && fighter.shelter === shelter;
}

/** Whoever waits in a shelter dies with it, and stays dead in the save wherever he was at home before. */
export function buryLine(shelter: CompoundPart): void {
  for (const fighter of lineOf(shelter)) {
    if (!fighter.alive) continue;
    Object.assign(fighter, { alive: false, health: 0, preDestroyed: true, shelter: null });
    gameState.destroyedTargets.push(fighter.id);
  }
  setLine(shelter, []);
}
