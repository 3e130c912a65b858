/** An airfield of the theatre. Its runway's geometry comes from its heading's layout. */

import type { Sprite } from "pixi.js";
import type { Point } from "../geometry.js";

export interface Airport {
  /** `<island name>-AP<n>`; the name is the same text. */
  id: string;
  name: string;
  /** The runway's centre, world units. */
  x: number;
  y: number;
  /** The footprint's extent east to west and north to south. */
  width: number;
  height: number;
  /** The heading of a landing jet, degrees. */
  heading: number;
  /** Unit landing direction. */
  dir: Point;
  threshold: Point;
  runwayEnd: Point;
  /** Five approach lights, nearest the runway first. */
  lights: Point[];
  /** Where the airfield meets the road. */
  gate: Point;
  /** The convex outline's four corners, in order. */
  footprint: Point[];
  /** The circle that the terrain flattens. */
  flat: { x: number; y: number; r: number };
  /** The jet's radar has swept it. */
  detected: boolean;
  /** Open for landing. */
  landingEnabled: boolean;
  /** A side mission closed it. */
  closed?: boolean;
  /** Its sector's name and its picture, once the flown world is laid out. */
  islandName?: string;
  sprite?: Sprite;
}
