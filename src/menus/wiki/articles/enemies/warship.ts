/** A SAM site that floats. */

import { MISSILES } from "../../../../core/arsenal/missiles.js";
import { RADAR_SQ, SAM_RANGE_MI } from "../../../../core/sortie/weapon-constants.js";
import { HULL_KINDS } from "../../../../enemy/sea/hull-kinds.js";
import { COAST } from "../../../../enemy/sea/vessel-clearances.js";
import { CONTACT_R } from "../../../../ship/guns/surface-action.js";
import { ref } from "../../markup.js";
import { miles, milesOfSquare } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const warship = enemy("warship", "Warship", () => ({
  caption: "On patrol.",
  description: `A missile-armed warship that patrols round its island ${miles(COAST)} miles off the coast. It turns in steady steps, faster than the carrier, and leaves a wake of ${miles(HULL_KINDS.ship.wake)} miles. Once within ${milesOfSquare(RADAR_SQ)} miles it stays on your radar. Any enemy hull within ${miles(CONTACT_R)} miles of Daver draws a surface action: her guns, and a waypoint on it for you.`,
  purpose: `<p>Radar missiles inside ${SAM_RANGE_MI} miles, like a SAM site.</p>`,
  engagement: `<ul>
      <li>The HARM or the AESM on its radar, from outside its reach (${MISSILES["AGM-88 HARM"].reachMi} and
      ${MISSILES["Advanced Emission Suppression Missile"].reachMi} miles). That blinds it; it does not sink it.</li>
      <li>Then the JAGM or guided bombs, or heavy bombs if you can get over it. The JASSM and the MAKO lock compounds only.</li>
      <li>The notch and chaff against its missiles: ${ref("countermeasures", "Countermeasures")}.</li>
    </ul>`,
}));
