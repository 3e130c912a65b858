/** The tall block downtown. */

import { enemy } from "./enemy.js";

export const cityHq = enemy("city_hq", "City HQ", () => ({
  caption: "A nine-storey block among the city's buildings.",
  description:
    "A nine-storey headquarters block in the centre of the biggest city of each sector or large island, with an AA gun on its roof and in some a SAM launcher too.",
  purpose: "<p>Its roof guns defend it. It counts toward clearing its sector from the start.</p>",
  engagement:
    "<p>Precision weapons keep the rest of the city standing. People live there, and some of them are on our side.</p>",
}));
