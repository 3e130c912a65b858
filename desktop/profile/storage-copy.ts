/**
 * The player's saves live in the page's storage, which the browser writes to the disk late: a power cut or a crash
 * of the browser could cost minutes of them. So the shell keeps a copy of its own, written anew at each change, and
 * puts it back after a session whose browser did not end well.
 */

import { readFileSync, rmSync, statSync } from "node:fs";
import { open, rename } from "node:fs/promises";
import { join } from "node:path";
import type { Remote } from "../browser/remote-control.js";
import { evaluate } from "../page/game-page.js";

/** Storage key to value. */
export type StoredEntries = Record<string, string>;

const COPY_FILE = "storage-copy.json";

/** True when the browser's last words, written after the copy's last change, are that all went well. */
function browserEndedWell(profileFolder: string): boolean {
  const preferences = join(profileFolder, "browser", "Default", "Preferences");
  const { profile } = JSON.parse(readFileSync(preferences, "utf8")) as { profile?: { exit_type?: string } };
  const copiedAt = statSync(join(profileFolder, COPY_FILE)).mtimeMs;
  return profile?.exit_type === "Normal" && statSync(preferences).mtimeMs > copiedAt;
}

/** What the last session stored and its browser may have lost. Read it before the browser starts again. */
export function readLostStorage(profileFolder: string): StoredEntries | null {
  let copy: StoredEntries;
  try {
    copy = JSON.parse(readFileSync(join(profileFolder, COPY_FILE), "utf8")) as StoredEntries;
  } catch {
    return null;
  }
  try {
    return browserEndedWell(profileFolder) ? null : copy;
  } catch {
    return copy;
  }
}

/** After a good end the browser's own storage is complete, and the copy is not needed. */
export function discardStorageCopy(profileFolder: string): void {
  rmSync(join(profileFolder, COPY_FILE), { force: true });
}

/** Writes a text so that a reader finds the old one or the new one whole, even after a power cut. */
async function replaceFile(file: string, text: string): Promise<void> {
  const fresh = `${file}.new`;
  const handle = await open(fresh, "w");
  try {
    await handle.writeFile(text);
    await handle.sync();
  } finally {
    await handle.close();
  }
  await rename(fresh, file);
}

/** Puts back what was lost, then follows every change. The page must be one of the game's origin. */
export async function keepStorageCopy(
  page: Remote,
  profileFolder: string,
  lost: StoredEntries | null,
): Promise<void> {
  if (lost) {
    await evaluate(
      page,
      `localStorage.clear(); for (const [key, value] of Object.entries(${JSON.stringify(lost)})) localStorage.setItem(key, value);`,
    );
  }
  const entries = new Map(Object.entries((await evaluate(page, "({ ...localStorage })")) as StoredEntries));

  const file = join(profileFolder, COPY_FILE);
  let isStale = false;
  let isWriting = false;
  /** One write at a time; changes that come meanwhile are in the next. */
  const write = async (): Promise<void> => {
    isStale = true;
    if (isWriting) return;
    isWriting = true;
    try {
      while (isStale) {
        isStale = false;
        await replaceFile(file, JSON.stringify(Object.fromEntries(entries)));
      }
    } catch (error) {
      console.error("The copy of the saves could not be written", error);
    }
    isWriting = false;
  };

  const follow = (storage: { isLocalStorage: boolean }, change: () => void): void => {
    if (!storage.isLocalStorage) return;
    change();
    void write();
  };
  page.on("DOMStorage.domStorageItemAdded", ({ storageId, key, newValue }) =>
    follow(storageId, () => entries.set(key, newValue)),
  );
  page.on("DOMStorage.domStorageItemUpdated", ({ storageId, key, newValue }) =>
    follow(storageId, () => entries.set(key, newValue)),
  );
  page.on("DOMStorage.domStorageItemRemoved", ({ storageId, key }) =>
    follow(storageId, () => entries.delete(key)),
  );
  page.on("DOMStorage.domStorageItemsCleared", ({ storageId }) => follow(storageId, () => entries.clear()));
  await page.send("DOMStorage.enable");
  void write();
}
