/** The tanker's pictures: every heading at a few banks, positive ones with the right wing down. */

import type { Texture } from "pixi.js";
import { clamp } from "../../core/numbers.js";
import {
  type AtlasFrame,
  type BankedAtlas,
  bankedAtlas,
  turnsTo,
} from "../../core/pictures/heading-atlas.js";
import { type ProbePoints, setProbePoints } from "./probe.js";

const BANK_STEP = 10;
const MOST_BANK = 20;

let atlas: BankedAtlas | null = null;

/** `sprites/mq25-data.json`, and `sprites/q71-probe.json` for those who take fuel from it. */
export function initTankerSprites(page: Texture | null, data: unknown, probe: ProbePoints | null): void {
  if (page) atlas = bankedAtlas(page, data);
  setProbePoints(probe);
}

export const isTankerLoaded = (): boolean => atlas !== null;

/** The two pictures on either side of a heading, and how far it is from the first to the second. */
export interface TankerPicture {
  first: AtlasFrame;
  second: AtlasFrame;
  share: number;
}

export function tankerPicture(heading: number, bank: number): TankerPicture | null {
  if (!atlas) return null;
  const { headings, banks } = atlas;
  // Half way between two banks the gentler one to the left, the harder one to the right: the lower number.
  const shown = clamp(Math.ceil(bank / BANK_STEP - 0.5) * BANK_STEP, -MOST_BANK, MOST_BANK);
  const frames = banks[String(shown + 0)];
  const turns = turnsTo(heading - 90) * headings;
  const before = Math.floor(turns);
  const at = (frame: number): AtlasFrame => frames[((frame % headings) + headings) % headings];
  return { first: at(before), second: at(before + 1), share: turns - before };
}
