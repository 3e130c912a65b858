/** Where an airfield's runway, lights, gate and outline lie on the map, and questions about them. */

import type { Point } from "../geometry.js";
import { AIRFIELD_PX_PER_METRE, airfieldLayout } from "./airfield-layouts.js";
import { AIRPORT_UPM } from "./airfield-scales.js";
import type { Airport } from "./airport.js";

const DEFAULT_HEADING = 305;
/** An airfield without an outline counts the ground this far round its centre, world units. */
const NO_FOOTPRINT_R = 1000;

type AirportGeometry = Pick<
  Airport,
  "heading" | "dir" | "threshold" | "runwayEnd" | "lights" | "gate" | "footprint" | "flat"
>;

/** Everything that follows from an airfield's place and landing heading. */
function airportGeometry(x: number, y: number, heading = DEFAULT_HEADING): AirportGeometry {
  const layout = airfieldLayout(heading);
  const place = (p: Point): Point => ({ x: x + p.x * AIRPORT_UPM, y: y + p.y * AIRPORT_UPM });
  const course = (layout.heading * Math.PI) / 180;
  const footprint = layout.footprint.map(place);
  return {
    heading: layout.heading,
    dir: { x: Math.sin(course), y: -Math.cos(course) },
    threshold: place(layout.threshold),
    runwayEnd: place(layout.runwayEnd),
    lights: layout.lights.map(place),
    gate: place(layout.gate),
    footprint,
    flat: coveringCircle(footprint),
  };
}

/** The circle about the corners' mean that holds every corner. */
function coveringCircle(corners: readonly Point[]): { x: number; y: number; r: number } {
  let x = 0;
  let y = 0;
  for (const corner of corners) {
    x += corner.x / corners.length;
    y += corner.y / corners.length;
  }
  const r = Math.max(...corners.map((corner) => Math.hypot(corner.x - x, corner.y - y)));
  return { x, y, r };
}

/** The outline's corners relative to the centre, world units: for finding room before the airfield exists. */
export function airportFootprintOffsets(heading = DEFAULT_HEADING): Point[] {
  return airfieldLayout(heading).footprint.map((p) => ({ x: p.x * AIRPORT_UPM, y: p.y * AIRPORT_UPM }));
}

export function makeAirport(id: string, x: number, y: number, heading = DEFAULT_HEADING): Airport {
  const geometry = airportGeometry(x, y, heading);
  const xs = geometry.footprint.map((corner) => corner.x);
  const ys = geometry.footprint.map((corner) => corner.y);
  return {
    id,
    name: id,
    x,
    y,
    width: Math.max(...xs) - Math.min(...xs),
    height: Math.max(...ys) - Math.min(...ys),
    ...geometry,
    detected: false,
    landingEnabled: false,
  };
}

/** A point seen from the runway: how far past the threshold in the landing direction, and how far to its right. */
export function runwayCoords(
  airport: Pick<Airport, "threshold" | "dir">,
  x: number,
  y: number,
): { along: number; cross: number } {
  const { threshold, dir } = airport;
  const dx = x - threshold.x;
  const dy = y - threshold.y;
  return { along: dx * dir.x + dy * dir.y, cross: -dx * dir.y + dy * dir.x };
}

/** The world point with these runway coordinates. */
export function runwayPoint(airport: Pick<Airport, "threshold" | "dir">, along: number, cross = 0): Point {
  const { threshold, dir } = airport;
  return {
    x: threshold.x + dir.x * along - dir.y * cross,
    y: threshold.y + dir.y * along + dir.x * cross,
  };
}

/** Twice the signed area of the triangle a, b, p: which side of the line through a and b a point lies on. */
function sideOf(a: Point, b: Point, x: number, y: number): number {
  return (b.x - a.x) * (y - a.y) - (b.y - a.y) * (x - a.x);
}

/** Inside the airfield's outline grown by `margin` world units. */
export function inAirport(
  airport: Pick<Airport, "x" | "y"> & { footprint?: readonly Point[] },
  x: number,
  y: number,
  margin = 0,
): boolean {
  const corners = airport.footprint;
  if (!corners) return Math.hypot(x - airport.x, y - airport.y) <= NO_FOOTPRINT_R;
  const inner = sideOf(corners[0], corners[1], corners[2].x, corners[2].y) >= 0 ? 1 : -1;
  for (let i = 0; i < corners.length; i++) {
    const a = corners[i];
    const b = corners[(i + 1) % corners.length];
    const side = -inner * sideOf(a, b, x, y);
    // Most points asked for lie inside: only near an edge does its length matter.
    if (side <= 0 && margin >= 0) continue;
    if (side > margin * Math.sqrt((b.x - a.x) ** 2 + (b.y - a.y) ** 2)) return false;
  }
  return true;
}

/** The runway's painted number for a landing heading: "31" for 305 degrees. */
export function runwayNumber(heading: number): string {
  const tens = Math.round(heading / 10);
  return String(((tens + 35) % 36) + 1).padStart(2, "0");
}

interface AirportPicture {
  /** The name under which the boot filed the picture. */
  alias: string;
  /** The runway's centre as a share of the picture. */
  ax: number;
  ay: number;
  /** Its drawn scale; north-south it is drawn un-squashed on top of that. */
  scale: number;
}

export function airportSpriteParams(heading = DEFAULT_HEADING): AirportPicture {
  const { heading: modelled, anchor, w, h } = airfieldLayout(heading);
  return {
    alias: `airport-${modelled}`,
    ax: anchor.x / w,
    ay: anchor.y / h,
    scale: AIRPORT_UPM / AIRFIELD_PX_PER_METRE,
  };
}
