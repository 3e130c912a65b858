/**
 * One running copy for each profile folder, since the saves can be held open by one program only. The copy that
 * holds the place listens; a second one finds it, tells it to come forward and ends.
 */

import { createHash, randomBytes } from "node:crypto";
import { mkdirSync, readlinkSync, rmdirSync, rmSync, symlinkSync, unlinkSync } from "node:fs";
import { connect, createServer, type Server } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";

const MAX_TRIES = 100;

function listen(address: string, onSecondStart: () => void): Promise<Server> {
  return new Promise((resolve, reject) => {
    const server = createServer((socket) => {
      socket.on("error", () => socket.destroy());
      socket.end("here");
      onSecondStart();
    });
    server.once("error", reject);
    server.listen(address, () => resolve(server));
  });
}

/** True when a living copy answers, which also brings it forward. */
function answers(address: string): Promise<boolean> {
  return new Promise((resolve) => {
    const socket = connect(address);
    socket.once("data", () => {
      socket.destroy();
      resolve(true);
    });
    socket.once("error", () => resolve(false));
    socket.once("close", () => resolve(false));
  });
}

/**
 * A named pipe can be held once and goes with its program, so it is the place itself. Windows means one folder by a
 * path in capitals and in small letters.
 */
async function takeNamedPipe(profileFolder: string, onSecondStart: () => void): Promise<Server | null> {
  const name = createHash("sha256").update(profileFolder.toLowerCase()).digest("hex").slice(0, 32);
  const address = `\\\\.\\pipe\\kestrovar-${name}`;
  for (let tries = 0; tries < MAX_TRIES; tries++) {
    try {
      return await listen(address, onSecondStart);
    } catch {
      if (await answers(address)) return null;
    }
  }
  throw new Error("The game already runs with an administrator's rights. Close it there first.");
}

/**
 * Elsewhere the place is a link to the holder's socket, which only one copy can make. A link whose socket does not
 * answer was left by a copy that died; whoever can make a marker named after it may remove it, after a second look.
 */
async function takeLink(profileFolder: string, onSecondStart: () => void): Promise<Server | null> {
  // Socket paths are short by law of the system, so they don't lie in the profile folder.
  const socketPath = join(tmpdir(), `kestrovar-${randomBytes(8).toString("hex")}`);
  const link = join(profileFolder, "instance");
  const server = await listen(socketPath, onSecondStart);
  for (let tries = 0; tries < MAX_TRIES; tries++) {
    try {
      symlinkSync(socketPath, link);
      return server;
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== "EEXIST") throw error;
    }
    const holder = holderOf(link);
    if (holder === null) continue;
    if (await answers(holder)) {
      server.close();
      return null;
    }
    removeDeadLink(link, holder);
  }
  server.close();
  return null;
}

function holderOf(link: string): string | null {
  try {
    return readlinkSync(link);
  } catch {
    return null;
  }
}

function removeDeadLink(link: string, holder: string): void {
  const marker = `${holder}.removing`;
  try {
    mkdirSync(marker);
  } catch {
    return; // Another copy is at it.
  }
  try {
    if (holderOf(link) === holder) {
      unlinkSync(link);
      rmSync(holder, { force: true });
    }
  } finally {
    rmdirSync(marker);
  }
}

/** Takes the place of the one running copy; null when a living copy has it, which then comes forward. */
export async function takeInstance(
  profileFolder: string,
  onSecondStart: () => void,
): Promise<{ release(): void } | null> {
  mkdirSync(profileFolder, { recursive: true });
  const isWindows = process.platform === "win32";
  const take = isWindows ? takeNamedPipe : takeLink;
  const server = await take(profileFolder, onSecondStart);
  if (!server) return null;
  server.unref();
  return {
    release() {
      if (!isWindows) rmSync(join(profileFolder, "instance"), { force: true });
      server.close();
    },
  };
}
