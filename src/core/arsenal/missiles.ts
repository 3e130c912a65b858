/** The missiles that our aircraft carry. */

import type { MissileWeapon } from "./weapon.js";

function radarText(miles: number): string {
  return `Once selected, the radar locks the air target nearest the nose inside the forward triangle of the radar screen, out to ${miles} miles, with a tone and a line to it. Keep the target in the triangle: the missile fires only with a lock and steers only while the lock holds.`;
}

/** Of those that take a whole compound. */
const STANDOFF =
  "It locks only an enemy compound, from a supply depot to a city HQ, that the warning receiver shows within 20 miles and inside the radar's forward triangle. The one nearest the nose is taken and a line leads to it; turn the jet to pick another. The HUD shows NO TARGET until one is locked, then FIRE. The missile flies to the compound's centre and takes all of it down.";

const PLAIN = { scale: 1, loudness: 0.8 } as const;
const DEEP = { ...PLAIN, thump: "thump-bomb" } as const;

const AT_AIRCRAFT = { family: "missile", madeFor: "aircraft", charge: PLAIN } as const;
const AT_RADARS = { family: "missile", madeFor: "radars", charge: PLAIN } as const;
const AT_COMPOUNDS = {
  family: "missile",
  madeFor: "compounds",
  charge: DEEP,
  sight: { by: "compound", cone: 30 },
  reachMi: 20,
} as const;

/** From where on a JAGM hits whatever the box is on. */
const JAGM_TURNS_MI = 1.7;

export const MISSILES = {
  "AIM-9X Sidewinder": {
    ...AT_AIRCRAFT,
    sight: { by: "heat", cone: 90 },
    reachMi: 3,
    flight: { speed: 20, turnRate: 0.08, flyMi: 12, isQuick: true },
    sprite: "aim9x",
    text: "Short-range heat-seeking air-to-air missile. High maneuverability.\n\nThe seeker takes the air target nearest the nose, on screen and ahead, with a tone and a green diamond. The lock holds until the target leaves the forward 180°; the seeker looks again every 2 seconds. It fires only on the tone, with the locked target on screen.",
  },
  "AIM-120D AMRAAM": {
    ...AT_AIRCRAFT,
    sight: { by: "radar", cone: 30 },
    reachMi: 10,
    flight: { speed: 20, turnRate: 0.04, flyMi: 12 },
    sprite: "aim120d",
    text: `Advanced medium-range air-to-air missile. Radar-guided, beyond visual range.\n\n${radarText(10)}`,
  },
  "AIM-260 JATM": {
    ...AT_AIRCRAFT,
    sight: { by: "radar", cone: 30 },
    reachMi: 20,
    flight: { speed: 26, turnRate: 0.04, flyMi: 26 },
    sprite: "jatm",
    droneRack: 1,
    text: `Joint Advanced Tactical Missile. The AMRAAM's long-range successor: radar-guided, faster, and with twice the reach.\n\n${radarText(20)}`,
  },
  "AGM-88 HARM": {
    ...AT_RADARS,
    sight: { by: "emitter", cone: 30 },
    reachMi: 16,
    flight: { speed: 20, turnRate: 0.05, flyMi: 22, accuracy: 0.95, damage: 150 },
    sprite: "agm88",
    text: "High-speed anti-radiation missile. Targets enemy SAM radar systems.\n\nFly toward a SAM radar, the ■ on the warning receiver: a SAM site or launcher truck, a warship, or a compound's radar or launcher. The missile locks within 16 miles, outside the radar's own 14-mile reach. The HUD shows NO TARGET until one enters the 30° forward cone, then FIRE with a lock tone. About 19 in 20 hit, and a hit destroys the radar. A warship is not sunk: it loses its SAM radar and is damaged.",
  },
  "Advanced Emission Suppression Missile": {
    ...AT_RADARS,
    sight: { by: "emitter", cone: 40 },
    reachMi: 20,
    flight: { speed: 25, turnRate: 0.05, flyMi: 26, accuracy: 0.95 },
    sprite: "aesm",
    droneRack: 1,
    text: "Advanced emission suppression missile. The HARM's modern successor: longer reach, a wider seeker, and small enough for the weapons bay.\n\nUse it like the HARM, against any ■ on the warning receiver, but within 20 miles and a 40° forward cone. It flies a quarter faster. About 19 in 20 hit, and a hit destroys the radar; a warship loses its SAM radar and is damaged.",
  },
  "AGM-179 JAGM": {
    family: "missile",
    madeFor: "ground",
    sight: { by: "box", cone: 40 },
    reachMi: 3,
    turnsIn: { ahead: 8, fromMi: JAGM_TURNS_MI },
    flight: { speed: 20, turnRate: 0.05, flyMi: 12, isQuick: true },
    charge: PLAIN,
    sprite: "jagm",
    droneRack: 2,
    text: `Lightweight precision air-to-ground missile.\n\nIt targets like the guided bombs: a second green box locks the ground target nearest the jet that is on screen and within 40° of the nose. FIRE shows as soon as the box is on a target, from any range, and it homes on it. Off the rail it flies straight for a moment: nearer than ${JAGM_TURNS_MI} miles it hits only what lies dead ahead.`,
  },
  "AGM-158 JASSM": {
    ...AT_COMPOUNDS,
    // 450 knots all the way.
    flight: { speed: 7.5, turnRate: 0.06, flyMi: 28, hasJetEngine: true },
    sprite: "jassm",
    text: `Joint Air-to-Surface Standoff Missile. A stealthy cruise missile for high-value targets. It destroys a whole enemy compound in one strike.\n\n${STANDOFF}`,
  },
  "MAKO Hypersonic": {
    ...AT_COMPOUNDS,
    flight: { speed: 48, turnRate: 0.14, flyMi: 43.2, boost: { from: 12, ticks: 150 }, boosterLoudness: 1 },
    sprite: "mako",
    text: `Multi-mission hypersonic missile. Surface strike at extreme velocity: it arrives in a fraction of the JASSM's time. It destroys a whole enemy compound in one strike.\n\n${STANDOFF}`,
  },
  "MAKO A1 Mini": {
    ...AT_COMPOUNDS,
    flight: {
      speed: 38.4,
      turnRate: 0.14,
      flyMi: 34.56,
      boost: { from: 12, ticks: 150 },
      boosterLoudness: 0.7,
      size: 0.5,
      glow: 0xe070ff,
    },
    sprite: "mako",
    droneRack: 1,
    text: `Compact hypersonic missile, a later version of the MAKO: half its size and weight, two to a pylon, at 80% of its speed. Locks the enemy compound on the RWR nearest the nose and destroys it in one strike.\n\n${STANDOFF}`,
  },
} as const satisfies Record<string, MissileWeapon>;
