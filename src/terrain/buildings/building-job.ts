/**
 * Builds the towns: a few landmarks first, then houses along every street from the middle outwards. Saves remember ruins
 * by their place in the list, so every draw and every order here is fixed.
 */

import type { SeededRandom } from "../../core/seeded-random.js";
import { slicedJob, type TimeSlicedJob, type Work } from "../../core/time/time-sliced-job.js";
import { ROAD_STYLE } from "../roads/road-style.js";
import type { Settlement, TerrainData } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { coastAt, settlementAt } from "../texels.js";
import { fit, frontTo, newPlots, type Plots, type Room } from "./building-plots.js";
import { Buildings } from "./buildings.js";
import { openStreets } from "./open-streets.js";
import { buildFarmsteads, buildOutskirts } from "./outskirts.js";
import { forgetRoads, listSegment } from "./roadsides.js";
import { addSlot, forgetSlots, RINGS, slotInRing, slotsInRing, sortSlots, type TownSlot } from "./slots.js";
import { landmarks, pick, zoneMix } from "./town-zones.js";

/** Distance between the places along a road, world units. */
const SLOT_STEP = 14;
const LANDMARK_TRIES = 40;
const BY_LANDMARK: Readonly<Record<"village" | "town", Room>> = {
  village: { setback: 12, margin: 12 },
  town: { setback: 10, margin: 4 },
};
const RING_TRIES = 8;
/** Roads' stretches from point to point that are looked along between two looks at the clock. */
const STRETCHES_PER_UNIT = 32;
/** Slots filled between two looks at the clock. */
const SLOTS_PER_UNIT = 8;
/** The closed middle of a town, as a share of its radius. */
const DENSE = 0.24;

export function createBuildingJob(
  data: TerrainData,
  piece: TerrainPiece,
  random: SeededRandom,
): TimeSlicedJob {
  return slicedJob(buildTowns(data, piece, random));
}

function* buildTowns(data: TerrainData, piece: TerrainPiece, random: SeededRandom): Work {
  const { sites } = data;
  data.buildings = new Buildings();
  const plots = newPlots(data, data.buildings, piece);
  yield* listRoads(data);
  yield* findSlots(data);
  yield* sortSlots(sites.length);
  for (let place = 0; place < sites.length; place++) yield* buildLandmarks(plots, place, random);
  for (let place = 0; place < sites.length; place++)
    for (let ring = place * RINGS; ring < (place + 1) * RINGS; ring++)
      for (let i = 0; i < slotsInRing(ring); i++) {
        buildOn(plots, sites[place], slotInRing(ring, i), random);
        if (i % SLOTS_PER_UNIT === 0) yield "go on";
      }
  yield* openStreets(data.buildings);
  data.buildings.lasting = data.buildings.count;
  yield* buildOutskirts(plots);
  yield* buildFarmsteads(plots);
}

function* listRoads({ roads }: TerrainData): Work {
  forgetRoads();
  for (const { kind, pts } of roads) {
    const { hw } = ROAD_STYLE[kind];
    for (let k = 0; k + 3 < pts.length; k += 2) listSegment(pts, k, hw);
    yield "go on";
  }
}

/** Two slots, left and right, at every step along each paved road inside a settlement. */
function* findSlots(data: TerrainData): Work {
  forgetSlots();
  let stretches = 0;
  for (const { kind, pts } of data.roads) {
    if (kind === "track") continue;
    for (let k = 0; k + 3 < pts.length; k += 2) {
      addSlotsAlong(data, pts, k, ROAD_STYLE[kind].hw);
      if (++stretches % STRETCHES_PER_UNIT === 0) yield "go on";
    }
  }
}

/** Adds the slots of a road's stretch from its point `k` on to the next one. */
function addSlotsAlong(data: TerrainData, pts: readonly number[], k: number, hw: number): void {
  const dx = pts[k + 2] - pts[k];
  const dy = pts[k + 3] - pts[k + 1];
  const length = Math.hypot(dx, dy);
  for (let along = 0; along < length; along += SLOT_STEP) {
    const x = pts[k] + (dx * along) / length;
    const y = pts[k + 1] + (dy * along) / length;
    const place = settlementAt(data, x, y);
    if (place < 0) continue;
    const site = data.sites[place];
    for (const side of [1, -1]) {
      const nx = (side * dy) / length;
      const ny = (-side * dx) / length;
      addSlot(site, place, { x, y, nx, ny, hw, front: frontTo({ nx, ny }, site.kind === "village") });
    }
  }
}

function* buildLandmarks(plots: Plots, place: number, random: SeededRandom): Work {
  const site = plots.data.sites[place];
  const isVillage = site.kind === "village";
  for (const { type, from, to } of landmarks(site)) {
    for (let tries = 0; tries < LANDMARK_TRIES; tries++) {
      const slot = randomSlot(place * RINGS, from, to, random);
      const building =
        slot && fit(plots, type, slot, isVillage, isVillage ? BY_LANDMARK.village : BY_LANDMARK.town);
      if (!building) continue;
      plots.buildings.add(building);
      break;
    }
    yield "go on";
  }
}

/**
 * Some slot between two shares of the radius of the settlement whose rings begin at `centre`; null where none was found
 * in a few rings.
 */
function randomSlot(centre: number, from: number, to: number, random: SeededRandom): TownSlot | null {
  const first = Math.floor(from * RINGS);
  const count = Math.ceil(to * RINGS) - first;
  for (let tries = 0; tries < RING_TRIES; tries++) {
    const ring = centre + first + Math.floor(random.next() * count);
    const slots = slotsInRing(ring);
    if (slots > 0) return slotInRing(ring, Math.floor(random.next() * slots));
  }
  return null;
}

function fillChance(isVillage: boolean, t: number): number {
  if (isVillage) return 0.16;
  if (t < DENSE) return 1;
  return t < 0.65 ? 0.7 : 0.7 - (t - 0.65) * 1.3;
}

function buildOn(plots: Plots, site: Settlement, slot: TownSlot, random: SeededRandom): void {
  const { t } = slot;
  const isVillage = site.kind === "village";
  if (random.next() > fillChance(isVillage, t)) return;
  const mix = zoneMix(site, t, coastAt(plots.data, slot.x, slot.y));
  const isDense = !isVillage && t < DENSE;
  const setback = isVillage ? 8 + 18 * random.next() : isDense ? 8 : 9 + 6 * random.next();
  const margin = isVillage ? 16 : isDense ? 3 : 6 + 14 * random.next();
  for (let tries = 0; tries < 2; tries++) {
    const building = fit(plots, pick(mix, random), slot, isVillage, { setback, margin });
    if (!building) continue;
    plots.buildings.add(building);
    return;
  }
}
