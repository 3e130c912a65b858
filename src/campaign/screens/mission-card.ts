/** The black card between two missions. It stays black until it is taken away, so that a scene can rise out of it. */

import { pageElement, settleLook } from "../../core/screen/page.js";
import { now } from "../../core/time/clock.js";
import { wait } from "../../core/time/waits.js";
import { pickPad } from "../../input/index.js";

/** It goes by itself after this long; presses meant for the scene before it do not count. */
const SHOWN_MS = 8000;
const DEAF_MS = 1500;
/** From its end to all black. */
const LEAVING_MS = 1300;

type DrawMap = (context: CanvasRenderingContext2D, width: number, height: number) => void;

/** Resolves at a click, a key, the pad's first button, or when its time is over. */
function dismissed(): Promise<void> {
  const begun = now();
  return new Promise((resolve) => {
    let isOver = false;
    const finish = (): void => {
      isOver = true;
      removeEventListener("pointerdown", press);
      removeEventListener("keydown", press);
      resolve();
    };
    const press = (): void => {
      if (now() - begun >= DEAF_MS) finish();
    };
    const watch = (): void => {
      if (isOver) return;
      if (now() - begun >= SHOWN_MS) finish();
      else if (pickPad()?.buttons[0]?.pressed) press();
      requestAnimationFrame(watch);
    };
    addEventListener("pointerdown", press);
    addEventListener("keydown", press);
    watch();
  });
}

/** Draws the map as large as the panel leaves room for it, sharp on any screen. */
function drawSquareMap(drawMap: DrawMap): void {
  const canvas = pageElement<HTMLCanvasElement>("missionMap");
  canvas.hidden = true;
  const room = pageElement("missionMapRoom");
  const side = Math.min(room.clientWidth, room.clientHeight);
  canvas.hidden = false;
  const context = canvas.getContext("2d");
  if (!context || side < 1) return;
  canvas.style.width = canvas.style.height = `${side}px`;
  canvas.width = canvas.height = Math.round(side * devicePixelRatio);
  context.scale(devicePixelRatio, devicePixelRatio);
  try {
    drawMap(context, side, side);
  } catch (error) {
    console.error("mission card map", error);
  }
}

export interface MissionCard {
  /** Resolves when the card is black again. */
  show(title: string, laterLine: string, drawMap: DrawMap): Promise<void>;
  remove(): void;
}

/** Turns the window black at once. */
export function missionCard(): MissionCard {
  const card = pageElement("missionCard");
  const panel = pageElement("missionPanel");
  panel.className = "";
  card.hidden = false;
  return {
    async show(title, laterLine, drawMap) {
      pageElement("missionTitle").textContent = title;
      pageElement("missionLater").textContent = laterLine;
      drawSquareMap(drawMap);
      settleLook(panel);
      panel.classList.add("shown");
      await dismissed();
      panel.classList.add("leaving");
      await wait(LEAVING_MS);
    },
    remove() {
      card.hidden = true;
    },
  };
}
