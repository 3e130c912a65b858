/** Whether the player looks at the game: in a window that was put away nobody flies, and no scene is told. */

/** Of a full screen the browser doesn't say that it was put away: there only the keyboard has gone elsewhere. */
export function isWindowSeen(): boolean {
  const isFullscreen = matchMedia("(display-mode: fullscreen)").matches;
  return !document.hidden && (!isFullscreen || document.hasFocus());
}
