/** Which picture a weapon has, by its name. */

/** The enemy's missiles look like ours. */
const ENEMY_KEYS: Readonly<Record<string, string>> = {
  "AA-MISSILE": "aim9x",
  "AA-RADAR": "aim120d",
  "SAM-MISSLE": "aim120d",
  "SHIP-SAM": "aim120d",
  "STRUCT-SAM": "aim120d",
};

/** The first text that a name contains decides, so the order counts. */
const KEYS: readonly (readonly [text: string, key: string])[] = [
  ["9X", "aim9x"],
  ["120", "aim120d"],
  ["JATM", "jatm"],
  ["260", "jatm"],
  ["HARM", "agm88"],
  ["AGM-88", "agm88"],
  ["JASSM", "jassm"],
  ["MAKO", "mako"],
  ["JAGM", "jagm"],
  ["Emission", "aesm"],
  ["AESM", "aesm"],
  ["Mk-82", "mk82"],
  ["Mk-84", "mk84"],
  ["Diameter", "sdb"],
  ["Paveway", "gbu12"],
  ["GBU-12", "gbu12"],
  ["JDAM", "gbu31"],
  ["GBU-31", "gbu31"],
  ["SFW", "cbu105"],
  ["CBU", "cbu105"],
];

function findKey(name: string): string | null {
  if (Object.hasOwn(ENEMY_KEYS, name)) return ENEMY_KEYS[name];
  return KEYS.find(([text]) => name.includes(text))?.[1] ?? null;
}

/** What has been found: every frame asks for every shot in view. */
const known = new Map<string, string | null>();

/** Null for the cannon, which has no picture. */
export function weaponKey(name: string | null | undefined): string | null {
  if (!name) return null;
  let key = known.get(name);
  if (key === undefined) {
    key = findKey(name);
    known.set(name, key);
  }
  return key;
}
