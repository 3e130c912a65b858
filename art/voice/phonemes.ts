/** A text as the speech model's signs for sounds; its punctuation stays, since it makes the melody. */

import { phonemize } from "phonemizer";

/** The model's alphabet: the number of the first sign of each row. */
const ALPHABET: readonly (readonly [first: number, signs: string])[] = [
  [1, ";:,.!?"],
  [9, "—…"],
  [16, " "],
  [24, "A"],
  [25, "I"],
  [31, "O"],
  [33, "Q"],
  [35, "S"],
  [36, "T"],
  [39, "W"],
  [41, "Y"],
  [42, "ᵊabcdef"],
  [50, "hijklmnopqrstuvwxyz"],
  [69, "ɑɐɒæ"],
  [75, "β"],
  [76, "ɔɕç"],
  [80, "ɖðʤə"],
  [85, "ɚɛɜ"],
  [90, "ɟ"],
  [92, "ɡ"],
  [102, "ɪʝ"],
  [112, "ŋ"],
  [119, "θ"],
  [123, "ɹ"],
  [125, "ɾ"],
  [131, "ʃ"],
  [133, "ʧ"],
  [135, "ʊʋ"],
  [138, "ʌ"],
  [147, "ʒʔ"],
  [156, "ˈˌː"],
  [177, "ᵻ"],
];
const SIGNS = new Map(
  ALPHABET.flatMap(([first, signs]) => [...signs].map((sign, i) => [sign, first + i] as const)),
);

/** What the phoneme engine writes, in the model's alphabet; double vowels are one sign each. */
const COMMON = {
  aɪ: "I",
  aʊ: "W",
  eɪ: "A",
  ɔɪ: "Y",
  dʒ: "ʤ",
  tʃ: "ʧ",
  əl: "ᵊl",
  r: "ɹ",
  x: "k",
  ɐ: "ə",
  ʲ: "",
};
const AMERICAN = {
  ...COMMON,
  oʊ: "O",
  ɜːɹ: "ɜɹ",
  ɜː: "ɜɹ",
  ɪə: "iə",
  ɚ: "əɹ",
  ɾ: "T",
  ː: "",
  e: "A",
  o: "ɔ",
};
const BRITISH = { ...COMMON, əʊ: "Q", eə: "ɛː", iə: "ɪə", e: "A", o: "ɔ" };

/** Words that the engine cannot know how to say, or says too close to another (lead the metal, a hostel). */
const NAMES: Readonly<Record<string, string>> = {
  Corrak: "kˈɔɹæk",
  Daver: "dˈAvəɹ",
  Varossa: "vəɹˈɔsə",
  Varossan: "vəɹˈɔsən",
  Varossans: "vəɹˈɔsənz",
  Vellan: "vˈɛlən",
  Vellans: "vˈɛlənz",
  SAM: "sˈæm",
  SAMs: "sˈæmz",
  SEAD: "sˈid",
  lead: "lˈid",
  Lead: "lˈid",
  hostile: "hˈɑstˌIl",
  Hostile: "hˈɑstˌIl",
};
const PIECES = new RegExp(`([;:,.!?—…]+\\s*|\\b(?:${Object.keys(NAMES).join("|")})\\b)`);

async function sounds(piece: string, british: boolean): Promise<string> {
  if (!piece.trim()) return piece;
  let said = (await phonemize(piece, british ? "en" : "en-us")).join(" ");
  for (const [from, to] of Object.entries(british ? BRITISH : AMERICAN)) said = said.replaceAll(from, to);
  return (/^\s/.test(piece) ? " " : "") + said.trim() + (/\s$/.test(piece) ? " " : "");
}

/** The numbers of the signs. */
export async function phonemesOf(text: string, british: boolean): Promise<number[]> {
  // Every second piece is punctuation or a name.
  const pieces = text
    .split(PIECES)
    .map((piece, i) => (i % 2 ? (NAMES[piece] ?? piece) : sounds(piece, british)));
  const signs = (await Promise.all(pieces)).join("").trim();
  return [...signs].map((sign) => SIGNS.get(sign)).filter((number) => number !== undefined);
}
