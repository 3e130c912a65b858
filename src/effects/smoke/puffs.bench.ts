/** What a tick and a frame cost with as many puffs in view as there can be: time, and memory left to clean up. */

import type { Measures } from "../../../tools/measure/budgets.js";
import { garbageOf } from "../../../tools/measure/garbage.js";
import { bootWithoutScreen } from "../../../tools/without-screen/game-in-node.js";
import { between } from "../../core/chance.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { camera, view } from "../../core/screen/camera.js";
import { drawFx } from "../drawing/draw-fx.js";
import { clearFx, updateFx } from "../update-fx.js";
import { MAX_PUFFS, puff, puffKind } from "./puffs.js";

const FRAMES = 600;
/** Frames until the program runs at its full speed. */
const WARM_UP = 5000;
/** No puff goes before the last measurement, ticks. */
const LIFE = 20_000;
/** Every so many puffs one still burns, as after a salvo of bombs. */
const BURNING = 20;

async function fillTheView(): Promise<void> {
  await bootWithoutScreen();
  clearFx();
  Object.assign(view, { w: 3840, h: 2160 });
  for (let i = 0; i < MAX_PUFFS; i++) {
    const x = camera.x + between(0, view.w);
    const y = camera.y + between(0, view.h / VIEW_SQUASH);
    puff(puffKind({ x, y, life: LIFE, fire: i % BURNING === 0 ? LIFE : 0 }));
  }
}

function frame(): void {
  updateFx();
  drawFx();
}

async function frameTime(): Promise<number> {
  await fillTheView();
  const times: number[] = [];
  for (let i = 0; i < FRAMES; i++) {
    const start = performance.now();
    frame();
    times.push(performance.now() - start);
  }
  clearFx();
  return times.sort((a, b) => a - b)[FRAMES / 2];
}

async function frameGarbage(): Promise<number> {
  await fillTheView();
  for (let i = 0; i < WARM_UP; i++) frame();
  const bytes = garbageOf(frame);
  clearFx();
  return bytes;
}

export const measures: Measures = { puffs: frameTime, puffGarbage: frameGarbage };
