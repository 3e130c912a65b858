/** Which key does what: the player's own bindings, stored, and what counts as one key. */

import { readSettingFields, storeSetting } from "../core/settings.js";
import { keys } from "./held-keys.js";
import { KEY_ACTIONS, type KeyAction } from "./key-actions.js";
import { isLetterAt, nameAt } from "./keyboard-layout.js";

/** Pause and the four weapon keys are the game's own; F-keys belong to the shell. */
const FIXED_KEYS: ReadonlySet<string> = new Set(["Escape", "1", "2", "3", "4"]);
const FUNCTION_KEY = /^F\d+$/;

const STORAGE_KEY = "q71.keys.v1";

/** Names shown for keys whose own would not be understood. */
const SHOWN_NAMES: Readonly<Record<string, string>> = {
  " ": "Space",
  ArrowLeft: "←",
  ArrowRight: "→",
  ArrowUp: "↑",
  ArrowDown: "↓",
  Escape: "Esc",
  Control: "Ctrl",
};

/** One key has one name, with Shift or without. */
export function normKey(key: string): string {
  return key.length === 1 ? key.toLowerCase() : key;
}

const LATIN = /\p{Script=Latin}/u;
/** A letter of another script, or a sign that is written on one: an Indian keyboard has its vowels so. */
const FOREIGN = /^[\p{L}\p{M}]/u;
/** An input method has taken the key, it waits for the letter that its accent belongs on, or it types several at once. */
const NAMELESS: ReadonlySet<string> = new Set(["Process", "Dead", "Unidentified"]);

/** The row of the digits, where a French keyboard types accents and others signs. */
const DIGIT = /^Digit(\d)$/;

/**
 * What a pressed key is called. Under another script it has the name that its place has on the computer's Latin keyboard,
 * also where it types a mere sign at a letter's place, as Hebrew does at W. What the player has given something to do
 * keeps its own name.
 */
export function keyOf({ key, code }: Pick<KeyboardEvent, "key" | "code">): string {
  const name = normKey(key);
  if (!code || actionForKey(name)) return name;
  const digit = DIGIT.exec(code)?.[1];
  if (digit) return digit;
  if (NAMELESS.has(name)) return nameAt(code);
  if (LATIN.test(name)) return name;
  return FOREIGN.test(name) || isLetterAt(code) ? nameAt(code) : name;
}

function isReserved(key: string): boolean {
  return key === "" || FIXED_KEYS.has(key) || FUNCTION_KEY.test(key);
}

type Bindings = Record<KeyAction, string>;

const defaultBindings = (): Bindings =>
  Object.fromEntries(KEY_ACTIONS.map(({ key, def }) => [key, def])) as Bindings;

/** The stored bindings. Text that cannot be read, or an entry that makes no sense, gives the default. */
function loadBindings(): Bindings {
  const bindings = defaultBindings();
  const table = readSettingFields(STORAGE_KEY);
  for (const { key: action } of KEY_ACTIONS) {
    // The range key was called "tanker" once.
    const key = table[action] ?? (action === "range" ? table.tanker : undefined);
    if (typeof key === "string" && !isReserved(normKey(key))) bindings[action] = normKey(key);
  }
  const isUnique = new Set(Object.values(bindings)).size === KEY_ACTIONS.length;
  return isUnique ? bindings : defaultBindings();
}

let bindings = loadBindings();

export function keyFor(action: KeyAction): string {
  return bindings[action];
}

export function keyHeld(action: KeyAction): boolean {
  return keys[bindings[action]] === true;
}

export function actionForKey(key: string): KeyAction | null {
  const name = normKey(key);
  return KEY_ACTIONS.find(({ key: action }) => bindings[action] === name)?.key ?? null;
}

/** Gives an action a key; an action that had it takes this one's old key. False for a key that is not free to bind. */
export function setKeyBind(action: KeyAction, key: string): boolean {
  const name = normKey(key);
  if (isReserved(name)) return false;
  const previousOwner = actionForKey(name);
  if (previousOwner) bindings[previousOwner] = bindings[action];
  bindings[action] = name;
  storeSetting(STORAGE_KEY, JSON.stringify(bindings));
  return true;
}

export function resetKeyBinds(): void {
  storeSetting(STORAGE_KEY, null);
  bindings = defaultBindings();
}

/** The name that a key is shown by. */
export function keyName(key: string | null): string {
  if (!key) return "-";
  return SHOWN_NAMES[key] ?? (key.length === 1 ? key.toUpperCase() : key);
}
