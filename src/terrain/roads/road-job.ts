/** Gives a piece its towns, villages, roads and bridges. */

import type { Work } from "../../core/time/time-sliced-job.js";
import type { Flat } from "../../landscape/ground/terrain-params.js";
import { rereadRivers } from "../build/ground-rows.js";
import { takeBack } from "../grids.js";
import { layOutpostTracks } from "../outposts.js";
import type { TerrainData } from "../terrain-data.js";
import type { RoadOptions, TerrainPiece } from "../terrain-piece.js";
import { findBridges } from "./bridges.js";
import { roundCorners } from "./corners.js";
import { isClearOfNetwork, planRoadNetwork } from "./network/plan-network.js";
import { planOlderRoads } from "./older-roads.js";
import { addRoad, highwayStretches, ownsGround, type RoadPlan } from "./road-plan.js";
import { drawRoads } from "./road-texture.js";
import { leadRoundAirfields } from "./round-airfields.js";
import { laySpurs } from "./spurs.js";
import { findGates } from "./towns/gates.js";
import { paveTowns } from "./towns/paving.js";
import { chooseSettlements, levelSettlements } from "./towns/settlements.js";
import { layStreets } from "./towns/streets.js";
import { trunkTest } from "./trunk-roads.js";

export function* buildRoads(
  data: TerrainData,
  piece: TerrainPiece,
  flats: readonly Flat[],
  random: () => number,
  options: RoadOptions,
): Work {
  const hasRoadNet = options.bridges === true;
  const highways = hasRoadNet ? highwayStretches(data, piece) : [];
  const lands = piece.landmass?.islands ?? [piece];
  const plan: RoadPlan = {
    data,
    piece,
    flats,
    airports: lands.flatMap(({ airports }) => airports),
    compounds: lands.flatMap(({ groundworks }) => groundworks),
    random,
    options,
    hasRoadNet,
    highways,
  };
  yield "go on";
  if (!piece.outer) {
    yield* chooseSettlements(plan);
    yield* levelSettlements(plan);
    yield* hasRoadNet ? joinByNetwork(plan) : joinByTree(plan);
    layOutpostTracks(data, piece);
    yield "rest";
  }
  yield* paveTowns(plan);
  addTaxiways(plan);
  if (piece.landmass?.plannedRivers) yield* rereadRivers(data, flats, piece.landmass.riverIndex);
  if (hasRoadNet) yield* findBridges(plan);
  yield "rest";
  yield* drawRoads(data, piece);
}

/** Streets first: the network starts at their ends. */
function* joinByNetwork(plan: RoadPlan): Work {
  findGates(plan.data, yield* layStreets(plan, null));
  yield "rest";
  const marks = yield* planRoadNetwork(plan);
  yield* laySpurs(plan, (x, y) => isClearOfNetwork(plan.data, marks, x, y));
  takeBack(marks);
  yield* leadRoundAirfields(plan);
  yield* roundCorners(plan);
}

/** Roads between the settlements first, then streets beside them. */
function* joinByTree(plan: RoadPlan): Work {
  yield* planOlderRoads(plan);
  yield* layStreets(plan, trunkTest(plan));
  yield* laySpurs(plan, null);
}

/** A taxiway begins this far inside the gate, under the compound's own ground: its end would show beside the gate's road. */
const INSIDE_GATE = 45;

/** The shelters' ways to the runways: one across the border is in both pieces, and each draws its part. */
function addTaxiways({ data, piece, compounds }: RoadPlan): void {
  for (const { taxiway } of compounds) {
    if (!taxiway) continue;
    const [ax, ay, bx, by] = taxiway.pts;
    if (!ownsGround(piece, { x: ax, y: ay }) && !ownsGround(piece, { x: bx, y: by })) continue;
    const back = INSIDE_GATE / Math.hypot(bx - ax, by - ay);
    const x = ax - (bx - ax) * back - data.wx;
    const y = ay - (by - ay) * back - data.wy;
    addRoad(data, taxiway.kind, [x, y, bx - data.wx, by - data.wy]);
  }
}
