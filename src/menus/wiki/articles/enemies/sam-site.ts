/** The parked launcher. */

import { ENEMY_MISSILES } from "../../../../core/arsenal/enemy-missiles.js";
import { MISSILES } from "../../../../core/arsenal/missiles.js";
import { PIXELS_PER_MILE } from "../../../../core/constants.js";
import { RADAR_SQ, SAM_RANGE_MI } from "../../../../core/sortie/weapon-constants.js";
import { NEAREST_LOCK } from "../../../../enemy/fire/lock-on.js";
import { SAM_INTERVAL } from "../../../../enemy/fire/unit-fire.js";
import { colour, ref } from "../../markup.js";
import { miles, milesOfSquare } from "../../numbers.js";
import { enemy } from "./enemy.js";

/** Miles that its missile flies straight on: while the motor burns, and until it has spent itself. */
function missileReach(): number {
  const { launch = 0, boost, vMax, drag, vMin } = ENEMY_MISSILES["SAM-MISSLE"].energy;
  return Math.round((((launch + vMax) / 2) * boost + (vMax - vMin) / drag) / PIXELS_PER_MILE);
}

export const samSite = enemy("sam_site", "SAM site", () => ({
  caption: "The launcher on its truck, parked.",
  description: `A radar-guided missile launcher on a six-wheeled truck, parked. The launcher turns to follow you inside ${SAM_RANGE_MI} miles, and the site stays on your radar once it has been within ${milesOfSquare(RADAR_SQ)}.`,
  purpose: `<p>Radar missiles inside ${SAM_RANGE_MI} miles. They reach about ${missileReach()}, so leaving just before the launch is not the same as leaving. The RWR's ${colour("orange", "orange line")} points at the site that guides the missile. Nearer than ${miles(NEAREST_LOCK)} miles it can't follow you and leaves you to the guns.</p>`,
  engagement: `<ul>
      <li>The AGM-88 HARM locks it from ${MISSILES["AGM-88 HARM"].reachMi} miles and the AESM from
      ${MISSILES["Advanced Emission Suppression Missile"].reachMi}, outside its reach.</li>
      <li>The notch and chaff against its missiles: ${ref("countermeasures", "Countermeasures")}.</li>
      <li>Bombs, if you can get over it. It launches every ${SAM_INTERVAL / 1000} seconds: beat the missile, then run in before the next. Load
      Sabre with bombs as well and order Ground, so that you are two: on SEAD she turns back from several radars unless she has a HARM.</li>
      <li>After a hit go home, by RETURN TO SHIP (or BASE) in the pause: on Lieutenant and Ace the next missile takes the jet. What has fallen
      stays down. Come back from another side: where two sites fired at once, they will again.</li>
    </ul>`,
}));
