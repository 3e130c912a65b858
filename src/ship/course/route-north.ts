/**
 * The carrier's planned course: a gentle S-curve from south to north, fixed by the seed. It is a function of the
 * map's y, so the ship always makes progress north and "level with" a place stays one y.
 */

import { DEGREE, type Pose } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { CARRIER_START_X } from "../../core/ship/carrier.js";

/** One part of the curve: `a` × sin(`k` × y + `p`), world units. */
interface Wave {
  a: number;
  k: number;
  p: number;
}

/** The ship never steers further from north than this. */
const MAX_SLOPE = Math.tan((14 * Math.PI) / 180);
/** Spacing at which the distance to the course is measured, world units. */
const SAMPLE = 2000;

/** The course's x at the ship's start, and how far the curve swings east there. */
let origin = { x: CARRIER_START_X, swing: 0 };
let waves: Wave[] = [];

/** Lays the course through a start point; one that is not curved runs straight north. */
export function setCarrierPath(seed: string, startX: number, startY: number, curved: boolean): void {
  waves = curved ? drawWaves(seed) : [];
  origin = { x: startX, swing: curveAt(startY).swing };
}

function drawWaves(seed: string): Wave[] {
  const random = new SeededRandom(`${seed}-carrier-path`);
  const drawWave = (amplitude: [number, number], length: [number, number]): Wave => ({
    a: random.range(...amplitude),
    k: 1 / random.range(...length),
    p: random.range(0, 2 * Math.PI),
  });
  const drawn = [drawWave([7000, 12_000], [50_000, 70_000]), drawWave([2000, 4500], [22_000, 32_000])];
  const steepest = drawn.reduce((sum, wave) => sum + wave.a * wave.k, 0);
  if (steepest > MAX_SLOPE) for (const wave of drawn) wave.a *= MAX_SLOPE / steepest;
  return drawn;
}

/** How far the curve swings east at a map y, and its slope there. */
function curveAt(y: number): { swing: number; slope: number } {
  let swing = 0;
  let slope = 0;
  for (const { a, k, p } of waves) {
    swing += a * Math.sin(k * y + p);
    slope += a * k * Math.cos(k * y + p);
  }
  return { swing, slope };
}

/** The ship's pose as she steams north past a map y. */
export function carrierPathAt(y: number): Pose {
  const { swing, slope } = curveAt(y);
  return {
    x: origin.x + swing - origin.swing,
    y,
    heading: (Math.atan2(-slope, 1) / DEGREE + 360) % 360,
  };
}
export const carrierPathX = (y: number): number => carrierPathAt(y).x;
export const carrierPathHeading = (y: number): number => carrierPathAt(y).heading;

/** The least distance east or west from `x` to the course between two map y. */
export function carrierPathDistance(x: number, y0: number, y1: number): number {
  const steps = Math.max(2, Math.ceil(Math.abs(y1 - y0) / SAMPLE));
  let least = Number.POSITIVE_INFINITY;
  for (let i = 0; i <= steps; i++)
    least = Math.min(least, Math.abs(x - carrierPathX(y0 + ((y1 - y0) * i) / steps)));
  return least;
}
