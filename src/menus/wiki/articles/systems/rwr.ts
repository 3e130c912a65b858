/** The warning receiver and the radar picture. */

import { MISSILES } from "../../../../core/arsenal/missiles.js";
import { inDegrees } from "../../../../core/geometry.js";
import { RADAR_SQ, SAM_RANGE_MI } from "../../../../core/sortie/weapon-constants.js";
import { HEAT_SEEKER, RADAR_MISSILE } from "../../../../enemy/air/fighter-missiles.js";
import { LOCK_MS } from "../../../../enemy/fire/lock-on.js";
import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { CONE } from "../../../../enemy/radar-picture.js";
import { RANGES } from "../../../../hud/flight/hud-range.js";
import { RANGE_MI } from "../../../../hud/flight/receiver/scope.js";
import type { WikiArticle } from "../../article.js";
import { colour, kb, pad, ref, shot, symbol, table } from "../../markup.js";
import { miles, milesOfSquare } from "../../numbers.js";

export const rwr: WikiArticle = {
  id: "rwr",
  title: "RWR and radar",
  body: () => {
    const [far, middle, near] = RANGES.map((range) => range * RANGE_MI);
    return `
    ${shot("rwr", "A SAM site's radar missile coming (the orange line), the Ensign notch guide across the scope, ground contacts in red, the selected waypoint.")}
    <p>The square at the bottom right is the radar warning receiver and the radar picture in one, with you as the dot in the
    middle. The ring that touches its sides is the range: ${far}, ${middle} and ${near} stand in the top left corner, the one set is
    brighter. The dashed ring is half of it. Contacts show out to the square's edge, about 1.4 times the range in the corners;
    whatever is tracked further away sits on the edge in its direction. The radar's sweep is the green wedge. The heading (HDG)
    is in the lower left corner.</p>
    <p>${kb("range")} or ${pad("Y")} steps the RWR and the navigation map together: ${far} miles, ${middle}, ${near}, and round
    again.</p>
    ${table(
      ["Symbol", "Meaning"],
      [
        [
          `${symbol("wedge", "green")} Faint wedge`,
          `The radar's forward cone, ${Math.round(inDegrees(CONE))}° each side, with a dashed line down its middle along the heading. Ground units are detected only inside it and fade once out of it.`,
        ],
        [
          `${symbol("square-outline", "green")} Green rectangle`,
          `What is on screen now, to the RWR's scale: small at ${far} miles, large at ${near}. The jet sits toward its back edge because the view looks ahead.`,
        ],
        [
          `${symbol("triangle-outline", "red")} Red triangle outline`,
          `An enemy fighter, tracked out to ${milesOfSquare(RADAR_SQ)} miles. Beyond the square's edge it sits on the edge.`,
        ],
        [`${symbol("triangle", "grey")} Grey triangle`, "A CCA, yours or your wingman's, while it flies"],
        [
          `${symbol("big-square", "orange")} Orange square`,
          "A source of radar emissions: a SAM system. Large: a SAM site, a SAM truck once set up, a warship. Small: a compound while one of its radars or SAM launchers stands (command post, port, radar station, airfield SAM, coastal battery, a city HQ with a SAM on its roof). These are what the HARM and the AESM go for.",
        ],
        [
          `${symbol("big-square", "white")} White square`,
          "A target that emits nothing, though its AA guns may still have a view. Large: a warship whose radar is knocked out. Small: a compound with no working radar or launcher, because it lost them or never had any (supply depot, motor pool, ammunition storage, aircraft shelters, command bunker, drone factory, a city HQ with only an AA gun).",
        ],
        [`${symbol("dot", "red")} Red dot`, "A ground unit"],
        [
          `${symbol("line", "orange")} Orange line`,
          `A radar that has you. It flashes for the ${LOCK_MS / 1000} seconds in which the radar locks on; then its missile is on the way and the line is steady. Turn square to the line (the notch), stay square to it, and release chaff.`,
        ],
        [
          `${symbol("dashes", "cyan")} Cyan line across the scope`,
          "Ensign only: the notch guide while a radar has you. It lies square to the orange line, and its two ends are the headings that put you in the notch. It turns as you fly past the radar: turn with it.",
        ],
        [`${symbol("line", "green")} Green line`, "The AIM-120's radar lock on that target"],
        [
          `${symbol("small-square", "green")} Green square, ${symbol("dot", "white")} white dots`,
          "The selected waypoint, the other waypoints",
        ],
      ],
    )}
    <h2>Threat ranges</h2>
    <ul>
      <li>SAMs, ships and fighters see you within ${milesOfSquare(RADAR_SQ)} miles.</li>
      <li>SAM launchers and warships fire within ${SAM_RANGE_MI}.</li>
      <li>Fighters fire heat seekers from about ${miles(HEAT_SEEKER.range)} miles.</li>
      <li>Interceptors fire radar missiles from about ${miles(RADAR_MISSILE.range)}, with an
      ${colour("orange", "orange")} line like a SAM's. The notch and chaff work on them too. See
      ${ref("enemies", "Enemy forces")}.</li>
      <li>Guns on vehicles and compounds reach about ${miles(GUN_RANGE)} miles.</li>
      <li>The AGM-88 HARM locks SAM radars from ${MISSILES["AGM-88 HARM"].reachMi} miles, the AESM from
      ${MISSILES["Advanced Emission Suppression Missile"].reachMi}: outside their ${SAM_RANGE_MI}. Use the difference.</li>
    </ul>`;
  },
};
