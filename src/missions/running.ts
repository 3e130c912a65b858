/**
 * The one tasking that runs:
 *
 *   offered → accepted, once the jet and it have come closer → decided by its kind
 *           → expired, when the player has other plans, now or later on
 *
 * A launch drops whatever still runs.
 */

import type { TaskingEnding, TaskingResult } from "../core/campaign/mission-record.js";
import { PIXELS_PER_MILE } from "../core/constants.js";
import { away, type Point } from "../core/geometry.js";
import { playerCentre } from "../core/jet/player.js";
import { carrierPivotWorld } from "../core/ship/carrier.js";
import { type NamedPoint, requestWaypoint } from "../core/sortie/waypoint.js";
import { isWingmanUp, wingman } from "../core/sortie/wingman.js";
import { warTime } from "../core/time/clock.js";
import { setCruiseHold } from "../hud/index.js";
import { landNameAt } from "../world/index.js";
import { banner, later, magic, sabre, silenceOlder } from "./calls.js";
import { isOwnWeaponInAir } from "./flight-now.js";
import { hideGroundMarks } from "./ground-marks.js";
import { leaveWorld } from "./mission-units.js";
import { logResult } from "./record.js";
import type { Outcome, RunningTasking, TaskingKind } from "./tasking.js";

/** A tasking is taken up once it is so much nearer to the jet than at the offer, world units, within so many ticks. */
const CLOSER = 1.5 * PIXELS_PER_MILE;
const ACCEPT_TICKS = 3600;
/** What could wait for ever is left alone once nobody of the flight has been so near, world units, for so many ticks. */
const NEAR = 10 * PIXELS_PER_MILE;
const PATIENCE = 36_000;
const OFFER_BANNER_MS = 6000;
/** From the end to the call and its banner, and how long that shows, ms. */
const WON_AFTER_MS = 1500;
const LOST_AFTER_MS = 2500;
const RESULT_BANNER_MS = 4000;
/** The end of one is heard and read before the next is offered, ms. */
const LAST_WORDS_MS = 8000;

interface Running {
  kind: TaskingKind;
  tasking: RunningTasking;
  /** How far the jet was from it at the offer, world units. */
  offerDistance: number;
}
let running: Running | null = null;

export const runningTasking = (): RunningTasking | null => running?.tasking ?? null;
export const runningKind = (): TaskingKind | null => running?.kind ?? null;

/** Announces a tasking whose units are in place. */
export function offer(kind: TaskingKind, tasking: RunningTasking): void {
  running = { kind, tasking, offerDistance: away(playerCentre(), tasking) };
  silenceOlder();
  setCruiseHold(true);
  requestWaypoint(kind.waypoint);
  const { lines, event, ids } = kind.announce(tasking);
  banner(kind.title, lines, OFFER_BANNER_MS);
  // Of one urgency, so that they are heard in this order.
  magic("msn_offer", { maxWait: 25, priority: 2 });
  magic(event, { maxWait: 25, priority: 2, ids });
  magic("msn_display", { maxWait: 25, priority: 1 });
  sabre(kind.wingmanCall ?? "msn_ack", 30);
  kind.begun?.(tasking);
}

/** Where it leads. */
function placeOf({ isFound, key, x, y }: RunningTasking): Readonly<Point> {
  return isFound ? key : { x, y };
}

/** Nobody has come near it for long, and nothing of ours is on its way there. */
function isLeftAlone(tasking: RunningTasking): boolean {
  const place = placeOf(tasking);
  const isNear = (flyer: Readonly<Point>): boolean => away(flyer, place) < NEAR;
  const isVisited = isNear(playerCentre()) || (isWingmanUp() && isNear(wingman));
  tasking.alone = isVisited ? 0 : tasking.alone + 1;
  return tasking.alone >= PATIENCE && !isOwnWeaponInAir();
}

function passOn(): void {
  magic("msn_expired");
  end("expired");
}

/** One tick of it, whether the jet is in the air or not. */
export function tickTasking(): void {
  if (!running) return;
  const { kind, tasking, offerDistance } = running;
  tasking.ticks++;
  if (!tasking.isAccepted) {
    // It also counts when they come to him, or he was among them at the offer: he is the one who is there.
    tasking.isAccepted = away(playerCentre(), tasking) < Math.max(offerDistance - CLOSER, CLOSER);
    // Whoever is with the ship by then waits for them there.
    const isWithShip = kind.isAtShip && away(playerCentre(), carrierPivotWorld()) < NEAR;
    if (!tasking.isAccepted && !isWithShip && tasking.ticks >= ACCEPT_TICKS) {
      passOn();
      return;
    }
  }
  const outcome = kind.tick(tasking);
  if (outcome) decide(outcome);
  else if (kind.canWait && isLeftAlone(tasking)) passOn();
}

/** A weapon of ours has gone off among a town's houses. */
export function tellOfBlast(at: Readonly<Point>, fell: number): void {
  if (running) decide(running.kind.blast?.(running.tasking, at, fell) ?? null);
}

function decide(outcome: Outcome | null): void {
  if (!running || !outcome) return;
  const { kind } = running;
  const { result, ending, lines } = outcome;
  end(result, ending);
  const usual = result === "success" ? WON_AFTER_MS : result ? LOST_AFTER_MS : 0;
  const call = outcome.call ?? (result === "success" ? { event: `msn_${kind.type}_success` } : null);
  if (call) {
    const { event, speaker = "magic", ids, afterMs = usual } = call;
    later(afterMs, () => magic(event, { speaker, ids }));
  }
  later(outcome.bannerAfterMs ?? usual, () =>
    banner(kind.title, lines, outcome.bannerMs ?? RESULT_BANNER_MS),
  );
}

/** When the last one ended, ms of the war. */
let endedAt = -Infinity;

/** Magic still speaks of the last one. */
export const isEndFresh = (): boolean => warTime() - endedAt < LAST_WORDS_MS;

function end(result: TaskingResult | null, ending?: TaskingEnding): void {
  if (!running) return;
  const { kind, tasking } = running;
  running = null;
  endedAt = warTime();
  setCruiseHold(false);
  kind.ended?.(tasking, result);
  if (result === "expired" && !kind.hasEnemysOwn) leaveWorld(tasking.units);
  if (result) logResult(kind.type, result, tasking.sector ?? landNameAt(tasking), ending);
  else silenceOlder();
}

/** Without a word, at a launch. */
export function dropTasking(): void {
  end(null);
}

export function missionWaypoint(): NamedPoint | null {
  if (!running) return null;
  const { kind, tasking } = running;
  const { x, y } = placeOf(tasking);
  return { name: kind.waypoint, x, y };
}

/** Each frame: last frame's marks on the ground go, those of the tasking that runs show. */
export function drawMissionMarks(): void {
  hideGroundMarks();
  running?.kind.draw?.(running.tasking);
}
