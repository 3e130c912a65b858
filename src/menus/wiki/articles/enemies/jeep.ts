/** The fastest and lightest thing on the roads. */

import { VEHICLE_KINDS } from "../../../../core/world/target-kinds.js";
import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { knots, miles } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const jeep = enemy("jeep", "Jeep", () => ({
  caption: "A jeep with its gunner, parked in the open.",
  description: `A light four-wheeled patrol vehicle with a mounted machine gun: the fastest thing on the roads (${knots(VEHICLE_KINDS.jeep.speed)} knots) and the lightest (${VEHICLE_KINDS.jeep.health} health).`,
  purpose: `<p>Patrols the roads and fires inside ${miles(GUN_RANGE)} miles. Radar cone only, which makes it the one you look for at the end.</p>`,
  engagement: "<p>A short burst of the cannon.</p>",
}));
