/**
 * A coastal battery's missile: slow, low and bound for the player's ship. He has a minute and a half to find it; within a
 * mile of her the ship's own guns get one try.
 */

import { say } from "../../audio/index.js";
import { between, chance } from "../../core/chance.js";
import { HIGH_Z, PIXELS_PER_MILE } from "../../core/constants.js";
import { bearingTo, type Point, pointAlong, turnTo } from "../../core/geometry.js";
import { isJetLost } from "../../core/jet/player.js";
import { carrier } from "../../core/ship/carrier.js";
import { laterInSortie } from "../../core/time/sortie-waits.js";
import { newTarget } from "../../core/world/new-target.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { LowDrone } from "../../core/world/world-target.js";
import { explode, puff, puffKind } from "../../effects/index.js";
import { showBanner } from "../../hud/index.js";
import { DRONE_LOW, DRONE_SHADOW } from "../drones/low-drone.js";

/** World units a tick, and degrees. */
const ASM_SPEED = 3.6;
const ASM_TURN = 1.5;
const HEALTH = 15;
/** The jet's radar finds it this near, world units. */
const SEEN_FROM = 12 * PIXELS_PER_MILE;
/** Its booster smokes for its first ticks, a puff in every so many. */
const BOOST_TICKS = 120;
const PUFF_EVERY = 3;
/** Where the ship's guns have their one try, how often that is enough, and where a missile strikes, world units. */
export const CIWS_R = PIXELS_PER_MILE;
const CIWS_KILL = 0.5;
const HIT_R = 300;
/** It starts above its canister, world units. */
const CANISTER_TOP = 60;
/** A dead one leaves the world after so many ticks, once its burst is over. */
const GONE_AFTER = 120;

/** A missile as a target that can be shot down, and its flight. */
export interface AntiShipMissile {
  target: LowDrone;
  age: number;
  hasMetGuns: boolean;
  deadTicks: number;
}

const smoke = puffKind({
  z: HIGH_Z * DRONE_LOW,
  vz: 0,
  drag: 0.97,
  s0: 28,
  tint: 0xf4f4f2,
  a: 0.62,
  hold: 0.25,
  wind: 0.8,
  air: true,
});

let launched = 0;

/** Leaves its launcher for a point. */
export function launchMissile(launcher: Readonly<Point>, at: Readonly<Point>): AntiShipMissile {
  const x = launcher.x;
  const y = launcher.y - CANISTER_TOP;
  const target: LowDrone = newTarget({
    id: `asm-${++launched}`,
    type: "drone",
    x,
    y,
    prevX: x,
    prevY: y,
    heading: bearingTo(launcher, at),
    health: HEALTH,
    maxHealth: HEALTH,
    alive: true,
    preDestroyed: false,
    detection: 1,
    mission: true,
    radarRangeSq: SEEN_FROM ** 2,
  });
  worldTargets.push(target);
  explode(launcher.x, launcher.y, "small", { size: 1.2, crater: false, burn: 0 });
  return { target, age: 0, hasMetGuns: false, deadTicks: 0 };
}

export function removeMissile({ target }: AntiShipMissile): void {
  const place = worldTargets.indexOf(target);
  if (place >= 0) worldTargets.splice(place, 1);
}

function burst({ target }: AntiShipMissile, size: number): void {
  target.alive = false;
  explode(target.x, target.y, "air", { size });
}

function smokeBehind({ x, y, heading }: LowDrone): void {
  const tail = pointAlong({ x, y }, heading, -20);
  puff({
    ...smoke,
    x: tail.x + between(-1.5, 1.5),
    y: tail.y + DRONE_SHADOW.y + between(-1.5, 1.5),
    vx: between(-0.125, 0.125),
    vy: between(-0.125, 0.125),
    s1: between(110, 160),
    life: between(2580, 2820),
  });
}

/** She takes no landing any more until the next launch. */
function strikeShip(ship: Readonly<Point>): void {
  carrier.deckClosed = true;
  explode(ship.x + between(-100, 100), ship.y + between(-150, 150), "medium", { onDeck: true });
  // Whoever has ejected looks for no airfield.
  if (isJetLost()) return;
  laterInSortie(800, () => say("msn_carrier_hit", { speaker: "daver", force: true }));
  laterInSortie(1200, () =>
    showBanner("VAMPIRE", ["DAVER HIT — DECK CLOSED", "LAND AT AN OPEN AIRFIELD"], 5000),
  );
}

/** One tick towards the ship; null when she can't be struck any more. False once the missile is gone from the world. */
export function flyMissile(missile: AntiShipMissile, ship: Readonly<Point> | null): boolean {
  const { target } = missile;
  if (!target.alive) {
    if (++missile.deadTicks <= GONE_AFTER) return true;
    removeMissile(missile);
    return false;
  }
  if (!ship) {
    burst(missile, 0.5);
    return true;
  }
  target.prevX = target.x;
  target.prevY = target.y;
  turnTo(target, ship, ASM_TURN);
  Object.assign(target, pointAlong(target, target.heading, ASM_SPEED));
  if (++missile.age <= BOOST_TICKS && missile.age % PUFF_EVERY === 0) smokeBehind(target);
  const away = Math.hypot(ship.x - target.x, ship.y - target.y);
  if (away < CIWS_R && !missile.hasMetGuns) {
    missile.hasMetGuns = true;
    if (chance() < CIWS_KILL) {
      burst(missile, 0.6);
      laterInSortie(600, () => say("asm_ciws", { speaker: "daver", force: true, maxWait: 6 }));
      return true;
    }
  }
  if (away >= HIT_R) return true;
  target.alive = false;
  removeMissile(missile);
  strikeShip(ship);
  return false;
}
