/** The jet's default start: its frame's corner when it stands on the carrier's deck spot, world units. */

import { JET_FRAME_PX, JET_GROUND_SCALE } from "../constants.js";
import { carrier, carrierLocalToWorld } from "../ship/carrier.js";

const HALF_FRAME = (JET_FRAME_PX * JET_GROUND_SCALE) / 2;
const deckSpot = carrierLocalToWorld(carrier.deckSpot);

export let START_WORLD_X = deckSpot.x - HALF_FRAME;
export let START_WORLD_Y = deckSpot.y - HALF_FRAME;

/** The theatre's generation sets it once the ship has its place. */
export function setStartWorld(x: number, y: number): void {
  START_WORLD_X = x;
  START_WORLD_Y = y;
}
