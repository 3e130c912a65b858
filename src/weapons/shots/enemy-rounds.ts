/** Enemy gun rounds against the jet, the wingman and the drones. */

import { audio } from "../../audio/index.js";
import { chance } from "../../core/chance.js";
import { away, type Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import type { Round } from "../../core/sortie/projectile.js";
import { drones, isWingmanUp, wingman } from "../../core/sortie/wingman.js";
import { addParticle, rumble } from "../../effects/index.js";
import { maneuverEvades } from "../../flight/index.js";
import { droneAirborne, droneHit, wingmanHit } from "../../friendly/index.js";
import { hurtJet } from "../jet-hits.js";

const HIT_DISTANCE = 50;
const PLAIN_DAMAGE = 5;
/** Chance that a round misses a jet on its afterburner. */
export const AB_GUN_MISS = 0.25;
const FLASH = { r: 255, g: 255, b: 200, a: 1 };

const reaches = (round: Round, aircraft: Readonly<Point>): boolean => away(round, aircraft) < HIT_DISTANCE;

/** The round's one roll, whomever it reaches. */
function gunHits(round: Round): boolean {
  round.gunHit ??= chance() < round.hitP;
  return round.gunHit;
}

export function hitEnemyRound(round: Round): void {
  const damage = round.damage || PLAIN_DAMAGE;
  if (isWingmanUp() && reaches(round, wingman) && gunHits(round)) {
    wingmanHit(damage);
    round.lifespan = 0;
  }
  for (const id of ["lead", "wing"] as const) {
    const drone = drones[id];
    if (round.lifespan <= 0 || !droneAirborne(drone) || !reaches(round, drone)) continue;
    if (!gunHits(round)) continue;
    droneHit(drone, damage);
    round.lifespan = 0;
  }
  if (round.lifespan <= 0 || !reaches(round, playerCentre())) return;
  round.abMiss ??= player.isAfterburning && chance() < AB_GUN_MISS;
  if (gunHits(round) && !round.abMiss && !maneuverEvades(round)) strikeJet(round, damage);
}

function strikeJet(round: Round, damage: number): void {
  round.lifespan = 0;
  audio.playOneShot("cannon-impact", 0.7);
  rumble(0.3, 0.7, 90);
  for (let i = 0; i < 5; i++) {
    addParticle("flame", {
      x: round.x,
      y: round.y,
      size: 3 + 4 * chance(),
      lifespan: 20,
      vx: 8 * chance() - 4,
      vy: 8 * chance() - 4,
      color: FLASH,
      shrinkRate: 0.2,
    });
  }
  hurtJet(damage);
}
