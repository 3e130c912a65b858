/** Calls the tanker: it comes up, stays, or turns back on its way home. */

import { audio, say } from "../../audio/index.js";
import type { Point } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { isNearView } from "../../core/screen/camera.js";
import { isTankerUp, tanker } from "../../core/sortie/tanker.js";
import { requestWaypoint } from "../../core/sortie/waypoint.js";
import { magicTanker } from "../controllers/reports.js";
import { isTankerLoaded } from "./picture.js";
import { beginRacetrack, PATTERN_SPEED } from "./racetrack.js";
import { canJetReachTanker, canReachTanker, isAwaited } from "./reach.js";
import { tankerStart } from "./start-point.js";

const TANKER_HEALTH = 100;
const WAYPOINT = "MQ-25 TANKER";
/** So far outside the view it is still in sight, world units. */
const IN_SIGHT = 200;

export function tankerOnScreen(): boolean {
  return tanker.active && isNearView(tanker, IN_SIGHT);
}

/** `select`: the player himself calls, and it becomes his waypoint. */
export function spawnTankerOnDemand(select = true): void {
  if (!isTankerLoaded()) return;
  if (tanker.lost) {
    say("no_tanker", { speaker: "magic" });
    return;
  }
  if (isTankerUp() && (canJetReachTanker() || tankerOnScreen() || isAwaited())) {
    tanker.called ||= select;
    if (select && !canJetReachTanker()) magicTanker();
  } else if (tankerOnScreen()) turnBack(select);
  else start(select);
  // Nobody is led where he would run dry.
  if (select && canJetReachTanker()) requestWaypoint(WAYPOINT);
  audio.playOneShot("switch", 0.8);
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

function start(called: boolean): void {
  const jet = playerCentre();
  const { x, y, heading, turnDir } = tankerStart(jet);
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
    spawnD: Math.hypot(x - jet.x, y - jet.y),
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
  magicTanker();
}
