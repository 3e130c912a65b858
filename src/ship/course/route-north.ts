/**
 * The carrier's planned course: a gentle S-curve from south to north, fixed by the seed. It is a function of the
 * map's y, so the ship always makes progress north and "level with" a place stays one y.
 */

import type { Point, Pose } from "../../core/geometry.js";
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
const origin = { x: CARRIER_START_X, swing: 0 };
let waves: Wave[] = [];

/** Lays the course through a start point; one that is not curved runs straight north. */
export function setCarrierPath(seed: string, startX: number, startY: number, curved: boolean): void {
  waves = curved ? drawWaves(seed) : [];
  readCurve({ x: startX, y: startY });
  origin.x = startX;
  origin.swing = curve.swing;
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

/** The curve level with the ship that was looked at last: how far it swings east, and its slope. */
const curve = { swing: 0, slope: 0 };

function readCurve({ y }: Readonly<Point>): void {
  curve.swing = 0;
  curve.slope = 0;
  for (let i = 0; i < waves.length; i++) {
    const { a, k, p } = waves[i];
    curve.swing += a * Math.sin(k * y + p);
    curve.slope += a * k * Math.cos(k * y + p);
  }
}

/** Brings a ship's pose onto the course, steaming north level with where she is. */
export function layOnCourse(ship: Pose): void {
  readCurve(ship);
  ship.x = origin.x + curve.swing - origin.swing;
  ship.heading = ((Math.atan2(-curve.slope, 1) * 180) / Math.PI + 360) % 360;
}

const level: Pose = { x: 0, y: 0, heading: 0 };

/** The course at a map y. Every call fills the same record. */
export function carrierPathAt(y: number): Readonly<Pose> {
  level.y = y;
  layOnCourse(level);
  return level;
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
