/** Close to a friendly base nothing fires, and a flashing X says so. */

import { PIXELS_PER_KM, UNSQUASH } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { carrierPivotWorld } from "../../core/ship/carrier.js";
import { now } from "../../core/time/clock.js";
import { worldAirports } from "../../core/world/world-lists.js";
import { activeMission } from "../../missions/index.js";
import { surfaceWaypoint } from "../../ship/index.js";
import { GreenMark } from "./green-marks.js";

/** 7.5 km, world units. */
export const DISARM_KM = 7.5;
const DISARM_R = DISARM_KM * PIXELS_PER_KM;
const FLASH_MS = 200;
const HALF = 90;

/** A ship under attack needs the jet's weapons. */
function isShipAttacked(): boolean {
  const kind = activeMission()?.type;
  return kind === "carrier" || kind === "boats" || surfaceWaypoint() !== null;
}

function isNear(place: Readonly<Point>): boolean {
  return away(playerCentre(), place) < DISARM_R;
}

export function nearHome(): boolean {
  if (isNear(carrierPivotWorld()) && !isShipAttacked()) return true;
  return worldAirports.some((airport) => airport.landingEnabled && isNear(airport));
}

const HIGH = HALF * UNSQUASH;
const cross = new GreenMark(
  (context) => context.moveTo(-HALF, -HIGH).lineTo(HALF, HIGH).moveTo(HALF, -HIGH).lineTo(-HALF, HIGH),
  { widths: [12, 6, 2.5], alphas: [0.15, 0.4, 1] },
);

export function drawDisarmX(at: Readonly<Point>): void {
  if (Math.floor(now() / FLASH_MS) % 2 === 0) cross.place(at);
}
