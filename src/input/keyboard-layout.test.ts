import assert from "node:assert/strict";
import { test } from "node:test";
import { keyOf, resetKeyBinds, setKeyBind } from "./key-bindings.js";
import { learnLayout } from "./keyboard-layout.js";

const american = Object.fromEntries([..."qwertasdfxc"].map((key) => [`Key${key.toUpperCase()}`, key]));
/** What the browser names: the layout in use if that is Latin, else the first Latin one installed, if any. */
const LAYOUTS = {
  none: {},
  american,
  hebrewAlone: { KeyQ: "/", KeyW: "'", KeyE: "ק" },
  french: { ...american, KeyA: "q", KeyQ: "a", KeyZ: "w", KeyW: "z", KeyM: ",", Semicolon: "m", Digit2: "é" },
  dvorak: { ...american, KeyQ: "'", KeyW: ",", KeyE: ".", Comma: "w", Quote: "-", Semicolon: "s" },
};

test("a key that types no Latin letter is the one that the computer's Latin layout has there", async () => {
  const cases: [layout: keyof typeof LAYOUTS, typed: string, code: string, key: string][] = [
    ["american", "'", "KeyW", "w"], // Hebrew
    ["american", "/", "KeyQ", "q"],
    ["american", "ै", "KeyW", "w"], // Hindi
    ["american", ";", "KeyQ", "q"], // Greek
    ["american", "لا", "KeyB", "b"], // Arabic types two letters at once
    ["american", "ๆ", "KeyQ", "q"], // Thai
    ["hebrewAlone", "'", "KeyW", "w"],
    ["none", "'", "KeyW", "w"],
    ["french", "ض", "KeyQ", "a"],
    ["french", "ك", "Semicolon", "m"],
    ["french", ",", "KeyM", ","],
    ["french", "é", "Digit2", "2"],
    ["french", "2", "Digit2", "2"],
    ["dvorak", ",", "KeyW", ","],
    ["dvorak", "'", "KeyQ", "'"],
    ["dvorak", "ת", "Comma", "w"],
    ["dvorak", "ArrowLeft", "KeyS", "ArrowLeft"],
    ["american", "Dead", "Quote", "'"],
  ];
  for (const [layout, typed, code, key] of cases) {
    Object.assign(navigator, {
      keyboard: { getLayoutMap: async () => new Map(Object.entries(LAYOUTS[layout])) },
    });
    await learnLayout();
    assert.equal(keyOf({ key: typed, code }), key, `${typed} at ${code}, ${layout}`);
  }
});

test("what the player has bound keeps the name that he bound it by", () => {
  setKeyBind("loop", "'");
  assert.equal(keyOf({ key: "'", code: "KeyW" }), "'");
  resetKeyBinds();
});
