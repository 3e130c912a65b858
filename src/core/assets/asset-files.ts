/** Fetches the game's pictures and data files. An error always names the file that is missing or broken. */

import { ImageSource, Texture } from "pixi.js";
import { app } from "../renderer.js";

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
  const takeTurn = turnTaker(PICTURES_AT_ONCE);
  return {
    address,
    picture: (path, isSharp = false) =>
      takeTurn(async () => {
        const file = await (await fetchFile(path)).blob();
        try {
          return makeTexture(path, await decode(file, !isSharp && isSmallScreen()));
        } catch (cause) {
          throw new Error(`${path} cannot be read`, { cause });
        }
      }),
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

/** A decoded sheet takes up to 116 MB until it is on the graphics card. */
const PICTURES_AT_ONCE = 6;

/** Runs work as it comes, but only so much of it at a time; the rest waits in line. */
function turnTaker(atOnce: number): <Result>(work: () => Promise<Result>) => Promise<Result> {
  const waiting: (() => void)[] = [];
  let running = 0;
  return async (work) => {
    if (running === atOnce) await new Promise<void>((go) => waiting.push(go));
    else running++;
    try {
      return await work();
    } finally {
      const next = waiting.shift();
      if (next) next();
      else running--;
    }
  };
}

/** Screens up to this many lines show no sprite sheet at more than half its size. */
const SMALL_SCREEN_LINES = 1440;

/** The sheets are painted for 2160 lines; half of each way is a quarter of the memory. */
function isSmallScreen(): boolean {
  return Math.max(screen.height, innerHeight) * devicePixelRatio <= SMALL_SCREEN_LINES;
}

/** A decoded picture and how many of its pixels stand for one of the file's. */
interface Decoded {
  bitmap: ImageBitmap;
  resolution: number;
}

async function decode(file: Blob, isHalved: boolean): Promise<Decoded> {
  const full = await createImageBitmap(file);
  if (!isHalved) return { bitmap: full, resolution: 1 };
  // An odd edge gets a clear pixel more, so that every frame keeps its place.
  const width = Math.ceil(full.width / 2);
  const height = Math.ceil(full.height / 2);
  const bitmap = await createImageBitmap(full, 0, 0, 2 * width, 2 * height, {
    resizeWidth: width,
    resizeHeight: height,
    resizeQuality: "medium",
  });
  full.close();
  return { bitmap, resolution: 0.5 };
}

/** Pictures painted at twice the size that their frames are counted in carry this mark in their names. */
const DOUBLE_SIZE = "@2x";

/**
 * Puts a picture on the graphics card at once and for the whole run: the first explosion of a sortie must not wait
 * for it. Nothing stays of it in the page's own memory. Distant sprites flicker without mipmaps.
 */
function makeTexture(path: string, { bitmap, resolution }: Decoded): Texture {
  const source = new ImageSource({
    resource: bitmap,
    resolution: path.includes(DOUBLE_SIZE) ? 2 * resolution : resolution,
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
