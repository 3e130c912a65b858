/** The enemy jets at every heading, bank and pitch. */

import type { Texture } from "pixi.js";
import { type BankedAtlas, bankedAtlas, frameForCompass } from "./heading-atlas.js";

/** The enemy jets' sheets; null while not loaded. Their pitched ones are for flight in the canyon. */
const fighterAtlases: Record<FighterSheet, BankedAtlas | null> = {
  fighterSprites: null,
  interceptorSprites: null,
  fighterPitchSprites: null,
  interceptorPitchSprites: null,
};
type FighterSheet =
  "fighterSprites" | "interceptorSprites" | "fighterPitchSprites" | "interceptorPitchSprites";

/** Cuts one of the enemy jets' sheets and shows it under its name on the global object too. */
export function initFighterSprites(
  page: Texture,
  data: unknown,
  sheet: FighterSheet = "fighterSprites",
): void {
  fighterAtlases[sheet] = bankedAtlas(page, data);
  Object.assign(globalThis, { [sheet]: fighterAtlases[sheet] });
}

/** How an enemy jet lies in its picture. */
export interface FighterPose {
  isInterceptor: boolean;
  bank: "-45" | "0" | "45";
  /** Dropping into the canyon or climbing out of it: only a level one is seen so. */
  pitch: -5 | 0 | 5;
  /** Compass degrees. */
  heading: number;
}

/** The picture of an enemy jet; null while its sheet is not loaded. */
export function fighterPicture({
  isInterceptor,
  bank,
  pitch,
  heading,
}: Readonly<FighterPose>): Texture | null {
  const sheet = isInterceptor ? fighterAtlases.interceptorSprites : fighterAtlases.fighterSprites;
  const pitched = isInterceptor ? fighterAtlases.interceptorPitchSprites : fighterAtlases.fighterPitchSprites;
  const isPitched = pitched !== null && pitch !== 0 && bank === "0";
  const frames = isPitched ? pitched.banks[pitch > 0 ? "+5" : "-5"] : sheet?.banks[bank];
  return frames ? frames[frameForCompass(heading, frames.length)].tex : null;
}
