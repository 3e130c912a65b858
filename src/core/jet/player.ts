/** The player's jet: one record, restored at every sortie's start but for its loadout and selections. */

import type { Airport } from "../airfields/airport.js";
import { JET_FRAME_PX, JET_GROUND_SCALE, SPRITE_ANGLES } from "../constants.js";
import type { Point } from "../geometry.js";
import { CM_STOCK } from "../sortie/weapon-constants.js";
import type { WorldTarget } from "../world/world-target.js";
import type { Maneuver } from "./maneuver.js";
import { START_WORLD_X, START_WORLD_Y } from "./start-point.js";

/** The steering input: the device that steered last owns the turn. */
export interface TurnState {
  isTurning: boolean;
  /** Milliseconds of the monotonic clock. */
  startTime: number;
  direction: "" | "left" | "right";
  lastInputSource: "keyboard" | "gamepad";
}

/** Positions are world units, speeds world units a tick (× 40 = knots), headings compass degrees. */
export interface Player {
  /** The frame's top-left corner on the map; the centre lies half of `width` × `visualScale` further. */
  x: number;
  y: number;
  prevX: number;
  prevY: number;
  /** Speed at military power, at full afterburner, and now. */
  forwardSpeed: number;
  afterburnerSpeed: number;
  currentSpeed: number;
  /** How far the afterburner has spooled, 0 to 1, and its switch. */
  afterburnerIntensity: number;
  isAfterburning: boolean;
  baseTurnRate: number;
  /** The sprite frame's size, px. */
  width: number;
  height: number;
  heading: number;
  prevHeading: number;
  /** Degrees, positive with the left wing down: the way the turn goes. */
  bankAngle: number;
  targetBank: number;
  maneuver: Maneuver | null;
  turnState: TurnState;
  /** The heading frame drawn. */
  currentFrame: number;
  /** The load aboard, the cannon first: names, rounds left and the short names shown, in one order. */
  weapons: string[];
  weaponQuantities: number[];
  weaponShortNames: string[];
  selectedWeaponIndex: number;
  /** Pounds. */
  fuel: number;
  maxFuel: number;
  health: number;
  maxHealth: number;
  /** Out of health or fuel and going down; `isFlameout`: because the tank ran dry. */
  isCrashing: boolean;
  isFlameout: boolean;
  /** The throttle pulled back, and how far, 0 to 1. */
  isAirBraking: boolean;
  airBrakeIntensity: number;
  isExploded: boolean;
  ejected: boolean;
  /** Ticks since the health ran out. */
  crashTick: number;
  crashDialogueQueued: boolean;
  /** Drawn opacity, 0 gone. */
  alpha: number;
  visualScale: number;
  /** Height as a share of the flying height. */
  shadowOffsetMultiplier: number;
  shadowScale: number;
  isRefueling: boolean;
  selectedWaypointIndex: number;
  isHoldingFlares: boolean;
  lastFlareTime: number;
  isLanding: boolean;
  landingProgress: number;
  /** The frame is set by the takeoff or landing, not by the heading. */
  isForcedSprite: boolean;
  landingStartX: number;
  landingStartY: number;
  /** On deck or runway before and during the roll. */
  isTakingOff: boolean;
  takeoffProgress: number;
  isTakeoffStarted: boolean;
  takeoffStartTime: number;
  isClimbing: boolean;
  climbProgress: number;
  /** 0 up to 1 down, and where the gear is going. */
  gear: number;
  gearTarget: number;
}

/** A share of the landing glide and how far the throttle is pulled back there, 1 idle. */
export type ThrottleKnot = readonly [progress: number, pulledBack: number];

/** Fields that outlive a sortie's restore: each is set by its own subsystem. */
export interface PlayerExtras {
  /** The takeoff or landing is on an airfield, and which. */
  isLandingAtAirport: boolean;
  airportTarget: Airport | null;
  airportLandingStartX: number;
  airportLandingStartY: number;
  landingRolloutProgress: number;
  landingTicks: number;
  /** How the throttle is worked on the glide; null: no landing yet. */
  landingEngine: readonly ThrottleKnot[] | null;
  /** The runway's centre line, held during the climb-out. */
  climbLine: (Point & { heading: number; lift: number }) | null;
  /** Shares of a full tank: what it takes to reach a landing place, and the earlier call. */
  bingoFuel: number;
  jokerFuel: number;
  /** Master disarm: near home, on deck and runway, and on the tanker's drogue. */
  disarmed: boolean;
  /** The automatic gun fired last tick. */
  autoGun: boolean;
  flaresWasHeld: boolean;
  gunTargets: WorldTarget[];
  /** Ticks until the countermeasure programme's chaff, and until it ends. */
  chaffIn: number;
  cmBusy: number;
  flares: number;
  chaff: number;
  /** The refuelling probe, 0 in to 1 out. */
  probeOut: number;
}

function newJet(): Player {
  return {
    x: START_WORLD_X,
    y: START_WORLD_Y,
    prevX: START_WORLD_X,
    prevY: START_WORLD_Y,
    forwardSpeed: 10,
    afterburnerSpeed: 16,
    currentSpeed: 0,
    afterburnerIntensity: 0,
    isAfterburning: false,
    baseTurnRate: 0.01,
    width: JET_FRAME_PX,
    height: JET_FRAME_PX,
    heading: 357,
    prevHeading: 357,
    bankAngle: 0,
    targetBank: 0,
    maneuver: null,
    turnState: { isTurning: false, startTime: 0, direction: "", lastInputSource: "keyboard" },
    currentFrame: SPRITE_ANGLES.indexOf("343"),
    weapons: ["25MM CANNON"],
    weaponQuantities: [180],
    weaponShortNames: ["CANNON"],
    selectedWeaponIndex: 0,
    fuel: 19_250,
    maxFuel: 19_250,
    health: 100,
    maxHealth: 100,
    isCrashing: false,
    isFlameout: false,
    isAirBraking: false,
    airBrakeIntensity: 0,
    isExploded: false,
    ejected: false,
    crashTick: 0,
    crashDialogueQueued: false,
    alpha: 1,
    visualScale: JET_GROUND_SCALE,
    shadowOffsetMultiplier: 0,
    shadowScale: 0.64,
    isRefueling: false,
    selectedWaypointIndex: 0,
    isHoldingFlares: false,
    lastFlareTime: 0,
    isLanding: false,
    landingProgress: 0,
    isForcedSprite: true,
    landingStartX: 0,
    landingStartY: 0,
    isTakingOff: true,
    takeoffProgress: 0,
    isTakeoffStarted: false,
    takeoffStartTime: 0,
    isClimbing: false,
    climbProgress: 0,
    gear: 1,
    gearTarget: 1,
  };
}

export const player: Player & PlayerExtras = {
  ...newJet(),
  isLandingAtAirport: false,
  airportTarget: null,
  airportLandingStartX: 0,
  airportLandingStartY: 0,
  landingRolloutProgress: 0,
  landingTicks: 0,
  landingEngine: null,
  climbLine: null,
  bingoFuel: 0,
  jokerFuel: 0,
  disarmed: false,
  autoGun: false,
  flaresWasHeld: false,
  gunTargets: [],
  chaffIn: 0,
  cmBusy: 0,
  flares: CM_STOCK,
  chaff: CM_STOCK,
  probeOut: 0,
};

/** What a new sortie keeps: the loadout and the selections. */
const PLAYER_KEEP = [
  "weapons",
  "weaponQuantities",
  "weaponShortNames",
  "selectedWeaponIndex",
  "selectedWaypointIndex",
] as const satisfies readonly (keyof Player)[];

/** Restores the jet for a new sortie: everything of `Player` but the loadout and the selections. */
export function resetPlayerState(): void {
  const fresh: Partial<Player> = newJet();
  for (const field of PLAYER_KEEP) delete fresh[field];
  Object.assign(player, fresh);
}

const HALF_FRAME = JET_FRAME_PX / 2;

/** The jet's centre on the map: the middle of its drawn frame. */
export function playerCentre(): Point {
  const half = player.visualScale * HALF_FRAME;
  return { x: player.x + half, y: player.y + half };
}

/** Puts the jet's centre on a point of the map. */
export function centreJet({ x, y }: Readonly<Point>): void {
  player.x = x - HALF_FRAME * player.visualScale;
  player.y = y - HALF_FRAME * player.visualScale;
}

/** Down on deck or runway at a landing's end: from here on nothing can bring the jet down any more. */
export function hasTouchedDown(): boolean {
  return player.isLanding && player.landingProgress >= 1;
}

/** The gear is as good as up below this, and as good as down above the second. */
const GEAR_UP = 0.15;
const GEAR_DOWN = 0.85;

export function isGearUp(): boolean {
  return player.gear <= GEAR_UP;
}
export function isGearDown(): boolean {
  return player.gear > GEAR_DOWN;
}

/** It goes down, with its pilot aboard or without him. */
export function isJetLost(): boolean {
  return player.isCrashing || player.ejected;
}

/** The jet can be engaged: it is up, manned and whole. */
export function playerEngageable(): boolean {
  return !isJetLost() && player.alpha > 0;
}
