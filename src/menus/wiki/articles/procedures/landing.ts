/** The one indicator, the deck and the runway. */

import { HEADING_TOLERANCE, SPEED_TOLERANCE_KTS } from "../../../../core/jet/landing-aim.js";
import { APPROACH_KTS } from "../../../../core/jet/speeds.js";
import { DOWN_BELOW_KTS, GEAR_RANGE } from "../../../../flight/landing/gear.js";
import type { WikiArticle } from "../../article.js";
import { colour, kb, keys, pad, ref, shot } from "../../markup.js";
import { miles } from "../../numbers.js";

export const landing: WikiArticle = {
  id: "landing",
  title: "Landing",
  body: () => `
    ${shot("landing", "On approach astern of Daver, gear down, the landing indicator ahead.")}
    <h2>The landing indicator</h2>
    <p>Within ${miles(GEAR_RANGE)} miles of the carrier or an open airfield, at ${DOWN_BELOW_KTS} kt or slower, the gear comes down and
    every weapon cue gives way to the landing indicator: a white dash, chevron, dash on the ground ahead of the jet, pointing along
    its heading. Put it on the landing line and hold ${APPROACH_KTS} kt (±${SPEED_TOLERANCE_KTS}), throttle fully back.</p>
    <p>Start early. The small arrow beside the selected waypoint on the ${ref("rwr", "RWR")} points the way in. As soon as deck or
    runway is in sight, bring the indicator into line with it, and follow that line in. Whoever steers straight at the deck or the
    threshold arrives at an angle, and more than ${HEADING_TOLERANCE}° off nobody takes him.</p>
    <p>The indicator swings with the nose: judge it while you fly along the line. When it goes out, the jet has been taken and lands by
    itself.</p>
    <h2>Carrier</h2>
    <ol>
      <li>Approach from astern. The angled deck points left of the ship's heading.</li>
      <li>Slow to ${APPROACH_KTS} kt: hold the throttle fully back with ${kb("throttle")} or ${pad("LT")}.</li>
      <li>Follow the angled deck's centreline with the indicator until the jet is taken, anywhere from just before the stern ramp to well
      up the deck. With the throttle back, the lamp on the deck's port edge is ${colour("green", "green")} while speed and heading
      will do, else ${colour("red", "red")}; the line it doesn't judge. After a hit on the ship it stays red: her deck is closed until
      your next takeoff.</li>
      <li>The jet glides down to the wires, is arrested, taxies to its spot and is refuelled and rearmed. The theatre screen
      opens.</li>
    </ol>
    <h2>Airfield</h2>
    <p>An airfield takes you only once its island is cleared: every target on it destroyed. Its approach strobes run
    ${colour("red", "red")} while it is closed and white once it is open. They stand before one end of the runway, and only that end
    takes you.</p>
    <ol>
      <li>Come in over the strobes, within ${HEADING_TOLERANCE}° of the runway's heading. The number at that threshold is the heading in tens of
      degrees, 31 for 310°, and the tower names it.</li>
      <li>${APPROACH_KTS} kt, throttle fully back.</li>
      <li>The indicator on the centreline, near the threshold.</li>
      <li>The jet glides in, touches down and rolls out. Landing at a cleared island's airfield <b>secures the sector</b>.</li>
    </ol>
    <p>Too fast, too far off the line or at the wrong angle, nothing happens. Go round. Nobody keeps count, officially.</p>
    <h2>Without a landing</h2>
    <p>RETURN TO SHIP in the pause, ${keys("Esc")} or ${pad("Start")}, ends the sortie at once, and what you destroyed stays destroyed. After a
    takeoff from an airfield it says RETURN TO BASE. EXIT TO MENU beside it drops the sortie with all that it destroyed.</p>`,
};
