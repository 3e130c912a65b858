/** Every shot in flight, whoever fired it, is one of these records in one list. */

import type { Player } from "../jet/player.js";
import type { Compound, WorldTarget } from "../world/world-target.js";
import type { Particle } from "./particle.js";
import type { Tanker } from "./tanker.js";
import type { CcaDrone, Wingman } from "./wingman.js";

/** What a missile homes on: a target, a compound, a friendly aircraft, or a decoy. */
export type MissileTarget = WorldTarget | Compound | Player | Wingman | CcaDrone | Tanker | Particle;

/** Where a bomblet lands, as an offset from its bomb's aim point, and the target given to it. */
export interface BombletSpot {
  x: number;
  y: number;
  kill: WorldTarget | null;
}

interface ProjectileBase {
  /** World units. Rounds and missiles fly where they are drawn, bombs move on the map. */
  x: number;
  y: number;
  /** Ticks left. */
  lifespan: number;
  damage: number;
  /** The weapon's name. */
  name: string;
  /** Whose it is; a shot with none of these marks is the jet's or the lead drone's. */
  isEnemy?: boolean;
  fromWingman?: boolean;
  fromCarrier?: boolean;
}

interface FlyingShot extends ProjectileBase {
  prevX: number;
  prevY: number;
  /** World units a tick. */
  vx: number;
  vy: number;
  /** The one roll on whether an evading jet is missed. */
  evadeRoll?: boolean;
}

/** A gun round: ours ("bullet") or the enemy's. */
export interface Round extends FlyingShot {
  type: "bullet" | "enemy-bullet";
  isTracer?: boolean;
  /** An enemy round's chance to hit an aircraft it reaches. */
  hitP: number;
  /** Where it was fired: a streak never reaches behind it. */
  ox: number;
  oy: number;
  /** Flown so far, one of ours is seen to strike the ground, world units; infinity once it has. */
  strikesAt: number;
  gunHit?: boolean;
  abMiss?: boolean;
  /** A tracer that bounced: its climb and fall while it does. */
  ricochet?: boolean;
  vyH: number;
  rvz: number;
  rg: number;
}

export interface Missile extends FlyingShot {
  type: "missile";
  target: MissileTarget | null;
  /** Radians a tick. */
  turnRate: number;
  hasPlayedAudio?: boolean;
  /** An enemy missile's launcher. */
  origin?: WorldTarget;
  /** It cannot miss while the radar holds the lock. */
  pk?: boolean;
  /** An anti-radiation missile's chance to hit. */
  accuracy?: number;
  /** Aimed at a whole compound. */
  strike?: boolean;

  // Set while it flies.
  /** World units a tick, as last measured or wanted. */
  speed: number;
  /** Share of its turn rate that it has so far; 0 while it flies straight off the rail. */
  turnShare: number;
  /** A miss has come to its end. */
  isOver?: boolean;
  kSped?: boolean;
  flown: number;
  onTarget?: boolean;
  chaseTurn: number;
  turnLoad: number;
  missOn?: { air: boolean; left: number };
  missLife?: number;
  failedAccuracyCheck?: boolean;
  /** The radar that guides it; infinitely far while there is none. */
  siteX: number;
  siteY: number;
  vMax: number;
  accel: number;
  age?: number;
  v0: number;
  coasting?: boolean;
  spent?: boolean;
  /** From its middle to its tail, world units, once it leaves a trail; and where the trail's last puff lies. */
  tail: number;
  trailX: number;
  trailY: number;
  sabreSeen?: boolean;
  onLead?: boolean;
  defeatCalled?: boolean;
  /** The wingman called it, threw decoys at it, and called it off. */
  wingSpiked?: boolean;
  wingFlared?: boolean;
  wingDefeatCalled?: boolean;
}

export interface Bomb extends ProjectileBase {
  type: "bomb";
  /** The release point on the ground and the impact point. */
  startX: number;
  startY: number;
  targetX: number;
  targetY: number;
  /** What a guided bomb follows. */
  guidedTo?: WorldTarget | null;
  /** From where it was let go to the ground point below, as drawn, world units. */
  dropX: number;
  dropY: number;
  /** The releasing aircraft's, degrees. */
  heading: number;
  /** The whole fall, ticks. */
  maxLifespan: number;
  /** The cluster bomb's canister. */
  hasSplit?: boolean;
  spots?: BombletSpot[];
  gLift?: number;
}

export type Projectile = Round | Missile | Bomb;
