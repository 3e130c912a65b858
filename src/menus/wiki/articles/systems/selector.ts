/** The multi-function display: weapons, waypoints, the wingman. */

import { MFD_MS } from "../../../../hud/flight/mfd/mfd.js";
import { FEW } from "../../../../hud/flight/mfd/mfd-display.js";
import { DISARM_KM } from "../../../../weapons/fire-control/master-disarm.js";
import type { WikiArticle } from "../../article.js";
import { colour, kb, keys, pad, ref, shot, symbol } from "../../markup.js";

export const selector: WikiArticle = {
  id: "selector",
  title: "MFD",
  body: () => `
    <p class="opening">The multi-function display beside the throttle holds the weapon selection, the waypoints and the wingman
    menu. Its main page shows where each stands. The weapon, waypoint and wingman buttons each turn it into that list for a
    moment; it returns ${MFD_MS / 1000} seconds after the last press.</p>
    <h2>Main page</h2>
    ${shot("mfd", "The main page.")}
    <ul>
      <li><b>Weapon:</b> the selected weapon and the rounds left, with the CCA's as in “2+4”.</li>
      <li><b>FLR / CHF:</b> flares and chaff left, ${colour("amber", "amber")} under ${FEW}, ${colour("red", "red")} when out. See
      ${ref("countermeasures", "Countermeasures")}.</li>
      <li><b>Waypoint:</b> the selected waypoint and its distance in miles; a side mission's is ${colour("yellow", "yellow")}.</li>
      <li><b>Wingman:</b> her fuel in percent, her task, the gun rounds and weapons left. NO WINGMAN when Corrak Two is not on
      this sortie; ${colour("red", "red")} while she is down.</li>
    </ul>
    <h2 class="clear">Weapons</h2>
    ${shot("mfd_weapons", "The weapons list.")}
    <ul>
      <li>${kb("weapon")} or ${pad("RB")} opens the list, and each press selects the next weapon at once. ${keys("1")} to
      ${keys("4")} pick one directly.</li>
      <li>${kb("fire")} or ${pad("RT")} fires.</li>
      <li>Weapons are changed on the ground only, aboard or at a secured airfield, on the Weapons &amp; Payload tab.</li>
    </ul>
    <h2 class="clear">Waypoints</h2>
    ${shot("mfd_waypoints", "The waypoints, nearest first.")}
    <p>${kb("waypoint")} or ${pad("X")} opens the list, nearest first, each with its distance in miles. Each press selects the next
    at once, and the list keeps its order while it is up.</p>
    <ul>
      <li>The carrier is a waypoint whenever she is in the theatre. An airfield becomes one once its island is cleared or secured.</li>
      <li>The tanker, Jolly One and side missions join while they are up.</li>
      <li>On the ${ref("rwr", "RWR")} the selected waypoint is a ${symbol("small-square", "green")} green square, the others are
      ${symbol("dot", "white")} white dots. A selected airfield or the carrier also shows its approach line.</li>
    </ul>
    <h2 class="clear">Wingman menu</h2>
    ${shot("mfd_wingman", "The wingman menu.")}
    <p>${pad("B")} or ${kb("wingman")} opens the menu on a blank slot. Each further press moves down the list, which wraps round.
    ${MFD_MS / 1000} seconds after the last press the highlighted command is sent. Stopping on the blank slot sends nothing, and
    neither does pressing the weapon or waypoint button while the menu is open.</p>
    <ul>
      <li><b>SEAD, Ground, Air:</b> standing assignments against air defences, ground targets, fighters.</li>
      <li><b>Search:</b> laps of your sector, calling out what turns up.</li>
      <li><b>Wing:</b> rejoin, assignment dropped.</li>
      <li><b>Fuel:</b> to the tanker.</li>
      <li><b>RTB:</b> lands at the nearest carrier or open airfield.</li>
      <li>${colour("orange", "<b>MQ-25</b>")}, the last: calls the tanker for you. If one is up it becomes your waypoint. It is there
      even when your wingman isn't.</li>
    </ul>
    <p>More under ${ref("wingman", "Wingman")} and ${ref("refuel", "Air refuelling")}.</p>
    <h2>Master disarm</h2>
    <p>Within ${DISARM_KM} km of the carrier or of any airfield open for landing the weapons are safe. Nothing fires, and a flashing
    ${colour("green", "green")} X crosses out the reticle. They arm again ${DISARM_KM} km out. The deck crew asked for this.
    Only while ships or aircraft attack the carrier do they stay armed beside her.</p>`,
};
