/** Makes a side mission's units, brings them into the world and takes them out. */

import { unitHealth } from "../core/campaign/unit-health.js";
import { away, nearestOf, type Point } from "../core/geometry.js";
import { playerCentre } from "../core/jet/player.js";
import { warTime } from "../core/time/clock.js";
import { newTarget } from "../core/world/new-target.js";
import { isSamUnit, TARGET_KINDS } from "../core/world/target-kinds.js";
import { worldTargets } from "../core/world/world-lists.js";
import type {
  EnemyFighter,
  LandUnit,
  MissionUnit,
  VehicleKey,
  WorldTarget,
} from "../core/world/world-target.js";
import { newVehicle, takeOut } from "../enemy/index.js";

let made = 0;

/** Never given twice, in this run or another, however many are made in one moment. */
export function newUnitId(kind: string): string {
  return `msn-${kind}-${Date.now()}-${++made}`;
}

export const healthOf = (type: "fighter" | "boat" | "ship"): number =>
  unitHealth[type] ?? TARGET_KINDS[type].health;

interface NewMissionVehicle extends Point {
  id: string;
  key: VehicleKey;
  sector: string;
  /** Radians from north. */
  rot: number;
  mission?: MissionUnit;
}

/** A vehicle that stands where it is until its tasking moves it. */
export function missionVehicle({ id, key, sector, x, y, rot, mission }: NewMissionVehicle): LandUnit {
  const vehicle = newVehicle(key, id, sector, { x, y }, rot, new Set());
  return Object.assign(vehicle, { parked: true, mission: mission ?? true, revealed: true });
}

interface NewRaider extends Point {
  heading: number;
  /** The circle on which it waits when it has nobody to hunt. */
  circle: Readonly<Point>;
  radius: number;
  raid: EnemyFighter["raid"];
  raidSpeed?: number;
}

/** A fighter of no sector; it holds its fire for a moment. */
export function missionFighter({ x, y, heading, circle, radius, raid, raidSpeed }: NewRaider): EnemyFighter {
  const health = healthOf("fighter");
  return newTarget({
    id: newUnitId("fighter"),
    type: "fighter" as const,
    x,
    y,
    heading,
    health,
    maxHealth: health,
    alive: true,
    preDestroyed: false,
    detection: 1,
    lastFireTime: warTime(),
    mission: true as const,
    revealed: true,
    islandCenterX: circle.x,
    islandCenterY: circle.y,
    patrolRadius: radius,
    raid,
    raidSpeed,
  });
}

export function enterWorld(units: readonly WorldTarget[]): void {
  for (const unit of units) if (!worldTargets.includes(unit)) worldTargets.push(unit);
}

export function leaveWorld(units: readonly WorldTarget[]): void {
  for (const unit of units) takeOut(unit);
}

/** They have been found: from now on everybody sees them. */
export function reveal(units: readonly WorldTarget[]): void {
  for (const unit of units) if (!unit.revealed) Object.assign(unit, { revealed: true, detection: 1 });
  enterWorld(units);
}

export const isAlive = ({ alive }: WorldTarget): boolean => alive;

export const nearestToJet = <T extends Readonly<Point>>(things: readonly T[]): T | null =>
  nearestOf(things, playerCentre());

/** A live launcher stands or drives so near. */
export function isSamNear(at: Readonly<Point>, reach: number): boolean {
  return worldTargets.some((target) => target.alive && isSamUnit(target) && away(target, at) < reach);
}
