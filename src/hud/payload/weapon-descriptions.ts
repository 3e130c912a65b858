/**
 * What the laptop says about each weapon, by name. The first paragraph is the overview; the others tell how the weapon
 * is used. "■" stands for the warning receiver's mark of a SAM radar.
 */

const BALLISTIC =
  "The circular ballistic reticle ahead of the jet marks where the bomb will fall. The faster the jet flies, the further ahead it sits. Fly the reticle over the target and release.";

function radarMissile(miles: number): string {
  return `Once selected, the radar locks the air target nearest the nose inside the forward triangle of the radar screen, out to ${miles} miles, with a tone and a line to it. Keep the target in the triangle: the missile fires only with a lock and steers only while the lock holds.`;
}

function guidedBomb(fireWithin: string): string {
  return `Fly toward a target within the 40° forward cone. A second green box confirms the lock. Within ${fireWithin} the HUD shows FIRE and a tone sounds: a release then is a certain direct hit.`;
}

const STANDOFF =
  "It locks only an enemy compound: a supply depot, command post, port or city HQ that the warning receiver shows within 20 miles and inside the radar's forward triangle. The one nearest the nose is taken and a line leads to it; turn the jet to pick another. The HUD shows NO TARGET until one is locked, then FIRE. The missile flies to the compound's centre and takes all of it down.";

export const descriptions: ReadonlyMap<string, string> = new Map([
  [
    "25MM CANNON",
    "The GAU-22/A, a four-barrelled rotary cannon inside the left wing root. 225 rounds of high-explosive incendiary (450 with the Improved Capacity upgrade).\n\nTwo green ticks ahead of the jet bracket the line of fire. Keep the target between them and fire in short bursts.",
  ],
  ["Mk-82 Snakeye", `500 lb unguided bomb with retarding fins for low-level delivery.\n\n${BALLISTIC}`],
  [
    "Mk-84 General Purpose",
    `2,000 lb unguided bomb. Massive explosive power for large targets.\n\n${BALLISTIC}`,
  ],
  [
    "AIM-120D AMRAAM",
    `Advanced medium-range air-to-air missile. Radar-guided, beyond visual range.\n\n${radarMissile(10)}`,
  ],
  [
    "AIM-260 JATM",
    `Joint Advanced Tactical Missile. The AMRAAM's long-range successor: radar-guided, faster, and with twice the reach.\n\n${radarMissile(20)}`,
  ],
  [
    "AIM-9X Sidewinder",
    "Short-range heat-seeking air-to-air missile. High maneuverability.\n\nThe seeker takes the air target nearest the nose, on screen and ahead, with a tone and a green diamond. The lock holds until the target leaves the forward 180°; the seeker looks again every 2 seconds. It fires only on the tone, with the locked target on screen.",
  ],
  [
    "AGM-158 JASSM",
    `Joint Air-to-Surface Standoff Missile. A stealthy cruise missile for high-value targets. It destroys a whole enemy compound in one strike.\n\n${STANDOFF}`,
  ],
  [
    "AGM-179 JAGM",
    "Lightweight precision air-to-ground missile.\n\nIt targets like the guided bombs: a second green box locks the ground target nearest the jet that is on screen and within 40° of the nose. It fires as soon as the box is on a target, from any range, and homes on it.",
  ],
  [
    "GBU-31 JDAM",
    `GPS-guided 2,000 lb bomb for precision strikes against ground, sea and structure targets.\n\n${guidedBomb("1 mile")}`,
  ],
  [
    "GBU-12 Paveway II",
    `Laser-guided 500 lb bomb. Its lighter warhead allows higher-volume precision loadouts.\n\n${guidedBomb("1 mile")}`,
  ],
  [
    "AGM-88 HARM",
    "High-speed anti-radiation missile. Targets enemy SAM radar systems.\n\nFly toward a SAM radar, the ■ on the warning receiver: a SAM site or launcher truck, a warship, or a compound's radar or launcher. The missile locks within 16 miles, outside the radar's own 14-mile reach. The HUD shows NO TARGET until one enters the 30° forward cone, then FIRE with a lock tone. About 19 in 20 hit, and a hit destroys the radar. A warship is not sunk: it loses its SAM radar and is damaged.",
  ],
  [
    "Advanced Emission Suppression Missile",
    "Advanced emission suppression missile. The HARM's modern successor: longer reach, a wider seeker, and small enough for the weapons bay.\n\nUse it like the HARM, against any ■ on the warning receiver, but within 20 miles and a 40° forward cone. It flies a quarter faster. About 19 in 20 hit, and a hit destroys the radar; a warship loses its SAM radar and is damaged.",
  ],
  [
    "MAKO A1 Mini",
    "Compact hypersonic missile, a later version of the MAKO: half its size and weight, two to a pylon, at 80% of its speed. Locks the enemy compound on the RWR nearest the nose and destroys it in one strike.",
  ],
  [
    "MAKO Hypersonic",
    `Multi-mission hypersonic missile. Surface strike at extreme velocity: it arrives in a fraction of the JASSM's time. It destroys a whole enemy compound in one strike.\n\n${STANDOFF}`,
  ],
  [
    "CBU-105 SFW",
    "The Sensor Fuzed Weapon. A cluster bomb whose 40 submunitions cover a strike zone a fifth larger than a supply depot's yard. Ideal for dispersed armour.\n\nThe green rectangle on the ground ahead is the strike zone, about 130 × 101 m, its long side along the heading. The canister falls to it and opens halfway down; its 40 submunitions land over the whole zone, nearest first. Each that comes down near a tank or vehicle strikes it.",
  ],
  [
    "Small Diameter Bomb",
    `Precision-guided 250 lb bomb. Allows high-volume precision loadouts.\n\n${guidedBomb("¾ mile")}`,
  ],
]);

/** The first paragraph, for the payload page. */
export function weaponOverview(name: string): string {
  return descriptions.get(name)?.split("\n\n")[0] ?? "No data available.";
}
