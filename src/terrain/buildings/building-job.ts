/**
 * Builds the towns: a few landmarks first, then houses along every street from the middle outwards. Saves remember ruins
 * by their place in the list, so every draw and every order here is fixed.
 */

import { slicedJob, type TimeSlicedJob, type Work } from "../../core/time-sliced-job.js";
import { ROAD_STYLE } from "../roads/road-style.js";
import type { Settlement, TerrainData } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { coastAt } from "../texels.js";
import { addBuilding } from "./building-map.js";
import { fit, frontTo, listSegment, newPlots, type Plots } from "./building-plots.js";
import { RINGS, type Slot, Slots } from "./slots.js";
import { landmarks, pick, zoneMix } from "./town-zones.js";

/** Distance between the places along a road, world units. */
const SLOT_STEP = 14;
const LANDMARK_TRIES = 40;
const RING_TRIES = 8;
/** Places along roads looked at between two looks at the clock. */
const PLACES_PER_UNIT = 512;
/** Slots filled between two looks at the clock. */
const SLOTS_PER_UNIT = 8;
/** The closed middle of a town, as a share of its radius. */
const DENSE = 0.24;

export function createBuildingJob(
  data: TerrainData,
  piece: TerrainPiece,
  random: () => number,
): TimeSlicedJob {
  data.buildings = [];
  data.buildingHash = new Map();
  return slicedJob(buildTowns(newPlots(data, piece), random));
}

function* buildTowns(plots: Plots, random: () => number): Work {
  const slots = new Slots(plots.data.sites);
  yield* listRoads(plots);
  yield* findSlots(plots, slots);
  for (const [site, rings] of slots.rings)
    for (const { type, from, to } of landmarks(site)) {
      const isVillage = site.kind === "village";
      for (let tries = 0; tries < LANDMARK_TRIES; tries++) {
        const slot = randomSlot(rings, from, to, random);
        const building =
          slot !== null &&
          fit(plots, type, slots.at(slot), isVillage, isVillage ? 12 : 10, isVillage ? 12 : 4);
        if (!building) continue;
        addBuilding(plots.data, building);
        break;
      }
      yield "go on";
    }
  for (const [site, rings] of slots.rings)
    for (const ring of rings)
      for (let i = 0; i < ring.length; i++) {
        buildOn(plots, site, slots.at(ring[i]), random);
        if (i % SLOTS_PER_UNIT === 0) yield "go on";
      }
}

function* listRoads(plots: Plots): Work {
  for (const { kind, pts } of plots.data.roads) {
    const hw = ROAD_STYLE[kind].hw;
    for (let k = 0; k + 3 < pts.length; k += 2)
      listSegment(plots, { ax: pts[k], ay: pts[k + 1], bx: pts[k + 2], by: pts[k + 3], hw });
    yield "go on";
  }
}

/** Two slots, left and right, at every step along each paved road inside a settlement. */
function* findSlots({ data }: Plots, slots: Slots): Work {
  let tried = 0;
  for (const { kind, pts } of data.roads) {
    if (kind === "track") continue;
    const hw = ROAD_STYLE[kind].hw;
    for (let k = 0; k + 3 < pts.length; k += 2) {
      const dx = pts[k + 2] - pts[k];
      const dy = pts[k + 3] - pts[k + 1];
      const length = Math.hypot(dx, dy);
      const nx = dy / length;
      const ny = -dx / length;
      for (let along = 0; along < length; along += SLOT_STEP) {
        const x = pts[k] + (dx * along) / length;
        const y = pts[k + 1] + (dy * along) / length;
        if (++tried % PLACES_PER_UNIT === 0) yield "go on";
        const site = data.sites.find((s) => (x - s.x) ** 2 + (y - s.y) ** 2 < s.r * s.r);
        if (!site) continue;
        const isVillage = site.kind === "village";
        slots.add(site, x, y, nx, ny, hw, frontTo(nx, ny, isVillage));
        slots.add(site, x, y, -nx, -ny, hw, frontTo(-nx, -ny, isVillage));
      }
    }
  }
}

/** Some slot between two shares of the radius; null where none was found in a few rings. */
function randomSlot(
  rings: readonly number[][],
  from: number,
  to: number,
  random: () => number,
): number | null {
  const first = Math.floor(from * RINGS);
  const count = Math.ceil(to * RINGS) - first;
  for (let tries = 0; tries < RING_TRIES; tries++) {
    const ring = rings[first + Math.floor(random() * count)];
    if (ring.length > 0) return ring[Math.floor(random() * ring.length)];
  }
  return null;
}

function fillChance(isVillage: boolean, t: number): number {
  if (isVillage) return 0.16;
  if (t < DENSE) return 1;
  return t < 0.65 ? 0.7 : 0.7 - (t - 0.65) * 1.3;
}

function buildOn(plots: Plots, site: Settlement, slot: Readonly<Slot>, random: () => number): void {
  const { t } = slot;
  const isVillage = site.kind === "village";
  if (random() > fillChance(isVillage, t)) return;
  const mix = zoneMix(site, t, coastAt(plots.data, slot.x, slot.y));
  const isDense = !isVillage && t < DENSE;
  const setback = isVillage ? 8 + 18 * random() : isDense ? 8 : 9 + 6 * random();
  const margin = isVillage ? 16 : isDense ? 3 : 6 + 14 * random();
  for (let tries = 0; tries < 2; tries++) {
    const building = fit(plots, pick(mix, random), slot, isVillage, setback, margin);
    if (!building) continue;
    addBuilding(plots.data, building);
    return;
  }
}
