/**
 * The carrier's planned course: a gentle S-curve from south to north, fixed by the seed. It is a function of the
 * map's y, so the ship always makes progress north and "level with" a place stays one y.
 */

import { CARRIER_START_X, CARRIER_START_Y } from "../../core/carrier.js";
import { SeededRandom } from "../../core/seeded-random.js";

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

/** The course's point at the ship's start. */
let originX = CARRIER_START_X;
let originY = CARRIER_START_Y;
let waves: Wave[] = [];

/** Lays the course through a start point; one that is not curved runs straight north. */
export function setCarrierPath(seed: string, startX: number, startY: number, curved: boolean): void {
  originX = startX;
  originY = startY;
  waves = [];
  if (!curved) return;
  const random = new SeededRandom(`${seed}-carrier-path`);
  const drawWave = (amplitude: [number, number], length: [number, number]): Wave => ({
    a: random.range(...amplitude),
    k: 1 / random.range(...length),
    p: random.range(0, 2 * Math.PI),
  });
  waves = [drawWave([7000, 12_000], [50_000, 70_000]), drawWave([2000, 4500], [22_000, 32_000])];
  const steepest = waves.reduce((sum, wave) => sum + wave.a * wave.k, 0);
  if (steepest > MAX_SLOPE) for (const wave of waves) wave.a *= MAX_SLOPE / steepest;
}

/** How far the curve swings east at a map y. */
function swing(y: number): number {
  let east = 0;
  for (const { a, k, p } of waves) east += a * Math.sin(k * y + p);
  return east;
}

/** The course's x at a map y. */
export function carrierPathX(y: number): number {
  return originX + swing(y) - swing(originY);
}

/** The ship's heading on the course, steaming north at a map y. */
export function carrierPathHeading(y: number): number {
  let slope = 0;
  for (const { a, k, p } of waves) slope += a * k * Math.cos(k * y + p);
  return ((Math.atan2(-slope, 1) * 180) / Math.PI + 360) % 360;
}

/** The least distance east or west from `x` to the course between two map y. */
export function carrierPathDistance(x: number, y0: number, y1: number): number {
  const steps = Math.max(2, Math.ceil(Math.abs(y1 - y0) / SAMPLE));
  let least = Number.POSITIVE_INFINITY;
  for (let i = 0; i <= steps; i++)
    least = Math.min(least, Math.abs(x - carrierPathX(y0 + ((y1 - y0) * i) / steps)));
  return least;
}
