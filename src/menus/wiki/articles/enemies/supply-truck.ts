/** Unarmed, and worth stopping. */

import { VEHICLE_KINDS } from "../../../../core/world/target-kinds.js";
import { knots } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const supplyTruck = enemy("supply_truck", "Supply truck", () => ({
  caption: "A covered truck on its way to the front.",
  description: "A covered six-wheeled cargo truck, unarmed.",
  purpose: `<p>Drives the roads at ${knots(VEHICLE_KINDS.supply_truck.speed)} knots between the towns and the compounds. Side missions send them in convoys. Radar cone only.</p>`,
  engagement: "<p>The cannon, or the CBU-105 over a convoy.</p>",
}));
