/** The drones' flight, state by state: with the leader, to the tanker, home, and back again rearmed. */

import { say } from "../../audio/index.js";
import { nearestLanding } from "../../core/airfields/nearest-landing.js";
import { AIRCRAFT_UPM } from "../../core/constants.js";
import { isNearView } from "../../core/screen/camera.js";
import { tanker } from "../../core/sortie/tanker.js";
import { type CcaDrone, type DroneState, wingman } from "../../core/sortie/wingman.js";
import { canyonFollow } from "../../flight/index.js";
import { flyFormation } from "../formation.js";
import { LANDING_BEGINS, landingPlace, newLandingRun, updateLandingRun } from "../landing-run.js";
import { circle, moveOn, steerTo } from "../steering.js";
import { flyBesideTanker } from "../tanker/beside.js";
import { callTankerFor } from "../tanker/call-up.js";
import { isLeaderLost, leaderOf, leadersLanding, SLOTS } from "./leaders.js";
import { isArmed } from "./rounds.js";
import { followIntoAir, launch, OUT_OF_VIEW } from "./sortie.js";

/** In its slot within this, world units. */
const JOINED = 400;
/** A full tank lasts 12 minutes; with less than the second share of it left it needs the tanker. */
const FUEL_BURN = 1 / 43_200;
const THIRSTY = 0.18;
/** Its stations off the tanker: clear of the hose and of the wingman's. */
const STATIONS = {
  lead: { right: -26 * AIRCRAFT_UPM, back: 4 * AIRCRAFT_UPM },
  wing: { right: 46 * AIRCRAFT_UPM, back: 10 * AIRCRAFT_UPM },
} as const;
/** Ticks in its station until it is full. */
const FILLING = 600;
/** Ticks on the ground before it comes back, unless its base is in view, and at the latest. */
export const RELAUNCH = { soonest: 3600, latest: 5400 } as const;
/** Round the field while its leader lands: world units, radians ahead and units a tick. */
const ORBIT = { lead: 2600, wing: 3300, ahead: 0.3, speed: 7.5 } as const;
const HOMEWARD = 12;
/** More bank than this holds it up at the canyon's rim, degrees. */
const LEVEL_BANK = 15;

/** The ship speaks for both. */
export function callForDrone({ id }: Readonly<CcaDrone>, event: string): void {
  say(event, { speaker: "daver", dir: id, force: true });
}

export function sendHome(drone: CcaDrone): void {
  drone.state = "rtb";
  drone.home = null;
}

function burnFuel(drone: CcaDrone): void {
  drone.fuel = Math.max(0, drone.fuel - FUEL_BURN);
  if (drone.fuel >= THIRSTY) return;
  if (tanker.lost || !callTankerFor(drone, drone.fuel)) {
    sendHome(drone);
    return;
  }
  drone.state = "fuel";
  drone.t = 0;
  callForDrone(drone, "drone_tanker");
}

function flyWithLeader(drone: CcaDrone): void {
  const field = leadersLanding(drone);
  const leader = leaderOf(drone);
  if (field !== undefined) {
    circle(drone, landingPlace(field), ORBIT[drone.id], ORBIT.ahead, ORBIT.speed);
  } else if (leader) {
    drone.slotAway = flyFormation(drone, leader, SLOTS[drone.id]);
    if (drone.slotAway < JOINED) drone.state = "wing";
  }
  burnFuel(drone);
}

function visitTanker(drone: CcaDrone): void {
  if (!tanker.active) {
    sendHome(drone);
    flyHome(drone);
    return;
  }
  if (!flyBesideTanker(drone, STATIONS[drone.id]) || ++drone.t < FILLING) return;
  drone.fuel = 1;
  drone.state = "join";
  tanker.sabreFed = true;
  callForDrone(drone, "drone_refueled");
}

function flyHome(drone: CcaDrone): void {
  drone.home ??= { ap: nearestLanding(drone)?.ap ?? null };
  const place = landingPlace(drone.home.ap);
  steerTo(drone, place, HOMEWARD);
  moveOn(drone);
  if (Math.hypot(place.x - drone.x, place.y - drone.y) > LANDING_BEGINS) return;
  drone.state = "landing";
  drone.landing = newLandingRun(drone.home.ap);
}

/** It is out of sight as soon as it is down. */
function land(drone: CcaDrone): void {
  if (!drone.landing) return;
  updateLandingRun(drone, drone.landing);
  if (drone.landing.phase !== "rollout") return;
  drone.state = "down";
  drone.landing = null;
  drone.t = 0;
}

/** Rearmed, filled up and repaired it comes back, unless its leader is gone. */
function waitOnGround(drone: CcaDrone): void {
  const leader = drone.stay || isLeaderLost(drone) ? null : leaderOf(drone);
  if (!leader || ++drone.t < RELAUNCH.soonest) return;
  const { x, y } = landingPlace(drone.home?.ap ?? null);
  if (isNearView({ x, y }, OUT_OF_VIEW) && drone.t <= RELAUNCH.latest) return;
  Object.assign(drone, { weapons: { ...drone.sortieLoad }, fuel: 1, health: 100, hitCalled: false });
  launch(drone, leader, { x, y });
}

const stay = (): void => {};

const STATES: Readonly<Record<DroneState, (drone: CcaDrone) => void>> = {
  off: stay,
  lost: stay,
  parked: followIntoAir,
  join: flyWithLeader,
  wing: flyWithLeader,
  fuel: visitTanker,
  rtb: flyHome,
  landing: land,
  down: waitOnGround,
};

const WITH_LEADER: ReadonlySet<DroneState> = new Set(["join", "wing"]);
const ALOFT: ReadonlySet<DroneState> = new Set(["join", "wing", "fuel", "rtb"]);

/** Under way and not yet on its landing run. */
export const isAloft = ({ state }: Readonly<CcaDrone>): boolean => ALOFT.has(state);

/** In the air and in the fight: from its final on everybody passes it by. */
export function droneAirborne(drone: Readonly<CcaDrone>): boolean {
  return isAloft(drone) || (drone.state === "landing" && drone.landing?.phase === "approach");
}

/** The last round sends it home for more. */
function considerLoad(drone: CcaDrone): void {
  const armed = isArmed(drone);
  if (!armed && drone.hadWeapons && WITH_LEADER.has(drone.state)) {
    sendHome(drone);
    callForDrone(drone, "drone_winchester");
  }
  drone.hadWeapons = armed;
}

export function flyDrone(drone: CcaDrone): void {
  drone.prevX = drone.x;
  drone.prevY = drone.y;
  drone.prevHeading = drone.heading;
  if (isAloft(drone) && drone.state !== "rtb" && isLeaderLost(drone)) sendHome(drone);
  if (drone.id === "wing" && wingman.down) drone.stay = true;
  STATES[drone.state](drone);
  canyonFollow(drone, isAloft(drone), Math.abs(drone.bank) < LEVEL_BANK);
  considerLoad(drone);
}
