/** The front-line jet. */

import { INTEREST, SEARCH, SIGHT, SIGHT_CONE } from "../../../../enemy/air/fighter.js";
import { HEAT_SEEKER } from "../../../../enemy/air/fighter-missiles.js";
import { SPEED } from "../../../../enemy/air/speeds.js";
import { FLARE_HOT_P, FLARE_P } from "../../../../weapons/decoys/lure.js";
import { knots, miles, timesInTen } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const fighter = enemy("fighter", "Fighter", () => ({
  caption: "A fighter on patrol.",
  description: `The enemy's front-line jet: twin engines, and twin tails with red tips. At ${knots(SPEED)} knots it is slower than you at military power, and its pilot knows it.`,
  purpose: `<p>Each patrols its own island or sector, circling it. It takes you on when you come within ${miles(SIGHT)} miles inside its forward
    cone, ${SIGHT_CONE}° each side, and keeps after you out to ${miles(INTEREST)} miles. It fires heat seekers from
    ${miles(HEAT_SEEKER.range)} miles, at most one every ${HEAT_SEEKER.everyMs / 1000} seconds.</p>
    <p>It fights in passes: in, a few seconds of turning with you, and out again on the afterburner for the next run. Several come from different
    sides.</p>
    <p>While its sector's radar station stands it is vectored onto you from ${miles(INTEREST)} miles in any direction. Some wait in the
    aircraft shelters. Once scrambled they look for you all round, and find you within ${miles(SEARCH)} miles.</p>`,
  engagement: `<ul>
      <li>The AIM-120 from range, the AIM-9X close in, or the cannon.</li>
      <li>It breaks away from every missile that it sees coming.</li>
      <li>Flares decoy its missiles ${timesInTen(FLARE_P)}, with your afterburner lit ${timesInTen(FLARE_HOT_P)}.</li>
      <li>Shot down it breaks into four burning pieces. Don't follow it through them.</li>
    </ul>`,
}));
