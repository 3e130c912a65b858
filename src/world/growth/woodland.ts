/** A piece as its trees see it: where nothing may grow, and how a tree is put there. */

import type { Airport } from "../../core/airfields/airport.js";
import { inAirport } from "../../core/airfields/airport-geometry.js";
import { LIFT_PER_HEIGHT } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { palmSprites } from "../../core/pictures/palm-sprites.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { COMPOUND_KINDS } from "../../core/world/target-kinds.js";
import { worldAirports } from "../../core/world/world-lists.js";
import type { Compound } from "../../core/world/world-target.js";
import type { Climate } from "../../landscape/ground/climate.js";
import { climateAt, OutlineIndex } from "../../landscape/index.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { hasNoPlace, isShaded, isSteepLand } from "./steep-land.js";
import { addTreeEntry, TREE_NO_SHADOW } from "./tree-entries.js";
import { type TreeKinds, treeKinds } from "./tree-kinds.js";

/** A tree sprite's scale. */
export const TREE_SCALE = 0.65;
/** No tree stands this near to an airfield's outline, world units. */
const AIRFIELD_ROOM = 60;
/** Its outline, with that room, ends this far past its levelled disc at most, world units. */
const AIRFIELD_REACH = 200;

/** Ground where no tree may stand. */
export interface Reserved {
  airports: readonly Airport[];
  /** What compounds, towers of rock and waterfalls keep clear, world units. */
  clearings: readonly { x: number; y: number; r: number }[];
}

export interface Woodland {
  piece: TerrainPiece;
  data: TerrainData;
  /** The stream of the scattered and the park trees. */
  random: SeededRandom;
  kinds: TreeKinds | null;
  land: OutlineIndex;
  /** All that reaches into the piece, from beyond its border too. */
  reserved: Reserved;
}

/** True when a disc's square, grown by `margin`, reaches into a box of the map. */
function reachesInto(
  { x, y, r }: { x: number; y: number; r: number },
  margin: number,
  left: number,
  top: number,
  width: number,
  height: number,
): boolean {
  const reach = r + margin;
  return x + reach > left && x - reach < left + width && y + reach > top && y - reach < top + height;
}

/** Made with the job's first step, when every sector's airfields are laid out. */
export function newWoodland(piece: TerrainPiece, data: TerrainData): Woodland {
  const { W, H, texel, ox, oy, wx, wy } = data;
  const everywhere: Reserved = {
    airports: [...new Set([...piece.airports, ...worldAirports])],
    clearings: [
      ...compoundsNear(piece).map((compound) => ({ x: compound.x, y: compound.y, r: clearRadius(compound) })),
      ...rockTowers(piece),
      ...besideFalls(piece),
    ],
  };
  return {
    piece,
    data,
    random: new SeededRandom(`${piece.seed}-trees`),
    kinds: treeKinds(),
    land: new OutlineIndex(piece.points),
    reserved: reservedWithin(everywhere, wx + ox, wy + oy, W * texel, H * texel),
  };
}

/** The towers of the canyon's floor: their tops are bare, and too steep to stand beside. */
function rockTowers({ landmass }: TerrainPiece): readonly { x: number; y: number; r: number }[] {
  const relief = landmass?.relief;
  return relief?.kind === "canyon" ? relief.towers.filter(({ r }) => r > 0) : [];
}

/** Spray keeps the rocks round a fall's lip bare, and the banks of its pool; so it is seen from afar. */
function besideFalls({ landmass }: TerrainPiece): { x: number; y: number; r: number }[] {
  const falls = landmass?.rivers.flatMap(({ fall }) => fall ?? []) ?? [];
  return falls.flatMap(({ x, y, fx, fy, hw }) => [
    { x, y, r: hw + 90 },
    { x: fx, y: fy, r: 2 * hw + 160 },
    // The view looks north: whatever stands south of the pool stands before it.
    { x: fx, y: fy + 200, r: 2 * hw + 130 },
  ]);
}

/** The piece's own, and its neighbours' but for those that only stand once a city is built. */
function compoundsNear({ structures, landmass }: TerrainPiece): Compound[] {
  const own = structures.filter(({ unplaced }) => !unplaced);
  const others = landmass?.islands.flatMap(({ groundworks }) => groundworks) ?? [];
  return [...new Set([...own, ...others])];
}

/** What of some reserved ground reaches into a box of the map. */
export function reservedWithin(
  { airports, clearings }: Reserved,
  left: number,
  top: number,
  width: number,
  height: number,
): Reserved {
  return {
    airports: airports.filter(({ flat }) => reachesInto(flat, AIRFIELD_REACH, left, top, width, height)),
    clearings: clearings.filter((clearing) => reachesInto(clearing, 0, left, top, width, height)),
  };
}

function clearRadius({ clearR, type }: Compound): number {
  return clearR || COMPOUND_KINDS[type].treeRoom;
}

/** The climate that the plants at a world point go by. */
export function plantClimate({ climate }: TerrainData, at: Readonly<Point>): Readonly<Climate> {
  return climate ?? climateAt(at);
}

/** True on an airfield or in a compound, at a world point. */
export function isReserved({ airports, clearings }: Reserved, { x, y }: Readonly<Point>): boolean {
  return (
    clearings.some((clearing) => (x - clearing.x) ** 2 + (y - clearing.y) ** 2 < clearing.r ** 2) ||
    airports.some((airport) => inAirport(airport, x, y, AIRFIELD_ROOM))
  );
}

/** One of the pictures' turns, from a draw. */
export function turnOf(draw: number): number {
  return Math.floor(draw * palmSprites.rotations) % palmSprites.rotations;
}

/** A tree to be planted, at a place local to its piece. */
export interface Sapling extends Point {
  /** The ground's. */
  height: number;
  kind: number;
  turn: number;
  tint: number;
  scale: number;
}

export function plant({ data }: Woodland, tree: Readonly<Sapling>): void {
  const isSteep = isSteepLand(data);
  if (isSteep && hasNoPlace(data, tree)) return;
  addTreeEntry({
    x: tree.x + data.wx,
    y: tree.y + data.wy,
    frame: tree.kind * palmSprites.rotations + tree.turn,
    lift: tree.height * LIFT_PER_HEIGHT,
    tint: isSteep && isShaded(data, tree) ? inShade(tree.tint) : tree.tint,
    size: tree.scale,
  });
}

/** Dimmer and bluer, as the ground there, and without a shadow of its own. */
function inShade(tint: number): number {
  return rgb(0.56 * ((tint >> 16) & 255), 0.64 * ((tint >> 8) & 255), 0.76 * (tint & 255)) | TREE_NO_SHADOW;
}

export function rgb(red: number, green: number, blue: number): number {
  return (Math.round(red) << 16) | (Math.round(green) << 8) | Math.round(blue);
}
