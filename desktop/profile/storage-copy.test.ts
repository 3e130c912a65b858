/** The copy of the saves: which one comes back, and that writing it never costs the last whole one. */

import assert from "node:assert/strict";
import { existsSync, mkdirSync, mkdtempSync, rmSync, symlinkSync, utimesSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, beforeEach, test } from "node:test";
import { copyWriter, readStorageCopy } from "./storage-copy.js";

let folder = "";
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), "vornhawk-copy-"));
});
afterEach(() => rmSync(folder, { recursive: true, force: true, maxRetries: 10 }));

/** Writes a file as if so many seconds ago. */
function write(name: string, text: string, secondsAgo: number): void {
  const file = join(folder, name);
  writeFileSync(file, text);
  const time = Date.now() / 1000 - secondsAgo;
  utimesSync(file, time, time);
}
const copied = (): unknown => readStorageCopy(folder, join(folder, "browser"))?.entries.save ?? null;

test("the newer whole copy comes back, and nothing else does", () => {
  const old = '{"save":"old"}';
  const cases: [first: string | null, second: string | null, expected: string | null][] = [
    [null, null, null],
    [old, null, "old"],
    [old, '{"save":"new"}', "new"],
    [old, '{"save":"ne', "old"],
    ["{}", null, null],
    ["[1]", null, null],
    ["null", null, null],
    ['{"save":1}', null, null],
    [old, "[1]", "old"],
  ];
  for (const [first, second, expected] of cases) {
    rmSync(folder, { recursive: true });
    mkdirSync(folder);
    if (first !== null) write("storage-copy.json", first, 20);
    if (second !== null) write("storage-copy-2.json", second, 10);
    assert.equal(copied(), expected, `${first} and ${second}`);
  }
});

test("a copy is newer than the browser's storage unless the browser put everything away after it", () => {
  const preferences = join("browser", "Default", "Preferences");
  mkdirSync(join(folder, "browser", "Default"), { recursive: true });
  write("storage-copy.json", '{"save":"one"}', 10);
  const cases: [exitType: string, secondsAgo: number, isNewer: boolean][] = [
    ["Normal", 5, false],
    ["Normal", 15, true],
    ["Crashed", 5, true],
  ];
  for (const [exitType, secondsAgo, isNewer] of cases) {
    write(preferences, JSON.stringify({ profile: { exit_type: exitType } }), secondsAgo);
    assert.equal(
      readStorageCopy(folder, join(folder, "browser"))?.isNewer,
      isNewer,
      `${exitType} ${secondsAgo}`,
    );
  }
});

test("the last whole copy outlives a write that is cut off, and a file that may not be written", async () => {
  const copy = copyWriter(folder);
  await copy.write({ save: "1" });
  await copy.write({ save: "2" });
  assert.equal(copied(), "2");
  // The next one goes over the older file: cut off there, the newer is still whole.
  write("storage-copy.json", '{"sa', 0);
  assert.equal(copied(), "2");

  rmSync(join(folder, "storage-copy.json"));
  mkdirSync(join(folder, "storage-copy.json")); // Cannot be opened for writing, like a file that a scanner holds.
  await copy.write({ save: "3" });
  assert.equal(copied(), "3");
  await copy.write({ save: "4" });
  assert.equal(copied(), "4");
});

const hasFullDevice = existsSync("/dev/full");

test("a full disk costs the older copy at most, however often it is tried", {
  skip: !hasFullDevice,
}, async () => {
  const copy = copyWriter(folder);
  await copy.write({ save: "1" });
  await copy.write({ save: "2" });
  const older = join(folder, "storage-copy.json");
  rmSync(older);
  symlinkSync("/dev/full", older); // Can be opened, but takes nothing.
  for (let tries = 0; tries < 3; tries++) await assert.rejects(copy.write({ save: "3" }), { code: "ENOSPC" });
  rmSync(older);
  assert.equal(copied(), "2");
  await copy.write({ save: "4" });
  assert.equal(copied(), "4");
});

test("a copy that is vouched for counts, even after the browser has put everything away", async () => {
  const copy = copyWriter(folder);
  await copy.write({ save: "1" });
  mkdirSync(join(folder, "browser", "Default"), { recursive: true });
  write(join("browser", "Default", "Preferences"), '{"profile":{"exit_type":"Normal"}}', -5);
  const isNewer = (): boolean | undefined => readStorageCopy(folder, join(folder, "browser"))?.isNewer;
  assert.equal(isNewer(), false);
  write(join("browser", "Default", "Preferences"), '{"profile":{"exit_type":"Normal"}}', 0);
  await copy.vouch();
  assert.equal(isNewer(), true);
});
