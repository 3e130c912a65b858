/** Warehouse and trucks. */

import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { miles } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const supplyDepot = enemy("supply_depot", "Supply depot", () => ({
  caption: "Warehouse, office, fuel tanks and three semis.",
  description:
    "A warehouse, an office, fuel tanks and three semi-trailers (box, tanker and flatbed), guarded by two AA guns.",
  purpose: `<p>Its AA guns fire inside ${miles(GUN_RANGE)} miles. Each building counts toward clearing the sector.</p>`,
  engagement: "<p>Bombs. The fuel tanks burn big.</p>",
}));
