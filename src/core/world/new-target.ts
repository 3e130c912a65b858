/**
 * Every target is made here, with every field that any kind of target may have. The game goes through thousands of them
 * many times a frame, and records that are all alike are read several times faster.
 */

import type {
  BridgeTarget,
  Compound,
  CompoundPart,
  EnemyFighter,
  LandUnit,
  LowDrone,
  Vessel,
  WorldTarget,
} from "./world-target.js";

type FieldsOf<Kind> = Kind extends unknown ? keyof Kind : never;
type TargetField = FieldsOf<
  LandUnit | Vessel | EnemyFighter | LowDrone | Compound | CompoundPart | BridgeTarget
>;

/** A field that a kind does not have, or does not have yet. */
const NONE = undefined;
/**
 * For a number that is whole until some tick in flight: its first fraction would change the form of every target at once,
 * which took that tick 10 ms.
 */
const FRACTION = 0.5;

/** A bridge's fields come after the others: a record that is written out with 128 fields or more is slower to change. */
const OF_BRIDGES = ["kind", "hw", "islandName", "ax", "ay", "bx", "by", "len", "lastHit"] as const;
type OfBridges = (typeof OF_BRIDGES)[number];

/** Written out for each target: a copy of a record is slower to change. */
const unmade = (): Record<Exclude<TargetField, OfBridges>, unknown> => ({
  id: "",
  type: "ground",
  x: 0,
  y: 0,
  health: FRACTION,
  maxHealth: 0,
  alive: true,
  preDestroyed: false,
  detection: FRACTION,
  lastFireTime: FRACTION,
  lastCannonTime: FRACTION,
  rotation: 0,
  turretRotation: 0,

  // Every tick asks every target for these and the ones above: together in memory they are read much faster.
  vehicle: NONE,
  compound: NONE,
  unplaced: NONE,
  mission: NONE,
  unarmed: NONE,
  radarRangeSq: NONE,
  route: NONE,
  pendingGoal: NONE,
  answer: NONE,
  parked: NONE,
  halted: NONE,

  bridge: NONE,
  revealed: NONE,
  hitR: NONE,
  heavyOnly: NONE,
  ammoDump: NONE,
  samDown: NONE,
  spotted: NONE,
  wreckInitialized: NONE,
  standing: NONE,
  heading: FRACTION,
  reportedAt: NONE,

  home: NONE,
  garrison: NONE,
  replacement: NONE,
  townPlaced: NONE,
  roam: NONE,
  homeX: NONE,
  homeY: NONE,
  patrolHeading: FRACTION,
  patrolTimer: NONE,
  hullFrame: NONE,
  hullFrameTick: NONE,
  road: NONE,
  noRoad: NONE,
  leash: NONE,
  turretAim: NONE,
  goal: NONE,
  waited: NONE,
  samState: NONE,
  samT: NONE,
  fighting: NONE,
  holding: NONE,
  retreat: NONE,
  onTask: NONE,
  moved: NONE,
  halfOnPlan: NONE,

  islandCenterX: NONE,
  islandCenterY: NONE,
  patrolRadius: NONE,
  patrolDir: NONE,
  patrolFitted: NONE,
  lake: NONE,
  hd: FRACTION,
  seaGoal: NONE,
  turning: NONE,
  turnCool: NONE,
  avoidAt: NONE,
  coastOff: FRACTION,
  coastTurn: NONE,
  isBeforeLand: NONE,
  pace: FRACTION,
  helm: NONE,

  prevX: FRACTION,
  prevY: FRACTION,
  prevHeading: FRACTION,
  bank: FRACTION,
  ab: FRACTION,
  cy: NONE,
  spent: NONE,
  station: NONE,
  fast: NONE,
  fastSlot: NONE,
  quarry: NONE,
  isEngaging: NONE,
  vector: NONE,
  pass: NONE,
  evade: NONE,
  raid: NONE,
  raidSpeed: NONE,
  shelter: NONE,
  airfield: NONE,
  ground: NONE,
  sortieLeft: NONE,
  rtbTo: NONE,

  frameIndex: NONE,
  base: NONE,
  airport: NONE,
  clearR: NONE,
  taxiway: NONE,
  entry: NONE,
  alertUntil: NONE,
  parts: NONE,
  decor: NONE,
  rotDeg: NONE,
  rot: NONE,
  gate: NONE,

  part: NONE,
  role: NONE,
  lx: NONE,
  ly: NONE,
  yaw: NONE,
  z: NONE,
  front: NONE,
  j: NONE,
  fuel: NONE,
  chaining: NONE,
  fighter: NONE,
  queue: NONE,
});

/** What every new target has, so that no kind need bring it. */
type Attitude = Pick<EnemyFighter, "heading" | "prevX" | "prevY" | "prevHeading" | "bank" | "ab"> &
  Pick<Vessel, "hd">;

export function newTarget<Target extends Partial<WorldTarget>>(fields: Target): Target & Attitude {
  const target = unmade() as Record<TargetField, unknown>;
  for (const field of OF_BRIDGES) target[field] = NONE;
  target.health = target.detection = 0;
  target.patrolHeading = target.bank = target.ab = target.coastOff = 0;
  target.pace = 1;
  // Never yet, which the first minute of a run must not take for "just now".
  target.lastFireTime = target.lastCannonTime = -Infinity;
  const { x = 0, y = 0, rotation = 0, heading = rotation - Math.PI / 2 } = fields;
  target.prevX = x;
  target.prevY = y;
  // A land unit heads where its hull points, and so does a vessel, whose rotation is measured from east.
  target.heading = target.prevHeading = heading;
  target.hd = rotation;
  return Object.assign(target as typeof target & Attitude, fields);
}
