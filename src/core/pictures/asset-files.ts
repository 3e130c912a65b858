/** Fetches the game's pictures and data files. An error always names the file that is missing or broken. */

import { ImageSource, Texture } from "pixi.js";
import { app } from "../screen/renderer.js";
import { decodePicture } from "./picture-decoder.js";
import type { PictureOrder } from "./picture-worker.js";

/** Where the load reads from; a test can read the same files without a browser. */
export interface AssetFiles {
  /** `isSharp`: drawn at its own size or larger, so that no screen can do with less of it. */
  picture(path: string, isSharp?: boolean): Promise<Texture>;
  data<T>(path: string): Promise<T>;
  /** The address that fetches a file anew instead of taking it from a cache. */
  address(path: string): string;
}

/** The game folder as the page sees it, each file fetched under one stamp. */
export function servedFiles(stamp: number): AssetFiles {
  const address = (path: string): string => `${path}?v=${stamp}`;
  const fetchFile = async (path: string): Promise<Response> => {
    const answer = await fetch(address(path));
    if (!answer.ok) throw new Error(`${path} is missing (${answer.status})`);
    return answer;
  };
  return {
    address,
    async picture(path, isSharp = false) {
      // Asked for a blob, the browser would put a large file on the disk first, which may be full.
      const file = new Blob([await (await fetchFile(path)).arrayBuffer()]);
      const scale = isSharp ? FULL_SIZE : displayScale();
      try {
        return makeTexture(path, await decodePicture({ file, ...scale }), scale.kept / scale.of);
      } catch (cause) {
        throw new Error(`${path} cannot be read`, { cause });
      }
    },
    async data<T>(path: string): Promise<T> {
      const answer = await fetchFile(path);
      try {
        return (await answer.json()) as T;
      } catch (cause) {
        throw new Error(`${path} cannot be read`, { cause });
      }
    },
  };
}

/** How much of a picture is kept, each way. */
type PictureScale = Omit<PictureOrder, "file">;

const FULL_SIZE: PictureScale = { kept: 1, of: 1 };
/** By the lines of the game's picture. The sheets are painted for 2160; half of each way is a quarter of the memory. */
const SMALLER_SIZES: readonly (readonly [lines: number, scale: PictureScale])[] = [
  [1440, { kept: 1, of: 2 }],
  [1800, { kept: 3, of: 4 }],
];

/** The size at which a display of so many pixels needs the sheets. The game fills it with a picture of 16:9 between bars. */
export function sheetScale(width: number, height: number): PictureScale {
  // A scaled display counts in pixels of its own, rounded.
  const lines = Math.floor(Math.min(height, (width * 9) / 16));
  return SMALLER_SIZES.find(([most]) => lines <= most)?.[1] ?? FULL_SIZE;
}

function displayScale(): PictureScale {
  const width = Math.max(screen.width, innerWidth);
  const height = Math.max(screen.height, innerHeight);
  return sheetScale(width * devicePixelRatio, height * devicePixelRatio);
}

/** Pictures painted at twice the size that their frames are counted in carry this mark in their names. */
const DOUBLE_SIZE = "@2x";

/**
 * Puts a picture on the graphics card at once and for the whole run: the first explosion of a sortie must not wait for
 * it. Nothing stays of it in the page's own memory. `resolution` says how many of the bitmap's pixels stand for one of
 * the file's, each way.
 */
function makeTexture(path: string, bitmap: ImageBitmap, resolution: number): Texture {
  const source = new ImageSource({
    resource: bitmap,
    resolution: path.includes(DOUBLE_SIZE) ? 2 * resolution : resolution,
    // Distant sprites flicker without them.
    autoGenerateMipmaps: true,
  });
  // Its constructor turns this on whatever the options say, and a sheet that is let go cannot come back.
  source.autoGarbageCollect = false;
  app.renderer.texture.initSource(source);
  bitmap.close();
  return new Texture({ source, label: path });
}

/** A set of numbered pictures, fetched at once: `path` gives the address of page i. */
export function loadPages(
  files: AssetFiles,
  pages: number,
  path: (page: number) => string,
): Promise<Texture[]> {
  return Promise.all(Array.from({ length: pages }, (_, page) => files.picture(path(page))));
}
