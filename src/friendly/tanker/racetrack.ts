/** The tanker's flight: round its racetrack at 200 kt, and home once it has given what it was called for. */

import { bearingTo, turnTowards } from "../../core/geometry.js";
import { tanker } from "../../core/sortie/tanker.js";
import { headingOffPeaks, wallRoute } from "../../flight/index.js";
import { moveOn } from "../steering.js";
import { PATTERN_LEG, TURN_R, tankerHome } from "./start-point.js";

/** Units a tick: on the racetrack, and the most on the way home with what a tick adds to it. */
export const PATTERN_SPEED = 5;
const HOMEWARD_SPEED = 7;
const HOMEWARD_GAIN = 0.01;
/** Degrees a tick on the racetrack; homeward it may turn tighter. */
const TURN_RATE = ((PATTERN_SPEED / TURN_R) * 180) / Math.PI;
const HOMEWARD_TURN = 1.4 * TURN_RATE;
const TURN_BANK = 20;
const BANK_EASE = 0.03;
/** Less of a turn than this needs no bank, degrees a tick. */
const STRAIGHT = 0.01;

/** A straight leg and the half circle after it. */
export function beginRacetrack(): void {
  tanker.mode = "pattern";
  tanker.leg = PATTERN_LEG;
  tanker.turnLeft = 180;
}

/** The heading for the next tick on the racetrack. */
function followRacetrack(): number {
  if (tanker.leg > 0) {
    tanker.leg -= tanker.speed;
    return tanker.heading;
  }
  tanker.turnLeft -= TURN_RATE;
  if (tanker.turnLeft <= 0) beginRacetrack();
  return tanker.heading + TURN_RATE * tanker.turnDir;
}

function turnForHome(): number {
  tanker.speed = Math.min(HOMEWARD_SPEED, tanker.speed + HOMEWARD_GAIN);
  const home = tankerHome(tanker);
  return bearingTo(tanker, wallRoute(tanker, home) ?? home);
}

/** Nearer than its own turning circle it could only fly round and round its base. */
export function isTankerHome(): boolean {
  if (tanker.mode !== "rtb") return false;
  const home = tankerHome(tanker);
  return Math.hypot(home.x - tanker.x, home.y - tanker.y) < TURN_R;
}

export function flyTanker(): void {
  tanker.prevHeading = tanker.heading;
  tanker.prevBank = tanker.bank;
  const wanted = tanker.mode === "rtb" ? turnForHome() : followRacetrack();
  const turn = turnTowards(tanker, headingOffPeaks(tanker, wanted, tanker.speed), HOMEWARD_TURN);
  const bank = Math.abs(turn) > STRAIGHT ? TURN_BANK * Math.sign(turn) : 0;
  tanker.bank += (bank - tanker.bank) * BANK_EASE;
  moveOn(tanker);
}
