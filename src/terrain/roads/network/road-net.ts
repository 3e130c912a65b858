/** The road network while it is planned: what it joins, the roads it has, and the marks they leave on the grid. */

import type { Point } from "../../../core/geometry.js";
import type { Work, WorkUnit } from "../../../core/time/time-sliced-job.js";
import { filledGrid, lendGrid, takeBack } from "../../grids.js";
import type { Road, Settlement, SettlementGate, TerrainData } from "../../terrain-data.js";
import { bankAt, coastAt, texelOf, texelX, texelY } from "../../texels.js";
import { reservedGround } from "../reserved-ground.js";
import { COAST_ROOM } from "../road-costs.js";
import { addRoad, isVillage, landformTest, ownsGround, type RoadPlan } from "../road-plan.js";

/** What the network joins: a settlement, an airfield or a compound. */
export interface Member {
  index: number;
  site: Settlement | null;
  /** The kind of its roads. */
  kind: "main" | "secondary";
  starts: SettlementGate[];
  connected: boolean;
  failed: boolean;
}

/** A road of the network and whose link built it; a highway is nobody's. */
export interface Edge {
  road: Road;
  owner: Member | null;
}

/** A place that a search for the next link is steered to. */
export interface Target {
  x: number;
  y: number;
  owner: Member | null;
}

/** The nearest target that isn't the member's own, as far as the network's targets have been looked at. */
export interface Nearest {
  target: Target | null;
  square: number;
  seen: number;
}

export interface RoadNet {
  plan: RoadPlan;
  edges: Edge[];
  targets: Target[];
  members: Member[];
  /** What each gate would be joined to. */
  nearest: Map<SettlementGate, Nearest>;
  /** By texel: the first road there, from 1, and its direction. */
  band: Int32Array;
  bandX: Float32Array;
  bandY: Float32Array;
  /** By texel: the sum of its marks. */
  marks: Uint8Array;
  /** By texel: a member's gate, from 1. */
  gate: Int32Array;
  /** By texel: what is known of the canyon and the wall there. */
  landform: Uint8Array;
  isClosedByLandform: (texel: number) => boolean;
}

/** What a texel is marked as: one byte holds it all, since a search looks at it at every step. */
export const RESERVED = 1;
/** In a settlement's disc. */
export const BLOCKED = 2;
export const BESIDE_ROAD = 4;
export const ON_ROAD = 8;
/** At the gate of a member that is joined. */
export const AT_GATE = 16;

/** The straight before an airfield's or compound's gate, world units. */
const BEFORE_GATE = 150;
/** Gates a member can have at most, for the grid's gate numbers. */
const MOST_GATES = 16;

export function* newRoadNet(plan: RoadPlan): Generator<WorkUnit, RoadNet, void> {
  const texels = plan.data.W * plan.data.H;
  const landform = yield* filledGrid(Uint8Array, texels);
  return {
    plan,
    edges: [],
    targets: [],
    members: [],
    nearest: new Map(),
    band: yield* filledGrid(Int32Array, texels),
    bandX: lendGrid(Float32Array, texels),
    bandY: lendGrid(Float32Array, texels),
    marks: yield* reservedGround(plan),
    gate: yield* filledGrid(Int32Array, texels),
    landform,
    isClosedByLandform: landformTest(plan, landform),
  };
}

/** Gives back its grids when all roads are planned, but for the marks. */
export function closeRoadNet({ band, bandX, bandY, gate, landform }: RoadNet): void {
  takeBack(band, bandX, bandY, gate, landform);
}

export function isTown({ site }: Member): boolean {
  return site !== null && !isVillage(site);
}

/** Adds a planned road: later ones end on it or keep away from it. */
export function* addEdge(net: RoadNet, road: Road | null, owner: Member | null): Work {
  if (!road) return;
  net.edges.push({ road, owner });
  const { pts } = road;
  for (let k = 0; k + 3 < pts.length; k += 2) {
    markSegment(net, pts, k);
    if (k % 6 !== 0) continue;
    net.targets.push({ x: pts[k], y: pts[k + 1], owner });
    yield "go on";
  }
}

function markSegment(net: RoadNet, pts: readonly number[], k: number): void {
  const { data } = net.plan;
  const dx = pts[k + 2] - pts[k];
  const dy = pts[k + 3] - pts[k + 1];
  const length = Math.hypot(dx, dy) || 1;
  const steps = Math.max(1, Math.ceil(length / (0.5 * data.texel)));
  let last = -1;
  for (let step = 0; step <= steps; step++) {
    const at = texelOf(data, pts[k] + (dx * step) / steps, pts[k + 1] + (dy * step) / steps);
    if (at === last) continue;
    markRound(net, at, dx / length, dy / length);
    last = at;
  }
}

/** The road's own texels and those beside them. */
function markRound(net: RoadNet, centre: number, ux: number, uy: number): void {
  eachRound(net.plan.data, centre, 3, (at, dx, dy) => {
    const square = dx * dx + dy * dy;
    if (square > 10) return;
    if (square > 2) net.marks[at] |= BESIDE_ROAD;
    else if (net.band[at] === 0) {
      net.marks[at] |= ON_ROAD;
      net.band[at] = net.edges.length;
      net.bandX[at] = ux;
      net.bandY[at] = uy;
    }
  });
}

/** Visits the texels up to `reach` columns and rows from one, inside the grid. */
function eachRound(
  { W, H }: TerrainData,
  centre: number,
  reach: number,
  visit: (at: number, dx: number, dy: number) => void,
): void {
  const column = centre % W;
  const row = (centre - column) / W;
  for (let dy = Math.max(-reach, -row); dy <= Math.min(reach, H - 1 - row); dy++)
    for (let dx = Math.max(-reach, -column); dx <= Math.min(reach, W - 1 - column); dx++)
      visit(centre + dy * W + dx, dx, dy);
}

function* blockSettlements({ plan: { data }, marks }: RoadNet): Work {
  const { W, H, texel, ox, oy } = data;
  for (const { x, y, r, blockR = r } of data.sites) {
    const column0 = Math.max(0, Math.floor((x - blockR - ox) / texel));
    const column1 = Math.min(W - 1, Math.ceil((x + blockR - ox) / texel));
    const row1 = Math.min(H - 1, Math.ceil((y + blockR - oy) / texel));
    for (let row = Math.max(0, Math.floor((y - blockR - oy) / texel)); row <= row1; row++) {
      for (let at = row * W + column0; at <= row * W + column1; at++)
        if (Math.hypot(texelX(data, at) - x, texelY(data, at) - y) < blockR) marks[at] |= BLOCKED;
      yield "go on";
    }
  }
}

function addMember(
  net: RoadNet,
  site: Settlement | null,
  kind: Member["kind"],
  starts: SettlementGate[],
): void {
  if (starts.length === 0) return;
  net.members.push({ index: net.members.length, site, kind, starts, connected: false, failed: false });
}

/**
 * An airfield's or compound's gate as a road's start: roads meet it square to the fence, whose sides lie along `turn`
 * and across it. Where there is no room before it, they end at it from any side.
 */
function fenceGate(data: TerrainData, centre: Point, turn: number, gate: Point): SettlementGate {
  const x = gate.x - data.wx;
  const y = gate.y - data.wy;
  const cos = Math.cos(turn);
  const sin = Math.sin(turn);
  const along = (gate.x - centre.x) * cos + (gate.y - centre.y) * sin;
  const across = (gate.y - centre.y) * cos - (gate.x - centre.x) * sin;
  const isAtSide = Math.abs(along) > Math.abs(across);
  const ox = isAtSide ? cos * Math.sign(along) : -sin * Math.sign(across);
  const oy = isAtSide ? sin * Math.sign(along) : cos * Math.sign(across);
  const ax = x + ox * BEFORE_GATE;
  const ay = y + oy * BEFORE_GATE;
  const hasRoom = coastAt(data, ax, ay) >= COAST_ROOM && bankAt(data, ax, ay) >= 0;
  return hasRoom
    ? { x, y, ox, oy, ax, ay, used: false, isPoint: false }
    : { x, y, ox: 0, oy: 0, ax: x, ay: y, used: false, isPoint: true };
}

/** The road of others that runs between a member's gate and the point where its roads begin, if one does. */
export function roadBefore(
  { plan: { data }, marks, band, edges }: RoadNet,
  member: Member,
  { x, y, ax, ay }: SettlementGate,
): Edge | null {
  const steps = Math.ceil(Math.hypot(ax - x, ay - y) / (0.5 * data.texel));
  for (let step = 0; step <= steps; step++) {
    const share = steps && step / steps;
    const at = texelOf(data, x + (ax - x) * share, y + (ay - y) * share);
    if ((marks[at] & ON_ROAD) === 0) continue;
    const edge = edges[band[at] - 1];
    if (edge.owner !== member) return edge;
  }
  return null;
}

/** A member is on the network: other roads may now end at its gates. */
export function join(net: RoadNet, member: Member, start: SettlementGate | null): void {
  const { data } = net.plan;
  member.connected = true;
  if (start) start.used = true;
  member.starts.forEach((gate, k) => {
    if (roadBefore(net, member, gate)) return;
    const { ax, ay } = gate;
    net.targets.push({ x: ax, y: ay, owner: member });
    eachRound(data, texelOf(data, ax, ay), 1, (at) => {
      net.marks[at] |= AT_GATE;
      net.gate[at] = member.index * MOST_GATES + k + 1;
    });
  });
}

/** The joined gate at a texel. */
export function gateAt(
  { gate, members }: RoadNet,
  at: number,
): { member: Member; gate: SettlementGate } | null {
  if (gate[at] === 0) return null;
  const member = members[Math.floor((gate[at] - 1) / MOST_GATES)];
  return { member, gate: member.starts[(gate[at] - 1) % MOST_GATES] };
}

/** Puts in the highways and lists everything that wants a road. */
export function* setUpNet(net: RoadNet): Work {
  const { data, piece, airports, compounds, highways } = net.plan;
  yield* blockSettlements(net);
  for (const stretch of highways) {
    yield* addEdge(net, addRoad(data, "highway", [...stretch]), null);
    yield "go on";
  }
  for (const site of data.sites)
    addMember(net, site, isVillage(site) ? "secondary" : "main", site.gates ?? []);
  for (const field of airports)
    if (ownsGround(piece, field.gate))
      addMember(net, null, "main", [
        fenceGate(data, field, Math.atan2(field.dir.y, field.dir.x), field.gate),
      ]);
  for (const compound of compounds)
    if (compound.gate && !compound.airport && ownsGround(piece, compound.gate))
      addMember(net, null, "secondary", [fenceGate(data, compound, compound.rot, compound.gate)]);
}
