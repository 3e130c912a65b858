/** The values that shape one terrain piece's ground. */

import { clamp } from "../../core/numbers.js";
import { mulberry32 } from "../../core/seeded-random.js";
import type { Landform } from "../landform/landform.js";
import type { Landmass, RangeField } from "../landmass/landmass.js";
import { seedFromString } from "../noise/noise.js";

/** Every landmass piece is shaped like an island of this size, so that neighbours join. */
const LANDMASS_SIZE = 30_000;

/** A disc that is levelled: an airfield, a compound or the city's site, local to the piece. */
export interface Flat {
  x: number;
  y: number;
  r: number;
  /** How far what stands on it reaches from its middle, where not to its rim. */
  built?: number;
}

/** What the ground's shape depends on: a sea island, a terrain piece, or a whole landmass at the origin. */
export interface GroundOwner {
  landmass: Landmass | null;
  x: number;
  y: number;
  size: number;
  seed: string;
}

export interface TerrainParams {
  LM: Landmass | null;
  /** The size it is shaped for, world units. */
  S: number;
  /** Noise offset: landmass pieces sample noise by world position. */
  nox: number;
  noy: number;
  seed: number;
  /** Direction of an island's one massif from its centre, radians. */
  massifAng: number;
  /** The piece's world origin. */
  ix: number;
  iy: number;
  /** Width of the shallows, and of the beach's rise. */
  fringe: number;
  beachW: number;
  /** How tall its mountains may grow, 0.22 to 1: small islands get hills. */
  relief: number;
  /** Wavelength of the ridges. */
  mtnScale: number;
  /** The massif, local to the island; the opposite side stays lowland. */
  massif: { x: number; y: number; r: number };
  rangeField: RangeField | null;
  landform: Landform | null;
  /** The ground is drawn: it doesn't just serve to plan rivers and highways. */
  isDrawn: boolean;
  cityR: number;
  /** Filled by the piece's build before it asks for any height. */
  flats: Flat[];
}

export function terrainParams(owner: GroundOwner): TerrainParams {
  const { landmass: LM, x, y } = owner;
  const S = LM ? LANDMASS_SIZE : owner.size;
  const seed = seedFromString(LM ? LM.seed : owner.seed);
  const massifAng = mulberry32(seed ^ 0x9e3779b9)() * 2 * Math.PI;
  return {
    LM,
    S,
    nox: LM ? x : 0,
    noy: LM ? y : 0,
    seed,
    massifAng,
    ix: x,
    iy: y,
    fringe: 0.2 * S,
    beachW: clamp(0.03 * S, 150, 700),
    relief: clamp((S - 1500) / 22_000, 0.22, 1),
    mtnScale: clamp(0.09 * S, 1200, 2600),
    massif: { x: Math.cos(massifAng) * 0.28 * S, y: Math.sin(massifAng) * 0.28 * S, r: 0.55 * S },
    rangeField: LM?.rangeField ?? null,
    landform: LM?.relief ?? null,
    isDrawn: false,
    cityR: clamp(0.13 * S, 1200, 4500),
    flats: [],
  };
}
