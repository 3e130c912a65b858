/** The weapons that are released, and what all of them have in common. */

import { payloadManager } from "../../../../weapons/index.js";
import type { WikiArticle } from "../../article.js";
import { available } from "../../clearance.js";
import { plain, ref, table } from "../../markup.js";
import { thousands } from "../../numbers.js";
import { TYPE, weaponId } from "./weapon.js";

export const weaponsOverview: WikiArticle = {
  id: "weapons",
  title: "Weapons",
  body: () => `
    <p>Weapons are loaded on the <b>Weapons &amp; Payload</b> tab, up to ${thousands(payloadManager.maxWeight)} lbs on the
    wingtip, inboard, outboard and wing hardpoints. New ones are released as sectors are secured, and their pages
    appear here as they are.</p>
    <p>A missile leaves the rail along the jet's heading and flies straight on for a moment before it turns: one fired
    at a target right beside the jet may go past it. Its white smoke drifts and spreads with the wind, and flying through
    it washes it aside. Bombs pitch nose down as they fall.</p>
    ${table(
      ["Weapon", "Type"],
      payloadManager.weapons
        .filter(available)
        .map((weapon) => [
          ref(weaponId(weapon), plain(weapon.name)),
          TYPE[weapon.type] ?? plain(weapon.type),
        ]),
    )}`,
};
