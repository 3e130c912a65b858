/** A convoy drives for a town. What gets through turns up as air defence later on. */

import { missionRank } from "../../core/campaign/mission.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, nearestOf } from "../../core/geometry.js";
import { wingman } from "../../core/sortie/wingman.js";
import { VEHICLE_KINDS } from "../../core/world/target-kinds.js";
import type { LandUnit, VehicleKey } from "../../core/world/world-target.js";
import {
  driveForTasking,
  isCutOff,
  keepRight,
  lineLength,
  putAlong,
  stopForGood,
} from "../../enemy/index.js";
import { magic, sabre } from "../calls.js";
import { hitsGround } from "../flight-now.js";
import { enterWorld, isAlive, leaveWorld, missionVehicle, newUnitId } from "../mission-units.js";
import { isFirst, milesPassed, showRange } from "../range-calls.js";
import { missionRecord } from "../record.js";
import { newTasking, type Outcome, type Placing, type RunningTasking, type TaskingKind } from "../tasking.js";
import { planConvoy, type Town } from "./convoy-route.js";

/** From one vehicle to the next, world units. */
const GAP = 70;
const AREA_R = 3000;
/** Seconds to the town at which Magic warns, and the ticks for which he has only just spoken of it. */
const WARN_SECONDS = 120;
const JUST_SAID = 600;
const LAST_WARNING = 0.5 * PIXELS_PER_MILE;

const TRUCKS: readonly VehicleKey[] = ["supply_truck", "supply_truck", "supply_truck"];

/** The column by rank, its lead first. */
function vehicles(): readonly VehicleKey[] {
  if (missionRank() < 4) return TRUCKS;
  if (missionRank() === 4) return [...TRUCKS, "gun_truck"];
  if (missionRank() === 5) return [...TRUCKS, "supply_truck", "gun_truck"];
  return ["gun_truck", "supply_truck", "supply_truck", "sam_truck", "supply_truck", "gun_truck"];
}

/** The convoy reaches the town so many ticks after the jet could. */
const margin = (): number => Math.max(80, 150 - 10 * (missionRank() - 2)) * 60;

interface Convoy extends RunningTasking {
  units: LandUnit[];
  town: Town;
  speed: number;
}

function* place(): Placing<Convoy> {
  const keys = vehicles();
  const speed = Math.min(...keys.map((key) => VEHICLE_KINDS[key].speed));
  const length = GAP * (keys.length - 1);
  const plan = yield* planConvoy(margin(), speed, length);
  if (!plan) return null;
  const { town, way } = plan;
  keepRight(way);
  const [x, y] = way.pts;
  const units = keys.map((key, i) => {
    const unit = missionVehicle({ id: newUnitId("convoy"), key, sector: town.sector, x, y, rot: 0 });
    // One speed for all of them, on all roads. Each drives round corners and obstacles on a line of his own.
    const k = way.k.map(() => speed / VEHICLE_KINDS[key].speed);
    const bridges = way.bridges.map((bridge) => ({ ...bridge }));
    unit.route = { pts: [...way.pts], k, bridges, i: 1, bi: 0 };
    unit.detection = 1;
    putAlong(unit, unit.route, Math.max(1, length - GAP * i));
    return unit;
  });
  enterWorld(units);
  const [key] = units;
  return newTasking<Convoy>({
    type: "convoy",
    units,
    x: key.x,
    y: key.y,
    r: AREA_R,
    key,
    town,
    speed,
    sector: town.sector,
  });
}

/** Seconds to the town's edge along the rest of the road. */
function secondsLeft({ x, y, route }: LandUnit, { town, speed }: Convoy): number {
  // Before a bridge that is down it looks for another way.
  if (!route) return Infinity;
  const { pts, i } = route;
  const toNext = Math.hypot(pts[2 * i] - x, pts[2 * i + 1] - y) || 0;
  return Math.max(0, toNext + lineLength(pts, 2 * i) - town.r) / speed / 60;
}

function warn(tasking: Convoy, lead: LandUnit, toEdge: number): void {
  for (const mile of milesPassed(tasking, toEdge, [3, 2, 1])) showRange(convoy.title, `TOWN: ${mile} MI`);
  // No road is shorter than the straight way, which is measured already.
  const isNear = toEdge / tasking.speed / 60 <= WARN_SECONDS;
  const isDue = isNear && tasking.ticks > JUST_SAID && !tasking.calls.has("near");
  if (isDue && secondsLeft(lead, tasking) <= WARN_SECONDS && isFirst(tasking, "near"))
    magic("msn_convoy_near", { ids: ["magic_msn_convoy_near_1"], maxWait: 10 });
  if (toEdge <= LAST_WARNING && isFirst(tasking, "last"))
    magic("msn_convoy_near", { ids: ["magic_msn_convoy_near_2"], maxWait: 6 });
}

function tick(tasking: Convoy): Outcome | null {
  const { units, town } = tasking;
  const column = units.filter(isAlive);
  for (const unit of column) {
    unit.detection = 1;
    driveForTasking(unit);
  }
  const lead = nearestOf(column, town);
  if (!lead) return { result: "success", lines: ["CONVOY DESTROYED"] };
  if (column.every(isCutOff)) {
    column.forEach(stopForGood);
    return { result: "success", lines: ["CONVOY CUT OFF"], call: { event: "msn_bridge_success" } };
  }
  tasking.key = lead;
  tasking.x = lead.x;
  tasking.y = lead.y;
  const toEdge = away(lead, town) - town.r;
  if (toEdge <= 0) {
    leaveWorld(units);
    const record = missionRecord();
    record.sams = [...(record.sams ?? []), { pending: true }];
    return { result: "failed", lines: ["CONVOY REACHED THE TOWN"], call: { event: "msn_convoy_failed" } };
  }
  warn(tasking, lead, toEdge);
  if (units.includes(wingman.target as LandUnit) && isFirst(tasking, "engage")) sabre("msn_convoy_engage", 8);
  return null;
}

const escort = (): string =>
  missionRank() >= 6 ? ", SAM ESCORT" : missionRank() >= 4 ? ", GUN TRUCK ESCORT" : "";

export const convoy: TaskingKind<Convoy> = {
  type: "convoy",
  label: "Convoy",
  waypoint: "MSN CONVOY",
  title: "CONVOY",
  rank: 2,
  isArmed: hitsGround,
  whyNot: () => null,
  place,
  announce: ({ units }) => ({
    lines: ["STOP THE CONVOY BEFORE IT REACHES THE TOWN", `${units.length} VEHICLES ON THE ROAD${escort()}`],
    event: "msn_convoy_task",
  }),
  tick,
};
