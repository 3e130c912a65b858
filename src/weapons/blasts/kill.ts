/** The end of a target, and all that follows from it in one fixed order. */

import { gameState } from "../../core/campaign/game-state.js";
import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import { killer } from "../../core/sortie/killer.js";
import type { BridgeTarget, CompoundPart, WorldTarget } from "../../core/world/world-target.js";
import { smokePlume } from "../../effects/index.js";
import { compoundAttacked, onKill } from "../../enemy/index.js";
import { checkAirportUnlock } from "../../flight/index.js";
import { magicSawKill, wingmanSawKill } from "../../friendly/index.js";
import { missionSawKill } from "../../missions/index.js";
import { carrierSawKill } from "../../ship/index.js";
import { bridgeDestroyed } from "../../world/index.js";
import { partDestroyed } from "./compound-loss.js";

type SmokeKind = "fuel" | "ammo" | "building" | "vehicle" | "armour" | "ship" | "small";

/** The long smoke column that a wreck leaves; null for what leaves none. */
function smokeOf(target: WorldTarget): SmokeKind | null {
  switch (target.type) {
    case "part":
      return partSmoke(target as CompoundPart);
    case "ship":
      return "ship";
    case "boat":
      return "vehicle";
    case "sam":
      return target.vehicle ? "vehicle" : "armour";
    case "ground":
      if (!target.vehicle || target.vehicle === "apc") return "armour";
      return target.vehicle === "jeep" ? "small" : "vehicle";
    default:
      return null;
  }
}

function partSmoke({ part, fuel }: CompoundPart): SmokeKind {
  if (fuel) return "fuel";
  if (part === "ammo_igloo") return "ammo";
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
  if (target.type === "part") {
    partDestroyed(target as CompoundPart);
    compoundAttacked(target as CompoundPart);
  }
  if (target.type === "bridge") bridgeDestroyed(target as BridgeTarget);
  const smoke = smokeOf(target);
  if (smoke) smokePlume(target.x, target.y, smoke);
  wingmanSawKill(target, killer);
  magicSawKill(target, killer);
  missionSawKill(target);
  checkAirportUnlock();
  onKill(target);
  carrierSawKill(target, killer);
}
