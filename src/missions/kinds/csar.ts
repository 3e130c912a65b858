/** A pilot is down by a road in enemy country. Vehicles drive for him; the rescue helicopter needs time, and a quiet place. */

import { missionRank } from "../../core/campaign/mission.js";
import { between } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, nearestOf, type Point } from "../../core/geometry.js";
import { JOLLY_SPEED } from "../../core/jet/speeds.js";
import { isWingmanUp, wingman } from "../../core/sortie/wingman.js";
import { isSamUnit, VEHICLE_KINDS } from "../../core/world/target-kinds.js";
import type { LandUnit, VehicleKey } from "../../core/world/world-target.js";
import { puff, puffKind } from "../../effects/index.js";
import { driveForTasking, isCutOff, sendTo, speedOf, stopForGood } from "../../enemy/index.js";
import {
  coverJollyAbort,
  coverJollyClear,
  coverJollyFree,
  coverJollyInfo,
  coverJollyStart,
} from "../../friendly/index.js";
import { islandNamed } from "../../theatre/index.js";
import { landAt } from "../../world/index.js";
import { banner, later, magic, sabre, speak } from "../calls.js";
import { hitsGround, jetTicksTo } from "../flight-now.js";
import { GroundMark } from "../ground-marks.js";
import { enterWorld, isAlive, missionVehicle, newUnitId } from "../mission-units.js";
import { isFirst } from "../range-calls.js";
import { runningTasking } from "../running.js";
import { newTasking, type Outcome, type Placing, type RunningTasking, type TaskingKind } from "../tasking.js";
import { findHidingPlace } from "./csar-roads.js";

/** World units: a vehicle this near has him; the island's own ones within the second come as well. */
const CAUGHT = 90;
const LOCAL = 15 * PIXELS_PER_MILE;
const AREA_R = 2500;
/** He hears an engine, and sees it, world units. */
const HEARS = 2500;
const SEES = 900;
/** Each vehicle begins this share farther out than the one before it. */
const STAGGER = 0.3;
const SAM_RANK = 6;
const SAM_TRIES = 20;
/** The wingman has arrived over him, and the helicopter is near enough for smoke, world units. */
const OVERHEAD = 3 * PIXELS_PER_MILE;
const SMOKE_R = 1.5 * PIXELS_PER_MILE;
const SMOKE_EVERY = 6;

interface RescueCover extends RunningTasking {
  units: LandUnit[];
  /** Who drives for him: the tasking's own vehicles and the island's. */
  movers: LandUnit[];
  left: number;
  /** Seconds that Jolly One needed from his base. */
  jollyEta: number;
  isSmoking: boolean;
  isPickedUp: boolean;
}

function vehicles(): readonly VehicleKey[] {
  if (missionRank() < 4) return ["jeep", "jeep"];
  if (missionRank() === 4) return ["jeep", "gun_truck"];
  return missionRank() === 5 ? ["jeep", "gun_truck", "jeep"] : ["gun_truck", "apc", "gun_truck"];
}

/** Ticks until the first vehicle may be with him: the jet is there well before. */
const firstArrival = (survivor: Readonly<Point>): number =>
  jetTicksTo(survivor) + Math.max(60, 110 - 8 * (missionRank() - 2)) * 60;

function samNear({ x, y }: Readonly<Point>, sector: string): LandUnit[] {
  for (let tries = 0; tries < SAM_TRIES; tries++) {
    const angle = between(0, 2 * Math.PI);
    const reach = between(1200, 2000);
    const at = { x: x + Math.cos(angle) * reach, y: y + Math.sin(angle) * reach };
    if (!landAt(at.x, at.y)) continue;
    const rot = between(0, 2 * Math.PI);
    return [missionVehicle({ id: newUnitId("csar"), key: "sam_truck", sector, rot, ...at })];
  }
  return [];
}

/** A sea island's own armed vehicles join the hunt, by their own ways; whoever is too near for the jet to be first stays. */
function callLocals(survivor: Readonly<Point>, sector: string): LandUnit[] {
  const island = islandNamed(sector);
  if (!island || island.landmass) return [];
  const arrival = firstArrival(survivor);
  const locals = island.groundTargets.filter((unit) => {
    const distance = away(unit, survivor);
    const isArmed = unit.alive && !unit.mission && unit.vehicle && !unit.unarmed;
    return isArmed && distance < LOCAL && distance > arrival * speedOf(unit);
  });
  sendTo(locals, survivor.x, survivor.y);
  const coming = locals.filter(({ pendingGoal }) => pendingGoal);
  for (const unit of coming) unit.onTask = true;
  return coming;
}

function* place(): Placing<RescueCover> {
  if (!coverJollyFree()) return null;
  const keys = vehicles();
  const found = yield* findHidingPlace((at) => {
    const arrival = firstArrival(at);
    return keys.map((key, i) => arrival * VEHICLE_KINDS[key].speed * (1 + STAGGER * i));
  });
  if (!found || !coverJollyFree()) return null;
  const { survivor, sector, ways } = found;
  const own = keys.map((key, i) => {
    const { pts } = ways[i];
    const rot = Math.atan2(pts[3] - pts[1], pts[2] - pts[0]) + Math.PI / 2;
    const unit = missionVehicle({ id: newUnitId("csar"), key, sector, x: pts[0], y: pts[1], rot });
    unit.route = ways[i];
    return unit;
  });
  const units = [...own, ...(missionRank() >= SAM_RANK ? samNear(survivor, sector) : [])];
  enterWorld(units);
  const movers = [...own, ...callLocals(survivor, sector)];
  return newTasking<RescueCover>({
    type: "csar",
    units,
    ...survivor,
    r: AREA_R,
    key: survivor,
    sector,
    movers,
    left: movers.length,
    jollyEta: 0,
    isSmoking: false,
    isPickedUp: false,
  });
}

const survivorSays = (event: string, maxWait: number, lines?: readonly number[]): void =>
  speak("survivor", event, maxWait, { ids: lines?.map((line) => `survivor_${event}_${line}`) });

function begun(tasking: RescueCover): void {
  const { dist } = coverJollyStart(tasking.x, tasking.y, () => {
    tasking.isPickedUp = true;
  });
  tasking.jollyEta = dist / JOLLY_SPEED / 60;
  later(9000, () => {
    if (runningTasking() === tasking) survivorSays("msn_csar_contact", 20);
  });
}

/** Whoever finds no road to him any more is no danger. */
const isDanger = (unit: LandUnit): boolean => unit.alive && !isCutOff(unit);

function callThreats(tasking: RescueCover, coming: number, nearest: number): void {
  if (nearest < HEARS && isFirst(tasking, "threat"))
    // One of his lines counts two of them.
    survivorSays("msn_csar_threat", 10, coming === 2 ? undefined : [1, 2, 3]);
  else if (nearest < SEES && isFirst(tasking, "close")) survivorSays("msn_csar_threat", 6, [2, 3]);
}

function callKills(tasking: RescueCover, alive: number): void {
  if (alive >= tasking.left) return;
  tasking.left = alive;
  if (alive > 0) survivorSays("msn_csar_relief", 10, [1, 2]);
}

/** The tasking needs a vehicle no longer: the island's own go back to what they did. */
function release(unit: LandUnit): void {
  unit.onTask = false;
  if (unit.mission) stopForGood(unit);
}

function clearArea(tasking: RescueCover): void {
  if (!isFirst(tasking, "clear")) return;
  // Some may only be cut off.
  tasking.movers.splice(0).forEach(release);
  coverJollyClear();
  survivorSays("msn_csar_relief", 10, [3]);
  banner(rescueCover.title, ["AREA CLEAR", "JOLLY CLEARED IN"], 4000);
}

/** Magic counts Jolly One's way down, and the survivor marks his place when he hears him. */
function callJolly(tasking: RescueCover): void {
  const jolly = coverJollyInfo();
  if (!jolly) return;
  const { phase, eta, dist } = jolly;
  const isOut = (from: number, to: number, atLeast: number): boolean =>
    phase === "out" && eta > from && eta <= to && tasking.jollyEta > atLeast;
  const call = (line: number): void => {
    if (isFirst(tasking, `jolly ${line}`))
      magic("msn_csar_jolly", { ids: [`magic_msn_csar_jolly_${line}`], maxWait: 10 });
  };
  if (isOut(200, 300, 320)) call(1);
  else if (isOut(60, 120, 140)) call(2);
  else if (phase === "hold") call(3);
  else if (phase === "in" && dist < SMOKE_R && !tasking.isSmoking) {
    tasking.isSmoking = true;
    survivorSays("msn_csar_heli", 6);
  }
}

const smoke = puffKind({
  z: 1,
  vz: 0.35,
  vx: 0.15,
  s0: 4,
  s1: 30,
  life: 220,
  a: 0.5,
  tint: 0xff7a1a,
  wind: 1,
});

function raiseSmoke({ x, y, ticks }: RescueCover): void {
  if (ticks % SMOKE_EVERY > 0) return;
  puff({ ...smoke, x: x + 10, y: y + 3 });
}

function tick(tasking: RescueCover): Outcome | null {
  if (tasking.isPickedUp) return { result: "success", lines: ["SURVIVOR RECOVERED"] };
  const alive = tasking.movers.filter(isAlive);
  for (const unit of [...alive, ...tasking.units.filter(isAlive)]) unit.detection = 1;
  // The island's own drive by themselves.
  for (const unit of alive) if (unit.mission) driveForTasking(unit);
  const coming = alive.filter(isDanger);
  const first = nearestOf(coming, tasking);
  const nearest = first ? away(first, tasking) : Infinity;
  if (nearest <= CAUGHT) {
    return {
      result: "failed",
      lines: ["CONTACT LOST WITH HAMMER 2-1"],
      call: { event: "msn_csar_failed" },
    };
  }
  callThreats(tasking, coming.length, nearest);
  callKills(tasking, alive.length);
  if (coming.length === 0 && !tasking.units.some(isDanger)) clearArea(tasking);
  if (isWingmanUp() && away(wingman, tasking) < OVERHEAD && isFirst(tasking, "cover"))
    sabre("msn_csar_cover", 10);
  callJolly(tasking);
  if (tasking.isSmoking) raiseSmoke(tasking);
  return null;
}

const mark = new GroundMark(5, [
  { radius: 45, line: 9, color: 0xff7a1a, alpha: 1, pulses: 0.3 },
  { radius: 12, line: 0, color: 0xff7a1a, alpha: 0.75 },
  { radius: 2.5, line: 0, color: 0x111111, alpha: 0.9 },
]);

export const rescueCover: TaskingKind<RescueCover> = {
  type: "csar",
  label: "Rescue cover",
  waypoint: "MSN SURVIVOR",
  title: "RESCUE COVER",
  rank: 2,
  isArmed: hitsGround,
  whyNot: () => (coverJollyFree() ? null : "Jolly busy (Sabre down)"),
  place,
  announce({ units, movers }) {
    const count = movers.length === 1 ? "ONE VEHICLE" : `${movers.length} VEHICLES`;
    const hasSam = units.some(isSamUnit);
    return {
      lines: [
        "PROTECT HAMMER 2-1 UNTIL JOLLY ARRIVES",
        `${count} ON THE ROADS TOWARD THE SURVIVOR${hasSam ? ", A SAM NEARBY" : ""}`,
      ],
      event: "msn_csar_task",
    };
  },
  begun,
  tick,
  ended({ movers }, result) {
    movers.forEach(release);
    if (result !== "success") coverJollyAbort();
  },
  draw: (tasking) => mark.show(tasking),
};
