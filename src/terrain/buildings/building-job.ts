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
import { fit, frontTo, listSegment, newPlots, type Plots, type Slot } from "./building-plots.js";
import { landmarks, pick, zoneMix } from "./town-zones.js";

/** Distance between the places along a road, world units. */
const SLOT_STEP = 14;
/** Slots are kept by their distance from the centre, in this many rings: no step has to sort them all. */
const RINGS = 24;
const LANDMARK_TRIES = 40;
const RING_TRIES = 8;
/** Places along roads looked at between two looks at the clock. */
const PLACES_PER_UNIT = 512;
/** Slots filled between two looks at the clock. */
const SLOTS_PER_UNIT = 8;
/** The closed middle of a town, as a share of its radius. */
const DENSE = 0.24;

type Rings = Slot[][];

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
  const { sites } = plots.data;
  const rings_s = new Map<Settlement, Rings>(
    sites.map((site) => [site, Array.from({ length: RINGS }, () => [])]),
  );
  yield* listRoads(plots);
  yield* findSlots(plots, rings_s);
  for (const [site, rings] of rings_s)
    for (const { type, from, to } of landmarks(site)) {
      const isVillage = site.kind === "village";
      for (let tries = 0; tries < LANDMARK_TRIES; tries++) {
        const slot = randomSlot(rings, from, to, random);
        const building = slot && fit(plots, type, slot, isVillage ? 12 : 10, isVillage ? 12 : 4);
        if (!building) continue;
        addBuilding(plots.data, building);
        break;
      }
      yield "go on";
    }
  for (const rings of rings_s.values())
    for (const ring of rings)
      for (let i = 0; i < ring.length; i++) {
        buildOn(plots, ring[i], random);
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
function* findSlots({ data }: Plots, rings_s: Map<Settlement, Rings>): Work {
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
        const t = Math.hypot(x - site.x, y - site.y) / site.r;
        const ring = rings_s.get(site)![Math.floor(t * RINGS)];
        const isVillage = site.kind === "village";
        ring.push(
          { x, y, nx, ny, front: frontTo(nx, ny, isVillage), hw, site, t },
          { x, y, nx: -nx, ny: -ny, front: frontTo(-nx, -ny, isVillage), hw, site, t },
        );
      }
    }
  }
}

/** Some slot between two shares of the radius; null where none was found in a few rings. */
function randomSlot(rings: Rings, from: number, to: number, random: () => number): Slot | null {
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

function buildOn(plots: Plots, slot: Slot, random: () => number): void {
  const { site, t } = slot;
  const isVillage = site.kind === "village";
  if (random() > fillChance(isVillage, t)) return;
  const mix = zoneMix(site, t, coastAt(plots.data, slot.x, slot.y));
  const isDense = !isVillage && t < DENSE;
  const setback = isVillage ? 8 + 18 * random() : isDense ? 8 : 9 + 6 * random();
  const margin = isVillage ? 16 : isDense ? 3 : 6 + 14 * random();
  for (let tries = 0; tries < 2; tries++) {
    const building = fit(plots, pick(mix, random), slot, setback, margin);
    if (!building) continue;
    addBuilding(plots.data, building);
    return;
  }
}
