/** Where the fighters wait. */

import {
  ALERT_SQ,
  ATTACK_DELAY,
  PAIR_EVERY,
  RADAR_DELAY,
  REINFORCE_MAX,
  REINFORCE_MIN,
} from "../../../../enemy/air/scrambles.js";
import { milesOfSquare, minutes, seconds } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const shelters = enemy("shelters", "Aircraft shelters", () => ({
  caption: "Three hardened shelters and a fuel farm across the runway.",
  description:
    "A row of three hardened arch shelters with a fuel farm and two AA guns, across the runway from the apron, with a taxiway onto it. Most of a sector's fighters wait inside instead of flying patrols.",
  purpose: `<p>The fighters scramble in pairs, a fighter and an interceptor where both wait, while the sector's alarm holds: out of the doors, down the taxiway and
    off the runway.</p>
    <ul>
      <li>The first pair comes ${seconds(RADAR_DELAY)} seconds after the radar station has you within ${milesOfSquare(ALERT_SQ)} miles, or
      ${seconds(ATTACK_DELAY)} seconds after one of the sector's compounds is attacked or the enemy reports you.</li>
      <li>Then a pair every ${minutes(PAIR_EVERY)} minutes.</li>
      <li>Once every shelter of a sector is down, each neighbouring sector with fighters still in its shelters sends a pair every
      ${minutes(REINFORCE_MIN)} to ${minutes(REINFORCE_MAX)} minutes instead.</li>
    </ul>`,
  engagement:
    "<p>A shelter destroyed with its fighters inside takes them with it, which is the cheapest air combat there is. A heavy bomb does it in one pass; light ones take two or three, and leave them time to get out. A fighter caught on the runway blows up where it is.</p>",
}));
