/** How she leaves a fight for a moment: out after each pass, away from a radar that she has fired at, and back from too many. */

import { weaponNamed } from "../../core/arsenal/arsenal.js";
import { between, chance } from "../../core/chance.js";
import { type Egress, type SeadRun, wingman } from "../../core/sortie/wingman.js";
import { projectiles } from "../../core/world/world-lists.js";
import { DAMAGE_STAGES } from "../../flight/damage/damage.js";
import { BURNER, CRUISE } from "../performance.js";
import { moveOn, steerAlong } from "../steering.js";
import { arm } from "./arms.js";
import { answer } from "./radio.js";
import { isAirFoe, samsOnRadar } from "./targets.js";
import { beginTask, dropPlans, isAttack } from "./tasks.js";

/** Her speed as she leaves a target, units a tick, and how fast the burner brings her to its own. */
const RUN_OUT = 11;
const BURNER_PUSH = 0.08;
/** She weaves on her way out: radians a tick. */
const WEAVE = 0.09;
/** Turning away from a radar, ticks; then she circles, always so many degrees to the right. */
const TURN_AWAY = 180;
const CIRCLING = 25;
/** So many radars are too many for one jet; they are counted this often, ticks. */
const TOO_HOT = 3;
export const COUNT_EVERY = 20;
/** A missile that has lost its radar still flies past it for so many ticks. */
const STILL_CLOSE = 60;

/** Breaks off to either side by an angle between two, degrees. */
export function startEgress(least = 15, most = 35): Egress {
  const side = chance() < 0.5 ? -1 : 1;
  const isAtGround = wingman.target !== null && !isAirFoe(wingman.target);
  const egress = {
    t: 0,
    len: Math.floor(between(120, 240)) + (isAtGround ? 60 : 0),
    ab: Math.floor(between(50, 80)),
    heading: (wingman.heading + side * between(least, most) + 360) % 360,
    amp: between(10, 20),
    phase: between(0, 2 * Math.PI),
  };
  wingman.egress = egress;
  wingman.burst = 0;
  return egress;
}

export function flyEgress(egress: Egress): void {
  egress.t++;
  const hasBurner = egress.t < egress.ab;
  const weave = Math.sin(egress.phase + WEAVE * egress.t) * egress.amp;
  steerAlong(wingman, egress.heading + weave, hasBurner ? BURNER : RUN_OUT);
  if (hasBurner) wingman.speed += (BURNER - wingman.speed) * BURNER_PUSH;
  moveOn(wingman);
  if (egress.t >= egress.len) wingman.egress = null;
}

/** An anti-radiation missile of hers is on its way. */
export function armInFlight(): boolean {
  return projectiles.some(
    (shot) =>
      shot.type === "missile" &&
      shot.fromWingman === true &&
      weaponNamed(shot.name).madeFor === "radars" &&
      (shot.target !== null || (shot.missLife ?? Infinity) - shot.lifespan < STILL_CLOSE),
  );
}

export function startSeadRun(): void {
  wingman.seadRun = { phase: "turn", t: 0, heading: (wingman.heading + 180) % 360 };
}

export function flySeadRun(run: SeadRun): void {
  if (run.phase === "turn") {
    steerAlong(wingman, run.heading, CRUISE);
    if (++run.t >= TURN_AWAY) run.phase = "loiter";
  } else steerAlong(wingman, wingman.heading + CIRCLING, CRUISE);
  moveOn(wingman);
}

/**
 * Too many launchers for one jet: for one that hunts them without a missile for it, and on any task for one that is
 * badly hit or has nothing left to throw.
 */
export function isTooHot(): boolean {
  const { task, search, health, chaff } = wingman;
  const isHunting = task === "sead" || search?.sead === true;
  const isWeak = health <= DAMAGE_STAGES.black || chaff === 0 || (isHunting && !arm());
  return isWeak && samsOnRadar() >= TOO_HOT;
}

/** She turns about and asks for help. */
export function startRetreat(): void {
  dropPlans();
  beginTask(isAttack(wingman.task) ? wingman.task : "sead");
  wingman.seadRetreat = { heading: (wingman.heading + 180) % 360, t: 0 };
  answer("sead_assist", { priority: 2 });
}

export function flyRetreat(retreat: { heading: number; t: number }): void {
  steerAlong(wingman, retreat.heading, BURNER);
  moveOn(wingman);
  if (++retreat.t % COUNT_EVERY !== 0 || samsOnRadar() >= TOO_HOT) return;
  wingman.standing = null;
  beginTask("join");
}
