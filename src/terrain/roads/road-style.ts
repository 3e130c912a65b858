/** How wide each kind of road is and what it is made of. */

import type { RoadKind } from "../terrain-data.js";

export interface RoadStyle {
  /** Half width, world units. */
  hw: number;
  /** The surface as the road texture stores it: 0 dirt, 128 asphalt, 255 asphalt with lines. */
  surface: number;
}

export const ROAD_STYLE: Readonly<Record<RoadKind, RoadStyle>> = {
  main: { hw: 18, surface: 255 },
  secondary: { hw: 13, surface: 128 },
  street: { hw: 11, surface: 128 },
  lane: { hw: 8, surface: 128 },
  track: { hw: 7, surface: 0 },
  taxiway: { hw: 40, surface: 128 },
  highway: { hw: 24, surface: 255 },
};
