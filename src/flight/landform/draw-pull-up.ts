/** The warning before the mountain wall: flashing words and a two-note tone. */

import { Text } from "pixi.js";
import { audio } from "../../audio/index.js";
import { isGameRunning } from "../../core/run-flags.js";
import { MONO_FONT } from "../../core/screen/fonts.js";
import { uiLayer } from "../../core/screen/layers.js";
import { app, uiScale } from "../../core/screen/renderer.js";
import { warTime } from "../../core/time/clock.js";
import { gcas } from "./wall-flight.js";

const FLASH_MS = 250;
const TONE_EVERY_MS = 500;

let warning: Text | null = null;
let lastToneAt = Number.NEGATIVE_INFINITY;

function warningText(): Text {
  if (!warning || warning.destroyed) {
    warning = new Text({
      text: "",
      anchor: 0.5,
      style: {
        fontFamily: MONO_FONT,
        fontWeight: "bold",
        fontSize: 34,
        fill: 0xff3020,
        stroke: { color: 0x000000, width: 4 },
      },
    });
  }
  const top = uiLayer.children.length - 1;
  if (uiLayer.children[top] !== warning) uiLayer.addChild(warning);
  return warning;
}

function soundTone(): void {
  if (warTime() - lastToneAt <= TONE_EVERY_MS) return;
  lastToneAt = warTime();
  audio.playPullUp();
}

export function drawPullUp(): void {
  // A sortie left in front of the wall takes its warning with it.
  if (!gcas.warns || !isGameRunning) {
    if (warning) warning.visible = false;
    return;
  }
  const text = warningText();
  text.text = gcas.isActive ? "AUTO GCAS" : "PULL UP";
  text.visible = Math.floor(warTime() / FLASH_MS) % 2 === 0;
  text.position.set(app.screen.width / 2 / uiScale(), (app.screen.height * 0.36) / uiScale());
  soundTone();
}
