/**
 * Everything destroyable in the flown world. Each kind of target adds fields to the common record; the fields of
 * a kind stand together below, and its own subsystem explains how they move.
 */

import type { Airport } from "../airfields/airport.js";
import type { Point } from "../geometry.js";
import type { CanyonState } from "../jet/canyon-state.js";
import type { Player } from "../jet/player.js";
import type { CcaDrone, Wingman } from "../sortie/wingman.js";
import type { CompoundType, TargetType, VehicleKey } from "./target-kinds.js";

export type { CompoundType, TargetType, VehicleKey };

/** Units of a side mission that stay through several sorties. */
export type MissionUnit = "ring" | "garrison" | "convoy-sam";

export interface WorldTarget {
  /** Stable: built from its island, type, tag and counter, so that the same ids come back after a load. */
  id: string;
  type: TargetType;
  x: number;
  y: number;
  health: number;
  maxHealth: number;
  alive: boolean;
  /** Dead when the theatre was made or loaded: no blast, no fire. */
  preDestroyed: boolean;
  /** How well the player's radar knows it, 0 to 1. */
  detection: number;

  /** Milliseconds of its last launch or bullet, and of a warship's last cannon round. */
  lastFireTime?: number;
  lastCannonTime?: number;
  /** And of its last report to the enemy's command. */
  reportedAt?: number;
  /** Radians from north, clockwise. */
  rotation?: number;
  turretRotation?: number;
  /** It never fires. */
  unarmed?: boolean;
  /** A round's hit radius, world units. */
  hitR?: number;
  /** Only heavy bombs hurt it. */
  heavyOnly?: boolean;
  /** The island's ammunition storage: while an igloo of it stands, the enemy fires faster. */
  ammoDump?: Compound | null;
  /** A side mission's unit: it belongs to no sector's garrison, and its loss is the side mission's own affair. */
  mission?: MissionUnit | true;
  /** A mission counts on it: it keeps to its way, whoever is reported elsewhere or flies by. */
  onTask?: boolean;
  /** A side mission's unit that we know of. */
  revealed?: boolean;
  /** Its own radar's reach squared, where it has one. */
  radarRangeSq?: number;
  /** Where it heads; its kind says in which measure. */
  heading: number;
  /** An anti-radiation missile took its SAM radar out. */
  samDown?: boolean;
  /** A SAM truck on the move that the jet has passed close to. */
  spotted?: boolean;
  /** The dead target's one-time wreck work is done. */
  wreckInitialized?: boolean;
  /** Ticks for which it still looks whole although it is dead: its fireball has yet to hide it. */
  standing?: number;

  /** On a compound: true; on a compound's part: the compound. */
  compound?: true | Compound;
  /** A compound that waits for its island's terrain. */
  unplaced?: boolean;
  /** A wheeled vehicle's kind. */
  vehicle?: VehicleKey;
  bridge?: true;
}

/** One drive over the road network. */
export interface VehicleRoute {
  /** World points, flat x, y. */
  pts: number[];
  /** Per point the speed factor of the stretch that leads to it. */
  k: number[];
  /** The bridges on the way, in driven order; `i` is the index of the point after one. */
  bridges: { x: number; y: number; i: number }[];
  /** The next point and the next bridge. */
  i: number;
  bi: number;
}

/** A tank or a wheeled vehicle on land. */
export interface LandUnit extends WorldTarget {
  type: "ground" | "sam";
  /** A motor pool sent it in place of a lost vehicle. */
  replacement?: boolean;
  /** The island or sector on whose roads it drives. */
  home?: string;
  garrison?: "patrol" | "base" | "town";
  /** Radius of its patch and the patch's middle, world units. */
  roam?: number;
  homeX?: number;
  homeY?: number;
  /** It stands where it is; a tank's turret still turns. */
  parked?: boolean;
  townPlaced?: boolean;
  /** Radians from east with y south. */
  heading: number;
  /** The number of the road that a vehicle stood on first, in its built piece; null until it has joined one. */
  road?: number | null;
  /** No road was near enough to join. */
  noRoad?: boolean;
  /** The circle that a town vehicle keeps to. */
  leash?: { x: number; y: number; r: number };
  /** Where its turret or boom rests, radians from north; absent: to the front. */
  turretAim?: number;
  /** A SAM truck's state and the ticks that it has spent in it; it stands still, `halted`, unless it is mobile. */
  samState?: "mobile" | "setup" | "sam" | "stow";
  samT?: number;
  halted?: boolean;
  /** Its orders: the route it drives, where that leads, and the point it waits for a route to. */
  route?: VehicleRoute | null;
  goal?: Point | null;
  pendingGoal?: Point | null;
  /** Ticks since it last looked for one, or since it last moved where nobody sees it. */
  waited?: number;
  /** The report it answers: when that was last heard of, ms. */
  answer?: { at: number } | null;
  /** The spot it was sent to and holds. */
  holding?: Point | null;
  /** It stopped on its way to fight, or falls back. */
  fighting?: boolean;
  retreat?: boolean;
  /** It has driven under orders, so the save remembers its place. */
  moved?: boolean;
  /** It drives half its way as soon as it has a route. */
  halfOnPlan?: boolean;
  /** The tank's compass heading and the ticks until its next free one. */
  patrolHeading?: number;
  patrolTimer?: number;
  hullFrame?: number;
  hullFrameTick?: number;
}

/** A warship or a boat: it circles its island or its own point. */
export interface Vessel extends WorldTarget {
  type: "boat" | "ship";
  islandCenterX: number;
  islandCenterY: number;
  /** World units; 0: it holds its spot. */
  patrolRadius: number;
  patrolDir: 1 | -1;
  /** Its circle has been moved clear of land. */
  patrolFitted?: boolean;
  /** It lies on a lake. */
  lake?: boolean;
  /** Direction of travel, radians from east with y south. */
  hd: number;
  /** The spot it was sent to. */
  seaGoal?: Point | null;
  /** It turns until it is on its course; then it holds that for so many ticks at least. */
  turning?: boolean;
  turnCool?: number;
  /** When it looks at the coast, in ticks of its turn, and how far the last look bent its course, radians. */
  avoidAt?: number;
  coastOff?: number;
  /** The side to which it must turn there, 1 or −1; 0: the shorter way. */
  coastTurn?: number;
  /** It heads for land close by, and so sails at a share of its speed: from 1 down. */
  isBeforeLand?: boolean;
  pace?: number;
  /** Since it first steered. */
  helm?: Helm;
}

/** What a hull is about to do, as the others see it. */
export interface Helm {
  /** The course that it turns onto or holds, radians. */
  course: number;
  /** The one that it would sail if there were no others. */
  wanted: number;
  /** World units a tick, before `pace`. */
  speed: number;
  /** It holds the course to keep clear of others, or slows down for them. */
  isEvading: boolean;
  isSlow: boolean;
}

/** A place that a fighter was sent to, until a time of the monotonic clock, ms. */
export interface FighterVector extends Point {
  until: number;
}

/** A fighter on its way from its shelter into the air. */
export interface GroundRun {
  phase: "taxi" | "lineup" | "roll";
  /** From the shelter's door to the runway's centre line, and the number of the point that it heads for. */
  path: Point[];
  i: number;
  /** World units a tick. */
  v: number;
  /** How much of its climb it has behind it: 0 on the ground to 1 flying. */
  k: number;
  /** Of its takeoff, compass degrees. */
  rwHeading: number;
  /** The point of the ground below it while it rolls and climbs. */
  gx: number;
  gy: number;
}

export interface EnemyFighter extends WorldTarget {
  type: "fighter";
  /** Compass degrees. */
  heading: number;
  /** Its point and heading one tick ago. */
  prevX: number;
  prevY: number;
  prevHeading: number;
  /** Drawn bank, degrees, positive with the right wing down; and how far its afterburner has spooled, 0 to 1. */
  bank: number;
  ab: number;
  /** How deep it is in the canyon. */
  cy?: CanyonState;
  /** The circle on which it patrols, world units. */
  islandCenterX: number;
  islandCenterY: number;
  patrolRadius: number;
  /** The island's early-warning radar: while it stands, the fighter comes from farther away. */
  station?: Compound | null;
  /** An interceptor, or one that becomes one at a launch. */
  fast?: boolean;
  fastSlot?: boolean;

  /** Whom it is after, and whether it attacks. */
  quarry?: Player | Wingman | CcaDrone | null;
  isEngaging?: boolean;
  vector?: FighterVector | null;
  /** Its run at its prey, and the ticks that it has turned with it near by, or been on its way out. */
  pass?: { isOut: boolean; ticks: number };
  /** While it breaks away from a missile: the side, and the ticks until it changes. */
  evade?: { side: 1 | -1; flip: number } | null;
  /** A side mission's raider after the tanker (true) or the carrier, and its speed in world units a tick. */
  raid?: boolean | "carrier";
  raidSpeed?: number;

  /** The shelter that it waits in, and its airfield. */
  shelter?: CompoundPart | null;
  airfield?: Airport;
  /** Set while it taxies, takes off or climbs. */
  ground?: GroundRun | null;
  /** Ticks left until a scrambled fighter flies home; absent on patrol. */
  sortieLeft?: number | null;
  /** The field that it is flying home to. */
  rtbTo?: Airport | null;
}

/** An attack drone, or a missile that can be shot down like one: both fly low. */
export interface LowDrone extends WorldTarget {
  type: "drone";
  /** Compass degrees. */
  heading: number;
  /** Its point one tick ago. */
  prevX: number;
  prevY: number;
  /** It ended in its target and not by our fire. */
  spent?: boolean;
}

/** An enemy installation. It takes no damage itself and falls with its last part. */
export interface Compound extends WorldTarget {
  type: CompoundType;
  compound: true;
  /** One of 16 headings drawn at generation. */
  frameIndex: number;
  /** It belongs to the military base, whose parts are joined by roads. */
  base?: boolean;
  /** It stands on an airfield: that field's id, and how far round its centre the ground is its own, world units. */
  airport?: string;
  clearR?: number;
  /** Its way to the runway, and where a shelter row's meets it: world units from the threshold. */
  taxiway?: { kind: "taxiway"; pts: number[] };
  entry?: { along: number };
  /** A row of shelters that a detection woke: until when, ms, and where it sends its fighters. */
  alertUntil?: number;
  vector?: Point | null;
  parts: CompoundPart[];
  decor: CompoundDecor[];
  /** A multiple of 45, and the same in radians. */
  rotDeg: number;
  rot: number;
  /** Where a road meets it. */
  gate?: Point;
  lake?: boolean;
}

/** Where a thing of a compound's layout stands: metres from the centre, its front's angle, and on the map. */
export interface CompoundPlace {
  lx: number;
  ly: number;
  yaw: number;
  /** Metres above the ground, for a part on a roof. */
  z: number;
  x: number;
  y: number;
  /** The front's map angle, radians. */
  front: number;
  /** Hull frame. */
  j: number;
}

export interface CompoundDecor extends CompoundPlace {
  key: string;
}

export interface CompoundPart extends WorldTarget, CompoundPlace {
  type: "part";
  part: string;
  role: string;
  compound: Compound;
  fuel?: boolean;
  /** An igloo whose chain detonation is on its way. */
  chaining?: boolean;
  /** A shelter's fighters: the one at the door and those behind it. */
  fighter?: EnemyFighter | null;
  queue?: EnemyFighter[];
}

/** A road bridge from bank a to bank b. Optional: its sector clears without it. */
export interface BridgeTarget extends WorldTarget {
  type: "bridge";
  bridge: true;
  /** Its road's kind and half width. */
  kind: string;
  hw: number;
  islandName: string;
  ax: number;
  ay: number;
  bx: number;
  by: number;
  len: number;
  /** Where the latest blast hit it. */
  lastHit?: Point;
}

/** One of the enemy's, and not an aircraft of ours or a decoy. */
export function isWorldTarget(thing: object): thing is WorldTarget {
  return "detection" in thing;
}

export function isPart(target: WorldTarget): target is CompoundPart {
  return target.type === "part";
}

export function isBridge(target: WorldTarget): target is BridgeTarget {
  return target.type === "bridge";
}

/** What a target belongs to: a part to its compound, everything else to itself. */
export function siteOf(target: WorldTarget): WorldTarget {
  return isPart(target) ? target.compound : target;
}

/** A compound still has the radar that it watches by. */
export function radarStands({ parts }: Compound): boolean {
  return parts.some(({ role, alive }) => role === "radar" && alive);
}

/** A compound that waits for its island's ground has no place yet, and neither have its parts. */
export function isPlaced(target: WorldTarget): boolean {
  return !siteOf(target).unplaced;
}
