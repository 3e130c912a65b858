/** Small, fast, armed. */

import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { HULL_KINDS } from "../../../../enemy/sea/hull-kinds.js";
import { SPEED } from "../../../../enemy/sea/patrol.js";
import { COAST_M, SEP_M } from "../../../../enemy/sea/vessel-clearances.js";
import { degreesPerSecond, knots, miles } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const boat = enemy("boat", "Patrol boat", () => ({
  caption: "Circling its island.",
  description: `A fast armed patrol boat. Boats circle their island at ${knots(SPEED)} mph, ${COAST_M / 1000} km off the coast and ${SEP_M / 1000} km clear of other hulls. They turn faster than warships, ${degreesPerSecond(HULL_KINDS.boat.turnRate)}° a second against ${degreesPerSecond(HULL_KINDS.ship.turnRate)}, and trail a wake of ${HULL_KINDS.boat.wakeKm} km. From the air you see the wake first.`,
  purpose: `<p>Fires its cannon inside ${miles(GUN_RANGE)} miles. Radar cone only.</p>`,
  engagement:
    "<p>The cannon, the JAGM or a guided bomb. Sunk, a boat breaks in two or rolls over and burns.</p>",
}));
