/**
 * The friendly aircraft and their controllers that nobody has built yet, as others call them or will: the wingman and
 * the drones stay at home, the tanker cannot be called, and Magic is silent.
 */

import type { Texture } from "pixi.js";
import type { Point, Pose } from "../core/geometry.js";
import type { Killer } from "../core/sortie/killer.js";
import type { NamedPoint } from "../core/sortie/waypoint.js";
import { type CcaDrone, type DroneId, type DroneState, drones } from "../core/sortie/wingman.js";
import type { WorldTarget } from "../core/world/world-target.js";

// The wingman.
export function wingmanNewSortie(): void {}
export function updateWingman(): void {}
export function drawWingman(_jetSheets?: unknown): void {}
/** Whether her panel belongs to this sortie's HUD. */
export function setWingmanHudVisible(_on: boolean): void {}

/** What the HUD and the pause cockpit show of her. */
export interface WingmanStatus {
  /** One line of text. */
  status: string;
  /** A short name and a count for each weapon she still has. */
  weapons: string[];
  /** Share of a full tank. */
  fuel: number;
  cannon: number;
  health: number;
  down: boolean;
  active: boolean;
  /** She belongs to this sortie's HUD. */
  present: boolean;
}
const atHome: WingmanStatus = {
  status: "",
  weapons: [],
  fuel: 1,
  cannon: 0,
  health: 0,
  down: false,
  active: false,
  present: false,
};
/** One record, filled anew: it is asked every frame. */
export function wingmanStatus(): WingmanStatus {
  return atHome;
}
export function wingmanMenuPress(): void {}
/** The order menu's entries; an empty one sends nothing. */
export function wingmanMenuItems(): string[] {
  return ["", "MQ-25"];
}
/** She is still flying after the lead went down. */
export function wingmanStillOut(): boolean {
  return false;
}
/** Where she flies, or came down, for the campaign map. */
export function sabreOnMap(): Pose | (Point & { down: true }) | null {
  return null;
}
export function wingmanEngage(_target: WorldTarget): void {}
export function wingmanHit(_damage: number): void {}
export function wingmanSawKill(_target: WorldTarget, _killer: Killer): void {}
export function wingmanAreaClear(): void {}

// The player's and the wingman's drones.
export function dronesNewSortie(): void {
  for (const id of ["lead", "wing"] as const) {
    drones[id].state = "off";
    drones[id].weapons = {};
  }
}
export function updateUavs(): void {}
export function drawUavs(): void {}
export function initUavSprites(_page: Texture | null, _data: unknown): void {}
export function initUavPitchSprites(_page: Texture | null, _data: unknown): void {}
const AIRBORNE: ReadonlySet<DroneState> = new Set(["wing", "join", "rtb", "fuel"]);
export function droneAirborne(drone: CcaDrone): boolean {
  return AIRBORNE.has(drone.state);
}
/** The drone that fires this weapon for its leader now. */
export function droneFor(_leader: DroneId, _weapon: string): CcaDrone | null {
  return null;
}
export function droneRounds(_leader: DroneId, _weapon: string): number {
  return 0;
}
/** Where a shot leaves the drone: its drawn centre, and `gx`, `gy` on the ground below. */
export interface DroneLaunch extends Pose {
  gx: number;
  gy: number;
}
/** Takes one round off the drone. */
export function droneTake(drone: CcaDrone, _weapon: string): DroneLaunch {
  return { x: drone.x, y: drone.y, gx: drone.x, gy: drone.y, heading: drone.heading };
}
export function droneHit(_drone: CcaDrone, _damage: number): void {}

// The tanker.
/** Brings the tanker up; `select` makes it the chosen waypoint. */
export function spawnTankerOnDemand(_select = true): void {}
export function updateTanker(): void {}
export function drawTanker(): void {}
export function initTankerSprites(_page: Texture | null, _data: unknown, _probe: ProbePoints | null): void {}
/** The refuelling probe's root and tip [x, y] in each of the jet's frames, px. */
export type ProbePoints = Record<"base" | "tip", readonly (readonly [x: number, y: number])[]>;
/** While the jet hangs on the drogue: its place, speed and fuel. */
export function holdOnTanker(): void {}
export function tankerOnScreen(): boolean {
  return false;
}
export function tankerHit(_damage: number): void {}

// Jolly One, the rescue helicopter.
export function jollySave(): Record<string, unknown> | null {
  return null;
}
export function jollyLoad(_saved: unknown): void {}
export function jollyInAir(): (Pose & { phase: string }) | null {
  return null;
}
/** Neither a rescue nor another cover flight is under way. */
export function coverJollyFree(): boolean {
  return true;
}
/** The base he flies from, and how far the survivor is from it, world units. */
export interface CoverFlight {
  base: string;
  dist: number;
}
export function coverJollyStart(_x: number, _y: number, pickup: () => void): CoverFlight {
  pickup();
  return { base: "", dist: 0 };
}
export interface CoverJollyInfo {
  phase: "lift" | "out" | "hold" | "in" | "hover" | "back" | "land";
  /** To the survivor, world units, and seconds at his speed. */
  dist: number;
  eta: number;
  cleared: boolean;
}
export function coverJollyInfo(): CoverJollyInfo | null {
  return null;
}
export function coverJollyClear(): void {}
export function coverJollyAbort(): void {}
export function coverJollyNewSortie(): void {}

// Magic, who watches the sky, and the ship's own guns.
export function magicAreaClear(): void {}
export function magicSawKill(_target: WorldTarget, _killer: Killer): void {}
export function updateDaverGuns(): void {}
/** The ship's own fight at sea: its waypoint on the nearest enemy hull. */
export function surfaceWaypoint(): NamedPoint | null {
  return null;
}
