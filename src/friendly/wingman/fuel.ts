/** Her tank: what she burns, when she turns for the tanker or for home, and what happens when she does neither. */

import { nearestLanding } from "../../core/airfields/nearest-landing.js";
import { carrierPivotWorld } from "../../core/ship/carrier.js";
import { wingman } from "../../core/sortie/wingman.js";
import { flyingDistance, fuelFor } from "../../flight/index.js";
import { JOKER_EXTRA } from "../../flight/jet/fuel.js";
import { canReachTanker } from "../tanker/reach.js";
import { isWingmanAtTanker } from "../tanker/wingman-visit.js";
import { shotDown } from "./damage.js";
import { answer, tell } from "./radio.js";
import { beginTask } from "./tasks.js";

/**
 * Share of a full tank that a tick on the wing or on the way home burns: it lasts 12 minutes so, and less on any other
 * task. Bingo fuel is reckoned by it, and leaves her room for a missile that she has to turn from.
 */
const FUEL_BURN = 1 / 43_200;
const ON_A_TASK = 1.3;

/** With every landing place closed she turns back at this share of a full tank at the latest: she may still reach a tanker. */
const NOWHERE_OPEN = 0.25;

/** What takes her to the nearest landing place and no farther; with all of them closed to the ship, where she goes then. */
export function fuelHome(): number {
  return fuelFor(flyingDistance(wingman, nearestLanding(wingman) ?? carrierPivotWorld()));
}

const ownBingo = (): number => Math.max(fuelHome(), nearestLanding(wingman) ? 0 : NOWHERE_OPEN);

export const isAtBingo = (): boolean => wingman.fuel < ownBingo();

/** To the tanker if she gets there, else home. */
export function goForFuel(): void {
  beginTask(canReachTanker(wingman, wingman.fuel) ? "fuel" : "rtb");
}

/** Each tick. Beside the tanker and from the start of her landing run she burns nothing: both may take their time. */
export function burnWingmanFuel(): void {
  const { task, landing, warned } = wingman;
  if (landing || isWingmanAtTanker()) return;
  wingman.fuel = Math.max(0, wingman.fuel - FUEL_BURN * (task === "wing" || task === "rtb" ? 1 : ON_A_TASK));
  if (wingman.fuel === 0) {
    shotDown();
    return;
  }
  if (wingman.fuel < ownBingo() + JOKER_EXTRA && !warned.joker) {
    warned.joker = true;
    tell("joker");
  }
  if (task === "fuel" || task === "rtb" || !isAtBingo()) return;
  answer("bingo");
  goForFuel();
}
