/** The player's jet. */

import { cannonRounds } from "../../../../core/campaign/mission.js";
import { player } from "../../../../core/jet/player.js";
import { CM_STOCK } from "../../../../core/sortie/weapon-constants.js";
import { payloadManager } from "../../../../weapons/index.js";
import type { WikiArticle } from "../../article.js";
import { infobox, ref, shot } from "../../markup.js";
import { thousands } from "../../numbers.js";

export const Q71: WikiArticle = {
  id: "q71",
  title: "Q-71C Corvane II",
  body: () => `
    ${shot("v_q71", "Corrak One in flight.")}
    ${infobox("Q-71C Corvane II", [
      ["Type", "Carrier-based stealth strike fighter"],
      ["Crew", "1"],
      ["Engine", "One turbofan"],
      ["Gun", `25 mm cannon, ${cannonRounds()} rounds`],
      ["Hardpoints", "2 wingtip, 2 inboard, 2 outboard, 4 wing"],
      ["Weapons load", `Up to ${thousands(payloadManager.maxWeight)} lbs`],
      ["Fuel", `${thousands(player.maxFuel)} lbs`],
      ["Countermeasures", `${CM_STOCK} flares, ${CM_STOCK} chaff`],
      ["Callsigns", "Corrak One, Corrak Two"],
    ])}
    <p class="opening">The carrier version of the Q-71: one seat, one engine, and everything that a deck demands of both.
    The wing is larger and folds at the tips, the undercarriage is built for catapults and for arrivals that nobody would
    call landings ashore, and there is a hook.</p>
    <h2>History</h2>
    <p>The Q-71 was drawn up to replace three types and the arguments between their pilots. The air force's version flew
    first. The C followed once somebody had measured the ship's lifts.</p>
    <p>It joined the fleet with a reputation for warning lights and lost it over two cruises. Corrak flight has flown it
    from Daver since the squadron gave up its old twin-engined jets. Those had a spare engine. These have fewer
    occasions to need one.</p>
    <h2>Armament</h2>
    <p>An internal 25 mm cannon and ten hardpoints: two wingtip, two inboard, two outboard and four wing, for up to
    ${thousands(payloadManager.maxWeight)} lbs in all.</p>
    <h2>Fuel and countermeasures</h2>
    <p>A full load is ${thousands(player.maxFuel)} lbs, and the afterburner drinks it fast. Refuel from the tanker in flight
    or land. Each press of the countermeasures button fires one flare and one chaff bundle, and there are ${CM_STOCK} of
    each for a sortie. See ${ref("refuel", "Air refuelling")} and ${ref("countermeasures", "Countermeasures")}.</p>`,
};
