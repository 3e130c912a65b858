/** The theatre's climate and season: deserts, highlands and dense forest, the same for every piece of land. */

import type { Point } from "../../core/geometry.js";
import { fbm, fbmAlong, fbmAt, type Octaves, seedFromString } from "../noise/noise.js";
import { smooth } from "../noise/smooth.js";
import { type GroundRow, noisePoints, type PointRow, ROW_POINTS } from "./ground-row.js";

/** How dry and how cold a place is, 0 to 1 each. */
export interface Climate {
  arid: number;
  cold: number;
}

/** Noise over a lattice of `span` world units, and the values between which it turns from 0 to 1. */
interface StepShape extends Octaves {
  span: number;
  shiftX: number;
  shiftY: number;
  from: number;
  to: number;
}

/** Three octaves of noise rise by no more than this over one lattice square. */
const STEEPEST = 5.1;

const points = noisePoints();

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

  /** Fills in the step at the points of a row that is counted from `origin`. */
  along(row: PointRow, origin: Point, step_i: Float64Array): void {
    const { count, x_i } = row;
    const left = origin.x;
    const y = row.y + origin.y;
    if (this.covers(x_i[0] + left, y) && this.covers(x_i[count - 1] + left, y)) {
      step_i.fill(this.flat, 0, count);
      return;
    }
    const { span, shiftX, shiftY, from, to } = this.step;
    const { u_k, noise_k } = points;
    for (let i = 0; i < count; i++) u_k[i] = (x_i[i] + left) / span + shiftX;
    points.v = y / span + shiftY;
    fbmAlong(points, count, this.step);
    for (let i = 0; i < count; i++) step_i[i] = smooth(from, to, noise_k[i]);
    const middle = count >> 1;
    this.findFlat(x_i[middle] + left, y, noise_k[middle]);
  }

  /** Notes how far round a point the step is as flat as the noise there says. */
  private findFlat(x: number, y: number, noise: number): void {
    const { span, from, to } = this.step;
    const beyond = Math.max(from - noise, noise - to);
    if (beyond <= 0) return;
    this.x = x;
    this.y = y;
    this.square = ((beyond / STEEPEST) * span) ** 2;
    this.flat = noise > to ? 1 : 0;
  }

  at({ x, y }: Readonly<Point>): number {
    if (this.covers(x, y)) return this.flat;
    const { span, shiftX, shiftY, from, to, octaves, seed } = this.step;
    const noise = fbm(x / span + shiftX, y / span + shiftY, octaves, seed);
    this.findFlat(x, y, noise);
    return smooth(from, to, noise);
  }
}

interface ClimateField {
  /** Deserts and highlands, about 100,000 world units across. */
  arid: WideStep;
  cold: WideStep;
  /** What the forest's bands are drawn from, how they wander, and the direction they run in. */
  woods: Octaves;
  woodsEast: Octaves;
  woodsSouth: Octaves;
  /** What frays their edges. */
  woodsEdge: Octaves;
  cos: number;
  sin: number;
  /** The same climate everywhere. */
  force: Climate | null;
  /** A temperate land without deserts. */
  noArid: boolean;
}

let field: ClimateField | null = null;

export const SUMMER = 0;
export const AUTUMN = 1;
export const WINTER = 2;
export const SPRING = 3;
/** The theatre's season: one of the four above. */
export let SEASON = SUMMER;

export function setSeason(season = SUMMER): void {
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
    arid: new WideStep({
      octaves: 3,
      seed: seed + 1,
      span: 95_000,
      shiftX: 3.7,
      shiftY: -1.3,
      from: 0.1,
      to: 0.3,
    }),
    cold: new WideStep({
      octaves: 3,
      seed: seed + 2,
      span: 115_000,
      shiftX: -6.1,
      shiftY: 2.9,
      from: 0.08,
      to: 0.28,
    }),
    woods: { octaves: 2, seed: seed + 43 },
    woodsEast: { octaves: 2, seed: seed + 41 },
    woodsSouth: { octaves: 2, seed: seed + 42 },
    woodsEdge: { octaves: 2, seed: seed + 44 },
    cos: Math.cos(direction),
    sin: Math.sin(direction),
    force: force && { arid: force.arid ?? 0, cold: force.cold ?? 0 },
    noArid,
  };
}

export function climateOn(): boolean {
  return field !== null;
}

/** The climate at a world point. */
export function climateAt(at: Readonly<Point>): Readonly<Climate> {
  if (!field) return { arid: 0, cold: 0 };
  if (field.force) return field.force;
  const arid = field.noArid ? 0 : field.arid.at(at);
  // No snow on deserts.
  return { arid, cold: field.cold.at(at) * (1 - arid) };
}

/** Sea islands up to this size have one climate, world units: all but the largest, which are 30,000. */
const ONE_CLIMATE = 20_000;

/**
 * What a small island's colours and plants go by, all over it: desert never meets snow there. Null for larger land. Its
 * heights and towns follow the climate of each place, as on a mainland.
 */
export function islandClimate({ x, y, size }: Point & { size: number }): Readonly<Climate> | null {
  return size > ONE_CLIMATE ? null : climateAt({ x, y });
}

/** Fills in how dry and cold a row of ground is that is counted from `origin`. */
export function climateAlong(row: GroundRow, origin: Point): void {
  const { count, arid_i, cold_i } = row;
  if (count === 0) return;
  if (!field || field.force) {
    arid_i.fill(field?.force?.arid ?? 0, 0, count);
    cold_i.fill(field?.force?.cold ?? 0, 0, count);
    return;
  }
  if (field.noArid) arid_i.fill(0, 0, count);
  else field.arid.along(row, origin, arid_i);
  field.cold.along(row, origin, cold_i);
  // No snow on deserts.
  for (let i = 0; i < count; i++) cold_i[i] *= 1 - arid_i[i];
}

/** The forest's noise grows from nothing to a dense wood between these values. */
const WOODS_FROM = 0.2;
const WOODS_TO = 0.32;
/** How far the bands wander, world units, and over what distance. */
const WOODS_BEND = 4000;
const BEND_SPAN = 22_000;
/** Finer noise, half of this at most, shifts the forest's: without it an edge runs dead straight for kilometres. */
const FRAY = 0.2;
const FRAY_SPAN = 900;

/** Where each point would stand if the bands ran straight. */
const straightX_i = new Float64Array(ROW_POINTS);
const straightY_i = new Float64Array(ROW_POINTS);

/**
 * Fills in how dense the forest is at the points of a row that is counted from `origin`, 0 to 1: long bands a few km wide,
 * all running one way.
 */
export function forestAlong(row: PointRow, origin: Point, woods_i: Float64Array): void {
  const { count, x_i } = row;
  const left = origin.x;
  const y = row.y + origin.y;
  if (!field || field.force) {
    woods_i.fill(0, 0, count);
    return;
  }
  const { cos, sin } = field;
  const { u_k, v_k, noise_k } = points;
  for (let i = 0; i < count; i++) u_k[i] = (x_i[i] + left) / BEND_SPAN + 1.7;
  points.v = y / BEND_SPAN;
  fbmAlong(points, count, field.woodsEast);
  for (let i = 0; i < count; i++) straightX_i[i] = x_i[i] + left + WOODS_BEND * noise_k[i];
  for (let i = 0; i < count; i++) u_k[i] = (x_i[i] + left) / BEND_SPAN;
  points.v = y / BEND_SPAN - 2.3;
  fbmAlong(points, count, field.woodsSouth);
  for (let i = 0; i < count; i++) straightY_i[i] = y + WOODS_BEND * noise_k[i];
  for (let i = 0; i < count; i++) {
    u_k[i] = (straightX_i[i] * cos + straightY_i[i] * sin) / 9000;
    v_k[i] = (-straightX_i[i] * sin + straightY_i[i] * cos) / 3200;
  }
  fbmAt(points, count, field.woods);
  for (let i = 0; i < count; i++) woods_i[i] = noise_k[i];
  if (hasEdge(woods_i, count)) frayEdges(row, origin, field.woodsEdge, woods_i);
  for (let i = 0; i < count; i++) woods_i[i] = smooth(WOODS_FROM, WOODS_TO, woods_i[i]);
}

/** True when fine noise can make a difference to one of the points. */
function hasEdge(noise_i: Float64Array, count: number): boolean {
  for (let i = 0; i < count; i++)
    if (noise_i[i] > WOODS_FROM - FRAY / 2 && noise_i[i] < WOODS_TO + FRAY / 2) return true;
  return false;
}

function frayEdges({ count, x_i, y }: PointRow, origin: Point, edge: Octaves, woods_i: Float64Array): void {
  const { u_k, noise_k } = points;
  for (let i = 0; i < count; i++) u_k[i] = (x_i[i] + origin.x) / FRAY_SPAN;
  points.v = (y + origin.y) / FRAY_SPAN;
  fbmAlong(points, count, edge);
  for (let i = 0; i < count; i++) woods_i[i] += FRAY * noise_k[i];
}
