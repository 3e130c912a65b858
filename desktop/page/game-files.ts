/** Serves the game folder's files: which file a path means, and the answer to one request for it. */

import { createReadStream, type Stats } from "node:fs";
import { stat } from "node:fs/promises";
import type { IncomingMessage, ServerResponse } from "node:http";
import { extname, join, normalize, sep } from "node:path";

const CONTENT_TYPES: Readonly<Record<string, string>> = {
  ".html": "text/html",
  ".js": "text/javascript",
  ".mjs": "text/javascript",
  ".css": "text/css",
  ".json": "application/json",
  ".map": "application/json",
  ".csv": "text/csv",
  ".png": "image/png",
  ".jpg": "image/jpeg",
  ".jpeg": "image/jpeg",
  ".webp": "image/webp",
  ".svg": "image/svg+xml",
  ".glb": "model/gltf-binary",
  ".mp3": "audio/mpeg",
  ".webm": "video/webm",
  ".mp4": "video/mp4",
  ".wasm": "application/wasm",
};

/** The renderer libraries that the page asks for under `/vendor/`; their copies lie in the shell's folder. */
const LIBRARIES: ReadonlySet<string> = new Set(["pixi", "three"]);

/** The file that a URL's path means, or null when it lies outside the game folder or cannot be a file's name. */
export function resolveGameFile(gameFolder: string, urlPath: string): string | null {
  let path: string;
  try {
    path = decodeURIComponent(urlPath);
  } catch {
    return null;
  }
  if (path.includes("\0")) return null;
  if (path === "" || path === "/") path = "/index.html";

  let base = normalize(gameFolder);
  const library = /^\/vendor\/(\w+)\/(.*)$/s.exec(path);
  if (library && LIBRARIES.has(library[1])) {
    base = join(gameFolder, "desktop", "vendor", library[1]);
    path = library[2];
  }
  if (base.endsWith(sep)) base = base.slice(0, -1);
  const file = join(base, path);
  return file === base || file.startsWith(base + sep) ? file : null;
}

/** The bytes that a Range header asks for: first and last, "none" when there are none, null for the whole file. */
export function requestedRange(header: string | undefined, size: number): [number, number] | "none" | null {
  const match = /^bytes=(\d*)-(\d*)$/.exec(header ?? "");
  if (!match || (match[1] === "" && match[2] === "")) return null;
  const [first, last] = [match[1], match[2]];
  const start = first === "" ? Math.max(0, size - Number(last)) : Number(first);
  const end = first !== "" && last !== "" ? Math.min(Number(last), size - 1) : size - 1;
  return start > end || start >= size ? "none" : [start, end];
}

/** Answers one request with the file that its path means, in chunks and never from a cache. */
export async function serveGameFile(
  gameFolder: string,
  urlPath: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const file = resolveGameFile(gameFolder, urlPath);
  const stats: Stats | null = file === null ? null : await stat(file).catch(() => null);
  if (file === null || !stats?.isFile()) {
    response.writeHead(404, { "Content-Type": "text/plain" }).end("Not found");
    return;
  }

  const type = CONTENT_TYPES[extname(file).toLowerCase()] ?? "application/octet-stream";
  response.setHeader("Content-Type", type);
  response.setHeader("Cache-Control", "no-cache");
  response.setHeader("Accept-Ranges", "bytes");
  if (request.method === "HEAD") {
    response.writeHead(200, { "Content-Length": stats.size }).end();
    return;
  }

  const range = requestedRange(request.headers.range, stats.size);
  if (range === "none") {
    response.writeHead(416, { "Content-Range": `bytes */${stats.size}` }).end();
    return;
  }
  const [start, end] = range ?? [0, stats.size - 1];
  response.writeHead(range ? 206 : 200, {
    "Content-Length": end - start + 1,
    ...(range && { "Content-Range": `bytes ${start}-${end}/${stats.size}` }),
  });
  if (stats.size === 0) {
    response.end();
    return;
  }
  const body = createReadStream(file, { start, end });
  body.on("error", () => response.destroy());
  response.on("close", () => body.destroy());
  body.pipe(response);
}
