/** Menus that others already call and nobody has built yet. Each does what lets the game go on. */

import type { GameState } from "../core/game-state.js";
import type { DifficultyName } from "../core/weapon-constants.js";

export interface MenuOptions {
  /** Loads a picked save at the difficulty chosen on the Resume card. */
  resume(data: GameState, difficulty: DifficultyName): void;
}
export function initMenu(_options: MenuOptions): void {}
/** The card on which the menu rests. */
export function closeMenuCards(): void {}
export function newGameDifficulty(): DifficultyName {
  return "ensign";
}
/** Asks whether the player means it; nobody asks yet. */
export function confirmAce(start: () => void): void {
  start();
}
/** The controller's picture with its default layout, as markup. */
export function padDiagram(): string {
  return "";
}
export function renderWiki(): void {}
export function showWikiArticle(_name: string): void {}
