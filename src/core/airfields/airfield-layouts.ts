/**
 * The six airfields that were modelled, one per runway heading. Points are metres from the runway's centre, x east
 * and y south. Only two differ in shape; the others are turned from them.
 */

import type { Point } from "../geometry.js";

interface AirfieldLayout {
  /** The heading of a landing jet, degrees. */
  heading: number;
  /** The picture's size and the runway centre's pixel in it. */
  w: number;
  h: number;
  anchor: Point;
  /** The runway's ends, 150 m either side of the centre: the landing end, and the far one. */
  threshold: Point;
  runwayEnd: Point;
  /** Five approach lights on the runway's line before the threshold, nearest first. */
  lights: readonly Point[];
  /** Where the airfield meets the road. */
  gate: Point;
  /** The convex outline's corners, in order. */
  footprint: readonly Point[];
}

/** Pixels to the metre of every airfield's picture. */
export const AIRFIELD_PX_PER_METRE = 7;

type Shape = Pick<AirfieldLayout, "threshold" | "lights" | "gate" | "footprint">;
type Turn = (p: Point) => Point;

const DIAGONAL: Shape = {
  threshold: { x: 122.87, y: 86.04 },
  lights: [
    { x: 147.45, y: 103.24 },
    { x: 157.28, y: 110.13 },
    { x: 167.11, y: 117.01 },
    { x: 176.94, y: 123.89 },
    { x: 186.77, y: 130.78 },
  ],
  gate: { x: 96.71, y: -298.51 },
  footprint: [
    { x: 169.56, y: 167.56 },
    { x: 298.71, y: -130.22 },
    { x: 59.52, y: -297.7 },
    { x: -166.29, y: -67.61 },
  ],
};

const EAST_WEST: Shape = {
  threshold: { x: -149.43, y: -13.07 },
  lights: [
    { x: -179.32, y: -15.69 },
    { x: -191.27, y: -16.73 },
    { x: -203.22, y: -17.78 },
    { x: -215.18, y: -18.83 },
    { x: -227.13, y: -19.87 },
  ],
  gate: { x: 65.5, y: 306.88 },
  footprint: [
    { x: -230.62, y: -60.33 },
    { x: -193.58, y: 262.13 },
    { x: 97.31, y: 287.58 },
    { x: 177.82, y: -24.6 },
  ],
};

const asModelled: Turn = (p) => p;
const quarterTurn: Turn = (p) => ({ x: -p.y, y: p.x });
const halfTurn: Turn = (p) => ({ x: -p.x, y: -p.y });
const threeQuarterTurn: Turn = (p) => ({ x: p.y, y: -p.x });

function layout(
  heading: number,
  w: number,
  h: number,
  anchor: Point,
  shape: Shape,
  turn: Turn,
): AirfieldLayout {
  return {
    heading,
    w,
    h,
    anchor,
    threshold: turn(shape.threshold),
    runwayEnd: turn(halfTurn(shape.threshold)),
    lights: shape.lights.map(turn),
    gate: turn(shape.gate),
    footprint: shape.footprint.map(turn),
  };
}

/** In this order the theatre draws headings and the boot loads pictures. */
const AIRPORT_LAYOUTS: readonly AirfieldLayout[] = [
  layout(305, 2724, 1779, { x: 1036.59, y: 1235.88 }, DIAGONAL, asModelled),
  layout(35, 3064, 1584, { x: 938.83, y: 599.01 }, DIAGONAL, quarterTurn),
  layout(95, 2787, 1489, { x: 1595.85, y: 223.4 }, EAST_WEST, asModelled),
  layout(125, 2711, 1786, { x: 1675.03, y: 545.58 }, DIAGONAL, halfTurn),
  layout(215, 3052, 1601, { x: 2112.66, y: 983.96 }, DIAGONAL, threeQuarterTurn),
  layout(275, 2810, 1484, { x: 1191.22, y: 1259.81 }, EAST_WEST, halfTurn),
];

export const AIRPORT_HEADINGS: readonly number[] = AIRPORT_LAYOUTS.map((row) => row.heading);

/** The layout of a runway heading; the first one's for a heading that was never modelled. */
export function airfieldLayout(heading: number): AirfieldLayout {
  return AIRPORT_LAYOUTS.find((row) => row.heading === heading) ?? AIRPORT_LAYOUTS[0];
}
