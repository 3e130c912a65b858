/** What the picture may cost: all of it on a graphics card, and what can be seen where a processor draws instead. */

import { withScratchContext } from "./scratch-context.js";

export interface DrawingQuality {
  /** The lines of sights and marks have smooth edges; all else is pictures, which have them anyway. */
  smoothMarks: boolean;
  /** A processor pays for each texture that a batch may hold, on every pixel of a sprite. */
  texturesPerBatch: number;
  /** Ground and clouds blur towards the top of the screen. */
  farBlur: boolean;
  /** Share of the screen's resolution at which the clouds are drawn: they are soft. */
  cloudResolution: number;
  /** The same for the land below weather, which softens it anyway. */
  hazyResolution: number;
  /** The same for the shadows of trees and houses. */
  shadowResolution: number;
  /** The same for the ground, whose program is the dearest of all. */
  groundResolution: number;
}

const FULL: DrawingQuality = {
  smoothMarks: true,
  texturesPerBatch: 16,
  farBlur: true,
  cloudResolution: 0.5,
  hazyResolution: 1,
  shadowResolution: 1,
  groundResolution: 1,
};

/** For a card that takes long over the ground: it keeps up with a fast jet before it stutters. */
const FOR_WEAK_CARDS: DrawingQuality = { ...FULL, farBlur: false, groundResolution: 0.75 };

const FOR_PROCESSORS: DrawingQuality = {
  smoothMarks: false,
  texturesPerBatch: 1,
  farBlur: false,
  cloudResolution: 0.25,
  hazyResolution: 0.75,
  shadowResolution: 0.5,
  groundResolution: 2 / 3,
};

/** Names under which a processor stands in for the graphics card. */
const SOFTWARE = /swiftshader|llvmpipe|software|basic render/i;

function hasGraphicsCard(): boolean {
  const name = withScratchContext((gl) => {
    const info = gl.getExtension("WEBGL_debug_renderer_info");
    return info && String(gl.getParameter(info.UNMASKED_RENDERER_WEBGL));
  });
  return !SOFTWARE.test(name ?? "");
}

export let drawingQuality = FULL;

/** Once at boot, before the renderer starts. */
export function chooseDrawingQuality(): void {
  drawingQuality = hasGraphicsCard() ? FULL : FOR_PROCESSORS;
}

/** So long may a card take over one tile of ground: at 640 knots up to 18 a second come into view, ms. */
const SLOW_TILE = 6;

/** Once the card has drawn its first ground. */
export function easeForSlowCard(tileMs: number): void {
  if (drawingQuality === FULL && tileMs > SLOW_TILE) drawingQuality = FOR_WEAK_CARDS;
}
