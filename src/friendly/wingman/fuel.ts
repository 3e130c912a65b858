/** Her tank: what she burns, when she turns for the tanker or for home, and what happens when she does neither. */

import { isTankerUp } from "../../core/sortie/tanker.js";
import { wingman } from "../../core/sortie/wingman.js";
import { bingoFuel } from "../../flight/index.js";
import { JOKER_EXTRA } from "../../flight/jet/fuel.js";
import { shotDown } from "./damage.js";
import { answer, tell } from "./radio.js";
import { beginTask } from "./tasks.js";

/** Share of a full tank that a tick on the wing burns: it lasts 12 minutes there, less on any other task. */
const FUEL_BURN = 1 / 43_200;
const ON_A_TASK = 1.3;

/** Each tick; from the start of her landing run she burns nothing. */
export function burnWingmanFuel(): void {
  const { task, landing, warned } = wingman;
  if (landing) return;
  wingman.fuel = Math.max(0, wingman.fuel - FUEL_BURN * (task === "wing" ? 1 : ON_A_TASK));
  if (wingman.fuel === 0) {
    shotDown();
    return;
  }
  const bingo = bingoFuel(wingman);
  // With every landing place closed there is nowhere to turn to: she stays until one opens.
  if (bingo === Infinity) return;
  if (wingman.fuel < bingo + JOKER_EXTRA && !warned.joker) {
    warned.joker = true;
    tell("joker");
  }
  if (wingman.fuel >= bingo || warned.bingo || task === "fuel" || task === "rtb") return;
  warned.bingo = true;
  answer("bingo");
  beginTask(isTankerUp() ? "fuel" : "rtb");
}
