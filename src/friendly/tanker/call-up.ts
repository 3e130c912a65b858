/** Calls the tanker: it comes up, stays, or turns back on its way home. */

import { audio, say } from "../../audio/index.js";
import { away, type Point } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { isNearView } from "../../core/screen/camera.js";
import { isTankerUp, tanker } from "../../core/sortie/tanker.js";
import { requestWaypoint } from "../../core/sortie/waypoint.js";
import { flyingDistance } from "../../flight/index.js";
import { magicTanker } from "../controllers/fuel-calls.js";
import { isTankerLoaded } from "./picture.js";
import { beginRacetrack, PATTERN_SPEED } from "./racetrack.js";
import { canReachTanker, isAwaited, isJetTooFar, isTankerForJet } from "./reach.js";
import { type TankerStart, tankerStart } from "./start-point.js";

const TANKER_HEALTH = 100;
const WAYPOINT = "MQ-25 TANKER";
/** So far outside the view it is still in sight, world units. */
const IN_SIGHT = 200;

export function tankerOnScreen(): boolean {
  return tanker.active && isNearView(tanker, IN_SIGHT);
}

/** `select`: it is for the player himself, and becomes his waypoint. */
export function spawnTankerOnDemand(select = true): void {
  if (!isTankerLoaded()) return;
  if (tanker.lost) {
    say("no_tanker", { speaker: "magic" });
    return;
  }
  if (isTankerUp()) {
    if (select) comeNearer();
    tanker.called ||= select;
  } else comeUp(select);
  magicTanker(select);
  // Nobody is led where he would run dry.
  if (select && isTankerForJet()) requestWaypoint(WAYPOINT);
  audio.playOneShot("switch", 0.8);
}

/** For a jet that doesn't get there, as long as nobody sees it or flies to it. */
function comeNearer(): void {
  if (!isJetTooFar() || tankerOnScreen() || isAwaited()) return;
  const place = tankerStart(playerCentre());
  if (isNearer(place)) start(place, true);
}

/** One on its way home turns round where it is, unless a new one comes up nearer. */
function comeUp(called: boolean): void {
  const place = tankerOnScreen() ? null : tankerStart(playerCentre());
  if (place && (!tanker.active || isNearer(place))) start(place, called);
  else turnBack(called);
}

/** To the jet than the tanker is. */
function isNearer(place: Readonly<Point>): boolean {
  const jet = playerCentre();
  return flyingDistance(jet, place) < flyingDistance(jet, tanker);
}

/** Calls the tanker for another aircraft, unless one is up; false when that has no fuel left to get there. */
export function callTankerFor(flyer: Readonly<Point>, fuel: number): boolean {
  if (!isTankerUp()) spawnTankerOnDemand(false);
  return canReachTanker(flyer, fuel);
}

function turnBack(called: boolean): void {
  beginRacetrack();
  Object.assign(tanker, { called, gaveFuel: false, sabreFed: false });
}

function start({ x, y, heading, turnDir }: TankerStart, called: boolean): void {
  Object.assign(tanker, {
    x,
    y,
    heading,
    turnDir,
    called,
    prevX: x,
    prevY: y,
    prevHeading: heading,
    speed: PATTERN_SPEED,
    bank: 0,
    prevBank: 0,
    active: true,
    t: 0,
    spawnD: away(playerCentre(), { x, y }),
    health: TANKER_HEALTH,
    hoseOut: 0,
    drogue: null,
    lock: null,
    sabre: null,
    relockAt: 0,
    hasAnnouncedClear: false,
    gaveFuel: false,
    sabreFed: false,
  });
  beginRacetrack();
}
