/** What the network is made of: the mainland's highways, and the roads of every piece of land while it is built. */

import { gameState } from "../../../core/campaign/game-state.js";
import type { Work, WorkUnit } from "../../../core/time/time-sliced-job.js";
import type { Highway } from "../../../landscape/highways/highway.js";
import type { Landmass } from "../../../landscape/landmass/landmass.js";
import type { RiverIndex } from "../../../landscape/rivers/river-index.js";
import { roadsPastYards } from "../../../terrain/index.js";
import type { TerrainData } from "../../../terrain/terrain-data.js";
import type { TerrainPiece } from "../../../terrain/terrain-piece.js";
import { theaterManager } from "../../../theatre/index.js";
import { isOnLand } from "../../../world/index.js";
import { resetBridges } from "./fallen-bridges.js";
import { landKey } from "./lands.js";
import { addRoads, type NewRoad, withoutStraights } from "./lay-roads.js";
import { type Line, pointAlong, project, stretchLength } from "./lines.js";
import { clearRoads, type RoadCrossing, removeRoadsOf } from "./road-network.js";

const HIGHWAYS = "hw";
/** A highway is followed in steps from the first to the second length to find the water below it, world units. */
const LEAST_STEP = 20;
const MOST_STEP = 40;
/** So many steps take a fraction of a millisecond. */
const STEPS_AT_ONCE = 200;
/** A deck whose middle is this near a road carries it, world units. */
const ON_ROAD = 40;

/** The middle of every stretch of a line that lies over water: a river, or an arm of the sea. */
export function* waterRuns(pts: Line, rivers: RiverIndex): Generator<WorkUnit, RoadCrossing[]> {
  const runs: RoadCrossing[] = [];
  let wetSince = -1;
  let s = 0;
  let left = 0;
  let steps = 0;
  for (let k = 0; k + 3 < pts.length; k += 2) {
    const length = stretchLength(pts, k);
    while (left < length) {
      const x = pts[k] + ((pts[k + 2] - pts[k]) * left) / length;
      const y = pts[k + 1] + ((pts[k + 3] - pts[k + 1]) * left) / length;
      const bank = rivers.empty ? Infinity : rivers.bankDistance(x, y);
      const at = s + left;
      if (bank < 0 || !isOnLand({ x, y })) wetSince = wetSince < 0 ? at : wetSince;
      else if (wetSince >= 0) {
        const middle = (wetSince + at) / 2;
        runs.push({ ...pointAlong(pts, middle), s: middle });
        wetSince = -1;
      }
      // Up to the nearest bank there is no river, but perhaps the sea.
      left += Math.min(MOST_STEP, Math.max(LEAST_STEP, bank));
      if (++steps % STEPS_AT_ONCE === 0) yield "go on";
    }
    left -= length;
    s += length;
  }
  return runs;
}

/** They never change, and every launch lays them again. */
const highwayRoads = new WeakMap<readonly Highway[], NewRoad[]>();

function* roadsOf({ highways, riverIndex }: Landmass): Generator<WorkUnit, NewRoad[]> {
  const known = highwayRoads.get(highways);
  if (known) return known;
  const roads: NewRoad[] = [];
  for (const highway of highways) {
    const pts = withoutStraights(highway.pts);
    roads.push({ pts, kind: "highway", bridges: yield* waterRuns(pts, riverIndex) });
    yield "go on";
  }
  highwayRoads.set(highways, roads);
  return roads;
}

function* addHighways(landmass: Landmass): Work {
  yield* addRoads(yield* roadsOf(landmass), HIGHWAYS, landKey({ landmass, name: "" }));
}

/** Whose roads are in, or on their way in: the highways' and each piece's own name. */
const owners = new Set<string>();
/** What is left to do before all highways are in. Several may work on it in turn. */
let restOfHighways: Work | null = null;

/** The flown world is laid out anew; over the same land all roads stay. */
export function resetRoadnet(isSameLand: boolean): void {
  resetBridges();
  if (isSameLand) return;
  clearRoads();
  owners.clear();
  restOfHighways = null;
}

/**
 * The highways are planned only when the first land is built: they join when somebody first needs a road. Whoever comes
 * meanwhile helps, so that he finds every one of them.
 */
export function* layHighways(): Work {
  const { landmass } = theaterManager;
  if (!gameState.roadNet || !landmass) return;
  yield* landmass.highwayPlan.rest();
  if (!owners.has(HIGHWAYS)) {
    owners.add(HIGHWAYS);
    restOfHighways = addHighways(landmass);
  }
  while (restOfHighways) {
    const unit = restOfHighways.next();
    if (unit.done) restOfHighways = null;
    else yield unit.value;
  }
}

function onMap({ x, y }: TerrainPiece, pts: Line): number[] {
  const moved: number[] = [];
  for (let k = 0; k < pts.length; k += 2) moved.push(pts[k] + x, pts[k + 1] + y);
  return moved;
}

/** A piece's own roads with their bridges, in world units. */
function* newRoads(piece: TerrainPiece, { roads, deckSpans }: TerrainData): Generator<WorkUnit, NewRoad[]> {
  const decks = deckSpans.map(({ ax, ay, bx, by }) => onMap(piece, [(ax + bx) / 2, (ay + by) / 2]));
  const own: NewRoad[] = [];
  // The mainland's highways are all in already, and taxiways are for aircraft.
  const hasHighways = owners.has(HIGHWAYS) && piece.landmass !== null;
  const driven = roads.filter(({ kind }) => kind !== "taxiway" && !(hasHighways && kind === "highway"));
  for (const road of roadsPastYards(piece, driven)) {
    const pts = onMap(piece, withoutStraights(road.pts));
    const bridges: RoadCrossing[] = [];
    for (const [x, y] of decks) {
      const { d, s } = project(pts, x, y);
      if (d < ON_ROAD) bridges.push({ x, y, s });
    }
    own.push({ pts, kind: road.kind, bridges });
    yield "go on";
  }
  return own;
}

/** A built piece's roads join the network; a sea island's have stayed since it was built first. */
export function* pieceRoadsIn(piece: TerrainPiece, data: TerrainData): Work {
  if (data.roads.length === 0) return;
  yield* layHighways();
  if (owners.has(piece.seed)) return;
  owners.add(piece.seed);
  yield* addRoads(yield* newRoads(piece, data), piece.seed, landKey(piece));
}

/** An unloaded piece's roads leave; whoever drives there has a copy of his way. */
export function pieceRoadsOut({ landmass, seed }: TerrainPiece): void {
  if (landmass && owners.delete(seed)) removeRoadsOf(seed);
}
