/**
 * Jolly One brings the wingman home. It takes as long as it takes, over sorties, saves and loads; she flies again from
 * the next takeoff on.
 *
 *   lift → out → hover → back → land
 */

import { gameState } from "../../core/campaign/game-state.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { wingman } from "../../core/sortie/wingman.js";
import { warTime } from "../../core/time/clock.js";
import { showBanner } from "../../hud/index.js";
import { answerLater } from "../wingman/radio.js";
import {
  closeIn,
  flyHome,
  hoist,
  homeOf,
  type JollyFlight,
  jollySays,
  land,
  lift,
  newJollyFlight,
  rememberPose,
} from "./jolly-flight.js";

export interface WingmanRescue extends JollyFlight {
  phase: "lift" | "out" | "hover" | "back" | "land";
  /** When he called in, ms of the game's clock. */
  inboundAt: number;
}

/** So long after the lift-off he calls in, if he still has that far to go. */
const INBOUND_TICKS = 720;
const INBOUND_RANGE = 2 * PIXELS_PER_MILE;
/** His next call leaves that one room. */
const BETWEEN_CALLS_MS = 5000;
/** Aboard, she gets her breath back first. */
const RESCUED_MS = 4000;

export let rescue: WingmanRescue | null = null;
export function setRescue(flight: WingmanRescue | null): void {
  rescue = flight;
}

function flyOut(flight: WingmanRescue, her: Readonly<Point>): void {
  if (++flight.t === INBOUND_TICKS && away(flight, her) > INBOUND_RANGE) {
    flight.inboundAt = warTime();
    jollySays("inbound");
  }
  closeIn(flight, her, flight.t > INBOUND_TICKS && warTime() - flight.inboundAt > BETWEEN_CALLS_MS);
}

function takeAboard(flight: WingmanRescue, her: Readonly<Point>): void {
  if (hoist(flight, her)) answerLater(RESCUED_MS, "rescued", () => rescue === flight);
}

function bringHome(flight: WingmanRescue): void {
  if (!land(flight)) return;
  rescue = null;
  gameState.wingmanDown = null;
  wingman.down = false;
  // For the rest of this sortie she is on the ground there, without a jet.
  const { ap } = homeOf(flight);
  wingman.landed = true;
  wingman.home = { ap };
  jollySays("two_home", ap ? "ground" : "deck");
  showBanner("CORRAK TWO RECOVERED", ["AVAILABLE NEXT SORTIE"]);
}

const PHASES: Readonly<
  Record<WingmanRescue["phase"], (flight: WingmanRescue, her: Readonly<Point>) => void>
> = { lift, out: flyOut, hover: takeAboard, back: flyHome, land: bringHome };

/** Each tick, whether or not she is down. */
export function flyRescue(): void {
  const her = gameState.wingmanDown;
  if (!her) {
    rescue = null;
    return;
  }
  rescue ??= { ...newJollyFlight(her), phase: "lift", inboundAt: Number.NEGATIVE_INFINITY };
  rememberPose(rescue);
  PHASES[rescue.phase](rescue, her);
}

/** She lies where she came down until he has her aboard. */
export const isWaitingForJolly = (): boolean =>
  gameState.wingmanDown !== null && rescue?.phase !== "back" && rescue?.phase !== "land";
