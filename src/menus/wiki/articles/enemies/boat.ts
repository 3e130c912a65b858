/** Small, fast, armed. */

import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { HULL_KINDS } from "../../../../enemy/sea/hull-kinds.js";
import { SPEED } from "../../../../enemy/sea/patrol.js";
import { COAST, SEP } from "../../../../enemy/sea/vessel-clearances.js";
import { degreesPerSecond, knots, miles } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const boat = enemy("boat", "Patrol boat", () => ({
  caption: "Circling its island.",
  description: `A fast armed patrol boat. Boats circle their island at ${knots(SPEED)} knots, ${miles(COAST)} miles off the coast and ${miles(SEP)} miles clear of other hulls. They turn faster than warships, ${degreesPerSecond(HULL_KINDS.boat.turnRate)}° a second against ${degreesPerSecond(HULL_KINDS.ship.turnRate)}, and trail a wake of ${miles(HULL_KINDS.boat.wake)} miles. From the air you see the wake first.`,
  purpose: `<p>Fires its cannon inside ${miles(GUN_RANGE)} miles. Radar cone only.</p>`,
  engagement:
    "<p>The cannon, the JAGM or a guided bomb. Sunk, a boat breaks in two or rolls over and burns.</p>",
}));
