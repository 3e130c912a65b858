/** How soon the title's clip plays, from the start of the built program as a new player meets it. */

import { spawn } from "node:child_process";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import type { Measures } from "../tools/measure/budgets.js";
import { startVirtualDisplay } from "../tools/window/virtual-display.js";

const shell = fileURLToPath(new URL("../game/desktop/main.js", import.meta.url));

/** The page marks the moment itself; the shell prints it once the page has loaded. */
const CLIP_BEGAN = `(async () => {
  const marks = () => performance.getEntriesByName("titleClip");
  while (marks().length === 0) await new Promise((next) => setTimeout(next, 20));
  return performance.timeOrigin + marks()[0].startTime;
})()`;

async function secondsToClip(): Promise<number> {
  const display = process.env.DISPLAY ? null : await startVirtualDisplay();
  const folder = mkdtempSync(join(tmpdir(), "vornhawk-start-"));
  const env = {
    ...process.env,
    DISPLAY: display?.name ?? process.env.DISPLAY,
    Q71_USER_DATA: folder,
    Q71_SMOKE: join(folder, "title.png"),
    Q71_SMOKE_WAIT: "0",
    Q71_SMOKE_JS: CLIP_BEGAN,
  };
  const startedAt = Date.now();
  const program = spawn(process.execPath, [shell], { env, stdio: ["ignore", "pipe", "inherit"] });
  let output = "";
  for await (const text of program.stdout) output += text;
  display?.close();
  rmSync(folder, { recursive: true, force: true, maxRetries: 10 });
  return (Number(/^\[smoke\] (.*)$/m.exec(output)?.[1]) - startedAt) / 1000;
}

export const measures: Measures = { startClip: secondsToClip };
