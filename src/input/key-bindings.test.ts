import assert from "node:assert/strict";
import { test } from "node:test";

/** The bindings are read once, when their module loads. */
async function keysFrom(stored: string): Promise<string> {
  localStorage.setItem("q71.keys.v1", stored);
  const fresh = `./key-bindings.js?${encodeURIComponent(stored)}`;
  const { keyFor } = (await import(fresh)) as typeof import("./key-bindings.js");
  return [keyFor("left"), keyFor("fire"), keyFor("range")].join("");
}

test("stored keys come back; text that makes no sense gives the defaults", async () => {
  const cases: [stored: string, keys: string][] = [
    ['{"left":"j","tanker":"y"}', "j y"],
    ['{"left":7,"fire":"Escape"}', "a t"],
    ['{"left":"d"}', "a t"],
    ["null", "a t"],
    ["{", "a t"],
  ];
  for (const [stored, keys] of cases) assert.equal(await keysFrom(stored), keys, stored);
});
