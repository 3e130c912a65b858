/** The missiles that fly to whoever is looking for us. */

import { MISSILES } from "../../../../../core/arsenal/missiles.js";
import type { WeaponInfo } from "../weapon-info.js";

const HARM = MISSILES["AGM-88 HARM"];
const AESM = MISSILES["Advanced Emission Suppression Missile"];

const release = ({ reachMi, sight }: typeof HARM | typeof AESM): string =>
  `SAM radar within ${reachMi} miles, ${sight.cone}-degree cone`;

export const RADAR_KILLER_INFO = {
  "AGM-88 HARM": {
    history: [
      "A radar that looks for aircraft can be seen from further away than it sees. The HARM flies down the beam. Its forerunners were slow enough for an alert crew to switch off in time, so speed became the H in its name.",
      "It entered service in 1985 and fought in March 1986 off Libya. In most wars since, its best work has been done unfired: crews who know that it is up there leave their radars off.",
      "Pick a radar shown orange on the RWR, hold it within the cone, and fire from outside the SAMs' reach. 19 in 20 find their radar and destroy it outright. A warship that is hit loses its SAM radar and fires no more missiles, but stays afloat, and so do its guns. The call is “Magnum”.",
    ],
    specs: [
      ["Manufacturer", "Texas Instruments, now Raytheon"],
      ["Weight", "About 800 lb"],
      ["Warhead", "About 145 lb blast-fragmentation"],
      ["In service", "1985"],
      ["First combat", "March 1986, Libya"],
      ["Guidance", "Passive radar homing"],
      ["Release", release(HARM)],
    ],
  },
  "Advanced Emission Suppression Missile": {
    history: [
      "The HARM never fitted into a weapons bay, which left stealth fighters a choice between hiding and hunting radars. This one is half the weight, folds its fins, and goes inside.",
      "It is the newest weapon in the air wing and reaches the squadron in the push inland, few in number. There is no combat record yet. You are writing it.",
      "Used like the HARM and hitting like it: 19 in 20, and a warship loses its SAM radar. It locks from further off and over a wider cone, and flies a quarter faster. The call is “Magnum”.",
    ],
    specs: [
      ["Weight", "About 400 lb"],
      ["Length", "About 4.1 m"],
      ["Carriage", "Weapons bay or wing pylon"],
      ["In service", "New in this campaign"],
      ["Guidance", "Passive radar homing"],
      ["Release", release(AESM)],
    ],
  },
} satisfies Readonly<Record<string, WeaponInfo>>;
