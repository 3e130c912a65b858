/** Her attacks: how she runs in at each kind of target, when each weapon goes, and what she does when the target is gone. */

import { weaponNamed } from "../../core/arsenal/arsenal.js";
import { CANNON } from "../../core/arsenal/guns-and-bombs.js";
import { between } from "../../core/chance.js";
import { PIXELS_PER_MILE, SHADOW_OFFSET } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { type Assignment, wingman } from "../../core/sortie/wingman.js";
import { warTime } from "../../core/time/clock.js";
import { offNose } from "../../core/world/target-heading.js";
import { hasRadar } from "../../core/world/target-kinds.js";
import { projectiles } from "../../core/world/world-lists.js";
import type { EnemyFighter, LowDrone, WorldTarget } from "../../core/world/world-target.js";
import { bodyOf, fireWeapon, gbuRange, lockOn, wingmanShooter } from "../../weapons/index.js";
import { ROUND_SPEED } from "../../weapons/trigger/cannon-round.js";
import { BURNER, circleAt, HARDEST } from "../performance.js";
import { moveOn, steerTo } from "../steering.js";
import { airMissiles, arm, groundWeapon, hasWeaponFor } from "./arms.js";
import {
  armInFlight,
  COUNT_EVERY,
  flyEgress,
  flyRetreat,
  flySeadRun,
  isTooHot,
  startEgress,
  startRetreat,
  startSeadRun,
} from "./breaks.js";
import { callFind } from "./radar-sweep.js";
import { answer, answerLater, tell } from "./radio.js";
import { nextFind, resumeSeadSweep } from "./search.js";
import { awaitVerdict } from "./shot-verdicts.js";
import { distanceTo, isAirFoe, isClean, isOpenToHer, pickTarget } from "./targets.js";
import { beginTask, isWithLead } from "./tasks.js";

/** Speeds of a run at an aircraft and at the ground, units a tick, and how hard the burner pushes a run at a radar. */
const AIR_RUN = 13;
const GROUND_RUN = 11;
const RADAR_PUSH = 0.04;
/**
 * Nearer than this she fights an aircraft in the turn: slowly while it is off her nose, for a slow jet turns inside a fast
 * one, and then from behind, faster than it by one unit a tick for so many world units between them.
 */
const DOGFIGHT = { reach: 3 * PIXELS_PER_MILE, off: 12, slow: 7.5, closing: 350 } as const;
/** Between two missiles or guided bombs, and two free-fall bombs, ms. */
const NEXT_SHOT = 2500;
const NEXT_BOMB = 1200;
/** She fires within so many degrees of the nose. */
const OFF_NOSE = { radarMissile: 30, heatSeeker: 50, missile: 45, guidedBomb: 40, bomb: 15 } as const;
/** Radar missiles need room, and after one she breaks hard, degrees. */
const TOO_CLOSE = 1.5 * PIXELS_PER_MILE;
const HARD_BREAK = [90, 120] as const;
/** A target farther off the nose is beside her, degrees. */
const BESIDE = 50;
/** A free-fall bomb goes between these distances before the target; nearer than the last she has flown over it. */
const BOMB_GATE = { far: 700, near: 350, over: 250 } as const;
const BOMB_MISS = 35;
/** Her gun: from how far, how exactly, and for how long she fires it, ticks. */
const GUN = { reach: PIXELS_PER_MILE, offAir: 10, offGround: 8, burst: 60 } as const;
/** She calls her shots at the ground no more often than this, s. */
const GROUND_CALLS = 30;
/** She says that she rejoins once the last blast has settled, ms. */
const REJOIN_CALL = 2500;

let ticks = 0;

/** Before she flies on: whether the attack still makes sense, and the next target once one is gone. */
export function considerAttack(): void {
  const assignment = wingman.task as Assignment;
  if (wingman.searchAttack) callFind();
  if (wingman.egress || wingman.seadRetreat) return;
  if (++ticks % COUNT_EVERY === 0 && isTooHot()) {
    startRetreat();
    return;
  }
  if (wingman.seadRun?.phase === "loiter" && !armInFlight()) {
    wingman.seadRun = null;
    wingman.target = null;
  }
  const { target } = wingman;
  if (target && isOpenToHer(target) && hasWeaponFor(assignment, target)) return;
  if (wingman.searchAttack) nextFind(wingman.searchAttack);
  else takeNext(assignment);
}

function takeNext(assignment: Assignment): void {
  const next = pickTarget(assignment, true);
  if (next && hasWeaponFor(assignment, next)) {
    wingman.target = next;
    return;
  }
  if (next) {
    wingman.standing = null;
    beginTask("join");
    answer("winchester");
    return;
  }
  if (assignment === "sead" && resumeSeadSweep()) return;
  wingman.standing = assignment;
  beginTask("join");
  // She also leaves what is left when the lead flies away from it.
  answerLater(REJOIN_CALL, `rejoin_${assignment}`, () => isWithLead() && isClean(assignment));
}

export function flyAttack(): void {
  const { target, egress, seadRun, seadRetreat } = wingman;
  if (seadRetreat) flyRetreat(seadRetreat);
  else if (egress) flyEgress(egress);
  else if (seadRun) flySeadRun(seadRun);
  else if (target && wingman.task !== "air" && isTooTight(target)) flyEgress(startEgress());
  else if (target) {
    runIn(target);
    moveOn(wingman);
    attack(target);
  }
}

/** A target beside her that lies within her turning circle would be circled for ever: she makes room for another run. */
function isTooTight(target: WorldTarget): boolean {
  return (
    distanceTo(pointOver(target)) < 2 * circleAt(wingman.speed) &&
    offNose(wingman, pointOver(target)) > BESIDE
  );
}

/** The point that she must fly through for the ground below her to be the target's. */
const pointOver = ({ x, y }: Readonly<Point>): Point => ({
  x: x - SHADOW_OFFSET.x,
  y: y - SHADOW_OFFSET.y,
});

/** World units a tick. */
function speedOf({ x, y, prevX, prevY }: EnemyFighter | LowDrone): number {
  return Math.hypot(x - prevX, y - prevY);
}

/** Where an aircraft will be once her rounds are there. */
function aheadOf(target: EnemyFighter | LowDrone): Point {
  const { x, y, prevX, prevY } = target;
  const ticks = distanceTo(target) / (ROUND_SPEED + wingman.speed);
  return { x: x + (x - prevX) * ticks, y: y + (y - prevY) * ticks };
}

function chase(target: EnemyFighter | LowDrone): void {
  const aim = aheadOf(target);
  const distance = distanceTo(aim);
  const { reach, off, slow, closing } = DOGFIGHT;
  if (distance > reach) steerTo(wingman, aim, AIR_RUN);
  else if (offNose(wingman, aim) > off) steerTo(wingman, aim, slow, HARDEST);
  else steerTo(wingman, aim, Math.min(AIR_RUN, speedOf(target) + distance / closing));
}

function runIn(target: WorldTarget): void {
  if (isAirFoe(target)) chase(target);
  else if (hasRadar(target) && arm()) {
    wingman.seadAB = true;
    steerTo(wingman, target, BURNER);
    wingman.speed += (BURNER - wingman.speed) * RADAR_PUSH;
  }
  // Bombs fall from the ground below her; the gun is pointed at what she sees.
  else steerTo(wingman, groundWeapon(target) ? pointOver(target) : bodyOf(target), GROUND_RUN);
}

/** Something of hers is on its way to the target, or to the compound that it belongs to. */
function inFlightAt(target: WorldTarget): boolean {
  const site = target.compound ?? target;
  return projectiles.some((shot) => {
    if (!shot.fromWingman) return false;
    if (shot.type === "missile") return shot.target === target || shot.target === site;
    return shot.type === "bomb" && shot.guidedTo === target;
  });
}

/** One shot at the target; false when the trigger refuses it. */
function shoot(weapon: string, target: WorldTarget, call: string): boolean {
  lockOn(wingmanShooter, weapon, target);
  const shot = fireWeapon(wingmanShooter, weapon);
  if (!shot) return false;
  wingman.lastShot = warTime();
  if (wingman.task !== "air") awaitVerdict(shot, target);
  // What flies far is announced; of what falls on the ground the effect is the news.
  if (call === "rifle" || call === "weapon_away") tell(call, { cooldown: GROUND_CALLS });
  else tell(call, { cooldown: 3, priority: 2 });
  return true;
}

function attack(target: WorldTarget): void {
  if (wingman.task === "air") {
    if (!fireAtAircraft(target)) strafe(target);
  } else if (hasRadar(target) && arm()) fireAtRadar(target, arm() as string);
  else {
    const weapon = groundWeapon(target);
    if (weapon) dropOn(target, weapon);
    else strafe(target);
  }
}

function isReady(wait = NEXT_SHOT): boolean {
  return warTime() - wingman.lastShot > wait;
}

function fireAtAircraft(target: WorldTarget): boolean {
  if (!isReady() || inFlightAt(target)) return false;
  const distance = distanceTo(target);
  const off = offNose(wingman, target);
  for (const weapon of airMissiles()) {
    const { reachMi, sight } = weaponNamed(weapon);
    if (distance >= reachMi * PIXELS_PER_MILE) continue;
    if (sight.by === "heat") return off < OFF_NOSE.heatSeeker && shoot(weapon, target, "fox2");
    if (distance <= TOO_CLOSE || off >= OFF_NOSE.radarMissile || !shoot(weapon, target, "fox3")) continue;
    startEgress(...HARD_BREAK);
    return true;
  }
  return false;
}

/** While she carries one of these, a radar gets neither bombs nor the gun. */
function fireAtRadar(target: WorldTarget, weapon: string): void {
  const { reachMi, sight } = weaponNamed(weapon);
  const isInReach = distanceTo(target) < reachMi * PIXELS_PER_MILE;
  const isInCone = "cone" in sight && offNose(wingman, target) < sight.cone;
  if (isInReach && isInCone && !armInFlight() && shoot(weapon, target, "magnum")) startSeadRun();
}

function dropOn(target: WorldTarget, weapon: string): void {
  const { family, reachMi } = weaponNamed(weapon);
  const point = pointOver(target);
  const ahead = Math.hypot(point.x - wingman.x, point.y - wingman.y);
  const off = offNose(wingman, point);
  let hasFired = false;
  if (family === "missile") {
    const isInReach = distanceTo(target) < reachMi * PIXELS_PER_MILE && off < OFF_NOSE.missile;
    hasFired = isInReach && isReady() && !inFlightAt(target) && shoot(weapon, target, "rifle");
  } else if (family === "guided-bomb") {
    const isInReach = ahead < gbuRange(weapon, wingman.speed) && off < OFF_NOSE.guidedBomb;
    hasFired = isInReach && isReady() && !inFlightAt(target) && shoot(weapon, target, "weapon_away");
  } else if (ahead > BOMB_GATE.near && ahead < BOMB_GATE.far && off < OFF_NOSE.bomb && isReady(NEXT_BOMB)) {
    wingmanShooter.aim = {
      x: target.x + between(-BOMB_MISS, BOMB_MISS),
      y: target.y + between(-BOMB_MISS, BOMB_MISS),
    };
    hasFired = shoot(weapon, target, "weapon_away");
  }
  if (hasFired || ahead < BOMB_GATE.over) startEgress();
}

/** Short bursts. After each she comes round again, but stays behind an aircraft. */
function strafe(target: WorldTarget): void {
  const isAir = isAirFoe(target);
  const aim = isAir ? aheadOf(target) : bodyOf(target);
  const isOn =
    wingman.cannon > 0 &&
    distanceTo(aim) < GUN.reach &&
    offNose(wingman, aim) < (isAir ? GUN.offAir : GUN.offGround);
  if (isOn && wingman.burst < GUN.burst) {
    wingman.burst++;
    wingmanShooter.aim = aim;
    fireWeapon(wingmanShooter, CANNON);
  } else if (distanceTo(aim) < BOMB_GATE.over || (wingman.burst > 0 && !isAir)) startEgress();
  else wingman.burst = 0;
}
