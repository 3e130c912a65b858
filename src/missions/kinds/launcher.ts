/** A SAM truck hides somewhere in a marked circle: found in time it can be destroyed, flown at blindly it fires. */

import { Graphics } from "pixi.js";
import { missionRank } from "../../core/campaign/mission.js";
import { between } from "../../core/chance.js";
import { PIXELS_PER_MILE, VIEW_SQUASH } from "../../core/constants.js";
import { away, bearingTo, headingDiff, type Point } from "../../core/geometry.js";
import { player, playerCentre, playerEngageable } from "../../core/jet/player.js";
import { camera, view } from "../../core/screen/camera.js";
import { groundEffectsLayer } from "../../core/screen/layers.js";
import { isWingmanUp, type WingmanTask, wingman } from "../../core/sortie/wingman.js";
import type { LandUnit } from "../../core/world/world-target.js";
import { wingmanEngage } from "../../friendly/index.js";
import { landAt } from "../../world/index.js";
import { banner, speak } from "../calls.js";
import { enemySectorAt, hitsGround } from "../flight-now.js";
import { isSamNear, missionVehicle, newUnitId, reveal } from "../mission-units.js";
import { newTasking, type Outcome, type Placing, type RunningTasking, type TaskingKind } from "../tasking.js";

/** World units: radar and wingman find it from here; whoever comes this near before that makes it fire. */
const FIND_RANGE = 8 * PIXELS_PER_MILE;
const FIRE_RANGE = 7 * PIXELS_PER_MILE;
/** Half the radar's cone, degrees. */
const CONE = 30;
/** From the jet, and clear of other launchers, world units. */
const NEAR = 13 * PIXELS_PER_MILE;
const FAR = 20 * PIXELS_PER_MILE;
const SAM_CLEAR = 2 * PIXELS_PER_MILE;
const TRIES = 160;
const TRIES_A_TICK = 20;
/** The circle's middle is this share of its radius from the truck, at most. */
const OFF_CENTRE = 0.85;
/** Until Magic has told of it nobody finds it, and it doesn't fire, ticks. */
const BRIEFING = 720;
const LOOKS_FOR: ReadonlySet<WingmanTask> = new Set(["search", "sead", "ground"]);

interface LauncherTasking extends RunningTasking {
  key: LandUnit;
}

const searchRadius = (): number => Math.min(3500, 1900 + 250 * Math.max(0, missionRank() - 2));
const guardCount = (): number => (missionRank() < 4 ? 0 : missionRank() < 6 ? 1 : 2);

const around = ({ x, y }: Readonly<Point>, near: number, far: number): Point => {
  const angle = between(0, 2 * Math.PI);
  const reach = between(near, far);
  return { x: x + Math.cos(angle) * reach, y: y + Math.sin(angle) * reach };
};

function* seekSpot(only: string | null): Placing<Point & { sector: string }> {
  for (let tries = 1; tries <= TRIES; tries++) {
    const at = around(playerCentre(), NEAR, FAR);
    const sector = landAt(at.x, at.y) ? enemySectorAt(at) : null;
    if (sector && (!only || sector === only) && !isSamNear(at, SAM_CLEAR)) return { ...at, sector };
    if (tries % TRIES_A_TICK === 0) yield "go on";
  }
  return null;
}

function* place(): Placing<LauncherTasking> {
  const here = enemySectorAt(playerCentre());
  const spot = (here && (yield* seekSpot(here))) ?? (yield* seekSpot(null));
  if (!spot) return null;
  const { sector } = spot;
  const hidden = (key: "sam_truck" | "gun_truck", at: Point): LandUnit => {
    const rot = between(0, 2 * Math.PI);
    const unit = missionVehicle({ id: newUnitId("launcher"), key, sector, rot, ...at });
    return Object.assign(unit, { revealed: false });
  };
  const truck = hidden("sam_truck", { x: spot.x, y: spot.y });
  const guards = Array.from({ length: guardCount() }, () => hidden("gun_truck", around(spot, 250, 400)));
  const r = searchRadius();
  return newTasking<LauncherTasking>({
    type: "launcher",
    units: [truck, ...guards],
    ...around(spot, 0, OFF_CENTRE * r),
    r,
    key: truck,
    isFound: false,
    sector,
  });
}

function isInView({ x, y }: Readonly<Point>): boolean {
  return x >= camera.x && x <= camera.x + view.w && y >= camera.y && y <= camera.y + view.h / VIEW_SQUASH;
}

function leadSees(truck: Readonly<Point>): boolean {
  const jet = playerCentre();
  const isInCone = headingDiff(bearingTo(jet, truck), player.heading) <= CONE;
  return isInView(truck) || (playerEngageable() && isInCone && away(jet, truck) <= FIND_RANGE);
}

function wingmanSees(truck: Readonly<Point>): boolean {
  return isWingmanUp() && LOOKS_FOR.has(wingman.task) && away(wingman, truck) <= FIND_RANGE;
}

function isStartled(truck: Readonly<Point>): boolean {
  const byLead = playerEngageable() && away(playerCentre(), truck) <= FIRE_RANGE;
  return byLead || (isWingmanUp() && away(wingman, truck) <= FIRE_RANGE);
}

function find(tasking: LauncherTasking): void {
  tasking.isFound = true;
  reveal(tasking.units);
}

function tick(tasking: LauncherTasking): Outcome | null {
  const truck = tasking.key;
  if (tasking.isFound) return truck.alive ? null : { result: "success", lines: ["LAUNCHER DESTROYED"] };
  if (tasking.ticks < BRIEFING) return null;
  const isHers = wingmanSees(truck);
  if (isHers || leadSees(truck)) {
    find(tasking);
    if (isHers) speak("sabre", "msn_launcher_tally", 3);
    else banner(launcher.title, ["LAUNCHER LOCATED"], 3000);
    wingmanEngage(truck);
    return null;
  }
  if (!isStartled(truck)) return null;
  find(tasking);
  return { result: "failed", lines: ["LAUNCHER FIRED"], call: { event: "msn_launcher_failed" } };
}

/** The circle in which it hides, dashed on the ground. */
const DASHES = 56;
const DASH = 0.55;
const AMBER = 0xffaa00;
let ring: Graphics | null = null;
let drawnFor: LauncherTasking | null = null;

function drawRing(tasking: LauncherTasking): void {
  ring ??= groundEffectsLayer.addChild(new Graphics({ label: "searchRing" }));
  ring.alpha = tasking.isFound ? 0 : 1;
  if (drawnFor === tasking) return;
  drawnFor = tasking;
  ring.clear();
  const { x, y, r } = tasking;
  for (let i = 0; i < DASHES; i++) {
    const from = (2 * Math.PI * i) / DASHES;
    ring.moveTo(x + r * Math.cos(from), y + r * Math.sin(from));
    ring.arc(x, y, r, from, (2 * Math.PI * (i + DASH)) / DASHES);
  }
  ring.stroke({ width: 10, color: AMBER, alpha: 0.55 });
}

export const launcher: TaskingKind<LauncherTasking> = {
  type: "launcher",
  label: "Mobile launcher",
  waypoint: "MSN LAUNCHER",
  title: "MOBILE LAUNCHER",
  rank: 2,
  canWait: true,
  isArmed: hitsGround,
  whyNot: () => null,
  place,
  announce: () => ({
    lines: ["FIND AND DESTROY THE LAUNCHER", "IT FIRES IF YOU FLY INTO ITS RANGE UNSEEN"],
    event: "msn_launcher_task",
    ids: ["magic_msn_launcher_task_1"],
  }),
  tick,
  ended() {
    ring?.clear();
    drawnFor = null;
  },
  draw: drawRing,
  needsSearch: ({ isFound }) => !isFound,
};
