/** The missiles for other aircraft. */

import { MISSILES } from "../../../../../core/arsenal/missiles.js";
import type { WeaponInfo } from "../weapon-info.js";

const AMRAAM = MISSILES["AIM-120D AMRAAM"];
const JATM = MISSILES["AIM-260 JATM"];

const radarLock = ({ reachMi, sight }: typeof AMRAAM | typeof JATM): string =>
  `Radar lock, ${reachMi} miles, ${sight.cone} degrees either side`;

export const AIR_TO_AIR_INFO = {
  "AIM-9X Sidewinder": {
    history: [
      "The Sidewinder is older than most of the people who fire it. It was built in the desert in the 1950s out of little more than a heat sensor, a gyroscope and impatience. The X keeps the motor and the name and replaces the rest: an imaging seeker that sees a shape instead of a hot spot, and a nozzle that steers the thrust.",
      "It entered service in 2003. Its first shot in combat, over Syria in June 2017, went after a flare. The software has since been spoken to.",
      "Carry it for close fights: a bandit on screen, ahead of the nose. From two to three miles it hits whichever way he flies; nearer, it may have passed him before it turns. The call is “Fox Two”. It sits on the wingtips and leaves the bays free, so there is no reason to go without.",
    ],
    specs: [
      ["Manufacturer", "Raytheon"],
      ["In service", "2003"],
      ["First combat", "June 2017, Syria"],
      ["Guidance", "Imaging infrared"],
      ["Warhead", "About 20 lb blast-fragmentation"],
      ["Length", "3.0 m"],
      ["Release", "Locked bandit on screen, ahead of the nose"],
    ],
  },
  "AIM-120D AMRAAM": {
    history: [
      "Its predecessor had to be led to the target by the fighter that fired it, all the way, nose on. The AMRAAM carries a radar of its own for the last part, which did more for the life expectancy of fighter pilots than any other black box of its time.",
      "It came in 1991, too late for that year's war, and scored over Iraq in December 1992. The D followed in 2015 with more range and a better datalink.",
      "Lock a bandit in the radar wedge, fire, and turn away, but not so far that he leaves the wedge: the radar must keep its lock for the missile to steer. From about five miles it hits whichever way he flies. Nearer, it may have passed him before it turns; farther off, an interceptor outruns it. The call is “Fox Three”.",
    ],
    specs: [
      ["Manufacturer", "Raytheon"],
      ["In service", "1991 (AIM-120A); 2015 (D)"],
      ["First combat", "December 1992, Iraq"],
      ["Guidance", "Inertial, datalink, active radar"],
      ["Warhead", "About 40 lb blast-fragmentation"],
      ["Length", "3.65 m"],
      ["Release", radarLock(AMRAAM)],
    ],
  },
  "AIM-260 JATM": {
    history: [
      "The programme began in 2017, when somebody compared the AMRAAM's reach with what the other side was about to hang under its wings. The answer had to fit the same bays and the same rails, so all of the improvement is on the inside.",
      "It went to the F-22 and the Super Hornet first. What it has done there is known to the people who did it.",
      `The flight gets it for the winter campaign. It is flown like the AIM-120, locks at ${JATM.reachMi} miles instead of ${AMRAAM.reachMi}, and gets there sooner. The call is still “Fox Three”.`,
    ],
    specs: [
      ["Manufacturer", "Lockheed Martin"],
      ["Programme start", "2017"],
      ["Carried by", "F-22, F/A-18E/F; Q-71 and F-15EX to follow"],
      ["Guidance", "Inertial, datalink, active radar"],
      ["Warhead", "Blast-fragmentation"],
      ["Length", "About the AIM-120's"],
      ["Release", radarLock(JATM)],
    ],
  },
} satisfies Readonly<Record<string, WeaponInfo>>;
