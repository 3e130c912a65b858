/** How badly the jet is hit, as everybody behind it can see. */

import { DAMAGE_STAGES } from "../../../../flight/damage/damage.js";
import type { WikiArticle } from "../../article.js";
import { colour, ref, shot, table } from "../../markup.js";

export const damage: WikiArticle = {
  id: "damage",
  title: "Damage",
  body: () => {
    const { light, black, fire } = DAMAGE_STAGES;
    return `
    ${shot("damage_light", "Light grey smoke.")}
    ${shot("damage_black", "Black smoke.")}
    ${shot("damage_fire", "On fire in thick black smoke.")}
    <p>No gauge shows it in flight. The jet shows how badly it is hit in four stages, and so does your wingman's.</p>
    ${table(
      ["Health", "What you see", "What it means"],
      [
        [`Over ${light}%`, "Nothing", "Fine"],
        [`${light}–${black + 1}%`, "Light grey smoke", "Hit, but fully capable"],
        [
          `${black}–${fire + 1}%`,
          "Heavier black smoke",
          "Badly hit. One more missile and it burns; on Lieutenant and Ace it goes down.",
        ],
        [`${fire}% and below`, `${colour("red", "Fire")} in thick black smoke`, "Time to go home"],
      ],
    )}
    <h2>On fire</h2>
    <p>A burning jet is one hit from going down. Break off, head for the nearest place to land, the carrier or an open airfield,
    and land to repair and rearm (${ref("landing", "Landing")}). Out of health the engine stops and the jet glides down burning:
    ${ref("eject", "Ejection and rescue")} has the rest.</p>
    <h2>Your wingman</h2>
    <p>Her jet smokes and burns the same way. When the fire starts she reports it on the radio, as a hydraulic leak, a hit to a wing or
    a fire light, and turns for home on the afterburner while the jet still flies. The wingman menu (${ref("wingman", "Wingman")})
    can call her back. Think about it first: shot down she ejects, and Jolly One must bring her back before she flies again.</p>`;
  },
};
