/** The flight's uncrewed jets. Nobody reads of them before they come. */

import { DRONE_BAY, DRONE_RANK } from "../../../../core/sortie/weapon-constants.js";
import { DAMAGE_STAGES } from "../../../../flight/damage/damage.js";
import { RELAUNCH } from "../../../../friendly/drones/flight.js";
import type { WikiArticle } from "../../article.js";
import { CLASSIFIED, classifiedPage, cleared } from "../../clearance.js";
import { infobox, ref, shot, symbol } from "../../markup.js";
import { seconds } from "../../numbers.js";

const page = (): string => `
    ${shot("v_fq42", "Corrak 1 CCA in formation.")}
    ${infobox("ZA-42 CCA", [
      ["Type", "Uncrewed combat aircraft"],
      ["Crew", "None; flies with its lead"],
      ["Engine", "One turbofan"],
      ["Armament", `Internal bay, ${DRONE_BAY} hardpoints`],
      ["Callsigns", "Corrak 1 CCA, Corrak 2 CCA"],
    ])}
    <p class="opening">A collaborative combat aircraft (CCA): an uncrewed jet that flies beside a crewed one as a loyal
    wingman and never asks for leave. A slim, chined body with the intake on its back, a thin swept wing and a V-tail,
    about two thirds as long as yours.</p>
    <h2>History</h2>
    <p>The ZA-42 began as a test aircraft, built to find out what such a jet should be. The programme's answer was: this
    one, with a bomb bay. The first to reach a ship still had instrument wiring in the nose.</p>
    <h2>Loading</h2>
    <p>It has no gun. Its ${DRONE_BAY} hardpoints all lie in the internal bay. On the Weapons &amp; Payload tab it has a
    button of its own, under its jet's.</p>
    <h2>In flight</h2>
    <ul>
      <li>The CCAs take off with the flight and hold formation on their own. Each is a ${symbol("triangle", "grey")} grey
      triangle on the RWR.</li>
      <li>A weapon that you fire comes off your CCA for as long as it carries one. The HUD counts both loads together:
      “2+4” is two on the jet and four on the CCA. Your wingman's does the same for her.</li>
      <li>Out of weapons it flies home, lands, and launches again ${seconds(RELAUNCH.soonest)} seconds later, reloaded and
      refuelled, to rejoin.</li>
      <li>Low on fuel it goes to the tanker, fills up and rejoins. Daver calls a tanker up if none is out. If it can't reach one, it goes home
      and comes back full.</li>
      <li>While its leader lands it circles the field or the ship, and lands after him.</li>
      <li>In the mountains it finds its own way round the peaks and through a pass. Don't wait for it.</li>
    </ul>
    <h2>Damage</h2>
    <p>Enemy fighters and missiles go for the CCAs as they go for you, and the CCAs carry no flares or chaff. A damaged one
    smokes like a jet (see ${ref("damage", "Damage")}). With ${DAMAGE_STAGES.fire}% of its health left it goes home and comes
    back repaired. One that is shot down is replaced at the next takeoff.</p>`;

export const FQ42: WikiArticle = {
  id: "drones",
  get title() {
    return cleared() ? "ZA-42 CCA" : CLASSIFIED;
  },
  body: () => (cleared() ? page() : classifiedPage(DRONE_RANK)),
};
