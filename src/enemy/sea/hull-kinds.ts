/** What tells the enemy's hulls apart: how they are drawn, steer, churn the water and burn. */

import type { Texture } from "pixi.js";
import { SHIP_SCALE } from "../../core/constants.js";
import { DEGREE } from "../../core/geometry.js";
import {
  BOAT_SPRITE_DATA,
  boatAtlasTextures,
  SHIP_SPRITE_DATA,
  shipAtlasTextures,
} from "../../core/pictures/sprite-registry.js";
import type { Vessel } from "../../core/world/world-target.js";

interface HullKind {
  /** World units to a pixel of its pictures: one for each heading, with the named points on each. */
  scale: number;
  textures: readonly Texture[];
  points: typeof BOAT_SPRITE_DATA;
  /** Radians a tick, and ticks from one turn to the next. */
  turnRate: number;
  turnRest: number;
  /** Clearance that it needs either side of its circle, world units. */
  margin: number;
  /** How long its wake is, world units. */
  wake: number;
  /** Chance of a patch of foam per tick. */
  foamRate: number;
  /** Size of the fire on a wreck that breaks in half, and on one that rolls over. */
  breakFire: number;
  rollFire: number;
}

const BOAT_MARGIN = 110;

export const HULL_KINDS: Readonly<Record<Vessel["type"], HullKind>> = {
  boat: {
    scale: 1,
    textures: boatAtlasTextures,
    points: BOAT_SPRITE_DATA,
    turnRate: 0.1 * DEGREE,
    turnRest: 120,
    margin: BOAT_MARGIN,
    wake: 3150,
    foamRate: 0.18,
    breakFire: 16,
    rollFire: 18,
  },
  ship: {
    scale: SHIP_SCALE,
    textures: shipAtlasTextures,
    points: SHIP_SPRITE_DATA,
    turnRate: 0.05 * DEGREE,
    turnRest: 240,
    margin: BOAT_MARGIN * SHIP_SCALE,
    wake: 6300,
    foamRate: 0.3,
    breakFire: 26,
    rollFire: 30,
  },
};
