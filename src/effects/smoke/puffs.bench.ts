/** How long a tick and a frame take with as many puffs in view as there can be. */

import type { Measures } from "../../../tools/bench.js";
import { bootWithoutScreen } from "../../../tools/game-in-node.js";
import { camera, view } from "../../core/camera.js";
import { between } from "../../core/chance.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { drawFx } from "../drawing/draw-fx.js";
import { clearFx, updateFx } from "../update-fx.js";
import { MAX_PUFFS, puff } from "./puffs.js";

const FRAMES = 600;

async function measurePuffs(): Promise<number> {
  await bootWithoutScreen();
  clearFx();
  Object.assign(view, { w: 3840, h: 2160 });
  for (let i = 0; i < MAX_PUFFS; i++) {
    const x = camera.x + between(0, view.w);
    puff(x, camera.y + between(0, view.h / VIEW_SQUASH), 0, { life: 2 * FRAMES });
  }
  const times: number[] = [];
  for (let frame = 0; frame < FRAMES; frame++) {
    const start = performance.now();
    updateFx();
    drawFx();
    times.push(performance.now() - start);
  }
  clearFx();
  return times.sort((a, b) => a - b)[FRAMES / 2];
}

export const measures: Measures = { puffs: measurePuffs };
