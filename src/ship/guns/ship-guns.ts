/** The ship's own guns: bursts of tracer at the nearest enemy hull, aimed ahead of it. */

import { audio } from "../../audio/index.js";
import { between } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import { newRound } from "../../core/sortie/new-shot.js";
import { projectiles } from "../../core/world/world-lists.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { muzzleFlash } from "../../effects/index.js";
import { bodyOf } from "../../weapons/index.js";
import { awayFromShip, callGuns, followAction, forgetSurfaceAction, scanSea } from "./surface-action.js";

const GUN_R = 3 * PIXELS_PER_MILE;
/** Ticks between two looks, and between the beginnings of two bursts. */
const SCAN_EVERY = 20;
const BURST_EVERY = 150;
/** Rounds in a burst, one every second tick. */
const BURST = 10;
const ROUND_SPEED = 40;
const ROUND_DAMAGE = 2;
/** A round may still hit so many ticks after it should have. */
const OVERSHOOT = 15;
/** Radians to either side. */
const SPREAD = 0.025;
/** From the ship's middle to the guns at her deck's edge, world units. */
const DECK_EDGE = 150;
const FLASH = 22;
const HEARD_WITHIN = 6 * PIXELS_PER_MILE;
const LOUDNESS = 0.35;
const BURST_SECONDS = 0.45;

const guns = { tick: 0, burst: 0, target: null as WorldTarget | null, seenX: 0, seenY: 0 };

export function shipGunsNewSortie(): void {
  Object.assign(guns, { tick: 0, burst: 0, target: null });
  forgetSurfaceAction();
}

function aimAt(target: WorldTarget | null): void {
  if (target === guns.target) return;
  guns.target = target;
  if (!target) return;
  guns.seenX = target.x;
  guns.seenY = target.y;
}

/** On the edge that faces the target, as high as the deck is drawn. */
function muzzleTowards({ x, y }: Readonly<Point>): Point {
  const ship = carrierPivotWorld();
  const angle = Math.atan2(y - ship.y, x - ship.x);
  const lift = (carrier.deckHeightM * carrier.liftPerMetre * carrier.height) / carrier.logicalHeight;
  return { x: ship.x + Math.cos(angle) * DECK_EDGE, y: ship.y + Math.sin(angle) * DECK_EDGE - lift };
}

/** `drift`: how far the target moves in a tick. */
function fireRound(target: WorldTarget, drift: Readonly<Point>): void {
  const muzzle = muzzleTowards(target);
  const body = bodyOf(target);
  const ticks = Math.hypot(body.x - muzzle.x, body.y - muzzle.y) / ROUND_SPEED;
  const aimX = body.x + drift.x * ticks - muzzle.x;
  const aimY = body.y + drift.y * ticks - muzzle.y;
  const angle = Math.atan2(aimY, aimX) + between(-SPREAD, SPREAD);
  const round = newRound("bullet", muzzle);
  round.name = "";
  round.vx = Math.cos(angle) * ROUND_SPEED;
  round.vy = Math.sin(angle) * ROUND_SPEED;
  round.isTracer = guns.burst % 2 === 0;
  round.lifespan = Math.ceil(ticks) + OVERSHOOT;
  round.damage = ROUND_DAMAGE;
  round.fromCarrier = true;
  projectiles.push(round);
  muzzleFlash(muzzle.x, muzzle.y, angle, FLASH);
}

function soundBurst(): void {
  const loudness = LOUDNESS * (1 - awayFromShip(playerCentre()) / HEARD_WITHIN);
  if (loudness > 0) audio.playOneShot("cannon", loudness, false, BURST_SECONDS);
}

function fire(): void {
  const { target } = guns;
  if (!target?.alive) {
    guns.burst = 0;
    aimAt(null);
    return;
  }
  const drift = { x: target.x - guns.seenX, y: target.y - guns.seenY };
  guns.seenX = target.x;
  guns.seenY = target.y;
  if (guns.burst === 0 && guns.tick % BURST_EVERY === 0) guns.burst = BURST;
  if (guns.burst === 0 || guns.tick % 2 !== 0) return;
  if (guns.burst === BURST) soundBurst();
  guns.burst--;
  fireRound(target, drift);
}

/** Each tick. */
export function updateShipGuns(): void {
  if (!carrier.active) return;
  guns.tick++;
  followAction();
  if (guns.tick % SCAN_EVERY === 0) {
    const nearest = scanSea(guns.tick);
    aimAt(nearest && awayFromShip(nearest) <= GUN_R ? nearest : null);
    if (guns.target) callGuns(guns.target);
  }
  fire();
}
