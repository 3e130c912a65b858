/**
 * The player's saves live in the page's storage, which the browser writes to the disk late: a power cut or a crash
 * of the browser could cost minutes of them, and a browser in private mode forgets all of them at its end. So the
 * shell keeps a copy of its own, written anew at each change, and puts back what the browser has lost.
 */

import type { Remote } from "../browser/remote-control.js";
import { evaluate } from "../page/game-page.js";
import { copyWriter, isDiskFull, type StorageCopy, type StoredEntries } from "./storage-copy.js";

/** A copy that could not be written is tried again this often, ms. */
const TRY_AGAIN = 10_000;

type FailureHandler = (error: NodeJS.ErrnoException) => void;

/** The player knows already. */
const silently: FailureHandler = () => undefined;

export interface StorageKeeper {
  /** To be called once the browser has ended: what could not be written before is, if there is room by now. */
  finish(): Promise<void>;
}

const BLOCKED_STORAGE =
  "The browser may not keep the game's saves: this computer's rules forbid cookies or plain addresses. Have them allowed for game.localhost, or name another browser in Q71_BROWSER.";

async function readStorage(page: Remote): Promise<StoredEntries> {
  try {
    return (await evaluate(page, "({ ...localStorage })")) as StoredEntries;
  } catch (error) {
    throw (error as Error).message.includes("SecurityError") ? new Error(BLOCKED_STORAGE) : error;
  }
}

async function putBack(page: Remote, { entries, isNewer }: StorageCopy): Promise<void> {
  if (!isNewer && Object.keys(await readStorage(page)).length > 0) return;
  await evaluate(
    page,
    `localStorage.clear(); for (const [key, value] of Object.entries(${JSON.stringify(entries)})) localStorage.setItem(key, value);`,
  );
}

/** Calls back with every change, and all that is stored. */
async function followStorage(page: Remote, onChange: (entries: StoredEntries) => void): Promise<void> {
  const entries = new Map(Object.entries(await readStorage(page)));
  const follow = (storage: { isLocalStorage: boolean }, change: () => void): void => {
    if (!storage.isLocalStorage) return;
    change();
    onChange(Object.fromEntries(entries));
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
  onChange(Object.fromEntries(entries));
}

/**
 * Puts back what the browser has lost, then follows every change; `onFailure` is told of each that could not be written.
 * The page must be one of the game's origin.
 */
export async function keepStorage(
  page: Remote,
  profileFolder: string,
  copy: StorageCopy | null,
  onFailure: FailureHandler,
): Promise<StorageKeeper> {
  if (copy) await putBack(page, copy);
  const writer = copyWriter(profileFolder);
  /** What has changed since the last write; null when all is on the disk. */
  let waiting: StoredEntries | null = null;
  let writing: Promise<void> | null = null;
  /** On a full disk the browser's own storage suffers, too: from then on the copy is the one to believe. */
  let wasFull = false;

  /** Writes until nothing waits, or it fails. */
  const write = async (onError: FailureHandler): Promise<void> => {
    while (waiting) {
      const entries = waiting;
      waiting = null;
      try {
        await writer.write(entries);
      } catch (error) {
        wasFull ||= isDiskFull(error as NodeJS.ErrnoException);
        waiting ??= entries;
        return onError(error as NodeJS.ErrnoException);
      }
    }
  };
  /** One write at a time; changes that come meanwhile are in the next. */
  const start = (onError: FailureHandler): void => {
    writing ??= write(onError).finally(() => {
      writing = null;
    });
  };

  await followStorage(page, (entries) => {
    waiting = entries;
    start(onFailure);
  });
  const trying = setInterval(() => start(silently), TRY_AGAIN);
  trying.unref();

  return {
    async finish() {
      clearInterval(trying);
      await writing;
      await write(silently);
      if (wasFull) await writer.vouch().catch(() => undefined);
    },
  };
}
