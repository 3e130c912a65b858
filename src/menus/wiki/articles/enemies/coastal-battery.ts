/** What fires at the ship. */

import { CIWS_R } from "../../../../enemy/coast/anti-ship-missile.js";
import { ASM_RANGE, FIRST_DELAY, SALVO_EVERY } from "../../../../enemy/coast/batteries.js";
import { DISARM_KM } from "../../../../weapons/fire-control/master-disarm.js";
import { miles, seconds } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const coastalBattery = enemy("coastal_battery", "Coastal battery", () => ({
  caption: "On the shore, two anti-ship launchers and the fire-control radar.",
  description:
    "Two anti-ship missile launchers, a fire-control radar, a generator and a command truck behind blast walls on the shore.",
  purpose: `<p>It is not interested in you. While its radar and a launcher stand and Daver is within ${miles(ASM_RANGE)} miles, it fires an anti-ship missile at her
    ${seconds(FIRST_DELAY)} seconds after she comes in range and then every ${seconds(SALVO_EVERY)} seconds, one in the air at a time.</p>
    <p>Inside ${miles(CIWS_R)} mile her close-in weapon system (CIWS) gets one try at it. One that reaches the ship closes the deck for the rest of the
    sortie.</p>`,
  engagement: `<p>Shoot the missiles down (Magic calls each launch), or destroy the radar or both launchers. Fly out to meet them: within ${DISARM_KM} km of
    Daver your weapons are safe.</p>`,
}));
