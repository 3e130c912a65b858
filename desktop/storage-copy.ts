/**
 * The player's saves live in the page's storage, which the browser writes to the disk late: a power cut or a crash
 * of the browser could cost minutes of them. So the shell keeps a copy of its own, written anew at each change, and
 * puts it back after a session whose browser did not end well.
 */

import { readFileSync, rmSync, statSync } from "node:fs";
import { open, rename } from "node:fs/promises";
import { join } from "node:path";
import { evaluate } from "./game-page.js";
import type { Remote } from "./remote-control.js";

/** Storage key to value. */
type Entries = Record<string, string>;

const COPY_FILE = "storage-copy.json";

/** True when the browser's last words, written after the copy's last change, are that all went well. */
function browserEndedWell(profileFolder: string): boolean {
  const preferences = join(profileFolder, "browser", "Default", "Preferences");
  const { profile } = JSON.parse(readFileSync(preferences, "utf8")) as { profile?: { exit_type?: string } };
  const copiedAt = statSync(join(profileFolder, COPY_FILE)).mtimeMs;
  return profile?.exit_type === "Normal" && statSync(preferences).mtimeMs > copiedAt;
}

/** What the last session stored and its browser may have lost. Read it before the browser starts again. */
export function readLostStorage(profileFolder: string): Entries | null {
  let copy: Entries;
  try {
    copy = JSON.parse(readFileSync(join(profileFolder, COPY_FILE), "utf8")) as Entries;
  } catch {
    return null;
  }
  try {
    return browserEndedWell(profileFolder) ? null : copy;
  } catch {
    return copy;
  }
}

export interface StorageCopy {
  /** After a good end the browser's own storage is complete, and the copy is not needed. */
  discard(): void;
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
  lost: Entries | null,
): Promise<StorageCopy> {
  if (lost) {
    await evaluate(
      page,
      `localStorage.clear(); for (const [key, value] of Object.entries(${JSON.stringify(lost)})) localStorage.setItem(key, value);`,
    );
  }
  const entries = new Map(Object.entries((await evaluate(page, "({ ...localStorage })")) as Entries));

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

  page.on("DOMStorage.domStorageItemAdded", ({ storageId, key, newValue }) => {
    if (!storageId.isLocalStorage) return;
    entries.set(key, newValue);
    void write();
  });
  page.on("DOMStorage.domStorageItemUpdated", ({ storageId, key, newValue }) => {
    if (!storageId.isLocalStorage) return;
    entries.set(key, newValue);
    void write();
  });
  page.on("DOMStorage.domStorageItemRemoved", ({ storageId, key }) => {
    if (!storageId.isLocalStorage) return;
    entries.delete(key);
    void write();
  });
  page.on("DOMStorage.domStorageItemsCleared", ({ storageId }) => {
    if (!storageId.isLocalStorage) return;
    entries.clear();
    void write();
  });
  await page.send("DOMStorage.enable");
  void write();

  return {
    discard() {
      rmSync(file, { force: true });
    },
  };
}
