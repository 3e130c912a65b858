/**
 * Keys that belong to the window, not to the game: they are caught in the page before the game's own code sees
 * them. All shortcuts of the browser are switched off, since F5 or Ctrl+W would end a sortie.
 */

import type { Remote } from "../browser/remote-control.js";

export type WindowKey = "fullscreen" | "capture" | "developer-tools";

/** A JavaScript world of the shell's own beside the game's; neither sees the other. */
const WORLD = "shell";
const BINDING = "tellShell";

const SCRIPT = `
  const EDITING_KEYS = "acvxyz";
  addEventListener("keydown", (event) => {
    const { key, ctrlKey, altKey, metaKey, shiftKey } = event;
    const ctrlOnly = ctrlKey && !altKey && !metaKey;
    if (key === "F11" || (key === "Enter" && altKey)) {
      event.preventDefault();
      event.stopImmediatePropagation();
      if (!event.repeat) ${BINDING}("fullscreen");
      return;
    }
    if (key === "F9" && !ctrlKey && !altKey && !event.repeat) ${BINDING}("capture");
    if (key.toLowerCase() === "i" && ctrlOnly && shiftKey) ${BINDING}("developer-tools");

    const closesWindow = key === "F4" && altKey;
    const edits = ctrlOnly && !shiftKey && EDITING_KEYS.includes(key.toLowerCase());
    const types = event.getModifierState("AltGraph");
    const isShortcut = /^F\\d+$/.test(key) || (key === "Escape" && shiftKey) || ctrlKey || altKey || metaKey;
    if (isShortcut && !closesWindow && !edits && !types) event.preventDefault();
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
  await page.send("Page.addScriptToEvaluateOnNewDocument", { worldName: WORLD, source: SCRIPT });
}
