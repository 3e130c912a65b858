/** Whose a key is, on a PC's keyboard and on a Mac's. */

import assert from "node:assert/strict";
import { test } from "node:test";
import { keyOwner } from "./window-keys.js";

/** "Ctrl+Shift+i" as the press that the page sees. */
function press(keys: string): Parameters<typeof keyOwner>[0] {
  // The last part is the key and keeps its case, while each part counts as held: "Shift+W" gives
  // the key "W" with shiftKey true.
  const parts = keys.split("+");
  const held = (name: string): boolean => parts.includes(name);
  // AltGraph sets ctrlKey and altKey as well, as Windows reports it, so only getModifierState lets
  // `keyOwner` tell it from a real Ctrl+Alt and leave "AltGraph+q" to the player on a PC.
  return {
    key: parts[parts.length - 1],
    ctrlKey: held("Ctrl") || held("AltGraph"),
    altKey: held("Alt") || held("AltGraph"),
    metaKey: held("Meta"),
    shiftKey: held("Shift"),
    getModifierState: held,
  };
}

test("keys belong to the game, to the player's editing, to the shell, or to nobody", () => {
  // "Alt+F4" shows why both columns are needed: a PC lets it through by a rule of its own, while
  // on a Mac "F4" is longer than one character, so it is no typed letter and ends as "nobody".
  const cases: [keys: string, onPc: ReturnType<typeof keyOwner>, onMac: ReturnType<typeof keyOwner>][] = [
    ["w", null, null],
    ["Shift+W", null, null],
    ["F11", "fullscreen", "fullscreen"],
    ["Alt+Enter", "fullscreen", "fullscreen"],
    ["Ctrl+Meta+f", "nobody", "fullscreen"],
    ["F9", "capture", "capture"],
    ["Ctrl+Shift+I", "developer-tools", "developer-tools"],
    ["F5", "nobody", "nobody"],
    ["Ctrl+w", "nobody", "nobody"],
    ["Ctrl+v", null, "nobody"],
    ["Meta+v", "nobody", null],
    ["Meta+q", "nobody", null],
    ["Meta+h", "nobody", null],
    ["Meta+m", "nobody", null],
    ["Meta+r", "nobody", "nobody"],
    ["Alt+F4", null, "nobody"],
    ["Alt+l", "nobody", null],
    ["AltGraph+q", null, null],
  ];
  for (const [keys, onPc, onMac] of cases) {
    assert.equal(keyOwner(press(keys), false), onPc, `${keys} on a PC`);
    assert.equal(keyOwner(press(keys), true), onMac, `${keys} on a Mac`);
  }
});
