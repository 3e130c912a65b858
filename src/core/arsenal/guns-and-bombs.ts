/** The gun, and the bombs that our aircraft carry. */

import type { BombWeapon, Gun } from "./weapon.js";

const BALLISTIC =
  "The circular ballistic reticle ahead of the jet marks where the bomb will fall. The faster the jet flies, the further ahead it sits. Fly the reticle over the target and release. The bomb falls for two seconds: aim ahead of whatever moves. The next one waits as long, and the reticle is dim meanwhile.";

function boxText(fireWithin: string): string {
  return `Fly toward a target within the 40° forward cone. A second green box confirms the lock. Within ${fireWithin} the HUD shows FIRE and a tone sounds: a release then is a certain direct hit.`;
}

const TWO_THOUSAND_LB = { scale: 2.5, loudness: 1.35, thump: "thump-bomb" } as const;

const FREE_FALL = {
  family: "free-fall-bomb",
  madeFor: "ground",
  sight: { by: "reticle" },
  reachMi: 1.2,
} as const;
const GUIDED = {
  family: "guided-bomb",
  madeFor: "ground",
  sight: { by: "box", cone: 40 },
  reachMi: 1,
} as const;

export const CANNON = "25MM CANNON";

export const GUNS_AND_BOMBS = {
  [CANNON]: {
    family: "cannon",
    madeFor: "ground",
    sight: { by: "funnel" },
    reachMi: 1,
    text: "The GAU-22/A, a four-barrelled rotary cannon inside the left wing root. 225 rounds of high-explosive incendiary (450 with the Improved Capacity upgrade).\n\nTwo green ticks ahead of the jet bracket the line of fire. Keep the target between them and fire in short bursts.",
  },
  "Mk-82 Snakeye": {
    ...FREE_FALL,
    charge: { scale: 1.2, loudness: 1.04, thump: "thump-bomb-40" },
    sprite: "mk82",
    text: `500 lb unguided bomb with retarding fins for low-level delivery.\n\n${BALLISTIC}`,
  },
  "Mk-84 General Purpose": {
    ...FREE_FALL,
    charge: TWO_THOUSAND_LB,
    sprite: "mk84",
    text: `2,000 lb unguided bomb. Massive explosive power for large targets: one in the middle takes most of a compound.\n\n${BALLISTIC}`,
  },
  "CBU-105 SFW": {
    ...FREE_FALL,
    // Its forty bomblets land ahead of where a bomb would.
    sight: { by: "zone" },
    reachMi: 1.5,
    charge: { scale: 1, loudness: 0.8 },
    sprite: "cbu105",
    text: "The Sensor Fuzed Weapon. A cluster bomb whose 40 submunitions cover a strike zone a fifth larger than a supply depot's yard. Ideal for dispersed armour.\n\nThe green rectangle on the ground ahead is the strike zone, about 130 × 101 m, its long side along the heading. The canister falls to it and opens halfway down; its 40 submunitions land over the whole zone, nearest first. Each that comes down near a tank or vehicle strikes it.",
  },
  "GBU-12 Paveway II": {
    ...GUIDED,
    charge: { scale: 1, loudness: 0.8, thump: "thump-bomb-40" },
    sprite: "gbu12",
    text: `Laser-guided 500 lb bomb. Its lighter warhead allows higher-volume precision loadouts.\n\n${boxText("1 mile")}`,
  },
  "GBU-31 JDAM": {
    ...GUIDED,
    charge: TWO_THOUSAND_LB,
    sprite: "gbu31",
    text: `GPS-guided 2,000 lb bomb for precision strikes against ground, sea and structure targets. One in the middle takes most of a compound: wait until the box is there.\n\n${boxText("1 mile")}`,
  },
  "Small Diameter Bomb": {
    ...GUIDED,
    reachMi: 0.75,
    charge: { scale: 0.6, loudness: 0.8, thump: "thump-bomb-40" },
    sprite: "sdb",
    text: `Precision-guided 250 lb bomb. Allows high-volume precision loadouts.\n\n${boxText("¾ mile")}`,
  },
} as const satisfies Record<string, Gun | BombWeapon>;
