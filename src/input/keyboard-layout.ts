/** What the places of the keyboard are called on this computer's Latin layout, also while another script is typed. */

const LETTERS = [..."abcdefghijklmnopqrstuvwxyz"];
const DIGITS = [..."0123456789"];

/** The places by their own names, which are those of an American keyboard. */
const PLACES: ReadonlyMap<string, string> = new Map([
  ...LETTERS.map((letter) => [`Key${letter.toUpperCase()}`, letter] as const),
  ...DIGITS.map((digit) => [`Digit${digit}`, digit] as const),
  ["Backquote", "`"],
  ["BracketLeft", "["],
  ["BracketRight", "]"],
  ["Semicolon", ";"],
  ["Quote", "'"],
  ["Comma", ","],
  ["Period", "."],
  ["Slash", "/"],
  ["Space", " "],
]);

type Layout = ReadonlyMap<string, string>;

/** TypeScript does not know this part of the browser yet. */
interface LayoutTeller {
  getLayoutMap(): Promise<Layout>;
}

/** As the browser tells it; empty while it names no Latin letter anywhere. */
let layout: Layout = new Map();

/** Asks the browser, which names another Latin layout's keys while the one in use has no Latin letters. */
export async function learnLayout(): Promise<void> {
  const { keyboard } = navigator as { keyboard?: LayoutTeller };
  const told: Layout = (await keyboard?.getLayoutMap().catch(() => null)) ?? new Map();
  layout = LETTERS.some((letter) => [...told.values()].includes(letter)) ? told : new Map();
}

/** The name of the key at a place, by its `KeyboardEvent.code`. */
export function nameAt(code: string): string {
  return layout.get(code) ?? PLACES.get(code) ?? code;
}

/** True where a Latin layout has one of the letters that every one of them has. */
export function isLetterAt(code: string): boolean {
  return LETTERS.includes(nameAt(code));
}
