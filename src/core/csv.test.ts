/*
 * Compares whole records parsed from one small text, then from an empty one.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { parseCSV } from "./csv.js";

test("tables keep quoted commas, quotes and line ends, and fill what a row leaves out", () => {
  // The blank line before "b" makes a single-field row, which is dropped.
  const text = '\uFEFFid,text,note\r\na,"Two, ""lead""\nhere",x\r\n\nb,plain';
  assert.deepEqual(parseCSV(text), [
    { id: "a", text: 'Two, "lead"\nhere', note: "x" },
    { id: "b", text: "plain", note: "" },
  ]);
  assert.deepEqual(parseCSV(""), []);
});
