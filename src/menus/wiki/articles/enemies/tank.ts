/** Heavy armour. */

import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { miles } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const tank = enemy("tank", "Tank", () => ({
  caption: "A tank on a village road.",
  description:
    "Main battle tanks. One patrols each island or sector; others guard the outskirts of towns or sit parked round compounds and airfields, turning their turrets.",
  purpose: `<p>Fires at you inside ${miles(GUN_RANGE)} miles. It shows on the radar only while it is in the radar's cone, and fades after.</p>`,
  engagement: `<p>The JAGM, guided bombs, or the CBU-105 against a group. Stay more than ${miles(GUN_RANGE)} miles away until you mean it.</p>`,
}));
