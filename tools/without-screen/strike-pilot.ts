/** A pilot without a screen, who flies whole strikes by the keyboard: takes off, bombs and strafes, comes in to land. */

import type { Airport } from "../../src/core/airfields/airport.js";
import { runwayCoords, runwayPoint } from "../../src/core/airfields/airport-geometry.js";
import { weaponNamed } from "../../src/core/arsenal/arsenal.js";
import { SHADOW_OFFSET } from "../../src/core/constants.js";
import { bearingTo, type Point, turnBetween } from "../../src/core/geometry.js";
import { player, playerCentre } from "../../src/core/jet/player.js";
import { isGameRunning } from "../../src/core/run-flags.js";
import { kindOf } from "../../src/core/world/target-kinds.js";
import { projectiles } from "../../src/core/world/world-lists.js";
import type { WorldTarget } from "../../src/core/world/world-target.js";
import { bombReach } from "../../src/weapons/trigger/bomb-shots.js";
import { flyOneTick } from "./game-in-node.js";
import { hold, letGo, tap } from "./hands.js";

const MINUTE = 3600;
/** Off by less than this, the heading is good enough, degrees. */
const ON_COURSE = 2;
/** Closer than this and not ahead, a target is left behind for so many ticks before the next run at it. */
const TOO_CLOSE = 900;
const RUN_OUT = 240;
const GUN_RANGE = 1400;
/** This near, a point counts as flown over; the jet's circle at full speed may keep it out by the second, world units. */
const OVERHEAD = 400;
const TURN = 2500;
/** A landing's last straight: its length, how wide its gate is, and how far ahead the pilot looks along it. */
const FINAL = 9000;
const GATE_R = 900;
const LOOK_AHEAD = 900;
/** A bomb that falls this close does its work, world units. */
const BOMB_MISS = 50;

/** The point below the jet. */
export function groundPoint(): Point {
  const height = player.shadowOffsetMultiplier;
  const { x, y } = playerCentre();
  return { x: x + SHADOW_OFFSET.x * height, y: y + SHADOW_OFFSET.y * height };
}

/** Turns towards a point; the answer is how far the nose is off it, degrees. */
function steerTo(point: Point, from = groundPoint()): number {
  const off = turnBetween(player.heading, bearingTo(from, point));
  hold("a", off < -ON_COURSE);
  hold("d", off > ON_COURSE);
  return Math.abs(off);
}

/** Full afterburner until the jet has climbed out. */
export function takeOff(eachTick?: () => void): void {
  letGo();
  tap("w");
  for (let tick = 0; tick < MINUTE && (player.isTakingOff || player.isClimbing); tick++) {
    flyOneTick();
    eachTick?.();
  }
  tap("w");
}

/** Flies over a point, or past it as near as the jet's turn lets it come. */
export function flyTo(point: Point, eachTick: () => void): void {
  let nearest = Infinity;
  for (let tick = 0; tick < 10 * MINUTE && isGameRunning && !player.isCrashing; tick++) {
    const from = groundPoint();
    const way = Math.hypot(point.x - from.x, point.y - from.y);
    if (way < OVERHEAD || (nearest < TURN && way > nearest + OVERHEAD)) break;
    nearest = Math.min(nearest, way);
    steerTo(point, from);
    flyOneTick();
    eachTick();
  }
  letGo();
}

/** Guns first, then whatever is nearest. */
function nextTarget(targets: readonly WorldTarget[]): WorldTarget | undefined {
  const { x, y } = groundPoint();
  const cost = (target: WorldTarget): number =>
    Math.hypot(target.x - x, target.y - y) - ("role" in target && target.role === "aa" ? 1e6 : 0);
  return targets.filter(({ alive }) => alive).sort((a, b) => cost(a) - cost(b))[0];
}

/** From where a target is aimed at: what flies is in the jet's own plane. */
function aimFrom(target: WorldTarget): Point {
  return kindOf(target).place === "air" ? playerCentre() : groundPoint();
}

/** One of his own still has its target. */
const isMissileOnItsWay = (): boolean =>
  projectiles.some((shot) => {
    if (shot.type !== "missile" || shot.isEnemy || shot.fromWingman || shot.fromCarrier) return false;
    return !shot.isOver && shot.target !== null;
  });

/** Fires the selected weapon as it is made to be aimed. */
function fireAt(target: WorldTarget, off: number): void {
  const weapon = player.weapons[player.selectedWeaponIndex];
  const { sight } = weaponNamed(weapon);
  const from = aimFrom(target);
  if (sight.by === "funnel") {
    hold(" ", off < 4 && Math.hypot(target.x - from.x, target.y - from.y) < GUN_RANGE);
  } else if ("cone" in sight) {
    // The lock says when. A fighter that breaks from one missile would break from a whole salvo.
    hold(" ", sight.by !== "radar" || !isMissileOnItsWay());
  } else {
    const reach = bombReach(weapon, player.currentSpeed);
    const heading = (player.heading * Math.PI) / 180;
    const x = from.x + Math.sin(heading) * reach;
    const y = from.y - Math.cos(heading) * reach;
    hold(" ", Math.hypot(target.x - x, target.y - y) < BOMB_MISS);
  }
}

function attack(target: WorldTarget, off: number): void {
  // Vehicles are for the gun, as long as it has rounds.
  const [rounds, others = 0] = player.weaponQuantities;
  const takesOther = others > 0 && (target.type !== "ground" || rounds === 0);
  if (player.selectedWeaponIndex !== Number(takesOther)) tap("e");
  fireAt(target, off);
}

/** Attacks until nothing is left of the targets, or of the jet. */
export function strike(targets: readonly WorldTarget[], minutes: number): void {
  let runOut = 0;
  for (let tick = 0; tick < minutes * MINUTE && isGameRunning && !player.isCrashing; tick++) {
    const target = nextTarget(targets);
    if (!target) break;
    if (runOut > 0) runOut--;
    else {
      const from = aimFrom(target);
      const off = steerTo(target, from);
      attack(target, off);
      if (off > 40 && Math.hypot(target.x - from.x, target.y - from.y) < TOO_CLOSE) {
        letGo();
        runOut = RUN_OUT;
      }
    }
    flyOneTick();
  }
  letGo();
}

/** Comes in along the runway's centre line at approach speed, until the runway takes the jet over. */
export function land(field: Airport): void {
  let isOnLine = false;
  for (let tick = 0; tick < 10 * MINUTE && isGameRunning && !player.isLanding; tick++) {
    const from = groundPoint();
    const { along } = runwayCoords(field, from.x, from.y);
    const gate = runwayPoint(field, -FINAL);
    isOnLine ||= Math.hypot(gate.x - from.x, gate.y - from.y) < GATE_R;
    // Past the runway without a landing: round again.
    if (along > 0) isOnLine = false;
    steerTo(isOnLine ? runwayPoint(field, along + LOOK_AHEAD) : gate, from);
    hold("s", isOnLine);
    flyOneTick();
  }
  letGo();
}
