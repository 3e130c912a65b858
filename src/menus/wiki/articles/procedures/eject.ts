/** What happens after the jet. */

import { EJECT_KTS } from "../../../../effects/ejection/ejection.js";
import type { WikiArticle } from "../../article.js";
import { shot } from "../../markup.js";

export const eject: WikiArticle = {
  id: "eject",
  title: "Ejection and rescue",
  body: () => `
    ${shot("eject", "Down in the water: the raft in its dye marker, Jolly One overhead with the hoist down.")}
    <p>Out of health the engine dies and the jet glides down burning, with the controls failing now and then. Out of fuel it glides down
    cleanly, which leaves more time to think about the bingo call.</p>
    <ul>
      <li>There is no eject control. The seat fires by itself once the falling jet has slowed below ${EJECT_KTS} kt.</li>
      <li>The chute drifts with the wind.</li>
      <li>On land you end up beside the canopy with a smoke flare, at sea in a raft with a dye marker.</li>
      <li>Then Jolly One, the rescue helicopter, comes out from the ship or the base and hoists you out.</li>
      <li>You are back on the payload page with the same load. What you destroyed stays destroyed.</li>
      <li>On Ace nobody comes: the campaign ends with the jet.</li>
    </ul>`,
};
