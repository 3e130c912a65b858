/** The sounds loaded at start-up: their names, their files, and whether the game may lack them. */

export interface SoundFile {
  name: string;
  /** Below "audio/". */
  file: string;
  /** It may be missing without a word. */
  optional: boolean;
}

/** Name and, where it differs, the file. */
const NEEDED: readonly (readonly [name: string, file?: string])[] = [
  ["engine"],
  ["afterburner"],
  ["wind"],
  ["crash"],
  ["switch"],
  ["cannon"],
  ["missile", "missle"],
  ["flare"],
  ["flameout"],
  ["landing"],
  ["landing-gear"],
  ["carrier"],
  ["waves"],
  ["tanker-clear"],
  ["tanker-contact"],
  ["tanker-disconnect"],
  ["bombsgone"],
  ["enemy-cannon-inter-1"],
  ["enemy-cannon-inter-2"],
  ["thump-bomb", "thump-bomb-32"],
  ["thump-bomb-40"],
  ["ricochet1"],
  ["ricochet2"],
  ["ricochet3"],
  ["ricochet4"],
  ["ricochet5"],
  ["ricochet6"],
  ["ricochet7"],
  ["cannon-impact"],
  ["missile-warning"],
  ["lock"],
  ["sidewinder"],
  ["enemy-cannon-hit"],
  ["ground-targeted"],
  ["ground-tone"],
  ["cluster-bombs"],
];

/** The weather draws its thunder from those of the family that are there. */
const THUNDERS = ["thunder-near", "thunder-far", "thunder"];
const THUNDER_NUMBERS = [1, 2, 3, 4, 5, 6];

const OPTIONAL: readonly string[] = [
  "enemy-cannon-inter-3",
  "rain",
  "rain-heavy",
  ...THUNDERS.flatMap((base) => [base, ...THUNDER_NUMBERS.flatMap((n) => [`${base}${n}`, `${base}-${n}`])]),
];

export const SOUND_FILES: readonly SoundFile[] = [
  ...NEEDED.map(([name, file = name]) => ({ name, file: `${file}.mp3`, optional: false })),
  ...OPTIONAL.map((name) => ({ name, file: `${name}.mp3`, optional: true })),
];
