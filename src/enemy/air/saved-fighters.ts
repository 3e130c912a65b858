/**
 * Where every live fighter is, for the save: a theatre made anew puts each where the campaign began. The dead are not
 * in here: the campaign's list of destroyed targets names them.
 */

import type { Airport } from "../../core/airfields/airport.js";
import { gameState } from "../../core/campaign/game-state.js";
import { THEATER_SIZE } from "../../core/constants.js";
import type { Island } from "../../core/world/island.js";
import type { CompoundPart, EnemyFighter } from "../../core/world/world-target.js";
import { radarStation, SORTIE } from "./scrambles.js";
import { giveShelter, lineOf, setLine, sheltersOf } from "./shelters.js";

/** In a shelter: its id and the place in its line, 0 at the door. */
interface SavedWaiting {
  s: "shelter";
  isl: string;
  part: string;
  i: number;
}

/** In the air, with its patrol's circle, the ticks left of its sortie, and the fields that it flies to and belongs to. */
interface SavedFlying {
  s: "air";
  isl: string;
  x: number;
  y: number;
  h: number;
  cx?: number;
  cy?: number;
  r?: number;
  left: number | null;
  home: string | null;
  ap: string | null;
}

type SavedFighter = SavedWaiting | SavedFlying;

/** A line as it will be found again: whoever has left it but is not in the air yet is back at its head. */
function lineToSave(shelter: CompoundPart, island: Island): EnemyFighter[] {
  const leaving = island.airTargets.filter(
    (fighter) => fighter.alive && fighter.ground && fighter.shelter === shelter,
  );
  return [...leaving, ...lineOf(shelter)];
}

function saveFlying(fighter: EnemyFighter, island: Island): SavedFlying {
  const { x, y, heading, islandCenterX, islandCenterY, patrolRadius, sortieLeft, rtbTo, airfield } = fighter;
  return {
    s: "air",
    isl: island.name,
    x: Math.round(x),
    y: Math.round(y),
    h: Math.round(heading || 0),
    cx: islandCenterX,
    cy: islandCenterY,
    r: patrolRadius,
    left: sortieLeft ?? null,
    home: rtbTo?.id ?? null,
    ap: airfield?.id ?? null,
  };
}

export function fightersSave(islands: readonly Island[]): Record<string, SavedFighter> {
  const saved: Record<string, SavedFighter> = {};
  for (const island of islands) {
    for (const shelter of sheltersOf(island)) {
      if (!shelter.alive) continue;
      lineToSave(shelter, island).forEach((fighter, place) => {
        if (fighter.alive) saved[fighter.id] = { s: "shelter", isl: island.name, part: shelter.id, i: place };
      });
    }
    // Who taxies out of a shelter that has fallen since is as good as in the air.
    for (const fighter of island.airTargets)
      if (fighter.alive && !saved[fighter.id]) saved[fighter.id] = saveFlying(fighter, island);
  }
  return saved;
}

/** A theatre just made, in which the save's ids are looked up. */
interface Known {
  islands: Map<string, Island>;
  fighters: Map<string, EnemyFighter>;
  shelters: Map<string, CompoundPart>;
  airfields: Map<string, Airport>;
}

function survey(islands: readonly Island[]): Known {
  const shelters = islands.flatMap(sheltersOf);
  const fighters = [...islands.flatMap(({ airTargets }) => airTargets), ...shelters.flatMap(lineOf)];
  return {
    islands: new Map(islands.map((island) => [island.name, island])),
    fighters: new Map(fighters.map((fighter) => [fighter.id, fighter])),
    shelters: new Map(shelters.map((shelter) => [shelter.id, shelter])),
    airfields: new Map(islands.flatMap(({ airports }) => airports).map((field) => [field.id, field])),
  };
}

const isNumber = (value: unknown): value is number => Number.isFinite(value);
/** Fighters circle some way past the map's edge, but not farther than that. */
const isOnMap = (value: unknown): boolean =>
  isNumber(value) && value > -THEATER_SIZE / 2 && value < 1.5 * THEATER_SIZE;

/** What the save says of a fighter, if it is possible at all. */
function readEntry(entry: unknown, { islands, shelters }: Known): SavedFighter | null {
  if (typeof entry !== "object" || entry === null) return null;
  const saved = entry as Partial<SavedFlying> | Partial<SavedWaiting>;
  if (saved.s === "shelter") {
    const isStanding = shelters.get(String(saved.part))?.alive === true;
    return isStanding && isNumber(saved.i) ? (saved as SavedWaiting) : null;
  }
  if (saved.s !== "air" || !islands.has(String(saved.isl))) return null;
  const { x, y, h, left = null } = saved;
  const isSortiePossible = left === null || (isNumber(left) && left >= 0 && left <= SORTIE);
  return isOnMap(x) && isOnMap(y) && isNumber(h) && isSortiePossible ? (saved as SavedFlying) : null;
}

/** Takes a fighter out of wherever the theatre's making put it, and lets it live, whatever became of its first home. */
function takeOut(fighter: EnemyFighter, islands: readonly Island[]): void {
  for (const island of islands) {
    const place = island.airTargets.indexOf(fighter);
    if (place >= 0) island.airTargets.splice(place, 1);
  }
  if (fighter.shelter)
    setLine(
      fighter.shelter,
      lineOf(fighter.shelter).filter((other) => other !== fighter),
    );
  const { maxHealth } = fighter;
  Object.assign(fighter, { alive: true, preDestroyed: false, health: maxHealth, shelter: null });
}

function putInAir(fighter: EnemyFighter, saved: SavedFlying, { islands, airfields }: Known): void {
  const { x, y, h, cx, cy, r, left, home, ap } = saved;
  Object.assign(fighter, { x, y, prevX: x, prevY: y, heading: h, prevHeading: h });
  if (isOnMap(cx) && isOnMap(cy) && isNumber(r))
    Object.assign(fighter, { islandCenterX: cx, islandCenterY: cy, patrolRadius: r });
  fighter.airfield = airfields.get(String(ap)) ?? fighter.airfield;
  fighter.rtbTo = airfields.get(String(home)) ?? null;
  fighter.sortieLeft = left ?? null;
  const island = islands.get(saved.isl)!;
  // Who has an airfield was called up from it, and the sector's radar still tells him where to fly.
  if (fighter.airfield) fighter.station ??= radarStation(island);
  island.airTargets.push(fighter);
}

/** A line that has just been saved comes behind whoever the save does not know. */
function putInShelters(waiting: readonly (readonly [EnemyFighter, SavedWaiting])[], known: Known): void {
  for (const [fighter, { part }] of [...waiting].sort(([, a], [, b]) => a.i - b.i)) {
    const shelter = known.shelters.get(part)!;
    giveShelter(fighter, shelter, known.airfields.get(String(shelter.compound.airport)));
  }
}

/** Puts the fighters of a theatre just made where the save knows them. */
export function fightersLoad(islands: readonly Island[], saved: unknown): void {
  const known = survey(islands);
  const dead = new Set(gameState.destroyedTargets);
  const entries = typeof saved === "object" && saved !== null ? Object.entries(saved) : [];
  const waiting: [EnemyFighter, SavedWaiting][] = [];
  for (const [id, entry] of entries) {
    const fighter = known.fighters.get(id);
    const place = readEntry(entry, known);
    if (!fighter || !place || dead.has(id)) continue;
    takeOut(fighter, islands);
    if (place.s === "air") putInAir(fighter, place, known);
    else waiting.push([fighter, place]);
  }
  putInShelters(waiting, known);
  // Whoever fell in an earlier sortie must not stand in the door.
  for (const shelter of known.shelters.values())
    setLine(
      shelter,
      lineOf(shelter).filter(({ alive }) => alive),
    );
}
