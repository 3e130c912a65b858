/** Ten minutes after its scramble a fighter flies home, and waits in a shelter for the next one. */

import type { Airport } from "../../core/airfields/airport.js";
import { bearingTo, nearestOf, type Point } from "../../core/geometry.js";
import { isNearView } from "../../core/screen/camera.js";
import type { Island } from "../../core/world/island.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { checkAirportUnlock } from "../../flight/index.js";
import { theaterManager } from "../../theatre/index.js";
import { takeOut } from "../take-out.js";
import { giveShelter, sheltersAt } from "./shelters.js";
import { steerOn, steerRoundPeaks } from "./steering.js";

/** It lands within this distance of its airfield, world units. */
const LAND_R = 2500;
/** And only this far outside the view: nobody sees it vanish, nor its shadow. World units. */
const UNSEEN = 1000;

interface Home {
  island: Island;
  airfield: Airport;
}

/** The enemy holds the field, and one of its shelters stands. */
function isFit({ island, airfield }: Home): boolean {
  return !airfield.landingEnabled && sheltersAt(island, airfield).length > 0;
}

function homeAt(airfield: Airport | null | undefined): Home | null {
  const island = theaterManager.islands.find(({ airports }) => airfield && airports.includes(airfield));
  return airfield && island ? { island, airfield } : null;
}

/** Its own field, or the nearest that takes it. */
function findHome(fighter: EnemyFighter): Home | null {
  const own = homeAt(fighter.airfield);
  if (own && isFit(own)) return own;
  const homes = theaterManager.islands.flatMap((island) =>
    island.airports.map((airfield) => ({ island, airfield, x: airfield.x, y: airfield.y })),
  );
  return nearestOf(homes.filter(isFit), fighter);
}

/** True while it flies home. Without a home left it stays in the air for good. */
export function headsHome(fighter: EnemyFighter): boolean {
  if (fighter.sortieLeft !== 0) return false;
  let home = homeAt(fighter.rtbTo);
  if (!home || !isFit(home)) home = findHome(fighter);
  fighter.rtbTo = home?.airfield ?? null;
  if (!home) fighter.sortieLeft = null;
  return home !== null;
}

/** Those who have come home in this tick: they leave the world before the next one. */
const arrived: EnemyFighter[] = [];

export function flyHome(fighter: EnemyFighter): void {
  const field: Readonly<Point> = fighter.rtbTo!;
  steerOn(fighter, bearingTo(fighter, field));
  steerRoundPeaks(fighter, field);
  const isOver = Math.hypot(field.x - fighter.x, field.y - fighter.y) <= LAND_R;
  if (isOver && !isNearView(fighter, UNSEEN)) arrived.push(fighter);
}

/** Takes a fighter out of the air, wherever it counts. */
function leaveAir(fighter: EnemyFighter, islands: readonly Island[]): void {
  for (const { airTargets } of islands) {
    const place = airTargets.indexOf(fighter);
    if (place >= 0) airTargets.splice(place, 1);
  }
  takeOut(fighter);
}

function takeIn(fighter: EnemyFighter, islands: readonly Island[]): void {
  const home = homeAt(fighter.rtbTo);
  if (!fighter.alive || !home) return;
  const shelters = sheltersAt(home.island, home.airfield);
  const shelter = shelters.find((free) => !free.fighter) ?? shelters[0];
  if (!shelter) return;
  leaveAir(fighter, islands);
  Object.assign(fighter, { vector: null, sortieLeft: null, rtbTo: null, isEngaging: false, evade: null });
  giveShelter(fighter, shelter, home.airfield);
}

/** Once a tick, before anybody flies. */
export function takeArrivalsIn(islands: readonly Island[]): void {
  if (arrived.length === 0) return;
  for (const fighter of arrived) takeIn(fighter, islands);
  arrived.length = 0;
  // A sector may have waited for its last fighter alone, and he has landed elsewhere.
  checkAirportUnlock();
}
