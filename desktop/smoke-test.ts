/** The smoke test: lets the game load, runs a script in it, writes a picture. */

import { writeFile } from "node:fs/promises";
import { setTimeout as pause } from "node:timers/promises";
import type { Remote } from "./browser/remote-control.js";
import { evaluate, onPageMessage, takePicture } from "./page/game-page.js";

export interface SmokeTest {
  /** The picture to write. */
  picture: string;
  /** Seconds from the loaded page to the script, and from the script to the picture. */
  wait: number;
  after: number;
  script: string | null;
}

/** What the environment asks for; null in an ordinary start. */
export function smokeTestAskedFor(env: NodeJS.ProcessEnv): SmokeTest | null {
  if (!env.Q71_SMOKE) return null;
  return {
    picture: env.Q71_SMOKE,
    wait: Number(env.Q71_SMOKE_WAIT ?? 8),
    after: Number(env.Q71_SMOKE_AFTER ?? 0),
    script: env.Q71_SMOKE_JS ?? null,
  };
}

export function printPageMessages(page: Remote): void {
  onPageMessage(page, ({ level, text }) => console.log(`[page ${level}] ${text}`));
}

/** Runs on the loaded page. */
export async function runSmokeTest(page: Remote, test: SmokeTest): Promise<void> {
  await pause(1000 * test.wait);
  if (test.script !== null) {
    const result = await evaluate(page, test.script).catch((error: Error) => error.message);
    if (result !== undefined) console.log("[smoke]", JSON.stringify(result));
  }
  await pause(1000 * test.after);
  await writeFile(test.picture, await takePicture(page));
}
