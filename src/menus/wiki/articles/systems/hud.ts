/** What is where in the pilot's view. */

import { CM_STOCK } from "../../../../core/sortie/weapon-constants.js";
import { LOCK_MS } from "../../../../enemy/fire/lock-on.js";
import { RANGES } from "../../../../hud/flight/hud-range.js";
import { RANGE_MI } from "../../../../hud/flight/receiver/scope.js";
import type { WikiArticle } from "../../article.js";
import { kb, pad, ref, shot, table } from "../../markup.js";

export const hud: WikiArticle = {
  id: "hud",
  title: "HUD overview",
  body: () => `
    <p class="opening">The head-up display keeps everything along the bottom edge, so that the view ahead stays clear.
    What you are about to hit is usually up there.</p>
    ${table(
      ["Where", "Element", "What it shows"],
      [
        ["Bottom left", ref("throttle", "Throttle quadrant"), "Engine setting, fuel, airspeed (SPD)"],
        [
          "Bottom left",
          ref("selector", "MFD"),
          "The selected weapon and rounds left, flares and chaff, the selected waypoint, the wingman's status; the weapon, waypoint and wingman lists while in use",
        ],
        ["Bottom left", ref("navmap", "Navigation map"), "Terrain, airfields, targets, carrier, tanker"],
        [
          "Bottom right",
          ref("rwr", "RWR / radar"),
          `Threats and contacts out to the range set (${RANGES.map((range) => range * RANGE_MI).join(", ")} miles), the heading (HDG), what is on screen`,
        ],
        ["Above the left panels", "Radio card", "The speaker's portrait and words"],
        ["The jet", ref("damage", "Damage"), "Smoke and fire as the jet is hit"],
      ],
    )}
    ${shot("hud_strip", "The bottom strip: throttle quadrant, MFD and navigation map, the RWR on the right.")}
    <h2>In the view</h2>
    <ul>
      <li><b>Aiming cues</b> for the selected weapon: the cannon's ticks, the bomb reticle, the CBU's zone, the double green
      box of a lock with FIRE for guided bombs and the HARM, the AIM-9X's diamond. Every ground target, ship and boat on
      screen has a green box in any case. See ${ref("weapons", "Weapons")}.</li>
      <li><b>Target icons</b> over detected enemies.</li>
      <li><b>The landing indicator</b>, a white dash, chevron and dash on the ground, while the gear is down. See
      ${ref("landing", "Landing")}.</li>
      <li><b>Banners</b> at the top centre: SECTOR SECURED when an island is cleared.</li>
      <li><b>FLR / CHF</b> on the MFD's home page: flares and chaff left, ${CM_STOCK} of each, refilled at the next takeoff.
      See ${ref("countermeasures", "Countermeasures")}.</li>
    </ul>
    <h2>Tones</h2>
    <p>A steady tone is a lock: the AIM-9X's seeker, the AIM-120's radar, a guided weapon in range. A warning tone is a
    missile coming for you, or a radar that fires one in ${LOCK_MS / 1000} seconds: look where it comes from and turn first, then
    ${kb("flares")} or ${pad("A")}. When exactly is under ${ref("countermeasures", "Countermeasures")}.</p>`,
};
