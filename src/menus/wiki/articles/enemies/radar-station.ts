/** What guides the fighters. */

import { INTEREST, SIGHT } from "../../../../enemy/air/fighter.js";
import { ALERT_SQ, RADAR_DELAY } from "../../../../enemy/air/scrambles.js";
import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { miles, milesOfSquare, seconds } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const radarStation = enemy("radar_station", "Radar station", () => ({
  caption: "The early-warning radar on its mound, a generator, barracks and AA guns.",
  description:
    "An early-warning radar on a mast with a generator, barracks, a command truck and two AA guns inside a fence. Some sectors of the islands and the coast have one.",
  purpose: `<p>While its radar stands, each of the sector's fighters within ${miles(INTEREST)} miles of you is vectored onto you from any direction. Without
    the station a patrol takes you on only within ${miles(SIGHT)} miles and inside its forward cone.</p>
    <p>And while you are within ${milesOfSquare(ALERT_SQ)} miles of the station and over its sector (at sea, the nearest sector), the shelters raise their
    alarm. Their first pair of fighters comes ${seconds(RADAR_DELAY)} seconds later.</p>`,
  engagement: `<p>The radar first: the HARM and the AESM lock it. The AA guns fire inside ${miles(GUN_RANGE)} miles. Of all the buildings in a sector this one saves you the most trouble by falling over.</p>`,
}));
