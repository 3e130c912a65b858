/** What differs between desktops: where browsers lie, and what they must be told. */

import assert from "node:assert/strict";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { test } from "node:test";
import { browserEnvironment } from "./browser.js";
import { snapName, usualPlaces } from "./find-browser.js";

test("each desktop's browsers are looked for where its installers put them", () => {
  const env = { ProgramFiles: "C:\\Program Files", HOME: "/Users/jo", PATH: "/usr/bin:/snap/bin" };
  const expected: [NodeJS.Platform, string][] = [
    ["win32", "C:\\Program Files\\Microsoft\\Edge\\Application\\msedge.exe"],
    ["darwin", "/Users/jo/Applications/Google Chrome.app/Contents/MacOS/Google Chrome"],
    ["linux", "/snap/bin/chromium"],
    ["linux", "/usr/bin/brave-browser"],
  ];
  for (const [platform, program] of expected)
    assert.ok(usualPlaces(platform, env).includes(program), `${program} on ${platform}`);
});

test("a snap is known by its place, and by the script that starts it", () => {
  const folder = mkdtempSync(join(tmpdir(), "vornhawk-snap-"));
  const script = join(folder, "chromium-browser");
  writeFileSync(script, '#!/bin/sh\nexec /snap/bin/chromium "$@"\n');
  const program = join(folder, "chrome");
  writeFileSync(program, "\x7fELF /snap/bin/chromium");
  assert.deepEqual(
    ["/snap/bin/brave", "/snap/chromium/2890/usr/lib/chrome", script, program, join(folder, "none")].map(
      snapName,
    ),
    ["brave", "chromium", "chromium", null, null],
  );
  rmSync(folder, { recursive: true });
});

test("a Linux browser under the plainest locale is given one that can spell every folder", () => {
  const cases: [NodeJS.Platform, NodeJS.ProcessEnv, string | undefined][] = [
    ["linux", {}, "C.UTF-8"],
    ["linux", { LC_ALL: "C" }, "C.UTF-8"],
    ["linux", { LANG: "de_DE.UTF-8" }, undefined],
    ["linux", { LANG: "de_DE.UTF-8", LC_ALL: "POSIX" }, "C.UTF-8"],
    ["darwin", {}, undefined],
  ];
  for (const [platform, env, expected] of cases)
    assert.equal(browserEnvironment(env, platform, "/settings").LC_ALL, expected, JSON.stringify(env));
});
