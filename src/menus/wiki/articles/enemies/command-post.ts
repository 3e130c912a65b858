/** A bunker with its own air defence. */

import { SAM_RANGE_MI } from "../../../../core/sortie/weapon-constants.js";
import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { miles } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const commandPost = enemy("command_post", "Command post", () => ({
  caption: "The bunker, its radar and SAM launcher, command trucks and barracks.",
  description:
    "A bunker, a comms mast, a search radar and a SAM launcher, two command trucks, barracks and two AA guns.",
  purpose: `<p>Its SAM launcher fires radar missiles inside ${SAM_RANGE_MI} miles, but only while its radar stands. The AA guns fire inside ${miles(GUN_RANGE)} miles.</p>`,
  engagement: "<p>The HARM or the AESM on the radar first, which silences the launcher. Then bombs.</p>",
}));
