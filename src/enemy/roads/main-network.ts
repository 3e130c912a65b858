/**
 * Which roads lead anywhere. A route begins and ends on its land's main network: all that is joined to a highway or, on
 * an island without one, the largest part that hangs together.
 */

import { type RoadEdge, roadEdges, roadsVersion } from "./road-network.js";

let markedVersion = -1;

/** All edges that can be reached from one. */
function partOf(first: RoadEdge, seen: Set<RoadEdge>): RoadEdge[] {
  const part = [first];
  seen.add(first);
  for (let i = 0; i < part.length; i++)
    for (const { edges } of [part[i].a, part[i].b])
      for (const edge of edges) {
        if (seen.has(edge)) continue;
        seen.add(edge);
        part.push(edge);
      }
  return part;
}

/** Marks every edge that belongs to its land's main network; nothing to do while no road has come or gone. */
export function markMainNetwork(): void {
  if (markedVersion === roadsVersion) return;
  markedVersion = roadsVersion;
  const seen = new Set<RoadEdge>();
  const largest = new Map<string, RoadEdge[]>();
  const withHighway = new Set<string>();
  for (const first of roadEdges) {
    if (seen.has(first)) continue;
    const part = partOf(first, seen);
    const { land } = first;
    const hasHighway = part.some(({ kind }) => kind === "highway");
    for (const edge of part) edge.isMain = hasHighway;
    if (hasHighway) withHighway.add(land);
    if (part.length > (largest.get(land)?.length ?? 0)) largest.set(land, part);
  }
  for (const [land, part] of largest) if (!withHighway.has(land)) for (const edge of part) edge.isMain = true;
}
