/**
 * Which roads hang together. A drive begins and ends on roads that lead somewhere: whether a highway joins them or not,
 * a whole city's do, a few loose streets don't.
 */

import type { WorkUnit } from "../../../core/time/time-sliced-job.js";
import { nodeRoom, type RoadNode, roadEdges, roadsVersion } from "./road-network.js";

/** Roads that hang together lead somewhere from this length on, world units; so do the longest of a land. */
const LEAST_LENGTH = 10_000;
/** Roads or nodes looked at in one step: a fraction of a millisecond. */
const LOOKS_A_STEP = 500;

let numberedVersion = -1;

type Steps<T> = Generator<WorkUnit, T, void>;

function* inSteps<T>(all: Iterable<T>, look: (one: T) => void): Steps<void> {
  let looked = 0;
  for (const one of all) {
    look(one);
    if (++looked % LOOKS_A_STEP === 0) yield "go on";
  }
}

/** Numbers every node by the roads that it hangs together with; the answer is how many such groups there are. */
function* numberNodes(group_n: Int32Array): Steps<number> {
  let groups = 0;
  const reached: RoadNode[] = [];
  const reach = (node: RoadNode): void => {
    if (group_n[node.id] >= 0) return;
    group_n[node.id] = groups;
    reached.push(node);
  };
  let looked = 0;
  for (const { a } of roadEdges) {
    if (group_n[a.id] >= 0) continue;
    reach(a);
    for (let node = reached.pop(); node; node = reached.pop()) {
      for (const edge of node.edges) reach(edge.a === node ? edge.b : edge.a);
      if (++looked % LOOKS_A_STEP === 0) yield "go on";
    }
    groups++;
  }
  return groups;
}

function* number(): Steps<void> {
  const group_n = new Int32Array(nodeRoom()).fill(-1);
  const length_g = new Float64Array(yield* numberNodes(group_n));
  const longest = new Map<string, number>();
  yield* inSteps(roadEdges, ({ a, len, land }) => {
    const group = group_n[a.id];
    length_g[group] += len;
    const most = longest.get(land);
    if (most === undefined || length_g[group] > length_g[most]) longest.set(land, group);
  });
  yield* inSteps(roadEdges, (edge) => {
    const group = group_n[edge.a.id];
    const leadsSomewhere = length_g[group] >= LEAST_LENGTH || group === longest.get(edge.land);
    edge.network = leadsSomewhere ? group : null;
  });
}

/** Tells every edge its network; nothing to do while no road has come or gone. */
export function* numberNetworks(): Steps<void> {
  while (numberedVersion !== roadsVersion) {
    const version = roadsVersion;
    const numbering = number();
    // Roads that come or go between two steps make it begin again.
    while (version === roadsVersion && !numbering.next().done) yield "go on";
    if (version === roadsVersion) numberedVersion = version;
  }
}
