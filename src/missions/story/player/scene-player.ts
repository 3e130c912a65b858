/**
 * Plays one scene over the whole window. The room is seen alone first; then line follows line, each with its card and its
 * voice; then the black comes, and behind it whatever the campaign goes on with.
 */

import { audio } from "../../../audio/index.js";
import { isAllBlack, liftBlack } from "../../../core/screen/launch-black.js";
import { pageElement, settleLook } from "../../../core/screen/page.js";
import { isWindowSeen } from "../../../core/screen/window-seen.js";
import { countDown, holdCount, newCountdown, stopCounting } from "../../../core/time/countdown.js";
import { placeLine, type Room, timeLine } from "../scene-room.js";
import type { SceneLine } from "../scene-table.js";
import { lineCard } from "./line-card.js";
import { listenToPlayer, stopListening } from "./scene-controls.js";

export interface Scene {
  room: Room;
  /** Without one the scene plays over black. */
  picture: HTMLCanvasElement | null;
  setting: string;
  lines: readonly SceneLine[];
}

/** All in ms. The room alone before the first line. */
const FIRST_LINE_MS = 2500;
/** From a voice's end to the next card, and after the last line. */
const LINE_GAP_MS = 1000;
const END_HOLD_MS = 2000;
/** The fade to black at the end, and after a skip. */
const END_FADE_MS = 5000;
const SKIP_FADE_MS = 1000;
/** The black fades off the screen that came up beneath it. */
const REVEAL_MS = 1000;
/** A line without a voice stays as long as it takes to read. */
const READING = { word: 330, start: 1200, least: 3000 };

/** The scene that plays. */
interface Playing {
  lines: readonly SceneLine[];
  /** The line that shows: -1 before the first, their number after the last. */
  at: number;
  /** It has been skipped or is fading out. */
  isOver: boolean;
  after: () => void;
}

let playing: Playing | null = null;
/** The one step that waits to come next, and how to silence the voice that is heard. */
const nextStep = newCountdown();
let silence: (() => void) | null = null;

const later = (ms: number, step: () => void): void => countDown(nextStep, ms, step);

/** Nobody misses a word of a scene: while its window is put away it waits, in mid-sentence too. */
export function holdUnseenScene(): void {
  const isHeld = playing !== null && !isWindowSeen();
  if (isHeld === nextStep.isHeld) return;
  holdCount(nextStep, isHeld);
  audio.toggleMute(isHeld);
}

export function readingTime({ text }: Pick<SceneLine, "text">): number {
  const words = text.split(/\s+/).length;
  return Math.max(READING.least, words * READING.word + READING.start);
}

function stopVoice(): void {
  silence?.();
  silence = null;
}

async function hasRecording(path: string): Promise<boolean> {
  try {
    return (await fetch(path, { method: "HEAD" })).ok;
  } catch {
    return false;
  }
}

/** Says a line; the next one follows, unless the player has moved on meanwhile. */
async function speak(scene: Playing, line: SceneLine): Promise<void> {
  const isStill = (): boolean => playing === scene && !scene.isOver && scene.lines[scene.at] === line;
  const goOn = (ms: number): void => {
    if (isStill()) later(ms, () => showNext(scene));
  };
  const path = `audio/voice/${line.id}.mp3`;
  const voice = (await hasRecording(path)) ? await audio.playDry(path) : null;
  if (!voice) {
    goOn(readingTime(line));
    return;
  }
  if (!isStill()) {
    voice.stop();
    return;
  }
  silence = () => voice.stop();
  await voice.done;
  goOn(LINE_GAP_MS);
}

function addCard(line: SceneLine): void {
  const stack = pageElement("sp-stack");
  for (const card of stack.children) card.classList.remove("now");
  stack.append(lineCard(line));
}

function showNext(scene: Playing): void {
  // A player who moves on in a pause has taken the step that it led to.
  stopCounting(nextStep);
  stopVoice();
  scene.at++;
  const line = scene.lines[scene.at];
  if (!line) {
    later(END_HOLD_MS, () => endScene(scene, END_FADE_MS));
    return;
  }
  addCard(line);
  void speak(scene, line);
}

function endScene(scene: Playing, fadeMs: number): void {
  if (scene.isOver) return;
  scene.isOver = true;
  stopVoice();
  const player = pageElement("scenePlayer");
  player.classList.add("over");
  fadeBlack(1, fadeMs);
  later(fadeMs, () => {
    stopListening();
    playing = null;
    scene.after();
    // The next mission's scene may have begun already.
    if (!playing) leave();
  });
}

function fadeBlack(opacity: 0 | 1, ms: number): void {
  const black = pageElement("sp-black");
  black.style.transition = `opacity ${ms}ms ease-in-out`;
  black.style.opacity = String(opacity);
}

/** The player fades off the screen that has come up beneath it. */
function leave(): void {
  const player = pageElement("scenePlayer");
  player.style.transition = `opacity ${REVEAL_MS}ms ease-out`;
  player.style.opacity = "0";
  player.classList.remove("show");
  later(REVEAL_MS, () => {
    player.hidden = true;
    pageElement("sp-stack").replaceChildren();
    pageElement("sp-bg").replaceChildren();
  });
}

/** The room comes out of the black. */
function showRoom({ room, picture, setting }: Scene): void {
  const player = pageElement("scenePlayer");
  pageElement("sp-place").textContent = placeLine(room);
  pageElement("sp-when").textContent = timeLine(setting);
  pageElement("sp-bg").replaceChildren(...(picture ? [picture] : []));
  pageElement("sp-stack").replaceChildren();
  fadeBlack(0, 0);
  player.className = "";
  player.style.transition = "none";
  player.style.opacity = "";
  player.hidden = false;
  settleLook(player);
  // Behind the sortie's black it stands at once, or the flight would show between the two.
  if (!isAllBlack()) player.style.transition = "";
  player.classList.add("show");
  liftBlack();
}

/** Plays a scene; `after` runs when it has ended or been skipped, while the window is black. */
export function playScene(scene: Scene, after: () => void): void {
  const begun: Playing = { lines: scene.lines, at: -1, isOver: false, after };
  playing = begun;
  audio.stopEngine();
  audio.setMusic(null, 1.5);
  audio.soundBack();
  showRoom(scene);
  listenToPlayer({
    next() {
      if (!begun.isOver && begun.at < begun.lines.length) showNext(begun);
    },
    skip: () => endScene(begun, SKIP_FADE_MS),
  });
  later(FIRST_LINE_MS, () => showNext(begun));
  holdUnseenScene();
}
