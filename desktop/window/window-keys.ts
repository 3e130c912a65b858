/**
 * Keys that belong to the window, not to the game: they are caught in the page before the game's own code sees
 * them. All shortcuts of the browser are switched off, since F5 or Ctrl+W would end a sortie.
 */

import type { Remote } from "../browser/remote-control.js";

export type WindowKey = "fullscreen" | "capture" | "developer-tools";

/** What of a key press decides whose it is. */
export type KeyPress = Pick<
  KeyboardEvent,
  "key" | "ctrlKey" | "altKey" | "metaKey" | "shiftKey" | "getModifierState"
>;

/**
 * Whose a key is: the shell's, "nobody's" (a shortcut of the browser, which is switched off), or null for the player's
 * own. Command keys edit texts and hide or leave programs on a Mac, and the option key types letters there.
 */
export function keyOwner(event: KeyPress, isMac: boolean): WindowKey | "nobody" | null {
  const { key, ctrlKey, altKey, metaKey, shiftKey } = event;
  const letter = key.toLowerCase();
  const only = (wanted: boolean, other: boolean): boolean => wanted && !other && !altKey;
  const isMacFullscreen = isMac && letter === "f" && ctrlKey && metaKey;
  if (key === "F11" || (key === "Enter" && altKey) || isMacFullscreen) return "fullscreen";
  if (key === "F9" && !ctrlKey && !altKey) return "capture";
  if (letter === "i" && shiftKey && only(ctrlKey, metaKey)) return "developer-tools";

  if (key === "F4" && altKey && !isMac) return null;
  const isCommand = isMac ? only(metaKey, ctrlKey) : only(ctrlKey, metaKey);
  if (isCommand && !shiftKey && (isMac ? "acvxyzqhm" : "acvxyz").includes(letter)) return null;
  const types =
    event.getModifierState("AltGraph") || (isMac && altKey && !ctrlKey && !metaKey && key.length === 1);
  if (types) return null;
  const isShortcut = /^F\d+$/.test(key) || (key === "Escape" && shiftKey) || ctrlKey || altKey || metaKey;
  return isShortcut ? "nobody" : null;
}

/** A JavaScript world of the shell's own beside the game's; neither sees the other. */
const WORLD = "shell";
const BINDING = "tellShell";

/** The shell's share in the page; `keyOwner` goes there as text. */
const script = (isMac: boolean): string => `
  const keyOwner = ${keyOwner};
  addEventListener("keydown", (event) => {
    const owner = keyOwner(event, ${isMac});
    if (owner === null) return;
    event.preventDefault();
    if (owner === "fullscreen") event.stopImmediatePropagation();
    if (owner !== "nobody" && !event.repeat) ${BINDING}(owner);
  }, true);
  for (const event of ["contextmenu", "dragover", "drop"])
    addEventListener(event, (happening) => happening.preventDefault(), true);
  addEventListener("wheel", (event) => event.ctrlKey && event.preventDefault(), { capture: true, passive: false });
  // The mouse's back and forward buttons would leave the game.
  for (const event of ["mousedown", "mouseup"])
    addEventListener(event, (happening) => happening.button > 2 && happening.preventDefault(), true);
`;

export async function catchWindowKeys(page: Remote, handle: (key: WindowKey) => void): Promise<void> {
  page.on("Runtime.bindingCalled", ({ name, payload }) => {
    if (name === BINDING) handle(payload as WindowKey);
  });
  await page.send("Runtime.addBinding", { name: BINDING, executionContextName: WORLD });
  await page.send("Page.addScriptToEvaluateOnNewDocument", {
    worldName: WORLD,
    source: script(process.platform === "darwin"),
  });
}
