/** Country roads that leave a settlement and end somewhere in its fields. */

import type { Work } from "../../core/time/time-sliced-job.js";
import type { Settlement, TerrainData } from "../terrain-data.js";
import { bankAt, coastAt, slopeAt, texelOf } from "../texels.js";
import { addRoad, isVillage, type RoadPlan, smoothPath } from "./road-plan.js";

/** Length of a step and the turns tried at each, world units and radians. */
const STEP = 60;
const TURNS = [-0.5, -0.25, 0, 0.25, 0.5] as const;
/** A spur never turns further than this from the way out, radians: it would curl back to where it began. */
const MOST_TURN = 1.4;

/** Lower ground is beach, height units. */
const BEACH_TOP = 12;
/** A town's road is paved for this share of its way; a track goes on from there. */
const PAVED = 0.6;

/** True where a spur keeps clear of every other road and settlement. */
export type ClearTest = (x: number, y: number) => boolean;

interface SpurStart {
  x: number;
  y: number;
  angle: number;
  /** The street's end that the spur joins, before its first point. */
  joint: number[];
}

export function* laySpurs(plan: RoadPlan, isClear: ClearTest | null): Work {
  for (const settlement of plan.data.sites)
    for (const start of spurStarts(plan, settlement)) {
      yield* laySpur(plan, settlement, start, isClear);
    }
}

/** Out of the gates still free; in campaigns without the road network in any direction. */
function* spurStarts({ random, hasRoadNet }: RoadPlan, settlement: Settlement): Generator<SpurStart> {
  const { x, y, r, gates = [] } = settlement;
  if (hasRoadNet) {
    for (const gate of gates.filter(({ used }) => !used).slice(0, isVillage(settlement) ? 1 : 2)) {
      gate.used = true;
      yield { x: gate.ax, y: gate.ay, angle: Math.atan2(gate.oy, gate.ox), joint: [gate.x, gate.y] };
    }
    return;
  }
  const count = (isVillage(settlement) ? 1 : 2) + Math.floor(2 * random());
  for (let spur = 0; spur < count; spur++) {
    const angle = 2 * Math.PI * random();
    yield { x: x + Math.cos(angle) * 0.9 * r, y: y + Math.sin(angle) * 0.9 * r, angle, joint: [] };
  }
}

/** The next heading over the most level ground, or null when there is no way on. */
function nextHeading(
  { data, random }: RoadPlan,
  x: number,
  y: number,
  angle: number,
  outwards: number,
  isClear: ClearTest | null,
): number | null {
  const here = data.heights[texelOf(data, x, y)];
  let best: number | null = null;
  let bestScore = Infinity;
  for (const turn of TURNS) {
    if (Math.abs(angle + turn - outwards) > MOST_TURN) continue;
    const px = x + Math.cos(angle + turn) * STEP;
    const py = y + Math.sin(angle + turn) * STEP;
    if (coastAt(data, px, py) < 90 || bankAt(data, px, py) < 20 || isClear?.(px, py) === false) continue;
    const height = data.heights[texelOf(data, px, py)];
    if (height < BEACH_TOP && height < here) continue;
    const climb = Math.abs(height - here) / STEP;
    const score = climb * 40 + 0.6 * Math.abs(turn) + 0.25 * random();
    if (score >= bestScore) continue;
    best = angle + turn;
    bestScore = score;
  }
  return best;
}

function reachesAnother(
  { sites }: TerrainData,
  own: Settlement,
  x: number,
  y: number,
  hasRoadNet: boolean,
): boolean {
  return sites.some(
    (site) => site !== own && Math.hypot(x - site.x, y - site.y) < (hasRoadNet ? 1.4 * site.r + 300 : site.r),
  );
}

function* laySpur(plan: RoadPlan, settlement: Settlement, start: SpurStart, isClear: ClearTest | null): Work {
  const { data, piece, random, hasRoadNet } = plan;
  const longest = piece.size * (0.08 + 0.1 * random());
  const path = [start.x, start.y];
  let { x, y, angle } = start;
  let arrived = false;
  for (let length = 0; length < longest && !arrived && slopeAt(data, x, y) <= 0.22; length += STEP) {
    const heading = nextHeading(plan, x, y, angle, start.angle, isClear);
    if (heading === null) break;
    angle = heading;
    x += Math.cos(angle) * STEP;
    y += Math.sin(angle) * STEP;
    path.push(x, y);
    arrived = reachesAnother(data, settlement, x, y, hasRoadNet);
    yield "go on";
  }
  // Settlements are joined by paved roads, never by a track.
  const points = (start.joint.length + path.length) / 2;
  if (hasRoadNet && (points < 4 || (arrived && isVillage(settlement)))) return;
  const pts = [...start.joint, ...smoothPath(data, path)];
  // Where a road leads nowhere in particular, its asphalt gives out first.
  const paved = isVillage(settlement) ? 0 : 2 * Math.round((PAVED * pts.length) / 2);
  addRoad(data, "secondary", pts.slice(0, paved + 2));
  addRoad(data, "track", pts.slice(paved));
}
