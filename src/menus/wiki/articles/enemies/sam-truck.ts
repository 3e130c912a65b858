/** The launcher that drives. */

import { SAM_RANGE_MI } from "../../../../core/sortie/weapon-constants.js";
import { VEHICLE_KINDS } from "../../../../core/world/target-kinds.js";
import { SAM_SETUP_SQ, SAM_SWITCH_TICKS } from "../../../../enemy/fire/sam-truck.js";
import { colour } from "../../markup.js";
import { knots, milesOfSquare, seconds } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const samTruck = enemy("sam_truck", "SAM truck", () => ({
  caption: "A launcher on a country road.",
  description: `A radar SAM launcher on a six-wheeled truck that drives the roads of its island or sector at ${knots(VEHICLE_KINDS.sam_truck.speed)} knots and looks like freight.`,
  purpose: `<ul>
      <li><b>Mobile:</b> radar off. It shows only in your radar's cone, as a ${colour("red", "red")} contact like any vehicle. No HARM or AESM lock, and
      it cannot fire.</li>
      <li><b>Setting up:</b> when you come within ${milesOfSquare(SAM_SETUP_SQ)} mile it stops and takes ${seconds(SAM_SWITCH_TICKS)} seconds to set up,
      turning its launcher to you.</li>
      <li><b>SAM:</b> a SAM site on wheels, an ${colour("orange", "orange")} square on the RWR with radar missiles inside ${SAM_RANGE_MI} miles. Now the HARM
      and the AESM see it as well.</li>
      <li><b>Packing up:</b> once you are beyond ${SAM_RANGE_MI} miles it takes ${seconds(SAM_SWITCH_TICKS)} seconds, radar off, and drives on as a red dot.
      A HARM or AESM still on its way then has nothing to home on and misses.</li>
    </ul>`,
  engagement:
    "<p>Catch it moving, with the cannon, the JAGM or a bomb, before it sets up. Once it has, treat it as a SAM site. One good hit kills it either way.</p>",
}));
