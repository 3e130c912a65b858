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
/** The tone's two notes (Hz) and its course in seconds. */
const HIGH_NOTE = 900;
const LOW_NOTE = 700;
const SILENCE = 0.0001;
const LOUDNESS = 0.12;

let warning: Text | null = null;
let lastToneAt = 0;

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

function playTone(): void {
  const { ctx, masterGain } = audio;
  if (!ctx || !masterGain || warTime() - lastToneAt <= TONE_EVERY_MS) return;
  lastToneAt = warTime();
  const start = ctx.currentTime;
  const note = ctx.createOscillator();
  note.type = "square";
  note.frequency.setValueAtTime(HIGH_NOTE, start);
  note.frequency.setValueAtTime(LOW_NOTE, start + 0.12);
  const level = ctx.createGain();
  level.gain.setValueAtTime(SILENCE, start);
  level.gain.exponentialRampToValueAtTime(LOUDNESS, start + 0.01);
  level.gain.exponentialRampToValueAtTime(SILENCE, start + 0.24);
  note.connect(level).connect(masterGain);
  note.start(start);
  note.stop(start + 0.26);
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
  playTone();
}
