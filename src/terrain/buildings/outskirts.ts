/**
 * What lies past a town's last street: cottages on its outer side and along the roads into the country, and farmsteads
 * among the fields. They follow all other buildings in the list, so that the places that saves remember stay.
 */

import type { Work } from "../../core/time/time-sliced-job.js";
import { bandLine, columnLine, farmHash, fromFarm, hasFarmstead } from "../fields/farm-layout.js";
import { isInParish } from "../fields/parishes.js";
import { workedBlocks } from "../fields/worked-blocks.js";
import { readPaving, readWoods } from "../ground-queries.js";
import { ROAD_STYLE } from "../roads/road-style.js";
import type { TerrainData } from "../terrain-data.js";
import { countryFront, FRONTS, fit, type Plots, placeFreely } from "./building-plots.js";
import type { Slot } from "./slots.js";

/** Houses of the country: they stand off the pavement. */
export const COUNTRY_HOUSES = ["tavern", "brownstone", "shack", "warehouse", "auto_garage"] as const;
type CountryHouse = (typeof COUNTRY_HOUSES)[number];

/** World units from one place beside a road to the next. */
const STEP = 31;
/** Roads have cottages between these distances from a town's middle, in radii. */
const FROM = 0.55;
const TO = 1.7;
/** Houses stand together, with fields between them: the side of a group, and the share of groups along a road out. */
const GROUP = 210;
const GROUPED = 0.48;
/** How far from a road's edge no pavement may lie. */
const OPEN = 26;
/** Denser forest than this is left to itself. */
const THICKET = 0.2;
/** Places tried between two looks at the clock. */
const PER_UNIT = 24;

/** Distance to the nearest town, in its radii; villages keep to themselves. */
function townDistance({ sites }: TerrainData, x: number, y: number): number {
  let nearest = Infinity;
  for (const site of sites)
    if (site.kind !== "village") nearest = Math.min(nearest, Math.hypot(x - site.x, y - site.y) / site.r);
  return nearest;
}

/** The outer side of the last streets, and both sides of the roads out. */
function isOpen(data: TerrainData, { x, y, nx, ny, hw }: Slot): boolean {
  const away = hw + OPEN;
  const beside = { x: x + nx * away, y: y + ny * away };
  return readPaving(data, beside) <= 0 && readWoods(data, beside) < THICKET;
}

function cottageType(luck: number): CountryHouse {
  if (luck < 0.05) return "warehouse";
  if (luck < 0.13) return "shack";
  return luck < 0.2 ? "brownstone" : "tavern";
}

/** Builds on a slot, or leaves it, as its place will have it: no stream of numbers moves on. */
function tryCottage(plots: Plots, slot: Slot, isStreet: boolean, side: number, town: number): void {
  const x = Math.round(slot.x);
  const y = Math.round(slot.y);
  const luck = farmHash(x, y, 21 + side);
  const group = farmHash(Math.floor(x / GROUP), Math.floor(y / GROUP), 27 + side);
  const alongRoad = group > 1 - GROUPED ? 0.75 * Math.max(0, 1 - Math.abs(town - 1) / 0.45) : 0;
  if (luck > (isStreet ? 0.3 + 0.5 * group : alongRoad) || !isOpen(plots.data, slot)) return;
  const room = { setback: 7 + 22 * farmHash(x, y, 25), margin: 7 + 18 * farmHash(x, y, 26) };
  const building = fit(plots, cottageType(luck), slot, true, room);
  if (building) plots.buildings.add(building);
}

export function* buildOutskirts(plots: Plots): Work {
  let tried = 0;
  for (const { kind, pts } of plots.data.roads) {
    if (kind === "taxiway" || kind === "track") continue;
    const isStreet = kind === "street" || kind === "lane";
    const { hw } = ROAD_STYLE[kind];
    /** From the segment's start to the next place. */
    let along = 0;
    for (let k = 0; k + 3 < pts.length; k += 2) {
      if (++tried % PER_UNIT === 0) yield "go on";
      const dx = pts[k + 2] - pts[k];
      const dy = pts[k + 3] - pts[k + 1];
      const length = Math.hypot(dx, dy);
      const town = townDistance(plots.data, pts[k], pts[k + 1]);
      if (length === 0 || town < FROM || town > TO) continue;
      for (; along < length; along += STEP) {
        const x = pts[k] + (dx * along) / length;
        const y = pts[k + 1] + (dy * along) / length;
        for (const side of [1, -1]) {
          const nx = (side * dy) / length;
          const ny = (-side * dx) / length;
          tryCottage(plots, { x, y, nx, ny, hw, front: countryFront({ nx, ny }) }, isStreet, side, town);
        }
        if (++tried % PER_UNIT === 0) yield "go on";
      }
      along -= length;
    }
  }
}

/** House, barn and shed of a farmstead: along its lane, back from it, and how far each is turned from facing it. */
const YARD = [
  ["tavern", 52, 40, 0],
  ["auto_garage", 112, 62, 12],
  ["warehouse", 48, 96, 4],
  ["shack", 88, 112, 0],
] as const satisfies readonly (readonly [CountryHouse, number, number, number])[];

export function* buildFarmsteads(plots: Plots): Work {
  const { data } = plots;
  for (const { parish, column, band } of workedBlocks(data)) {
    yield "go on";
    if (!hasFarmstead(column, band)) continue;
    const toLane = countryFront({ nx: Math.sin(parish.turn), ny: -Math.cos(parish.turn) });
    const left = columnLine(column, band);
    const lane = bandLine(band + 1);
    for (const [type, along, back, front] of YARD) {
      const [gx, gy] = fromFarm(parish, left + along, lane - back);
      if (!isInParish(data.parishes!, parish, gx, gy)) continue;
      placeFreely(plots, type, { x: gx - data.nox, y: gy - data.noy }, (toLane + front) % FRONTS);
    }
  }
}
