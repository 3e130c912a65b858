/** Where destroyed vehicles come back from. */

import { enemy } from "./enemy.js";

export const motorPool = enemy("motor_pool", "Motor pool", () => ({
  caption: "Vehicle sheds, a fuel point and barracks.",
  description: "Vehicle sheds, a fuel point and barracks: part of a military base, next to the supply depot.",
  purpose:
    "<p>While it stands, every takeoff of yours brings back one destroyed vehicle of its sector, parked in its yard. Convoys leave from it.</p>",
  engagement:
    "<p>Destroy it early, before thinning out the sector's vehicles. The other order is a hobby.</p>",
}));
