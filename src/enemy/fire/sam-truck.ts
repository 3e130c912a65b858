/**
 * A SAM truck drives like any other vehicle until the jet passes close by. Then it stops and sets up, is a SAM site for
 * as long as the jet is in range, packs up again and drives on.
 */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { player } from "../../core/jet/player.js";
import type { LandUnit } from "../../core/world/world-target.js";
import { enemyTick } from "../enemy-tick.js";
import { layTurret } from "./turret.js";
import { LAUNCHER_TURN, SAM_RANGE_SQ } from "./unit-fire.js";
import { gunVictim } from "./victim.js";

type SamState = NonNullable<LandUnit["samState"]>;

/** It sees the jet from this near, world units squared. */
export const SAM_SETUP_SQ = PIXELS_PER_MILE ** 2;
/** Setting up and packing up, ticks. */
export const SAM_SWITCH_TICKS = 300;

/** What a state does in a tick, given the jet's squared distance; the answer is the next tick's state. */
const STATES: Readonly<Record<SamState, (truck: LandUnit, d2: number) => SamState>> = {
  mobile(truck, d2) {
    if (d2 > SAM_SETUP_SQ) return "mobile";
    truck.spotted = true;
    return "setup";
  },
  setup(truck) {
    layLauncher(truck);
    return truck.samT! >= SAM_SWITCH_TICKS ? "sam" : "setup";
  },
  sam(truck, d2) {
    layLauncher(truck);
    if (d2 <= SAM_RANGE_SQ) return "sam";
    truck.spotted = false;
    return "stow";
  },
  stow: ({ samT }) => (samT! >= SAM_SWITCH_TICKS ? "mobile" : "stow"),
};

function layLauncher(truck: LandUnit): void {
  const victim = gunVictim(truck);
  if (victim) layTurret(truck, victim, LAUNCHER_TURN);
}

/** Its launcher is up and follows whom it would fire at. */
export function isLauncherUp({ samState }: LandUnit): boolean {
  return samState === "setup" || samState === "sam";
}

/** One tick, at any distance from the jet. */
export function updateSamTruck(truck: LandUnit): void {
  const d2 = (truck.x - player.x) ** 2 + (truck.y - player.y) ** 2;
  const state = truck.samState ?? "mobile";
  truck.samT = (truck.samT ?? 0) + enemyTick.stride;
  const next = STATES[state](truck, d2);
  if (next !== state) truck.samT = 0;
  truck.samState = next;
  truck.halted = next !== "mobile";
  truck.type = next === "sam" ? "sam" : "ground";
}
