/** The end of a target, and all that follows from it in one fixed order. */

import { gameState } from "../../core/campaign/game-state.js";
import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import { killer } from "../../core/sortie/killer.js";
import { kindOf } from "../../core/world/target-kinds.js";
import { type CompoundPart, isBridge, isPart, type WorldTarget } from "../../core/world/world-target.js";
import { smokePlume } from "../../effects/index.js";
import { IGLOO } from "../../enemy/fire/rearm.js";
import { compoundAttacked, onKill } from "../../enemy/index.js";
import { checkAirportUnlock } from "../../flight/index.js";
import { magicSawKill, wingmanSawKill } from "../../friendly/index.js";
import { missionSawKill } from "../../missions/index.js";
import { carrierSawKill } from "../../ship/index.js";
import { bridgeDestroyed } from "../../world/index.js";
import { partDestroyed } from "./compound-loss.js";

/** A part burns as what it is built of and what it holds. */
function partSmoke({ part, fuel }: CompoundPart): string {
  if (fuel) return "fuel";
  if (part === IGLOO) return "ammo";
  switch (compoundSprites.parts[part]?.cls) {
    case "building":
    case "tank":
      return "building";
    case "vehicle":
    case "boat":
      return "vehicle";
    default:
      return "small";
  }
}

export function killTarget(target: WorldTarget): void {
  target.alive = false;
  target.health = 0;
  // A side mission's units are its own affair; all others stay dead in the save.
  if (!target.mission && !gameState.destroyedTargets.includes(target.id))
    gameState.destroyedTargets.push(target.id);
  if (isPart(target)) {
    partDestroyed(target);
    compoundAttacked(target);
  }
  if (isBridge(target)) bridgeDestroyed(target);
  const smoke = isPart(target) ? partSmoke(target) : kindOf(target).smoke;
  if (smoke) smokePlume(target.x, target.y, smoke, { isAfloat: kindOf(target).place === "sea" });
  wingmanSawKill(target, killer);
  magicSawKill(target, killer);
  missionSawKill(target);
  checkAirportUnlock();
  onKill(target);
  carrierSawKill(target, killer);
}
