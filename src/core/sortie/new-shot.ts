/**
 * Every round and missile is made here, with every field that it may have: the engine changes the numbers of records
 * of one shape in place, and makes an object of each number that it reads from records of many shapes.
 */

import type { Point } from "../geometry.js";
import { projectiles } from "../world/world-lists.js";
import type { Missile, Round } from "./projectile.js";
import { GUN_HIT_P } from "./weapon-constants.js";

/** A field that is set when its moment comes. */
const NOT_YET = undefined;

const blankRound = (): Round => ({
  type: "bullet",
  name: "",
  x: 0,
  y: 0,
  prevX: 0,
  prevY: 0,
  ox: 0,
  oy: 0,
  vx: 0,
  vy: 0,
  lifespan: 0,
  damage: 0,
  hitP: GUN_HIT_P.vehicle,
  isEnemy: false,
  fromWingman: false,
  fromCarrier: false,
  isTracer: false,
  strikesAt: Infinity,
  hasStruck: false,
  evadeRoll: NOT_YET,
  gunHit: NOT_YET,
  abMiss: NOT_YET,
  ricochet: false,
  vyH: 0,
  rvz: 0,
  rg: 0,
});

/** Rounds that are gone. Guns fire dozens a second, and nobody holds on to one. */
const spent: Round[] = [];

/** A round that leaves a muzzle, from the record of a spent one. */
export function newRound(type: Round["type"], muzzle: Readonly<Point>): Round {
  const round = spent.pop() ?? blankRound();
  round.type = type;
  round.x = round.prevX = round.ox = muzzle.x;
  round.y = round.prevY = round.oy = muzzle.y;
  round.isEnemy = false;
  round.fromWingman = false;
  round.fromCarrier = false;
  round.evadeRoll = NOT_YET;
  round.gunHit = NOT_YET;
  round.abMiss = NOT_YET;
  round.ricochet = false;
  round.strikesAt = Infinity;
  round.hasStruck = false;
  return round;
}

/** Takes a shot out of the world, wherever it stands in the list. */
export function removeShot(place: number): void {
  const shot = projectiles[place];
  // By hand: `splice` makes a new list of what it takes out.
  for (let i = place + 1; i < projectiles.length; i++) projectiles[i - 1] = projectiles[i];
  projectiles.pop();
  if (shot.type !== "missile" && shot.type !== "bomb") spent.push(shot);
}

type MissileFields = "name" | "x" | "y" | "vx" | "vy" | "target" | "turnRate" | "lifespan" | "damage";

export function newMissile(fields: Pick<Missile, MissileFields> & Partial<Missile>): Missile {
  const missile: Missile = {
    type: "missile",
    name: "",
    x: 0,
    y: 0,
    prevX: fields.x,
    prevY: fields.y,
    vx: 0,
    vy: 0,
    lifespan: 0,
    damage: 0,
    target: null,
    turnRate: 0,
    hasPlayedAudio: false,
    isEnemy: false,
    fromWingman: false,
    fromCarrier: false,
    origin: NOT_YET,
    pk: false,
    accuracy: NOT_YET,
    strike: false,
    evadeRoll: NOT_YET,
    speed: 0,
    turnShare: 0,
    isOver: false,
    kSped: false,
    flown: 0,
    onTarget: false,
    chaseTurn: 0,
    turnLoad: 0,
    missOn: NOT_YET,
    missLife: NOT_YET,
    failedAccuracyCheck: NOT_YET,
    siteX: Infinity,
    siteY: Infinity,
    vMax: 0,
    accel: 0,
    age: NOT_YET,
    v0: 0,
    coasting: false,
    spent: false,
    tail: 0,
    trailX: 0,
    trailY: 0,
    sabreSeen: false,
    onLead: false,
    defeatCalled: false,
    wingSpiked: false,
    wingFlared: false,
    wingDefeatCalled: false,
  };
  return Object.assign(missile, fields);
}
