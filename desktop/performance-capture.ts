/** Writes a performance capture: a picture of the moment, and the page's report of the frames around it. */

import { mkdir, readdir, rm, writeFile } from "node:fs/promises";
import { dirname, join } from "node:path";
import { setTimeout as pause } from "node:timers/promises";
import type { Remote } from "./browser/remote-control.js";
import { evaluate, takePicture } from "./page/game-page.js";

/** The report also holds the frames after the moment, ms. */
const AFTER_MOMENT = 3000;
const CAPTURE_NAME = /^perf-\d{8}-\d{6}\.(png|txt)$/;

/** Beside a packaged program's own file, in the shell's folder of a checkout, else in the profile folder. */
export function captureFolder(profileFolder: string, shellFolder: string, isPackaged: boolean): string {
  const { APPIMAGE, PORTABLE_EXECUTABLE_DIR } = process.env;
  if (APPIMAGE) return join(dirname(APPIMAGE), "perf");
  if (PORTABLE_EXECUTABLE_DIR) return join(PORTABLE_EXECUTABLE_DIR, "perf");
  return isPackaged ? join(profileFolder, "perf") : join(shellFolder, "dist", "perf");
}

/** Captures are looked at soon or never: each launch clears away the last ones, and only them. */
export async function deleteCaptures(folder: string): Promise<void> {
  const files = await readdir(folder).catch(() => []);
  for (const file of files) if (CAPTURE_NAME.test(file)) await rm(join(folder, file)).catch(() => undefined);
}

function captureName(at: Date): string {
  const digits = (value: number, length = 2): string => String(value).padStart(length, "0");
  const day = `${digits(at.getFullYear(), 4)}${digits(at.getMonth() + 1)}${digits(at.getDate())}`;
  return `perf-${day}-${digits(at.getHours())}${digits(at.getMinutes())}${digits(at.getSeconds())}`;
}

/** The page has hidden its pause for the picture: whatever becomes of that, the pause comes back. */
async function takeUncovered(page: Remote): Promise<Buffer> {
  try {
    await evaluate(
      page,
      "new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(() => done())))",
    );
    return await takePicture(page);
  } finally {
    await evaluate(page, "perfShotDone()");
  }
}

/** Makes the function that takes a capture; while one is being taken, further calls do nothing. */
export function performanceCapture(page: Remote, folder: string): () => Promise<void> {
  let busy = false;
  const capture = async (): Promise<void> => {
    const name = captureName(new Date());
    const mark = JSON.stringify(await evaluate(page, "globalThis.perfMark?.()"));
    if (mark === undefined) return;
    const picture = await takeUncovered(page);
    await mkdir(folder, { recursive: true });
    await writeFile(join(folder, `${name}.png`), picture);
    await pause(AFTER_MOMENT);
    await writeFile(join(folder, `${name}.txt`), String(await evaluate(page, `perfDump(${mark})`)));
    await evaluate(page, `perfSaved(${JSON.stringify(name)})`);
  };
  return async () => {
    if (busy) return;
    busy = true;
    await capture().catch((error) => console.error("perf capture", error));
    busy = false;
  };
}
