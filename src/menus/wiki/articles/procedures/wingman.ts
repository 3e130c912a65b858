/** Corrak Two: what she does when asked, and what without. */

import { MISSILES } from "../../../../core/arsenal/missiles.js";
import { CM_STOCK, RADAR_SQ } from "../../../../core/sortie/weapon-constants.js";
import { INSETS } from "../../../../friendly/wingman/search-laps.js";
import { CM_RANGE } from "../../../../weapons/decoys/lure.js";
import type { WikiArticle } from "../../article.js";
import { colour, kb, pad, ref, shot, symbol, table } from "../../markup.js";
import { miles, milesOfSquare } from "../../numbers.js";

export const wingman: WikiArticle = {
  id: "wingman",
  title: "Wingman",
  body: () => {
    const radar = milesOfSquare(RADAR_SQ);
    const [outer, inner] = INSETS.map(miles);
    return `
    ${shot("wingman", "The wingman menu opened with B: SEAD highlighted, the MQ-25 last.")}
    <p class="opening">Your wingman is Corrak Two. She joins once you are airborne and holds a slot off your right wing. She flies her own
    Q-71 with her own load, fights, takes damage, and works one task at a time.</p>
    <p>Her status (task, fuel, weapons) is on the ${ref("selector", "MFD")}, her damage trails behind her jet, and on the RWR she is the
    ${symbol("triangle", "cyan")} cyan triangle.</p>
    <h2>The wingman menu</h2>
    <p>${pad("B")} or ${kb("wingman")} opens it. Each further press moves to the next command, and the list wraps round. Stop pressing, and the
    highlighted command is sent after a moment, unless you change weapon or waypoint before that. The first slot is blank and sends
    nothing, for those who opened the menu by accident.</p>
    ${table(
      ["Slot", "Command", "What Corrak Two does"],
      [
        ["–", "(blank)", "Nothing; her current task carries on"],
        [
          "1",
          "SEAD",
          "Suppression of enemy air defences: hunts every kind of SAM (SAM sites, launcher trucks, compound radars and launchers, warships), the HARM first. An assignment.",
        ],
        ["2", "Ground", "Attacks ground targets near you. An assignment."],
        ["3", "Air", "Engages enemy fighters. An assignment."],
        [
          "4",
          "Search",
          `Flies laps of your sector, ${outer} miles and then ${inner} miles inside its edge, or one along the coast of a small island, calls out what her radar finds (${radar} miles), and attacks what she can hit on the ground. Then rejoins.`,
        ],
        ["5", "Wing", "Rejoins on your wing and drops her assignment until you give a new one"],
        ["6", "Fuel", "Goes to the tanker to refuel"],
        [
          "7",
          "RTB",
          "Lands at the nearest place she can, the carrier or an open airfield. Until her final approach any other command calls her back.",
        ],
        [
          "8",
          colour("orange", "MQ-25"),
          "The last entry: calls the tanker for you. If one is up it becomes your waypoint. Present even when she isn't flying.",
        ],
      ],
    )}
    <p>She acknowledges every command on the radio.</p>
    <h2>Assignments</h2>
    <p>SEAD, Ground and Air are standing assignments. She keeps one until you take it away.</p>
    <ul>
      <li><b>Working:</b> she takes a target within ${radar} miles of you and moves on to the next when it is destroyed. On the ground she begins
      with the one nearest your line of flight ahead of you, or behind you when there is none ahead, and goes on with what is near her,
      launchers first. Of fighters and SAMs she takes the one nearest to her; SEAD takes radars first.</li>
      <li><b>Area clear:</b> she says so and rejoins, but keeps the assignment. Her status shows both: ON THE WING · GROUND.</li>
      <li><b>Back in action:</b> the moment a new target for it comes within range she calls it and goes after it.</li>
      <li><b>Nothing in range when ordered:</b> she stays on your wing with the assignment and takes the first target that turns up.</li>
      <li><b>While you land</b> she holds over the field and does not hunt.</li>
    </ul>
    ${table(
      ["The assignment stays when", "The assignment ends when"],
      [
        ["She clears the area and rejoins on her own", "You send Wing: she rejoins and stays on your wing"],
        ["She comes back from the tanker, on her own bingo call or your Fuel command", "You send RTB"],
        ["She finishes a Search and rejoins", "She has no weapon left for it (the winchester call)"],
      ],
    )}
    <h3>SEAD</h3>
    <ul>
      <li><b>Searching:</b> with no SAM within reach of her radar she sweeps your sector on the laps of a Search, calls the first SAM that she
      finds, goes after it, and returns to the sweep. At the end she rejoins, still on SEAD.</li>
      <li><b>Radars first:</b> a compound's launchers fire only while its radar stands, so she takes the radar.</li>
      <li><b>The HARM first:</b> while she has anti-radiation missiles she uses nothing else on a SAM. She fires from about
      ${MISSILES["AGM-88 HARM"].reachMi} miles (${MISSILES["Advanced Emission Suppression Missile"].reachMi} with the AESM), breaks away, holds
      abeam until the missile arrives, and fires again if the SAM still stands. Bombs, other missiles and the gun wait until those
      are gone.</li>
      <li><b>Without either:</b> several radars at once are too many for her. She says so, turns back and drops the assignment. With bombs
      alone order Ground, which takes in the SAMs.</li>
      <li><b>New sectors:</b> over one that she has not swept and that still has SAMs, she starts sweeping.</li>
      <li><b>A sector with none left:</b> she says so and stays on your wing.</li>
    </ul>
    <p>A new SEAD, Ground or Air command replaces the assignment. Near a side mission she works its enemies first, and while its launcher is
    still hidden a Ground or SEAD command sends her to search the marked area.</p>
    <h2>Fuel and damage</h2>
    <p>She calls joker and bingo, worked out like yours from where she is. At bingo she goes to the tanker if she can reach one, else home, and
    no command but Fuel or RTB changes that. She releases
    flares and chaff against missiles inside ${miles(CM_RANGE)} miles and has ${CM_STOCK} of each.</p>
    <p>Near you, each enemy missile goes for whichever of you is nearer its launcher. Away from you, the defences near her shoot at her. Shot
    down she ejects, Jolly One picks her up, and she is back for the next sortie. She does not discuss it.</p>
    <h2>The wingman's loadout</h2>
    <p>On the Weapons &amp; Payload tab the Wingman button switches the list to her jet, and Flight Lead switches back. Both loads follow the
    same weight and hardpoint limits. Your own jet always takes the Flight Lead load.</p>`;
  },
};
