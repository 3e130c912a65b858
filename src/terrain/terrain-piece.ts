/** The unit of terrain building and streaming: a sea island, a sector's tile or a square past the map's edge. */

import type { Container, Graphics } from "pixi.js";
import type { Airport } from "../core/airfields/airport.js";
import type { TimeSlicedJob } from "../core/time/time-sliced-job.js";
import type { Island } from "../core/world/island.js";
import type { Compound } from "../core/world/world-target.js";
import type { Landmass, Polygon } from "../landscape/landmass/landmass.js";
import type { RiverIndex } from "../landscape/rivers/river-index.js";
import type { GroundMesh } from "../world/ground/drawn-ground.js";
import type { Buildings } from "./buildings/buildings.js";
import type { BrokenDeck, TerrainData } from "./terrain-data.js";

export interface TerrainPiece {
  /** Its sector's or its own name; empty past the map. */
  name: string;
  /** Names its streams and its buildings' and bridges' ids. */
  seed: string;
  /** A tile's sector. */
  sector?: Island | null;
  /** Past the map's edge: ground, rivers and trees only. */
  outer?: boolean;
  /** World position of the piece's local origin, and the reach of its land from there. */
  x: number;
  y: number;
  size: number;
  /** The convex cell whose ground it owns; null for a sea island. */
  cell: Polygon | null;
  landmass: Landmass | null;
  /** The land's outline, that of its shallows, its beach and its high ground, world units. */
  points: Polygon;
  fringePoints: Polygon;
  beachPoints: Polygon;
  highlandPoints: Polygon;
  airports: Airport[];
  structures: Compound[];
  /**
   * The compounds that terrain and roads are shaped for: listed once at generation, after balancing, without
   * the city HQ and the drone factory, so that a piece built again equals the one built first.
   */
  groundworks: readonly Compound[];
  /** What came to the shore after that plan, as it stands and as `groundworks` has it. */
  outposts?: readonly Outpost[];
  /** A sea island's own rivers; tiles read their landmass's. */
  riverIndex?: RiverIndex | null;

  /** Streaming's own: the built terrain, its drawing, and what outlives an unloading. */
  terrain?: TerrainData | null;
  roadOpts?: () => RoadOptions;
  terrainGraphics?: Graphics;
  terrainContainer?: Container;
  groundMesh?: GroundMesh | null;
  /** Its terrain could not be drawn: it keeps its flat art. */
  isFlat?: boolean;
  keep?: { buildings?: Buildings } | null;
}

/** A compound that stands elsewhere than towns and roads were planned for. */
export interface Outpost {
  compound: Compound;
  planned: Compound;
}

/** What a piece's road job is told when it starts; empty in campaigns without the road network. */
export interface RoadOptions {
  /** Find road bridges and plan the road graph. */
  bridges?: boolean;
  /** Ids of every destroyed target. */
  destroyed?: ReadonlySet<string>;
  /** Destroyed bridges' decks, world units. */
  broken?: readonly BrokenDeck[];
}

/** Builds a piece's terrain; `data` fills while it is stepped. */
export interface TerrainJob extends TimeSlicedJob {
  island: TerrainPiece;
  data: TerrainData;
  done: boolean;
}
