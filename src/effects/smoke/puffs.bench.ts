/** What a tick and a frame cost with as many puffs in view as there can be: time, and memory left to clean up. */

import type { Measures } from "../../../tools/bench.js";
import { bootWithoutScreen } from "../../../tools/game-in-node.js";
import { camera, view } from "../../core/camera.js";
import { between } from "../../core/chance.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { drawFx } from "../drawing/draw-fx.js";
import { clearFx, updateFx } from "../update-fx.js";
import { MAX_PUFFS, puff } from "./puffs.js";

const FRAMES = 600;
/** Every so many puffs one still burns, as after a salvo of bombs. */
const BURNING = 20;

async function fillTheView(): Promise<void> {
  await bootWithoutScreen();
  clearFx();
  Object.assign(view, { w: 3840, h: 2160 });
  for (let i = 0; i < MAX_PUFFS; i++) {
    const x = camera.x + between(0, view.w);
    const y = camera.y + between(0, view.h / VIEW_SQUASH);
    puff(x, y, 0, { life: 4 * FRAMES, fire: i % BURNING === 0 ? 4 * FRAMES : 0 });
  }
}

/** The median of what `measure` says before and after each stretch of frames, for one frame. */
function medianFrame(measure: () => number, stretch: number): number {
  const grown: number[] = [];
  for (let left = FRAMES / stretch; left > 0; left--) {
    const start = measure();
    for (let frame = 0; frame < stretch; frame++) {
      updateFx();
      drawFx();
    }
    grown.push((measure() - start) / stretch);
  }
  return grown.sort((a, b) => a - b)[Math.floor(grown.length / 2)];
}

async function frameTime(): Promise<number> {
  await fillTheView();
  const time = medianFrame(() => performance.now(), 1);
  clearFx();
  return time;
}

async function frameGarbage(): Promise<number> {
  await fillTheView();
  // The first frames run before the code is compiled for good.
  medianFrame(() => 0, FRAMES);
  const bytes = medianFrame(() => process.memoryUsage().heapUsed, 30);
  clearFx();
  return bytes;
}

export const measures: Measures = { puffs: frameTime, puffGarbage: frameGarbage };
