/**
 * A SAM truck drives like any other vehicle until the jet passes close by. Then it stops and sets up, is a SAM site for
 * as long as the jet is in range, packs up again and drives on.
 */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { player } from "../../core/jet/player.js";
import type { LandUnit } from "../../core/world/world-target.js";
import { enemyTick } from "../enemy-tick.js";
import { layTurret } from "./turret.js";
import { LAUNCHER_TURN } from "./unit-fire.js";
import { gunVictim, SAM_RANGE } from "./victim.js";

type SamState = NonNullable<LandUnit["samState"]>;

/** It sees the jet from this near, world units squared. */
export const SAM_SETUP_SQ = PIXELS_PER_MILE ** 2;
/** Setting up and packing up, ticks. */
export const SAM_SWITCH_TICKS = 300;

/** What a state does in a tick; the answer is the next tick's state. */
const STATES: Readonly<Record<SamState, (truck: LandUnit) => SamState>> = {
  mobile(truck) {
    if (!isJetWithin(SAM_SETUP_SQ, truck)) return "mobile";
    truck.spotted = true;
    return "setup";
  },
  setup(truck) {
    layLauncher(truck);
    return truck.samT! >= SAM_SWITCH_TICKS ? "sam" : "setup";
  },
  sam(truck) {
    layLauncher(truck);
    if (isJetWithin(SAM_RANGE ** 2, truck)) return "sam";
    truck.spotted = false;
    return "stow";
  },
  stow: ({ samT }) => (samT! >= SAM_SWITCH_TICKS ? "mobile" : "stow"),
};

function isJetWithin(rangeSq: number, { x, y }: LandUnit): boolean {
  return (x - player.x) ** 2 + (y - player.y) ** 2 <= rangeSq;
}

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
  const state = truck.samState ?? "mobile";
  truck.samT = (truck.samT ?? 0) + enemyTick.stride;
  const next = STATES[state](truck);
  if (next !== state) truck.samT = 0;
  truck.samState = next;
  truck.halted = next !== "mobile";
  truck.type = next === "sam" ? "sam" : "ground";
}
