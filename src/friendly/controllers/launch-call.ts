/** The ship or the tower sends the jet off, once it stands ready. */

import { say } from "../../audio/index.js";
import { runwayNumber } from "../../core/airfields/airport-geometry.js";
import { headingDiff } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";

/** The jet has stood there for a second, ticks. */
const READY = 60;

let ticks = 0;

export function forgetLaunchCall(): void {
  ticks = 0;
}

/** The number at the runway's end from which the jet starts. */
function takeoffRunway(landingHeading: number): string {
  const isReverse = headingDiff(landingHeading, player.heading) > 90;
  return runwayNumber((landingHeading + (isReverse ? 180 : 0)) % 360);
}

export function updateLaunchCall(): void {
  if (!player.isTakingOff || ticks >= READY) return;
  ticks++;
  if (ticks < READY) return;
  const { isLandingAtAirport, airportTarget } = player;
  if (!isLandingAtAirport) say("launch", { speaker: "daver", force: true });
  else if (airportTarget)
    say("takeoff", { speaker: "tower", dir: takeoffRunway(airportTarget.heading), force: true });
}
