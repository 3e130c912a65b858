/**
 * Which roads lead anywhere. A route begins and ends on its land's main network: all that is joined to a highway or, on
 * an island without one, the largest part that hangs together.
 */

import { nodeRoom, type RoadEdge, type RoadNode, roadEdges, roadsVersion } from "./road-network.js";

let markedVersion = -1;

/** Roads that hang together. */
interface Part {
  edges: number;
  hasHighway: boolean;
}

/** Numbers all nodes that can be reached from one. */
function spread(from: RoadNode, number: number, part_n: Int32Array): void {
  const reached = [from];
  part_n[from.id] = number;
  for (let node = reached.pop(); node; node = reached.pop())
    for (const { a, b } of node.edges) {
      const other = a === node ? b : a;
      if (part_n[other.id] >= 0) continue;
      part_n[other.id] = number;
      reached.push(other);
    }
}

/** Marks every edge that belongs to its land's main network; nothing to do while no road has come or gone. */
export function markMainNetwork(): void {
  if (markedVersion === roadsVersion) return;
  markedVersion = roadsVersion;
  const part_n = new Int32Array(nodeRoom()).fill(-1);
  const parts: Part[] = [];
  const largest = new Map<string, Part>();
  const withHighway = new Set<string>();
  const partOf = ({ a }: RoadEdge): Part => parts[part_n[a.id]];
  for (const edge of roadEdges) {
    if (part_n[edge.a.id] < 0) {
      spread(edge.a, parts.length, part_n);
      parts.push({ edges: 0, hasHighway: false });
    }
    const part = partOf(edge);
    part.edges++;
    part.hasHighway ||= edge.kind === "highway";
    if (part.hasHighway) withHighway.add(edge.land);
    if (part.edges > (largest.get(edge.land)?.edges ?? 0)) largest.set(edge.land, part);
  }
  for (const edge of roadEdges) {
    const part = partOf(edge);
    edge.isMain = withHighway.has(edge.land) ? part.hasHighway : part === largest.get(edge.land);
  }
}
