/** The tanker's flight: round its racetrack at 200 kt, and home once it has given what it was called for. */

import { bearingTo, turnBetween } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import { tanker } from "../../core/sortie/tanker.js";
import { wallSteer } from "../../flight/index.js";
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

/** The turn of this tick. */
function followRacetrack(): number {
  if (tanker.leg > 0) {
    tanker.leg -= tanker.speed;
    return 0;
  }
  tanker.turnLeft -= TURN_RATE;
  if (tanker.turnLeft <= 0) beginRacetrack();
  return TURN_RATE * tanker.turnDir;
}

function turnForHome(): number {
  tanker.speed = Math.min(HOMEWARD_SPEED, tanker.speed + HOMEWARD_GAIN);
  const turn = turnBetween(tanker.heading, bearingTo(tanker, tankerHome(tanker)));
  return clamp(turn, -HOMEWARD_TURN, HOMEWARD_TURN);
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
  const turn = tanker.mode === "rtb" ? turnForHome() : followRacetrack();
  tanker.heading = (tanker.heading + turn + 360) % 360;
  wallSteer(tanker, tanker.speed);
  const bank = Math.abs(turn) > STRAIGHT ? TURN_BANK * Math.sign(turn) : 0;
  tanker.bank += (bank - tanker.bank) * BANK_EASE;
  const heading = (tanker.heading * Math.PI) / 180;
  tanker.x += Math.sin(heading) * tanker.speed;
  tanker.y -= Math.cos(heading) * tanker.speed;
}
