/**
 * Makes the campaign's whole theatre from its seed, mission and difficulty. Nothing of it is saved: a load makes it
 * again, and every island, target and id comes back the same, since the steps run in this order and every random
 * draw comes from a stream named after what it is for.
 */

import { gameState } from "../../core/campaign/game-state.js";
import { setBaySector, setCarrierAnchor, syncCarrierPresence } from "../../core/campaign/mission.js";
import { mapSeed } from "../../core/campaign/test-seeds.js";
import { setTheaterSize } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import type { Island } from "../../core/world/island.js";
import type { Theatre } from "../../core/world/theatre.js";
import { bayOutline, setClimate, setSeason } from "../../landscape/index.js";
import { layCarrierRoute, placeCarrier, routeOrigin } from "../../ship/index.js";
import { ownsPoint, setLandform, setMapLake, setRiversOn } from "../../world/index.js";
import { settleClearedSectors } from "../balance/cleared-sectors.js";
import { capMission1Radar } from "../balance/mission1.js";
import { fastFightersNewSortie } from "../balance/new-sortie.js";
import { rampMission2, rampZones } from "../balance/sector-strength.js";
import { setPushCorner } from "../balance/zones.js";
import { dryYards } from "../population/dry-yards.js";
import { manHeadlands } from "../population/headlands.js";
import { turnRiversAside } from "../population/river-mouths.js";
import { planLandmass, populateSectors } from "./landmass-sectors.js";
import { seaIslandCount, THEATER_NAMES, theaterLayout } from "./layouts.js";
import { placeSeaIslands } from "./sea-islands.js";
import { sideOf, type TheatrePlan } from "./theatre-plan.js";

/** Islands and sectors of every new theatre. */
const TOTAL = 10;
/** Saves from before the theatre's size was stored: their map's side, and their islands without the small ones. */
const OLD_SIZE = 400_000;
const OLD_TOTAL = 12;

export function generateTheater(theater: Theatre, campaignSeed: string): void {
  gameState.seed = campaignSeed;
  const seed = mapSeed(campaignSeed);
  theater.theaterName = THEATER_NAMES[gameState.mission] ?? THEATER_NAMES[1];
  theater.islands = [];
  theater.landmass = null;
  theater.heldSector = null;
  setScale(seed);

  const plan = planTheatre(seed);
  if (plan.mode !== "archipelago") {
    const landmass = planLandmass(plan, plan.total - seaIslandCount(plan.layout));
    theater.landmass = landmass;
    populateSectors(plan, landmass);
    if (gameState.roadNet) landmass.highwayPlan.joinSectors(landmass);
    theater.islands = [...landmass.islands];
    theater.heldSector = landmass.islands.find((sector) => sector.held) ?? null;
  }
  syncCarrierPresence();
  placeSeaIslands(plan, theater.islands, gameState.theaterSize !== undefined);

  balance(theater.islands);
  theater.islands.forEach(dryYards);
  theater.islands.forEach(manHeadlands);
  turnRiversAside(theater);
  fastFightersNewSortie(theater);
  for (const island of theater.islands) listPieceContents(island);
}

/** The map's size, its rivers, its climate and its season. */
function setScale(seed: string): void {
  const { mission, theaterSize } = gameState;
  const isOld = theaterSize === undefined;
  setTheaterSize(theaterSize ?? OLD_SIZE);
  setRiversOn(!isOld);
  const climateSeed = mission >= 3 ? `${seed}-m${mission}` : seed;
  setClimate(isOld ? null : climateSeed, null, { noArid: mission >= 2 });
  setSeason(mission - 1);
}

/** Settles what all land has to know, and puts the ship on its route. */
function planTheatre(seed: string): TheatrePlan {
  const mode = gameState.theaterMode ?? "archipelago";
  const baySide = sideOf(new SeededRandom(`${seed}-bay-side`).next());
  const bay = mode === "bay" ? bayOutline(seed, baySide) : null;
  const push = setPushCorner(seed, mode, baySide);
  const origin = routeOrigin(mode, bay);
  setBaySector(null);
  setCarrierAnchor(mode === "interior" || mode === "bay" ? origin : null);
  const pathX = layCarrierRoute(seed, mode, origin);
  placeCarrier(mode, origin);
  setMapLake(null);
  setLandform(null);

  const small = Math.floor(new SeededRandom(seed).range(1, 4));
  const isOld = gameState.theaterSize === undefined;
  return {
    seed,
    mode,
    layout: theaterLayout(mode, isOld, small),
    total: isOld ? OLD_TOTAL + small : TOTAL,
    origin,
    pathX,
    landSide: sideOf(new SeededRandom(`${seed}-land-side`).next()),
    bay,
    baySide,
    push,
    destroyed: new Set(gameState.destroyedTargets),
    names: new Set(),
  };
}

/** Brings every island to its mission's and its place's strength, and empties those already won. */
function balance(islands: readonly Island[]): void {
  capMission1Radar(islands);
  rampMission2(islands);
  rampZones(islands);
  settleClearedSectors(islands);
}

/** Tells each piece of ground which airfields and compounds stand on it, once balancing has removed its last. */
function listPieceContents(island: Island): void {
  const placed = island.structures.filter((compound) => !compound.unplaced);
  const { outposts = [] } = island;
  island.groundworks = placed.map(
    (compound) => outposts.find((outpost) => outpost.compound === compound)?.planned ?? compound,
  );
  for (const piece of island.pieces ?? []) {
    const isHere = (thing: Point): boolean => ownsPoint(piece, thing);
    piece.airports = island.airports.filter(isHere);
    piece.structures = placed.filter(isHere);
    piece.groundworks = piece.structures.slice();
  }
}
