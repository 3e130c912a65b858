/** What the enemy has, by where it is met. */

import type { WikiArticle } from "../../article.js";
import { ref } from "../../markup.js";

export const ENEMY_OVERVIEW: WikiArticle = {
  id: "enemies",
  title: "Enemy forces",
  body: () => `
    <p class="opening">This is what you meet over the islands and the Vellan coast. Each of them counts toward clearing its sector
    (${ref("sectors", "Securing a sector")}), and each has its own page under Enemy forces.</p>
    <p>Enemy missiles leave a white trail like yours, so a launch is seen from far off and can be traced back to whoever thought of it. The fighters'
    heat seekers are short and slim like the AIM-9X. The radar missiles of interceptors and SAM sites are longer, like the AIM-120.</p>
    <h2>In the air</h2>
    <p>The ${ref("e-fighter", "fighter")} and the faster ${ref("e-interceptor", "interceptor")}.</p>
    <h2>Air defence</h2>
    <p>The ${ref("e-sam-site", "SAM site")}, the ${ref("e-sam-truck", "SAM truck")}, the ${ref("e-warship", "warship")}, the
    ${ref("e-airfield-sam", "airfield SAM")} and the ${ref("e-radar-station", "radar station")} that guides the fighters. On the islands also the
    ${ref("e-coastal-battery", "coastal battery")}, which fires at Daver.</p>
    <h2>On the ground and at sea</h2>
    <p>${ref("e-tank", "Tanks")}, ${ref("e-apc", "APCs")}, ${ref("e-gun-truck", "gun trucks")}, ${ref("e-jeep", "jeeps")} and
    ${ref("e-supply-truck", "supply trucks")} on the roads and round the compounds; ${ref("e-boat", "patrol boats")} round the islands.</p>
    <h2>Compounds</h2>
    <p>${ref("e-supply-depot", "Supply depots")}, ${ref("e-command-post", "command posts")}, ${ref("e-port", "ports")} and
    ${ref("e-city-hq", "city HQs")}; military bases with ${ref("e-motor-pool", "motor pools")} and ${ref("e-ammo-storage", "ammunition storage")}, and the
    airfields' ${ref("e-shelters", "aircraft shelters")}; the ${ref("e-command-bunker", "command bunker")} and the
    ${ref("e-drone-factory", "drone factories")}.</p>
    <p>A compound falls when all its buildings are destroyed, and each building counts.</p>`,
};
