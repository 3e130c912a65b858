/** Flares, chaff and the notch. */

import { ENEMY_MISSILES } from "../../../../core/arsenal/enemy-missiles.js";
import { CM_STOCK } from "../../../../core/sortie/weapon-constants.js";
import { LOCK_MS } from "../../../../enemy/fire/lock-on.js";
import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { RANGES } from "../../../../hud/flight/hud-range.js";
import { RANGE_MI } from "../../../../hud/flight/receiver/scope.js";
import { CHAFF_DELAY } from "../../../../weapons/decoys/countermeasures.js";
import {
  CHAFF_NOTCH_P,
  CHAFF_P,
  CM_RANGE,
  FLARE_HOT_P,
  FLARE_P,
  NOTCH_DEGREES,
} from "../../../../weapons/decoys/lure.js";
import type { WikiArticle } from "../../article.js";
import { clip, colour, kb, pad, ref } from "../../markup.js";
import { miles, percent, seconds, timesInTen } from "../../numbers.js";

export const countermeasures: WikiArticle = {
  id: "countermeasures",
  title: "Countermeasures",
  body: () => `
    <p>Each press of ${kb("flares")} or ${pad("A")} releases one flare and one chaff bundle, and while it is held one more of each follows every
    second. You carry ${CM_STOCK} of each, shown as FLR and CHF on the ${ref("selector", "MFD")} and filled again at the next takeoff.</p>
    <ul>
      <li><b>Flares</b> decoy heat-seeking missiles, the fighters', ${timesInTen(FLARE_P)}; with the afterburner lit only
      ${timesInTen(FLARE_HOT_P)}. Take the burner out first. The chaff follows the flare ${seconds(CHAFF_DELAY)} second later.</li>
      <li><b>Chaff</b> decoys radar missiles: those of SAM sites, ships, compound launchers and interceptors. On its own that works
      ${percent(CHAFF_P)} of the time. Flares do nothing to them.</li>
      <li><b>The notch</b> makes chaff work. Fly square to the radar, within ${NOTCH_DEGREES}° of 90° to the RWR's
      ${colour("orange", "orange line")}. The line points at the site that guides the missile; for an interceptor's missile that is the
      interceptor itself, which moves. Chaff released in the notch works ${percent(CHAFF_NOTCH_P)} of the time. On Ensign the dashed
      ${colour("cyan", "cyan line")} across the RWR shows the notch headings. Both lines turn as you fly past the radar: keep turning
      with them until the chaff is out. Whoever flies straight on is ten degrees off by then.</li>
      <li><b>The turn</b> begins at the warning. Take the burner out: a quarter turn takes three seconds, on the afterburner over four. Sites
      and interceptors warn you ${LOCK_MS / 1000} seconds before their missile leaves, and from a site's full reach that flies hardly six. Whoever comes
      in at an angle has half the turn behind him.</li>
      <li><b>Timing:</b> a missile sees a decoy only inside ${miles(CM_RANGE)} miles. A flare leaves at once: press then. Chaff leaves
      ${seconds(CHAFF_DELAY)} second after it, in which a radar missile flies up to ${miles(ENEMY_MISSILES["SAM-MISSLE"].energy.vMax * CHAFF_DELAY)} miles: press a little earlier, on the
      RWR's ${RANGES[2] * RANGE_MI}-mile range as its dot crosses the dashed ring. Much earlier, and you have paid for a firework. Press anew for each
      missile: between the bundles of a held key one may slip through.</li>
      <li><b>Running</b> works too. Enemy missiles burn their motor for the first seconds, then coast and slow, and slow more in hard turns. A
      long shot can be outrun on the afterburner by whoever turns away at the warning. At the launch it is often too late. One that runs out of
      energy destroys itself.</li>
    </ul>
    ${clip("wiki/notch", "The notch, with the RWR in the corner: a SAM site launches, the jet turns square along the notch guide and releases a flare and chaff as the missile closes. The missile goes for the chaff.")}
    <h2>Guns</h2>
    <p>No decoy helps against a gun. Tanks, trucks, boats and the guns of the compounds open fire within ${miles(GUN_RANGE)} miles, at
    where you are and not at where you will be. Military power is slow over a dozen of them: on the afterburner you take a fifth of the damage,
    and 0.8 miles to the side of them none. Whoever circles is no challenge to them. Run in on the afterburner, drop, fly straight on until
    they are silent, and take the burner out before you turn back. At black smoke (${ref("damage", "Damage")}) go home: the jet is
    repaired there, and what you have destroyed stays destroyed.</p>`,
};
