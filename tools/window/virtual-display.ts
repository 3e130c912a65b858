/** A screen in memory for machines without one, so that browsers there can draw and open windows. */

import { type ChildProcess, spawn } from "node:child_process";
import type { Readable } from "node:stream";

export interface VirtualDisplay {
  /** What `DISPLAY` must say. */
  name: string;
  close(): void;
}

/** Starts a screen of the given size; null when the machine has no program for it. */
export async function startVirtualDisplay(width = 1920, height = 1080): Promise<VirtualDisplay | null> {
  const server: ChildProcess = spawn(
    "Xvfb",
    ["-displayfd", "3", "-screen", "0", `${width}x${height}x24`, "-nolisten", "tcp"],
    { stdio: ["ignore", "ignore", "ignore", "pipe"] },
  );
  const number = await new Promise<string | null>((resolve) => {
    (server.stdio[3] as Readable).once("data", (data: Buffer) => resolve(data.toString().trim()));
    server.once("error", () => resolve(null));
    server.once("exit", () => resolve(null));
  });
  if (number === null) return null;
  return { name: `:${number}`, close: () => void server.kill() };
}
