/** What a compound's live parts do: radars turn, launchers and guns engage the aircraft nearest to them. */

import { warTime } from "../../core/time/clock.js";
import type { CompoundPart } from "../../core/world/world-target.js";
import { reportDetection } from "../command.js";
import { rearm } from "../fire/rearm.js";
import { fireRound, launchSam, soundGun } from "../fire/shots.js";
import { layTurret } from "../fire/turret.js";
import { GUN_RANGE_SQ, LAUNCHER_TURN, SAM_INTERVAL, SAM_RANGE_SQ } from "../fire/unit-fire.js";
import { gunVictim, isInReach, type Victim } from "../fire/victim.js";
import { partMuzzle } from "./part-points.js";

/** Radians a tick; a radar turns once in three seconds. */
const RADAR_TURN = 0.035;
const GUN_TURN = 0.02;
/** Between two rounds, ms. */
const GUN_INTERVAL = 300;

export function updatePart(part: CompoundPart): void {
  if (part.role === "radar") {
    part.turretRotation = ((part.turretRotation ?? 0) + RADAR_TURN) % (2 * Math.PI);
    return;
  }
  if ((part.role !== "sam" && part.role !== "aa") || !isInReach(part)) return;
  const victim = gunVictim(part);
  if (!victim) return;
  if (part.role === "aa") {
    if (victim.d2 <= GUN_RANGE_SQ) fireGun(part, victim);
  } else if (victim.d2 <= SAM_RANGE_SQ && isGuided(part)) fireLauncher(part, victim);
}

/** A launcher is blind once its compound's radar is gone; one without a radar beside it has its own. */
function isGuided({ compound }: CompoundPart): boolean {
  for (const part of compound.parts) if (part.role === "radar") return part.alive;
  return true;
}

function fireLauncher(part: CompoundPart, victim: Readonly<Victim>): void {
  layTurret(part, victim, LAUNCHER_TURN);
  if (warTime() - (part.lastFireTime ?? -Infinity) <= SAM_INTERVAL * rearm(part)) return;
  part.lastFireTime = warTime();
  reportDetection(part);
  launchSam(part, "STRUCT-SAM", partMuzzle(part));
}

function fireGun(part: CompoundPart, victim: Readonly<Victim>): void {
  const isAimed = layTurret(part, victim, GUN_TURN);
  soundGun(part, isAimed, "enemy-cannon-inter-3");
  if (!isAimed || warTime() - (part.lastCannonTime ?? -Infinity) <= GUN_INTERVAL * rearm(part)) return;
  part.lastCannonTime = warTime();
  reportDetection(part);
  fireRound(part, "aa", partMuzzle(part));
}
