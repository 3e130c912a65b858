/** The four sliders of the audio card, kept between runs. */

import { clamp } from "../../core/numbers.js";
import { readSettingFields, storeSetting } from "../../core/settings.js";
import type { Volumes } from "../sound-records.js";

const KEY = "q71.audio.v1";
export const DEFAULT_VOLUMES: Readonly<Volumes> = { master: 1, effects: 1, voice: 0.8, music: 0.9 };

/** Only finite numbers count, held to 0 to 1; anything else in the store gives the defaults. */
export function storedVolumes(): Volumes {
  const volumes = { ...DEFAULT_VOLUMES };
  const stored = readSettingFields(KEY);
  for (const kind of Object.keys(volumes) as (keyof Volumes)[]) {
    const level = stored[kind];
    if (typeof level === "number" && Number.isFinite(level)) volumes[kind] = clamp(level, 0, 1);
  }
  return volumes;
}

/** Null forgets them. */
export function storeVolumes(volumes: Volumes | null): void {
  storeSetting(KEY, volumes && JSON.stringify(volumes));
}
