/** The toughest thing on wheels. */

import { VEHICLE_KINDS } from "../../../../core/world/target-kinds.js";
import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { knots, miles } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const apc = enemy("apc", "APC", () => ({
  caption: "An eight-wheeled APC, its commander in the hatch.",
  description: `An eight-wheeled armoured personnel carrier with a machine-gun turret. It is the toughest of the wheeled vehicles (${VEHICLE_KINDS.apc.health} health).`,
  purpose: `<p>Drives the roads at ${knots(VEHICLE_KINDS.apc.speed)} knots or waits round the compounds, and fires inside ${miles(GUN_RANGE)} miles. Radar cone only.</p>`,
  engagement: "<p>The JAGM, guided bombs or the cannon; the CBU-105 against a convoy.</p>",
}));
