/** Jolly One's tick: both his jobs, and the sound of his rotor. */

import { audio } from "../../audio/index.js";
import { UNSQUASH } from "../../core/constants.js";
import type { Pose } from "../../core/geometry.js";
import { wingAudible } from "../audible.js";
import type { JollyFlight } from "./jolly-flight.js";
import { cover, flyCover } from "./rescue-cover.js";
import { resumeRescue } from "./saved-jolly.js";
import { flyRescue, rescue } from "./wingman-rescue.js";

/** His flying height above the ground, screen px at zoom 1. */
export const JOLLY_ALT = 120;
const LOUDNESS = 0.8;
/** How fast the rotor turns while he stands, against flight. */
const IDLE = 0.4;

/** The flying helicopter for maps, waypoints and the warning receiver; of two the wingman's. */
export function jollyInAir(): Readonly<Pose & { phase: string }> | null {
  return rescue ?? cover;
}

function rotorLevel({ phase, alt, x, y }: Readonly<JollyFlight>): number {
  const spool = phase === "lift" || phase === "land" ? Math.min(1, IDLE + alt) : 1;
  return LOUDNESS * spool * wingAudible(x, y - JOLLY_ALT * UNSQUASH * alt);
}

/** Each tick, whether or not the wingman flies. */
export function updateRescue(): void {
  resumeRescue();
  flyRescue();
  flyCover();
  const heard = rescue ?? cover;
  audio.setJollyHeli(heard ? rotorLevel(heard) : 0);
}
