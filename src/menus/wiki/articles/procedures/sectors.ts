/** What the campaign is about. */

import { CLEAR_U } from "../../../../ship/orders/reroute-planner.js";
import type { WikiArticle } from "../../article.js";
import { ref } from "../../markup.js";
import { kilometres } from "../../numbers.js";

export const sectors: WikiArticle = {
  id: "sectors",
  title: "Securing a sector",
  body: () => `
    <ol>
      <li><b>Destroy every enemy target</b> on an island or mainland sector: compounds (each part counts), SAMs, vehicles, ships and boats,
      fighters. The last one is usually a jeep. Where many radars wait, take those first: the AGM-88 HARM reaches farther than their missiles do.
      Load both jets with it, order SEAD, fire from outside, and turn away from whatever is fired at you. One at a time: until it has hit, the
      next would fly to the same radar. The bombs come with the next sortie. Before the HARM is released bombs must do, and
      ${ref("e-sam-site", "SAM site")} says how.</li>
      <li><b>Its airfield opens.</b> SECTOR SECURED shows, the approach strobes turn white, and the airfield joins your waypoints.</li>
      <li><b>Land there</b> (${ref("landing", "Landing")}). The sector is secured, and your next takeoff can be from it.</li>
      <li><b>Daver follows the fighting</b> in the islands and along the coast. The first ground target that you destroy in a sector that touches
      the sea sends her to open water off its coast, at least ${kilometres(CLEAR_U)} km from any land on the way, where she takes up her holding
      pattern. The theatre map shows her route.</li>
      <li><b>Each sector secured raises your rank</b>, and that releases new weapons: on the Weapons &amp; Payload tab, and in this wiki as they
      come. The enemy grows stronger in the direction of the push, northward on the islands and eastward on the coast.</li>
    </ol>`,
};
