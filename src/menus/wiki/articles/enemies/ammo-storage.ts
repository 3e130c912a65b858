/** What keeps the guns firing. */

import { REARM_FAST } from "../../../../enemy/fire/rearm.js";
import { percent } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const ammoStorage = enemy("ammo_storage", "Ammunition storage", () => ({
  caption: "Two rows of earth-covered igloos.",
  description: "Rows of earth-covered ammunition igloos, part of a military base.",
  purpose: `<p>While an igloo stands, the sector's SAMs and guns reload in ${percent(REARM_FAST)} of the time.</p>`,
  engagement: `<ul>
      <li>Igloos take heavy bombs only: the Mk-84 and the GBU-31. A JASSM or a MAKO takes the whole site.</li>
      <li>One going up sets off its neighbours in the row about a second later. Be elsewhere.</li>
    </ul>`,
}));
