/** The built shell with a real browser: what a player does, seen from outside. */

import assert from "node:assert/strict";
import { type ChildProcess, spawn, spawnSync } from "node:child_process";
import { existsSync, mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { after, test } from "node:test";
import { setTimeout as pause } from "node:timers/promises";
import { fileURLToPath } from "node:url";

const shell = fileURLToPath(new URL("../game/desktop/main.js", import.meta.url));
const folder = mkdtempSync(join(tmpdir(), "vornhawk-shell-"));
after(() => rmSync(folder, { recursive: true, force: true, maxRetries: 10 }));

function start(
  script: string,
  env: NodeJS.ProcessEnv = {},
): { shell: ChildProcess; output: Promise<string> } {
  const child = spawn(process.execPath, [shell], {
    env: {
      ...process.env,
      Q71_USER_DATA: join(folder, "profile"),
      Q71_SMOKE: join(folder, "picture.png"),
      Q71_SMOKE_WAIT: "0",
      Q71_SMOKE_JS: script,
      ...env,
    },
    stdio: ["ignore", "pipe", "inherit"],
    // A process group of its own, so that the browser can be killed with it.
    detached: process.platform !== "win32",
  });
  const output = new Promise<string>((resolve) => {
    let text = "";
    child.stdout.on("data", (data) => {
      text += data;
    });
    child.once("exit", () => resolve(text));
  });
  return { shell: child, output };
}

/** Ends the shell and its browser at once, as a power cut does. */
function killWithBrowser(pid: number): void {
  if (process.platform === "win32") spawnSync("taskkill", ["/pid", String(pid), "/T", "/F"]);
  else process.kill(-pid, "SIGKILL");
}

function resultIn(output: string): unknown {
  const line = /^\[smoke\] (.*)$/m.exec(output);
  assert.ok(line, `no result in: ${output}`);
  return JSON.parse(line[1]);
}

test("a smoke test prints the page's lines and a script's value, and writes a picture", async () => {
  const output = await start('console.warn("hello"); fetch("balance.csv").then((answer) => answer.status)')
    .output;
  assert.match(output, /^\[page warning\] hello$/m);
  assert.equal(resultIn(output), 200);
  assert.equal(readFileSync(join(folder, "picture.png")).toString("latin1", 1, 4), "PNG");

  const failing = await start("nothingOfThisName").output;
  assert.match(String(resultIn(failing)), /nothingOfThisName is not defined/);
});

test("the saves are there after a good end, and after shell and browser were killed", async () => {
  await start('localStorage.setItem("save", "first")').output;
  assert.equal(resultIn(await start('localStorage.getItem("save")').output), "first");

  const run = start('localStorage.setItem("save", "second")', { Q71_SMOKE_AFTER: "60" });
  const copy = join(folder, "profile", "storage-copy.json");
  while (!existsSync(copy) || !readFileSync(copy, "utf8").includes("second")) await pause(20);
  killWithBrowser(run.shell.pid as number);
  await run.output;
  assert.equal(resultIn(await start('localStorage.getItem("save")').output), "second");
});
