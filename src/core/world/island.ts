/** What gameplay clears and secures: a sea island or a sector of the mainland. */

import type { Landmass, Polygon } from "../../landscape/landmass/landmass.js";
import type { HeightGrid, River } from "../../landscape/rivers/river.js";
import type { RiverIndex } from "../../landscape/rivers/river-index.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import type { Airport } from "../airfields/airport.js";
import type { Compound, CompoundType, EnemyFighter, LandUnit, Vessel } from "./world-target.js";

/** A sea island is its own terrain piece; a sector is built as its `pieces`. */
export interface Island extends TerrainPiece {
  /** The centre and the reach of the land, world units. */
  x: number;
  y: number;
  size: number;
  points: Polygon;
  airports: Airport[];
  /** Tanks, vehicles and motor-pool replacements. */
  groundTargets: LandUnit[];
  samSites: LandUnit[];
  seaTargets: Vessel[];
  /** Fighters on patrol; those in shelters wait in their compound. */
  airTargets: EnemyFighter[];
  structures: Compound[];
  /** A sea island's zone, 1 (easiest) to 4; null for a sector. */
  ease: number | null;
  /** A sector of the second mission that is not held from the start. */
  ease2: boolean;
  /** A sector of missions 2 to 4 that is not held from the start. */
  zoned: boolean;
  /** A sea island's own rivers. */
  rivers: River[];
  /** A sea island's own index, null without rivers; a sector's is its landmass's. */
  riverIndex: RiverIndex | null;
  /** A sea island's coarse heights, kept for the relief map. */
  heightGrid: HeightGrid | null;
  landmass: Landmass | null;
  /** A sector's convex cell. */
  cell: Polygon | null;
  /** Held from the start, or the sector of the carrier's bay. */
  held?: boolean;
  bay?: boolean;
  /** A sector's terrain pieces. */
  pieces?: TerrainPiece[];
}

type Sector = Readonly<Pick<Island, "structures">>;

/** All its compounds of one kind, lost ones too. */
export function compoundsOf({ structures }: Sector, type: CompoundType): Compound[] {
  return structures.filter((compound) => compound.type === type);
}

/** Those of them that stand on their ground. */
export function standingOf(sector: Sector, type: CompoundType): Compound[] {
  return compoundsOf(sector, type).filter(({ alive, unplaced }) => alive && !unplaced);
}
