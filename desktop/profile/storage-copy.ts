/**
 * The shell's copy of the page's storage on the disk: two files that are written in turn. So one of them is whole at
 * every moment, and no virus scanner that holds the other can make an old save come back over a newer one.
 */

import { readFileSync, statSync } from "node:fs";
import { open, utimes } from "node:fs/promises";
import { join } from "node:path";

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

/** What the system says of a file that another program holds, or that is another user's. */
const REFUSALS: ReadonlySet<string | undefined> = new Set(["EACCES", "EPERM", "EBUSY", "EISDIR"]);

/** No room for a file, or none for this user. */
export function isDiskFull({ code }: NodeJS.ErrnoException): boolean {
  return code === "ENOSPC" || code === "EDQUOT";
}

/** Writes a text to the disk itself; false when the file may not be opened, and is as it was. */
async function writeThrough(file: string, text: string, writtenAt: number): Promise<boolean> {
  const handle = await open(file, "w").catch((error: NodeJS.ErrnoException) => {
    if (REFUSALS.has(error.code)) return null;
    throw error;
  });
  if (!handle) return false;
  try {
    await handle.writeFile(text);
    await handle.utimes(writtenAt / 1000, writtenAt / 1000);
    await handle.sync();
  } finally {
    await handle.close();
  }
  return true;
}

export interface CopyWriter {
  write(entries: StoredEntries): Promise<void>;
  /** Makes the last whole copy count as newer than all that the browser has stored until now. */
  vouch(): Promise<void>;
}

/**
 * Writes over the older file, and over the other only if that one may not be opened. On a full disk the older one is
 * lost: the newer is then all that the player has, and stays.
 */
export function copyWriter(profileFolder: string): CopyWriter {
  const files = COPY_FILES.map((name) => join(profileFolder, name));
  const writtenAt = (file: string): number => readCopy(file)?.writtenAt ?? 0;
  files.sort((a, b) => writtenAt(a) - writtenAt(b));
  // Two copies of one moment, or one from before the clock was set back, must still tell which is newer.
  let latest = writtenAt(files[1]);
  const nextTime = (): number => {
    latest = Math.max(Date.now(), Math.floor(latest) + 1);
    return latest;
  };
  return {
    async write(entries) {
      const text = JSON.stringify(entries);
      const time = nextTime();
      const [older, newer] = files;
      if (await writeThrough(older, text, time)) files.reverse();
      else if (!(await writeThrough(newer, text, time))) throw new Error(`${newer} may not be written`);
    },
    async vouch() {
      const time = nextTime() / 1000;
      await utimes(files[1], time, time);
    },
  };
}
