/** The theatre's climate and season: deserts, highlands and dense forest, the same for every piece of land. */

import { FbmField, seedFromString } from "./noise.js";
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

/**
 * A smoothstep over noise so wide that it is flat nearly everywhere. As far as the noise cannot have come back to an
 * edge yet, the next points have the same answer.
 */
class WideStep {
  private readonly noise: FbmField;
  private x = 0;
  private y = 0;
  /** Within this squared distance of the point above the answer is `flat`. */
  private square = 0;
  private flat = 0;

  constructor(private readonly step: StepShape) {
    this.noise = new FbmField(3, step.seed);
  }

  at(x: number, y: number): number {
    if ((x - this.x) ** 2 + (y - this.y) ** 2 < this.square) return this.flat;
    const { span, shiftX, shiftY, from, to } = this.step;
    const value = this.noise.at(x / span + shiftX, y / span + shiftY);
    const beyond = Math.max(from - value, value - to);
    if (beyond <= 0) return smooth(from, to, value);
    this.x = x;
    this.y = y;
    this.square = ((beyond / STEEPEST) * span) ** 2;
    this.flat = value > to ? 1 : 0;
    return this.flat;
  }
}

interface ClimateField {
  /** Deserts and highlands, about 100,000 world units across. */
  arid: WideStep;
  cold: WideStep;
  /** The forest's bands, the direction they run in, and what bends them. */
  forest: FbmField;
  cos: number;
  sin: number;
  bendX: FbmField;
  bendY: FbmField;
  /** Where the forest was last found to be all there or not at all, how far round that holds, squared, and which. */
  even: { x: number; y: number; square: number; value: number };
  /** The same climate everywhere. */
  force: Climate | null;
  /** A temperate land without deserts. */
  noArid: boolean;
}

let field: ClimateField | null = null;

/** 0 summer, 1 autumn, 2 winter, 3 spring. */
export let SEASON = 0;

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
    forest: new FbmField(2, seed + 43),
    cos: Math.cos(direction),
    sin: Math.sin(direction),
    bendX: new FbmField(2, seed + 41),
    bendY: new FbmField(2, seed + 42),
    even: { x: 0, y: 0, square: 0, value: 0 },
    force: force && { arid: force.arid ?? 0, cold: force.cold ?? 0 },
    noArid,
  };
}

export function climateOn(): boolean {
  return field !== null;
}

/** Fills and returns `out` with the climate at a world point. */
export function climateAt(x: number, y: number, out: Climate): Climate {
  if (!field || field.force) {
    out.arid = field?.force?.arid ?? 0;
    out.cold = field?.force?.cold ?? 0;
    return out;
  }
  out.arid = field.noArid ? 0 : field.arid.at(x, y);
  // No snow on deserts.
  out.cold = field.cold.at(x, y) * (1 - out.arid);
  return out;
}

/** The forest's noise grows from nothing to a dense wood between these values. */
const WOODS_FROM = 0.2;
const WOODS_TO = 0.32;
/** It rises by no more than this in one world unit, across the bands where their bends squeeze them most. */
const WOODS_STEEPEST = STEEPEST / 1500;

/** How dense the forest is at a world point, 0 to 1: long bands a few km wide, all running one way. */
export function forestSwathAt(x: number, y: number): number {
  if (!field || field.force) return 0;
  const { forest, cos, sin, bendX, bendY, even } = field;
  if ((x - even.x) ** 2 + (y - even.y) ** 2 < even.square) return even.value;
  const wx = x + 4000 * bendX.at(x / 22_000 + 1.7, y / 22_000);
  const wy = y + 4000 * bendY.at(x / 22_000, y / 22_000 - 2.3);
  const along = wx * cos + wy * sin;
  const across = -wx * sin + wy * cos;
  const value = forest.at(along / 9000, across / 3200);
  const beyond = Math.max(WOODS_FROM - value, value - WOODS_TO);
  if (beyond <= 0) return smooth(WOODS_FROM, WOODS_TO, value);
  even.x = x;
  even.y = y;
  even.square = (beyond / WOODS_STEEPEST) ** 2;
  even.value = value > WOODS_TO ? 1 : 0;
  return even.value;
}
