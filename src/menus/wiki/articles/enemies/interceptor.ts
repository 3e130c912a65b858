/** The fast one, with the radar missiles. */

import { RADAR_MISSILE } from "../../../../enemy/air/fighter-missiles.js";
import { INTERCEPTOR_SPEED } from "../../../../enemy/air/speeds.js";
import { colour, ref } from "../../markup.js";
import { knots, miles } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const interceptor = enemy("interceptor", "Interceptor", () => ({
  caption: "An interceptor over the winter line.",
  description: `A long, slim delta with canards and one tall fin. At ${knots(INTERCEPTOR_SPEED)} knots it is faster than you at military power. It flies with the ordinary fighters, more of them the deeper the push, and scrambles from the shelters beside them.`,
  purpose: `<p>Radar missiles from ${miles(RADAR_MISSILE.range)} miles, one every ${RADAR_MISSILE.everyMs / 1000} seconds. The RWR shows them with an ${colour("orange", "orange line")} like a SAM's. It points at the interceptor that guides them.</p>
    <p>It doesn't turn with you: it passes, and flies out for miles to come in again. One that cannot shake you off turns round and comes at you again.</p>`,
  engagement: `<ul>
      <li>The notch and chaff (${ref("countermeasures", "Countermeasures")}): stay square to the orange line and release chaff. Flares do not work on
      its missiles.</li>
      <li>The afterburner outruns it, but hardly its missiles.</li>
      <li>The AIM-120, from about five miles. It turns away from a missile that it sees coming, and fires none of its own meanwhile. It outruns
      one fired from much farther off.</li>
    </ul>`,
}));
