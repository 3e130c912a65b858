/**
 * Which roads lead anywhere. A route begins and ends on its land's main network: all that is joined to a highway or, on
 * an island without one, the largest part that hangs together.
 */

import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import { nodeRoom, type RoadEdge, type RoadNode, roadEdges, roadsVersion } from "./road-network.js";

/** Roads or nodes looked at in one step: a fraction of a millisecond. */
const LOOKS_A_STEP = 500;

let markedVersion = -1;

/** Roads that hang together. */
interface Part {
  edges: number;
  hasHighway: boolean;
}

type Steps<T> = Generator<WorkUnit, T, void>;

function* inSteps<T>(all: Iterable<T>, look: (one: T) => void): Steps<void> {
  let looked = 0;
  for (const one of all) {
    look(one);
    if (++looked % LOOKS_A_STEP === 0) yield "go on";
  }
}

/** Numbers every node by the part of the network that it belongs to; the answer is how many parts there are. */
function* numberParts(part_n: Int32Array): Steps<number> {
  let parts = 0;
  const reached: RoadNode[] = [];
  const reach = (node: RoadNode): void => {
    if (part_n[node.id] >= 0) return;
    part_n[node.id] = parts;
    reached.push(node);
  };
  let looked = 0;
  for (const { a } of roadEdges) {
    if (part_n[a.id] >= 0) continue;
    reach(a);
    for (let node = reached.pop(); node; node = reached.pop()) {
      for (const edge of node.edges) reach(edge.a === node ? edge.b : edge.a);
      if (++looked % LOOKS_A_STEP === 0) yield "go on";
    }
    parts++;
  }
  return parts;
}

function* mark(): Steps<void> {
  const part_n = new Int32Array(nodeRoom()).fill(-1);
  const count = yield* numberParts(part_n);
  const parts = Array.from({ length: count }, (): Part => ({ edges: 0, hasHighway: false }));
  const largest = new Map<string, Part>();
  const withHighway = new Set<string>();
  const partOf = ({ a }: RoadEdge): Part => parts[part_n[a.id]];
  yield* inSteps(roadEdges, (edge) => {
    const part = partOf(edge);
    part.edges++;
    part.hasHighway ||= edge.kind === "highway";
    if (part.hasHighway) withHighway.add(edge.land);
    if (part.edges > (largest.get(edge.land)?.edges ?? 0)) largest.set(edge.land, part);
  });
  yield* inSteps(roadEdges, (edge) => {
    const part = partOf(edge);
    edge.isMain = withHighway.has(edge.land) ? part.hasHighway : part === largest.get(edge.land);
  });
}

/** Marks every edge that belongs to its land's main network; nothing to do while no road has come or gone. */
export function* markMainNetwork(): Steps<void> {
  while (markedVersion !== roadsVersion) {
    const version = roadsVersion;
    const marking = mark();
    // Roads that come or go between two steps make it begin again.
    while (version === roadsVersion && !marking.next().done) yield "go on";
    if (version === roadsVersion) markedVersion = version;
  }
}
