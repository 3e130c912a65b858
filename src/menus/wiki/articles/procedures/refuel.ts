/** The tanker: calling it, finding it, staying on it. */

import { player } from "../../../../core/jet/player.js";
import { CAPTURE, FUEL_RATE, GRACE } from "../../../../friendly/tanker/contact.js";
import { HOSE_RANGE } from "../../../../friendly/tanker/drogue.js";
import { OUT_WITHIN } from "../../../../friendly/tanker/probe.js";
import { PATTERN_SPEED } from "../../../../friendly/tanker/racetrack.js";
import { SERVED } from "../../../../friendly/tanker/update-tanker.js";
import { WAIT } from "../../../../friendly/tanker/wingman-visit.js";
import type { WikiArticle } from "../../article.js";
import { colour, kb, pad, shot } from "../../markup.js";
import { kilometres, knots, miles, seconds } from "../../numbers.js";

export const refuel: WikiArticle = {
  id: "refuel",
  title: "Air refuelling",
  body: () => `
    ${shot("refuel", "Plugged in behind the tanker, the probe in the drogue.")}
    <p class="opening">The tanker is an MQ-25A Stingray, a carrier drone with a hose and drogue under its left wing. It is patient. It has
    nowhere else to be.</p>
    <ol>
      <li><b>Call it</b> from the wingman menu, ${kb("wingman")} or ${pad("B")}, last entry
      ${colour("orange", "MQ-25")}. If one is up, it becomes your waypoint. Otherwise it waits on the way from you to one of your landing
      places, or past it, at the nearest point where its whole holding pattern is clear of enemy air defences and fighters, and becomes
      your waypoint. If your fuel is better spent on the way home, Magic says so. Believe him.</li>
      <li><b>Find it.</b> It flies a racetrack at ${knots(PATTERN_SPEED)} kt. The hose trails once you are within
      ${miles(HOSE_RANGE)} miles, and your probe swings out within ${miles(OUT_WITHIN)}.</li>
      <li><b>Come up behind it</b> at its speed (within ${CAPTURE.speed} kt; the throttle is gentler near the tanker) and on its heading
      (within ${CAPTURE.heading}°).</li>
      <li><b>Fly the probe's tip into the basket.</b> On contact the jet is drawn into formation and fuel flows at about
      ${FUEL_RATE * 60} lbs a second: a full load in ${Math.round(player.maxFuel / FUEL_RATE / 60)} seconds.</li>
      <li><b>Let go</b> of stick and throttle. For ${seconds(GRACE)} seconds after contact your inputs are ignored. After that a held turn,
      the afterburner, or the throttle back past half disconnects you.</li>
    </ol>
    <p>Your wingman uses the same drogue. While you are on it or close by she holds off the tanker's right wing.
    ${seconds(WAIT)} seconds after you come off she slides in, plugs in and stays until she is full, and the tanker waits for her.</p>
    <p>Once you have taken fuel and moved ${kilometres(SERVED)} km away, and she is done, the tanker heads home.</p>`,
};
