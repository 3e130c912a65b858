/** Fighters run in low on the player's ship, slowly enough to be met on the way. */

import { carrierAbsent, missionRank } from "../../core/campaign/mission.js";
import { between } from "../../core/chance.js";
import { PIXELS_PER_MILE, THEATER_SIZE } from "../../core/constants.js";
import { away, bearingTo, DEGREE, nearestOf, type Point } from "../../core/geometry.js";
import { carrierPivotWorld } from "../../core/ship/carrier.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { callRemaining, later, speak } from "../calls.js";
import { hitsAircraft } from "../flight-now.js";
import { enterWorld, missionFighter } from "../mission-units.js";
import { callRange, milesPassed, showRange } from "../range-calls.js";
import { runningTasking } from "../running.js";
import { enemySea, hitShip, whyNoShipAttack } from "../ship-attack.js";
import { newTasking, type Outcome, type Placing, type RunningTasking, type TaskingKind } from "../tasking.js";

/** World units a tick: 200 knots. */
const RAID_SPEED = 5;
/** From the ship, world units: where the raid begins, and where it has got through. */
const START = 45 * PIXELS_PER_MILE;
const HIT = 8 * PIXELS_PER_MILE;
/** Either side of the enemy's coast, radians. */
const SPREAD = 50 * DEGREE;
const TRIES = 20;
const ABREAST = PIXELS_PER_MILE;
const ESCORT_LAG = 3 * PIXELS_PER_MILE;
const ESCORT_RANK = 6;
const AREA_R = 4000;
const MILES = [40, 30, 20, 10];
const COUNTS = ["", "ONE", "TWO", "THREE"];

interface CarrierRaid extends RunningTasking {
  units: EnemyFighter[];
  left: number;
}

const raidersOf = ({ units }: CarrierRaid): EnemyFighter[] =>
  units.filter(({ alive, raid }) => alive && raid === "carrier");

const isOverTheatre = ({ x, y }: Readonly<Point>): boolean =>
  x >= 0 && x <= THEATER_SIZE && y >= 0 && y <= THEATER_SIZE;

/** The map angle from which they come: over the theatre if they can, for nobody may meet them outside. */
function wayIn(ship: Readonly<Point>): number {
  for (let tries = 1; ; tries++) {
    const from = enemySea() + between(-SPREAD, SPREAD);
    const start = { x: ship.x + Math.cos(from) * START, y: ship.y + Math.sin(from) * START };
    if (isOverTheatre(start) || tries === TRIES) return from;
  }
}

function* place(): Placing<CarrierRaid> {
  if (whyNoShipAttack()) return null;
  const ship = carrierPivotWorld();
  const from = wayIn(ship);
  const fighter = (out: number, across: number, raid: EnemyFighter["raid"]): EnemyFighter => {
    const x = ship.x + Math.cos(from) * out - Math.sin(from) * across;
    const y = ship.y + Math.sin(from) * out + Math.cos(from) * across;
    const heading = (bearingTo({ x, y }, ship) + 360) % 360;
    const raidSpeed = raid ? RAID_SPEED : undefined;
    return missionFighter({ x, y, heading, circle: ship, radius: AREA_R, raid, raidSpeed });
  };
  const left = missionRank() >= 4 ? 3 : 2;
  const units = Array.from({ length: left }, (_, i) =>
    fighter(START, (i - (left - 1) / 2) * ABREAST, "carrier"),
  );
  if (missionRank() >= ESCORT_RANK) units.push(fighter(START + ESCORT_LAG, 0, false));
  enterWorld(units);
  const middle: Point = { x: ship.x + Math.cos(from) * START, y: ship.y + Math.sin(from) * START };
  return newTasking<CarrierRaid>({ type: "carrier", units, ...middle, r: AREA_R, key: units[0], left });
}

function tick(tasking: CarrierRaid): Outcome | null {
  const ship = carrierPivotWorld();
  const raiders = raidersOf(tasking);
  const first = nearestOf(raiders, ship);
  if (!first) {
    later(5000, () => speak("daver", "msn_carrier_thanks", 20));
    return { result: "success", lines: ["RAID DESTROYED"] };
  }
  const distance = away(first, ship);
  tasking.x = first.x;
  tasking.y = first.y;
  tasking.key = first;
  if (raiders.length < tasking.left) {
    tasking.left = raiders.length;
    callRemaining(tasking.left);
  }
  for (const mile of milesPassed(tasking, distance, MILES)) {
    callRange("msn_carrier_range", mile);
    showRange(carrierDefence.title, `RAID: ${mile} MI FROM DAVER`);
    if (mile === 10)
      later(6000, () => {
        if (runningTasking() === tasking) speak("daver", "msn_carrier_ciws", 3);
      });
  }
  if (distance > HIT) return null;
  for (const raider of raiders) Object.assign(raider, { raid: false, raidSpeed: undefined });
  return hitShip("msn_carrier_hit");
}

export const carrierDefence: TaskingKind<CarrierRaid> = {
  type: "carrier",
  label: "Carrier defence",
  waypoint: "MSN RAID",
  title: "CARRIER DEFENCE",
  rank: 2,
  isAtShip: true,
  isArmed: hitsAircraft,
  isAbsent: carrierAbsent,
  whyNot: whyNoShipAttack,
  place,
  announce: ({ units, left }) => ({
    lines: [
      "INTERCEPT THE RAID BEFORE IT REACHES DAVER",
      `${COUNTS[left]} RAIDERS INBOUND, LOW${units.length > left ? ", ONE ESCORT" : ""}`,
    ],
    event: "msn_carrier_task",
  }),
  wingmanCall: "msn_carrier_commit",
  begun: () => later(5000, () => speak("daver", "msn_carrier_alert", 20)),
  tick,
};
