/** Tells a player why the game cannot start, instead of leaving a title screen without a menu. */

import { pageElement } from "../core/screen/page.js";

export function showBootFailure(error: unknown): void {
  console.error("The game cannot start:", error);
  const hasWebGL = document.createElement("canvas").getContext("webgl2") !== null;
  pageElement("bootFailureReason").textContent = hasWebGL
    ? `${(error as Error).message}.`
    : "This computer offers the game no WebGL 2, with which it draws. An update of the graphics driver or the browser may help.";
  pageElement("bootFailure").hidden = false;
}
