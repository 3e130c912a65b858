/** The quay and what stands on it. */

import { SAM_RANGE_MI } from "../../../../core/sortie/weapon-constants.js";
import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { miles } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const port = enemy("port", "Port", () => ({
  caption:
    "On its quay, transit shed, container stacks, harbour crane, fuel tank and a patrol boat at the pier.",
  description:
    "A transit shed, container stacks, a harbour crane, a fuel tank and a patrol boat on a quay at the shore, with two AA guns and a SAM launcher.",
  purpose: `<p>The AA guns and the boat's gun fire inside ${miles(GUN_RANGE)} miles, the SAM launcher inside ${SAM_RANGE_MI}.</p>`,
  engagement: "<p>The SAM launcher first (HARM, AESM), then bombs.</p>",
}));
