/** Which tree grows where: palms on warm coasts, conifers on cold heights, acacias in the desert's edge. */

import { palmSprites } from "../../core/pictures/palm-sprites.js";
import { AUTUMN, type Climate, SEASON, SUMMER, WINTER } from "../../landscape/ground/climate.js";
import { climateOn, smooth } from "../../landscape/index.js";
import { isMild } from "./steep-land.js";

/** A value's digits after the point: further values from one draw. */
export function frac(v: number): number {
  return v - Math.floor(v);
}

/** Indices into the tree pictures' kinds. */
export interface TreeKinds {
  spruce: number;
  pine: number;
  oak: number;
  poplar: number;
  acacia: number;
  shrub: number;
  autumn: { orange: number; gold: number; yellow: number; rust: number } | null;
  winter: { spruce: number; pine: number; oak: number; birch: number } | null;
}

/** The kinds below this are palms: tall leaning, medium, young and twin-trunked. */
export const PALMS = 4;
/** Shares of the palm kinds on the coast and inland. */
const COAST_PALMS = [0.4, 0.2, 0.15, 0.25] as const;
const INLAND_PALMS = [0.15, 0.35, 0.35, 0.15] as const;

function kindsNamed<T extends string>(names: Readonly<Record<T, string>>): Record<T, number> | null {
  const kinds = {} as Record<T, number>;
  for (const key in names) {
    kinds[key] = palmSprites.names.indexOf(names[key]);
    if (kinds[key] < 0) return null;
  }
  return kinds;
}

/** Null in a theatre without a climate, where only palms grow, or when a picture is missing. */
export function treeKinds(): TreeKinds | null {
  const kinds =
    climateOn() &&
    kindsNamed({
      spruce: "Tree1",
      pine: "Tree2",
      oak: "Tree3",
      poplar: "Tree4",
      acacia: "Tree5",
      shrub: "Tree6",
    });
  if (!kinds) return null;
  return {
    ...kinds,
    autumn: kindsNamed({ orange: "Tree7", gold: "Tree8", yellow: "Tree9", rust: "Tree10" }),
    winter: kindsNamed({ spruce: "Tree11", pine: "Tree12", oak: "Tree13", birch: "Tree14" }),
  };
}

export function pickPalm(r: number, inland: number): number {
  let sum = 0;
  for (let kind = 0; kind < PALMS; kind++) {
    sum += COAST_PALMS[kind] + (INLAND_PALMS[kind] - COAST_PALMS[kind]) * inland;
    if (sum > r) return kind;
  }
  return PALMS - 1;
}

/** `r` decides, `height` is the ground's and `maxH` the relief's top. */
export function pickTree(
  kinds: TreeKinds,
  r: number,
  height: number,
  maxH: number,
  { arid, cold }: Climate,
  isNearWater: boolean,
): number {
  const { spruce, pine, oak, poplar, acacia, shrub } = kinds;
  const r2 = frac(r * 7.31);
  const r3 = frac(r * 13.7);
  const conifers = Math.min(1, cold * 1.4 + smooth(0.3, 0.5, height / maxH) * 0.9);
  const isCoast = height < 22 && cold < 0.35;
  if (SEASON !== SUMMER) {
    // A temperate mainland: no palms, no deserts.
    if (isCoast) return r2 < 0.55 ? pine : oak;
    if (r < conifers) return r2 < 0.65 ? spruce : pine;
    return r2 < 0.6 ? oak : poplar;
  }
  const desert = smooth(0.25, 0.7, arid);
  if (isCoast) return pickPalm(r, smooth(15, 60, height));
  if (desert > 0.5) {
    if (isNearWater && r2 < 0.7) return pickPalm(r3, 0.6);
    return r2 < 0.62 ? shrub : acacia;
  }
  if (r < conifers) return r2 < 0.65 ? spruce : pine;
  if (desert > 0.15 && r2 < desert) return r3 < 0.5 ? acacia : shrub;
  if (r > 1 - 0.14 * (1 - cold) * (1 - desert)) return pickPalm(r2, 1);
  return r2 < 0.65 ? oak : poplar;
}

/** A kind as it looks in the season at a height; `r` picks among an oak's autumn colours. */
export function inSeason(
  { spruce, pine, oak, poplar, autumn, winter }: TreeKinds,
  kind: number,
  r: number,
  height: number,
): number {
  if (SEASON === WINTER && isMild(height)) return kind;
  if (SEASON === WINTER && winter) {
    if (kind === spruce) return winter.spruce;
    if (kind === pine) return winter.pine;
    if (kind === oak) return winter.oak;
    return kind === poplar ? winter.birch : kind;
  }
  if (SEASON !== AUTUMN || !autumn) return kind;
  if (kind === oak) {
    if (r < 0.34) return autumn.orange;
    if (r < 0.64) return autumn.gold;
    return r < 0.82 ? autumn.rust : kind;
  }
  return kind === poplar && r < 0.75 ? autumn.yellow : kind;
}
