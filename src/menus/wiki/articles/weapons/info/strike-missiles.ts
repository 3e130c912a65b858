/** The missiles for what stands or drives on the ground. */

import { MISSILES } from "../../../../../core/arsenal/missiles.js";
import type { WeaponInfo } from "../weapon-info.js";

const JAGM = MISSILES["AGM-179 JAGM"];
const { reachMi, sight } = MISSILES["AGM-158 JASSM"];
const COMPOUND_LOCK = `A compound on the RWR (${reachMi} miles, ${sight.cone} degrees either side), the one nearest the nose`;

export const STRIKE_INFO = {
  "AGM-158 JASSM": {
    history: [
      "A cruise missile shaped so that radars take it for nothing much. It has wings, a small jet engine and a picture of its target, and needs neither the jet that dropped it nor anyone's good wishes.",
      "Its first combat was in April 2018 over Syria. It is carried by nearly everything that can lift it.",
      "It goes on the wing pylons and locks a compound that the RWR shows, from a supply depot to a city HQ: the one nearest the nose. Turn to pick another: a white line on the RWR shows which. It flies to the centre and takes the whole compound down at once. Few and costly. Don't spend one on a shed.",
    ],
    specs: [
      ["Manufacturer", "Lockheed Martin"],
      ["Weight", "About 2,250 lb"],
      ["Warhead", "1,000 lb penetrator"],
      ["First combat", "April 2018, Syria"],
      ["Guidance", "GPS and inertial, imaging infrared terminal seeker"],
      ["Release", COMPOUND_LOCK],
    ],
  },
  "MAKO Hypersonic": {
    history: [
      "Most hypersonic weapons need a bomber or a railway wagon. The MAKO was designed to hang under a fighter, in pieces that a printer can make.",
      "It was shown to the public in 2024. Its first combat is this deployment.",
      "Carried on the wing pylons and used like the JASSM against whole compounds. It arrives in a fraction of the time, which matters when the compound is shooting.",
    ],
    specs: [
      ["Manufacturer", "Lockheed Martin"],
      ["Weight", "About 1,300 lb"],
      ["Length", "About 4 m"],
      ["Unveiled", "2024"],
      ["First combat", "This deployment"],
      ["Propulsion", "Solid rocket"],
      ["Release", COMPOUND_LOCK],
    ],
  },
  "MAKO A1 Mini": {
    history: [
      "A later, smaller MAKO, made after the first question that every pilot asked about the big one: can I have two?",
      "It reaches the squadron late in the winter, still smelling of paint.",
      "It flies at 80% of the MAKO's speed and does about three quarters of its damage, which still destroys a compound in one strike. With two to a pylon you can work through a line of compounds in one sortie.",
    ],
    specs: [
      ["Manufacturer", "Lockheed Martin (fictional variant)"],
      ["Weight", "About 650 lb"],
      ["Length", "About 2 m"],
      ["Carriage", "Two per outboard or wing pylon"],
      ["Speed", "About 80% of the MAKO"],
      ["Release", COMPOUND_LOCK],
    ],
  },
  "AGM-179 JAGM": {
    history: [
      "One missile to replace three that helicopters, drones and jets had carried for decades. It follows a laser spot and sees by radar, and uses whichever the smoke has left it.",
      "It came into service around 2020, on helicopters first.",
      "The lightest guided weapon that the flight carries, for small and moving targets: vehicles, launchers, boats. Lock one on screen ahead of the nose and fire. It does not mind if the target drives on.",
    ],
    specs: [
      ["Manufacturer", "Lockheed Martin"],
      ["Weight", "About 108 lb"],
      ["Length", "About 1.8 m"],
      ["In service", "Around 2020"],
      ["Guidance", "Semi-active laser and millimetre-wave radar"],
      ["Release", `Box on a target on screen, within ${JAGM.sight.cone} degrees of the nose`],
    ],
  },
} satisfies Readonly<Record<string, WeaponInfo>>;
