/** Fast boats run at the player's ship over open water. */

import { carrierAbsent, missionRank } from "../../core/campaign/mission.js";
import { between, chance } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, DEGREE, nearestOf, type Point } from "../../core/geometry.js";
import { carrierPivotWorld } from "../../core/ship/carrier.js";
import { wingman } from "../../core/sortie/wingman.js";
import { newTarget } from "../../core/world/new-target.js";
import type { Vessel } from "../../core/world/world-target.js";
import { emitVesselWake, moveVessel, steerVessel } from "../../enemy/index.js";
import { landAt } from "../../world/index.js";
import { callRemaining, later, sabre, speak } from "../calls.js";
import { strikesOnePoint, wouldBeSeen } from "../flight-now.js";
import { enterWorld, healthOf, isAlive, leaveWorld, newUnitId } from "../mission-units.js";
import { callRange, isFirst, milesPassed, showRange } from "../range-calls.js";
import { enemySea, hitShip, whyNoShipAttack } from "../ship-attack.js";
import { newTasking, type Outcome, type Placing, type RunningTasking, type TaskingKind } from "../tasking.js";

/** World units a tick: 52 knots, and 44 for the one that is armed. */
const SPEED = 1.3;
const ARMED_SPEED = 1.1;
/** Shares of a patrol boat's health. */
const SMALL_HEALTH = 0.6;
const ARMED_HEALTH = 1.6;
const ARMED_RANK = 6;
/** From the ship, world units: the start, the way that must be free of land for the group, and where one has got through. */
const NEAR = 11.5 * PIXELS_PER_MILE;
const FAR = 13 * PIXELS_PER_MILE;
const APPROACH = 12.25 * PIXELS_PER_MILE;
const HIT = PIXELS_PER_MILE;
/** Either side of the enemy's coast, and of the group's middle, radians. */
const SPREAD = 70 * DEGREE;
const GROUP = 8 * DEGREE;
const APART = 300;
const LEAST = 2;
const GROUP_TRIES = 40;
const BOAT_TRIES = 30;
/** Steps in which a way is looked along, world units; the last ones lie beside the ship, wherever she steams. */
const STEP = 250;
const BESIDE_SHIP = 4;
const AREA_R = 4000;
const COUNTS = ["", "ONE", "TWO", "THREE", "FOUR", "FIVE"];

interface BoatAttack extends RunningTasking {
  units: Vessel[];
  left: number;
}

function isWaterTo(from: Readonly<Point>, to: Readonly<Point>): boolean {
  const steps = Math.ceil(away(from, to) / STEP);
  for (let i = 0; i <= steps - BESIDE_SHIP; i++) {
    const share = i / steps;
    if (landAt(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share)) return false;
  }
  return true;
}

const from = ({ x, y }: Readonly<Point>, angle: number, reach: number): Point => ({
  x: x + Math.cos(angle) * reach,
  y: y + Math.sin(angle) * reach,
});

function* seekApproach(ship: Readonly<Point>): Placing<{ angle: number }> {
  for (let tries = 0; tries < GROUP_TRIES; tries++) {
    const angle = enemySea() + between(-SPREAD, SPREAD);
    if (isWaterTo(from(ship, angle, APPROACH), ship)) return { angle };
    yield "go on";
  }
  return null;
}

function newBoat({ x, y }: Readonly<Point>, ship: Readonly<Point>, isArmed: boolean): Vessel {
  const health = healthOf("boat") * (isArmed ? ARMED_HEALTH : SMALL_HEALTH);
  const heading = Math.atan2(ship.y - y, ship.x - x);
  return newTarget({
    id: newUnitId("boats"),
    type: "boat" as const,
    x,
    y,
    health,
    maxHealth: health,
    alive: true,
    preDestroyed: false,
    detection: 1,
    rotation: heading,
    hd: heading,
    islandCenterX: x,
    islandCenterY: y,
    patrolRadius: 0,
    patrolDir: 1 as const,
    mission: true as const,
    revealed: true,
    unarmed: !isArmed,
  });
}

function* place(): Placing<BoatAttack> {
  if (whyNoShipAttack()) return null;
  const ship = carrierPivotWorld();
  const approach = yield* seekApproach(ship);
  if (!approach) return null;
  const wanted = missionRank() >= 6 ? 5 : missionRank() >= 4 ? 4 : chance() < 0.5 ? 2 : 3;
  const units: Vessel[] = [];
  for (let i = 0; i < wanted; i++) {
    for (let tries = 0; tries < BOAT_TRIES; tries++) {
      const at = from(ship, approach.angle + between(-GROUP, GROUP), between(NEAR, FAR));
      if (wouldBeSeen(at) || units.some((boat) => away(boat, at) < APART) || !isWaterTo(at, ship)) continue;
      units.push(newBoat(at, ship, i === 0 && missionRank() >= ARMED_RANK));
      break;
    }
    yield "go on";
  }
  if (units.length < LEAST) return null;
  enterWorld(units);
  const key = nearestOf(units, ship)!;
  return newTasking<BoatAttack>({
    type: "boats",
    units,
    x: key.x,
    y: key.y,
    r: AREA_R,
    key,
    left: units.length,
  });
}

function sail(boat: Vessel, ship: Readonly<Point>): void {
  boat.detection = 1;
  steerVessel(boat, Math.atan2(ship.y - boat.y, ship.x - boat.x));
  moveVessel(boat, boat.unarmed ? SPEED : ARMED_SPEED);
  emitVesselWake(boat);
}

function tick(tasking: BoatAttack): Outcome | null {
  const ship = carrierPivotWorld();
  const boats = tasking.units.filter(isAlive);
  for (const boat of boats) sail(boat, ship);
  const first = nearestOf(boats, ship);
  if (!first) return { result: "success", lines: ["BOATS DESTROYED"] };
  tasking.key = first;
  tasking.x = first.x;
  tasking.y = first.y;
  if (boats.length < tasking.left) {
    tasking.left = boats.length;
    callRemaining(tasking.left);
  }
  const distance = away(first, ship);
  for (const mile of milesPassed(tasking, distance, [10, 5])) {
    callRange("msn_boats_range", mile);
    showRange(smallBoats.title, `BOATS: ${mile} MI FROM DAVER`);
  }
  if (tasking.units.includes(wingman.target as Vessel) && isFirst(tasking, "engage"))
    sabre("msn_boats_engage", 8);
  if (distance > HIT) return null;
  Object.assign(first, { alive: false, health: 0 });
  leaveWorld(boats);
  return hitShip("msn_boats_hit");
}

export const smallBoats: TaskingKind<BoatAttack> = {
  type: "boats",
  label: "Small boats",
  waypoint: "MSN BOATS",
  title: "SURFACE THREAT",
  rank: 2,
  isAtShip: true,
  isArmed: strikesOnePoint,
  isAbsent: carrierAbsent,
  whyNot: whyNoShipAttack,
  place,
  announce: ({ units }) => ({
    lines: [
      "SINK THE BOATS BEFORE THEY REACH DAVER",
      `${COUNTS[units.length]} FAST BOATS${units.some(({ unarmed }) => !unarmed) ? ", ONE ARMED" : ""}`,
    ],
    event: "msn_boats_task",
  }),
  begun: () => later(5000, () => speak("daver", "msn_boats_alert", 20)),
  tick,
};
