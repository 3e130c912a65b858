/** The long-range launcher beside the runway. */

import { SAM_RANGE_MI } from "../../../../core/sortie/weapon-constants.js";
import { enemy } from "./enemy.js";

export const airfieldSam = enemy("airfield_sam", "Airfield SAM", () => ({
  caption: "A long-range launcher and its tracking radar behind blast walls.",
  description:
    "A long-range launcher with four upright canisters and a tracking radar, with a generator and a command truck, behind blast walls beside the first airfield of a sector with fighters. It is one of the sector's SAM sites with a look of its own.",
  purpose: `<p>Radar missiles inside ${SAM_RANGE_MI} miles while its radar stands.</p>`,
  engagement: "<p>The HARM or the AESM on the radar from outside its reach, then the launcher.</p>",
}));
