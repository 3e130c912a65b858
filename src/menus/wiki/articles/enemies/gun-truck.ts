/** A truck with an opinion. */

import { VEHICLE_KINDS } from "../../../../core/world/target-kinds.js";
import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { knots, miles } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const gunTruck = enemy("gun_truck", "Gun truck", () => ({
  caption: "A gun truck on a country road.",
  description: "A six-wheeled truck with a heavy machine gun on the back.",
  purpose: `<p>Drives the roads at ${knots(VEHICLE_KINDS.gun_truck.speed)} knots or waits round the compounds and airfields, and fires inside ${miles(GUN_RANGE)} miles. Radar cone only.</p>`,
  engagement: "<p>The cannon, the JAGM or a bomb. In that order, if you pay for your own ordnance.</p>",
}));
