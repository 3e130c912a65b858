/*
 * Checks the real line table against the recordings and portraits on disk, then the choice among
 * an event's lines and the removal of pause marks on small made-up input. The paths are relative,
 * so the tests must run from the folder that holds "game".
 */
import assert from "node:assert/strict";
import { existsSync, readFileSync } from "node:fs";
import { test } from "node:test";
import { chooseLine, indexLines, stripPauses } from "./voice-lines.js";

const lines = indexLines(readFileSync("game/voice/lines.csv", "utf8"));

test("every line of the radio has its recording and its speaker a portrait", () => {
  const said = [...lines.values()].flat();
  const missing = said.filter(({ id }) => !existsSync(`game/audio/voice/${id}.mp3`)).map(({ id }) => id);
  assert.deepEqual(missing, []);
  // The exact count also guards against a table that loads short or empty, which would pass the
  // check above; it changes with every line added or removed.
  assert.equal(said.length, 801);
  const speakers = new Set(said.map(({ speaker }) => speaker));
  const faceless = [...speakers].filter((speaker) => !existsSync(`game/images/portraits/${speaker}.jpg`));
  assert.deepEqual(faceless, []);
});

test("a line fits its direction, or says nothing of one, and isn't the last one again", () => {
  const line = (id: string, dir = "") =>
    ({ id, dir, speaker: "", event: "", priority: "", text: "", direction: "" }) as const;
  const event = [line("a"), line("b"), line("west1", "west"), line("west2", "west")];
  // Each wish that nothing meets is ignored: "north" falls back to the lines without a direction,
  // an unknown id to the whole event, and a sole allowed line is repeated even though it was the
  // last.
  const cases: [options: { dir?: string; ids?: string[] }, last: string | undefined, wanted: string[]][] = [
    [{}, undefined, ["a", "b"]],
    [{}, "a", ["b"]],
    [{ dir: "west" }, "west2", ["west1"]],
    [{ dir: "north" }, undefined, ["a", "b"]],
    [{ ids: ["b"] }, "b", ["b"]],
    [{ ids: ["unknown"] }, "b", ["a"]],
  ];
  for (const [options, last, wanted] of cases) {
    // The choice is random, so 60 draws are gathered into a set: missing one of two equally likely
    // lines that often is practically impossible, and a line that doesn't belong would show up.
    const chosen = new Set(Array.from({ length: 60 }, () => chooseLine(event, options, last)?.id));
    assert.deepEqual([...chosen].sort(), wanted);
  }
  assert.equal(chooseLine([], {}), undefined);
});

test("pause marks are never shown", () => {
  // Marks match in either case, with or without decimals and inner spaces; each leaves one space,
  // and the one at the end is trimmed away.
  assert.equal(stripPauses("Two is down. [1.0s] Confirm. [ 2 S ]"), "Two is down. Confirm.");
});
