/**
 * The road of an airfield or compound that has an island to itself. Whatever it needs comes by boat: from its gate a road
 * leads to a beach near by, where trucks turn on a small round and a ramp runs down to the water.
 */

import type { SettlementGate } from "../../terrain-data.js";
import { bankAt, coastAt, texelOf } from "../../texels.js";
import { addRoad, smoothPath } from "../road-plan.js";
import { type Member, RESERVED, type RoadNet } from "./road-net.js";

/** Ways tried round the compass, and how they are followed, world units. */
const WAYS = 32;
const STEP = 20;
const LONGEST = 4000;
/** A way that turns back right from the gate counts as so much longer. */
const TURNED_BACK = 1.2;
/** Fences keep clear of what isn't their own road, but for this much before a gate, world units. */
const BESIDE_FENCE = 100;
/** The road swings out to one side by this share of its length: nobody draws it with a ruler. */
const SWING = 0.09;
/** The loop begins this far inland and the ramp ends this far from the water, world units. */
const LOOP_INLAND = 165;
const RAMP_END = 10;
const LOOP_R = 48;
/** Stretches of half the loop. */
const HALF = 6;

/** Whether no road leads to any of a compound's gates. */
export function isAlone({ site, starts }: Member): boolean {
  return site === null && starts.every(({ used }) => !used);
}

/** How far it is from a gate to the beach in one direction; Infinity where something lies across the way. */
function wayToBeach(
  { plan: { data }, marks }: RoadNet,
  gate: SettlementGate,
  ux: number,
  uy: number,
): number {
  for (let far = 0; far < LONGEST; far += STEP) {
    const x = gate.ax + far * ux;
    const y = gate.ay + far * uy;
    if (bankAt(data, x, y) < 0 || (far > BESIDE_FENCE && marks[texelOf(data, x, y)] & RESERVED)) break;
    if (coastAt(data, x, y) < LOOP_INLAND) return far;
  }
  return Infinity;
}

export function layLandingRoad(net: RoadNet, gate: SettlementGate): void {
  const { data } = net.plan;
  let least = Infinity;
  let length = 0;
  let ux = 0;
  let uy = 0;
  for (let way = 0; way < WAYS; way++) {
    const turn = (2 * Math.PI * way) / WAYS;
    const far = wayToBeach(net, gate, Math.cos(turn), Math.sin(turn));
    const cost = far * (1 + 0.5 * TURNED_BACK * (1 - Math.cos(turn) * gate.ox - Math.sin(turn) * gate.oy));
    if (cost >= least) continue;
    least = cost;
    length = far;
    ux = Math.cos(turn);
    uy = Math.sin(turn);
  }
  if (least === Infinity) return;
  /** A place so far along the way and to its right. */
  const at = (along: number, right: number): [x: number, y: number] => [
    gate.ax + along * ux - right * uy,
    gate.ay + along * uy + right * ux,
  ];
  const path = [gate.ax, gate.ay, ...at(0.35 * length, SWING * length), ...at(0.7 * length, SWING * length)];
  const head = gate.isPoint ? [] : [gate.x, gate.y];
  addRoad(data, "main", smoothPath(data, [...head, ...path, ...at(length, 0)]));
  for (const side of [-1, 1]) {
    const half: number[] = [];
    for (let k = 0; k <= HALF; k++) {
      const turn = (Math.PI * k) / HALF;
      half.push(...at(length + LOOP_R * (1 - Math.cos(turn)), side * LOOP_R * Math.sin(turn)));
    }
    addRoad(data, "secondary", half);
  }
  let end = length + 2 * LOOP_R;
  while (end < LONGEST && coastAt(data, ...at(end, 0)) > RAMP_END) end += 0.5 * STEP;
  addRoad(data, "secondary", [...at(length + 2 * LOOP_R, 0), ...at(end, 0)]);
}
