/** The navigation map, and the theatre map behind the pause. */

import { PIXELS_PER_MILE } from "../../../../core/constants.js";
import { RANGE as MAP_WIDTH } from "../../../../hud/flight/map/navigation-map.js";
import type { WikiArticle } from "../../article.js";
import { colour, keys, pad, ref, shot, symbol, table } from "../../markup.js";

export const navmap: WikiArticle = {
  id: "navmap",
  title: "Navigation map",
  body: () => `
    ${shot("navmap", "The jet (cyan) off an island's coast, enemy compounds in red, airfields as white dots.")}
    <p>The square map at the bottom left shows about ${MAP_WIDTH / PIXELS_PER_MILE} miles of terrain round the jet at the
    starting range, north up. You are the ${colour("cyan", "cyan")} dot in the middle. The heading (HDG) is in the lower left
    corner of the ${ref("rwr", "RWR")}.</p>
    ${table(
      ["Symbol", "Meaning"],
      [
        [`${symbol("dot", "white")} White dot`, "Airfield"],
        [
          `${symbol("dot", "red")} Small red dot`,
          `An enemy compound still standing, of every kind: depot, command post, port, city HQ, motor pool, ammunition storage, radar station, airfield shelters, airfield SAM, coastal battery, command bunker, drone factory. See ${ref("enemies", "Enemy forces")}.`,
        ],
        [`${symbol("hull", "white")} Small white hull`, "Daver, the carrier"],
        [`${symbol("triangle", "white")} White triangle`, "The tanker"],
        [`${symbol("triangle", "red")} Red marks`, "Detected fighters"],
      ],
    )}
    <h2>The theatre map</h2>
    <p>Pause with ${keys("Esc")} or ${pad("Start")} for the full theatre: every island and sector with its name, the airfields, the
    compounds by type (grey and crossed out once destroyed), the carrier and the route she steams
    (${ref("sectors", "Securing a sector")}), the tanker if it is up, and you. Its key sits in a corner over open sea.
    When few enemies are left in a sector, red circles show about where they are.</p>
    <p>The same map is the laptop's Theatre of Operations tab. Your next takeoff is from where you landed. On a controller you can
    choose another place: select a secured sector there and press ${pad("A")}.</p>`,
};
