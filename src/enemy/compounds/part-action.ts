/** What a compound's live parts do: radars turn, launchers and guns engage the aircraft nearest to them. */

import { warTime } from "../../core/time/clock.js";
import type { CompoundPart } from "../../core/world/world-target.js";
import { reportDetection } from "../command.js";
import { lockedBy, mayLaunch } from "../fire/lock-on.js";
import { rearm } from "../fire/rearm.js";
import { fireRound, launchSam, soundGun } from "../fire/shots.js";
import { layTurret } from "../fire/turret.js";
import { GUN_RANGE, LAUNCHER_TURN, SAM_INTERVAL } from "../fire/unit-fire.js";
import { gunVictim, isInReach, SAM_RANGE, type Victim } from "../fire/victim.js";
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
  const isGun = part.role === "aa";
  const victim = isGun ? gunVictim(part, GUN_RANGE) : gunVictim(part, SAM_RANGE, lockedBy(part));
  if (!victim) return;
  if (isGun) fireGun(part, victim);
  else if (isGuided(part)) fireLauncher(part, victim);
}

/** A launcher is blind once its compound's radar is gone; one without a radar beside it has its own. */
function isGuided({ compound }: CompoundPart): boolean {
  for (const part of compound.parts) if (part.role === "radar") return part.alive;
  return true;
}

function fireLauncher(part: CompoundPart, victim: Readonly<Victim>): void {
  layTurret(part, victim, LAUNCHER_TURN);
  if (mayLaunch(part, victim, SAM_INTERVAL * rearm(part)))
    launchSam(part, "STRUCT-SAM", partMuzzle(part), victim.o);
}

function fireGun(part: CompoundPart, victim: Readonly<Victim>): void {
  const isAimed = layTurret(part, victim, GUN_TURN);
  soundGun(part, isAimed, "enemy-cannon-inter-3");
  if (!isAimed || warTime() - (part.lastCannonTime ?? -Infinity) <= GUN_INTERVAL * rearm(part)) return;
  part.lastCannonTime = warTime();
  reportDetection(part);
  fireRound(part, "aa", partMuzzle(part));
}
