/** The bombs that know where they are going. */

import { GUNS_AND_BOMBS } from "../../../../../core/arsenal/guns-and-bombs.js";
import type { WeaponInfo } from "../weapon-info.js";

const milesFor = (name: "GBU-12 Paveway II" | "GBU-31 JDAM"): string => {
  const { reachMi } = GUNS_AND_BOMBS[name];
  return `FIRE within ${reachMi} mile`;
};

export const GUIDED_BOMB_INFO = {
  "Small Diameter Bomb": {
    history: [
      "Precision made size unnecessary. Once a bomb hits the window it was sent to, 250 lb do the work of 2,000, and the house next door stays up. Folding wings let it glide there.",
      "It entered service in 2006 and was dropped in Iraq the same year.",
      "The precise choice for small targets near buildings that must stand, and the one that you can carry by the dozen. Line up inside three quarters of a mile and wait for the tone.",
    ],
    specs: [
      ["Manufacturer", "Boeing"],
      ["Weight", "250 lb class"],
      ["In service", "2006"],
      ["First combat", "2006, Iraq"],
      ["Guidance", "GPS and inertial, glide wings"],
      ["Carriage", "Four per rack"],
      ["Release", "FIRE within 3/4 mile"],
    ],
  },
  "GBU-12 Paveway II": {
    history: [
      "A plain Mk-82 with a laser seeker screwed to its nose and wings to its tail. Somebody points a laser at the target, and the bomb flies to the spot.",
      "The first Paveways fell in Vietnam in 1968, on bridges that had outlived hundreds of ordinary bombs. The second generation, from the 1970s, is cheap, simple and still here.",
      "The mid-weight precision weapon for tanks, SAM launchers, trucks and the parts of a compound. Fly toward the target and release on FIRE inside a mile.",
    ],
    specs: [
      ["Weight", "500 lb class"],
      ["Warhead", "Mk-82, about 190 lb Tritonal"],
      ["In service", "1970s"],
      ["First combat", "Paveway: 1968, Vietnam"],
      ["Guidance", "Semi-active laser"],
      ["Release", milesFor("GBU-12 Paveway II")],
    ],
  },
  "GBU-31 JDAM": {
    history: [
      "After 1991 the air force had seen what smoke, cloud and dust do to a laser. The JDAM asks the satellites instead. It is a tail kit, and the bomb in front of it is the Mk-84 from the shelf.",
      "It was hurried to Kosovo in 1999, worked in weather that had grounded everything else, and has been the standard since.",
      "The heavy precision weapon for the largest fixed targets, and one of the few things that a hardened bunker notices. Hold the box on the target and release on FIRE inside a mile.",
    ],
    specs: [
      ["Manufacturer", "Boeing (tail kit)"],
      ["Weight", "2,000 lb"],
      ["Warhead", "Mk-84, about 945 lb Tritonal"],
      ["In service", "Late 1990s"],
      ["First combat", "1999, Kosovo"],
      ["Guidance", "GPS and inertial"],
      ["Release", milesFor("GBU-31 JDAM")],
    ],
  },
} satisfies Readonly<Record<string, WeaponInfo>>;
