import assert from "node:assert/strict";
import { test } from "node:test";
import { ago } from "./save-texts.js";

test("the age of a save reads as a person would say it", () => {
  const minutes: [number, string][] = [
    [0.4, "just now"],
    [59, "59 min ago"],
    [60, "1 hour ago"],
    [89, "1 hour ago"],
    [90, "2 hours ago"],
    [1410, "1 day ago"],
    [36 * 60, "2 days ago"],
  ];
  for (const [age, text] of minutes) assert.equal(ago(0, age * 60_000), text);
});
