/** The theatre's climate and season: deserts, highlands and dense forest, the same for every piece of land. */

import type { Point } from "../../core/geometry.js";
import { type GroundRow, noisePoints, ROW_POINTS } from "./ground-row.js";
import { fbmAlong, fbmAt, seedFromString } from "./noise.js";
import { smooth } from "./smooth.js";

/** How dry and how cold a place is, 0 to 1 each. */
export interface Climate {
  arid: number;
  cold: number;
}

/** Noise over a lattice of `span` world units, and the values between which it turns from 0 to 1. */
interface StepShape {
  seed: number;
  span: number;
  shiftX: number;
  shiftY: number;
  from: number;
  to: number;
}

/** Three octaves of noise rise by no more than this over one lattice square. */
const STEEPEST = 5.1;

const points = noisePoints();
/** A point by itself is a row of one. */
const one_i = new Float64Array(1);
const answer_i = new Float64Array(1);

/**
 * A smoothstep over noise so wide that it is flat nearly everywhere. As far as the noise cannot have come back to an
 * edge yet, the next points have the same answer.
 */
class WideStep {
  private x = 0;
  private y = 0;
  /** Within this squared distance of the point above the answer is `flat`. */
  private square = 0;
  private flat = 0;

  constructor(private readonly step: StepShape) {}

  private covers(x: number, y: number): boolean {
    return (x - this.x) ** 2 + (y - this.y) ** 2 < this.square;
  }

  /** Fills in the step at the points of a row, `left` being added to each x. */
  along(x_i: Float64Array, left: number, y: number, count: number, step_i: Float64Array): void {
    if (this.covers(x_i[0] + left, y) && this.covers(x_i[count - 1] + left, y)) {
      step_i.fill(this.flat, 0, count);
      return;
    }
    const { seed, span, shiftX, shiftY, from, to } = this.step;
    const { u_k, noise_k } = points;
    for (let i = 0; i < count; i++) u_k[i] = (x_i[i] + left) / span + shiftX;
    fbmAlong(points, count, y / span + shiftY, 3, seed);
    for (let i = 0; i < count; i++) step_i[i] = smooth(from, to, noise_k[i]);
    const middle = count >> 1;
    const beyond = Math.max(from - noise_k[middle], noise_k[middle] - to);
    if (beyond <= 0) return;
    this.x = x_i[middle] + left;
    this.y = y;
    this.square = ((beyond / STEEPEST) * span) ** 2;
    this.flat = noise_k[middle] > to ? 1 : 0;
  }

  at(x: number, y: number): number {
    if (this.covers(x, y)) return this.flat;
    one_i[0] = x;
    this.along(one_i, 0, y, 1, answer_i);
    return answer_i[0];
  }
}

interface ClimateField {
  /** Deserts and highlands, about 100,000 world units across. */
  arid: WideStep;
  cold: WideStep;
  /** What the forest's bands are drawn from, and the direction they run in. */
  seed: number;
  cos: number;
  sin: number;
  /** The same climate everywhere. */
  force: Climate | null;
  /** A temperate land without deserts. */
  noArid: boolean;
}

let field: ClimateField | null = null;

/** 0 summer, 1 autumn, 2 winter, 3 spring. */
export let SEASON = 0;
export const WINTER = 2;

export function setSeason(season = 0): void {
  SEASON = season;
}

/** Sets the theatre's climate from a text, or fixes it everywhere; without a text there is none. */
export function setClimate(
  text: string | null,
  force: Partial<Climate> | null = null,
  { noArid = false } = {},
): void {
  field = null;
  if (text === null) return;
  const seed = seedFromString(`${text}-climate`);
  const direction = ((seed % 360) * Math.PI) / 180;
  field = {
    arid: new WideStep({ seed: seed + 1, span: 95_000, shiftX: 3.7, shiftY: -1.3, from: 0.1, to: 0.3 }),
    cold: new WideStep({ seed: seed + 2, span: 115_000, shiftX: -6.1, shiftY: 2.9, from: 0.08, to: 0.28 }),
    seed,
    cos: Math.cos(direction),
    sin: Math.sin(direction),
    force: force && { arid: force.arid ?? 0, cold: force.cold ?? 0 },
    noArid,
  };
}

export function climateOn(): boolean {
  return field !== null;
}

const asked: Point = { x: 0, y: 0 };

/** Fills and returns `out` with the climate at a world point. */
export function climateAt(x: number, y: number, out: Climate): Climate {
  asked.x = x;
  asked.y = y;
  climateOf(asked, out);
  return out;
}

/** The same for a point in a record: a forest asks for every tree, and fractions passed one by one leave garbage. */
export function climateOf({ x, y }: Readonly<Point>, out: Climate): void {
  if (!field || field.force) {
    out.arid = field?.force?.arid ?? 0;
    out.cold = field?.force?.cold ?? 0;
    return;
  }
  out.arid = field.noArid ? 0 : field.arid.at(x, y);
  // No snow on deserts.
  out.cold = field.cold.at(x, y) * (1 - out.arid);
}

/** Fills in how dry and cold a row of ground is at the world's `y`, `left` being added to each x. */
export function climateAlong({ count, x_i, arid_i, cold_i }: GroundRow, left: number, y: number): void {
  if (count === 0) return;
  if (!field || field.force) {
    arid_i.fill(field?.force?.arid ?? 0, 0, count);
    cold_i.fill(field?.force?.cold ?? 0, 0, count);
    return;
  }
  if (field.noArid) arid_i.fill(0, 0, count);
  else field.arid.along(x_i, left, y, count, arid_i);
  field.cold.along(x_i, left, y, count, cold_i);
  // No snow on deserts.
  for (let i = 0; i < count; i++) cold_i[i] *= 1 - arid_i[i];
}

/** The forest's noise grows from nothing to a dense wood between these values. */
const WOODS_FROM = 0.2;
const WOODS_TO = 0.32;
/** How far the bands wander, world units, and over what distance. */
const WOODS_BEND = 4000;
const BEND_SPAN = 22_000;

/** Where each point would stand if the bands ran straight. */
const straightX_i = new Float64Array(ROW_POINTS);
const straightY_i = new Float64Array(ROW_POINTS);

/**
 * Fills in how dense the forest is at the points of a row, 0 to 1: long bands a few km wide, all running one way. `left`
 * is how far east the points' own origin lies.
 */
export function forestAlong(
  x_i: Float64Array,
  left: number,
  y: number,
  count: number,
  woods_i: Float64Array,
): void {
  if (!field || field.force) {
    woods_i.fill(0, 0, count);
    return;
  }
  const { seed, cos, sin } = field;
  const { u_k, v_k, noise_k } = points;
  for (let i = 0; i < count; i++) u_k[i] = (x_i[i] + left) / BEND_SPAN + 1.7;
  fbmAlong(points, count, y / BEND_SPAN, 2, seed + 41);
  for (let i = 0; i < count; i++) straightX_i[i] = x_i[i] + left + WOODS_BEND * noise_k[i];
  for (let i = 0; i < count; i++) u_k[i] = (x_i[i] + left) / BEND_SPAN;
  fbmAlong(points, count, y / BEND_SPAN - 2.3, 2, seed + 42);
  for (let i = 0; i < count; i++) straightY_i[i] = y + WOODS_BEND * noise_k[i];
  for (let i = 0; i < count; i++) {
    u_k[i] = (straightX_i[i] * cos + straightY_i[i] * sin) / 9000;
    v_k[i] = (-straightX_i[i] * sin + straightY_i[i] * cos) / 3200;
  }
  fbmAt(points, count, 2, seed + 43);
  for (let i = 0; i < count; i++) woods_i[i] = smooth(WOODS_FROM, WOODS_TO, noise_k[i]);
}
