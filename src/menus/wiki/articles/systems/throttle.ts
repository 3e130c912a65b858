/** The two rings: engine and fuel. */

import { PIXELS_PER_MILE } from "../../../../core/constants.js";
import { player } from "../../../../core/jet/player.js";
import { APPROACH_KTS } from "../../../../core/jet/speeds.js";
import {
  AB_BURN,
  BINGO_EXTRA,
  FULL_TANK_TICKS,
  IDLE_SAVING,
  JOKER_EXTRA,
} from "../../../../flight/jet/fuel.js";
import { TANKER_CONTROL } from "../../../../flight/jet/throttle.js";
import { COOLDOWN, MISS_P } from "../../../../flight/maneuvers/maneuver.js";
import { AB_GUN_MISS } from "../../../../weapons/shots/enemy-rounds.js";
import type { WikiArticle } from "../../article.js";
import { colour, kb, pad, ref, shot, table } from "../../markup.js";
import { knots, partOf, percent, seconds, thousands } from "../../numbers.js";

const burnerBurn = 1 + AB_BURN;
/** How far a full tank lasts at so many world units for a tick's fuel, whole miles. */
const reach = (speed: number): string => String(Math.round((FULL_TANK_TICKS * speed) / PIXELS_PER_MILE));

export const throttle: WikiArticle = {
  id: "throttle",
  title: "Throttle quadrant",
  body: () => `
    ${shot("throttle", `The pointer at military power (SPD ${knots(player.forwardSpeed)}), the inner ring the fuel left.`)}
    <p>The gauge is two rings, open at the top. The <b>outer ring</b> is the throttle: a white pointer moves clockwise from
    idle, just right of the gap, to full afterburner, just left of it. The ring is ${colour("green", "green")} up to military
    power and ${colour("red", "red")} for the afterburner, and the pointer climbs into the red as the burner lights. The
    <b>inner ring</b> is the fuel left, with the pounds in its middle. Underneath is the airspeed.</p>
    ${table(
      ["Setting", "Outer ring", "Speed", "Fuel burn"],
      [
        [
          "Afterburner",
          "End of the red",
          `${knots(player.afterburnerSpeed)} kt`,
          `${burnerBurn.toFixed(1)}x military`,
        ],
        ["Military (no input)", "End of the green", `${knots(player.forwardSpeed)} kt`, "1x"],
        [
          "Idle (throttle fully back)",
          "Start of the green",
          `${APPROACH_KTS} kt`,
          `${(1 - IDLE_SAVING).toFixed(1)}x`,
        ],
      ],
    )}
    <p>The fuel ring turns ${colour("red", "red")} at <b>bingo</b>: the fuel to fly straight to the nearest carrier deck or open
    airfield at military power, plus ${percent(BINGO_EXTRA)} of a full tank. It turns ${colour("amber", "amber")} at
    <b>joker</b>, ${percent(JOKER_EXTRA)} of a full tank earlier. Both are worked out from where you are, so they rise the
    further you fly from a place to land. A full load is ${thousands(player.maxFuel)} lbs and reaches ${reach(player.forwardSpeed)} NM
    at military power, or ${reach(player.afterburnerSpeed / burnerBurn)} on the afterburner.</p>
    <h2>Using it</h2>
    <ul>
      <li><b>Afterburner:</b> ${kb("afterburner")} or ${pad("LB")} toggles it, and it takes about a second to light. With it lit
      ${partOf(AB_GUN_MISS)} of the enemy's rounds that would have hit you miss.</li>
      <li><b>Throttle back:</b> hold ${kb("throttle")} or squeeze ${pad("LT")}. The trigger is analog, from military down to idle.
      Let go and the engine returns to military. Pulling back cancels the afterburner, which then wants its button again.</li>
      <li><b>Evasive manoeuvres:</b> the snap roll (${kb("roll")} or ${pad("RS")} right) rolls the jet round on its line, each one
      the other way from the last. The loop (${kb("loop")} or ${pad("RS")} left) climbs up and over and pulls out where it began.
      Both need at least military power, and ${seconds(COOLDOWN)} seconds since the last one ended. Once begun it flies to its
      end: no steering, no throttle, no weapons or reticles. Flares and chaff still work, and what reaches the jet meanwhile
      misses ${partOf(MISS_P)} of the time.</li>
      <li><b>Landing speed</b> is idle, ${APPROACH_KTS} kt. See ${ref("landing", "Landing")}.</li>
      <li><b>Behind the tanker</b> the throttle is gentler: while it is on screen speed changes at ${percent(TANKER_CONTROL)} of
      the usual rate. See ${ref("refuel", "Air refuelling")}.</li>
    </ul>`,
};
