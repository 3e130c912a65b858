/** From the laptop into the air. */

import { RETRACT_AT } from "../../../../flight/landing/gear.js";
import { RUN_UP_MS } from "../../../../flight/landing/takeoff.js";
import type { WikiArticle } from "../../article.js";
import { kb, keys, pad, shot } from "../../markup.js";
import { partOf } from "../../numbers.js";

export const takeoff: WikiArticle = {
  id: "takeoff",
  title: "Takeoff",
  body: () => `
    ${shot("takeoff", "On the catapult, afterburner lit.")}
    <ol>
      <li>Pick the load on the Weapons &amp; Payload tab and press <b>Start Sortie</b>.</li>
      <li>The loading screen shows the theatre map and a card for each aircraft taking off with its load: you, your wingman, and the
      CCAs once they are released. When the terrain is ready the spinner gives way to <b>TAKEOFF</b>, pulsing to the music:
      ${pad("A")} or ${keys("Space")}.</li>
      <li>The jet starts on the carrier's catapult, or on the runway of the airfield you last landed at. Daver clears you to launch,
      or the tower for takeoff on that runway.</li>
      <li>Light the afterburner with ${kb("afterburner")} or ${pad("LB")} and keep it lit. After ${RUN_UP_MS / 1000} second at full power the launch
      starts.</li>
      <li>The jet runs down the deck or runway and climbs out by itself. The gear comes up ${partOf(RETRACT_AT)}
      of the way into the climb.
      Hands off: everybody watching prefers it.</li>
      <li>You have the controls as soon as the wheels are off. Leave the afterburner on, or toggle it off to save fuel.</li>
    </ol>`,
};
