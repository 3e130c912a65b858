/** The game's pictures, sounds and tables come while the player reads the main menu. A campaign begins once they are here. */

/** Without a menu, as in scripted flights, everything is loaded before the first campaign. */
let loaded: Promise<void> = Promise.resolve();

/** A load that fails ends the game with a page of its own, so that nobody who waits here need go on. */
export function loadBehindMenu(load: Promise<void>): void {
  loaded = load.catch(() => new Promise<never>(() => {}));
}

export function gameLoaded(): Promise<void> {
  return loaded;
}
