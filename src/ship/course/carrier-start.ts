/** Lays the ship's route through the theatre and puts the ship on it: at its start, or where a save left it. */

import type { TheaterMode } from "../../core/campaign/difficulty.js";
import { gameState } from "../../core/campaign/game-state.js";
import { JET_FRAME_PX, JET_GROUND_SCALE, THEATER_SIZE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { setStartWorld } from "../../core/jet/start-point.js";
import {
  carrier,
  carrierLocalToWorld,
  carrierPivotWorld,
  placeCarrierPivot,
  setCarrierStart,
} from "../../core/ship/carrier.js";
import type { Bay } from "../../landscape/landmass/landmass.js";
import { holdPose } from "./holding-pattern.js";
import { carrierPathHeading, carrierPathX, setCarrierPath } from "./route-north.js";

/** Where the route starts from the map's south edge, and mission 2's from the west edge, world units. */
const SOUTH_EDGE = 20_000;
const WEST_EDGE = 22_000;
/** Mission 3 has no ship: its route runs far off the map. */
const OFF_MAP_X = -400_000;

export function routeOrigin(mode: TheaterMode, bay: Bay | null): Point {
  if (bay) return { ...bay.anchor };
  if (mode === "interior") return { x: OFF_MAP_X, y: THEATER_SIZE / 2 };
  return { x: mode === "inland" ? WEST_EDGE : THEATER_SIZE / 2, y: THEATER_SIZE - SOUTH_EDGE };
}

/** Elsewhere she steams north between the islands. */
function holdsStation(mode: TheaterMode): boolean {
  return mode === "inland" || mode === "interior" || mode === "bay";
}

const hasCurvedRoute = (mode: TheaterMode): boolean => gameState.carrierPath === 1 && !holdsStation(mode);

/** Lays the route and answers its x at a map y. */
export function layCarrierRoute(seed: string, mode: TheaterMode, origin: Point): (y: number) => number {
  const isCurved = hasCurvedRoute(mode);
  const cornerToPivot = carrierPivotWorld().x - carrier.x;
  const startX = isCurved || holdsStation(mode) ? origin.x : origin.x + cornerToPivot;
  setCarrierPath(seed, startX, origin.y, isCurved);
  return isCurved ? carrierPathX : () => origin.x;
}

/** Puts the ship where the campaign has it, and the jet's start on its deck. */
export function placeCarrier(mode: TheaterMode, origin: Point): void {
  const isOnRoute = hasCurvedRoute(mode) || mode === "inland";
  const saved = gameState.carrier;
  const wasPlaced = saved?.x !== null && saved?.x !== undefined;
  if (mode === "interior" || mode === "bay") placeCarrierPivot(origin);
  else if (wasPlaced) {
    const y = carrierPivotWorld().y;
    placeCarrierPivot({ x: carrierPathX(y), y });
  } else if (isOnRoute) placeCarrierPivot({ x: carrierPathX(origin.y), y: origin.y });
  else Object.assign(carrier, origin);
  carrier.heading = carrierPathHeading(carrierPivotWorld().y);

  carrier.hold = null;
  carrier.holdFailed = null;
  if (isOnRoute && wasPlaced && saved.hold) {
    carrier.hold = { ...saved.hold };
    const pose = holdPose(carrier.hold);
    placeCarrierPivot(pose);
    carrier.heading = pose.heading;
  }

  carrier.relocated = wasPlaced && Boolean(saved.relocated);
  carrier.route = carrier.relocated && saved.route ? structuredClone(saved.route) : null;
  if (carrier.relocated && !carrier.hold) {
    carrier.x = saved.x ?? carrier.x;
    carrier.y = saved.y ?? carrier.y;
    carrier.heading = saved.heading ?? carrier.heading;
  }

  carrier.prevX = carrier.x;
  carrier.prevY = carrier.y;
  setCarrierStart(carrier.x, carrier.y);
  const deckSpot = carrierLocalToWorld(carrier.deckSpot);
  const halfFrame = (JET_FRAME_PX * JET_GROUND_SCALE) / 2;
  setStartWorld(deckSpot.x - halfFrame, deckSpot.y - halfFrame);
}
