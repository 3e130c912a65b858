/** Fetches the game's pictures and data files. An error always names the file that is missing or broken. */

import { Assets, type Texture } from "pixi.js";
import { app } from "../renderer.js";

/** Where the load reads from; a test can read the same files without a browser. */
export interface AssetFiles {
  picture(path: string): Promise<Texture>;
  data<T>(path: string): Promise<T>;
  /** The address that fetches a file anew instead of taking it from a cache. */
  address(path: string): string;
}

/** The game folder as the page sees it, each file fetched under one stamp. */
export function servedFiles(stamp: number): AssetFiles {
  const address = (path: string): string => `${path}?v=${stamp}`;
  return {
    address,
    async picture(path) {
      try {
        const picture = await Assets.load<Texture>({ src: address(path), data: PICTURE_OPTIONS });
        picture.label = path;
        // On the graphics card before the menu opens: the first explosion of a sortie must not wait for its pictures.
        app.renderer.texture.initSource(picture.source);
        return picture;
      } catch (cause) {
        throw new Error(`${path} is missing or cannot be read`, { cause });
      }
    },
    async data<T>(path: string): Promise<T> {
      const answer = await fetch(address(path));
      if (!answer.ok) throw new Error(`${path} is missing (${answer.status})`);
      try {
        return (await answer.json()) as T;
      } catch (cause) {
        throw new Error(`${path} cannot be read`, { cause });
      }
    },
  };
}

/**
 * Sprites are drawn at a quarter of their size and less on smaller screens, where they flicker without mipmaps.
 * They stay on the graphics card for the whole run.
 */
const PICTURE_OPTIONS = { autoGenerateMipmaps: true, autoGarbageCollect: false } as const;

/** A set of numbered pictures, fetched at once: `path` gives the address of page i. */
export function loadPages(
  files: AssetFiles,
  pages: number,
  path: (page: number) => string,
): Promise<Texture[]> {
  return Promise.all(Array.from({ length: pages }, (_, page) => files.picture(path(page))));
}
