/** Every round and missile in flight begins here. */

import type { Point } from "../geometry.js";
import type { Missile, Round } from "./projectile.js";
import { GUN_HIT_P } from "./weapon-constants.js";

/** A round at its muzzle; whoever fires it says how it flies and what it does. */
export function newRound(type: Round["type"], { x, y }: Readonly<Point>): Round {
  return {
    type,
    name: "",
    x,
    y,
    prevX: x,
    prevY: y,
    ox: x,
    oy: y,
    vx: 0,
    vy: 0,
    lifespan: 0,
    damage: 0,
    hitP: GUN_HIT_P.vehicle,
    strikesAt: Infinity,
    vyH: 0,
    rvz: 0,
    rg: 0,
  };
}

type MissileFields = "name" | "x" | "y" | "vx" | "vy" | "target" | "turnRate" | "lifespan" | "damage";

export function newMissile(fields: Pick<Missile, MissileFields> & Partial<Missile>): Missile {
  return {
    type: "missile",
    prevX: fields.x,
    prevY: fields.y,
    speed: 0,
    turnShare: 0,
    flown: 0,
    chaseTurn: 0,
    turnLoad: 0,
    siteX: Infinity,
    siteY: Infinity,
    vMax: 0,
    accel: 0,
    v0: 0,
    tail: 0,
    trailX: 0,
    trailY: 0,
    ...fields,
  };
}
