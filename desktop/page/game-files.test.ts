import assert from "node:assert/strict";
import { join, resolve } from "node:path";
import { test } from "node:test";
import { requestedRange, resolveGameFile } from "./game-files.js";

const game = resolve("/somewhere/game");

test("a path means a file inside the game folder, or none", () => {
  const cases: [path: string, file: string | null][] = [
    ["", "index.html"],
    ["/", "index.html"],
    ["/images/sand%20dune.jpg", "images/sand dune.jpg"],
    ["/images/../balance.csv", "balance.csv"],
    ["/vendor/pixi/pixi.min.mjs", "desktop/vendor/pixi/pixi.min.mjs"],
    ["/vendor/other/x.js", "vendor/other/x.js"],
    ["/vendor/pixi/../../../index.html", null],
    ["/../secret", null],
    ["/%2e%2e/secret", null],
    ["/../game-of-another/secret", null],
    ["/%E0%A4%A", null],
    ["/index.html%00.png", null],
  ];
  for (const [path, file] of cases)
    assert.equal(resolveGameFile(game, path), file && join(game, file), `path ${JSON.stringify(path)}`);
});

test("a range header names bytes that the file has", () => {
  const cases: [header: string | undefined, range: [number, number] | "none" | null][] = [
    ["bytes=0-", [0, 999]],
    ["bytes=-100", [900, 999]],
    ["bytes=500-2000", [500, 999]],
    ["bytes=-5000", [0, 999]],
    ["bytes=1000-", "none"],
    ["bytes=20-10", "none"],
    ["bytes=-0", "none"],
    ["bytes=-", null],
    ["bytes=0-1,5-6", null],
    ["lines=0-1", null],
    [undefined, null],
  ];
  for (const [header, range] of cases) assert.deepEqual(requestedRange(header, 1000), range, String(header));
  assert.equal(requestedRange("bytes=0-", 0), "none");
});
