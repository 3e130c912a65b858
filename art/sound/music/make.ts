/** The eight tracks of the game, and the beats that pulse on its screens. */

import { writeMp3 } from "../common/files.js";
import { mix } from "./desk/mix.js";
import type { Track } from "./score/notation.js";

export const TRACKS = Array.from({ length: 8 }, (_, n) => `chill${n}`);

/** The kicks of a track: their second and strength. */
export interface Beats {
  hits: [second: number, strength: number][];
}

export async function makeTrack(name: string, file: string): Promise<Beats> {
  const { default: track }: { default: Track } = await import(`./tracks/${name}.js`);
  const { sound, kicks } = mix(track);
  writeMp3(file, sound, { kbits: 128, title: track.title });
  return { hits: kicks.map(({ time, strength }) => [Number(time.toFixed(3)), strength]) };
}
