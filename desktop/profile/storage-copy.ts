/**
 * The player's saves live in the page's storage, which the browser writes to the disk late: a power cut or a crash
 * of the browser could cost minutes of them, and a browser in private mode forgets all of them at its end. So the
 * shell keeps a copy of its own, written anew at each change, and puts back what the browser has lost.
 *
 * The copy lies in two files that are written in turn. So one of them is whole at every moment, and no virus scanner
 * that holds the other can make an old save come back over a newer one.
 */

import { readFileSync, statSync } from "node:fs";
import { open } from "node:fs/promises";
import { join } from "node:path";
import type { Remote } from "../browser/remote-control.js";
import { evaluate } from "../page/game-page.js";

/** Storage key to value. */
export type StoredEntries = Record<string, string>;

const COPY_FILES = ["storage-copy.json", "storage-copy-2.json"] as const;

/** What the last session's copy holds. */
export interface StorageCopy {
  entries: StoredEntries;
  /** The browser's own storage may be older than this copy. */
  isNewer: boolean;
}

function isEntries(value: unknown): value is StoredEntries {
  if (value === null || typeof value !== "object" || Array.isArray(value)) return false;
  const values = Object.values(value);
  return values.length > 0 && values.every((entry) => typeof entry === "string");
}

interface CopyFile {
  entries: StoredEntries;
  /** When it was written, ms. */
  writtenAt: number;
}

/** Null for a file that is missing, was cut off while it was written, or holds something else. */
function readCopy(file: string): CopyFile | null {
  try {
    const entries: unknown = JSON.parse(readFileSync(file, "utf8"));
    return isEntries(entries) ? { entries, writtenAt: statSync(file).mtimeMs } : null;
  } catch {
    return null;
  }
}

/** True when the browser's last words, written after the copy's last change, are that all went well. */
function browserEndedWell(browserFolder: string, copiedAt: number): boolean {
  try {
    const preferences = join(browserFolder, "Default", "Preferences");
    const { profile } = JSON.parse(readFileSync(preferences, "utf8")) as { profile?: { exit_type?: string } };
    return profile?.exit_type === "Normal" && statSync(preferences).mtimeMs > copiedAt;
  } catch {
    return false;
  }
}

/** The newer whole copy of what the last session stored. Read it before the browser starts again. */
export function readStorageCopy(profileFolder: string, browserFolder: string): StorageCopy | null {
  const [copy] = COPY_FILES.map((name) => readCopy(join(profileFolder, name)))
    .filter((found) => found !== null)
    .sort((a, b) => b.writtenAt - a.writtenAt);
  return copy && { entries: copy.entries, isNewer: !browserEndedWell(browserFolder, copy.writtenAt) };
}

/** Writes a text to the disk itself; a file that another program holds is refused. */
async function writeThrough(file: string, text: string, writtenAt: number): Promise<void> {
  const handle = await open(file, "w");
  try {
    await handle.writeFile(text);
    await handle.utimes(writtenAt / 1000, writtenAt / 1000);
    await handle.sync();
  } finally {
    await handle.close();
  }
}

/** Makes the function that writes the copy: over the older file, and only if that is refused over the other. */
export function copyWriter(profileFolder: string): (entries: StoredEntries) => Promise<void> {
  const files = COPY_FILES.map((name) => join(profileFolder, name));
  const writtenAt = (file: string): number => readCopy(file)?.writtenAt ?? 0;
  files.sort((a, b) => writtenAt(a) - writtenAt(b));
  // Two copies of one moment, or one from before the clock was set back, must still tell which is newer.
  let latest = writtenAt(files[1]);
  return async (entries) => {
    const text = JSON.stringify(entries);
    latest = Math.max(Date.now(), Math.floor(latest) + 1);
    const [older, newer] = files;
    try {
      await writeThrough(older, text, latest);
      files.reverse();
    } catch {
      await writeThrough(newer, text, latest);
    }
  };
}

/** Puts back what the browser has lost, then follows every change. The page must be one of the game's origin. */
export async function keepStorageCopy(
  page: Remote,
  profileFolder: string,
  copy: StorageCopy | null,
): Promise<void> {
  if (copy && (copy.isNewer || (await evaluate(page, "localStorage.length")) === 0)) {
    await evaluate(
      page,
      `localStorage.clear(); for (const [key, value] of Object.entries(${JSON.stringify(copy.entries)})) localStorage.setItem(key, value);`,
    );
  }
  const entries = new Map(Object.entries((await evaluate(page, "({ ...localStorage })")) as StoredEntries));

  const writeCopy = copyWriter(profileFolder);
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
        await writeCopy(Object.fromEntries(entries));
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
