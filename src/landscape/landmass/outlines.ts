/**
 * The outline of each layout's landmass. Land is generated over about twice the map's width, so that the maps show
 * real ground past the theatre's edges; the outlines reach a little beyond that.
 */

import { THEATER_SIZE } from "../../core/constants.js";
import { clamp } from "../../core/numbers.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { noise1 } from "../noise/line-noise.js";
import type { Bay, Polygon, Vertex } from "./landmass.js";
import { flagCoast } from "./polygon.js";
import { roughen } from "./roughen.js";

/** How far land that goes on past the generated area is drawn beyond it, world units. */
const BEYOND = 30_000;

/** A mainland beyond a ragged coast on one side (+1 east, −1 west) of the carrier's route, `corridor` clear of it. */
export function coastOutline(
  seed: string,
  side: 1 | -1,
  pathX: (y: number) => number,
  corridor: number,
): Polygon {
  const random = new SeededRandom(`${seed}-coast`);
  const past = THEATER_SIZE / 2 + BEYOND;
  const end = THEATER_SIZE + past;
  const bays = noise1(random, 60_000, -past, end);
  const headlands = noise1(random, 17_000, -past, end);
  const coves = noise1(random, 7000, -past, end);
  const coast: Vertex[] = [];
  for (let y = -past; y <= end; y += 4000) {
    const offset = corridor + 12_000 + 14_000 * (0.5 + 0.5 * bays(y)) + 8500 * headlands(y) + 3000 * coves(y);
    coast.push({ x: pathX(clamp(y, 0, THEATER_SIZE)) + side * offset, y });
  }
  const far = side > 0 ? end + BEYOND : -past - BEYOND;
  return [...flagCoast(roughen(coast, random, 4, 0.55, false)), { x: far, y: end }, { x: far, y: -past }];
}

/** How far the two all-land layouts reach past the map. */
const landReach = (): number => THEATER_SIZE / 2 + 2 * BEYOND;

/** Land everywhere, without a coast. */
export function interiorOutline(): Polygon {
  const far = landReach();
  const end = THEATER_SIZE + far;
  return [
    { x: -far, y: -far },
    { x: end, y: -far },
    { x: end, y: end },
    { x: -far, y: end },
  ];
}

/** Land everywhere but in a bay, a rough quarter ellipse in the map's north-west (−1) or north-east (+1) corner. */
export function bayOutline(seed: string, side: 1 | -1): Bay {
  const random = new SeededRandom(`${seed}-bay`);
  const far = landReach();
  const scale = THEATER_SIZE / 289_000;
  /** Everything is laid out from the bay's side of the map. */
  const mirrored = (x: number): number => (side < 0 ? x : THEATER_SIZE - x);
  const rx = random.range(110_000, 140_000) * scale;
  const ry = random.range(80_000, 105_000) * scale;
  const headlands = noise1(random, 0.35, -0.1, 2);
  const coves = noise1(random, 0.11, -0.1, 2);
  const north = noise1(random, 30_000, -far - 1, 1);
  const west = noise1(random, 30_000, -far - 1, 1);

  const shore: Vertex[] = [];
  for (let y = -far; y < -6000; y += 12_000)
    shore.push({ x: mirrored(rx + 9000 * north(y) * Math.min(1, -y / 30_000)), y });
  for (let i = 0; i <= 24; i++) {
    const angle = ((i / 24) * Math.PI) / 2;
    const r = 1 + 0.16 * headlands(angle) + 0.06 * coves(angle);
    shore.push({ x: mirrored(rx * Math.cos(angle) * r), y: ry * Math.sin(angle) * r });
  }
  const sideY = shore[shore.length - 1].y;
  for (let x = -6000; x > -far; x -= 12_000)
    shore.push({ x: mirrored(x), y: sideY + 9000 * west(x) * Math.min(1, -x / 30_000) });
  shore.push({ x: mirrored(-far), y: sideY });

  const end = THEATER_SIZE + far;
  const outline: Polygon = [
    ...flagCoast(roughen(shore, random, 4, 0.5, false)),
    { x: mirrored(-far), y: end },
    { x: mirrored(end), y: end },
    { x: mirrored(end), y: -far },
  ];
  return { outline, anchor: { x: mirrored(0.4 * rx), y: 0.4 * ry }, rx, ry };
}

/** One large island about a centre, `rx` and `ry` its middle radii. */
export function bigIslandOutline(seed: string, cx: number, cy: number, rx: number, ry = rx): Polygon {
  const random = new SeededRandom(`${seed}-bigisland`);
  const corners: Vertex[] = [];
  for (let i = 0; i < 16; i++) {
    const angle = (i / 16) * 2 * Math.PI;
    const r = random.range(0.72, 1.18);
    corners.push({ x: cx + Math.cos(angle) * rx * r, y: cy + Math.sin(angle) * ry * r });
  }
  return flagCoast(roughen(corners, random, 5, 0.42, true));
}
