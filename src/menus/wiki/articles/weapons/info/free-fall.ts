/** The gun, and what simply falls. */

import { LARGE_DRUM, SMALL_DRUM } from "../../../../../core/campaign/mission.js";
import { BOMBLETS } from "../../../../../weapons/blasts/cluster-bomb.js";
import type { WeaponInfo } from "../weapon-info.js";

export const FREE_FALL_INFO = {
  "25MM CANNON": {
    history: [
      "A four-barrelled rotary gun from the Equalizer family, with one barrel fewer than its parent to save weight. It lives inside the left wing root behind a door that opens for the burst, because a hole in a stealth fighter is a bad idea for the rest of the time.",
      "The family went to war in 1991 under the Marines' jump jets. It has been declared obsolete about once every ten years since, usually by people who had missiles left.",
      `The flight's jets carry ${SMALL_DRUM} rounds, and ${LARGE_DRUM} in every theatre after the first. The rounds are high-explosive. Fire short bursts: the gun empties the drum faster than you can be sorry.`,
    ],
    specs: [
      ["Manufacturer", "General Dynamics"],
      ["Calibre", "25 x 137 mm, four barrels"],
      [
        "Ammunition",
        `${SMALL_DRUM} rounds (${LARGE_DRUM} with Improved Capacity), high-explosive incendiary`,
      ],
      ["First combat", "Equalizer family: 1991 Gulf War"],
      ["Release", "Inside about a mile, bracketed by the two ticks"],
    ],
  },
  "Mk-82 Snakeye": {
    history: [
      "The Mk-80 series was drawn in the 1950s for jets: slim, so that a fast aircraft could carry bombs on the outside and stay one. The Snakeye's tail opens into four brakes after release. A jet at treetop height is then somewhere else when its own bomb arrives.",
      "Vietnam made it the standard, and every guided 500-pounder since has been one of these with a better education.",
      "The light unguided bomb for vehicles, gun positions and small buildings. Count on one a pass: before the next can go you are a mile further on. A boat takes two or three, each aimed just ahead of its bow.",
    ],
    specs: [
      ["Weight", "About 500 lb"],
      ["Explosive", "About 190 lb Tritonal"],
      ["In service", "1950s; Snakeye fins 1960s"],
      ["First combat", "Vietnam"],
      ["Guidance", "None (free fall, retarding fins)"],
      ["Release", "On the ballistic reticle"],
    ],
  },
  "Mk-84 General Purpose": {
    history: [
      "The largest of the Mk-80 series, and the same idea with four times the weight: a steel case, a ton of bomb, no moving parts.",
      "It went to war over Vietnam and has been to every one since. Pilots there called it the Hammer, and nobody asked why.",
      "For big fixed targets. A near miss still counts: its blast reaches about twice as far as the Mk-82's. It takes a whole hardpoint and much of the weight allowance, so bring a list of what deserves it.",
    ],
    specs: [
      ["Weight", "2,000 lb"],
      ["Explosive", "About 945 lb Tritonal"],
      ["In service", "1950s"],
      ["First combat", "Vietnam"],
      ["Guidance", "None (free fall)"],
      ["Release", "On the ballistic reticle"],
    ],
  },
  "CBU-105 SFW": {
    history: [
      "Built to stop a tank army with one pass. The dispenser corrects for the wind, opens, and lets out ten submunitions on parachutes. Each throws four skeets, and each skeet looks for something warm and armoured under it.",
      "The sensor-fuzed weapon came in the late 1990s. In 2003 in Iraq one bomber stopped the head of a tank column with it, and the rest of the column reconsidered.",
      `Its strike zone is laid along your heading. All ${BOMBLETS} skeets land in it, and every tank, truck, launcher and taxiing fighter inside is destroyed in the one pass, as is every compound part that is not a large building. Line up on the road, not across it.`,
    ],
    specs: [
      ["Manufacturer", "Textron"],
      ["Weight", "About 950 lb"],
      ["Submunitions", "10, with 4 skeets each"],
      ["In service", "Late 1990s (SFW)"],
      ["First combat", "2003, Iraq"],
      ["Guidance", "Wind-corrected dispenser, sensor-fuzed skeets"],
      ["Strike zone", "About 130 x 101 m: a supply depot and a fifth"],
      ["Submunitions here", `${BOMBLETS}; every vehicle in the zone is destroyed`],
      ["Release", "Strike zone over the target"],
    ],
  },
} satisfies Readonly<Record<string, WeaponInfo>>;
