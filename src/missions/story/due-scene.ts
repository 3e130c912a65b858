/** Which scene is due: the N-th after the N-th sector of a mission, and its last one when every sector is secured. */

import { type GameState, gameState } from "../../core/campaign/game-state.js";
import { missionRank } from "../../core/campaign/mission.js";
import { theaterManager } from "../../theatre/index.js";
import type { SceneLine } from "./scene-table.js";

export interface DueScene {
  number: number;
  lines: readonly SceneLine[];
  /** It ends the mission. */
  isLast: boolean;
}

/** A save from before the scenes holds no list of them; those up to here count as seen. */
const MOST_SCENES = 10;

/** The scene of a mission that plays now; null when there is none, or when it has been seen. */
export function dueScene(scenes: ReadonlyMap<number, SceneLine[]> | undefined): DueScene | null {
  if (!scenes?.size) return null;
  const secured = missionRank();
  const sectors = theaterManager.islands.filter(({ name }) => name).length;
  const last = Math.max(...scenes.keys());
  const isLast = sectors > 0 && gameState.sectorsSecured.length >= sectors;
  // A small theatre is won before its tenth sector, a large one not yet with it.
  const number = isLast ? last : secured;
  const lines = scenes.get(number);
  if (!lines || gameState.scenesSeen?.includes(number) || (number === last && !isLast)) return null;
  return { number, lines, isLast };
}

/** Gives a save from before the scenes its list of scenes seen, so that it plays none that it is past. */
export function sceneSaveDefaults(save: Partial<GameState>): void {
  if (Array.isArray(save.scenesSeen)) return;
  const secured = Math.min(save.sectorsSecured?.length ?? 0, MOST_SCENES);
  save.scenesSeen = Array.from({ length: secured + 1 }, (_, scene) => scene);
}
