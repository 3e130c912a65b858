/** The four sliders of the audio card, kept between runs. */

import { clamp } from "../../core/numbers.js";
import type { Volumes } from "../sound-records.js";

const KEY = "q71.audio.v1";
export const DEFAULT_VOLUMES: Readonly<Volumes> = { master: 1, effects: 1, voice: 0.8, music: 0.9 };

/** Only finite numbers count, held to 0 to 1; anything else in the store gives the defaults. */
export function storedVolumes(): Volumes {
  const volumes = { ...DEFAULT_VOLUMES };
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(KEY) ?? "{}");
    for (const kind of Object.keys(volumes) as (keyof Volumes)[]) {
      const level = (stored as Partial<Volumes> | null)?.[kind];
      if (typeof level === "number" && Number.isFinite(level)) volumes[kind] = clamp(level, 0, 1);
    }
  } catch {
    // A store that cannot be read leaves the defaults.
  }
  return volumes;
}

/** Null forgets them. A full store costs only the setting. */
export function storeVolumes(volumes: Volumes | null): void {
  try {
    if (volumes) localStorage.setItem(KEY, JSON.stringify(volumes));
    else localStorage.removeItem(KEY);
  } catch {
    // The levels hold for this run.
  }
}
