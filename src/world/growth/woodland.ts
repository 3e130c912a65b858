/** A piece as its trees see it: where nothing may grow, and how a tree is put there. */

import type { Airport } from "../../core/airfields/airport.js";
import { inAirport } from "../../core/airfields/airport-geometry.js";
import { palmSprites } from "../../core/pictures/palm-sprites.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { TREE_STRIDE } from "../../core/world/tree-grid.js";
import { worldAirports } from "../../core/world/world-lists.js";
import type { Compound } from "../../core/world/world-target.js";
import { OutlineIndex } from "../../landscape/index.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { terrainLift } from "../ground-lift.js";
import { addTreeEntry } from "./tree-entries.js";
import { type TreeKinds, treeKinds } from "./tree-kinds.js";

/** A tree sprite's scale. */
export const TREE_SCALE = 0.65;
/** No tree stands this near to an airfield's outline, world units. */
const AIRFIELD_ROOM = 60;
/** Its outline, with that room, ends this far past its levelled disc at most, world units. */
const AIRFIELD_REACH = 200;

export interface Woodland {
  piece: TerrainPiece;
  data: TerrainData;
  /** The stream of the scattered and the park trees. */
  random: SeededRandom;
  kinds: TreeKinds | null;
  land: OutlineIndex;
  /** Every airfield that reaches into the piece. */
  airports: readonly Airport[];
  /** The ground that compounds and towers of rock keep clear in the piece, those beyond its border too, world units. */
  clearings: readonly { x: number; y: number; r: number }[];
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
  return {
    piece,
    data,
    random: new SeededRandom(`${piece.seed}-trees`),
    kinds: treeKinds(),
    land: new OutlineIndex(piece.points),
    airports: [...new Set([...piece.airports, ...worldAirports])].filter(({ flat }) =>
      reachesInto(flat, AIRFIELD_REACH, wx + ox, wy + oy, W * texel, H * texel),
    ),
    clearings: [
      ...compoundsNear(piece).map((compound) => ({ x: compound.x, y: compound.y, r: clearRadius(compound) })),
      ...rockTowers(piece),
    ].filter((clearing) => reachesInto(clearing, 0, wx + ox, wy + oy, W * texel, H * texel)),
  };
}

/** The towers of the canyon's floor: their tops are bare, and too steep to stand beside. */
function rockTowers({ landmass }: TerrainPiece): readonly { x: number; y: number; r: number }[] {
  const relief = landmass?.relief;
  return relief?.kind === "canyon" ? relief.towers.filter(({ r }) => r > 0) : [];
}

/** The piece's own, and its neighbours' but for those that only stand once a city is built. */
function compoundsNear({ structures, landmass }: TerrainPiece): Compound[] {
  const own = structures.filter(({ unplaced }) => !unplaced);
  const others = landmass?.islands.flatMap(({ groundworks }) => groundworks) ?? [];
  return [...new Set([...own, ...others])];
}

/** The same woodland for a square of the piece: it knows only of the airfields and compounds that reach into it. */
export function woodlandWithin(wood: Woodland, x: number, y: number, side: number): Woodland {
  const left = x + wood.piece.x;
  const top = y + wood.piece.y;
  return {
    ...wood,
    airports: wood.airports.filter(({ flat }) => reachesInto(flat, AIRFIELD_REACH, left, top, side, side)),
    clearings: wood.clearings.filter((clearing) => reachesInto(clearing, 0, left, top, side, side)),
  };
}

function clearRadius({ clearR, type }: Compound): number {
  if (clearR) return clearR;
  return type === "city_hq" ? 260 : type === "drone_factory" ? 540 : 600;
}

/** True on an airfield or in a compound, at a world point. */
export function isReserved({ airports, clearings }: Woodland, x: number, y: number): boolean {
  for (let i = 0; i < clearings.length; i++) {
    const { x: cx, y: cy, r } = clearings[i];
    if ((x - cx) ** 2 + (y - cy) ** 2 < r * r) return true;
  }
  for (let i = 0; i < airports.length; i++) if (inAirport(airports[i], x, y, AIRFIELD_ROOM)) return true;
  return false;
}

/** One of the pictures' turns, from a draw. */
export function turnOf(draw: number): number {
  return Math.floor(draw * palmSprites.rotations) % palmSprites.rotations;
}

const entry = new Float64Array(TREE_STRIDE);

/** Plants a tree at a point local to the piece. */
export function plant(
  { piece, data }: Woodland,
  x: number,
  y: number,
  kind: number,
  turn: number,
  tint: number,
  scale: number,
): void {
  entry[0] = x + piece.x;
  entry[1] = y + piece.y;
  entry[2] = kind * palmSprites.rotations + turn;
  entry[3] = terrainLift(data, x, y);
  entry[4] = tint;
  entry[5] = scale;
  addTreeEntry(entry);
}

export function rgb(red: number, green: number, blue: number): number {
  return (Math.round(red) << 16) | (Math.round(green) << 8) | Math.round(blue);
}
